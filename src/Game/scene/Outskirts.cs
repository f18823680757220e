using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What lies round the place behind a page, as far as the window goes: the same as in its scene. By night its lamps are lit.</summary>
public sealed class Outskirts : Element
{
    readonly Element lamps = new();

    Outskirts(SceneFile scene)
    {
        Touchable = false;
        this.Fill();
        // The page would cut through what stands before everything.
        foreach (bool near in new[] { false, true })
        {
            foreach (var thing in scene.layers.Where(l => l.depth > 0 && l.depth <= Backdrop.Snow.Ground == near).OrderByDescending(l => l.depth))
                if (thing.states?.GetValueOrDefault(thing.state) is { } picture && picture.StartsWith("beside/"))
                    Add(new Backdrop(picture) { Scale = new(thing.scale), Flip = thing.flip }.Around(new(0.5f, 1)).At(X(thing.x), Y(thing.y)));
            if (!near) Add(new Backdrop.Snow(scene, beside: true));
        }
        foreach (var lamp in scene.lamps.Where(l => (l.x < scene.left || l.x > scene.right) && !NightSky.Has(l)))
            lamps.Add(Backdrop.Shine(lamp).At(X(lamp.x), Y(lamp.y)));
        Add(lamps);

        float X(float x) => (x - scene.left) * World.Unit;
        float Y(float y) => (Backdrop.Top - y) * World.Unit;
    }

    /// <summary>Null for a place that shows nothing beside itself.</summary>
    public static Outskirts? Of(string place) =>
        Enum.TryParse(place[(place.LastIndexOf('/') + 1)..], out EnumArea area) && App.Current.Pictures.Has($"beside/{area}".ToLowerInvariant()) && AreaScene.Read(area) is { } scene
            ? new(scene) : null;

    protected override void OnActivated()
    {
        ShowHour();
        EverySecond(ShowHour);
    }

    void ShowHour() => lamps.Alpha = DayLight.Lamps(GameManager.game._time, EnumArea.NONE);
}
