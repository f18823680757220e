using System.Numerics;

namespace Lamplight.Rules;

/// <summary>How teams line up on a <see cref="Pitch"/>, and how the computer plays.</summary>
public static class Football
{
    /// <summary>No flick is longer.</summary>
    public const float Longest = 230;
    public const int MatchSeconds = 180, TurnSeconds = 25;
    const float AiPower = 200;

    /// <summary>As the upper team stands: default, defence, attack, and three of their own.</summary>
    public static readonly Vector2[][] Formations =
    [
        [new(-150, 200), new(150, 200), new(-275, 500), new(275, 500), new(0, 600)],
        [new(-150, 500), new(150, 500), new(-275, 550), new(275, 550), new(0, 600)],
        [new(-100, 100), new(100, 100), new(-275, 100), new(275, 100), new(0, 600)],
        [new(-160, 100), new(160, 100), new(-320, 100), new(320, 100), new(0, 100)],
        [new(0, 200), new(0, 350), new(0, 500), new(0, 550), new(0, 600)],
        [new(0, 200), new(-300, 500), new(0, 500), new(300, 500), new(0, 600)],
    ];

    static readonly float[] balanceAttack = [100, 10, 20, 1, 1, 1], balanceDefence = [100, 20, 10, 1, 1, 1], betterAttack = [50, 1, 100, 1, 1, 1],
        betterDefence = [50, 50, 50, 1, 1, 1], worseAttack = [10, 50, 20, 5, 5, 5], worseDefence = [10, 100, 1, 5, 5, 5];

    /// <summary>How often a team takes each formation.</summary>
    /// <param name="lead">By how many goals it leads.</param>
    public static float[] WeightsOf(int lead, bool hasBall) => lead switch
    {
        0 => hasBall ? balanceAttack : balanceDefence,
        > 0 => hasBall ? betterAttack : betterDefence,
        _ => hasBall ? worseAttack : worseDefence,
    };

    public static Vector2[] Draw(int lead, bool hasBall, Random random)
    {
        var weights = WeightsOf(lead, hasBall);
        float left = random.NextSingle() * weights.Sum();
        return Formations[Math.Max(0, Array.FindIndex(weights, w => (left -= w) <= 0))];
    }

    /// <summary>
    /// The computer flicks whoever stands behind the ball and nearest to it, so that the ball goes towards the other goal.
    /// The further it is behind, the better it aims.
    /// </summary>
    /// <param name="lead">By how many goals it leads.</param>
    public static (int Disc, Vector2 Flick) Think(Pitch pitch, int team, int lead, Random random)
    {
        // Seen as by the upper team.
        float side = team == 1 ? 1 : -1;
        var ball = pitch.Ball.At * side;
        Vector2 Of(int disc) => pitch.Disc(team, disc).At * side;
        int[] behind = [.. Enumerable.Range(0, Pitch.Team).Where(d => Of(d).Y > ball.Y + 1.5f)];
        int shooter = behind.Length == 0 ? random.Next(Pitch.Team) : behind.Reverse().MinBy(d => Vector2.Distance(Of(d), ball));
        var from = Of(shooter);
        Vector2 goal = new Vector2(0, -800) - from, aim = ball - from;
        float angle = MathF.Acos(Math.Clamp(Vector2.Dot(Vector2.Normalize(goal), Vector2.Normalize(aim)), -1, 1)) * 180 / MathF.PI, beside = from.X - ball.X;
        if (angle > 10 && Math.Abs(beside) > 20)
            aim.X -= MathF.CopySign(Math.Abs(beside) switch { <= 40 => 10, <= 80 => 12.5f, <= 120 => 15.625f, _ => 20 }, beside);
        float loose = lead >= 0 ? 10 : lead >= -2 ? 10 + 3 * lead : 0;
        aim.X += (random.NextSingle() * 2 - 1) * loose;
        return (shooter, Vector2.Normalize(aim) * AiPower * side);
    }

    /// <summary>Plays a flick out at once.</summary>
    /// <returns>The team that has scored, or -1, and after how many steps all was still.</returns>
    public static (int Scored, int Steps) PlayOut(Pitch pitch)
    {
        int steps = 0;
        for (; !pitch.IsAtRest; steps++)
            if (pitch.Advance() is >= 0 and var scored) return (scored, steps);
        return (-1, steps);
    }
}
