using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The sea, and the raft with whoever drifts on it.</summary>
public sealed class RaftStage : Element
{
    const float Away = 900;

    readonly Element raft = new Element().Box(246, 210, 588, 480);
    readonly FigureView boards = new FigureView("raft").Fill();
    readonly UIAgentInfo cat = new UIAgentInfo().Box(94, 102, 260, 260);

    public RaftStage()
    {
        Add(new Picture("explore/world") { Fit = Fit.Cover }.Fill());
        Add(raft);
        raft.Add(boards);
        raft.Add(cat);
    }

    public void Show(string clerk)
    {
        cat.Show(clerk == "" ? null : Portrait.Of(AgentType.Clerk, clerk));
        boards.Player?.Play(0, "daiji");
    }

    /// <summary>It sails out of sight, and lies there again.</summary>
    public void Leave(Action gone) => raft.MoveBy(-Away, 0, 1.4f, Ease.InQuad).Then(() => { raft.Position.X += Away; gone(); });
}
