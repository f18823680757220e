using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The camp: cars that are here stand on their places, those on their way have left theirs empty.</summary>
public sealed class AreaStation() : AreaScene(EnumArea.Station)
{
    static readonly (float X, float Y)[] places = [(-2.56f, -4.25f), (-2.56f, -6.05f), (0.9f, -4.25f), (0.9f, -6.05f)];
    const float Size = 0.42f;

    readonly List<Parked> cars = [];
    /// <summary>The fish that is wanted has been caught.</summary>
    readonly Board bounty = new Board { new Wish("icons/M3", () => UIManager.Show(UIType.FishTask, CanvasLayer.Top)) { Name = "bounty" }.Pin(Place.Bottom) }.At(2.53f, -2.2f);
    readonly Board lost = new Board { new Wish("signs/search", () => UIManager.Show(UIType.ExploreLost, CanvasLayer.Top)) { Name = "lost" }.Pin(Place.Bottom) }.At(-0.19f, 0.9f);

    protected override void OnActivated()
    {
        base.OnActivated();
        foreach (var change in new[] { EnumEvent.OnStationCarDelete, EnumEvent.OnStationCarLeave, EnumEvent.OnStationRedRefresh }) this.Listen<string>(change, _ => ShowCars());
        this.Listen(EnumEvent.OnExploreCarAdd, ShowCars);
        this.Listen(EnumEvent.OnExploreCarUpgrade, ShowCars);
        this.Listen(EnumEvent.OnClerkLost, ShowLost);
        this.Listen(EnumEvent.OnDayTaskChange, ShowBounty);
        this.Listen(EnumEvent.OnPropChange, ShowBounty);
    }

    public override void Refresh()
    {
        base.Refresh();
        ShowCars();
        ShowLost();
        ShowBounty();
    }

    void ShowBounty()
    {
        if (bounty.Parent == null) Add(bounty);
        bounty.Active = GameManager.SelfSave && GameManager.selfGame._dayTask.Fish?.CanDeliver == true;
    }

    /// <summary>The leader of the camp knows the way to those who have lost theirs.</summary>
    void ShowLost()
    {
        if (lost.Parent == null) Add(lost);
        lost.Active = GameManager.SelfSave && UIExploreLost.Lost.Count > 0;
    }

    void ShowCars()
    {
        foreach (var car in cars) car.DestroyNow();
        cars.Clear();
        if (!GameManager.SelfSave) return;
        var explore = GameManager.selfGame._exploreData;
        foreach (var (car, place) in explore._allCars.Zip(places))
        {
            var trip = explore.GetCarByID(car.cid);
            if (trip is { IsOver: false }) continue;
            var parked = new Parked(car, trip).At(place.X, place.Y);
            cars.Add(parked);
            Add(parked);
        }
    }

    /// <summary>A car at home. One that has come back is full, and is unloaded by a touch; another can be bettered.</summary>
    sealed class Parked : Node
    {
        public Parked(ADVCarData car, CarrierInfo? trip)
        {
            var figure = new CarFigure(car) { Scale = new(Size) };
            if (trip != null) figure.Seat(trip.clerks);
            Add(figure);
            if (trip != null) Add(new Board { new Picture("signs/chest").Sized(72, 72) }.At(0, 2.3f));
            Add(new TapArea { Size = new(2.6f, 2), Centre = new(0, 1), Tapped = () => { if (trip != null) UIExploreReport.Show(car.cid); else UIExploreCarUpgrade.Show(car.cid); } });
        }
    }
}
