using System.Numerics;

namespace Lamplight.Rules;

/// <summary>
/// A small football pitch with a ball and two teams of five round figures that are flicked. All machines reckon the same from the same flicks.
/// The middle is 0, 0; the lower team (0) plays upwards, towards greater y.
/// </summary>
public sealed class Pitch
{
    public const int Team = 5;
    public const float Step = 1 / 60f, DiscRadius = 54, BallRadius = 34;
    const int Elbowing = 60;
    const float Wall = 440, Line = 800, GoalHalf = 150, GoalDeep = 94;
    /// <summary>A flick's length is the force of one moment.</summary>
    const float Flicked = 4, DiscDrag = 1.2f, BallDrag = 0.5f, BallMass = 0.45f, Bounce = 0.8f, Slow = 200;

    public sealed class Body(float radius, float mass, float drag)
    {
        public float Radius => radius;
        public float Mass => mass;
        public float Drag => drag;
        public Vector2 At, Speed;
        /// <summary>How far the ball has rolled, for its picture.</summary>
        public float Turn;
    }

    readonly Body[] bodies = [new(BallRadius, BallMass, BallDrag), .. Enumerable.Range(0, 2 * Team).Select(_ => new Body(DiscRadius, 1, DiscDrag))];

    public Body Ball => bodies[0];
    /// <summary>The ball first, then the lower team, then the upper one.</summary>
    public IReadOnlyList<Body> Bodies => bodies;
    public Body Disc(int team, int index) => bodies[1 + team * Team + index];
    /// <summary>The ball was hit hard enough to be heard in the last step. Figures make no sound.</summary>
    public bool Knocked { get; private set; }

    public Pitch() => KickOff(Football.Formations[0], Football.Formations[0]);

    public void KickOff(Vector2[] lower, Vector2[] upper)
    {
        foreach (var body in bodies) body.Speed = default;
        Ball.At = default;
        for (int i = 0; i < Team; i++) (Disc(0, i).At, Disc(1, i).At) = (lower[i] with { Y = -lower[i].Y }, upper[i]);
        // Three in a row would stand on one another.
        for (int i = 0; i < Elbowing; i++) Push();
    }

    public void Flick(int team, int index, Vector2 flick) => Disc(team, index).Speed += flick * Flicked;

    public bool IsAtRest => Array.TrueForAll(bodies, b => b.Speed == default);

    /// <summary>One step.</summary>
    /// <returns>The team that has scored, or -1.</returns>
    public int Advance()
    {
        Knocked = false;
        foreach (var body in bodies)
        {
            body.Speed /= 1 + body.Drag * Step;
            if (body.Speed.LengthSquared() <= Slow) { body.Speed = default; continue; }
            body.At += body.Speed * Step;
            body.Turn += body.Speed.X * Step;
            Rebound(body);
        }
        Push();
        return Math.Abs(Ball.At.Y) <= Line + BallRadius ? -1 : Ball.At.Y > 0 ? 0 : 1;
    }

    void Rebound(Body body)
    {
        // Only the ball finds its way into the goals, and there it stays between the posts.
        float aside = Math.Abs(body.At.X) - GoalHalf, beyond = Math.Abs(body.At.Y) - (Line - body.Radius);
        // Whatever lies beside a post and behind the line has come over the one or the other first.
        bool inGoal = body == Ball && (aside <= 0 || beyond > 0 && beyond * body.Speed.X * Math.Sign(body.At.X) > aside * Math.Abs(body.Speed.Y));
        if (inGoal && aside > 0) Turn(ref body.At.X, ref body.Speed.X, GoalHalf);
        if (Math.Abs(body.At.X) > Wall - body.Radius) Turn(ref body.At.X, ref body.Speed.X, Wall - body.Radius);
        float end = inGoal ? Line + GoalDeep : Line;
        if (Math.Abs(body.At.Y) > end - body.Radius) Turn(ref body.At.Y, ref body.Speed.Y, end - body.Radius);

        void Turn(ref float at, ref float speed, float edge)
        {
            at = MathF.CopySign(edge, at);
            speed = -MathF.CopySign(speed * Bounce, at);
            Knocked |= body == Ball && !inGoal && Math.Abs(speed) > 100;
        }
    }

    /// <summary>Nobody stands where another one is.</summary>
    void Push()
    {
        for (int i = 0; i < bodies.Length; i++)
            for (int k = i + 1; k < bodies.Length; k++) Push(bodies[i], bodies[k]);
    }

    void Push(Body one, Body other)
    {
        var way = other.At - one.At;
        float distance = way.Length(), reach = one.Radius + other.Radius;
        if (distance >= reach) return;
        var normal = distance > 0 ? way / distance : Vector2.UnitY;
        float whole = one.Mass + other.Mass, overlap = reach - distance;
        one.At -= normal * overlap * other.Mass / whole;
        other.At += normal * overlap * one.Mass / whole;
        float nearing = Vector2.Dot(one.Speed - other.Speed, normal);
        if (nearing <= 0) return;
        var pull = normal * nearing * (1 + Bounce) * one.Mass * other.Mass / whole;
        one.Speed -= pull / one.Mass;
        other.Speed += pull / other.Mass;
        Knocked |= one == Ball && nearing > 100;
    }
}
