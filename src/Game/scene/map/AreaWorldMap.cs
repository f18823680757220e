using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The town seen from above: houses that are still closed look so.</summary>
public sealed class AreaWorldMap() : AreaScene(EnumArea.WorldMap)
{
    const string Away = "none";

    /// <summary>The place is in sight, and the boat is just leaving.</summary>
    bool shown, sails;

    IEnumerable<Fixture> Houses => Fixtures.Where(house => house.Thing.states?.ContainsKey("locked") == true);

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnBoatUpdate, ShowBoat);
        this.Listen<string>(EnumEvent.OnSwitchUnlock, OnSwitchUnlock);
        EverySecond(ShowBoat);
        if (IsWalkedIn && GameManager.SelfSave && GameManager.selfGame.IsTutorialDone(EnumTutorial.Plant)) UIAdFly.Show(CanvasLayer.Normal);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (IsWalkedIn) UIAdFly.Dismiss();
    }

    /// <summary>The map shows the town, too.</summary>
    bool IsWalkedIn => GameRenderManager.Instance.CurrentArea == this;
    /// <summary>Where the map lies over the town itself, one of both is enough.</summary>
    bool IsHeard => IsWalkedIn || GameRenderManager.Instance.CurrentAreaType != Area;

    void OnSwitchUnlock(string id)
    {
        // The larger boats are moored there.
        var area = id.StartsWith("MC") ? EnumArea.CatBoat : ConfigManager.Instance.GetCfgAreaEnum(id);
        if (Houses.FirstOrDefault(house => house.Thing.area == area.ToString()) is not { } opened) return;
        Refresh();
        Sparkle(opened.Name);
        if (IsHeard) AudioManager.PlayCustomAudioEffect("meishu/yinxiao/tongyong/JieSuoChangJing");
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
        this["boat-fast"]?.State = open && !boat.IsAppear && boat._speedupRemain > 0 ? "ready" : Away;
        if (this["boat-time"] is not { } clock) return;
        clock.State = open && !boat.IsAppear ? "waits" : "none";
        clock.Write(clock.State == "waits" ? Durations.SecondsToString((float)boat._intervalTime, retainHour: true) : "", Ui.Pal.Ink, rim: Ui.Pal.Cream.Light);
    }

    /// <summary>Whoever stands there sees it come and go.</summary>
    void Sail(string there)
    {
        if (this["boat"] is not { } boat || boat.State == there || sails) return;
        var ship = boat.Look as Figure;
        if (there != Away)
        {
            // Where one lay already, a larger one takes its place.
            bool comes = shown && boat.State == Away;
            boat.State = there;
            if (!comes || (boat.Look as Figure)?.Player is not { } player) return;
            if (IsHeard) AudioManager.PlayAudioEffect(AudioNameEnum.CallShip);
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

    internal static bool IsOpened(EnumArea area) => area == EnumArea.Supermarket ? GameManager.game.IsTutorialDone(EnumTutorial.Can) : GameManager.game.Apartment.IsAreaUnlocked(area);

    public override void Refresh()
    {
        base.Refresh();
        foreach (var house in Houses) house.State = IsOpened(Enum.Parse<EnumArea>(house.Thing.area)) ? "open" : "locked";
        foreach (var house in Fixtures)
            if (Enum.TryParse<EnumArea>(house.Thing.area, out var area) && this[house.Name + "-board"] is { } board)
            {
                board.Write(area == EnumArea.Hall ? GameManager.game.HouseName : StaticData.GetAreaNameStr(area), Ui.Pal.Ink);
                // Whoever reads the name touches that.
                board.Touch ??= TouchFor(house, 1.6f, 0.9f);
            }
        (shown, sails) = (false, false);
        ShowBoat();
        shown = true;
    }
}
