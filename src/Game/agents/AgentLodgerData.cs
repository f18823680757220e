using Lamplight.Rules;

namespace Lamplight.Game;

public partial class AgentLodgerData : AgentData
{
    public readonly CfgLodger LodgerConfig;
    /// <summary>What he is doing.</summary>
    public CfgAction? lodgerAction;
    /// <summary>He has moved in.</summary>
    public bool _checked;
    /// <summary>How well he knows the house.</summary>
    public int Satisfaction;
    public float Health = 100;
    /// <summary>Ids of the states that he is in, ill ones among them.</summary>
    public List<string> StatusState = [];
    /// <summary>Foods that the player has given him today.</summary>
    public int _giveFoodCount;
    /// <summary>What he wears, by slot.</summary>
    public OrderedDictionary<string, string> clothes = [];

    public AgentLodgerData(GameData game, CfgLodger row) : base(game)
    {
        LodgerConfig = row;
        template = row.id;
        templateID = row.ID;
    }

    /// <summary>Begins one of the actions of the table; "" leaves him without.</summary>
    public virtual void SetAction(string action) { }

    /// <summary>Goes to bed if it is time. Asked once in a minute of the house.</summary>
    public virtual void ProceedSleep() { }
}
