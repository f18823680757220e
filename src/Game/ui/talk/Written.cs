using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A text that is written letter by letter, until somebody wants to see all of it.</summary>
public sealed class Written : Label
{
    const float Letter = 0.05f;

    float written;

    public Written(string text = "", float size = 38) : base(text, size)
    {
        (Wrap, Align) = (true, Place.Left);
        if (text != "") Write(text);
    }

    public bool Done => written >= Length;

    public void Write(string text)
    {
        Text = text;
        Characters = 0;
        written = 0;
    }

    public void Complete()
    {
        written = Length;
        Characters = int.MaxValue;
    }

    protected override void OnActivated() => this.Listen(EnumEvent.OnTextScriptTyperEnd, Complete);

    protected override void Tick()
    {
        if (Done) return;
        written += App.Current.Clock.Delta / Letter;
        if (Done) Complete(); else Characters = (int)written;
    }
}
