using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Keeps touches away while something is being fetched, and says what. Whoever shows it hides it again, or names a limit.</summary>
public sealed class UIWaiting : Panel<UIWaiting, (string Text, float Seconds, Action? Over)>
{
    const float Unseen = 1;

    readonly Veil _black = new();
    readonly Busy _image = new Busy().Pin(Place.Centre, 0, -60);

    protected override Element View() => new Element { _black, _image }.Fill();

    /// <param name="seconds">After so many it gives up and calls back; 0 waits for ever.</param>
    public static void Show(string text = "", float seconds = 0, Action? over = null) => Show((text, seconds, over), CanvasLayer.Network);

    protected override void Begin()
    {
        _image.Text = What.Text;
        StopRoutines();
        Run(Wait(What.Seconds));
    }

    IEnumerator<Wait?> Wait(float limit)
    {
        _black.KillTweens();
        _black.Alpha = 0;
        if (limit is 0 or > Unseen)
        {
            yield return Engine.Wait.Seconds(Unseen);
            Motion.FadeIn(_black, 0.18f);
            if (limit == 0) yield break;
            limit -= Unseen;
        }
        yield return Engine.Wait.Seconds(limit);
        Hide();
        What.Over?.Invoke();
    }
}
