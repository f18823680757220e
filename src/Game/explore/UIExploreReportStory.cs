using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A story at a glance: its picture, where it was found, and how it begins.</summary>
sealed class UIExploreReportStoryInfo : Column
{
    readonly Print _image = new Print().Sized(828, 552);
    readonly Note _place = new();
    readonly Paragraph _content = new("", 34);

    public UIExploreReportStoryInfo() : base(20)
    {
        foreach (var part in new Element[] { _image.Centred(), _place.Centred(), _content }) Add(part);
    }

    public void Show(CfgExploreArea area, CfgCollection story)
    {
        var pages = ConfigManager.Instance.GetCfgCollectionTxt(story.text);
        (_image.Source, _place.Text) = (story.res, $"{ConfigManager.Instance.GetCfgExploreMapByArea(area.id)?.Name} · {area.Name}");
        _content.Text = GameTexts.ToColoredString(pages.Count > 0 ? pages[0].Text("content") : story.text);
    }
}

/// <summary>The stories and letters that a team has come upon on this trip, one after the other.</summary>
public sealed class UIExploreReportStory : Panel<UIExploreReportStory, string>
{
    readonly UIExploreReportStoryInfo _info = new();
    List<CfgExploreEvent> _stories = [];
    int _index;
    Window _window = null!;
    Round _btnLeft = null!, _btnRight = null!;

    public static List<CfgExploreEvent> StoriesOf(CarrierInfo? car) => [.. (car?.events ?? []).Select(e => e.Row).OfType<CfgExploreEvent>().Where(e => e.Reading != null)];

    protected override Element View() => _window = new Window("", 940)
    {
        _info,
        new Row(24)
        {
            (_btnLeft = new Round(Sign.Back, () => Leaf(-1)) { Name = "storyLeft", Sound = "page" }),
            new Space(),
            new Button("从头读", OnReadClick, Kind.Main).Sized(420, 112),
            new Space(),
            (_btnRight = new Round(Sign.Next, () => Leaf(1)) { Name = "storyRight", Sound = "page" }),
        },
    };

    /// <summary>The newest first.</summary>
    protected override void Begin() => _index = int.MaxValue;

    public override void Refresh()
    {
        var car = GameManager.selfGame._exploreData.GetCarByID(What);
        if (car == null) { Gone(); return; }
        // After a broken line it takes a moment until the car's events are told again.
        if (StoriesOf(car) is { Count: > 0 } told) _stories = told;
        _index = Math.Clamp(_index, 0, _stories.Count - 1);
        var (row, story) = (_stories[_index], _stories[_index].Reading!);
        _window.Title = story.Name;
        _info.Show(ConfigManager.Instance.GetCfgExploreArea(row.areaId)!, story);
        (_btnLeft.Alpha, _btnLeft.TakesTouch) = (_index > 0 ? 1 : 0, _index > 0);
        (_btnRight.Alpha, _btnRight.TakesTouch) = (_index < _stories.Count - 1 ? 1 : 0, _index < _stories.Count - 1);
    }

    void Leaf(int step)
    {
        _index += step;
        Refresh();
    }

    void OnReadClick()
    {
        var (car, story) = (GameManager.selfGame._exploreData.GetCarByID(What), _stories[_index]);
        Close();
        if (car != null) Discoveries.Open(car, story);
    }
}

/// <summary>The story of a place that teams have found there.</summary>
public sealed class UIExploreMapStoryDetail : Panel<UIExploreMapStoryDetail, (string Area, string Story)>
{
    readonly UIExploreReportStoryInfo _info = new();
    Window _window = null!;

    CfgCollection Story => ConfigManager.Instance.GetCfgCollection(What.Story)!;

    protected override Element View() => _window = new Window("", 940) { _info, new Button("从头读", OnReadClick, Kind.Main).Sized(420, 112).Centred() };

    public override void Refresh()
    {
        _window.Title = Story.Name;
        _info.Show(ConfigManager.Instance.GetCfgExploreArea(What.Area)!, Story);
    }

    void OnReadClick()
    {
        Close();
        Discoveries.Read(Story);
    }
}
