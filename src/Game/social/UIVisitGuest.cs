using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Lies over a friend's house: whose it is, and the way home from everywhere.</summary>
public sealed class UIVisitGuest : UIBaseFullRect
{
    Button _home = null!;
    readonly UIFriendItem _host = new(UIFriendItem.Kind.Host);
    Round _back = null!;

    static GameRenderManager Scene => GameRenderManager.Instance;

    protected override Element View() => new Element
    {
        _host.Box(24, 26, 808, 132),
        (_home = new Button("回家", GoHome, Kind.Main)),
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
        // Corridors and rooms have a row of their own above, in which there is room for the way home.
        bool inside = Scene.CurrentArea is AreaFloor or AreaRoom;
        _host.Active = !inside;
        _home.Icon = inside ? "" : "signs/back";
        if (inside) _home.Box(940, 32, 116, 88); else _home.Box(856, 48, 200, 88);
        _back.Active = !inside && Scene.CurrentArea is not AreaHall;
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
