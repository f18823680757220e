using Lamplight.Rules;

namespace Lamplight.Game;

public partial class AgentClerkData : AgentData
{
    /// <summary>His own id, and the post that he holds.</summary>
    public readonly string gID;
    public WorkType _work { get; private set; }
    public string Name = "";

    public AgentClerkData(GameData game, string template, string gid) : base(game)
    {
        this.template = template;
        gID = gid;
    }

    public virtual void SetWork(WorkType work) => _work = work;
}
