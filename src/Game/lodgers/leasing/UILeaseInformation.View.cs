using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

partial class UILeaseInformation
{
    Candidates _candidates = null!;
    Column _about = null!, _waiting = null!;
    Label _name = null!, _guestName = null!;
    Tag _job = null!, _character = null!;
    Quote _leaseText = null!;
    Cell _detailProp = null!;
    Strong _itemName = null!;
    Button _btnInvite = null!, _btnGift = null!, _btnCheckIn = null!;
    Heading _guests = null!;
    Guest _guest = null!;
    Window _window = null!;
    Empty _empty = null!;
    Column _news = null!;
    Button _newsBtn = null!;
    ListView<UILodgerLogItem> _log = null!;

    protected override Element View() => _window = new Window("招租")
    {
        (_empty = new Empty("").Sized(0, 520)),
        (_news = new Column(24)
        {
            new Space(20),
            (_log = new ListView<UILodgerLogItem> { OnFill = (line, i) => line.Show(_logData[i]) }),
        }),
        (_about = new Column(24)
        {
            (_candidates = new Candidates { OnChange = ShowCandidate }),
            new Row(12) { (_name = new Label("", Ink.Title, true)), new Space(8), (_job = new Tag("", Pal.Sky)), (_character = new Tag("", Pal.Rose)) }.Centred(),
            (_leaseText = new Quote()),
            new Row(28)
            {
                (_detailProp = new Cell().Sized(132, 132)),
                new Column(8) { new Note("随身带着"), (_itemName = new Strong()) },
                new Space(),
                (_btnGift = new Button("礼物店", OnGiftBuyClick, icon: "signs/gift-box")).Sized(0, 68),
            },
            new Row(equal: true) { (_btnInvite = new Button("", OnInviteClick)).Sized(0, 112) },
        }),
        (_waiting = new Column(20)
        {
            new Space(8),
            (_guests = new Heading("前台有客人")),
            (_guest = new Guest(_guestName = new Label("", 40, true), _btnCheckIn = new Button("办理入住", OnCheckInClick, Kind.Main, "signs/key"))),
        }),
        (_newsBtn = new Button("", OnNewsClick) { Name = "news" }).Sized(0, 68).Centred(),
    };

    /// <summary>What the one above says for himself.</summary>
    sealed class Quote : Part
    {
        readonly Label words = new("", Ink.Body) { Wrap = true, Align = Place.Centre };

        public Quote() => Add(words.Fill(48, 20, 48, 20));

        public string Text { get => words.Text; set { words.Text = value; Changed(); } }

        protected override System.Numerics.Vector2 Natural => new(0, Math.Max(140, Given.X > 0 ? words.HeightFor(Given.X - 96) + 48 : 0));
        protected override float Spill => 24;

        protected override void Paint(SKCanvas c)
        {
            Ink.Shape(c, $"M{Width / 2 - 24} 4L{Width / 2} -18L{Width / 2 + 24} 4Z", Pal.Sand.Light);
            Ink.Fill(c, Rect, 28, Pal.Sand.Light);
        }
    }

    /// <summary>Who has arrived, with his boxes.</summary>
    sealed class Guest : Part
    {
        readonly FigureView figure = new FigureView { Flip = true }.Box(28, 40, 250, 310);

        public Guest(Label name, Button button)
        {
            Height = 376;
            Add(new Luggage().Box(204, 176, 186, 170));
            Add(figure);
            Add(name.At(422, 50));
            Add(new Label("箱子放下了，在等钥匙") { Colour = Pal.Muted }.At(422, 112));
            Add(button.Box(422, 200, 474, 112));
        }

        public void Show(Rules.CfgLodger row) => LodgerPicture.Dress(figure, row, "jichu/zhaohu", "face/happy");

        protected override void Paint(SKCanvas c)
        {
            using var shape = new SKRoundRect(Rect, 28);
            c.ClipRoundRect(shape, SKClipOperation.Intersect, true);
            Ink.Fill(c, Rect, 0, Pal.Honey.Light.WithAlpha(150));
            Ink.Fill(c, new(0, Height - 64, Width, Height), 0, Pal.Honey.Base.WithAlpha(90));
            LodgerPicture.Shade(c, 150, 346, 66);
        }
    }
}
