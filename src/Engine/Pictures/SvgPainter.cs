using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>
/// Draws the part of SVG that the game's pictures use. The general library needs ten times as long for a picture,
/// and a third of a second before the first one.
/// </summary>
sealed class SvgPainter : IDisposable
{
    /// <summary>Far more than any picture needs. One that uses itself, or itself many times over, would have no end.</summary>
    const int Deepest = 100, Most = 100_000;

    readonly SKCanvas canvas;
    readonly Dictionary<string, XElement> named = [];
    readonly SKPaint paint = new() { IsAntialias = true };
    int depth, drawn;

    SvgPainter(SKCanvas canvas, XElement root)
    {
        this.canvas = canvas;
        foreach (var e in root.DescendantsAndSelf())
            if (e.Attribute("id") is { } id) named[id.Value] = e;
    }

    public static void Draw(SKCanvas canvas, string text)
    {
        var root = XElement.Parse(text);
        using var painter = new SvgPainter(canvas, root);
        var box = Numbers((string?)root.Attribute("viewBox"));
        if (box.Count == 4 && root.Attribute("width") != null)
        {
            canvas.Scale(Number(root, "width") / box[2], Number(root, "height") / box[3]);
            canvas.Translate(-box[0], -box[1]);
        }
        painter.Children(root, new Look().With(root));
    }

    public void Dispose() => paint.Dispose();

    /// <summary>What an element hands down to those in it.</summary>
    readonly record struct Look()
    {
        public string Fill { get; init; } = "#000000";
        public string Stroke { get; init; } = "none";
        public float StrokeWidth { get; init; } = 1;
        public float FillOpacity { get; init; } = 1;
        public float StrokeOpacity { get; init; } = 1;
        public SKStrokeCap Cap { get; init; } = SKStrokeCap.Butt;
        public SKStrokeJoin Join { get; init; } = SKStrokeJoin.Miter;
        public float Miter { get; init; } = 4;
        public string Dashes { get; init; } = "none";
        public float DashFrom { get; init; }
        public bool EvenOdd { get; init; }

        public Look With(XElement e)
        {
            var look = this;
            foreach (var a in e.Attributes())
                look = a.Name.LocalName switch
                {
                    "fill" => look with { Fill = a.Value },
                    "stroke" => look with { Stroke = a.Value },
                    "stroke-width" => look with { StrokeWidth = Number(a.Value) },
                    "fill-opacity" => look with { FillOpacity = Number(a.Value) },
                    "stroke-opacity" => look with { StrokeOpacity = Number(a.Value) },
                    "stroke-linecap" => look with { Cap = a.Value switch { "round" => SKStrokeCap.Round, "square" => SKStrokeCap.Square, _ => SKStrokeCap.Butt } },
                    "stroke-linejoin" => look with { Join = a.Value switch { "round" => SKStrokeJoin.Round, "bevel" => SKStrokeJoin.Bevel, _ => SKStrokeJoin.Miter } },
                    "stroke-miterlimit" => look with { Miter = Number(a.Value) },
                    "stroke-dasharray" => look with { Dashes = a.Value },
                    "stroke-dashoffset" => look with { DashFrom = Number(a.Value) },
                    "fill-rule" => look with { EvenOdd = a.Value == "evenodd" },
                    "style" or "class" or "filter" or "mask" => throw new NotSupportedException($"attribute {a.Name.LocalName}"),
                    _ => look,
                };
            return look;
        }
    }

    void Children(XElement parent, in Look look)
    {
        foreach (var e in parent.Elements()) Element(e, look);
    }

    void Element(XElement e, in Look above)
    {
        var kind = e.Name.LocalName;
        if (kind is "defs" or "linearGradient" or "radialGradient" or "clipPath" or "title" or "desc" or "metadata") return;
        if ((string?)e.Attribute("display") == "none") return;
        if (depth >= Deepest || drawn++ >= Most) throw new FormatException("a drawing without end");
        var look = above.With(e);
        float opacity = Number(e, "opacity", 1);
        if (opacity <= 0) return;
        int saved = canvas.Save();
        depth++;
        if (e.Attribute("transform") is { } transform) canvas.Concat(Transform(transform.Value));
        if (Reference(e, "clip-path") is { } clip) Clip(clip);
        if (kind is "g" or "svg" or "use")
        {
            if (opacity < 1) Layer(opacity);
            if (kind == "svg")
            {
                canvas.Translate(Number(e, "x"), Number(e, "y"));
                canvas.ClipRect(new(0, 0, Number(e, "width"), Number(e, "height")));
            }
            if (kind != "use") Children(e, look);
            else if (Reference(e, "href") is { } used)
            {
                canvas.Translate(Number(e, "x"), Number(e, "y"));
                Element(used, look);
            }
        }
        else
        {
            using var path = Path(e) ?? throw new NotSupportedException($"element {kind}");
            if (opacity < 1 && look.Fill != "none" && look.Stroke != "none")
            {
                Layer(opacity, SKRect.Inflate(path.Bounds, look.StrokeWidth * look.Miter, look.StrokeWidth * look.Miter));
                opacity = 1;
            }
            Shape(path, look, opacity);
        }
        depth--;
        canvas.RestoreToCount(saved);
    }

