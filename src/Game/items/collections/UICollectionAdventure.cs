using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The maps as the handbook tells of them: what a map is like, the stories of its places, who bars the way, and what it yields.</summary>
public sealed class UICollectionAdventure : Panel<UICollectionAdventure>
{
    const int Intro = 0, Stories = 1, Monsters = 2, Products = 3;

    readonly Print _img = new Print().Sized(924, 380);
    readonly Strong _name = new("");
    readonly Paragraph _desc = new();
    MapStrip _maps = null!;
    Tabs _subTabs = null!;
    Chips _prodTabs = null!;
    GridView<UICollectionAdventureItem> _area = null!;
    ListView<UICollectionAdventureStoryItem> _story = null!;
    GridView<UICollectionAdvMonster> _scrollMonster = null!;
    ListView<UICollectionAdvFurniture> _furniture = null!;
    GridView<CollectedCell> _products = null!;
    List<CfgExploreArea> _areaData = [];
    List<string> _productData = [];

    protected override Element View() => new Window("探险", height: CollectedCell.High, gap: 20)
    {
        (_maps = new MapStrip(Refresh, all: true)),
        (_subTabs = new Tabs("介绍", "故事", "对手", "出产") { OnSelect = _ => Refresh() }),
        _img.Centred(),
        _name,
        _desc,
        (_area = new GridView<UICollectionAdventureItem>(4) { OnFill = (cell, i) => cell.Show(_areaData[i]), OnTap = cell => cell.Open() }),
        (_story = new ListView<UICollectionAdventureStoryItem> { Gap = 18, OnFill = (card, i) => card.Show(_areaData[i]), OnTap = card => UICollectionAdventureStoryDetail.Show(card.Area.id) }),
        (_scrollMonster = new GridView<UICollectionAdvMonster>(3) { OnFill = (card, i) => card.Show(_maps.Map.boss[i]) }),
        (_prodTabs = new Chips("家具", "衣服", "材料") { OnSelect = _ => Refresh() }),
        (_furniture = new ListView<UICollectionAdvFurniture> { OnFill = (card, i) => card.Show(_maps.Map.furniture[i]) }),
        (_products = new GridView<CollectedCell>(CollectedCell.Across) { OnFill = FillProduct }),
        new Foot("maps"),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnCollectRedChange, EnumEvent.OnSwitchChange);
    }

    protected override void Begin() => GameManager.game._switchData.CheckRecipe([Opens.Story, Opens.Beaten], Refresh);

    public override void Refresh()
    {
        var (map, sub) = (_maps.Map, _subTabs.Selected);
        _maps.Refresh();
        _subTabs[Stories].Dot = map.HasNews;
        _areaData = [.. map.area.Select(ConfigManager.Instance.GetCfgExploreArea).OfType<CfgExploreArea>()];
        _img.Active = _name.Active = _desc.Active = _area.Active = sub == Intro;
        (_story.Active, _scrollMonster.Active) = (sub == Stories, sub == Monsters);
        _prodTabs.Active = sub == Products;
        _furniture.Active = sub == Products && _prodTabs.Selected == 0;
        _products.Active = sub == Products && !_furniture.Active;
        switch (sub)
        {
            case Intro:
                (_img.Source, _name.Text, _desc.Text) = (map.icon, map.Name, map.desc);
                _area.Reload(_areaData.Count);
                break;
            case Stories: _story.Reload(_areaData.Count); break;
            case Monsters: _scrollMonster.Reload(map.boss.Count); break;
            default:
                _furniture.Reload(map.furniture.Count);
                _productData = _prodTabs.Selected == 1 ? map.cloth : map.material;
                _products.Reload(_productData.Count);
                break;
        }
    }

    void FillProduct(CollectedCell cell, int index)
    {
        var id = _productData[index];
        if (ConfigManager.Instance.GetCfgTheme(id) is { } theme) cell.Show(theme.res, theme.Name, theme.desc);
        else cell.Tell(id, owned: true);
    }
}

/// <summary>A place of a map; what has not been found is only a spot in the fog.</summary>
sealed class UICollectionAdventureItem : Plate
{
    readonly Picture picture = new Picture { Fit = Fit.Cover, Clips = true }.Box(12, 12, 193, 170);
    readonly Label name = new Label("", Ink.Note, true) { Align = Place.Centre, Cuts = true }.Box(8, 190, 201, 40);
    CfgExploreArea area = new();

