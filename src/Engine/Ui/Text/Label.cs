using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A text. Without a size of its own it is as large as what it says.</summary>
public class Label : Element
{
    readonly SKPaint paint = new() { IsAntialias = true };
    TextLayout? layout;
    string text;
    float size, least, set;
    bool bold, wrap;
    Vector2 align = Place.Left;

    public Label(string text = "", float size = 30, bool bold = false) => (this.text, this.size, this.bold) = (text, size, bold);

    public string Text { get => text; set { if (text != value) { text = value; Forget(); } } }
    public float FontSize { get => size; set { if (size != value) { size = value; Forget(); } } }
    /// <summary>The text may shrink to this size to fit into its rectangle; 0 never shrinks.</summary>
    public float Least { get => least; set { least = value; Forget(); } }
    public bool Bold { get => bold; set { bold = value; Forget(); } }
    /// <summary>Breaks lines at the width of the rectangle.</summary>
    public bool Wrap { get => wrap; set { wrap = value; Forget(); } }
    /// <summary>Where the text lies in the rectangle, as <see cref="Place.Centre"/>.</summary>
    public Vector2 Align { get => align; set { align = value; Forget(); } }
    public SKColor Colour { get; set; } = SKColor.Parse("5B4636");
    /// <summary>A rim round the characters, for texts on pictures.</summary>
    public SKColor? Rim { get; set; }
    /// <summary>Only so many characters are shown yet.</summary>
    public int Characters { get; set; } = int.MaxValue;

    public override string Says => text;

    /// <summary>The size that the text wants; known at once, also while the label is switched off.</summary>
    public Vector2 Preferred => new(Layout.Width, Layout.Height);

    /// <summary>How high the text becomes when it is so wide.</summary>
    public float HeightFor(float width)
    {
        using var trial = new TextLayout(text, size, bold, width);
        return trial.Height;
    }

    public override Vector2 Size
    {
        get => AnchorMin == AnchorMax && SizeDelta == default ? Preferred : base.Size;
        set => base.Size = value;
    }

    void Forget() { layout?.Dispose(); layout = null; }

    TextLayout Layout
    {
        get
        {
            var room = AnchorMin == AnchorMax && SizeDelta == default ? default : base.Size;
            float width = wrap ? room.X : 0;
            if (layout != null && set == width) return layout;
            Forget();
            set = width;
            float fit = size;
            layout = new TextLayout(text, fit, bold, width, align.X);
            while (least > 0 && fit > least && room != default && (layout.Width > room.X + 0.5f || wrap && layout.Height > room.Y + 0.5f))
            {
                layout.Dispose();
                fit = Math.Max(least, fit - 2);
                layout = new TextLayout(text, fit, bold, width, align.X);
            }
            return layout;
        }
    }

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        if (text == "") return;
        var room = Size;
        var words = Layout;
        float x = wrap ? 0 : (room.X - words.Width) * align.X, y = (room.Y - words.Height) * align.Y;
        if (Rim is { } rim)
        {
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = size * 0.24f;
            paint.StrokeJoin = SKStrokeJoin.Round;
            paint.Color = rim.WithAlpha((byte)(rim.Alpha * alpha));
            words.Draw(canvas, x, y, paint, Characters);
            paint.Style = SKPaintStyle.Fill;
        }
        paint.Color = Colour.WithAlpha((byte)(Colour.Alpha * alpha));
        words.Draw(canvas, x, y, paint, Characters);
    }
}
