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
    const int Grain = 128;

    public float effectTime = 1;
    public float scaleCurveFactor = 60, noiseCurveFactor = 0.4f;
    public Func<float, float> scaleCurve = Swell, noiseCurve = static t => t;

    SKShader? noiseTex;
    SKImageFilter? material;

    public float currentTime { get; private set; }
    /// <summary>How far points of the picture move.</summary>
    public float distortFactor { get; private set; }
    /// <summary>How far the waves have drifted, in their own size.</summary>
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

    public override SKImageFilter? _Material
    {
        get
        {
            if (distortFactor == 0) return null;
            if (material != null) return material;
            noiseTex ??= Noise();
            using var waves = noiseTex.WithLocalMatrix(SKMatrix.CreateScaleTranslation(4, 4, 0, noiseFactor * Grain * 4));
            using var map = SKImageFilter.CreateShader(waves, false);
            return material = SKImageFilter.CreateDisplacementMapEffect(SKColorChannel.R, SKColorChannel.G, distortFactor, map, null);
        }
    }

    /// <summary>Made once: to work it out for every point of every frame would take too long.</summary>
    static SKShader Noise()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Grain, Grain));
        using var paint = new SKPaint { Shader = SKShader.CreatePerlinNoiseTurbulence(1f / 32, 1f / 32, 1, 7, new SKSizeI(Grain, Grain)) };
        surface.Canvas.DrawPaint(paint);
        using var image = surface.Snapshot();
        return image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, new SKSamplingOptions(SKFilterMode.Linear));
    }

    protected override void OnDestroyed()
    {
        Set(0, 0);
        noiseTex?.Dispose();
    }
}
