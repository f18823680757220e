using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Keeps touches away while something is being fetched, and says what. Whoever shows it hides it again, or names a limit.</summary>
public sealed class UIWaiting : UIBaseFullRect
{
    const float Unseen = 1;

    readonly Veil _black = new();
    readonly Busy _image = new Busy().Pin(Place.Centre, 0, -60);
    Action? _callBack;

    protected override Element View() => new Element { _black, _image }.Fill();

    /// <param name="seconds">After so many it gives up and calls back; 0 waits for ever.</param>
    public static void Show(string text = "", float seconds = 0, Action? over = null) => UIManager.Show(UIType.Waiting, CanvasLayer.Network, text, seconds, over!);

    public override void Open(params object[] args)
    {
        base.Open(args);
        _image.Text = args.ElementAtOrDefault(0) as string ?? "";
        _callBack = args.ElementAtOrDefault(2) as Action;
        StopRoutines();
        Run(Wait(args.ElementAtOrDefault(1) is float seconds ? seconds : 0));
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
        var over = _callBack;
        Hide();
        over?.Invoke();
    }
}
