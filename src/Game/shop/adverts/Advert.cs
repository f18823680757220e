using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>A short film from the neighbourhood, in place of somebody's advert. Who leaves before its end gets nothing for it.</summary>
sealed class Advert : Overlay
{
    const int Films = 5;
    const float Length = 12;

    readonly Element front = new Element().Fill();
    readonly Button leave;
    double began;

    public Action<bool> Ended = _ => { };

    public Advert()
    {
        var film = new FigureView($"film-{GameManager.random.Next(Films) + 1}") { Crop = Crop.Drawn }.Fill();
        film.Player?.Play(0, "yan", loop: false);
        var screen = new Element { Clips = true };
        screen.Add(film);
        foreach (var part in new Element[] { new Picture("adverts/ground-tv").Fill(), screen.Box(60, 470, 960, 540), new Picture("adverts/tv-front").Fill() }) front.Add(part);
        front.Add((leave = new Button("", End)).Box((View.Width - 420) / 2, 1690, 420, 112));
        Add(front);
        OnClose = End;
    }

    protected override Element Front => front;
    protected override Tween Come() => Motion.FadeIn(front, 0.2f);
    protected override Tween Go() => Motion.FadeOut(front, 0.2f);

    float Left => Length - (float)(App.Current.Clock.Unscaled - began);

    protected override void OnActivated()
    {
        base.OnActivated();
        began = App.Current.Clock.Unscaled;
        AudioManager.Hush(0.2f);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        AudioManager.Hush(1);
    }

    protected override void Tick()
    {
        base.Tick();
        leave.Kind = Left > 0 ? Kind.Plain : Kind.Main;
        leave.Text = Left > 0 ? $"不看了 {MathF.Ceiling(Left)}" : "领奖励";
    }

    void End()
    {
        bool watched = Left <= 0;
        Leave(() => { Destroy(); Ended(watched); });
    }
}
