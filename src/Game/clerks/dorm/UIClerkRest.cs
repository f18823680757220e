using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Time for one clerk: whoever is played with gets some of his strength back.</summary>
public sealed class UIClerkRest : Panel<UIClerkRest, string>
{
    readonly UIAgentInfo _clerk = new UIAgentInfo().Box(304, 80, 220, 240);
    readonly Strong _name = new("");
    readonly Bar _sp = new Bar().Sized(360, 26);
    readonly Note _spText = new("");
    Button _btnAction = null!;

    protected override Element View() => new Dialog("休息", new Button("详情", () => UIClerkDetail.Show(What)), _btnAction = new Button("陪它玩", OnBtnActionClick, Kind.Main))
    {
        new Element { new Print("pictures/dorm-rest").Fill(), _clerk }.Sized(828, 360).Centred(),
        new Row(20) { _name, new Space(), _sp, _spText },
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<int>(EnumEvent.OnClerkRestResult, OnClerkRestResult);
        this.Listen(Refresh, EnumEvent.OnClerkAttributeChange, EnumEvent.OnClerkStatusChange, EnumEvent.OnWorkChange, EnumEvent.OnClerkDel);
    }

    /// <summary>Others get stronger meanwhile: that is no reason for him to stand up.</summary>
    protected override void Begin() => _clerk.Show(AgentType.Clerk, What);

    public override void Refresh()
    {
        if (GameManager.game.Apartment.ClerkGet(What) is not { ClerkConfig: not null } clerk) { Gone(); return; }
        _name.Text = clerk.Name;
        double rested = clerk._sp / (double)Math.Max(1, clerk._spMax);
        (_sp.Value, _sp.Tone, _spText.Text) = (rested, ClerkKinds.ToneOf(rested), Numbers.Part(clerk._sp, clerk._spMax));
        _btnAction.Why = clerk.BusyStr == "" ? null : $"{clerk.Name}{clerk.BusyStr}，等它回来吧";
    }

    void OnBtnActionClick() => GameManager.network.ClerkDormAct(What);

    /// <summary>He plays, and then sits down.</summary>
    void OnClerkRestResult(int gained)
    {
        if (gained > 0) UIManager.ShowRise(_spText);
        _clerk.PlaySkelOnce("zhengchang/tiao", "zhengchang/zuo");
    }
}
