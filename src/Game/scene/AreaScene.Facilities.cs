using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

// What the player has placed here.
partial class AreaScene
{
    readonly Dictionary<ApartmentDataFacilityData, FacilityView> facilities = [];

    /// <summary>What the model says stands here.</summary>
    protected virtual IEnumerable<ApartmentDataFacilityData> Furniture => GameManager.game.Apartment.GetStanding(Area);

    public IReadOnlyCollection<FacilityView> Facilities => facilities.Values;

    internal float? DepthOf(ApartmentDataFacilityData thing) => facilities.GetValueOrDefault(thing)?.Depth;

    /// <summary>What stays where it is keeps its picture.</summary>
    public virtual void RefreshFacilities()
    {
        var wanted = Furniture.ToList();
        foreach (var gone in facilities.Keys.Except(wanted).ToList())
        {
            facilities.Remove(gone, out var view);
            view!.Destroy();
        }
        foreach (var data in wanted)
        {
            if (!facilities.TryGetValue(data, out var view))
            {
                facilities[data] = view = MakeView(data);
                view.Active = Tried == "";
                Add(view);
                Shine(view);
            }
            view.Refresh();
        }
        foreach (var flower in All<PickFlower>()) flower.StepOut(Facilities);
    }

    protected virtual FacilityView MakeView(ApartmentDataFacilityData data) => new(Area, data) { Tries = GameManager.game.Apartment.IsPutUp(data) };

    /// <summary>Shows a suit in place of what stands here, its walls too; "" brings the own things back.</summary>
    /// <param name="has">Told a piece and how many of it, says whether the player has them; what he lacks is pale.</param>
    public virtual void ShowSuit(string suit, Func<string, int, bool> has)
    {
        Curtain.Open();
        if (tried is { Exists: true }) tried.Destroy();
        tried = null;
        Tried = suit;
        foreach (var standing in Facilities) standing.Active = suit == "";
        HideUsers();
        RefreshBg();
        if (suit == "") return;
        Add(tried = new Node { Name = "suit" });
        tried.EverySecond(HideUsers);
        var seen = new Dictionary<string, int>();
        foreach (var piece in (ConfigManager.Instance._cfgFacilitySuits.GetValueOrDefault(suit) ?? []).Where(p => p.area == Area || this is AreaRoom).OrderBy(p => p.w))
        {
            int nth = seen[piece.fc] = seen.GetValueOrDefault(piece.fc) + 1;
            var view = new FacilityView(Area, $"{piece.w},{piece.h}", piece.fc) { Colour = SKColors.White.WithAlpha((byte)(has(piece.fc, nth) ? 255 : 120)), Tries = true };
            tried.Add(view);
            Shine(view);
        }
        GameRenderManager.Instance.ResetCamera(this is AreaRoom || tried.Children.Count == 0 ? Start : tried.Children[tried.Children.Count / 2].Position.X);
    }

    /// <summary>Nobody lies in the air where his bed has been. While the player looks round he may wake, or lie down.</summary>
    void HideUsers() { foreach (var someone in People.All) someone.Hidden = Tried != "" && someone._data is { Arriving: true, _actionFacility: not null }; }

    Node? tried;
    /// <summary>The suit that is shown; it stays whatever happens in the house meanwhile.</summary>
    protected string Tried { get; private set; } = "";

    /// <summary>Where something lies on the floor that a stall or a desk would hide, and keep from touches: before it.</summary>
    internal float StepOut(Vector2 at)
    {
        foreach (var thing in Fixtures.OrderByDescending(f => f.Position.Y))
            if (thing.Thing.tap is [var wide, var high] && Math.Abs(thing.Position.X - at.X) < wide / 2 && at.Y > thing.Position.Y && at.Y < thing.Position.Y + high)
                at.Y = thing.Position.Y - 0.35f;
        return at.Y;
    }

    public void RefreshFacility(string pos) => Facilities.FirstOrDefault(v => v.Pos == pos)?.Refresh(happens: true);

    /// <summary>The player wants to carry a piece elsewhere.</summary>
    internal virtual void PickUp(FacilityView view) => UIReform.Show(view.Pos);
}
