using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>Changes the whole picture of a camera: <c>camera.Effect = effect;</c></summary>
public abstract class PostEffectBase : Node
{
    /// <summary>Null leaves the picture as it is.</summary>
    public abstract SKImageFilter? _Material { get; }
}

/// <summary>One filter for as long as it is set.</summary>
public sealed class PostCameraEffect(SKImageFilter mat) : PostEffectBase
{
    public override SKImageFilter? _Material => mat;
}

/// <summary>The picture swims for a while, as in a dream, and is still again.</summary>
public sealed class TimeWrapPostEffect : PostEffectBase
{
    /// <summary>Height of a row that moves as one, and of a wave by its turn, in units of the view.</summary>
    const float Row = 10, Long = 60;

    public float effectTime = 1;
    public float scaleCurveFactor = 16, noiseCurveFactor = 2;
    public Func<float, float> scaleCurve = Swell, noiseCurve = static t => t;

    SKImageFilter? material;

    public float currentTime { get; private set; }
    /// <summary>How far points of the picture move.</summary>
    public float distortFactor { get; private set; }
    /// <summary>How far the waves have drifted, in their own length.</summary>
    public float noiseFactor { get; private set; }

    static float Swell(float t) => MathF.Sin(t * MathF.PI);

    public void StartEffect()
    {
        StopRoutines();
        currentTime = 0;
        Run(WrapEffect());
    }

    IEnumerator<Wait?> WrapEffect()
    {
        while (currentTime < effectTime)
        {
            currentTime += App.Current.Clock.Delta;
            float share = MathF.Min(1, currentTime / effectTime);
            Set(scaleCurve(share) * scaleCurveFactor, noiseCurve(share) * noiseCurveFactor);
            yield return null;
        }
        Set(0, 0);
    }

    void Set(float distort, float noise)
    {
        (distortFactor, noiseFactor) = (distort, noise);
        material?.Dispose();
        material = null;
    }

    public override SKImageFilter? _Material => distortFactor == 0 ? null : material ??= Waves();

    /// <summary>Rows of the picture move to both sides, over the picture as it was, so that no edge shows. To move every point by itself takes a processor more than a second.</summary>
    SKImageFilter Waves()
    {
        var rows = new SKImageFilter[2 + (int)(View.Seen.Height / Row)];
        rows[0] = SKImageFilter.CreateOffset(0, 0);
        for (int i = 1; i < rows.Length; i++)
        {
            float y = View.Seen.Top + (i - 1) * Row, at = y / Long + noiseFactor * MathF.Tau;
            float aside = distortFactor * (0.6f * MathF.Sin(at) + 0.4f * MathF.Sin(2.3f * at + 1));
            rows[i] = SKImageFilter.CreateOffset(aside, 0, null, new SKRect(View.Seen.Left, y, View.Seen.Right, y + Row));
        }
        var waves = SKImageFilter.CreateMerge(rows);
        foreach (var row in rows) row.Dispose();
        return waves;
    }

    protected override void OnDestroyed() => Set(0, 0);
}
