using Lamplight.Rules;

namespace Lamplight.Game;

public partial class AgentLodgerData : AgentData
{
    public readonly CfgLodger LodgerConfig;
    /// <summary>He has moved in.</summary>
    public bool _checked;
    /// <summary>How well he knows the house.</summary>
    public int Satisfaction;
    /// <summary>What he wears, by slot.</summary>
    public OrderedDictionary<string, string> clothes = [];

    public AgentLodgerData(GameData game, CfgLodger row) : base(game)
    {
        LodgerConfig = row;
        template = row.id;
        templateID = row.ID;
    }
}
