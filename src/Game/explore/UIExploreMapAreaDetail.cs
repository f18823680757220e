using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A place at full size, with its stations and the cars that are there. What can be done concerns the chosen car. It is told the place, or the car.</summary>
public sealed partial class UIExploreMapAreaDetail : Panel<UIExploreMapAreaDetail, string>
{
    string _car = "";
    /// <summary>The one whose card the player has in sight.</summary>
    string _seen = "";
    List<CarrierInfo> _cars = [];

    static ExploreData Explore => GameManager.selfGame._exploreData;
    static ConfigManager Tables => ConfigManager.Instance;
    CfgExploreArea Area => Tables.GetCfgExploreArea(What)!;
    List<string> Areas => Tables.GetCfgExploreMapByArea(What)!.area;
    /// <summary>What there is to read of this place, once a team has found it.</summary>
    string? Story => Area.story.Find(GameManager.selfGame._switchData.IsTargetSwitchUnlocked);
    CarrierInfo? Car => Explore.GetCarByID(_car) is { } car && car.mapInfo.areaId == What ? car : null;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnStationCarLeave, OnCarLeave);
        this.Listen(Refresh, EnumEvent.OnStationCarDelete, EnumEvent.OnExploreCarAdd, EnumEvent.OnExploreIAEventChange, EnumEvent.OnExploreLocateChange, EnumEvent.OnStationRedRefresh, EnumEvent.OnSwitchChange, EnumEvent.OnExploreTicketChange);
        Repeat(ShowWay, 0.25f, 0.25f);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        StopRepeating(ShowWay);
    }

    protected override void Begin()
    {
        _seen = "";
        (What, _car) = Explore.GetCarByID(What) is { } car ? (car.mapInfo.areaId, car.carId) : (What, "");
    }

    public override void Refresh()
    {
        _cars = Explore.GetAreaCars(What);
        if (Car == null) _car = _cars.FirstOrDefault()?.carId ?? "";
        ShowMap();
        ShowFound();
        ShowCars();
        ShowWay();
    }

    void Leaf(int step)
    {
        (_mapBefore.Source, _mapBefore.Grey, _mapBefore.Active) = (_map.Source, _map.Grey, true);
        (What, _car) = (Areas[Areas.IndexOf(What) + step], "");
        Refresh();
        Slide(_mapBefore, Left, Left - step * Engine.View.Width).Then(() => _mapBefore.Active = false);
        Slide(_areaRect, step * Engine.View.Width, 0);

        static Tween Slide(Element what, float from, float to)
        {
            what.KillTweens();
            what.Position.X = from;
            return what.MoveToX(to, Motion.Less ? 0 : 0.5f);
        }
    }

    void OnCarClick(string car)
    {
        if (car == "") { UITeamDeparture.Show(What); return; }
        _car = _seen = car;
        Refresh();
    }

    /// <summary>Whoever has just left is followed.</summary>
    void OnCarLeave(string car)
    {
        if (Explore.GetCarByID(car)?.mapInfo.areaId == What) _car = car;
        Refresh();
    }

    void OnEventClick() => UIExploreReport.Show(_car);
    void OnBackClick() => UIExploreCallback.Show(_car);

    void OnBagClick() => UIExploreRewards.Show(_car);
}

/// <summary>What a team has in its boot. Somebody can bring it home before the car is back.</summary>
public sealed class UIExploreRewards : Panel<UIExploreRewards, string>
{
    readonly Empty _empty = new("车里还空着", "再往前走走，总会捡到点什么");
    GridView<UIProp> _items = null!;
    Button _btnGet = null!;
    List<PropData> _data = [];

    protected override Element View() => new Window("战利品", height: 1100)
    {
        (_items = new GridView<UIProp>(5) { OnFill = (cell, i) => cell.Show(_data[i]), OnTap = cell => cell.ShowPropDetail() }),
        _empty,
        (_btnGet = new Button("先捎回来", OnGetClick, Kind.Main)).Sized(420, 112).Centred(),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnStationRedRefresh, Refresh);
    }

    public override void Refresh()
    {
        if (GameManager.selfGame._exploreData.GetCarByID(What) is not { } car) { Gone(); return; }
        _data = [.. UIReward.Sorted(car.totalRewards.Props)];
        _items.Reload(_data.Count);
        (_empty.Active, _btnGet.Active) = (_data.Count == 0, _data.Count > 0 && !car.IsOver);
    }

    void OnGetClick() => GameManager.network.AdvOutGetReward(What, () =>
    {
        Hide();
        UIExploreUnlock.Tell();
    });
}
