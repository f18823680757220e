using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Makes an even walk of the steps that somebody takes three times in a second: a step behind him, and round the corners of his way.
/// It knows the part of the way that lies in one place; who leaves it walks to its end.
/// </summary>
sealed class Gait
{
    /// <summary>Units in a second at which a figure makes up for what separates it from its way.</summary>
    const float Hurry = 1.5f, Jump = 2;
    /// <summary>How quickly he is seen to go another way, or to stand.</summary>
    const float Turns = 21;
    const int TooFar = 8;
    /// <summary>Steps that somebody may take between two looks at him.</summary>
    const int AtOnce = 2;
    /// <summary>Doors and lift of the corridors stand on the left edge of their squares, and people keep away from the wall.</summary>
    static readonly Vector2 corridor = new(-0.25f);
    const float Lift = 1;

    internal AgentData Agent;
    readonly Spot place;
    readonly MapData map;
    /// <summary>The last squares reach a little into the wall; feet stay on the floor.</summary>
    readonly float wall;

    Route way;
    /// <summary>First and last step of the way that lie here.</summary>
    int first, last;
    /// <summary>Steps known, how many there were before the latest, and when it came.</summary>
    int known, before;
    double came;
    float walked;
    Vector2 slip;

    public Vector2 Position { get; private set; }
    /// <summary>Units in a second.</summary>
    public Vector2 Speed { get; private set; }
    /// <summary>On the corridors a board on two ropes brings people from storey to storey.</summary>
    public bool IsOnLift => place.Area == EnumArea.Floor && MathF.Abs(Position.X - Lift) < 0.1f && MathF.Abs(Speed.Y) > MathF.Abs(Speed.X) * 2;

    /// <summary>He went on to another place, and his figure has reached the end of this one.</summary>
    public bool HasLeft => place != new Spot(Agent) && (taken || walked >= last + 1);
    /// <summary>He did not go on: he was taken from the midst of his way.</summary>
    bool taken;

    public Gait(AgentData agent, Spot place, MapData map)
    {
        (Agent, this.place, this.map) = (agent, place, map);
        wall = AreaScene.Read(place.Area)!.floor - 0.2f;
        Follow(way = agent.Way);
        Position = At(walked);
        slip = default;
    }

    void Follow(Route route)
    {
        way = route;
        first = last = way.Done - 1;
        while (first >= 0 && place == new Spot(way[first - 1])) first--;
        while (last + 1 < way.Length && place == new Spot(way[last + 1])) last++;
        known = before = way.Done;
        walked = known;
        slip = Position - At(walked);
        // He was put there; he did not walk.
        if (slip.Length() > Jump) slip = default;
    }

    public void Update(float seconds)
    {
        double now = App.Current.Clock.Now;
        if ((way != Agent.Way || way.Done > last + 1) && place == new Spot(Agent)) Follow(Agent.Way);
        if (taken = way != Agent.Way && last + 1 - known > AtOnce) return;
        int done = way == Agent.Way ? Math.Min(way.Done, last + 1) : last + 1;
        if (done != known) (before, known, came) = (Math.Max(known, done - 2), done, now);

        float share = Math.Min(1, (float)(now - came) * StaticData.STATE_TICK_PER_SECOND);
        float goal = before + (known - before) * share;
        if (goal - walked > TooFar) walked = goal;
        walked = Math.Max(walked, goal);
        slip = Vectors.Towards(slip, default, Hurry * seconds);
        var to = At(walked) + slip;
        if (seconds > 0) Speed = Vector2.Lerp(Speed, (to - Position) / seconds, Math.Min(1, Turns * seconds));
        Position = to;
    }

    /// <summary>The point of the way after so many steps, on a soft curve.</summary>
    Vector2 At(float steps)
    {
        int i = (int)MathF.Floor(steps);
        float t = steps - i, u = 1 - t;
        Vector2 a = After(i - 1), b = After(i), c = After(i + 1), d = After(i + 2);
        return (u * u * u * a + (3 * t * t * t - 6 * t * t + 4) * b + (3 * u * u * u - 6 * u * u + 4) * c + t * t * t * d) / 6;
    }

    /// <summary>Where he stands after so many steps. Beyond both ends the way goes on straight, so that the curve begins and ends on it.</summary>
    Vector2 After(int steps)
    {
        int step = steps - 1;
        if (step < first) return 2 * Of(first) - Of(first + 1);
        if (step > last) return 2 * Of(last) - Of(Math.Max(first, last - 1));
        return Of(step);
    }

    Vector2 Of(int step)
    {
        var at = GameMap.GetMapPosition(map, way[Math.Clamp(step, first, last)].position);
        return place.Area == EnumArea.Floor ? at + corridor : new(at.X, Math.Min(at.Y, wall));
    }
}

/// <summary>What one picture shows: an area, and of rooms and corridors one room or storey.</summary>
public readonly record struct Spot(EnumArea Area, int Part = 0)
{
    public Spot(PathPosition at) : this(at.area, StaticData.IsRoom(at.area) ? at.room : at.area == EnumArea.Floor ? at.floor : 0) { }
    public Spot(AgentData agent) : this(agent.Here) { }
}
