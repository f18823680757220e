using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>One run of an animation.</summary>
public sealed class FigurePlay
{
    internal FigurePlay(Move move, bool loop) => (Move, Loop) = (move, loop);

    internal Move Move { get; }
    public string Name => Move.Name;
    public float Length => Move.Length;
    public bool Loop { get; }
    /// <summary>Seconds since the beginning of this pass.</summary>
    public float Time { get; set; }
    public float Speed { get; set; } = 1;
    /// <summary>Has come to its end, and does not begin again.</summary>
    public bool Complete { get; internal set; }
    /// <summary>At the end of every pass. Never told when another animation takes the place of this one.</summary>
    public Action? Completed;
    public Action<string>? Event;
}

/// <summary>Moves a figure and draws it; it needs no place in the scene.</summary>
public sealed class FigurePlayer
{
    /// <summary>So long the body goes over from one animation into the next.</summary>
    const float Blend = 0.12f;

    readonly FigurePlay?[] plays = new FigurePlay?[2];
    readonly List<FigurePlay>[] queues = [[], []];
    readonly FigurePose pose;
    FigureLook look;
    float blended = Blend;
    bool stale = true;

    public FigureData Data { get; }
    /// <summary>Multiplied into all pieces.</summary>
    public SKColor Colour = SKColors.White;

    public event Action<FigurePlay>? Started, Completed;
    public event Action<string>? Event;

    public FigurePlayer(FigureData data, params string[] skins)
    {
        Data = data;
        pose = new FigurePose(data);
        look = data.Dress(skins.Length == 0 ? ["default"] : skins);
    }

    /// <summary>Puts skins on, later ones over earlier ones.</summary>
    public void SetSkins(params string[] names)
    {
        look = Data.Dress(names);
        stale = true;
    }

    // ---- animations ----------------------------------------------------------------------------

    /// <summary>Plays an animation at once, on layer 0 for the body or 1 over it. Null when the figure has none of that name.</summary>
    public FigurePlay? Play(int layer, string animation, bool loop = true)
    {
        if (Find(animation) is not { } move) return null;
        queues[layer].Clear();
        return Start(layer, new FigurePlay(move, loop));
    }

    /// <summary>Plays an animation when the present pass has ended.</summary>
    public FigurePlay? Queue(int layer, string animation, bool loop = true)
    {
        if (Find(animation) is not { } move) return null;
        var play = new FigurePlay(move, loop);
        if (plays[layer] is null or { Complete: true }) return Start(layer, play);
        queues[layer].Add(play);
        return play;
    }

    public void Clear(int layer)
    {
        plays[layer] = null;
        queues[layer].Clear();
        stale = true;
    }

    public FigurePlay? Current(int layer) => plays[layer];

    Move? Find(string name)
    {
        if (Data.Animations.TryGetValue(name, out var move)) return move;
        Log.Warning($"{Data.Name} has no animation {name}");
        return null;
    }

    FigurePlay Start(int layer, FigurePlay play)
    {
        if (layer == 0 && plays[0] != null) { pose.Keep(); blended = 0; }
        plays[layer] = play;
        stale = true;
        Started?.Invoke(play);
        return play;
    }

    /// <summary>Lets time pass. Only drawing works out the pose, so whoever is out of sight costs next to nothing.</summary>
    public void Advance(float seconds)
    {
        blended += seconds;
        stale = true;
        for (int layer = 0; layer < plays.Length; layer++)
            if (plays[layer] is { Complete: false } play) Advance(layer, play, seconds * play.Speed);
    }

    void Advance(int layer, FigurePlay play, float seconds)
    {
        while (seconds > 0 || play.Time >= play.Length)
        {
            float from = play.Time, to = Math.Min(from + seconds, play.Length);
            seconds -= to - from;
            play.Time = to;
            foreach (var happens in play.Move.Events)
                if (happens.Time >= from && (happens.Time < to || to == play.Length && happens.Time == to))
                {
                    play.Event?.Invoke(happens.Name!);
                    Event?.Invoke(happens.Name!);
                }
            if (to < play.Length) return;

            var next = queues[layer].FirstOrDefault();
            if (play.Loop && next == null) play.Time = 0; else play.Complete = true;
            play.Completed?.Invoke();
            Completed?.Invoke(play);
            // Whoever was told may have begun something else.
            if (plays[layer] != play || play.Length <= 0) return;
            if (next != null && queues[layer].Remove(next)) play = Start(layer, next);
            else if (play.Complete) return;
            if (seconds <= 0) return;
        }
    }

    // ---- pose ----------------------------------------------------------------------------------

    void Settle()
    {
        if (!stale) return;
        stale = false;
        pose.Reset();
        if (plays[0] is { } body) pose.Add(body.Move, body.Time);
        if (blended < Blend) pose.Mix(blended / Blend);
        if (plays[1] is { } over) pose.Add(over.Move, over.Time);
        pose.Place(look);
    }

    /// <summary>Where a mark ("qipao") or a bone is now: pixels from the point on the ground, y down, and its turn in degrees.</summary>
    public (Vector2 At, float Turn)? Mark(string name)
    {
        if (Data.Point(name) is not var (bone, at)) return null;
        Settle();
        var place = pose.Places[bone];
        return (Vector2.Transform(at, place), MathF.Atan2(place.M12, place.M11) * 180 / MathF.PI);
    }

    /// <summary>What the figure covers when it stands, around its point on the ground.</summary>
    public SKRect Bounds => new(-Data.Width * 0.75f * look.Scale, -Data.Ground * 1.1f * look.Scale, Data.Width * 0.75f * look.Scale, (Data.Height - Data.Ground) * look.Scale);

    /// <summary>Draws the figure with its point on the ground at 0, 0.</summary>
    public void Draw(SKCanvas canvas, float alpha = 1)
    {
        Settle();
        var m = canvas.TotalMatrix;
        float pixels = MathF.Sqrt(MathF.Abs(m.ScaleX * m.ScaleY - m.SkewX * m.SkewY)) * look.Scale;
        // Few steps, so that a figure that grows in a panel is not painted anew every frame.
        pixels = Math.Clamp(MathF.Ceiling(pixels * 16 - 0.01f) / 16, 0.125f, 4);
        if (look.Sheet(pixels, pose.Shown(look)) is not { } sheet) return;
        FigureBrush.Draw(canvas, sheet, pose, Colour, alpha);
    }
}
