using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// What the player has placed here.
partial class AreaScene
{
    readonly List<FacilityView> facilities = [];

    /// <summary>What the model says stands here.</summary>
    protected virtual IEnumerable<ApartmentDataFacilityData> Furniture => GameManager.game.Apartment.GetFacilities(Area);

    public IReadOnlyList<FacilityView> Facilities => facilities;

    /// <summary>What stays where it is keeps its picture.</summary>
    public void RefreshFacilities()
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
    }

    protected virtual FacilityView MakeView(ApartmentDataFacilityData data) => new(Area, data);

    public void RefreshFacility(string pos) => facilities.Find(v => v.Pos == pos)?.Refresh(happens: true);

    /// <summary>The player wants to carry a piece elsewhere.</summary>
    internal virtual void PickUp(FacilityView view) => UIManager.Show(UIType.Reform, CanvasLayer.Top, view.Pos);
}
