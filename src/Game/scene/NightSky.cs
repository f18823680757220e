using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Moon, stars and fireflies of a place. They come out on clear nights, fireflies only where no snow lies.</summary>
sealed class NightSky : Node
{
    const string Star = "lights/star", Firefly = "lights/firefly";
    const float Rise = 1.5f;
    /// <summary>At dusk nobody sees them yet, but their pictures are made.</summary>
    const float Faint = 1 / 250f;

    readonly List<(Lamp Light, string Kind)> lights = [];
    float shown;

    public static bool Has(SceneLamp lamp) => lamp.light is "lights/moon" or Star or Firefly;

    static float Wanted => Sky.Now(GameManager.game).IsClear ? 1 : DayLight.Dusk(GameManager.game._time) > 0 ? Faint : 0;

    public void Put(SceneLamp lamp)
    {
        var light = new Lamp(lamp.light) { Scale = new(lamp.scale) }.At(lamp.x, lamp.y);
        // A light that never keeps still must light up nothing: else the whole night would be mixed anew in every frame.
        if (lamp.light == Star) light.Radius = 0;
        lights.Add((light, lamp.light));
        Add(light);
    }

    protected override void OnActivated()
    {
        shown = Wanted;
        Shine(all: true);
    }

    protected override void Tick()
    {
        float wanted = Wanted;
        bool changes = shown != wanted;
        float step = App.Current.Clock.Delta / Rise;
        if (changes) shown = Math.Clamp(wanted, shown - step, shown + step);
        if (shown > 0 || changes) Shine(changes);
    }

    void Shine(bool all)
    {
        float now = (float)(App.Current.Clock.Now % 3600);
        bool cold = all && Sky.Now(GameManager.game).IsWinter;
        foreach (var (light, kind) in lights)
            if (kind == Star) light.Shine(shown * (0.62f + 0.38f * MathF.Sin(now * (1.3f + MathF.Abs(light.Position.X * 7 % 1)) + light.Position.Y * 5)));
            else if (all) light.Shine(cold && kind == Firefly ? 0 : shown);
    }
}
