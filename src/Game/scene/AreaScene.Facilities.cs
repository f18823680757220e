using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

// What the player has placed here.
partial class AreaScene
{
    readonly List<FacilityView> facilities = [];

    /// <summary>What the model says stands here.</summary>
    protected virtual IEnumerable<ApartmentDataFacilityData> Furniture => GameManager.game.Apartment.GetStanding(Area);

    public IReadOnlyList<FacilityView> Facilities => facilities;

    internal float? DepthOf(ApartmentDataFacilityData thing)
    {
        foreach (var view in facilities) if (view.Data == thing) return view.Depth;
        return null;
    }

    /// <summary>What stays where it is keeps its picture.</summary>
    public virtual void RefreshFacilities()
    {
        var wanted = Furniture.ToList();
        foreach (var gone in facilities.Where(view => !wanted.Contains(view.Data)).ToList())
        {
            facilities.Remove(gone);
            gone.Destroy();
        }
        foreach (var data in wanted)
        {
            var view = facilities.Find(v => v.Data == data);
            if (view == null)
            {
                facilities.Add(view = MakeView(data));
                Add(view);
                if (lit > 0) view.Shine(lit);
            }
            view.Refresh();
        }
        foreach (var flower in All<PickFlower>()) flower.StepOut(facilities);
    }

    protected virtual FacilityView MakeView(ApartmentDataFacilityData data) => new(Area, data) { Tries = GameManager.game.Apartment.IsPutUp(data) };

    /// <summary>Shows a suit in place of what stands here, its walls too; "" brings the own things back.</summary>
    /// <param name="has">Told a piece and how many of it, says whether the player has them; what he lacks is pale.</param>
    public virtual void ShowSuit(string suit, Func<string, int, bool> has)
    {
        Curtain.Open();
        if (tried is { Exists: true }) tried.Destroy();
        tried = null;
        foreach (var standing in facilities) standing.Active = suit == "";
        RefreshBg(suit == "" ? GameManager.game.Apartment._fcTheme : suit);
        if (suit == "") return;
        Add(tried = new Node { Name = "suit" });
        var seen = new Dictionary<string, int>();
        foreach (var piece in (ConfigManager.Instance._cfgFacilitySuits.GetValueOrDefault(suit) ?? []).Where(p => p.area == Area || this is AreaRoom).OrderBy(p => p.w))
        {
            int nth = seen[piece.fc] = seen.GetValueOrDefault(piece.fc) + 1;
            var view = new FacilityView(Area, $"{piece.w},{piece.h}", piece.fc) { Colour = SKColors.White.WithAlpha((byte)(has(piece.fc, nth) ? 255 : 120)), Tries = true };
            tried.Add(view);
            if (lit > 0) view.Shine(lit);
        }
        GameRenderManager.Instance.ResetCamera(this is AreaRoom || tried.Children.Count == 0 ? Start : tried.Children[tried.Children.Count / 2].Position.X);
    }
    Node? tried;

    public void RefreshFacility(string pos) => facilities.Find(v => v.Pos == pos)?.Refresh(happens: true);

    /// <summary>The player wants to carry a piece elsewhere.</summary>
    internal virtual void PickUp(FacilityView view) => UIReform.Show(view.Pos);
}
