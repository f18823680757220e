using System.Numerics;

namespace Lamplight.Engine;

/// <summary>A box of the scene that can be tapped. Of several under the finger the nearest one is meant.</summary>
public class TapArea : Node
{
    /// <summary>In units of the world, round <see cref="Centre"/>.</summary>
    public Vector2 Size;
    public Vector2 Centre;
    public Action? Tapped;
    /// <summary>Who only passes by, or does nothing when touched, does not keep the finger from a door or a bed behind him.</summary>
    public bool ComesFirst, PassesBy;
    /// <summary>A double tap counts as one.</summary>
    public bool Once;
    /// <summary>Where somebody was a moment ago, seen from here; null for things. The hand comes a little late: a touch that a thing would waste is still his.</summary>
    public Vector2? Lag;
    /// <summary>So far beside somebody in motion a touch is still meant for him.</summary>
    const float Beside = 0.3f;

    protected virtual void OnTap() => Tapped?.Invoke();

    /// <summary>What a finger does, from code.</summary>
    public void Tap() => App.Guard(OnTap);

    internal bool Covers(Vector2 point) => Covers(point, Centre, Size);
    internal bool JustMissed(Vector2 point) => Lag is { } lag && lag != default && Covers(point, Centre + lag / 2, Size + Vector2.Abs(lag) + new Vector2(2 * Beside));
    static bool Covers(Vector2 point, Vector2 middle, Vector2 size) => MathF.Abs(point.X - middle.X) <= size.X / 2 && MathF.Abs(point.Y - middle.Y) <= size.Y / 2;
}

partial class World
{
    readonly List<Func<Node, bool>> rules = [];

    /// <summary>Until a node is switched off, only some <see cref="TapArea"/>s and <see cref="Board"/>s answer a touch.</summary>
    public void Only(Func<Node, bool> these, Node until)
    {
        rules.Add(these);
        until.AtEnd(() => rules.Remove(these));
    }

    public bool Answers(Node thing)
    {
        foreach (var these in rules)
            if (!these(thing)) return false;
        return true;
    }

    /// <summary>The nearest thing to tap under a point of the view.</summary>
    /// <param name="nearest">Even when a short touch is meant for something behind it.</param>
    /// <param name="among">Some that do not answer by themselves.</param>
    public TapArea? TapAt(Vector2 screen, bool nearest = false, Func<Node, bool>? among = null)
    {
        var at = Camera.ToWorld(screen);
        TapArea? best = null, first = null, somebody = null, missed = null;
        foreach (var area in All<TapArea>())
        {
            if (!(among?.Invoke(area) ?? Answers(area)) || !Matrix3x2.Invert(area.ToWorld, out var back)) continue;
            var point = Vector2.Transform(at, back);
            if (area.JustMissed(point)) Take(ref missed, area);
            if (!area.Covers(point)) continue;
            Take(ref best, area);
            if (area.ComesFirst) Take(ref first, area);
            if (area.Lag != null) Take(ref somebody, area);
        }
        if (nearest) return best;
        // Who stands before a door leaves it what lies nearer to its middle than to his.
        bool stands = best is { PassesBy: false } && !(best.Lag != null && first != null && Aside(first) < Aside(best));
        return stands ? best : first ?? somebody ?? missed ?? best;

        float Aside(TapArea area) => Vector2.Distance(at, Vector2.Transform(area.Centre, area.ToWorld));

        static void Take(ref TapArea? nearest, TapArea area) { if (nearest == null || area.WorldDepth <= nearest.WorldDepth) nearest = area; }
    }

    internal Element? HitBoards(Vector2 screen)
    {
        Element? best = null;
        float depth = float.MaxValue;
        var at = Camera.ToWorld(screen);
        foreach (var board in All<Board>())
        {
            if (!Answers(board) || board.WorldDepth > depth || !Matrix3x2.Invert(board.ToWorld, out var back)) continue;
            var point = Vector2.Transform(at, back);
            for (int i = board.Children.Count - 1; i >= 0; i--)
                if (board.Children[i] is Element sign && sign.Hit(point) is { } hit) { (best, depth) = (hit, board.WorldDepth); break; }
        }
        return best;
    }
}
