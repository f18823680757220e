using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The places of the house and of the town; a touch goes there.</summary>
public sealed partial class UIMap : Panel<UIMap>
{
    /// <summary>Less rent than that is not worth the way.</summary>
    const int Worth = 100;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnSwitchChange, Refresh);
        this.Watch(ShowCalls);
        EverySecond(ShowHour);
    }

    /// <summary>The night falls slowly there, too.</summary>
    void ShowHour()
    {
        foreach (var scene in All<AreaScene>())
        {
            scene.RefreshSky();
            DayLight.Lay(scene.Above<World>()!, scene);
        }
    }

    public override void Refresh()
    {
        var here = GameRenderManager.Instance.CurrentAreaType;
        foreach (var scene in All<AreaScene>()) scene.Refresh();
        ShowHour();
        foreach (var place in _places)
        {
            bool locked = IsLocked(place.Area);
            place.Show(locked, place.Area == here || place.Area == EnumArea.Roof && here == EnumArea.Wedding, locked ? LevelOf(place.Area) : 0);
        }
        MapPlace.Spread(_places);
        ShowCalls();
    }

    void ShowCalls()
    {
        var calls = Calls.Now.Concat(AtHome).ToList();
        foreach (var place in _places)
            place.Show(calls.Find(c => c.Area == place.Area && !place.Locked) is { } call ? call with { Go = () => { Close(); call.Go(); } } : null);
    }

    static bool IsLocked(EnumArea area) => area switch
    {
        EnumArea.Hall or EnumArea.Floor or EnumArea.WorldMap => false,
        EnumArea.Supermarket => !GameManager.game.IsTutorialDone(EnumTutorial.SeedStore),
        _ => !GameManager.game.Apartment.IsAreaUnlocked(area),
    };

    void GoTo(EnumArea area)
    {
        if (GameRenderManager.Instance.CurrentAreaType == area && !(area == EnumArea.Roof && AreaScene.IsRoofDecked)) return;
        if (IsLocked(area)) { ShowUnlock(area); return; }
        Close();
        var call = Calls.Now.FirstOrDefault(c => c.Area == area);
        if (area == EnumArea.CatBoat) Calls.GoToPier();
        else if (call?.Room is { } room) AreaFloor.Seek(room);
        else AreaScene.Go(area);
        // Who does not want to answer now is where he wanted to go.
        if (call?.Unseen == true) call.Go();
    }

    /// <summary>The level from which on a place can be opened; 0 when it is reached.</summary>
    static int LevelOf(EnumArea area)
    {
        var id = ConfigManager.Instance.GetCfgAreaID(area);
        return ConfigManager.Instance._cfgApartmentLevel.Find(level => level.unlock.Contains(id)) is { } level && GameManager.game.AptLv < level.lv ? level.lv : 0;
    }

    /// <summary>What else the player can fetch, if he comes by.</summary>
    static IEnumerable<Call> AtHome
    {
        get
        {
            var house = GameManager.game.Apartment;
            if (house._roomRent >= Worth) yield return new(EnumArea.Floor, "icons/M1", () => AreaScene.Go(EnumArea.Floor));
            if (house.LeaseAvaliable) yield return new(EnumArea.Hall, "signs/hint-move-in", () => AreaScene.Go(EnumArea.Hall));
        }
    }

    static void ShowUnlock(EnumArea area)
    {
        if (LevelOf(area) is > 0 and var level) UIManager.ShowHint($"需要公寓等级达到{level}");
        else Unlocks.Ask(area);
    }

    /// <summary>Who is in town already has only the map before him.</summary>
    void OnTownClick() { if (GameRenderManager.Instance.CurrentAreaType == EnumArea.WorldMap) Close(); else GoTo(EnumArea.WorldMap); }
}
