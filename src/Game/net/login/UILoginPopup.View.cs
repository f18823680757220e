using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

partial class UILoginPopup
{
    const float Wide = 900, High = 560;

    readonly Scroll _cardsGO = new Scroll(horizontal: true, vertical: false) { PageLength = Wide }.Fill();
    Dots _dots = null!;
    Round _left = null!, _right = null!;
    Strong _name = null!;
    Button _card = null!;

    protected override Element View() => new Window("镇上的新鲜事")
    {
        new Element
        {
            _cardsGO,
            (_left = new Round(Sign.Back, OnClickPageLeft) { Name = "left" }).Pin(Place.Left, 20),
            (_right = new Round(Sign.Next, OnClickPageRight) { Name = "right" }).Pin(Place.Right, -20),
        }.Sized(Wide, High).Centred(),
        (_name = new Strong()).Centred(),
        (_dots = new Dots { OnSelect = i => _cardsGO.Page = i }).Centred(),
        new Row(24, equal: true)
        {
            (_card = new Button("月卡", OnClickMonthCard, icon: "signs/crown")).Sized(0, 112),
            new Button("签到", OnClickMonthSign, icon: "signs/sign-in").Sized(0, 112),
        },
    };

    /// <summary>A picture with round corners that leads to what it shows.</summary>
    sealed class Banner : Control
    {
        const float Round = 30;

        public Banner(string picture, Action tapped)
        {
            Tapped = tapped;
            Add(new Print(picture) { Radius = Round }.Fill());
            Add(new Edge().Fill());
        }

        protected override void Paint(SKCanvas c) { }

        /// <summary>All of it within the picture: the strip of banners ends there.</summary>
        sealed class Edge : Part
        {
            protected override void Paint(SKCanvas c) => Ink.Rim(c, Rect.Grown(-Ink.Outline / 2), Round - Ink.Outline / 2, Pal.Ink);
        }
    }
}
