using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The garage of the camp: the cars that are at home.</summary>
public sealed class AreaStationCar() : AreaScene(EnumArea.StationCar)
{
    const int Places = 4;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(ShowCars, EnumEvent.OnStationCarLeave, EnumEvent.OnStationCarDelete, EnumEvent.OnExploreCarAdd);
    }

    public override void Refresh()
    {
        base.Refresh();
        ShowCars();
    }

    void ShowCars()
    {
        var explore = GameManager.selfGame._exploreData;
        for (int i = 0; i < Places; i++)
            this[$"car-{i}"]?.State = GameManager.SelfSave && explore._allCars.ElementAtOrDefault(i) is { } car && !explore.IsCarExploring(car.cid) ? car.cid : "none";
    }

    public void OnCarClick(Fixture car) => UIExploreCarUpgrade.Show(car.State);
}
