/*
 * Computes animated values from timed keys and gathers them into animations. The constructor of
 * Curve works out a speed for each key, and At uses these speeds as slopes when it blends two
 * neighbouring keys. Move looks up bones and pieces by name once, so the figure must know its
 * bones and pieces before a Move is made.
 */
namespace Lamplight.Engine;

/// <summary>A value over time. It comes to rest where it turns round and runs smoothly through the keys between.</summary>
sealed class Curve
{
    readonly FigureKey[] keys;

    /// <summary>
    /// Keeps the given array and writes the speeds into it. Keys have to be in order of time, and
    /// there must be at least one, because At reads the first without asking.
    /// </summary>
    public Curve(FigureKey[] keys)
    {
        this.keys = keys;
        for (int i = 0; i < keys.Length; i++)
        {
            keys[i].SpeedX = Speed(i, k => k.X);
            keys[i].SpeedY = Speed(i, k => k.Y);
        }
    }

    public (float X, float Y) At(float time)
    {
        int next = 0;
        while (next < keys.Length && keys[next].Time <= time) next++;
        if (next == 0) return (keys[0].X, keys[0].Y);
        ref var a = ref keys[next - 1];
        if (next == keys.Length || a.Hold) return (a.X, a.Y);
        ref var b = ref keys[next];
        // The search leaves a.Time <= time < b.Time, so the span is above zero and u runs from 0
        // up to, but not including, 1.
        float span = b.Time - a.Time, u = (time - a.Time) / span;
        if (a.Even) return (a.X + (b.X - a.X) * u, a.Y + (b.Y - a.Y) * u);
        // A cubic Hermite curve. With both speeds 0 only the ease counts: from 0 to 10 at u = 0.25
        // it is 0.15625, which gives 1.5625.
        float ease = u * u * (3 - 2 * u), bow = span * u * (1 - u);
        return (a.X + (b.X - a.X) * ease + bow * (a.SpeedX * (1 - u) - b.SpeedX * u),
                a.Y + (b.Y - a.Y) * ease + bow * (a.SpeedY * (1 - u) - b.SpeedY * u));
    }

    /// <summary>None at a turning point. A loop goes on from its end to its beginning.</summary>
    float Speed(int i, Func<FigureKey, float> value)
    {
        int last = keys.Length - 1;
        if (last < 1) return 0;
        bool loop = value(keys[0]) == value(keys[last]);
        if ((i == 0 || i == last) && !loop) return 0;
        // In a loop the first and last key are the same moment, so the neighbours are taken from
        // the other end, past the doubled key.
        FigureKey before = i == 0 ? keys[last - 1] : keys[i - 1], after = i == last ? keys[1] : keys[i + 1];
        if (before.Hold || keys[i].Hold) return 0;
        float came = (value(keys[i]) - value(before)) / (i == 0 ? keys[last].Time - before.Time : keys[i].Time - before.Time);
        float goes = (value(after) - value(keys[i])) / (i == last ? after.Time - keys[0].Time : after.Time - keys[i].Time);
        // The harmonic mean stays near the slower slope: 2 and 6 give 3. Slopes of opposite sign,
        // or a flat one, give 0, which also keeps the divisor from being zero.
        return came * goes <= 0 ? 0 : 2 * came * goes / (came + goes);
    }
}

/// <summary>An animation, with bones and pieces found beforehand.</summary>
public sealed class Move
{
    internal readonly (int Bone, Curve? Turn, Curve? Shift, Curve? Grow)[] Bones;
    internal readonly (int Piece, FigureKey[] Keys)[] Pieces;
    internal readonly FigureKey[] Events;

    public string Name { get; }
    public float Length { get; }

    internal Move(string name, MoveFile file, FigureData figure)
    {
        Name = name;
        Length = file.Length;
        Bones = [.. (file.Bones ?? []).Select(b => (figure.BoneIndex(b.Key), Make(b.Value.Turn), Make(b.Value.Move), Make(b.Value.Grow)))];
        Pieces = [.. (file.Pieces ?? []).Select(p => (figure.PieceIndex(p.Key), p.Value))];
        Events = file.Events ?? [];
    }

    static Curve? Make(FigureKey[]? keys) => keys is { Length: > 0 } ? new(keys) : null;
}
