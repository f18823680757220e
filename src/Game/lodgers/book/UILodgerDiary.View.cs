using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

partial class UILodgerDiary
{
    Page _page = null!;
    Element _pages = null!, _words = null!;
    Leaf _leaf = null!;
    Round _btnLeft = null!, _btnRight = null!;
    Label _title = null!;
    Note _date = null!;
    Paragraph _content = null!;
    Photo _photo = null!;
    readonly Picture _sketch = new();
    Neighbours _scroll = null!;

    protected override Element View() => _page = new Page("")
    {
        new Row(24)
        {
            (_btnLeft = new Round(Sign.Back, () => GoTo(_diaryIndex - 1)) { Name = "previous", Sound = "page" }),
            (_pages = new Element().Sized(560, 84)),
            (_btnRight = new Round(Sign.Next, () => GoTo(_diaryIndex + 1)) { Name = "next", Sound = "page" }),
        }.Centred(),
        (_leaf = new Leaf
        {
            (_photo = new Photo()).Box(116, 64, 800, 600),
            (_words = new Element
            {
                (_title = new Label("", Ink.Title, true)).At(0, 0),
                (_date = new Note()).Pin(Place.TopRight, 0, 16),
                (_content = new Paragraph("", 34)).Box(0, 84, 800, 420),
            }).Box(116, 712, 800, 504),
            _sketch,
        }).Sized(0, 1400),
        new Space(),
        (_scroll = new Neighbours(ShowLodger)).Sized(0, 150),
    };

    /// <summary>What he has scribbled below his words, where they leave room for it; large where there is no photo.</summary>
    void ShowSketch(string sketch)
    {
        float end = _words.Position.Y + _content.Position.Y + _content.HeightFor(_content.Width), free = _leaf.Height - end;
        float size = _photo.Active ? 300 : 460;
        _sketch.Active = sketch != "" && free >= size + 60;
        _sketch.Source = sketch;
        _sketch.Box(_leaf.Width - 40 - size, _photo.Active ? _leaf.Height - 40 - size : end + (free - size) / 2, size, size);
    }

    /// <summary>A leaf of lined paper.</summary>
    sealed class Leaf : Part
    {
        /// <summary>Where the writing begins.</summary>
        public float Begin { get; set => Show(ref field, value); }

        protected override float Spill => Ink.Reach(6);

        protected override void Paint(SKCanvas c)
        {
            Ink.Paper(c, Rect, 36);
            for (float y = Begin + 136; y < Height - 40; y += 49.5f) Ink.Fill(c, new(116, y, Width - 116, y + 2), 0, Pal.Sand.Base);
            for (float y = 60; y < Height - 40; y += 90) Ink.Disc(c, 48, y, 13, Pal.Sand.Base);
        }
    }

    /// <summary>He, and whom he writes of, before the place where they were.</summary>
    sealed class Photo : Part
    {
        readonly Picture place = new Picture { Fit = Fit.Cover }.Fill(20, 20, 20, 20);
        readonly FigureView self = new(), other = new() { Flip = true };

        public Photo()
        {
            Add(place);
            Add(self);
            Add(other);
        }

        protected override float Spill => Ink.Reach(6);

        public void Show(string picture, AgentLodgerData lodger, Rules.CfgLodger? friend)
        {
            place.Source = picture;
            LodgerPicture.Dress(self, lodger.LodgerConfig, friend != null ? "jichu/liaotian" : "jichu/zhanzi");
            other.Active = friend != null;
            if (friend != null) LodgerPicture.Dress(other, friend, "jichu/kaixin");
            self.Box(friend != null ? 150 : 260, 150, 280, 410);
            other.Box(380, 150, 280, 410);
        }

        protected override void Paint(SKCanvas c)
        {
            Ink.Shadow(c, Rect, 12, 6);
            Ink.Fill(c, Rect, 12, Pal.Cream.Light);
        }
    }
}
