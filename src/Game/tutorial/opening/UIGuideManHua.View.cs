using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

partial class UIGuideManHua
{
    const float Part = 0.83f;

    readonly ComicPage _page = new ComicPage { Scale = new(Part) }.At(Engine.View.Width * (1 - Part) / 2, 36);
    readonly ComicScene _scene = new();
    readonly ComicPaper _paper = new();
    readonly Desk _desk = new();
    readonly Element _sayings = new Element().Fill();
    readonly Onward _arrow = new Onward().Sized(76, 76).Pin(Place.Bottom, 0, -220);
    readonly Element _bg = new Element().Sized(Engine.View.Width, Engine.View.Height);
    readonly GuideBlack _black;
    readonly NamingForm _set;
    readonly Round _skipBtn;

    public UIGuideManHua()
    {
        _black = new GuideBlack(OnClickSwitch) { Active = false };
        _set = new NamingForm(EndManhua) { Active = false };
        _skipBtn = Round.ToSkip(OnSkipClick);
    }

    protected override Element View()
    {
        foreach (var part in new Element[] { _paper, _page, _sayings, _arrow }) _bg.Add(part);
        return new Element { _desk, _scene, _set, _bg, _black, new FullWindow { UIAccountChange.WayBack(), _skipBtn } }.Fill();
    }

    /// <summary>A day passes in the dark.</summary>
    sealed class GuideBlack(Action over) : Element
    {
        const string _str = "一天后......";
        const float _interval = 0.5f, _delay = 2, Fade = 0.5f;

        readonly Label text = new("", 64, bold: true) { Colour = Pal.Cream.Base };

        protected override void OnCreated()
        {
            this.Fill();
            Add(text.Pin(Place.Centre, 0, -60));
        }

        protected override void OnActivated()
        {
            (text.Text, text.Characters) = (_str, 0);
            Motion.FadeIn(this, 0.2f);
            Run(Write());
        }

        IEnumerator<Wait?> Write()
        {
            for (int shown = 1; shown <= _str.Length; shown++)
            {
                yield return Wait.Seconds(_interval);
                text.Characters = shown;
            }
            yield return Wait.Seconds(_delay);
            over();
        }

        public void End()
        {
            StopRoutines();
            Motion.FadeOut(this, Fade).Then(() => Active = false);
        }

        protected override void Draw(SKCanvas canvas, float alpha) => canvas.DrawColor(Pal.Cocoa.Dark.WithAlpha((byte)(255 * alpha)), SKBlendMode.SrcOver);
    }
}
