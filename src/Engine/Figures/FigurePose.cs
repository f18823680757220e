using System.Numerics;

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
    readonly bool[] shown;

    /// <summary>Where each bone has come to, from pixels of the picture to pixels around the point on the ground.</summary>
    public Matrix3x2[] Places { get; }

    public FigurePose(FigureData figure)
    {
        this.figure = figure;
        bones = new Bend[figure.Bones.Count];
        kept = new Bend[figure.Bones.Count];
        Places = new Matrix3x2[figure.Bones.Count];
        switched = new sbyte[figure.Pieces.Count];
        shown = new bool[figure.Pieces.Count];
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
            to.Grow = Vector2.Lerp(from.Grow, to.Grow, share);
        }
    }

    public void Place(FigureLook look)
    {
        for (int i = 0; i < Places.Length; i++)
        {
            var bone = figure.Bones[i];
            ref var bend = ref bones[i];
            float turn = bend.Turn;
            Vector2 shift = bend.Shift, grow = bend.Grow;
            if (look.Build[i] is { } build)
            {
                turn += build.Turn;
                if (build.Move is [var x, var y]) shift += new Vector2(x, y);
                if (build.Grow is [var gx, var gy]) grow *= new Vector2(gx, gy);
            }
            var around = bone.Parent >= 0 ? Places[bone.Parent]
                : Matrix3x2.CreateTranslation(-figure.Width / 2, -figure.Ground) * Matrix3x2.CreateScale(look.Scale);
            if (turn == 0 && grow == Vector2.One) { Places[i] = shift == default ? around : Matrix3x2.CreateTranslation(shift) * around; continue; }
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            var own = new Matrix3x2(grow.X * cos, grow.X * sin, -grow.Y * sin, grow.Y * cos, 0, 0);
            own.Translation = bone.At + shift - Vector2.TransformNormal(bone.At, own);
            Places[i] = own * around;
        }
    }

    /// <summary>The pieces that are to be seen, by skins and animations.</summary>
    public bool[] Shown(FigureLook look)
    {
        for (int i = 0; i < shown.Length; i++) shown[i] = switched[i] == 0 ? look.Shown[i] : switched[i] > 0;
        return shown;
    }

    public bool Shows(int piece) => shown[piece];
    public int BoneOf(int piece) => figure.Pieces[piece].Bone;
}
