using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A place at full size, with its stations and the cars that are there. What can be done concerns the chosen car.</summary>
public sealed partial class UIExploreMapAreaDetail : Panel<UIExploreMapAreaDetail, string>
{
    string _car = "";

    static ExploreData Explore => GameManager.selfGame._exploreData;
    static ConfigManager Tables => ConfigManager.Instance;
    CfgExploreArea Area => Tables.GetCfgExploreArea(What)!;
    List<string> Areas => Tables.GetCfgExploreMapByArea(What)!.area;
    CarrierInfo? Car => Explore.GetCarByID(_car) is { } car && car.mapInfo.areaId == What ? car : null;

    protected override void OnActivated()
    {
        base.OnActivated();
        foreach (var change in new[] { EnumEvent.OnStationCarLeave, EnumEvent.OnStationCarDelete, EnumEvent.OnExploreIAEventChange, EnumEvent.OnExploreLocateChange })
            this.Listen<string>(change, _ => Refresh());
        this.Listen(EnumEvent.OnSwitchChange, Refresh);
        Repeat(ShowWay, 0.25f, 0.25f);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        StopRepeating(ShowWay);
    }

    protected override void Begin() => _car = "";

    public override void Refresh()
    {
        var cars = Explore.GetAreaCars(What);
        if (Car == null) _car = cars.FirstOrDefault()?.carId ?? "";
        ShowMap();
        ShowFound();
        ShowCars(cars);
        ShowWay();
    }

    void Leaf(int step)
    {
        (What, _car) = (Areas[Areas.IndexOf(What) + step], "");
        Refresh();
        _areaRect.KillTweens();
        _areaRect.Position.X = step * Engine.View.Width;
        _areaRect.MoveToX(0, Motion.Less ? 0 : 0.5f);
    }

    void OnCarClick(string car)
    {
        if (car == "") { UITeamDeparture.Show(What); return; }
        _car = car;
        Refresh();
    }

    void OnEventClick() => UIExploreReport.Show(_car);
    void OnBackClick() => UIExploreCallback.Show(_car);

    void OnBagClick()
    {
        var found = Car!.totalRewards.Props;
        if (found.Count == 0) UIManager.ShowHint("车里还空着");
        else Ui.MessageBox.Ask("战利品", $"车上有 {found.Sum(p => p.itemNum)} 件东西，先让人捎回来？", "捎回来", () => GameManager.network.AdvOutGetReward(_car));
    }
}
