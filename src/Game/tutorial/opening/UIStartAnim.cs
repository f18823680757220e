using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The new house stands in the dark. Its lamps go on from below, and then its door opens.</summary>
public sealed class UIStartAnim : Panel<UIStartAnim>
{
    const float _intervalTime = 0.5f, First = 0.3f, Stay = 2.5f, Fade = 1;

    const string House = "pictures/title";
    static readonly SKColor dark = SKColor.Parse("2E3560");
    static readonly string[] darks = ["opening/dark-1", "opening/dark-2", "opening/dark-3", "opening/dark-4"];

    readonly List<Element> _picList = [.. darks.Append("").Select(name => new Picture(name).Fill())];
    readonly Element _canvasGroup = new Element().Fill();
    readonly Night _night = new();

    /// <summary>Said shortly before: where the dark comes late, all the house shines for a moment, and where the street beside it does, the house stands in a lighter strip.</summary>
    public static void Prepare()
    {
        string[] street = Engine.View.Seen.Width > Engine.View.Width ? [House + "-left", House + "-right"] : [];
        foreach (var part in (string[])[House, .. street, .. darks]) App.Current.Pictures.Prepare(part);
    }

    protected override Element View()
    {
        TakesTouch = true;
        _canvasGroup.Add(_night);
        _canvasGroup.Add(new WidePicture(House));
        foreach (var picture in _picList) _canvasGroup.Add(picture);
        // It is dark beside the house, too, until the last lamp is on.
        foreach (var dark in _picList[..^1]) dark.Add(new Outside());
        return _canvasGroup;
    }

    protected override void Begin()
    {
        StopRoutines();
        Run(Play());
    }

    IEnumerator<Wait?> Play()
    {
        (_canvasGroup.Alpha, _night.Active) = (1, true);
        foreach (var picture in _picList) picture.Active = picture == _picList[0];
        yield return Wait.Seconds(First);
        for (int i = 0; i < _picList.Count; i++)
        {
            if (i > 0)
            {
                AudioManager.PlayAudioEffect(AudioNameEnum.Click_Fire);
                _picList[i].Active = true;
                _picList[i - 1].Active = false;
            }
            yield return Wait.Seconds(_intervalTime);
        }
        _night.Active = false;
        yield return Wait.Seconds(Stay);
        // The first lesson begins without it.
        UIApartment.Shown?.HidesMenu = !GameManager.selfGame.IsTutorialDone(EnumTutorial.Begin);
        yield return Wait.For(_canvasGroup.FadeTo(0, Fade));
        Hide();
    }

    public override void Hide()
    {
        bool played = Active;
        base.Hide();
        if (played) GameManager.selfGame.CheckTutorial();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        UIApartment.Shown?.HidesMenu = false;
    }

    /// <summary>Where the picture of the house comes late, nobody sees the hall already.</summary>
    sealed class Night : FullWindow
    {
        readonly SKPaint paint = new();

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            paint.Color = dark.WithAlpha((byte)(255 * alpha));
            canvas.DrawRect(Rect, paint);
        }
    }

    /// <summary>The colour of the dark picture in which it lies, all round that, and there with it. They meet on whole pixels, where pictures end themselves: no line is dark twice.</summary>
    sealed class Outside : Element
    {
        readonly SKPaint paint = new();

        public Outside()
        {
            TakesTouch = false;
            this.Fill();
        }

        protected override float Spill => Engine.View.Seen.Width + Engine.View.Seen.Height;

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            var window = canvas.TotalMatrix.MapRect(Engine.View.Seen);
            var picture = canvas.TotalMatrix.MapRect(Rect);
            picture = SKRect.Create(MathF.Floor(picture.Left + 0.5f), MathF.Floor(picture.Top + 0.5f), MathF.Ceiling(picture.Width), MathF.Ceiling(picture.Height));
            paint.Color = dark.WithAlpha((byte)(0.62f * 255 * alpha * ((Picture)Parent!).Appeared));
            canvas.Save();
            canvas.ResetMatrix();
            canvas.ClipRect(picture, SKClipOperation.Difference);
            canvas.DrawRect(window, paint);
            canvas.Restore();
        }
    }
}
