using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Somebody who strolls about an area: walks to a free spot, stays a while, walks on.</summary>
public sealed class Stroller : Node
{
    readonly GameMap map;
    readonly (float From, float To) range;
    readonly string walk;
    readonly string[] idle;
    readonly float speed;
    float rest;
    Vector2 goal;
    bool walking;

    public Figure Figure { get; }

    /// <param name="range">How far he may go to both sides, in units of the world.</param>
    public Stroller(Figure figure, GameMap map, (float, float) range, float speed, string walk, params string[] idle)
    {
        (Figure, this.map, this.range, this.speed, this.walk, this.idle) = (figure, map, range, speed, walk, idle);
        Name = figure.Name;
        Add(figure);
        Position = Spot();
        Stay();
    }

    static Random Chance => Random.Shared;

    /// <summary>A free cell, not right behind the bars of the main screen.</summary>
    Vector2 Spot()
    {
        for (int tries = 0; tries < 200; tries++)
        {
            var at = map.GetPositionByMapTile(map.GetPassablePosition(Chance)!.Value);
            if (at.X > range.From && at.X < range.To && at.Y > -6) return at;
        }
        return new((range.From + range.To) / 2, -4);
    }

    bool IsFree(Vector2 from, Vector2 to)
    {
        int steps = (int)(Vector2.Distance(from, to) / map.Data.factor * 2) + 1;
        for (int i = 0; i <= steps; i++)
            if (!map.IsPassable(map.GetMapTileByPosition(Vector2.Lerp(from, to, i / (float)steps)))) return false;
        return true;
    }

    void Stay()
    {
        walking = false;
        rest = 2 + Chance.NextSingle() * 9;
        Figure.Player?.Play(0, idle[Chance.Next(idle.Length)]);
    }

    protected override void Tick()
    {
        float seconds = App.Current.Clock.Delta;
        if (walking)
        {
            Position = Vectors.Towards(Position, goal, speed * seconds);
            if (Position == goal) Stay();
        }
        else if ((rest -= seconds) <= 0)
        {
            goal = Spot();
            if (Vector2.Distance(goal, Position) < 12 && IsFree(Position, goal))
            {
                walking = true;
                Figure.Flip = goal.X > Position.X;
                Figure.Player?.Play(0, walk);
            }
            else rest = 0.2f;
        }
        Depth = Position.Y;
    }
}
