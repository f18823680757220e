using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The town seen from above: houses that are still closed look so.</summary>
public sealed class AreaWorldMap() : AreaScene(EnumArea.WorldMap)
{
    const string Away = "none";

    /// <summary>The place is in sight, and the boat is just leaving.</summary>
    bool shown, sails;

    internal static readonly Dictionary<string, EnumArea> Houses = new()
    {
        ["statue"] = EnumArea.GodStatue,
        ["station"] = EnumArea.Visit,
        ["camp"] = EnumArea.Station,
        ["photo"] = EnumArea.Photo,
        ["harbour"] = EnumArea.CatBoat,
        ["fair"] = EnumArea.Playground,
        ["cafe"] = EnumArea.Coffee,
        ["diner"] = EnumArea.DatingHouse,
    };

    /// <summary>By what opens them.</summary>
    static readonly Dictionary<string, string> opened = new() { [Opens.Camp] = "camp", [Opens.Harbour] = "harbour", ["MC02"] = "harbour", ["MC03"] = "harbour", [Opens.Fair] = "fair", [Opens.Station] = "station", [Opens.Studio] = "photo", [Opens.Statue] = "statue", ["A102"] = "cafe", ["A104"] = "diner" };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnBoatUpdate, ShowBoat);
        this.Listen<string>(EnumEvent.OnSwitchUnlock, OnSwitchUnlock);
        EverySecond(ShowBoat);
        if (GameManager.SelfSave && GameManager.selfGame.IsTutorialDone(EnumTutorial.Plant)) UIManager.Show(UIType.AdFly, CanvasLayer.Normal);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        UIManager.Hide(UIType.AdFly);
    }

    void OnSwitchUnlock(string id)
    {
        if (!opened.TryGetValue(id, out var house)) return;
        Refresh();
        Sparkle(house);
        AudioManager.PlayCustomAudioEffect("meishu/yinxiao/tongyong/JieSuoChangJing");
    }

    public void ShowCatBoat() => UICatBoat.Board();
    public void OnBoatButtonClick() => UICatBoat.Board();
    public void OnCatBoatTimeClick() => UICatBoat.Board();
    public void OnBoatLevelUpClick() => UICatBoatSpeedUp.Extend();

    /// <summary>It lies at the pier, or a clock says when it comes.</summary>
    void ShowBoat()
    {
        var boat = GameManager.selfGame.catBoat;
        bool open = GameManager.SelfSave && boat.Row != null;
        Sail(open && boat.IsAppear ? $"{boat._level}" : Away);
        this["boat-up"]?.State = !open || boat.Next is not { } next ? Away : GameManager.selfGame.AptLv >= next.aptLevel ? "ready" : "later";
        if (this["boat-time"] is not { } clock) return;
        clock.State = open && !boat.IsAppear ? "waits" : "none";
        clock.Write(clock.State == "waits" ? Ui.Numbers.Left(boat._intervalTime) : "", Ui.Pal.Ink, rim: Ui.Pal.Cream.Light);
    }

    /// <summary>Whoever stands there sees it come and go.</summary>
    void Sail(string there)
    {
        if (this["boat"] is not { } boat || boat.State == there || sails) return;
        var ship = boat.Look as Figure;
        if (there != Away)
        {
            boat.State = there;
            if (!shown || (boat.Look as Figure)?.Player is not { } player) return;
            player.Play(0, "jin", loop: false);
            player.Queue(0, "daiji");
        }
        else if (shown && ship?.Player?.Play(0, "chu", loop: false) is { } track)
        {
            sails = true;
            track.Completed = () => (sails, boat.State) = (false, Away);
        }
        else boat.State = Away;
    }

    public override void Refresh()
    {
        base.Refresh();
        foreach (var (house, area) in Houses) this[house]?.State = GameManager.game.Apartment.IsAreaUnlocked(area) ? "open" : "locked";
        this["market"]?.State = GameManager.game.IsTutorialDone(EnumTutorial.Can) ? "open" : "locked";
        (shown, sails) = (false, false);
        ShowBoat();
        shown = true;
    }
}
