using Lamplight.Engine;

namespace Lamplight.Game.Ui;

/// <summary>What is seen before the things of a <see cref="Reward"/>, and goes on behind them. A touch leads to its end.</summary>
public abstract class Prelude : Element
{
    float time;

    protected Prelude() => this.Fill();

    /// <summary>Seconds until the things come.</summary>
    protected abstract float Length { get; }
    public bool Over => time >= Length;
    public void End() => time = Math.Max(time, Length);

    /// <summary>Puts everything where it is then.</summary>
    /// <param name="before">The time of the frame before.</param>
    protected abstract void Show(float time, float before);

    protected override void OnActivated() => Show(time = Motion.Less ? float.MaxValue : 0, 0);

    protected override void Tick()
    {
        float before = time;
        Show(time += App.Current.Clock.Delta, before);
    }
}
