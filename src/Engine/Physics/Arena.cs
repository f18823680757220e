using System.Numerics;
using Flat = nkast.Aether.Physics2D.Common.Vector2;
using Solver = nkast.Aether.Physics2D.Dynamics.World;

namespace Lamplight.Engine;

/// <summary>
/// A place where things fall, roll and push each other, in steps of <see cref="App.PhysicsStep"/>. It moves nodes and elements that lie in one
/// parent, in the lengths of that parent.
/// <code>
/// var arena = new Arena(length: 100) { Gravity = new(0, 2000) };
/// var ball = arena.Add(picture, BodyKind.Moving, Form.Circle(40));
/// ball.Touched += other => …;
/// </code>
/// </summary>
public sealed class Arena : Node
{
    readonly Solver solver = new(default(Flat));
    readonly List<PhysicalBody> bodies = [], moved = [];
    readonly float length;

    /// <param name="length">What the solver counts as 1. A body moves at most twice this in a step, so take 100 for lengths of the view.</param>
    public Arena(float length = 1) => this.length = length;

    /// <summary>Lengths a second, each second.</summary>
    public Vector2 Gravity { get => Out(solver.Gravity); set => solver.Gravity = In(value); }
    public IReadOnlyList<PhysicalBody> Bodies => bodies;

    public PhysicalBody Add(Node host, BodyKind kind, params Form[] forms)
    {
        var body = new PhysicalBody(this, host, kind, forms);
        solver.Add(body.Inner);
        bodies.Add(body);
        return body;
    }

    internal void Remove(PhysicalBody body)
    {
        if (bodies.Remove(body)) solver.Remove(body.Inner);
    }

    /// <summary>It stands still but for <see cref="Advance"/>: a game has steps of its own.</summary>
    public bool ByHand { get; init; }

    protected override void PhysicsTick() { if (!ByHand) Advance(); }

    /// <summary>One step, also without a running game.</summary>
    public void Advance(float seconds = App.PhysicsStep)
    {
        for (int i = bodies.Count - 1; i >= 0; i--)
            if (!bodies[i].Host.Exists) Remove(bodies[i]);
        foreach (var body in bodies) body.Take();
        solver.Step(seconds);
        // Only now may a listener add and remove bodies.
        moved.AddRange(bodies);
        foreach (var body in moved) body.Give();
        moved.Clear();
    }

    /// <summary>The first thing on a line, of those on some layers.</summary>
    public PhysicalBody? Cast(Vector2 from, Vector2 to, int layers = ~0)
    {
        PhysicalBody? hit = null;
        solver.RayCast((fixture, _, _, share) =>
        {
            if (fixture.Body.Tag is not PhysicalBody body || (body.Layer & layers) == 0) return -1;
            hit = body;
            return share;
        }, In(from), In(to));
        return hit;
    }

    internal Flat In(Vector2 v) => new(v.X / length, v.Y / length);
    internal Vector2 Out(Flat v) => new Vector2(v.X, v.Y) * length;
    internal float In(float v) => v / length;
}
