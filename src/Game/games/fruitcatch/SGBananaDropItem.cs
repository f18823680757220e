using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Something that falls onto the stage.</summary>
public sealed class SGBananaDropItem : Picture
{
    public const int Bomb = 5, Speed = 6, Orange = 7, Kinds = 8;
    const float GRAVITY = 300;
    const int MostBounces = 5;
    static readonly int[] points = [5, 6, 7, 8, 10, 0, 0, 5];

    readonly int kind;
    Vector2 jumpDir;
    int jumpCount;

    public SGBananaDropItem(int kind) : base($"games/fruitcatch/item-{kind}")
    {
        this.kind = kind;
        this.Around(Place.Centre);
    }

    public int Kind => kind;
    /// <summary>Touches the basket; a bouncing fruit counts once for each touch.</summary>
    public bool IsIn;

    public void Begin(float x, float y)
    {
        (Position, Scale, jumpDir, jumpCount, IsIn, Active) = (new(x, y), Vector2.One, default, 0, false, true);
    }

    /// <summary>One step down; after a bounce first up, then down faster and faster.</summary>
    public void Proceed(float speed)
    {
        if (jumpCount > 0) jumpDir.Y += GRAVITY * SGGame.StepTime;
        Position += new Vector2(jumpDir.X, jumpCount > 0 ? jumpDir.Y : speed) * SGGame.StepTime;
    }

    /// <returns>What it counts; each further bounce counts more.</returns>
    public int OnPlayerTrigger()
    {
        if (kind != Orange) { Active = false; return points[kind]; }
        return points[kind] * Math.Min(++jumpCount, MostBounces);
    }

    public void SetJump(float vx, float vy)
    {
        jumpDir = new(0.4f * vx + 0.6f * jumpDir.X, -vy);
        this.PunchScale(0.3f, 0.2f, 10);
    }
}
