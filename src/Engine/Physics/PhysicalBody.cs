using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Dynamics;
using Vector2 = System.Numerics.Vector2;

namespace Lamplight.Engine;

/// <summary>Standing things never move, led ones only as they are told, moving ones as they are pushed.</summary>
public enum BodyKind { Standing, Led, Moving }

/// <summary>The outline of a body, round the point at which its host lies.</summary>
public sealed record Form
{
    internal float Radius { get; private init; }
    internal Vector2[] Corners { get; private init; } = [];
    internal Vector2 Centre { get; private init; }

    public static Form Circle(float radius, Vector2 centre = default) => new() { Radius = radius, Centre = centre };
    public static Form Box(float width, float height, Vector2 centre = default) =>
        new() { Corners = [centre + new Vector2(-width, -height) / 2, centre + new Vector2(width, -height) / 2, centre + new Vector2(width, height) / 2, centre + new Vector2(-width, height) / 2] };
    /// <summary>Convex, with eight corners at most.</summary>
    public static Form Polygon(params Vector2[] corners) => new() { Corners = corners };
}

/// <summary>What makes a node fall, roll and be pushed.</summary>
public sealed class PhysicalBody
{
    readonly Arena arena;
    readonly List<PhysicalBody> met = [], left = [];
    Vector2 given;
    float turned;

    internal Body Inner { get; } = new();
    public Node Host { get; }

    /// <summary>The two begin to touch; with a sensor among them they only overlap.</summary>
    public event Action<PhysicalBody>? Touched;
    public event Action<PhysicalBody>? Parted;

    internal PhysicalBody(Arena arena, Node host, BodyKind kind, Form[] forms)
    {
        (this.arena, Host) = (arena, host);
        Inner.Tag = this;
        foreach (var form in forms)
        {
            var fixture = form.Radius > 0
                ? Inner.CreateCircle(arena.In(form.Radius), 1, arena.In(form.Centre))
                : Inner.CreatePolygon(new Vertices(form.Corners.Select(arena.In)), 1);
            fixture.Friction = 0.4f;
        }
        Kind = kind;
        Inner.OnCollision += (_, other, _) => { if (other.Body.Tag is PhysicalBody body) met.Add(body); return true; };
        Inner.OnSeparation += (_, other, _) => { if (other.Body.Tag is PhysicalBody body) left.Add(body); };
        // Not yet in the solver, it can only be told so.
        (given, turned) = (host.Position, host.Turn);
        (Inner.Position, Inner.Rotation) = (arena.In(given), turned * MathF.PI / 180);
    }

    public BodyKind Kind
    {
        get => Inner.BodyType switch { BodyType.Static => BodyKind.Standing, BodyType.Kinematic => BodyKind.Led, _ => BodyKind.Moving };
        set => Inner.BodyType = value switch { BodyKind.Standing => BodyType.Static, BodyKind.Led => BodyType.Kinematic, _ => BodyType.Dynamic };
    }

    /// <summary>Lengths a second.</summary>
    public Vector2 Velocity { get => arena.Out(Inner.LinearVelocity); set => Inner.LinearVelocity = arena.In(value); }
    /// <summary>Degrees a second.</summary>
    public float Spin { get => Inner.AngularVelocity * 180 / MathF.PI; set => Inner.AngularVelocity = value * MathF.PI / 180; }
    public bool Weightless { get => Inner.IgnoreGravity; set => Inner.IgnoreGravity = value; }
    public float Mass { get => Inner.Mass; set => Inner.Mass = value; }
    /// <summary>Bits of the layers that it belongs to, for <see cref="Arena.Cast"/>.</summary>
    public int Layer = 1;

    public float Friction { set { foreach (var fixture in Inner.FixtureList) fixture.Friction = value; } }
    public float Bounce { set { foreach (var fixture in Inner.FixtureList) fixture.Restitution = value; } }

    /// <summary>A force that acts over one step: the speed changes by force × step / mass.</summary>
    public void Push(Vector2 force) => Velocity += force * App.PhysicsStep / Mass;

    /// <summary>Follows the host where something else has moved it.</summary>
    internal void Take()
    {
        if (Inner.Enabled != Host.IsActive && App.Running != null) Inner.Enabled = Host.IsActive;
        if (Host.Position != given || Host.Turn != turned) Place();
    }

    void Place()
    {
        (given, turned) = (Host.Position, Host.Turn);
        Inner.SetTransform(arena.In(given), turned * MathF.PI / 180);
        Inner.Awake = true;
    }

    internal void Give()
    {
        if (Kind == BodyKind.Moving || Inner.LinearVelocity != default || Inner.AngularVelocity != 0)
            (Host.Position, Host.Turn) = (given, turned) = (arena.Out(Inner.Position), Inner.Rotation * 180 / MathF.PI);
        Tell(met, Touched);
        Tell(left, Parted);
    }

    static void Tell(List<PhysicalBody> others, Action<PhysicalBody>? listeners)
    {
        if (others.Count > 0 && listeners != null) TellAll([.. others], listeners);
        others.Clear();
    }

    static void TellAll(PhysicalBody[] others, Action<PhysicalBody> listeners)
    {
        foreach (var other in others) App.Guard(() => listeners(other));
    }
}
