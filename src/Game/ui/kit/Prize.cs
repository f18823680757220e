using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>One rare thing on the ground of its moment, its name on paper below. A touch anywhere takes it.</summary>
public sealed class Prize : Overlay
{
    const float Foot = 920;
    /// <summary>Icons are drawn for small cells; larger than this they look coarse.</summary>
    const float Icon = 280;

    readonly Element stage = new Element().Fill();
    readonly MomentGround ground;
    readonly Element thing;
    readonly Frame paper;
    readonly Button take;

    /// <param name="thing">A picture or figure.</param>
    /// <param name="photo">It is a whole picture and lies in a paper frame.</param>
    /// <param name="word">On the button.</param>
    /// <param name="moment">What is celebrated; without it somebody has got a thing.</param>
    public Prize(string title, Element thing, string name, string text = "", bool photo = false, string word = "收下", Moment? moment = null)
    {
        this.thing = thing;
        moment ??= Moment.Things;
        bool icon = thing is Picture && thing.Width < 256;
        float high = photo && !icon ? 536 : icon ? 440 : 580;
        Add(ground = new MomentGround(moment, Foot - high / 2));
        Add(stage);
        if (photo && !icon) stage.Add(this.thing = new Photo { thing.Fill(28, 28, 28, 28) }.Sized(784, high).Pin(Place.Top, 0, Foot - high));
        else
        {
            float side = icon ? Icon : 460;
            stage.Add(new Disc(moment.Tone).Sized(high, high).Pin(Place.Top, 0, Foot - high));
            stage.Add(thing.Sized(side, side).Pin(Place.Top, 0, Foot - (high + side) / 2));
        }
        // Over a photo its ends reach down to the frame, and leave none of the paper between them.
        stage.Add(new Ribbon(title).Pin(Place.Top, 0, Foot - high - (photo && !icon ? 56 : 30)).Around(Place.Centre));
        stage.Add(paper = new Frame(new Column(24), 828, top: Foot + 48) { Above = 48, Below = 56, Side = 56 });
        paper.Take(new Label(name, Ink.Big, true) { Align = Place.Centre, Least = Ink.Title }.Sized(716, 0).Centred());
        if (text != "") paper.Take(new Label(text, Ink.Body) { Colour = Pal.Muted, Wrap = true, Align = Place.Top });
        paper.Take(new Row(equal: true) { (take = new Button(word, Close, Kind.Main)).Sized(0, 112) });
        Veil.Tapped = take.Tap;
    }

    /// <summary>What comes with it, below the text.</summary>
    public Element Extra
    {
        init
        {
            paper.Take(value.Centred());
            take.Parent!.ToFront();
        }
    }

    protected override Element Front => stage;
    protected override void GoAway() => take.Tap();

    protected override Tween Come()
    {
        Motion.FadeIn(ground, 0.18f);
        thing.PivotTo(Place.Centre);
        if (!Motion.Less) thing.PunchScale(0.12f, 0.6f, 6);
        return Motion.PopIn(stage);
    }

    protected override Tween Go()
    {
        Motion.FadeOut(ground, 0.14f);
        return base.Go();
    }

    sealed class Photo : Part
    {
        protected override float Spill => Ink.Reach(12);

        protected override void Paint(SKCanvas c)
        {
            Ink.Shadow(c, Rect, 16, 12);
            Ink.Fill(c, Rect, 16, Pal.Honey.Base);
            Ink.Fill(c, Rect.Grown(-8), 10, Pal.Cream.Light);
        }
    }

    sealed class Disc(Tone tone) : Part
    {
        protected override float Spill => Ink.Reach(12);

        protected override void Paint(SKCanvas c)
        {
            float r = Width / 2;
            Ink.Shadow(c, Rect, r, 12);
            Ink.Disc(c, r, r, r, tone.Base);
            Ink.Disc(c, r, r, r - 14, Pal.Cream.Light);
        }
    }
}
