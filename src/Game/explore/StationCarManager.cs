using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The cars in the camp, each on its place. Whoever stands there sees them drive off and come home.</summary>
public sealed class StationCarManager : Node
{
    const float Size = 0.42f;
    static readonly (float X, float Y)[] places = [(-2.56f, -4.25f), (-2.56f, -6.05f), (0.9f, -4.25f), (0.9f, -6.05f)];

    readonly Dictionary<string, Parked> _cars = [];

    static ExploreData Explore => GameManager.selfGame._exploreData;

    /// <summary>Those that are here stand on their places, those on their way have left theirs empty.</summary>
    public void ResetAllCars()
    {
        foreach (var car in _cars.Values) car.DestroyNow();
        _cars.Clear();
        if (!GameManager.SelfSave) return;
        foreach (var car in Explore._allCars.FindAll(c => Explore.GetCarByID(c.cid) is null or { IsOver: true })) CarIdel(car.cid);
    }

    Parked? InitCar(string id)
    {
        int place = Explore._allCars.FindIndex(c => c.cid == id);
        if (!GameManager.SelfSave || place < 0 || place >= places.Length) return null;
        if (_cars.Remove(id, out var old)) old.DestroyNow();
        var car = _cars[id] = new Parked(Explore._allCars[place], Explore.GetCarByID(id)).At(places[place].X, places[place].Y);
        Add(car);
        return car;
    }

    public void CarIdel(string id) => InitCar(id);
    public void CarCome(string id) => InitCar(id)?.Come();
    public void CarLeave(string id) { if (_cars.Remove(id, out var car)) car.Leave(Explore.GetCarByID(id)?.clerks ?? []); }

    /// <summary>One that has come back is full, and is unloaded by a touch; another can be bettered.</summary>
    sealed class Parked : Node
    {
        readonly CarFigure figure;
        readonly TapArea touch;
        readonly Board? load;

        public Parked(ADVCarData car, CarrierInfo? trip)
        {
            Add(figure = new CarFigure(car) { Scale = new(Size) });
            Add(touch = new TapArea { Size = new(2.6f, 2), Centre = new(0, 1), Tapped = () => { if (trip != null) UIExploreReport.Show(car.cid); else UIExploreCarUpgrade.Show(car.cid); } });
            if (trip == null) return;
            figure.Seat(trip.clerks);
            Add(load = new Board { new Picture("signs/chest") { Name = "chest" }.Sized(72, 72) }.At(0, 2.3f));
        }

        public void Come()
        {
            load?.Active = false;
            figure.Play("jin", loop: false, done: () =>
            {
                figure.Play("daiji");
                load?.Active = true;
            });
        }

        public void Leave(List<string> team)
        {
            figure.Seat(team);
            touch.Active = false;
            load?.Active = false;
            figure.Play("chu", loop: false, done: Destroy);
        }
    }
}
