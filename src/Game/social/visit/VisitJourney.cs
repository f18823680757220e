using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The tram takes the player from the station to somebody's house. Whoever has seen enough touches the view.</summary>
static class VisitJourney
{
    const float Door = 1.5f, Ride = 2.1f;

    static Element Canvas => App.Current.Canvas(CanvasLayer.Message);
    public static bool IsOn => Canvas.First<Way>() != null;

    /// <summary>To the house of which the server has told.</summary>
    public static void Begin() { if (GameManager.Instance._visitNext != null && !IsOn) Canvas.Add(new Way()); }

    /// <summary>Takes the touches of the panels behind it.</summary>
    sealed class Way : Element
    {
        public Way()
        {
            this.Fill();
            TakesTouch = true;
            Name = "journey";
        }

        protected override void OnActivated()
        {
            OnBack(() => { });
            Run(Steps());
        }

        IEnumerator<Wait?> Steps()
        {
            foreach (var panel in UIManager.GetAllActiveUI().Where(p => p.GetCanvas == CanvasLayer.Top || p._type == UIType.Apartment)) UIManager.Hide(panel._type);
            var scene = GameRenderManager.Instance;
            if (scene.CurrentAreaType == EnumArea.Visit)
            {
                EventController.Invoke(EnumEvent.OnVisitStartEffect);
                yield return Pause(Door);
            }
            yield return TramCurtain.Draw(() =>
            {
                scene.ShowArea(EnumArea.VisitLoad);
                // He may come from another friend's house.
                scene.SwitchControlMode(GameRenderManager.ControlMode.Global);
                UIApartment.Dismiss();
            });
            yield return Pause(Ride);
            yield return TramCurtain.Draw(() =>
            {
                Destroy();
                GameManager.Instance.LoadVisit();
            });
        }

        static Wait Pause(float seconds)
        {
            double end = App.Current.Clock.Now + seconds;
            return Wait.Until(() => App.Current.Clock.Now >= end || App.Current.Input.WentDown);
        }
    }
}

/// <summary>The side of a tram, as long as the window is wide, passes over the view and hides the change of place.</summary>
static class TramCurtain
{
    const float Wagon = 1620, High = 1920, Half = 0.4f;

    /// <summary>A change of place needs no other curtain.</summary>
    public static bool Covers => App.Current.Canvas(CanvasLayer.Message).First<Tram>() != null;

    /// <summary>Goes on as soon as the new place can be seen.</summary>
    public static Wait Draw(Action change)
    {
        bool changed = false;
        if (Motion.Less) { change(); changed = true; }
        else
        {
            var seen = Engine.View.Seen;
            float each = Wagon * seen.Height / High;
            int wagons = (int)MathF.Ceiling((seen.Width + 2 * Tram.Round) / each);
            float wide = wagons * each;
            var tram = new Tram { TakesTouch = true }.Box(seen.Left - wide, seen.Top, wide, seen.Height);
            // One pixel over each other, so that no seam is seen.
            for (int i = 0; i < wagons; i++) tram.Add(new Picture("visit/curtain") { Fit = Fit.Stretch }.Box(i * each, 0, each + 1, seen.Height));
            App.Current.Canvas(CanvasLayer.Message).Add(tram);
            tram.MoveToX(seen.MidX - wide / 2, Half, Ease.OutQuad).Then(() =>
            {
                App.Guard(change);
                changed = true;
                tram.MoveToX(seen.Right, Half, Ease.InQuad).Then(tram.Destroy);
            });
        }
        return Wait.Until(() => changed);
    }

    /// <summary>It is round in front and behind.</summary>
    sealed class Tram : Element
    {
        public const float Round = 150;

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            using var body = new SKRoundRect(Rect, Round);
            canvas.ClipRoundRect(body, antialias: true);
        }
    }
}
