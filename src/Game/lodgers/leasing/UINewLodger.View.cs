using Lamplight.Rules;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

partial class UINewLodger
{
    Arrival _arrival = null!;
    Label _name = null!, _place = null!, _thanks = null!;
    Card _gift = null!, _rent = null!;
    Purse _purse = null!;
    Row _currency1 = null!, _currency2 = null!;
    Button _button = null!;

    protected override Element View() => new Element
    {
        (_arrival = new Arrival("新住客")),
        // Where that of the house is.
        (_purse = new Purse(Coins.Bananas)).Box(24, 152, 333, 64),
        new Frame(new Column(24), 940, top: 1120) { Above = 44, Below = 58, Side = 56 }.Holding(
            (_name = new Label("", Ink.Big, true) { Colour = SKColor.Parse("854F2D") }).Centred(),
            (_place = new Label { Colour = Pal.Muted }).Centred(),
            (_gift = new Card
            {
                new Picture("signs/hint-gift").Sized(72, 72),
                new Strong("见面礼"),
                new Space(),
                (_currency1 = new Row(24)),
            }),
            (_rent = new Card
            {
                new Picture("signs/key").Sized(72, 72),
                new Column(2) { new Strong("房租"), new Note("每小时交一次") },
                new Space(),
                (_currency2 = new Row(24)),
            }),
            (_thanks = new Label("", Ink.Body) { Wrap = true, Align = Place.Centre }).Sized(0, 120),
            new Row(equal: true) { (_button = new Button("欢迎回家", OnClick, Kind.Main)).Sized(0, 112) }),
    }.Fill();
}

static class Frames
{
    public static Frame Holding(this Frame frame, params ReadOnlySpan<Element> parts)
    {
        foreach (var part in parts) frame.Take(part);
        return frame;
    }
}

/// <summary>Somebody comes: the lit house behind him, a ribbon over him, stars around, and all that he owns beside him.</summary>
public sealed class Arrival : Element, IEntrance
{
    static readonly (float X, float Y, float Size, float Turn)[] places =
        [(176, 420, 92, -14), (900, 380, 112, 12), (948, 720, 60, -8), (128, 760, 60, 16), (310, 320, 48, 8), (790, 540, 44, 20)];

    readonly FigureView figure = new();
    readonly Luggage luggage;
    readonly Picture[] stars = [.. places.Select(p => new Picture("signs/star-full") { Turn = p.Turn }.Around(Place.Centre).Box(p.X, p.Y, p.Size, p.Size))];

    public Arrival(string title)
    {
        this.Fill();
        TakesTouch = true;
        Add(new Veil { Tapped = () => Onward?.Tap() });
        Add(new MomentGround(Moment.Lodger, 760));
        Add(new Ribbon(title).Pin(Place.Top, 0, 290).Around(Place.Centre));
        foreach (var star in stars) Add(star);
        Add(luggage = new Luggage().Box(652, 780, 290, 300));
        Add(new Ground().Fill());
        Add(figure.Around(Place.Bottom).Box(480, 1080, 700, 700));
    }

    public void Show(Rules.CfgLodger row, bool luggage = true)
    {
        LodgerPicture.Dress(figure, row, "jichu/zhaohu", "face/happy");
        this.luggage.Active = luggage;
    }

    /// <summary>A touch beside the paper goes on as well.</summary>
    public Button? Onward;

    /// <summary>Over the ribbon.</summary>
    public float MessageAt(float high) => 220 - high;
    public void Leave(Action done) => done();

    protected override void OnActivated()
    {
        Motion.FadeIn(this, 0.2f);
        if (Motion.Less) return;
        figure.Scale = new(0.7f);
        figure.ScaleTo(1, 0.35f, Ease.OutBack);
        for (int i = 0; i < stars.Length; i++)
        {
            stars[i].Scale = default;
            stars[i].ScaleTo(1, 0.3f, Ease.OutBack).After(0.15f + i * 0.06f);
        }
    }

    protected override void Animate(float seconds)
    {
        if (Motion.Less) return;
        for (int i = 0; i < stars.Length; i++) stars[i].Turn = places[i].Turn + 8 * MathF.Sin((float)App.Current.Clock.Now * 1.4f + i);
    }

    sealed class Ground : Part
    {
        protected override void Paint(SKCanvas c) => LodgerPicture.Shade(c, 488, 1058, 120);
    }
}
