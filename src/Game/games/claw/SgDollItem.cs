using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A doll: the head of a lodger on its cushion, whose id is its name, or a clerk.</summary>
public sealed class SgDollItem : Element
{
    /// <summary>Half the breadth and half the height of a body, without its ears.</summary>
    public const float Broad = 64, High = 68;

    const int Cushions = 4;

    string shown = "";

    public SgDollItem(AgentType type, Arena arena)
    {
        _type = type;
        Body = arena.Add(this, BodyKind.Moving, Form.Polygon([.. Enumerable.Range(0, 8).Select(Corner)]));
        Body.Friction = 0.6f;
        Active = false;
    }

    static Vector2 Corner(int i)
    {
        var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.PI / 4);
        return new(Broad * 1.04f * cos, High * 1.04f * sin);
    }

    public AgentType _type { get; }
    public PhysicalBody Body { get; }

    /// <summary>Drops it into the machine.</summary>
    /// <param name="id">The lodger, or the number of the clerk's picture.</param>
    public void Spwan(string id)
    {
        if (shown != id)
        {
            shown = id;
            Refill(Sprite());
        }
        var random = GameManager.random;
        Position = SgDollRender.At(random.NextSingle() * 10 - 5, (_type == AgentType.Lodger ? -5 : -3) + random.NextSingle() * 4);
        Turn = random.NextSingle() * 360;
        (Body.Velocity, Body.Spin) = (default, 0);
        Active = true;
    }

    public void Recycle() => Active = false;

    /// <summary>What it looks like, round the place of the body.</summary>
    public Element Sprite() => _type == AgentType.Lodger
        ? new Element
        {
            new Picture($"games/claw/cushion-{shown.Sum(c => c) % Cushions + 1}").At(-80, -80),
            new Face("lodger", [.. LodgerLook.SkinsOf(ConfigManager.Instance.GetCfgLodger(shown)!), "head"]).Box(-66, -68, 132, 132),
        }
        : new Picture("games/claw/doll-" + shown).At(-104, -124);
}
