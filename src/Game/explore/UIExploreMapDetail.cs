using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The book of the maps: whom one can meet on each, and what can be learnt, read and found there.</summary>
public sealed class UIExploreMapDetail : Panel<UIExploreMapDetail, (string Map, int Tab)?>
{
    const int Foes = 0, Patterns = 1, Readings = 2, Lodgers = 3;

    readonly Note _numTxt = new() { Align = Place.Right };
    readonly Row _drops = new(14);
    MapStrip _maps = null!;
    Tabs _tabs = null!;
    Chips _foes = null!, _reads = null!;
    Blueprints _recipe = null!;
    GridView<MetCard> _scrollMonster = null!;
    GridView<ReadingCard> _scrollStory = null!;
    GridView<UIExploreMapDetailLodger> _lodgers = null!;
    Heading _dropHead = null!;
    List<string> _mapCharacters = [];
    List<CfgCollection> _mapStories = [];
    List<CfgLodger> _lodgerData = [];

    static SwitchData Switches => GameManager.selfGame._switchData;
    static ConfigManager Tables => ConfigManager.Instance;
    IEnumerable<CfgExploreArea> Areas => _maps.Map.area.Select(Tables.GetCfgExploreArea).OfType<CfgExploreArea>();
    bool ShowsBosses => _foes.Selected == 1;
    bool ShowsPeople => _tabs.Selected == Foes || _tabs.Selected == Readings && _reads.Selected == 1;

    protected override Element View()
    {
        _recipe = new Blueprints(ShowNum);
        return new Window("探险图鉴", height: CollectedCell.High, gap: 20)
        {
            (_maps = new MapStrip(Refresh)),
            (_tabs = new Tabs("对手", "图纸", "故事", "住客") { OnSelect = _ => Refresh() }),
            new Row { (_foes = new Chips("寻常的", "大BOSS") { OnSelect = _ => Refresh() }), (_reads = new Chips("故事", "街坊") { OnSelect = _ => Refresh() }), _recipe.Kinds, new Space(), _numTxt },
            (_scrollMonster = new GridView<MetCard>(3) { OnFill = FillMonster }),
            (_scrollStory = new GridView<ReadingCard>(3) { Gap = 20, OnFill = (card, i) => card.Show(_mapStories[i]), OnTap = card => card.Open() }),
            (_lodgers = new GridView<UIExploreMapDetailLodger>(2) { Gap = 18, OnFill = (card, i) => card.Show(_lodgerData[i], UICollectionLodger.IsMet(_lodgerData[i])) }),
            _recipe.Suits,
            _recipe.Clothes,
            new Foot("maps"),
            (_dropHead = new Heading("打赢以后可能会有")),
            _drops,
        };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnCollectRedChange, EnumEvent.OnSwitchChange);
    }

    /// <summary>It opens where it was closed, unless a map is asked for.</summary>
    protected override void Begin()
    {
        _recipe.Fold();
        if (What is { } wanted) (_maps.Map, _tabs.Selected) = (Tables.GetCfgExploreMap(wanted.Map)!, wanted.Tab);
        Switches.CheckRecipe([Opens.Beaten, Opens.Story, Opens.Met], Refresh);
    }

    public override void Refresh()
    {
        int tab = _tabs.Selected;
        _maps.Refresh();
        _tabs[Readings].Dot = _reads[0].Dot = _maps.Map.HasNews;
        (_foes.Active, _reads.Active, _recipe.Active) = (tab == Foes, tab == Readings, tab == Patterns);
        (_scrollMonster.Active, _scrollStory.Active, _lodgers.Active) = (ShowsPeople, tab == Readings && !ShowsPeople, tab == Lodgers);
        _drops.Active = _dropHead.Active = tab == Foes;
        if (tab == Patterns) _recipe.Show(_maps.Map);
        else if (tab == Lodgers)
        {
            _lodgerData = [.. Areas.SelectMany(a => a.lodger).Select(Tables.GetCfgLodger).OfType<CfgLodger>().OrderByDescending(UICollectionLodger.IsMet)];
            _lodgers.Reload(_lodgerData.Count);
        }
        else if (ShowsPeople)
        {
            _mapCharacters = [.. Areas.SelectMany(a => tab == Foes ? a.boss.Where(id => Tables.GetCfgEnemy(id)?.IsBoss == ShowsBosses) : a.npc)];
            _scrollMonster.Reload(_mapCharacters.Count);
        }
        else
        {
            var news = GameManager.storage._exploreStories;
            _mapStories = [.. Areas.SelectMany(a => a.story).Select(Tables.GetCfgCollection).OfType<CfgCollection>()
                .OrderByDescending(s => news.Contains(s.id)).ThenByDescending(ReadingCard.IsFound).ThenBy(s => s.id, StringComparer.Ordinal)];
            _scrollStory.Reload(_mapStories.Count);
        }
        if (tab == Foes) ShowDrops();
        ShowNum();
    }

    bool IsMet(string id) => Switches.IsTargetSwitchUnlocked(_tabs.Selected == Foes ? Opens.Beaten : Opens.Met, id);
    void ShowNum()
    {
        var (found, all) = _tabs.Selected switch
        {
            Patterns => (_recipe.Known, _recipe.All),
            Lodgers => (_lodgerData.Count(UICollectionLodger.IsMet), _lodgerData.Count),
            _ when ShowsPeople => (_mapCharacters.Count(IsMet), _mapCharacters.Count),
            _ => (_mapStories.Count(ReadingCard.IsFound), _mapStories.Count),
        };
        _numTxt.Text = all > 0 ? $"已收集 {Numbers.Part(found, all)}" : "";
    }

    void FillMonster(MetCard card, int index)
    {
        var id = _mapCharacters[index];
        if (_tabs.Selected == Foes) { card.ShowFoe(id); return; }
        bool met = IsMet(id);
        card.Show(AgentType.NPC, id, met, "???");
        card.Tapped = met ? () => UICollectionAgentDetail.Show(id) : () => Tooltip.Show(card, "???", "在探险的特定剧情中发现解锁");
    }

    void ShowDrops()
    {
        _drops.Refill();
        foreach (var id in ShowsBosses ? [_maps.Map.dropBoss] : _maps.Map.dropEnemy)
        {
            _drops.Add(Cell.Of(id).Sized(130, 130));
        }
    }

    /// <summary>A lodger who can be met there, and the thing by which one knows him.</summary>
    sealed class UIExploreMapDetailLodger : Plate
    {
        readonly UIAgentInfo lodger = new UIAgentInfo().Box(10, 16, 210, 250);
        readonly Strong name = new Strong("").At(226, 26);
        readonly Note area = new Note("").At(226, 80);
        readonly UIProp prop = new UIProp { TakesTouch = false }.Box(226, 130, 130, 130);
        readonly Picture locked = new Picture("signs/lock").Pin(Place.BottomRight, -14, -14).Sized(64, 64);

        public UIExploreMapDetailLodger()
        {
            Body = Body.Flat;
            foreach (var part in new Element[] { lodger, name, area, prop, locked }) Add(part);
        }

        public override string Says => name.Text;
        protected override Vector2 Natural => new(450, 286);

        public void Show(CfgLodger row, bool known)
        {
            lodger.Show(AgentType.Lodger, row.id);
            (name.Text, area.Text, locked.Active) = (lodger.Who?.Name ?? "", Tables._cfgExploreAreas.Find(a => a.lodger.Contains(row.id))?.Name ?? "", !known);
            prop.Show(row.exprop);
            prop.Amount = "";
            Tapped = known ? () => UICollectionLodgerDetail.Show(row.id) : () => UIManager.ShowHint("携带信物到对应地区探险可获得", 3);
        }
    }
}