    public UICollectionAdventureItem()
    {
        Body = Body.Flat;
        Add(picture);
        Add(name);
    }

    public override string Says => name.Text;
    protected override Vector2 Natural => new(217, 242);

    public void Show(CfgExploreArea row)
    {
        area = row;
        (picture.Source, picture.Fit, picture.Alpha) = row.IsOpen ? (row.res, Fit.Cover, 1) : ("signs/help", Fit.Inside, 0.4f);
        (name.Text, name.Colour) = row.IsOpen ? (row.Name, Pal.Ink) : ("? ? ?", Pal.Muted);
    }

    public void Open()
    {
        if (area.IsOpen) Tooltip.Show(this, area.Name, area.desc);
        else UIManager.ShowHint(area.LockDes == "" ? "先打赢前一个地方的守门人" : GameTexts.ToColoredString(area.LockDes));
    }
}

/// <summary>A place with how many of its stories have been found.</summary>
sealed class UICollectionAdventureStoryItem : Plate
{
    readonly Picture picture = new Picture { Fit = Fit.Cover, Clips = true }.Box(18, 18, 300, 164);
    readonly Strong name = new Strong("").At(348, 40);
    readonly Note percent = new Note("").At(348, 100);

    public UICollectionAdventureStoryItem()
    {
        Body = Body.Flat;
        foreach (var part in new Element[] { picture, name, percent }) Add(part);
    }

    public CfgExploreArea Area { get; private set; } = new();
    public override string Says => name.Text;
    protected override Vector2 Natural => new(0, 200);

    public static string ProgressOf(CfgExploreArea area) => $"{area.story.Count(GameManager.game._switchData.IsTargetSwitchUnlocked)}/{area.story.Count}";

    public void Show(CfgExploreArea area)
    {
        Area = area;
        (picture.Source, name.Text, percent.Text, Dot) = (area.res, area.Name, ProgressOf(area), area.HasNews);
    }
}

/// <summary>Somebody who bars the way, with a mark on the greatest.</summary>
sealed class UICollectionAdvMonster : MetCard
{
    readonly Flag boss = new Flag("大BOSS") { Tone = Pal.Honey }.At(-6, 20);

    public UICollectionAdvMonster() => Add(boss);

    public void Show(string id)
    {
        ShowFoe(id);
        boss.Active = ConfigManager.Instance.GetCfgEnemy(id)?.IsBoss == true;
    }
}

/// <summary>A suit of furniture that comes from there.</summary>
sealed class UICollectionAdvFurniture : Card
{
    readonly Print img = new Print().Sized(300, 194);
    readonly Strong name = new();
    readonly Paragraph desc = new();

    public UICollectionAdvFurniture()
    {
        this.Sized(0, 242);
        Add(img);
        Add(new Column(8) { name, desc });
    }

    public void Show(string id)
    {
        var suit = ConfigManager.Instance.GetCfgTheme(id)!;
        (img.Source, name.Text, desc.Text) = (suit.img, suit.Name, suit.desc);
    }
}

/// <summary>The stories of one place.</summary>
public sealed class UICollectionAdventureStoryDetail : Panel<UICollectionAdventureStoryDetail, string>
{
    readonly Note _progress = new();
    GridView<ReadingCard> _story = null!;
    List<CfgCollection> _data = [];
    Window _window = null!;

    protected override Element View() => _window = new Window("", height: 760)
    {
        _progress,
        (_story = new GridView<ReadingCard>(3) { Gap = 20, OnFill = (card, i) => card.Show(_data[i]), OnTap = card => card.Open() }),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnCollectRedChange, EnumEvent.OnSwitchChange);
    }

    public override void Refresh()
    {
        var area = ConfigManager.Instance.GetCfgExploreArea(What)!;
        (_window.Title, _progress.Text) = (area.Name, UICollectionAdventureStoryItem.ProgressOf(area));
        _data = [.. area.story.Select(ConfigManager.Instance.GetCfgCollection).OfType<CfgCollection>()];
        _story.Reload(_data.Count);
    }
}
