using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Whole suits for a place, three to a page. A touch shows one in the scene; what the player lacks is pale.</summary>
public abstract class SuitShelf : Element
{
    const int Page = 3;

    readonly Plate[] _items = new Plate[Page];
    readonly Picture[] _images = new Picture[Page];
    readonly Label[] _names = new Label[Page];
    readonly Note[] _owned = new Note[Page];
    readonly Round _btnLeft, _btnRight;
    readonly Button _save;
    int _index;
    List<CfgTheme> _cfgs = [];

    public required Action Saved { get; init; }
    public required Action Left { get; init; }

    /// <param name="above">Room for a line above the suits.</param>
    protected SuitShelf(float above = 0)
    {
        this.Fill();
        Sheet = new Sheet(View.Height - 528);
        float high = 330 - above;
        for (int i = 0; i < Page; i++)
        {
            int cell = i;
            _items[i] = new Plate(() => OnItemSelect(_cfgs[_index * Page + cell])) { Body = Body.Flat }.Box(60 + i * 328, 40 + above, 304, high).With(
                (_images[i] = new Picture { Fit = Fit.Cover, Clips = true }).Box(20, 20, 264, high - 122),
                (_names[i] = new Strong { Align = Place.Centre }).Box(8, high - 96, 288, 44),
                (_owned[i] = new Note { Align = Place.Centre }).Box(8, high - 50, 288, 36));
            Sheet.Add(_items[i]);
        }
        Sheet.Add((_btnLeft = new Round(Sign.Back, () => Leaf(-1)) { Name = "left" }).Sized(72, 72).Pin(Place.TopLeft, 8, 168 + above / 2));
        Sheet.Add((_btnRight = new Round(Sign.Next, () => Leaf(1)) { Name = "right" }).Sized(72, 72).Pin(Place.TopRight, -8, 168 + above / 2));
        Buttons = new Row(24, equal: true)
        {
            new Button("返回", () => Left!()).Sized(0, 100),
            (_save = new Button("换上", () => Saved!(), Kind.Main)).Sized(0, 100),
        }.Sized(1032, 100).Pin(Place.Bottom, 0, -28);
        Sheet.Add(Buttons);
        Add(Sheet);
    }

    protected Sheet Sheet { get; }
    protected Row Buttons { get; }
    protected Site Site { get; private set; } = null!;
    protected CfgTheme? Chosen { get; private set; }

    public virtual void Begin(Site site)
    {
        (Site, Chosen) = (site, null);
        Reload();
    }

    /// <summary>The real things come back.</summary>
    public void End()
    {
        Chosen = null;
        ShowPreview();
    }

    /// <summary>The place has been built anew: the chosen suit is shown there again.</summary>
    public void Resume()
    {
        float aim = GameRenderManager.Instance.Aim;
        ShowPreview();
        GameRenderManager.Instance.ResetCamera(aim);
        Refresh();
    }

    /// <summary>Looks again which suits there are, from the first page.</summary>
    protected void Reload()
    {
        (_index, _cfgs) = (0, [.. Suits]);
        Refresh();
    }

    protected abstract IEnumerable<CfgTheme> Suits { get; }

    /// <summary>There is a suit for that place.</summary>
    public bool IsFor(Site site)
    {
        Site = site;
        return Suits.Any();
    }

    /// <summary>How much of it is there, in a word; whether that is enough for it not to be pale; and why it can't be put up.</summary>
    protected abstract (string Word, bool Enough, string? Obstacle) StateOf(CfgTheme suit);

    void Leaf(int by) { _index += by; Refresh(); }

    protected virtual void OnItemSelect(CfgTheme suit)
    {
        Chosen = suit == Chosen ? null : suit;
        ShowPreview();
        Refresh();
    }

    protected virtual void Refresh()
    {
        for (int i = 0; i < Page; i++)
        {
            int at = _index * Page + i;
            _items[i].Active = at < _cfgs.Count;
            if (at >= _cfgs.Count) continue;
            var suit = _cfgs[at];
            var (word, enough, _) = StateOf(suit);
            (_images[i].Source, _names[i].Text, _owned[i].Text) = (suit.img, suit.Name, word);
            _images[i].Alpha = enough ? 1 : 0.5f;
            _items[i].Selected = suit == Chosen;
        }
        _btnLeft.Active = _index > 0;
        _btnRight.Active = (_index + 1) * Page < _cfgs.Count;
        _save.Why = Chosen == null ? "先挑一套" : StateOf(Chosen).Obstacle;
    }

    protected void ShowPreview() => GameRenderManager.Instance.CurrentArea?.ShowSuit(Chosen?.id ?? "", Has);

    /// <summary>So many of a piece could be put up here.</summary>
    protected abstract bool Has(string piece, int count);

    /// <summary>Puts the chosen suit up.</summary>
    public virtual void PutUp(Action done) => Site.PutUp(Chosen!.id, done);
    /// <summary>Puts all back that the suit is about to replace; null where that can't be done.</summary>
    public virtual Action? Undo() => null;
    /// <summary>What the player is asked before.</summary>
    public virtual string Question => $"确定要更换为 <color=red>{Chosen!.Name}</color> 么?{Cleared}";

    /// <summary>What stands here and is no part of it goes back into the bag.</summary>
    protected string Cleared => Site.Standing.Count(f => !IsOf(Chosen!, f.id)) is > 0 and var others ? $"\n这里别的 {others} 件会收回背包，一件不丢。" : "";
    protected abstract bool IsOf(CfgTheme suit, string piece);
}

/// <summary>Styles of the house.</summary>
sealed class StyleShelf : SuitShelf
{
    const int OfHouse = 3;

    protected override IEnumerable<CfgTheme> Suits => ConfigManager.Instance._cfgThemes.Where(t => t.type == OfHouse && AreasOf(t).Contains(((AreaSite)Site).Area));

    static IEnumerable<EnumArea> AreasOf(CfgTheme suit) => ConfigManager.Instance._cfgFacilitySuits.GetValueOrDefault(suit.id)?.Select(piece => piece.area).Distinct() ?? [];

    protected override (string Word, bool Enough, string? Obstacle) StateOf(CfgTheme suit)
    {
        var pieces = ConfigManager.Instance.GetThemeFacilities(suit.id);
        int owned = pieces.Count(f => Collected.HasFacility(f.Id));
        return (owned < pieces.Count ? $"还差 {pieces.Count - owned} 件" : "齐了", owned == pieces.Count, owned == 0 ? "这一套还一件都没有呢" : null);
    }

    protected override bool Has(string piece, int count) => Collected.HasFacility(piece);
    protected override bool IsOf(CfgTheme suit, string piece) => ConfigManager.Instance.GetCfgFacilityBase(piece)?.theme == suit.id;

    public override Action Undo()
    {
        var style = GameManager.game.Apartment._fcTheme;
        var before = AreasOf(Chosen!).Select(area => new AreaSite(area))
            .Select(site => (Site: site, Pieces: site.Standing.Select(f => new FacilityPos { itemType = f.id, pos = f.pos }).ToList())).ToList();
        return () => GameManager.network.BuildSetFacilityTheme(style, () => before.ForEach(b => b.Site.Exchange(b.Pieces)));
    }
}