/// <summary>An opponent from near: what is known of him, and how strong he is.</summary>
public sealed class UIExploreMapBoss : Panel<UIExploreMapBoss, string>
{
    readonly Picture _ground = new Picture { Fit = Fit.Cover, Clips = true }.Fill();
    readonly UIAgentInfo _agent = new UIAgentInfo().Pin(Place.Bottom, 0, -16).Sized(460, 390);
    readonly Paragraph _content = new();
    readonly Strong _power = new();
    /// <summary>The great ones have a paper of their own colour.</summary>
    static readonly Tone Boss = Tone.Of("FED8B5", "FED8B5", "FED8B5"), Foe = Tone.Of("D5E3A8", "D5E3A8", "D5E3A8");
    Card _paper = null!;
    Window _window = null!;

    protected override Element View() => _window = new Window("", 940) { new Element { _ground, _agent }.Sized(828, 420).Centred(), (_paper = new Card { new Column(16) { _content, _power } }) };

    public override void Refresh()
    {
        var tables = ConfigManager.Instance;
        if (tables.GetCfgEnemy(What) is not { } enemy) { Gone(); return; }
        _window.Title = enemy.Name;
        _ground.Source = tables._cfgExploreMaps.Find(m => m.boss.Contains(What))?.bg ?? "";
        _agent.Show(AgentType.Enemy, What);
        _paper.Tone = enemy.IsBoss ? Boss : Foe;
        (_content.Text, _power.Text) = (GameTexts.ToColoredString(tables.GetCfgContext(enemy.desc)), $"{(enemy.IsBoss ? "大BOSS · " : "")}战斗力:{enemy.Power}");
    }
}
