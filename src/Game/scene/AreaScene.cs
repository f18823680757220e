using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>One area of the house or the town, built from its description.</summary>
public sealed class AreaScene : Node
{
    readonly Dictionary<string, Fixture> fixtures = [];
    readonly List<Sprite> lamps = [];
    readonly List<(string Part, Fixture Layer)> parts = [];

    public EnumArea Area { get; }
    public SceneFile File { get; }

    /// <summary>Told of every touch on a thing that leads somewhere.</summary>
    public Action<SceneThing>? Tapped;

    public AreaScene(EnumArea area)
    {
        Area = area;
        Name = area.ToString();
        File = Read(area);
        foreach (var thing in File.layers) parts.Add((thing.part, Put(thing)));
        foreach (var thing in File.fixtures) fixtures[thing.name] = Put(thing);
        foreach (var lamp in File.lamps)
        {
            var light = new Sprite(lamp.light) { Pivot = Place.Centre, Layer = RenderLayer.NightLight, Active = false }.At(lamp.x, lamp.y);
            lamps.Add(light);
            Add(light);
        }
    }

    public static SceneFile Read(EnumArea area) =>
        Json.Read<SceneFile>(System.IO.File.ReadAllBytes(ContentFiles.Find($"Json/scenes/{area}.json")));

    /// <summary>A thing that stands there for good, by its name.</summary>
    public Fixture? this[string name] => fixtures.GetValueOrDefault(name);

    /// <summary>Turns the lamps up, from 0 (out) to 1.</summary>
    public void Light(float strength)
    {
        foreach (var lamp in lamps)
        {
            lamp.Active = strength > 0;
            lamp.Colour = lamp.Colour.WithAlpha((byte)(255 * strength));
        }
    }

    Fixture Put(SceneThing thing)
    {
        var fixture = new Fixture(thing);
        if (thing.tap is { } size)
            fixture.Add(new TapArea { Size = new(size[0], size[1]), Centre = new(0, size[1] / 2), Tapped = () => Tapped?.Invoke(thing) });
        Add(fixture);
        return fixture;
    }

    /// <summary>How far the camera goes, given which parts are still closed.</summary>
    public (float From, float To) CameraRange(Func<string, bool> isLocked)
    {
        float from = File.camera.from, to = File.camera.to;
        foreach (var stop in File.stops)
        {
            if (stop.locked == "" || !isLocked(stop.locked)) continue;
            from = Math.Max(from, stop.from ?? from);
            to = Math.Min(to, stop.to ?? to);
        }
        return (from, to);
    }
}
