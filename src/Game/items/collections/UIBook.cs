using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A picture book. It opens where it was closed.</summary>
public sealed class UIBook : UIBaseFullRect
{
    readonly record struct BookPage(CfgBook Data, bool FlyLeaf);

    readonly List<BookPage> _data = [.. ConfigManager.Instance._cfgBook.SelectMany(row => row.lb_img == "" ? new[] { new BookPage(row, false) } : [new(row, true), new(row, false)])];

    readonly Print _cover = new Print().Sized(840, 640), _pageImg = new Print().Sized(828, 560);
    readonly Label _chapter = new("", 88, true) { Colour = Pal.Coral.Dark }, _title = new("", Ink.Title, true);
    readonly Paragraph _content = new("", 34);
    readonly Note _place = new();
    Element _leaf = null!;
    Column _flyLeaf = null!, _page = null!;
    Round _btnLeft = null!, _btnRight = null!;
    int _pageIndex;

    protected override Element View() => new Window("故事书", 1016, 1300)
    {
        (_leaf = new Element
        {
            (_flyLeaf = new Column(24) { _chapter.Centred(), _title.Centred(), new Space(8), _cover.Centred() }).Fill(),
            (_page = new Column(40) { _pageImg.Centred(), _content }).Fill(),
        }),
        new Row
        {
            (_btnLeft = new Round(Sign.Back, () => Leaf(-1)) { Name = "previous", Sound = "page" }), new Space(), _place, new Space(),
            (_btnRight = new Round(Sign.Next, () => Leaf(1)) { Name = "next", Sound = "page" }),
        },
    };

    public override void Open(params object[] args)
    {
        base.Open(args);
        Refresh();
    }

    public override void Refresh()
    {
        var (row, flyLeaf) = _data[_pageIndex];
        (_flyLeaf.Active, _page.Active) = (flyLeaf, !flyLeaf);
        (_cover.Source, _chapter.Text, _title.Text) = (row.rt_img, $"{row.id:00}", row.Title);
        (_pageImg.Source, _content.Text) = (row.sub_img, row.Text("text"));
        ShowArrows();
        Motion.FadeIn(_leaf, 0.3f);
    }

    void ShowArrows()
    {
        (_btnLeft.Enabled, _btnRight.Enabled) = (_pageIndex > 0, _pageIndex < _data.Count - 1);
        _place.Text = Numbers.Part(_pageIndex + 1, _data.Count);
    }

    /// <summary>Who leafs on quickly sees the page where he ends.</summary>
    void Leaf(int by)
    {
        _pageIndex = Math.Clamp(_pageIndex + by, 0, _data.Count - 1);
        ShowArrows();
        Motion.FadeOut(_leaf, 0.1f).Then(Refresh);
    }
}
