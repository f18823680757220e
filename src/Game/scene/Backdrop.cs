using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A place behind a page, in the colours of the hour and the season. By night its lamps are lit.</summary>
public sealed class Backdrop : Picture
{
    /// <summary>The upper edge of all such pictures, in units of the world.</summary>
    public const float Top = 9.1f;

    readonly bool indoors;
    readonly Lamps? lamps;

    public Backdrop(string place, bool indoors = false)
    {
        (Place, this.indoors) = (place, indoors);
        // Beside a place its town goes on, but nothing that stands there.
        bool beside = place.StartsWith("beside/");
        if (!Enum.TryParse(place[(place.LastIndexOf('/') + 1)..], beside, out EnumArea area)) return;
        if (!indoors && !beside && AreaScene.Read(area) is { } scene) Add(new Snow(scene, beside: false));
        Add(lamps = new Lamps(area, things: false, onlyTown: beside));
    }

    public string Place { get; }

    protected override void OnActivated()
    {
        base.OnActivated();
        lamps?.Scale = new(Flip ? -1 : 1, 1);
        ShowSky();
        Sky.Follow(this, ShowSky);
        ShowLamps();
        EverySecond(ShowLamps);
    }

    void ShowLamps() => lamps?.Alpha = DayLight.Lamps(GameManager.game._time, EnumArea.NONE);

    void ShowSky() => Source = indoors ? Sky.Now(GameManager.game).Indoors.Over(Place) : Sky.Outdoors(Place);

    /// <summary>As in the scene it brightens what lies round it.</summary>
    internal static Element Shine(SceneLamp lamp)
    {
        var light = new Element { Name = lamp.of, Scale = new(lamp.scale) };
        if (!NightSky.Has(lamp) && !lamp.light.StartsWith("lights/town")) light.Add(new Picture("lights/around") { Blend = SKBlendMode.ColorDodge }.Pin(Engine.Place.Centre));
        light.Add(new Picture(lamp.light) { Blend = SKBlendMode.Screen }.Pin(Engine.Place.Centre));
        return light;
    }

    /// <summary>Shows things of a scene as they look now. Their pictures stay: new ones would be missing until they are made.</summary>
    internal static void Lay(Element on, SceneFile scene, IEnumerable<SceneThing> things)
    {
        var (window, count) = (Sky.Now(GameManager.game).Window, 0);
        foreach (var thing in things)
        {
            if (thing.states?.GetValueOrDefault(thing.window ? window : "locked") is not { } look) continue;
            if (count == on.Children.Count) on.Add(new Picture().Around(Engine.Place.Bottom));
            var picture = (Picture)on.Children[count++];
            (picture.Source, picture.Flip, picture.Scale) = (Sky.Outdoors(look), thing.flip, new(thing.scale, thing.scale * (thing.heaps ? GameManager.game.SnowDepth : 1)));
            picture.At((thing.x - scene.left) * World.Unit, (Top - thing.y) * World.Unit);
        }
        while (on.Children.Count > count) on.Children[^1].DestroyNow();
    }

    /// <summary>What lies on the roofs and along the walls of an area, or beside it.</summary>
    internal sealed class Snow(SceneFile scene, bool beside) : Element
    {
        /// <summary>Tracks and puddles lie on the ground of a scene; there a page has things of its own.</summary>
        public const float Ground = 198;

        readonly List<SceneThing> heaps = scene.layers.FindAll(thing => thing.window && thing.depth is > Ground and < World.Backdrop && (thing.x < scene.left || thing.x > scene.right) == beside);

        protected override void OnActivated()
        {
            ShowSky();
            Sky.Follow(this, ShowSky);
        }

        void ShowSky() => Lay(this, scene, heaps);
    }

    /// <summary>The lamps of an area, where its picture has them.</summary>
    internal sealed class Lamps : Element
    {
        readonly List<Element> sky = [];

        /// <param name="things">Also those of things that stand before the backdrop.</param>
        public Lamps(EnumArea area, bool things, bool onlyTown = false)
        {
            Touchable = false;
            this.Sized(View.Width, View.Height).Around(Engine.Place.Centre).At(View.Width / 2, View.Height / 2);
            if (AreaScene.Read(area) is not { } scene) return;
            // What stands beside the place is not in the picture.
            foreach (var lamp in scene.lamps.Where(l => l.x > scene.left && l.x < scene.right && (things || l.of == "") && (!onlyTown || l.light.StartsWith("lights/town"))))
            {
                var light = Shine(lamp).At((lamp.x - scene.left) * World.Unit, (Top - lamp.y) * World.Unit);
                if (NightSky.Has(lamp)) sky.Add(light);
                Add(light);
            }
        }

        protected override void OnActivated()
        {
            base.OnActivated();
            ShowStars();
            Sky.Follow(this, ShowStars);
        }

        void ShowStars() { foreach (var light in sky) light.Alpha = Sky.Now(GameManager.game).IsClear ? 1 : 0; }
    }
}
