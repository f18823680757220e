using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>
/// What one thing shows while its picture is still being made: a changed picture waits behind the old one for a moment,
/// a new one fades in when it has come late.
/// </summary>
struct Arrival
{
    const float Fade = 0.12f, Hold = 0.15f, Away = 1;

    string? shown, before;
    double missing, came, since, drawn;

    /// <summary>The picture that is seen now: after a change still the old one.</summary>
    public readonly string? Shown => App.Current.Clock.Unscaled - drawn < Away ? shown : null;

    /// <param name="of">What shows it.</param>
    /// <param name="lasts">The old picture waits for the new one as long as it takes.</param>
    public Print? Find(SKCanvas canvas, string name, SKRect at, Node of, bool lasts, out float alpha)
    {
        var app = App.Current;
        var (pictures, now) = (app.Pictures, app.Clock.Unscaled);
        var print = pictures.For(canvas, name, at, of);
        alpha = 1;
        // An hour comes over a place and all that lies round it at once, not over each part as soon as that is ready.
        if (pictures.IsLate && print != null && shown != null && shown != name && now - drawn < Away && DrawingOf(shown).SequenceEqual(DrawingOf(name)) && pictures.For(canvas, shown, at, of) is { } old)
        {
            drawn = now;
            return old;
        }
        if (print == null)
        {
            if (missing == 0) missing = now;
            if (now - drawn < Away) drawn = now;
            came = 0;
            // A place must not vanish at nightfall until its other colours are ready.
            if (shown == null || !lasts && now - missing > Hold && !DrawingOf(shown).SequenceEqual(DrawingOf(name)) || pictures.SizeOf(shown) != pictures.SizeOf(name)) { shown = null; return null; }
            return pictures.For(canvas, shown, at, of);
        }
        if (missing != 0 && shown == null)
        {
            if (came == 0) came = now;
            alpha = 0.2f + (float)(now - came) / Fade;
            if (alpha < 1) return print;
            alpha = 1;
        }
        // What changes while nobody looks has changed already when it comes back.
        if (shown != name) (before, since) = (now - drawn < Away ? shown : null, now);
        drawn = now;
        shown = name;
        missing = came = 0;
        return print;
    }

    /// <summary>What it was until just now, as long as the new picture comes out over it.</summary>
    /// <param name="turned">How far it has, 0 to 1.</param>
    /// <param name="stays">Only the colours are others: nothing behind it may shine through.</param>
    public Print? Leaving(SKCanvas canvas, SKRect at, Node of, float seconds, out float turned, out bool stays)
    {
        (turned, stays) = (1, false);
        if (before == null || shown == null) return null;
        turned = (float)(App.Current.Clock.Unscaled - since) / seconds;
        stays = DrawingOf(before).SequenceEqual(DrawingOf(shown));
        if (turned < 1 && App.Current.Pictures.SizeOf(before) == App.Current.Pictures.SizeOf(shown)) return App.Current.Pictures.For(canvas, before, at, of);
        (turned, before) = (1, null);
        return null;
    }

    /// <summary>The name without its colours.</summary>
    static ReadOnlySpan<char> DrawingOf(string name) => name.IndexOf('~') is var colours and >= 0 ? name.AsSpan(0, colours) : name;
}
