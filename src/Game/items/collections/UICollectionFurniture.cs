using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The suits of furniture by their grades. A touch unfolds one.</summary>
public sealed class UICollectionFurniture : Panel<UICollectionFurniture>
{
    const int OfRooms = 2;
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
        (_tabs = new Tabs([.. kept.Select(q => $"{(Quality)(q - 1)}")]) { OnSelect = OnTabClick }),
        (_scrollFurniture = new ListView<UICollectionFurnitureItem>
        {
            OnFill = (card, i) => card.Show(_furnitureData[i], _expandState.Contains(_furnitureData[i])),
            OnTap = OnFurnitureExpand,
            HeightOf = i => UICollectionFurnitureItem.HeightOf(_furnitureData[i], _expandState.Contains(_furnitureData[i])),
        }),
        new Foot("furniture"),
    };

    protected override void Begin()
    {
        _tabs.Selected = 0;
        OnTabClick(0);
        GameManager.game._switchData.CheckRecipe(Opens.FurnitureRecipe, _scrollFurniture.Refresh);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        // He may go and make what is missing.
        this.Listen(EnumEvent.OnPropChange, _scrollFurniture.Refresh);
    }

    void OnTabClick(int tab)
    {
        _expandState.Clear();
        _furnitureData = all.FindAll(t => t.quality == kept[tab]);
        _scrollFurniture.Reload(_furnitureData.Count);
    }

    void OnFurnitureExpand(UICollectionFurnitureItem card)
    {
        if (!_expandState.Remove(card.Theme)) _expandState.Add(card.Theme);
        _scrollFurniture.Reload(_furnitureData.Count);
    }
}

/// <summary>A suit of furniture; unfolded, with its pieces and what floats in the air.</summary>
public sealed class UICollectionFurnitureItem : FoldingSuit
{
    protected override void Preview(string suit) => UIRoomPreview.Show(suit);

    public static float HeightOf(CfgTheme theme, bool expand)
    {
        var suit = new RoomSuit(theme);
        return HeightOf(expand ? suit.Pieces.Count + (suit.Air == "" ? 0 : 1) : 0);
    }

    public void Show(CfgTheme theme, bool expand)
    {
        var suit = new RoomSuit(theme);
        Show(theme, suit.Got, suit.Pieces.Count, Open ? "收集进度" : "", known: !Open, pale: !Open);
        Unfold(expand ? Pieces(suit) : null);
    }

    /// <summary>What is missing and he knows how to make.</summary>
    protected override Action? WayTo(string piece)
    {
        var tables = ConfigManager.Instance;
        if (!GameManager.SelfSave || RoomSuit.Owned(piece) >= new RoomSuit(Theme).Pieces.GetValueOrDefault(piece)) return null;
        if (tables.GetCfgRecipeByReward(piece) is not { IsUnlocked: true, IsBenchOpen: true }) return null;
        return () => MessageBox.Ask(tables.GetCfgProp(piece)?.Name ?? "", "该家具可在工坊制作，是否前往？", "前往", () => Jumps.Make(UIType.ComposeFurniture, piece));
    }

    /// <summary>Whoever looks at this suit alone wants to know what is missing.</summary>
    protected override string? WordFor(string piece) => !Open && RoomSuit.Owned(piece) == 0 ? "未解锁" : null;

    IEnumerable<(string, bool, string, string)> Pieces(RoomSuit suit)
    {
        foreach (var (piece, need) in suit.Pieces.OrderBy(p => !Open && RoomSuit.Owned(p.Key) < p.Value))
        {
            int owned = RoomSuit.Owned(piece);
            yield return (piece, owned >= need, owned < need ? Numbers.Part(owned, need) : Numbers.InCell(owned), $"当前套装{(owned < need ? "未" : "已")}集齐<color=red>{Math.Min(owned, need)}</color>/{need}");
        }
        if (suit.Air != "") yield return (suit.Air, RoomSuit.Owned(suit.Air) > 0, Numbers.InCell(RoomSuit.Owned(suit.Air)), $"屋里的氛围，已拥有：{Numbers.Of(RoomSuit.Owned(suit.Air))}个");
    }
}

/// <summary>One suit of furniture by itself: what belongs to it, and how much of that is there.</summary>
public sealed class UIFurnitureSuitDetail : Panel<UIFurnitureSuitDetail, string>
{
    readonly UICollectionFurnitureItem _detail = new() { Open = true, TakesTouch = false };
    readonly Paragraph _desc = new() { Align = Place.Top };

    protected override Element View() => new Window("家具套装") { _detail, _desc };

    protected override void Begin() => GameManager.game._switchData.CheckRecipe(Opens.FurnitureRecipe, Refresh);

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, Refresh);
    }

    public override void Refresh()
    {
        var suit = ConfigManager.Instance.GetCfgTheme(What)!;
        _detail.Show(suit, expand: true);
        _detail.Height = UICollectionFurnitureItem.HeightOf(suit, expand: true);
        _desc.Text = suit.desc;
    }
}
