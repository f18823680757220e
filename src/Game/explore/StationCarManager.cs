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
    readonly Dictionary<string, Away> _away = [];

    static ExploreData Explore => GameManager.selfGame._exploreData;

    /// <summary>Those that are here stand on their places; those on their way have left a sign on theirs.</summary>
    public void ResetAllCars()
    {
        foreach (var car in _cars.Values.Concat<Node>(_away.Values)) car.DestroyNow();
        _cars.Clear();
        _away.Clear();
        if (!GameManager.SelfSave) return;
        foreach (var car in Explore._allCars)
            if (Explore.GetCarByID(car.cid) is null or { IsOver: true }) CarIdel(car.cid);
            else ShowAway(car.cid);
    }

    static int PlaceOf(string id) => Explore._allCars.FindIndex(c => c.cid == id) is var place && GameManager.SelfSave && place < places.Length ? place : -1;

    Parked? InitCar(string id)
    {
        if (PlaceOf(id) is not (>= 0 and var place)) return null;
        if (_cars.Remove(id, out var old)) old.DestroyNow();
        if (_away.Remove(id, out var sign)) sign.DestroyNow();
        var car = _cars[id] = new Parked(Explore._allCars[place], Explore.GetCarByID(id)).At(places[place].X, places[place].Y);
        Add(car);
        return car;
    }

    void ShowAway(string id)
    {
        // Somebody may have called it back before it was out of sight.
        if (PlaceOf(id) is not (>= 0 and var place) || Explore.GetCarByID(id) is not { IsOver: false } trip) return;
        if (_away.Remove(id, out var old)) old.DestroyNow();
        Add(_away[id] = new Away(trip).At(places[place].X, places[place].Y));
    }

    public void CarIdel(string id) => InitCar(id);
    public void CarCome(string id) => InitCar(id)?.Come();
    public void CarLeave(string id) { if (_cars.Remove(id, out var car)) car.Leave(Explore.GetCarByID(id)?.clerks ?? [], () => ShowAway(id)); }
    public void Hear(string id) => _away.GetValueOrDefault(id)?.Refresh();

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
            // Over the highest roof, too.
            Add(load = new Board { new Picture("signs/chest") { Name = "chest" }.Sized(72, 72) }.Covering(36, 72).At(0, 2.3f));
        }

        public void Come()
        {
            load?.Active = false;
            figure.Arrive(() =>
            {
                figure.Play("daiji");
                load?.Active = true;
            });
        }

        public void Leave(List<string> team, Action gone)
        {
            figure.Seat(team);
            touch.Active = false;
            load?.Active = false;
            figure.Leave(() =>
            {
                Destroy();
                gone();
            });
        }
    }

    /// <summary>On the place of a car that is away: when it comes home, and whether the team waits for the player.</summary>
    sealed class Away : Node
    {
        readonly CarrierInfo trip;
        readonly Countdown left = new() { Calm = true, Bright = true, TakesTouch = false };
        readonly Wish calls;

        public Away(CarrierInfo trip)
        {
            this.trip = trip;
            Add(new TapArea { Size = new(2.6f, 1.2f), Centre = new(0, 0.3f), Tapped = Look });
            Add(new Board { left.Pin(Place.Centre), (calls = new Wish("signs/fight-attack", Look) { Name = "away" }).Pin(Place.Bottom, 0, -30) }.At(0, 0.3f));
            Refresh();
        }

        void Look() => UIExploreReport.Show(trip.carId);

        public void Refresh()
        {
            left.Left = trip.mapInfo.Timer;
            var waits = trip.Waiting.FirstOrDefault();
            calls.Active = waits != null;
            calls.Icon = waits?.bossId is { Length: > 0 } ? "signs/fight-attack" : "signs/hint-exclamation";
        }
    }
}
