using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A figure at one moment: animations added later win where they move the same thing.</summary>
sealed class FigurePose
{
    struct Bend { public float Turn; public Vector2 Shift, Grow; }

    static readonly Bend rest = new() { Grow = Vector2.One };

    readonly FigureData figure;
    readonly Bend[] bones, kept;
    /// <summary>Pieces that the animations show (1) or hide (-1); the rest is up to the skins.</summary>
    readonly sbyte[] switched;
    /// <summary>Where each bone has come to, from pixels of the picture to pixels around the point on the ground.</summary>
    readonly Matrix3x2[] places;

    /// <summary>The pieces that are to be seen.</summary>
    public bool[] Shown { get; }

    public FigurePose(FigureData figure)
    {
        this.figure = figure;
        bones = new Bend[figure.Bones.Length];
        kept = new Bend[figure.Bones.Length];
        places = new Matrix3x2[figure.Bones.Length];
        switched = new sbyte[figure.Pieces.Length];
        Shown = new bool[figure.Pieces.Length];
        Reset();
    }

    public void Reset()
    {
        Array.Fill(bones, rest);
        Array.Clear(switched);
    }

    public void Add(Move move, float time)
    {
        foreach (var (bone, turn, shift, grow) in move.Bones)
        {
            ref var bend = ref bones[bone];
            if (turn != null) bend.Turn = turn.At(time).X;
            if (shift != null) { var (x, y) = shift.At(time); bend.Shift = new(x, y); }
            if (grow != null) { var (x, y) = grow.At(time); bend.Grow = new(x, y); }
        }
        foreach (var (piece, keys) in move.Pieces)
        {
            int at = keys.Length - 1;
            while (at > 0 && keys[at].Time > time) at--;
            switched[piece] = keys[at].X != 0 ? (sbyte)1 : (sbyte)-1;
        }
    }

    /// <summary>Remembers the present pose, to come out of it smoothly.</summary>
    public void Keep() => bones.CopyTo(kept, 0);

    /// <summary>Goes from the remembered pose (0) over into this one (1).</summary>
    public void Mix(float share)
    {
        share = share * share * (3 - 2 * share);
        for (int i = 0; i < bones.Length; i++)
        {
            ref var to = ref bones[i];
            ref var from = ref kept[i];
            float turn = (to.Turn - from.Turn) % 360;
            if (turn > 180) turn -= 360; else if (turn < -180) turn += 360;
            to.Turn -= turn * (1 - share);
            to.Shift = Vector2.Lerp(from.Shift, to.Shift, share);
            // An animation hides a face by letting it shrink, and shows another one in its place: in between nobody is without eyes.
            if (from.Grow != default && to.Grow != default) to.Grow = Vector2.Lerp(from.Grow, to.Grow, share);
        }
    }

    public void Push(int bone, Vector2 by) => bones[bone].Shift += by;

    /// <summary>Works out where everything has come to.</summary>
    public void Settle(FigureLook look)
    {
        for (int i = 0; i < places.Length; i++)
        {
            ref readonly var bone = ref figure.Bones[i];
            ref var bend = ref bones[i];
            float turn = bend.Turn;
            Vector2 shift = bend.Shift, grow = bend.Grow;
            if (look.Build[i] is { } build)
            {
                turn += build.Turn;
                if (build.Move is [var x, var y]) shift += new Vector2(x, y);
                if (build.Grow is [var gx, var gy]) grow *= new Vector2(gx, gy);
            }
            var around = bone.Parent >= 0 ? places[bone.Parent]
                : Matrix3x2.CreateTranslation(-figure.Width / 2, -figure.Ground) * Matrix3x2.CreateScale(look.Scale);
            if (turn == 0 && grow == Vector2.One) { places[i] = shift == default ? around : Matrix3x2.CreateTranslation(shift) * around; continue; }
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            var own = new Matrix3x2(grow.X * cos, grow.X * sin, -grow.Y * sin, grow.Y * cos, 0, 0);
            own.Translation = bone.At + shift - Vector2.TransformNormal(bone.At, own);
            places[i] = own * around;
        }
        for (int i = 0; i < Shown.Length; i++) Shown[i] = switched[i] == 0 ? look.Shown[i] : switched[i] > 0;
    }

    public ref Matrix3x2 PlaceOf(int piece) => ref places[figure.Pieces[piece].Bone];

    public float TurnOf(int bone) => MathF.Atan2(places[bone].M12, places[bone].M11) * 180 / MathF.PI;

    public Vector2 At((int Bone, Vector2 At) point) => Vector2.Transform(point.At, places[point.Bone]);

    /// <summary>The rectangle around all pieces that are seen.</summary>
    public SKRect Bounds()
    {
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        for (int i = 0; i < Shown.Length; i++)
            if (BoxOf(i) is var (from, to)) (low, high) = (Vector2.Min(low, from), Vector2.Max(high, to));
        return low.X > high.X ? SKRect.Empty : new(low.X, low.Y, high.X, high.Y);
    }

    /// <summary>How far the lower third reaches to both sides. The shadow of what floats is smaller.</summary>
    public float Breadth()
    {
        var all = Bounds();
        float low = all.Top / 3, left = 0, right = 0;
        for (int i = 0; i < Shown.Length; i++)
            if (BoxOf(i) is var (from, to) && to.Y > low) (left, right) = (Math.Min(left, from.X), Math.Max(right, to.X));
        return Math.Min(-left, right) * (all.Bottom < -8 ? 0.6f : 1);
    }

    /// <summary>Round all that rises above a point.</summary>
    public SKRect Above(Vector2 point)
    {
        var all = SKRect.Create(point.X, point.Y, 0, 0);
        for (int i = 0; i < Shown.Length; i++)
            if (BoxOf(i) is var (from, to) && from.Y < point.Y) all = new(Math.Min(all.Left, from.X), Math.Min(all.Top, from.Y), Math.Max(all.Right, to.X), Math.Max(all.Bottom, to.Y));
        return all;
    }

    (Vector2 From, Vector2 To)? BoxOf(int piece)
    {
        if (!Shown[piece]) return null;
        ref var place = ref PlaceOf(piece);
        // An animation hides things by letting them shrink.
        if (MathF.Abs(place.GetDeterminant()) < 0.001f) return null;
        var box = figure.Pieces[piece].Box;
        var middle = Vector2.Transform(new(box.MidX, box.MidY), place);
        var half = new Vector2(MathF.Abs(place.M11) * box.Width + MathF.Abs(place.M21) * box.Height, MathF.Abs(place.M12) * box.Width + MathF.Abs(place.M22) * box.Height) / 2;
        return (middle - half, middle + half);
    }
}
