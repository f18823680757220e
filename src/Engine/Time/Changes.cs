using System.Numerics;

namespace Lamplight.Engine;

/// <summary>A property that tweens can change: up to four numbers of an object.</summary>
sealed record Channel(Tweened Kind, Func<object, Vector4> Read, Action<object, Vector4> Write);

/// <summary>Leads a property from where it is to a value, or on by an amount.</summary>
sealed class Change(object target, Channel channel, Vector4 to, float seconds, Ease ease, bool by = false, bool turns = false) : Tween(target, channel.Kind)
{
    Vector4 from, goal;

    internal Vector4 To => to;
    private protected override double Length => seconds;

    private protected override void Begin()
    {
        from = channel.Read(Target!);
        goal = by ? from + to : to;
        // The short way round, so that it still ends at the very number that was asked for.
        if (turns) from.X = to.X - MathF.IEEERemainder(to.X - from.X, 360);
    }

    private protected override void Show(double at, int pass)
    {
        float part = ease.At(seconds <= 0 ? 1 : Math.Min(1, (float)(at / seconds)));
        var value = Vector4.Lerp(from, goal, part);
        if (LoopKind == LoopKind.Onwards) value += pass * (goal - from);
        channel.Write(Target!, value);
    }
}

/// <summary>
/// Moves a property about and leaves it where it was. What others do to it meanwhile stays,
/// and a second one on the same property ends the first: taps in quick succession never leave a thing displaced.
/// </summary>
sealed class Wobble(object target, Channel channel, float seconds, Func<float, Vector4> offset) : Tween(target, channel.Kind)
{
    Vector4 rest, shown;

    internal Channel Channel => channel;
    private protected override double Length => seconds;

    private protected override void Begin()
    {
        App.Current.Clock.Join(this);
        rest = shown = channel.Read(Target!);
    }

    private protected override void Show(double at, int pass)
    {
        var now = channel.Read(Target!);
        if (now != shown) rest = now;
        float part = seconds <= 0 ? 1 : Math.Min(1, (float)(at / seconds));
        shown = part >= 1 ? rest : rest + offset(part);
        channel.Write(Target!, shown);
    }

    private protected override void Stopped()
    {
        if (channel.Read(Target!) == shown) channel.Write(Target!, rest);
    }

    /// <summary>Out in a direction, back over the middle and so on, weaker each time.</summary>
    internal static Func<float, Vector4> Punch(Vector4 direction, float seconds, int vibrato, float elasticity)
    {
        int swings = Swings(seconds, vibrato);
        return part =>
        {
            float swing = MathF.Sin(part * swings * MathF.PI) * (1 - part);
            return direction * (swing < 0 ? swing * elasticity : swing);
        };
    }

    internal static Func<float, Vector4> Shake(Vector4 strength, float seconds, int vibrato)
    {
        int swings = Swings(seconds, vibrato);
        var random = new Random(App.Current.Clock.NextShake());
        var places = new Vector4[swings + 1];
        for (int i = 1; i < swings; i++)
        {
            float side = i % 2 == 0 ? 1 : -1;
            places[i] = strength * new Vector4(Way() * side, Way() * (random.NextSingle() < 0.5f ? 1 : -1), 0, 0) * (1 - (i - 1f) / swings);
        }
        float Way() => 0.6f + 0.4f * random.NextSingle();
        return part =>
        {
            float at = part * swings;
            int i = Math.Min((int)at, swings - 1);
            float t = at - i;
            return Vector4.Lerp(places[i], places[i + 1], t * t * (3 - 2 * t));
        };
    }

    /// <summary>At least out and back.</summary>
    static int Swings(float seconds, int vibrato) => Math.Max(2, (int)MathF.Round(vibrato * seconds));
}

partial class Clock
{
    readonly List<Wobble> wobbles = [];
    int shakes;

    internal int NextShake() => shakes++;

    internal void Join(Wobble wobble)
    {
        wobbles.RemoveAll(static w => !w.Running);
        for (int i = wobbles.Count - 1; i >= 0; i--)
            if (wobbles[i] != wobble && wobbles[i].Target == wobble.Target && wobbles[i].Channel == wobble.Channel) wobbles[i].Kill();
        wobbles.Add(wobble);
    }
}
