using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>All lodgers of the town, those first whom the player has met.</summary>
public sealed class UICollectionLodger : Panel<UICollectionLodger>
{
    readonly Note _met = new();
    GridView<UICollectionLodgerItem> _scroll = null!;
    List<CfgLodger> _data = [];

    protected override Element View() => new Window("住客", height: CollectedCell.High)
    {
        _met,
        (_scroll = new GridView<UICollectionLodgerItem>(3) { OnFill = (item, i) => item.Show(_data[i]), OnTap = item => UICollectionLodgerDetail.Show(item.Lodger.id) }),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnLeaseInfoChange, EnumEvent.OnLodgerAdd);
    }

    /// <summary>He lives here, or has asked for a room.</summary>
    public static bool IsMet(CfgLodger lodger) => GameManager.game.Apartment.LodgerExist(lodger.id);

    public override void Refresh()
    {
        _data = [.. ConfigManager.Instance._cfgLodgers.OrderBy(l => !IsMet(l)).ThenBy(l => l.id, StringComparer.Ordinal)];
        _met.Text = $"见过 {_data.Count(IsMet)}/{_data.Count} 位";
        _scroll.Reload(_data.Count);
    }
}

/// <summary>A lodger, or the shadow of one.</summary>
public sealed class UICollectionLodgerItem : Plate
{
    readonly LodgerPicture portrait = new LodgerPicture().Box(16, 16, 262, 250);
    readonly Label name = new Label("", Ink.Body, true).Pin(Place.Bottom, 0, -18);
    readonly Label sex = new Label("", Ink.Strong, true).Pin(Place.TopRight, -30, 24);

    public UICollectionLodgerItem()
    {
        Add(portrait);
        Add(name);
        Add(sex);
    }

    public CfgLodger Lodger { get; private set; } = null!;
    protected override System.Numerics.Vector2 Natural => new(294, 330);

    public void Show(CfgLodger lodger)
    {
        Lodger = lodger;
        bool met = UICollectionLodger.IsMet(lodger);
        portrait.Show(lodger);
        (portrait.Alpha, name.Text, name.Colour) = (met ? 1 : 0.4f, met ? lodger.Name : "尚未相遇", met ? Pal.Ink : Pal.Muted);
        (sex.Active, sex.Text, sex.Colour) = lodger.gender == EnumLodger_Sex.Male ? (met, "♂", Pal.Dusk.Dark) : (met, "♀", Pal.Brick.Dark);
    }
}
