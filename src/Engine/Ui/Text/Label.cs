using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>
/// A text. A side without a length of its own is as long as the text needs.
/// <code>new Label("热汤", 30, bold: true) { Align = Place.Centre, Wrap = true }.Box(46, 300, 400, 90)</code>
/// </summary>
public class Label : Element
{
    [ThreadStatic] static SKPaint? brush;

    TextLayout? layout;
    Vector2 laidFor;
    (float Width, Vector2 Size) asked;
    /// <summary>Smaller texts can hardly be read.</summary>
    const float Note = 26;

    public Label(string text = "", float size = 30, bool bold = false) => (Text, FontSize, Bold) = (text, size, bold);

    public string Text { get; set => Set(ref field, value ?? ""); } = "";
    public float FontSize { get; set => Set(ref field, value); }
    /// <summary>The text may shrink to this size to fit into its rectangle; 0 never shrinks.</summary>
    public float Least { get; set => Set(ref field, value); }
    /// <summary>What does not fit into the rectangle even when it is as small as a note ends with "…".</summary>
    public bool Cuts { get; set => Set(ref field, value); }
    public bool Bold { get; set => Set(ref field, value); }
    /// <summary>Shows tags as they are written: for what players have written.</summary>
    public bool Plain { get; set => Set(ref field, value); }
    /// <summary>Breaks lines at the width of the rectangle.</summary>
    public bool Wrap { get; set => Set(ref field, value); }
    /// <summary>From one line to the next, in sizes.</summary>
    public float Step { get; set => Set(ref field, value); } = TextLayout.Step;
    /// <summary>Where the text lies in the rectangle, as <see cref="Place.Centre"/>.</summary>
    public Vector2 Align { get; set => Set(ref field, value); } = Place.Left;

    public SKColor Colour { get; set; } = SKColor.Parse("5B4636");
    /// <summary>A rim round the characters, for texts on pictures.</summary>
    public SKColor? Rim { get; set; }

    /// <summary>Only so many characters are shown yet, all at their final places.</summary>
    public int Characters { get; set; } = int.MaxValue;
    /// <summary>How many characters there are to be shown, without tags.</summary>
    public int Length => Layout.Text.Length;

    public override string Says => Text.Contains('<') && !Plain ? Layout.Text : Text;

    // ---- size -----------------------------------------------------------------------------------

    /// <summary>The size that the text wants; known at once, also while the label is switched off.</summary>
    public Vector2 Preferred => new(Layout.Width, Layout.Height);

    /// <summary>How high the text becomes when it is so wide.</summary>
    public float HeightFor(float width) => SizeFor(width).Y;

    /// <summary>The room that the text takes when it may be so wide; broken lines often need less.</summary>
    public Vector2 SizeFor(float width)
    {
        if (layout is { Outdated: true }) Forget();
        if (layout != null && Wrap && laidFor == new Vector2(width, 0)) return new(layout.Width, layout.Height);
        if (asked.Width == width && width > 0) return asked.Size;
        using var trial = new TextLayout(Words, FontSize, Bold, width, step: Step, plain: Plain);
        asked = (width, new(trial.Width, trial.Height));
        return asked.Size;
    }

    public override Vector2 Size
    {
        get
        {
            var given = Given;
            return given is { X: > 0, Y: > 0 } ? given : new(given.X > 0 ? given.X : Layout.Width, given.Y > 0 ? given.Y : Layout.Height);
        }
        set => base.Size = value;
    }

    /// <summary>The sides that were set, 0 for the others.</summary>
    Vector2 Given => Vector2.Max(default, base.Size);

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Forget();
    }

    void Forget()
    {
        layout?.Dispose();
        (layout, asked) = (null, default);
    }

    TextLayout Layout
    {
        get
        {
            if (layout is { Outdated: true }) Forget();
            // Only the sides that matter, or every change of size would set the text again.
            var room = Least > 0 || Cuts ? Given : Wrap ? Given with { Y = 0 } : default;
            if (layout != null && laidFor == room) return layout;
            layout?.Dispose();
            laidFor = room;
            float fit = FontSize;
            layout = Lay(room, fit, false);
            float least = Least > 0 ? Least : Cuts ? Note : FontSize;
            while (fit > least && !Fits(room))
            {
                // One line shrinks evenly; where lines break anew it has to be tried.
                float next = Wrap ? fit - 1 : Math.Min(fit - 1, MathF.Floor(fit * room.X / layout.Width));
                layout.Dispose();
                layout = Lay(room, fit = Math.Max(least, next), false);
            }
            if (!Cuts || Fits(room)) return layout;
            layout.Dispose();
            return layout = Lay(room, fit, true);
        }
    }

    /// <summary>Plain texts are set as they are; the script is that of the reader all the same.</summary>
    string Words => Plain ? Fonts.Spell(Text) : Text;

    TextLayout Lay(Vector2 room, float fit, bool cut) =>
        new(Words, FontSize, Bold, Wrap ? room.X : 0, Align.X, Step, Plain, room: cut ? new(room.X, Wrap ? room.Y : 0) : default, shrink: fit / FontSize);

    bool Fits(Vector2 room) => (room.X <= 0 || layout!.Width <= room.X + 0.5f) && (!Wrap || room.Y <= 0 || layout!.InkHeight <= room.Y + 0.5f);

    // ---- drawing --------------------------------------------------------------------------------

    // Rims and texts that are larger than their rectangle reach over it.
    protected override float Spill => FontSize;

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        if (Text == "") return;
        var words = Layout;
        var room = Size;
        float x = Wrap && laidFor.X > 0 ? 0 : (room.X - words.Width) * Align.X, y = (room.Y - words.Height) * Align.Y;
        brush ??= new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        canvas.Save();
        canvas.Translate(x, y);
        if (Rim is { } rim)
        {
            (brush.Style, brush.StrokeWidth, brush.Color) = (SKPaintStyle.Stroke, FontSize * 0.24f, rim.WithAlpha((byte)(rim.Alpha * alpha)));
            words.Draw(canvas, 0, 0, brush, Characters, tags: false);
            brush.Style = SKPaintStyle.Fill;
        }
        brush.Color = Colour.WithAlpha((byte)(Colour.Alpha * alpha));
        words.Draw(canvas, 0, 0, brush, Characters);
        canvas.Restore();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Forget();
    }
}
