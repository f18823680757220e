using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Lies over a friend's house: whose it is, and the way home from everywhere.</summary>
public sealed class UIVisitGuest : UIBaseFullRect
{
    const float Above = 26, BelowStoreys = 140;

    Element _bar = null!;
    readonly UIFriendItem _host = new(UIFriendItem.Kind.Host);
    Round _back = null!;

    static GameRenderManager Scene => GameRenderManager.Instance;

    protected override Element View() => new Element
    {
        (_bar = new Element { _host, new Button("回家", GoHome, Kind.Main, "signs/back").Box(856, 22, 200, 88) }).Box(0, Above, 1080, 132),
        (_back = new Round(Sign.Back, () => Scene.ShowArea(EnumArea.Hall)) { Floats = true, Word = "大厅" }).Box(28, 1442, 84, 84),
    }.Fill();

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnAreaChange, Refresh);
    }

    public override void Open(params object[] args)
    {
        base.Open(args);
        Refresh();
    }

    public override void Refresh()
    {
        if (GameManager.game._host is { } host) _host.Show(host);
        // Corridors and rooms have buttons of their own above.
        float left = Scene.CurrentArea is AreaRoom ? 136 : 24;
        _bar.Position = new(0, Scene.CurrentArea is AreaFloor ? BelowStoreys : Above);
        _host.Box(left, 0, 832 - left, 132);
        _back.Active = Scene.CurrentArea is not (AreaFloor or AreaRoom or AreaHall);
        ToFront();
    }

    // A visit may also end by itself, as when the connection was lost.
    protected override void Tick()
    {
        if (!GameManager.SelfSave) return;
        UIManager.Hide(_type);
        UIManager.Show(UIType.Apartment, CanvasLayer.Normal);
    }

    static void GoHome() => GameManager.Instance.EndVisit(EnumArea.Hall);
}
