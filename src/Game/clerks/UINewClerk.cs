using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Greets a clerk who has just come, told by his own id.</summary>
public sealed class UINewClerk : Panel<UINewClerk, string>
{
    const int Precious = 3;

    readonly Element _content = new Element().Fill();
    /// <summary>Who has come meanwhile.</summary>
    readonly Queue<string> _others = [];

    /// <summary>One after the other.</summary>
    public static void Welcome(string clerk)
    {
        if (UINewClerk.Shown is { } greets) greets._others.Enqueue(clerk);
        else Show(clerk);
    }

    /// <summary>Greets the last one of a kind that has come.</summary>
    public static void Greet(string template)
    {
        if (GameManager.selfGame._agents.OfType<AgentClerkData>().LastOrDefault(c => c.template == template) is { } clerk) Show(clerk.gID);
    }

    protected override Element View() => _content;

    protected override void Begin()
    {
        if (GameManager.game.Apartment.ClerkGet(What) is not { ClerkConfig: { } row } clerk) { Hide(); return; }
        var figure = new UIAgentInfo().Show(AgentType.Clerk, clerk.gID);
        figure.PlaySkelOnce("zhengchang/tiao");
        bool precious = row.rareLv > Precious;
        _content.Refill(new Prize(row.Quality == Quality.UR ? "来了位绝品" : "来了位新朋友", figure, ClerkNames.Introduce(clerk), GameTexts.ToColoredString(row.Desc), moment: Moment.Clerk(row.Quality))
        {
            Extra = new Row(16) { new Grade { Quality = row.Quality }, new Rating(clerk._starLv, row.maxStarLv) },
        });
        // The cans have been heard already.
        if (UIStoreCan.Shown == null) AudioManager.PlayCustomAudioEffect(precious ? "meishu/yinxiao/tongyong/ZhenGuiDaoJu" : "compose");
    }

    public override void Hide()
    {
        base.Hide();
        if (_others.TryDequeue(out var next)) Show(next);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        EventController.Invoke(EnumEvent.OnTutorialQuestRefresh);
    }
}
