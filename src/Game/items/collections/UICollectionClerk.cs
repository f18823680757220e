using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The rare clerks by their grade. Who is not here yet shows how many of his fragments are.</summary>
public sealed class UICollectionClerk : Panel<UICollectionClerk>
{
    const int Rare = 3;

    GridView<UICollectionClerkItem> _scroll = null!;
    Tabs _tabs = null!;
    List<CfgClerk> _data = [];

    /// <summary>Those among whom one leafs: of the open page, or all.</summary>
    internal static List<CfgClerk> Listed => Shown?._data ?? ConfigManager.Instance._cfgClerks.FindAll(c => c.IsRare);

    protected override Element View() => new Window("珍稀毛球", height: CollectedCell.High)
    {
        (_tabs = new Tabs("全部", "SR", "SSR", "UR") { OnSelect = _ => Refresh() }),
        (_scroll = new GridView<UICollectionClerkItem>(3) { OnFill = (item, i) => item.Show(_data[i]) }),
        new Foot("clerks"),
    };

    protected override void Begin()
    {
        _tabs.Selected = 0;
        _scroll.ScrollTo(0);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnPropChange, EnumEvent.OnClerkAdd, EnumEvent.OnClerkDel);
    }

    public override void Refresh()
    {
        _data = ConfigManager.Instance._cfgClerks.FindAll(c => _tabs.Selected == 0 ? c.rareLv >= Rare : c.rareLv == Rare - 1 + _tabs.Selected);
        _scroll.Reload(_data.Count);
    }
}

public sealed class UICollectionClerkItem : Plate
{
    readonly Ground ground = new Ground().Box(16, 16, 262, 250);
    readonly FigureView figure = new FigureView().Box(27, 12, 240, 246);
    readonly Label name = new Label("", Ink.Body, true).Pin(Place.Bottom, 0, -18);

    public UICollectionClerkItem()
    {
        Add(ground);
        Add(figure);
        Add(name);
    }

    protected override System.Numerics.Vector2 Natural => new(294, 330);

    public void Show(CfgClerk clerk)
    {
        bool here = GameManager.game.Apartment.ClerkOfKind(clerk.id) != null;
        figure.Show("clerk", clerk.id);
        figure.Player?.Play(0, "zhengchang/zhanzi");
        (figure.Alpha, name.Colour) = (here ? 1 : 0.4f, here ? Pal.Ink : Pal.Muted);
        name.Text = here ? clerk.Name : $"{Numbers.Brief(UIProp.Owned(clerk.needItem))}/{clerk.needNum}";
        Tapped = () => UICollectionClerkDetail.Show(clerk.id);
        ground.Quality = (Quality)Math.Clamp(clerk.rareLv - 1, 0, 4);
    }

    /// <summary>His grade, by its colour.</summary>
    sealed class Ground : Part
    {
        public Quality Quality { get; set => Show(ref field, value); }
        protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 20, Cell.ToneOf(Quality).Light);
    }
}