    /// <param name="bounds">A layer as large as the picture costs more than all else in it.</param>
    void Layer(float opacity, SKRect? bounds = null)
    {
        using var layer = new SKPaint { Color = SKColors.White.WithAlpha((byte)MathF.Round(opacity * 255)) };
        canvas.SaveLayer(bounds ?? canvas.LocalClipBounds, layer);
    }

    void Clip(XElement clip)
    {
        using var all = new SKPathBuilder();
        foreach (var e in clip.Elements())
        {
            using var part = Path(e) ?? throw new NotSupportedException($"{e.Name.LocalName} in clipPath");
            if (e.Attribute("transform") is { } transform) part.Transform(Transform(transform.Value));
            all.AddPath(part);
        }
        using var path = all.Detach();
        // Through a soft edge the lower ones of several layers would shine.
        canvas.ClipPath(path, SKClipOperation.Intersect, antialias: !path.IsRect);
    }

    // ---- shapes -------------------------------------------------------------------------------

    static SKPath? Path(XElement e)
    {
        if (e.Name.LocalName == "path") return SKPath.ParseSvgPathData((string?)e.Attribute("d") ?? "") ?? throw new FormatException("path data");
        using var path = new SKPathBuilder();
        switch (e.Name.LocalName)
        {
            case "rect":
                var box = SKRect.Create(Number(e, "x"), Number(e, "y"), Number(e, "width"), Number(e, "height"));
                float rx = Number(e, "rx", -1), ry = Number(e, "ry", -1);
                if (rx < 0) rx = Math.Max(0, ry);
                if (ry < 0) ry = rx;
                if (rx > 0) path.AddRoundRect(box, Math.Min(rx, box.Width / 2), Math.Min(ry, box.Height / 2)); else path.AddRect(box);
                break;
            case "circle":
                path.AddCircle(Number(e, "cx"), Number(e, "cy"), Number(e, "r"));
                break;
            case "ellipse":
                float x = Number(e, "cx"), y = Number(e, "cy"), w = Number(e, "rx"), h = Number(e, "ry");
                path.AddOval(new(x - w, y - h, x + w, y + h));
                break;
            case "line":
                path.MoveTo(Number(e, "x1"), Number(e, "y1"));
                path.LineTo(Number(e, "x2"), Number(e, "y2"));
                break;
            case "polygon" or "polyline":
                var p = Numbers((string?)e.Attribute("points"));
                for (int i = 0; i + 1 < p.Count; i += 2)
                    if (i == 0) path.MoveTo(p[0], p[1]); else path.LineTo(p[i], p[i + 1]);
                if (e.Name.LocalName == "polygon") path.Close();
                break;
            default: return null;
        }
        return path.Detach();
    }

    void Shape(SKPath path, in Look look, float opacity)
    {
        path.FillType = look.EvenOdd ? SKPathFillType.EvenOdd : SKPathFillType.Winding;
        if (look.Fill != "none")
        {
            paint.Style = SKPaintStyle.Fill;
            Colour(look.Fill, opacity * look.FillOpacity, path);
            canvas.DrawPath(path, paint);
        }
        if (look.Stroke == "none" || look.StrokeWidth <= 0) return;
        paint.Style = SKPaintStyle.Stroke;
        (paint.StrokeWidth, paint.StrokeCap, paint.StrokeJoin, paint.StrokeMiter) = (look.StrokeWidth, look.Cap, look.Join, look.Miter);
        Colour(look.Stroke, opacity * look.StrokeOpacity, path);
        if (look.Dashes == "none") { canvas.DrawPath(path, paint); return; }
        var dashes = Numbers(look.Dashes);
        if (dashes.Count % 2 == 1) dashes.AddRange([.. dashes]);
        using var effect = SKPathEffect.CreateDash([.. dashes], look.DashFrom);
        paint.PathEffect = effect;
        canvas.DrawPath(path, paint);
        paint.PathEffect = null;
    }

