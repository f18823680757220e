using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// A low strip below the garden. What lies on it is drawn across the grounds of a kind, and works on each that it passes. One of them may have been touched.
/// </summary>
public abstract class GardenStrip<TSelf> : Panel<TSelf, (string Kind, int? Ground)> where TSelf : GardenStrip<TSelf>
{
    const float Top = 1524, BedsAt = 0, TreesAt = 10.2f, Slide = 0.1f;

    readonly Plaque _date = new("");
    TapArea? _behind;
    protected readonly HashSet<GardenGround> _finished = [];

    internal string Kind => What.Kind;
    protected static AreaGarden? Garden => GameRenderManager.Instance.CurrentArea as AreaGarden;

    protected abstract string Title { get; }
    protected abstract string Advice { get; }
    /// <summary>How near a thing must come to the middle of a ground, in units of the view.</summary>
    protected virtual float Reach => 110;
    protected abstract Element Things { get; }
    protected virtual Element? More => null;

    protected override Element View()
    {
        var head = new Row(24) { new Strong(Title), new Note(Advice), new Space() };
        if (More is { } more) head.Add(more);
        head.Add(new Round(Sign.Close, Close) { Name = "close", Sound = "back" });
        return new Element { new FullWindow { _date.At(34, 34) }, new Sheet(Top) { head, Things } }.Fill();
    }

    public static void Show(string kind, int? ground = null) => Show((kind, ground));

    protected override void Begin()
    {
        _finished.Clear();
        ShowDate();
        var scene = GameRenderManager.Instance;
        Tween.Number(this, App.Current.World.Camera.Position.X, Kind == PlantData.Trees ? TreesAt : BedsAt, Slide, scene.ResetCamera);
    }

    void ShowDate() => _date.Text = StaticData.GetGameTimeStr(GameManager.game._time);

    // The main panel leaves the room to the garden meanwhile.
    protected override void OnActivated()
    {
        base.OnActivated();
        UIApartment.Dismiss();
        foreach (var other in Others) other.Hide();
        // A touch on nothing puts the strip away.
        Garden?.Add(_behind = new TapArea { Size = new(99, 99), Depth = 999, Tapped = GoAway });
        OnBack(GoAway);
        this.Listen(EnumEvent.OnDateChange, ShowDate);
        this.Listen(Refresh, EnumEvent.OnPlantChange, EnumEvent.OnPropChange, EnumEvent.OnDateChange);
        // During its lesson it keeps back what that does not need.
        this.Listen(EnumEvent.ProceedQuestToDo, Refresh);
        this.Listen(EnumEvent.OnAreaChange, Close);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Mark(_ => false);
        _behind?.Destroy();
        if (!Others.Any()) UIApartment.Show(CanvasLayer.Normal);
    }

    IEnumerable<UIBase> Others => UIManager.GetAllActiveUI().Where(p => p._type is UIType.Garden or UIType.GardenHarvest or UIType.GardenShifei && p != this);

    /// <summary>Rings show where the thing in the hand is of use.</summary>
    protected void Mark(Func<GardenGround, bool> wanted)
    {
        foreach (var ground in Garden?.Grounds ?? []) ground.Wanted = ground.Kind == Kind && wanted(ground);
    }

    protected void EndDrag()
    {
        Mark(_ => false);
        Refresh();
    }

    /// <summary>The shop for seeds has opened.</summary>
    protected static bool CanBuy => GameManager.game.IsTutorialDone(EnumTutorial.SeedStore);

    protected void OnBuyClick()
    {
        Close();
        UIStoreSeed.Show();
    }

    /// <summary>The ground that the thing in the hand passes, each once.</summary>
    protected GardenGround? Passed(Vector2 at) => Garden?.At(at, Kind, Reach) is { } ground && !_finished.Contains(ground) ? ground : null;
}
