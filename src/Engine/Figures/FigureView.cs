using SkiaSharp;

namespace Lamplight.Engine;

public enum Crop { Whole, Bust, Face }

/// <summary>A figure in a panel, fitted into the rectangle.</summary>
public sealed class FigureView : Element
{
    FigurePlayer? player;

    public FigurePlayer? Player => player;
    public Crop Crop;
    public bool Flip;

    public FigureView() { }
    public FigureView(string name, params string[] skins) => Show(name, skins);

    public void Show(string name, params string[] skins) => player = App.Current.Figures.Get(name) is { } data ? new FigurePlayer(data, skins) : null;

    protected override void Animate(float seconds) => player?.Advance(seconds);

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        if (player == null) return;
        var data = player.Data;
        // Head and shoulders are the upper part of the picture, about as high as it is wide.
        float share = Crop switch { Crop.Whole => 1, Crop.Bust => 0.62f, _ => 0.46f };
        float scale = Crop == Crop.Whole ? Math.Min(Width / data.Width, Height / data.Height) : Height / (data.Ground * share);
        canvas.Save();
        canvas.Translate(Width / 2, Crop == Crop.Whole ? Height - (data.Height - data.Ground) * scale : Height / share);
        canvas.Scale(Flip ? -scale : scale, scale);
        player.Draw(canvas, alpha);
        canvas.Restore();
    }
}
