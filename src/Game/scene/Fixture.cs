using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A thing of an area: a picture or a figure, in one of its looks.</summary>
public sealed class Fixture : Node
{
    const float OpenFor = 1.3f, Slides = 0.2f;
    /// <summary>The state of a thing that is not there, and that of a sliding door on its way.</summary>
    const string Gone = "none", Half = "half";

    /// <summary>Seconds in which another hour spreads over the place, and in which a wall is papered.</summary>
    internal const float NextHour = 1.5f;
    const float Papering = 0.25f;

    string state = "", dye = "", style = "", skins = "";
    CfgYYHDScene? festive;
    Sky sky;
    Label? label;

    public SceneThing Thing { get; }
    /// <summary>What is shown now; nothing in a state without a look.</summary>
    public Visual? Look { get; private set; }

    public Fixture(SceneThing thing)
    {
        Thing = thing;
        Name = thing.name;
        Position = new(thing.x, thing.y);
        Depth = thing.depth ?? thing.y;
        if (thing.states == null) Show(thing.figure == "" ? thing.picture : thing.figure + " " + thing.skin);
        else State = thing.state;
        if (thing.turns > 0) TurnAround();
    }

    /// <summary>Backdrops and windows do.</summary>
    public bool ShowsSky => Thing.window || Depth >= World.Backdrop && !Thing.wall;

    public Sky Sky
    {
        set
        {
            if (sky == value) return;
            bool first = sky == default;
            sky = value;
            if (!first) (Look as Sprite)?.Turning = NextHour;
            if (Thing.window) State = sky.Window;
            if (Thing.window && sky.Wet) State = "rain";
            if (Thing.window && sky.Snows) State = "snow";
            // What lies there only in winter melts.
            if (Thing is { window: true, states: { } looks }) Look?.Active = looks.ContainsKey(sky.Window);
            if (Look is Sprite sprite) sprite.Picture = Coloured(Picture);
        }
    }

    /// <summary>Other colours for the same picture; they were mixed under this name.</summary>
    public string Dye
    {
        get => dye;
        set
        {
            dye = value;
            if (Look is Sprite sprite) sprite.Picture = Coloured(Picture);
        }
    }

    /// <summary>Takes its picture from the folder of a style, as far as that has one of the same name.</summary>
    public string Style
    {
        set
        {
            if (style == value) return;
            style = value;
            (Look as Sprite)?.Turning = Papering;
            if (Look is Sprite sprite) sprite.Picture = Coloured(Picture);
        }
    }

    string Picture => Thing.states?.GetValueOrDefault(state) ?? Thing.picture;
    string Coloured(string picture)
    {
        picture = ActivityPages.Festive(picture)?.image ?? picture;
        if (style != "" && style + picture[picture.LastIndexOf('/')..] is var own && App.Current.Pictures.Has(own)) picture = own;
        return dye != "" ? $"{picture}~{dye}" : Thing.window && !Thing.wall ? sky.Through(picture) : ShowsSky ? sky.Over(picture) : Thing.grows ? sky.Grown(picture) : picture;
    }

    /// <summary>The name of the look; one that the thing does not know changes nothing.</summary>
    public string State
    {
        get => state;
        set
        {
            if (state == value || Thing.states?.TryGetValue(value, out var look) != true) return;
            state = value;
            Touch?.Active = value != Gone;
            Show(look ?? "");
        }
    }

    /// <summary>A door lets somebody through and falls shut again.</summary>
    public void LetThrough()
    {
        App.Current.Clock.Cancel(this);
        if (state == "closed") State = Half;
        if (state == Half) Call(Open, Slides); else Open();
    }

    void Open()
    {
        State = "open";
        Call(Close, OpenFor);
    }

    void Close()
    {
        State = Half;
        if (state == Half) Call(Shut, Slides); else Shut();
    }

    void Shut() => State = "closed";

    /// <summary>A name that would become smaller is cut.</summary>
    const float Readable = 20;

    /// <summary>Writes on the thing, where its description has room for a text.</summary>
    /// <param name="rim">For words that stand beside it, on whatever lies there.</param>
    public void Write(string words, SKColor colour, SKColor? rim = null)
    {
        if (Thing.write is not [var x, var y, var size, ..]) return;
        if (label == null)
        {
            label = new Label("", size, bold: true).Pin(Place.Centre);
            if (Thing.write is [.., var room] and { Length: > 3 }) (label.Least, label.Cuts, label.Align, label.Size) = (Math.Max(size / 2, Readable), true, Place.Centre, new(room, size * 1.5f));
            Add(new Board { label }.At(x * Thing.scale, y * Thing.scale));
        }
        (label.Text, label.Colour, label.Rim) = (words, colour, rim);
    }

    /// <summary>Where it can be touched, as long as it is there.</summary>
    public TapArea? Touch
    {
        get;
        internal set
        {
            Add(field = value!);
            field.Active = state != Gone;
        }
    }

    /// <summary>Shows that it was touched.</summary>
    public void Knock()
    {
        if (Look == null || ShowsSky) return;
        Look.FinishTweens(Tweened.Scale);
        Look.PunchScale(0.05f * Thing.scale, 0.25f);
    }

    void Show(string look)
    {
        var figure = look.Split(' ');
        if (look != "" && figure.Length != 2 && Thing.sway == 0 && Look is Sprite same)
        {
            same.Picture = Coloured(look);
            return;
        }
        Look?.Destroy();
        Look = null;
        if (look == "") return;
        if (figure.Length == 2)
        {
            (skins, festive) = (figure[1], ActivityPages.Festive(figure[0]));
            var someone = new Figure(figure[0], Skins) { Shadow = Thing.shadow == false ? 0 : -1, Flip = Thing.flip };
            var animation = festive is { anim: not "" } ? festive.anim : Thing.animation;
            if (animation != "") someone.Player?.Play(0, animation);
            Look = someone;
        }
        else Look = new Sprite(Coloured(look)) { Shadow = Thing.shadow == true ? -1 : 0, Flip = Thing.flip, Lasts = true };
        Look.Scale = new(Thing.scale);
        if (Thing.sway > 0) Hang((Sprite)Look);
        Add(Look);
        // What is written on it stays readable.
        Look.ToBack();
    }

    string[] Skins => [.. skins.Split('+').Append(festive?.skin).OfType<string>().Where(s => s != "")];

    /// <summary>A festival may have begun or ended since it was put there.</summary>
    internal void Dress()
    {
        if (Look is Sprite sprite) sprite.Picture = Coloured(Picture);
        if (Look is not Figure figure || ActivityPages.Festive(figure.Name) is var now && now == festive) return;
        festive = now;
        figure.Player?.SetSkins(Skins);
    }

    /// <summary>Each one in its own time.</summary>
    void Hang(Sprite thing)
    {
        thing.Pivot = new(0.5f, 0);
        thing.Position.Y = thing.FullSize.Y * Thing.scale / World.Unit;
        thing.Sway(Thing.sway, 1.7f + MathF.Abs(Thing.x * 7 % 1));
    }

    /// <summary>Windmills and the like go round their middle for ever.</summary>
    void TurnAround()
    {
        if (Look is not Sprite wheel) return;
        wheel.Pivot = Place.Centre;
        wheel.Position.Y = wheel.FullSize.Y * Thing.scale / 2 / World.Unit;
        // No two in step.
        wheel.Turn = Random.Shared.Next(360);
        wheel.SpinTo(wheel.Turn + 360, Thing.turns, Ease.Linear).Idle(LoopKind.Restart);
    }
}
