using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The lodgers' clothes of one size, as suits or piece by piece.</summary>
public sealed class UICollectionCloth : Panel<UICollectionCloth>
{
    const int OfClothes = 1;

    Tabs _pages = null!;
    Chips _sizes = null!;
    Note _progressTxt = null!;
    Bar _progress = null!;
    /// <summary>For all suits of a size; pale until they are there.</summary>
    Picture _reward = null!;
    ListView<UICollectionClothSet> _suitScroll = null!;
    GridView<CollectedCell> _pieceScroll = null!;
    List<CfgTheme> _clothSet = [];
    List<CfgPropLodgerCloth> _clothOne = [];

    static ConfigManager Tables => ConfigManager.Instance;

    /// <summary>The bag tells where complete suits are counted.</summary>
    protected override Element View() => new Window("衣服", height: CollectedCell.High)
    {
        (_pages = new Tabs("套装", "单件") { OnSelect = _ => Refresh() }),
        new Row { (_sizes = new Chips(UIProp.Sizes[1..]) { OnSelect = _ => Refresh() }), new Space(), new Picture("signs/bag").Sized(40, 40), (_progressTxt = new Note()) },
        new Row(16) { (_progress = new Bar()).Sized(0, 24), (_reward = new Picture("signs/crown")).Sized(56, 56) },
        (_suitScroll = new ListView<UICollectionClothSet> { OnFill = (card, i) => card.Show(_clothSet[i]), OnTap = card => UICollectionClothDetail.Show(card.Suit.id) }),
        (_pieceScroll = new GridView<CollectedCell>(CollectedCell.Across) { OnFill = (cell, i) => cell.Tell(_clothOne[i].Id, Collected.HasCloth(_clothOne[i].Id)) }),
        new Foot("clothes"),
    };

    protected override void Begin() => _pages.Selected = _sizes.Selected = 0;

    public override void Refresh()
    {
        _clothSet = Tables._cfgThemes.FindAll(t => t.type == OfClothes && t.size == _sizes.Selected + 1);
        _clothOne = [.. _clothSet.SelectMany(suit => Tables.GetCfgPropLodgerClothSuit(suit.id))];
        int complete = _clothSet.Count(suit => Tables.IsLodgerClothSuitAvaliable(suit.id));
        _progressTxt.Text = $"{complete}/{_clothSet.Count}";
        _progress.Set(complete, Math.Max(1, _clothSet.Count));
        _reward.Alpha = complete < _clothSet.Count ? 0.3f : 1;
        _suitScroll.Active = _pages.Selected == 0;
        _pieceScroll.Active = !_suitScroll.Active;
        _suitScroll.Reload(_clothSet.Count);
        _pieceScroll.Reload(_clothOne.Count);
    }
}

/// <summary>A suit and its pieces; pale until all of them have been the player's.</summary>
public sealed class UICollectionClothSet : Plate
{
    /// <summary>Nearly all suits have three pieces.</summary>
    const int Usual = 3, Most = 4;

    readonly Picture _image = new Picture().Box(28, 24, 190, 190);
    readonly Strong _name = new Strong().At(244, 28);
    readonly Cell[] _clothList = [.. Enumerable.Range(0, Most).Select(i => new Cell { TakesTouch = false }.Box(244 + i * 148, 88, 132, 132))];

    public UICollectionClothSet()
    {
        Add(_image);
        Add(_name);
        foreach (var cell in _clothList) Add(cell);
    }

    public CfgTheme Suit { get; private set; } = new();
    public override string Says => _name.Text;
    protected override System.Numerics.Vector2 Natural => new(0, 248);

    public void Show(CfgTheme suit)
    {
        Suit = suit;
        var pieces = ConfigManager.Instance.GetCfgPropLodgerClothSuit(suit.id);
        _name.Text = suit.Name;
        _image.Source = suit.res;
        _image.Alpha = pieces.TrueForAll(p => Collected.HasCloth(p.Id)) ? 1 : 0.35f;
        for (int i = 0; i < Most; i++)
        {
            _clothList[i].Active = i < Math.Max(Usual, pieces.Count);
            _clothList[i].Show(i < pieces.Count ? pieces[i].Id : "");
            _clothList[i].Locked = i < pieces.Count && !Collected.HasCloth(pieces[i].Id);
        }
    }
}
