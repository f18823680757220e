using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The player gives a post of the house to one of his clerks.</summary>
public sealed class UIClerkWork : Panel<UIClerkWork, WorkType>
{
    PostWindow _view = null!;

    static WorkData Work => GameManager.selfGame._work;

    protected override Element View() => _view = new PostWindow { OnGive = Give, OnRest = post => GameManager.network.ClerkSetWork(post, "") };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(_view.Refresh, EnumEvent.OnWorkChange, EnumEvent.OnClerkLost, EnumEvent.OnClerkAttributeChange, EnumEvent.OnClerkSpStatusChange, EnumEvent.OnClerkUpdate, EnumEvent.OnClerkAdd);
        this.Listen(EnumEvent.OnClerkDel, Begin);
    }

    protected override void Begin() => _view.Show(What);
    public override void Refresh() => _view.Refresh();

    /// <summary>Nobody loses his post without a question.</summary>
    void Give(WorkType post, AgentClerkData clerk)
    {
        var holder = Work.HolderOf(post);
        if (holder == null && !clerk.HasPost) Send();
        else if (holder == null) MessageBox.Ask("安排工作", "确定要更换毛球的工作吗?", "安排", Send);
        else if (!clerk.HasPost) MessageBox.Ask("替换工作", $"{clerk.Name}来接班，{holder.Name}回家歇着。", "替换", Send);
        else App.Current.Canvas(CanvasLayer.Top).Add(new PostSwap { Done = Send }.Show(clerk, holder));

        void Send()
        {
            // He may have worn himself out while the player thought about it.
            if (_view.Obstacle is { } why) { UIManager.ShowHint(why); return; }
            GameManager.network.ClerkSetWork(post, clerk.gID, () =>
            {
                AudioManager.PlayCustomAudioEffect("clickclerk");
                _view.Welcome();
            });
        }
    }
}
