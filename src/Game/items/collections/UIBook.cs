using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A picture book. It opens where it was closed.</summary>
public sealed class UIBook : Panel<UIBook>
{
    readonly record struct BookPage(CfgBook Data, bool FlyLeaf);

    readonly List<BookPage> _data = [.. ConfigManager.Instance._cfgBook.SelectMany(row => row.lb_img == "" ? new[] { new BookPage(row, false) } : [new(row, true), new(row, false)])];

    readonly Print _cover = new Print().Sized(840, 640), _pageImg = new Print().Sized(828, 560);
    readonly Picture _mark = new Picture().Sized(150, 150);
    readonly PageTurn _turn = new();
    readonly Label _chapter = new("", 88, true) { Colour = Pal.Coral.Dark }, _title = new("", Ink.Title, true);
    readonly Paragraph _content = new("", 34);
    readonly Note _place = new();
    Column _flyLeaf = null!, _page = null!;
    Round _btnLeft = null!, _btnRight = null!;
    int _pageIndex;

    protected override Element View() => new Window("故事书", 1016, 1300)
    {
        new Element
        {
            (_flyLeaf = new Column(24) { new Row(32) { _mark, new Column(8) { _chapter, _title } }.Centred(), new Space(8), _cover.Centred() }).Fill(),
            (_page = new Column(40) { _pageImg.Centred(), _content }).Fill(),
            _turn.Fill(-28, -16, -28, -16),
        },
        new Row
        {
            (_btnLeft = new Round(Sign.Back, () => Leaf(-1)) { Name = "previous", Sound = "page" }), new Space(), _place, new Space(),
            (_btnRight = new Round(Sign.Next, () => Leaf(1)) { Name = "next", Sound = "page" }),
        },
    };

    public override void Refresh()
    {
        var (row, flyLeaf) = _data[_pageIndex];
        (_flyLeaf.Active, _page.Active) = (flyLeaf, !flyLeaf);
        (_mark.Source, _cover.Source, _chapter.Text, _title.Text) = (row.lb_img, row.rt_img, $"{row.id:00}", row.Title);
        (_pageImg.Source, _content.Text) = (row.sub_img, row.Text("text"));
        ShowArrows();
    }

    void ShowArrows()
    {
        (_btnLeft.Enabled, _btnRight.Enabled) = (_pageIndex > 0, _pageIndex < _data.Count - 1);
        // Unseen they keep the number between them in the middle.
        foreach (var button in new[] { _btnLeft, _btnRight }) button.Alpha = button.Enabled ? 1 : 0;
        _place.Text = Numbers.Part(_pageIndex + 1, _data.Count);
    }

    /// <summary>Forward the leaf uncovers the next page, back it brings the one before. Who leafs on quickly sees the page where he ends.</summary>
    void Leaf(int by)
    {
        _pageIndex = Math.Clamp(_pageIndex + by, 0, _data.Count - 1);
        ShowArrows();
        if (by > 0 || Motion.Less) Refresh();
        if (Motion.Less) Motion.FadeIn(_page, 0);
        else _turn.Go(forward: by > 0, () =>
        {
            Refresh();
            // The leaf that has come over it was empty.
            if (by < 0) Motion.FadeIn(_page, 0.3f);
        });
    }

    /// <summary>A leaf that turns round the left edge of the page.</summary>
    sealed class PageTurn : Part
    {
        const float Takes = 0.42f, Lift = 46;
        /// <summary>How far it lies over the page, from 0 to 1.</summary>
        float over;

        public PageTurn() => (TakesTouch, Active) = (false, false);

        public void Go(bool forward, Action done)
        {
            this.KillTweens();
            Active = true;
            Tween.Number(this, forward ? 1 : 0, forward ? 0 : 1, Takes, at => { over = at; Repaint(); }, forward ? Ease.InQuad : Ease.OutQuad).Then(() =>
            {
                Active = false;
                done();
            });
        }

        protected override float Spill => Lift;

        protected override void Paint(SKCanvas c)
        {
            float edge = Width * over, lift = Lift * MathF.Sin(over * MathF.PI);
            string leaf = $"M0 0Q{edge / 2} {-lift} {edge} {-lift}V{Height - lift}Q{edge / 2} {Height - lift} 0 {Height}Z";
            Ink.Fill(c, new(edge, 0, Math.Min(Width, edge + lift), Height), 0, Pal.Ink.WithAlpha(28));
            Ink.Shape(c, leaf, Pal.Cream.Light);
            Ink.Fill(c, new(edge * 0.86f, 0, edge, Height - lift), 0, Pal.Cream.Base);
            Ink.Stroke(c, leaf, Pal.Ink);
        }
    }
}
