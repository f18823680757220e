using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The town seen from above: houses that are still closed look so.</summary>
public sealed class AreaWorldMap() : AreaScene(EnumArea.WorldMap)
{
    static readonly Dictionary<string, EnumArea> houses = new()
    {
        ["statue"] = EnumArea.GodStatue,
        ["station"] = EnumArea.Visit,
        ["camp"] = EnumArea.Station,
        ["photo"] = EnumArea.Photo,
        ["harbour"] = EnumArea.CatBoat,
        ["fair"] = EnumArea.Playground,
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnBoatUpdate, ShowBoat);
        EverySecond(ShowBoat);
        if (GameManager.SelfSave && GameManager.selfGame.IsTutorialDone(EnumTutorial.Plant)) UIManager.Show(UIType.AdFly, CanvasLayer.Normal);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        UIManager.Hide(UIType.AdFly);
    }

    public void ShowCatBoat() => UICatBoat.Board();
    public void OnBoatButtonClick() => UICatBoat.Board();
    public void OnCatBoatTimeClick() => UICatBoat.Board();
    public void OnBoatLevelUpClick() => UIManager.Show(UIType.CatBoatSpeedUp, CanvasLayer.Top);

    /// <summary>It lies at the pier, or a clock says when it comes.</summary>
    void ShowBoat()
    {
        var boat = GameManager.selfGame.catBoat;
        bool open = GameManager.SelfSave && boat.Row != null;
        this["boat"]?.State = open && boat.IsAppear ? $"{boat._level}" : "none";
        if (this["boat-time"] is not { } clock) return;
        clock.State = open && !boat.IsAppear ? "waits" : "none";
        clock.Write(clock.State == "waits" ? Ui.Numbers.Left(boat._intervalTime) : "", Ui.Pal.Ink);
    }

    public override void Refresh()
    {
        base.Refresh();
        foreach (var (house, area) in houses) this[house]?.State = GameManager.game.Apartment.IsAreaUnlocked(area) ? "open" : "locked";
        this["market"]?.State = GameManager.game.IsTutorialDone(EnumTutorial.Can) ? "open" : "locked";
        ShowBoat();
    }
}