    // ---- colours ------------------------------------------------------------------------------

    void Colour(string text, float opacity, SKPath path)
    {
        byte alpha = (byte)MathF.Round(Math.Clamp(opacity, 0, 1) * 255);
        paint.Shader = null;
        if (text.StartsWith("url("))
        {
            using var shader = Gradient(Named(text), path.TightBounds);
            paint.Shader = shader;
            paint.Color = SKColors.Black.WithAlpha(alpha);
        }
        else paint.Color = Colour(text).WithAlpha(alpha);
    }

    static SKColor Colour(string text) => text switch
    {
        "black" => SKColors.Black,
        "white" => SKColors.White,
        _ when text.StartsWith('#') && SKColor.TryParse(text, out var colour) => colour,
        _ => throw new FormatException($"colour {text}"),
    };

    static SKShader Gradient(XElement e, SKRect box)
    {
        var stops = e.Elements().ToArray();
        var colours = Array.ConvertAll(stops, s => Colour((string?)s.Attribute("stop-color") ?? "black").WithAlpha((byte)MathF.Round(Number(s, "stop-opacity", 1) * 255)));
        var places = Array.ConvertAll(stops, s => Number(s, "offset"));
        var place = (string?)e.Attribute("gradientUnits") == "userSpaceOnUse" ? SKMatrix.Identity : new SKMatrix(box.Width, 0, box.Left, 0, box.Height, box.Top, 0, 0, 1);
        if (e.Attribute("gradientTransform") is { } transform) place = place.PreConcat(Transform(transform.Value));
        return e.Name.LocalName == "linearGradient"
            ? SKShader.CreateLinearGradient(new(Number(e, "x1"), Number(e, "y1")), new(Number(e, "x2", 1), Number(e, "y2")), colours, places, SKShaderTileMode.Clamp, place)
            : SKShader.CreateRadialGradient(new(Number(e, "cx", 0.5f), Number(e, "cy", 0.5f)), Number(e, "r", 0.5f), colours, places, SKShaderTileMode.Clamp, place);
    }

    // ---- text ---------------------------------------------------------------------------------

    XElement? Reference(XElement e, string attribute)
    {
        foreach (var a in e.Attributes())
            if (a.Name.LocalName == attribute && a.Value != "none") return Named(a.Value);
        return null;
    }

    XElement Named(string link)
    {
        var id = link.StartsWith("url(") ? link[4..^1].Trim('\'', '"') : link;
        return named.GetValueOrDefault(id.TrimStart('#')) ?? throw new FormatException($"nothing is called {link}");
    }

    static float Number(XElement e, string name, float otherwise = 0) => e.Attribute(name) is { } a ? Number(a.Value) : otherwise;

    static float Number(ReadOnlySpan<char> text)
    {
        if (text.EndsWith("%")) return float.Parse(text[..^1], CultureInfo.InvariantCulture) / 100;
        if (text.EndsWith("px")) text = text[..^2];
        return float.Parse(text, CultureInfo.InvariantCulture);
    }

    static List<float> Numbers(ReadOnlySpan<char> text)
    {
        var all = new List<float>();
        while (text.Length > 0)
        {
            int end = text.IndexOfAny(" ,\t\n");
            if (end != 0) all.Add(Number(end < 0 ? text : text[..end]));
            text = end < 0 ? default : text[(end + 1)..];
        }
        return all;
    }

    static SKMatrix Transform(ReadOnlySpan<char> text)
    {
        var all = SKMatrix.Identity;
        for (int open; (open = text.IndexOf('(')) >= 0;)
        {
            int close = text.IndexOf(')');
            var name = text[..open].Trim(" ,\n\t");
            var n = Numbers(text[(open + 1)..close]);
            all = all.PreConcat(name switch
            {
                "translate" => SKMatrix.CreateTranslation(n[0], n.Count > 1 ? n[1] : 0),
                "scale" => SKMatrix.CreateScale(n[0], n[^1]),
                "rotate" => n.Count > 2 ? SKMatrix.CreateRotationDegrees(n[0], n[1], n[2]) : SKMatrix.CreateRotationDegrees(n[0]),
                "matrix" => new SKMatrix(n[0], n[2], n[4], n[1], n[3], n[5], 0, 0, 1),
                _ => throw new NotSupportedException($"transform {name}"),
            });
            text = text[(close + 1)..];
        }
        return all;
    }
}
