using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The garage of the camp: the cars that are at home.</summary>
public sealed class AreaStationCar() : AreaScene(EnumArea.StationCar)
{
    const int Places = 4;
    const float Size = 0.56f;

    readonly List<CarFigure> cars = [];

    protected override string NotYours(Fixture thing) => AreaStation.TheirCars;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(ShowCars, EnumEvent.OnStationCarLeave, EnumEvent.OnStationCarDelete, EnumEvent.OnExploreCarAdd, EnumEvent.OnExploreCarUpgrade);
    }

    public override void Refresh()
    {
        base.Refresh();
        ShowCars();
    }

    void ShowCars()
    {
        var explore = GameManager.selfGame._exploreData;
        cars.ForEach(figure => figure.Destroy());
        cars.Clear();
        for (int i = 0; i < Places; i++)
        {
            var place = this[$"car-{i}"]!;
            var car = GameManager.SelfSave ? explore._allCars.ElementAtOrDefault(i) : null;
            if (car == null || explore.IsCarExploring(car.cid)) { place.State = "none"; continue; }
            place.State = car.cid;
            var figure = new CarFigure(car) { Scale = new(Size) };
            cars.Add(figure);
            place.Add(figure);
        }
    }

    public void OnCarClick(Fixture car) => UIExploreCarUpgrade.Show(car.State);
}
