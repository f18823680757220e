using Lamplight.Engine;

namespace Lamplight.Game.Ui;

/// <summary>One rare thing, large and with rays round it. A touch anywhere takes it.</summary>
public sealed class Prize : Overlay
{
    const float Side = 460;

    readonly Element stage = new Element().Sized(View.Width, 1100).Pin(Place.Centre);
    readonly Element thing;

    /// <param name="thing">A picture or figure.</param>
    /// <param name="photo">It is a whole picture and lies in a paper frame.</param>
    /// <param name="word">On the button.</param>
    public Prize(string title, Element thing, string name, string text = "", bool photo = false, string word = "收下")
    {
        this.thing = thing;
        Add(stage);
        stage.Add(new Rays(Pal.Honey.Light.WithAlpha(70)).Sized(2 * View.Width, 2 * View.Width).Pin(Place.Centre, 0, -100));
        if (photo) stage.Add(new Photo { thing.Fill(28, 28, 28, 28) }.Sized(784, 536).Pin(Place.Top, 0, 182));
        else
        {
            stage.Add(new Disc().Sized(Side + 120, Side + 120).Pin(Place.Top, 0, 160));
            stage.Add(thing.Sized(Side, Side).Pin(Place.Top, 0, 220));
        }
        stage.Add(new Ribbon(title).Pin(Place.Top, 0, 120).Around(Place.Centre));
        stage.Add(new Label(name, Ink.Big, true) { Colour = Pal.Cream.Light, Rim = Pal.Ink }.Pin(Place.Top, 0, 760));
        stage.Add(new Label(text, Ink.Body) { Colour = Pal.Cream.Light, Wrap = true, Align = Place.Top }.Sized(760, 0).Pin(Place.Top, 0, 860));
        stage.Add(new Button(word, Close, Kind.Main).Sized(420, 112).Pin(Place.Bottom));
        Veil.Tapped = Close;
    }

    /// <summary>What comes with it, below the text.</summary>
    public Element Extra
    {
        init
        {
            stage.Height = 1260;
            stage.Add(value.Pin(Place.Top, 0, 940));
        }
    }

    protected override Element Front => stage;

    protected override Tween Come()
    {
        if (!Motion.Less) thing.PunchScale(0.12f, 0.6f, 6);
        return Motion.PopIn(stage);
    }

    sealed class Photo : Part
    {
        protected override float Spill => Ink.Reach(12);

        protected override void Paint(SkiaSharp.SKCanvas c)
        {
            Ink.Shadow(c, Rect, 16, 12);
            Ink.Fill(c, Rect, 16, Pal.Honey.Base);
            Ink.Fill(c, Rect.Grown(-8), 10, Pal.Cream.Light);
        }
    }

    sealed class Disc : Part
    {
        protected override float Spill => Ink.Reach(12);

        protected override void Paint(SkiaSharp.SKCanvas c)
        {
            float r = Width / 2;
            Ink.Shadow(c, Rect, r, 12);
            Ink.Disc(c, r, r, r, Pal.Honey.Base);
            Ink.Disc(c, r, r, r - 14, Pal.Cream.Light);
        }
    }
}
