using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>A television with the neighbours before it; below them is room for words and buttons.</summary>
class Television : Overlay
{
    readonly Element front = new Element().Fill();

    public Television(string film, bool loop)
    {
        Screen = new FigureView(film) { Crop = Crop.Drawn };
        Screen.Player?.Play(0, "yan", loop);
        var glass = new Element { Clips = true };
        glass.Add(Screen.Fill());
        foreach (var part in new Element[] { new Desk(new Picture("adverts/ground-tv")), new Picture("adverts/ground-tv").Fill(), glass.Box(60, 470, 960, 540), new Picture("adverts/tv-front").Fill() }) Add(part);
        base.Add(front);
    }

    protected FigureView Screen { get; }
    protected override Element Front => front;
    protected override Tween Come() => Motion.FadeIn(front, 0.2f);
    protected override Tween Go() => Motion.FadeOut(front, 0.2f);

    public new void Add(Node part) => front.Add(part);

    protected override void OnActivated()
    {
        base.OnActivated();
        AudioManager.Hush(this, 0.2f);
    }
}

/// <summary>A short film from the neighbourhood, in place of somebody's advert. Who leaves before its end gets nothing for it.</summary>
sealed class Advert : Television
{
    const int Films = 5;
    const float Length = 12;

    readonly Button leave;
    double began;

    public Action<bool> Ended = _ => { };

    public Advert() : base($"film-{GameManager.random.Next(Films) + 1}", loop: false)
    {
        Add((leave = new Button("", End)).Box((View.Width - 420) / 2, 1690, 420, 112));
        OnClose = End;
    }

    /// <summary>False when the film is torn: what a server sends can take the place of ours.</summary>
    public bool Plays => Screen.Player != null;

    float Left => Length - (float)(App.Current.Clock.Unscaled - began);

    protected override void OnActivated()
    {
        base.OnActivated();
        began = App.Current.Clock.Unscaled;
    }

    protected override void Tick()
    {
        base.Tick();
        leave.Kind = Left > 0 ? Kind.Plain : Kind.Main;
        leave.Text = Left > 0 ? $"不看了 {MathF.Ceiling(Left)}" : "领奖励";
    }

    void End()
    {
        Leave(Destroy);
        // At once: meanwhile he may touch the next offer.
        Ended(Left <= 0);
    }
}
