using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The keepsakes that the lodgers have given into the player's care, one lodger at a time; the first one where nobody is named.</summary>
public sealed class UILodgerCollection : Panel<UILodgerCollection, string?>
{
    readonly LodgerPicture _agent = new(36, stage: true);
    readonly Label _name = new("", Ink.Title, true);
    readonly Note _found = new();
    readonly Strong _agentFamiliar = new();
    readonly Bar _famProgress = new(0, Pal.Coral);
    readonly UILodgerCollectionItem[] _colItems = [new(), new(), new()];
    Neighbours _lodgerScroll = null!;

    protected override Element View()
    {
        var page = new Page("珍藏")
        {
            new Element
            {
                _agent.Box(0, 0, 300, 340),
                _name.At(340, 20),
                _found.At(340, 100),
                new Note("满意度").At(340, 196),
                _agentFamiliar.Pin(Place.TopRight, 0, 192),
                _famProgress.Box(340, 252, 692, 24),
            }.Sized(0, 340),
        };
        foreach (var item in _colItems) page.Add(item);
        page.Add(new Space());
        page.Add(_lodgerScroll = new Neighbours(ShowAgent).Sized(0, 150));
        return page;
    }

    static List<AgentLodgerData> All => [.. GameManager.game.Apartment.GetAllLiveInLodgers().OrderBy(l => l.templateID)];

    AgentLodgerData? Lodger => All.Find(l => l.template == What) ?? All.FirstOrDefault();

    protected override void Begin()
    {
        if (Lodger is not { } lodger) return;
        _lodgerScroll.Show(All, lodger);
        _lodgerScroll.GoTo(lodger);
    }

    void ShowAgent(AgentLodgerData lodger)
    {
        What = lodger.template;
        Refresh();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnLodgerSatifactionChange, Refresh);
    }

    public override void Refresh()
    {
        if (Lodger is not { } lodger) { Gone(); return; }
        var things = ConfigManager.Instance.GetCfgCollectionsByLodger(lodger.template);
        int most = ConfigManager.Instance._cfgLodgerFamiliar[^1].range[1];
        _agent.Show(lodger.LodgerConfig);
        (_name.Text, _found.Text) = (lodger.Name, $"珍藏 {things.Count(Keepsakes.IsFound)}/{things.Count}");
        _agentFamiliar.Text = $"{lodger.Satisfaction}/{most}";
        _famProgress.Set(lodger.Satisfaction, most);
        for (int i = 0; i < _colItems.Length; i++)
        {
            _colItems[i].Active = i < things.Count;
            if (i < things.Count) _colItems[i].Show(things[i]);
        }
        _lodgerScroll.Show(All, lodger);
    }
}

/// <summary>One keepsake, or the place where it will lie.</summary>
public sealed class UILodgerCollectionItem : Plate
{
    const float High = 330;

    /// <summary>Under a dome one sees only a shadow.</summary>
    static readonly SkiaSharp.SKColor shadow = Pal.Ink.WithAlpha(128);

    readonly Ground _ground = new();
    readonly Picture _img = new(), _dome = new("keepsakes/dome-back"), _glass = new("keepsakes/dome-front");
    readonly Strong _name = new();
    readonly Paragraph _desc = new("", Ink.Note) { Colour = Pal.Muted };
    CfgLodgerStoryProperty _collect = new();

    public UILodgerCollectionItem()
    {
        Add(_ground.Box(30, 30, 270, 270));
        Add(_dome.Box(30, 30, 270, 270));
        Add(_img);
        Add(_glass.Box(30, 30, 270, 270));
        Add(_name.At(336, 42));
        Add(_desc.Box(336, 102, 656, 190));
        Tapped = () => UILodgerCollectionDetail.Show(_collect.storyId);
    }

    public override string Says => _name.Text;
    protected override System.Numerics.Vector2 Natural => new(0, High);

    public void Show(CfgLodgerStoryProperty thing)
    {
        _collect = thing;
        bool found = Keepsakes.IsFound(thing);
        var page = Keepsakes.PageOf(thing.storyId);
        _img.Source = page?.paperImg ?? "";
        _img.Colour = found ? SkiaSharp.SKColors.White : shadow;
        if (found) _img.Box(60, 60, 210, 210); else _img.Box(100, 112, 130, 130);
        (_ground.Active, _dome.Active, _glass.Active) = (found, !found, !found);
        _name.Text = found ? page?.PaperTitle ?? "" : "???";
        bool early = GameManager.game.Apartment.LodgerGet(thing.lodger)?.Satisfaction < thing.familiar;
        _desc.Text = found ? GameTexts.ToColoredString(page?.Context ?? "") : early ? $"满意度到 {thing.familiar} 以后，也许会交给你" : "过些日子，也许会交给你";
        Why = found ? null : early ? $"需要住客满意度达到{thing.familiar}" : _desc.Text;
        ShowNew();
    }

    void ShowNew() => Badge = GameManager.storage.IsLodgerCollectionItemOccored(_collect.storyId) ? "新" : null;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnCollectRedChange, ShowNew);
    }

    sealed class Ground : Part
    {
        protected override void Paint(SkiaSharp.SKCanvas c) => Ink.Fill(c, Rect, 24, Pal.Sand.Light);
    }
}

static class Keepsakes
{
    /// <summary>The player has been told of it.</summary>
    public static bool IsFound(CfgLodgerStoryProperty thing) => GameManager.game.Apartment.GetStoryData(thing.storyId) != null;
    /// <summary>What is written about it.</summary>
    public static CfgLodgerStory? PageOf(string story) => ConfigManager.Instance.GetCfgLodgerStory(story).LastOrDefault();
}
