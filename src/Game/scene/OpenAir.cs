using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>
/// What the sky does beside the weather itself: drops make rings on the ground and run off the awnings, a cloud passes, and on clear nights
/// a star falls once in a while.
/// </summary>
sealed class OpenAir : Node
{
    /// <summary>On the ground, below all that stands there; in the sky, before the backdrop.</summary>
    const float Ground = 61, Heaven = 199.8f;
    /// <summary>Seconds until the next falling star, and how long a cloud takes from end to end.</summary>
    const int Rarely = 25;
    const float Passes = 240;

    readonly AreaScene over;
    readonly List<Node> wet = [];
    readonly Sprite cloud = new("beside/cloud") { Depth = Heaven, Lasts = true, Turning = Fixture.NextHour };

    static Sky Now => Sky.Now(GameManager.game);

    public OpenAir(AreaScene over)
    {
        this.over = over;
        cloud.Active = over.File.sky != null;
        Add(cloud);
    }

    protected override void OnActivated()
    {
        this.Listen(Refresh, EnumEvent.OnWeatherChange, EnumEvent.OnDayNightChange);
        Refresh();
        if (over.File.sky is not { } height) return;
        EverySecond(LookUp, first: 0);
        // It comes from behind one end and leaves behind the other.
        cloud.KillTweens();
        cloud.Position = new(over.File.left - 14, height);
        cloud.MoveToX(over.File.right + 14, Passes, Ease.Linear).Idle(LoopKind.Restart, begun: GameManager.random.NextSingle());
    }

    void Refresh()
    {
        foreach (var fall in wet) fall.Destroy();
        wet.Clear();
        cloud.Picture = Now.Over("beside/cloud");
        if (!Now.Wet || over.File.floor <= -9) return;
        var (left, right, floor) = (over.File.left, over.File.right, over.File.floor);
        Vector2 ground = new((right - left) * World.Unit, (floor + 9) * World.Unit);
        Fall(new Spray("particles/ring")
        {
            Box = ground,
            Rate = ground.X * 0.022f,
            Most = 150,
            Life = 0.5f,
            Speed = 0,
            Size = (0.4f, 1),
            FadeIn = 0.2f,
            FadeOut = 0.6f
        }, (left + right) / 2, (floor - 9) / 2, Ground);
        foreach (var edge in over.File.drips)
            Fall(new Spray("particles/drip")
            {
                Box = new(edge[2] * World.Unit, 0),
                Rate = edge[2] * 2.2f,
                Life = 0.55f,
                Speed = edge[3] * World.Unit / 0.55f,
                Direction = 90,
                Size = (0.7f, 1),
                FadeOut = 0.1f
            }, edge[0], edge[1], edge[4]);
        if (!GameManager.game._time.IsNight) return;
        // The lamps of the street and its stalls lie on the wet stones and in the puddles.
        foreach (var lamp in over.File.lamps.Where(l => l.light == "lights/lantern")) Gleam(lamp.x, floor, 0.7f);
        foreach (var edge in over.File.drips) Gleam(edge[0], edge[1] - edge[3], edge[2] * 0.75f);
        foreach (var pool in over.File.layers.Where(l => l.states?.GetValueOrDefault("rain")?.StartsWith("rain/") == true))
        {
            Mirror("lights/soft", new(0.34f, 0.08f), pool);
            Mirror("lights/mirror", new(0.12f, 0.05f), pool);
        }
    }

    /// <param name="foot">Where the light stands on the ground.</param>
    void Gleam(float x, float foot, float wide)
    {
        Put(new Sprite("rain/gleam") { Depth = Ground, Pivot = new(0.5f, 0.15f), Scale = new(wide * World.Unit / 120, 1), Blend = SKBlendMode.Screen }, x, foot);
        // Else the night would take the warmth out of it.
        Shine(new Lamp("lights/pool") { Radius = 240 }, x, foot - 1);
    }

    void Mirror(string light, Vector2 size, SceneThing pool) =>
        Shine(new Lamp(light) { Scale = size, Radius = 80 }, pool.x, pool.y + 0.3f);

    void Shine(Lamp lamp, float x, float y)
    {
        lamp.Shine(1);
        Put(lamp, x, y);
    }

    void Fall(Spray spray, float x, float y, float depth) => Put(new Particles(spray) { Depth = depth }, x, y);

    void Put(Node thing, float x, float y)
    {
        wet.Add(thing.At(x, y));
        Add(thing);
    }

    void LookUp()
    {
        // Dusk comes without a word.
        cloud.Picture = Now.Over("beside/cloud");
        if (!GameManager.game._time.IsNight || Now.Wet || GameManager.random.Next(Rarely) > 0) return;
        var star = new Sprite("particles/falling-star") { Depth = Heaven, Layer = RenderLayer.NightVisible, Colour = SKColors.White.WithAlpha(0) };
        star.Position = App.Current.World.Camera.Position with { Y = over.File.sky!.Value + 2.2f } + new Vector2(GameManager.random.NextSingle() * 5 - 1, 0);
        Add(star);
        star.MoveBy(-3.4f, -1.5f, 0.9f, Ease.InQuad);
        star.FadeTo(1, 0.2f).Then(() => star.FadeTo(0, 0.4f).After(0.3f).Then(star.Destroy));
    }
}
