using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The suits of furniture by their grades. A touch unfolds one.</summary>
public sealed class UICollectionFurniture : UIBaseFullRect
{
    const int OfRooms = 2;
    static readonly string[] grades = ["N", "R", "SR", "SSR", "UR"];
    /// <summary>What every room begins with.</summary>
    static readonly string[] plain = ["ST2001", "ST2002", "ST2003"];

    readonly List<CfgTheme> all = ConfigManager.Instance._cfgThemes.FindAll(t => t.type == OfRooms && t.show == 1 && !plain.Contains(t.id));
    /// <summary>The grades of which there are suits.</summary>
    int[] kept = [];

    readonly HashSet<CfgTheme> _expandState = [];
    Tabs _tabs = null!;
    ListView<UICollectionFurnitureItem> _scrollFurniture = null!;
    List<CfgTheme> _furnitureData = [];

    protected override void OnCreated()
    {
        kept = [.. all.Select(t => t.quality).Distinct().Order()];
        base.OnCreated();
    }

    protected override Element View() => new Window("家具", height: CollectedCell.High)
    {
        (_tabs = new Tabs(["全部", .. kept.Select(q => grades[q - 1])]) { OnSelect = OnTabClick }),
        (_scrollFurniture = new ListView<UICollectionFurnitureItem>
        {
            OnFill = (card, i) => card.Show(_furnitureData[i], _expandState.Contains(_furnitureData[i])),
            OnTap = OnFurnitureExpand,
            HeightOf = i => UICollectionFurnitureItem.HeightOf(_furnitureData[i], _expandState.Contains(_furnitureData[i])),
        }),
    };

    public override void Open(params object[] args)
    {
        base.Open(args);
        _tabs.Selected = 0;
        OnTabClick(0);
    }

    void OnTabClick(int tab)
    {
        _expandState.Clear();
        _furnitureData = all.FindAll(t => tab == 0 || t.quality == kept[tab - 1]);
        _scrollFurniture.Reload(_furnitureData.Count);
    }

    void OnFurnitureExpand(UICollectionFurnitureItem card)
    {
        if (!_expandState.Remove(card.Theme)) _expandState.Add(card.Theme);
        _scrollFurniture.Reload(_furnitureData.Count);
    }
}

/// <summary>A suit; unfolded, with its pieces.</summary>
public sealed class UICollectionFurnitureItem : SuitCard
{
    const int Across = CollectedCell.Across;
    const float Side = 162, CellWidth = 178, CellHeight = 226;

    readonly Round _foldImg = new Round(Sign.Down) { Bare = true, TakesTouch = false }.Pin(Place.TopRight, -16, 92);
    readonly List<CollectedCell> _cells = [];

    public UICollectionFurnitureItem() => Add(_foldImg);

    static List<string> PiecesOf(CfgTheme suit) => [.. ConfigManager.Instance.GetCfgFurnitureBySuit(suit.id).Select(p => p.Id)];

    public static float HeightOf(CfgTheme suit, bool expand) => High + (expand ? (PiecesOf(suit).Count + Across - 1) / Across * CellHeight + 8 : 0);

    public void Show(CfgTheme suit, bool expand)
    {
        List<string> pieces = [.. PiecesOf(suit).OrderBy(id => !Collected.HasFurniture(id))];
        Show(suit, pieces.Count(Collected.HasFurniture), pieces.Count);
        _foldImg.Sign = expand ? Sign.Up : Sign.Down;
        for (int i = 0; i < Math.Max(pieces.Count, _cells.Count); i++)
        {
            if (i == _cells.Count)
            {
                _cells.Add(new CollectedCell(Side).At(24 + i % Across * CellWidth, High - 8 + i / Across * CellHeight));
                Add(_cells[i]);
            }
            _cells[i].Active = expand && i < pieces.Count;
            if (_cells[i].Active) _cells[i].Show(pieces[i], Collected.HasFurniture(pieces[i]));
        }
    }
}
