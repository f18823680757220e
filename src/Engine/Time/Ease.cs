namespace Lamplight.Engine;

/// <summary>How a change is spread over its time: a curve that leads from 0 at 0 to 1 at 1. Where none is given it is <see cref="OutQuad"/>.</summary>
public readonly struct Ease
{
    readonly Func<float, float>? curve;

    Ease(Func<float, float> curve) => this.curve = curve;

    public float At(float t) => curve == null ? t * (2 - t) : curve(t);

    public static readonly Ease
        Linear = new(static t => t),
        InSine = new(Sine), OutSine = Out(Sine), InOutSine = Both(Sine),
        InQuad = new(Quad), OutQuad = default, InOutQuad = Both(Quad),
        InCubic = new(Cubic), OutCubic = Out(Cubic), InOutCubic = Both(Cubic),
        InQuart = new(Quart), OutQuart = Out(Quart), InOutQuart = Both(Quart),
        InQuint = new(Quint), OutQuint = Out(Quint), InOutQuint = Both(Quint),
        InExpo = new(Expo), OutExpo = Out(Expo), InOutExpo = Both(Expo),
        InCirc = new(Circ), OutCirc = Out(Circ), InOutCirc = Both(Circ),
        InElastic = new(Elastic), OutElastic = Out(Elastic), InOutElastic = Both(Elastic),
        InBack = InBackBy(Tenth), OutBack = OutBackBy(Tenth), InOutBack = InOutBackBy(Tenth * 1.525f),
        InBounce = new(Bounce), OutBounce = Out(Bounce), InOutBounce = Both(Bounce);

    /// <summary>The strength of "back" that shoots a tenth over the mark; 0.9 shoots 3 % over.</summary>
    const float Tenth = 1.70158f;

    public static Ease InBackBy(float strength) => new(Back(strength));
    public static Ease OutBackBy(float strength) => Out(Back(strength));
    public static Ease InOutBackBy(float strength) => Both(Back(strength));

    static Ease Out(Func<float, float> f) => new(t => 1 - f(1 - t));
    static Ease Both(Func<float, float> f) => new(t => t < 0.5f ? f(2 * t) / 2 : 1 - f(2 - 2 * t) / 2);

    static float Sine(float t) => 1 - MathF.Cos(t * MathF.PI / 2);
    static float Quad(float t) => t * t;
    static float Cubic(float t) => t * t * t;
    static float Quart(float t) => t * t * t * t;
    static float Quint(float t) => t * t * t * t * t;
    static float Expo(float t) => t <= 0 ? 0 : t >= 1 ? 1 : MathF.Pow(2, 10 * (t - 1));
    static float Circ(float t) => 1 - MathF.Sqrt(Math.Max(0, 1 - t * t));
    static float Elastic(float t) => t <= 0 ? 0 : t >= 1 ? 1 : -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * 2 * MathF.PI / 0.3f);
    static Func<float, float> Back(float strength) => t => t * t * ((strength + 1) * t - strength);

    /// <summary>Three hops, each higher than the one before, and the leap to the mark.</summary>
    static float Bounce(float t)
    {
        float fall = 1 - t;
        const float unit = 2.75f;
        float middle = fall < 1 / unit ? 0 : fall < 2 / unit ? 1.5f : fall < 2.5f / unit ? 2.25f : 2.625f;
        float floor = fall < 1 / unit ? 0 : fall < 2 / unit ? 0.75f : fall < 2.5f / unit ? 0.9375f : 0.984375f;
        fall -= middle / unit;
        return 1 - (unit * unit * fall * fall + floor);
    }
}
