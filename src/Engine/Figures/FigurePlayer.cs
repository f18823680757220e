using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>Moves a figure and draws it; it needs no place in the scene. Points are pixels around the one on the ground, y down.</summary>
public sealed partial class FigurePlayer
{
    /// <summary>So long the figure goes over from one animation into the next.</summary>
    const float Blend = 0.12f;

    readonly FigurePose pose;
    readonly bool[] wanted, drawn;
    FigureLook look;
    FigureSheet? sheet;
    SKRect? bounds, reach;
    float blended = Blend, unseen = float.MaxValue, size;
    bool stale = true, changed = true;

    public FigureData Data { get; }
    internal FigureLook Look => look;
    /// <summary>Some are taller than others.</summary>
    public float Scale => look.Scale;
    /// <summary>Multiplied into all pieces.</summary>
    public SKColor Colour = SKColors.White;
    /// <summary>How far it looks to the right and down, in pixels of its picture: its eyes are moved by that.</summary>
    public Vector2 Gaze
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            HasMoved();
        }
    }

    public FigurePlayer(FigureData data, params string[] skins)
    {
        Data = data;
        pose = new FigurePose(data);
        wanted = new bool[data.Pieces.Length];
        drawn = new bool[data.Pieces.Length];
        look = data.Dress(skins);
    }

    public bool HasSkin(string name) => Data.HasSkin(name);

    /// <summary>Puts skins on, later ones over earlier ones; without any its usual one.</summary>
    public void SetSkins(params string[] names)
    {
        look = Data.Dress(names);
        HasChanged();
    }

    /// <summary>The present moment of the animations shows in this frame, without going over into it.</summary>
    public void Refresh()
    {
        blended = Blend;
        HasMoved();
    }

    /// <summary>Where a mark such as "qipao" is now. A bone's name will do, too.</summary>
    public Vector2? Mark(string name) => Find(Data.MarkAt(name) ?? Data.BoneAt(name));
    /// <summary>Round all that rises above a point while the figure stands.</summary>
    public SKRect Above(Vector2 point) => look.Above(point);
    public Vector2? Bone(string name) => Find(Data.BoneAt(name));
    /// <summary>How far a bone is turned now, with all that it hangs on, in degrees.</summary>
    public float TurnOf(string bone)
    {
        Settle();
        return pose.TurnOf(Data.BoneIndex(bone));
    }

    Vector2? Find((int, Vector2)? point)
    {
        if (point == null) return null;
        Settle();
        return pose.At(point.Value);
    }

    /// <summary>What the figure covers now.</summary>
    public SKRect Bounds
    {
        get
        {
            Settle();
            return bounds ??= pose.Bounds();
        }
    }

    /// <summary>What the figure covers at any time of its present animations.</summary>
    public SKRect Reach
    {
        get
        {
            if (reach is { } known) return known;
            const int moments = 8;
            var all = SKRect.Empty;
            for (int i = 0; i < moments; i++)
            {
                pose.Reset();
                foreach (var track in tracks)
                    if (track != null) pose.Add(track.Move, track.Length * i / moments);
                pose.Settle(look);
                var now = pose.Bounds();
                if (all.IsEmpty) all = now; else all.Union(now);
            }
            all.Inflate(12, 12);
            HasMoved();
            return (reach = all).Value;
        }
    }

    internal void HasMoved()
    {
        stale = true;
        bounds = null;
    }

    /// <summary>Other pieces than before may be seen from now on.</summary>
    void HasChanged()
    {
        HasMoved();
        changed = true;
        reach = null;
    }

    void Settle()
    {
        if (!stale) return;
        stale = false;
        pose.Reset();
        foreach (var track in tracks)
            if (track != null) pose.Add(track.Move, track.Time);
        if (blended < Blend) pose.Mix(blended / Blend);
        if (Gaze != default && Data.BoneAt("eyes") is var (eyes, _)) pose.Push(eyes, Gaze);
        pose.Settle(look);
    }

    /// <summary>Draws the figure with its point on the ground at 0, 0.</summary>
    public void Draw(SKCanvas canvas, float alpha = 1)
    {
        if (Prepare(canvas)) Paint(canvas, SKColors.White, alpha);
    }

    /// <summary>To be called after <see cref="Prepare"/>.</summary>
    internal void Paint(SKCanvas canvas, SKColor colour, float alpha)
    {
        colour = Pictures.Multiply(Colour, colour);
        byte cover = (byte)MathF.Round(colour.Alpha * Math.Clamp(alpha, 0, 1));
        if (cover == 0) return;
        if (App.Current.Figures.Press is { } press && press.Serves(canvas))
        {
            press.Draw(sheet!, pose, drawn, App.Current.Pictures.Brush(colour, alpha));
            return;
        }
        var brush = App.Current.Figures.Brush;
        if (cover < 255) brush.Veil(canvas, Bounds, cover);
        brush.Draw(canvas, sheet!, pose, drawn, colour);
        if (cover < 255) canvas.Restore();
    }

    /// <summary>Finds the images. While new ones are being painted the figure keeps the look it had; false when it has none yet.</summary>
    internal bool Prepare(SKCanvas canvas)
    {
        Settle();
        unseen = 0;
        var m = canvas.TotalMatrix;
        float now = Math.Clamp(MathF.Sqrt(MathF.Abs(m.ScaleX * m.ScaleY - m.SkewX * m.SkewY)) * look.Scale, 0.1f, 4);
        bool steady = now == size || !App.Current.Options.Live;
        size = now;
        if (changed) Want();
        // Turned pieces lose some sharpness, which a slightly larger image makes up for.
        if (look.Ink.Find(now + 0.2f, pose.Shown, wanted, steady) is { } found)
        {
            sheet = found;
            pose.Shown.CopyTo(drawn, 0);
        }
        if (sheet is not { Ready: true }) return false;
        sheet.Seen = App.Current.Clock.Frame;
        return true;
    }

    /// <summary>Everything that the skins show and the animations will bring in is painted at once, so that nobody blinks without eyes.</summary>
    void Want()
    {
        changed = false;
        look.Shown.CopyTo(wanted, 0);
        foreach (var track in tracks)
            if (track != null)
                foreach (var (piece, _) in track.Move.Pieces) wanted[piece] = true;
    }
}
