using System.Numerics;
using System.Reflection;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// One area of the house or the town, built from its description ("Json/scenes"). What only one area can do stands in a class of its own
/// that bears its name: AreaHall. A touch on a thing calls the method that the description names; without one it leads to the area or panel given there.
/// </summary>
public partial class AreaScene : Node
{
    const float LowDoor = 1.5f;

    readonly Dictionary<string, Fixture> fixtures = [];
    readonly List<Fixture> layers = [], windows = [], grown = [], heaps = [];
    readonly List<(Lamp Light, SceneLamp Spot, bool ByHand)> lamps = [];
    readonly Dictionary<Fixture, LockSign> signs = [];
    (float Strength, float? To) lit = (-1, null);
    readonly NightSky? night;
    Board? pointer;
    string sought = "";

    public EnumArea Area { get; }
    public SceneFile File { get; }

    public AreaScene(EnumArea area)
    {
        Area = area;
        Name = area.ToString();
        File = Read(area)!;
        foreach (var thing in File.layers)
        {
            PutLayer(thing);
            foreach (var verge in Verge.Of(thing, File)) PutLayer(verge);
        }
        foreach (var thing in File.fixtures) fixtures[thing.name] = Put(thing);
        grown.AddRange(fixtures.Values.Where(thing => thing.Thing.grows));
        if (File.lamps.Exists(NightSky.Has)) Add(night = new NightSky());
        foreach (var spot in File.lamps)
        {
            if (NightSky.Has(spot)) { night!.Put(spot); continue; }
            var light = new Lamp(spot.light) { Scale = new(spot.scale) }.At(spot.x, spot.y);
            if (spot.depth is { } depth) (light.Depth, light.Layer) = (depth, RenderLayer.Normal);
            lamps.Add((light, spot, Lamplighter.IsFor(spot)));
            Add(light);
        }
        foreach (var closed in File.locks) Add(new AreaLock(closed));
        foreach (var spot in File.picks) Add(new PickFlower(area, spot));
        if (IsOpen) Add(new OpenAir(this));
    }

    void PutLayer(SceneThing thing)
    {
        var layer = Put(thing);
        layers.Add(layer);
        if (layer.ShowsSky) windows.Add(layer);
        if (thing.grows) grown.Add(layer);
        if (thing.heaps) heaps.Add(layer);
    }

    /// <summary>The scene of an area, of its own class where it has one; null for an area that cannot be looked at.</summary>
    public static AreaScene? Of(EnumArea area)
    {
        if (typeof(AreaScene).Assembly.GetType($"Lamplight.Game.Area{area}") is { } own && own.IsSubclassOf(typeof(AreaScene))) return (AreaScene)Activator.CreateInstance(own)!;
        return Read(area) == null ? null : new AreaScene(area);
    }

    public static SceneFile? Read(EnumArea area)
    {
        var known = App.Current.Single<Files>();
        if (known.TryGetValue(area, out var file)) return file;
        var path = ContentFiles.Find($"Json/scenes/{area}.json");
        return known[area] = System.IO.File.Exists(path) ? Json.Read<SceneFile>(System.IO.File.ReadAllBytes(path)) : null;
    }

    sealed class Files : Dictionary<EnumArea, SceneFile?>;

    public bool IsOpen => !File.roof;

    /// <summary>A thing that stands there for good, by its name.</summary>
    public Fixture? this[string name] => fixtures.GetValueOrDefault(name);

    protected IEnumerable<Fixture> Fixtures => fixtures.Values;

    /// <summary>Backdrops, and what passes in front of everything.</summary>
    protected IReadOnlyList<Fixture> Layers => layers;

    /// <summary>Behind holes in the wall.</summary>
    internal IEnumerable<Fixture> Windows => windows.Where(w => w.Thing.window);

    /// <summary>Which room or storey is shown, where there are several.</summary>
    public virtual int Part => 0;

    /// <summary>Where the camera stands at first.</summary>
    public virtual float Start => File.camera.start;
    /// <summary>So high the middle of the view lies.</summary>
    public virtual float ViewHeight => 0;

    /// <summary>Brings everything in line with the model.</summary>
    public virtual void Refresh()
    {
        RefreshBg();
        RefreshFacilities();
        // What has just been opened has its lamp, too.
        lit = (-1, null);
        RefreshSky();
        RefreshLocks();
        foreach (var thing in fixtures.Values) thing.Dress();
        this["snowman"]?.State = Snowman;
        this["planner"]?.State = GameManager.game.WeddingState is WeddingData.Step.Theme or WeddingData.Step.NPC or WeddingData.Step.Ready ? "plans" : "none";
    }

    /// <summary>Somebody has built it by the second morning on which snow lies.</summary>
    static string Snowman => Sky.Now(GameManager.game).IsWinter && GameManager.game._time.Day > 0 ? "stands" : "none";

    public void RefreshBg() => RefreshBg(Tried == "" ? GameManager.game.Apartment._fcTheme : Tried);

    /// <summary>Papers the walls in a style of the house.</summary>
    public void RefreshBg(string theme)
    {
        var folder = ConfigManager.Instance.GetCfgTheme(theme)?.folder ?? "";
        foreach (var layer in layers)
            if (layer.ShowsSky && !layer.Thing.window) layer.Style = folder == "" ? "" : $"{folder}/{File.style}";
    }

    public virtual void RefreshSky()
    {
        var sky = Sky.Now(GameManager.game);
        foreach (var window in windows) window.Sky = IsOpen || window.Thing.window || IsBeyondWalls(window.Position.X) ? sky : Inside(sky);
        foreach (var thing in grown) thing.Sky = sky;
        foreach (var heap in heaps) heap.Look?.Scale.Y = GameManager.game.SnowDepth;
    }

    /// <summary>The sky as its backdrops know it, where there is a roof.</summary>
    protected virtual Sky Inside(Sky sky) => sky.Indoors;

    bool IsBeyondWalls(float x) => File.walls is [var west, var east] && (x < west || x > east);

    /// <summary>Barriers before closed parts, and signs on doors that nobody has opened yet.</summary>
    public virtual void RefreshLocks()
    {
        var barriers = All<AreaLock>(inactive: true).ToList();
        foreach (var barrier in barriers) barrier.Refresh();
        foreach (var door in fixtures.Values)
        {
            if (!Enum.TryParse<EnumArea>(door.Thing.area, out var area)) continue;
            // Behind a barrier nobody sees the door.
            bool closed = Unlocks.IsClosed(area) && !barriers.Exists(b => b.Hides(door.Position.X));
            var sign = signs.GetValueOrDefault(door);
            if (sign == null && closed) door.Add(HangOn(door, signs[door] = sign = new LockSign()));
            sign?.Above<Board>()!.Active = closed;
            if (closed) sign!.Show(Unlocks.GoodsOf(area));
        }
    }

    /// <summary>On a door; beside a small thing, which it would hide.</summary>
    Board HangOn(Fixture door, LockSign sign) => door.Thing.tap is not [var wide, var high] ? LockSign.Stand(0, 1, sign)
        : high < LowDoor ? LockSign.Stand(wide / 2 + 0.7f, high / 2, sign, () => OnTap(door)) : LockSign.Stand(0, high * 0.45f, sign);

    /// <summary>While somebody lights them at dusk: so far east he has come.</summary>
    internal float? LitTo;

    /// <summary>Turns the lamps up, from 0 (out) to 1.</summary>
    public virtual void Light(float strength)
    {
        if (lit == (strength, LitTo)) return;
        lit = (strength, LitTo);
        for (int i = 0; i < lamps.Count; i++)
        {
            var (light, spot, byHand) = lamps[i];
            light.Shine(this[spot.of]?.State == "locked" ? 0 : LitTo != null && byHand ? Reached(spot.x) : Math.Clamp((strength - 0.2f * i / lamps.Count) / 0.3f, 0, 1));
        }
        foreach (var facility in Facilities.Concat(tried?.Children.OfType<FacilityView>() ?? [])) Shine(facility);
    }

    /// <summary>How far a lamp there has been lit, 0 to 1.</summary>
    protected float Reached(float x) => LitTo is { } to ? Math.Clamp((to - x) / 0.4f, 0, 1) : 1;

    void Shine(FacilityView facility) => facility.Shine(LitTo == null ? lit.Strength : Math.Max(lit.Strength, 0.5f) * Reached(facility.Position.X));

    // ---- doors ------------------------------------------------------------------------------------

    protected override void OnActivated()
    {
        this.Listen<AreaChange>(EnumEvent.OnAgentAreaWillChange, OnAgentAreaWillChange);
        this.Listen<string>(EnumEvent.OnTutorialQuestHint, OnTutorialQuestHint);
    }

    protected override void LateTick()
    {
        if (pointer is not { Exists: false }) return;
        // Whoever took it along has left, or is shown by another figure since the line was broken.
        Point();
        if (pointer == null) EventController.Invoke(EnumEvent.OnTutorialQuestHint, "");
    }

    /// <summary>Somebody comes or goes: the door to the other place opens for him.</summary>
    void OnAgentAreaWillChange(AreaChange change)
    {
        if (change.From == Area) DoorFor(change.Agent, change.To)?.LetThrough();
        else if (change.To == Area) DoorFor(change.Agent, change.From)?.LetThrough();
    }

    /// <summary>The door between this area and another one; null for a mere opening.</summary>
    protected virtual Fixture? DoorFor(AgentData agent, EnumArea other) => fixtures.Values.FirstOrDefault(f => f.Thing.area == other.ToString());

    // ---- touches ----------------------------------------------------------------------------------

    /// <summary>Somebody looks for the thing of that name: a hand points at it until a panel opens, or it is done.</summary>
    void OnTutorialQuestHint(string hint)
    {
        sought = hint;
        Point();
        // The open menu may lie over it.
        if (pointer != null) UIApartment.Shown?.OnMenuCloseClick();
    }

    void Point()
    {
        pointer?.Destroy();
        pointer = null;
        // People take the hand along.
        var person = sought.StartsWith(Person) ? People.All.FirstOrDefault(f => f._data.template == sought[Person.Length..]) : null;
        if ((person == null ? SpotOf(sought) : new(0, 1)) is not { } spot) return;
        // What a lock says stays readable.
        foreach (var at in person == null ? All<LockSign>().Select(sign => sign.Parent!.WorldPosition - WorldPosition) : [])
            if (Math.Abs(at.X - spot.X) < 1 && Math.Abs(at.Y - spot.Y) < UnderLock) spot.Y = at.Y - UnderLock;
        pointer = new Board { new Hand() }.At(spot.X, spot.Y);
        if (person != null) person.Take(pointer);
        else Add(pointer);
        pointer.Depth = -40;
        pointer.SetLayer(RenderLayer.NightVisible);
        // He may come to stand behind something, or under its sign, and is meant all the same.
        if (person != null) pointer.Add(new Pressable { Tapped = () => AgentTaps.Tap(person) }.Box(-64, -106, 128, 212));
    }

    protected bool IsPointedAt(string hint) => pointer != null && sought == hint;

    const float UnderLock = 0.7f;

    /// <summary>Before the number of a flower, and the id of somebody who lives here.</summary>
    internal const string Flower = "flower-", Person = "person-";

    protected virtual Vector2? SpotOf(string hint) => File.marks.Find(mark => mark.name == hint) is { } spot ? new(spot.x, spot.y)
        // It may have stepped out before a piece of furniture.
        : All<PickFlower>().FirstOrDefault(flower => flower.Name == hint)?.Position + new Vector2(0, 0.6f);

    protected Fixture Put(SceneThing thing, Node? on = null)
    {
        var fixture = new Fixture(thing);
        if (thing.tap is { } size) fixture.Touch = TouchFor(fixture, size[0], size[1]);
        (on ?? this).Add(fixture);
        return fixture;
    }

    /// <summary>Where a thing is touched; it may lie on something else that stands for it.</summary>
    protected TapArea TouchFor(Fixture fixture, float wide, float high) => new()
    {
        Size = new(wide, high),
        Centre = new(0, high / 2),
        Once = true,
        ComesFirst = fixture.Thing.first || fixture.Thing.area != "" || fixture.Thing.plant != null,
        Tapped = () => OnTap(fixture)
    };

    /// <summary>Said to a guest who touches something.</summary>
    protected virtual string NotYours(Fixture thing) => "这是别人家的，看看就好";

    void OnTap(Fixture fixture)
    {
        var thing = fixture.Thing;
        fixture.Knock();
        if (thing.redeem != "" && GameManager.SelfSave) GameManager.storage.RecordEasterEgg(thing.redeem);
        if (!GameManager.SelfSave && thing.panel != "")
        {
            UIManager.ShowHint(NotYours(fixture));
            return;
        }
        if (fixture.State == "locked" && Enum.TryParse<EnumArea>(thing.area, out var closed))
        {
            UIManager.ShowHint($"{StaticData.GetAreaNameStr(closed)}施工中");
            Unlocks.Ask(closed);
            return;
        }
        var call = thing.call.Split(' ');
        if (call[0] != "" && GetType().GetMethod(call[0], BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic) is { } method)
        {
            object[] given = method.GetParameters() is not [var asked] ? [] : [asked.ParameterType == typeof(Fixture) ? fixture : call.ElementAtOrDefault(1) ?? ""];
            method.Invoke(this, BindingFlags.DoNotWrapExceptions, null, given, null);
        }
        else if (Enum.TryParse<EnumArea>(thing.area, out var area)) Go(area);
        else if (Enum.TryParse<UIType>(thing.panel, out var panel)) UIManager.Show(panel, CanvasLayer.Top);
        else if (call[0] != "") UIManager.ShowUnbuilt();
    }

    /// <summary>Where a guest walks, things of the host that are touched say whose they are.</summary>
    internal void Admire(Vector2 screen)
    {
        if (App.Current.World.TapAt(screen, among: static at => at.Parent is Fixture)?.Parent is Fixture thing && IsOfHost(thing)) OnTap(thing);
    }

    /// <summary>Indoors things stand close, and a guest would hear nothing else.</summary>
    protected virtual bool IsOfHost(Fixture thing) => IsOpen && thing.Thing.panel != "";

    /// <summary>Through a door. One that is still closed says what opens it.</summary>
    public static void Go(EnumArea area)
    {
        if (area == EnumArea.Playground && !GameManager.SelfSave) { UIManager.ShowHint("别人家的游园会不好去啦~"); return; }
        if (Unlocks.IsClosed(area)) { Unlocks.Ask(area); return; }
        if (area == EnumArea.Roof && IsRoofDecked) area = EnumArea.Wedding;
        AudioManager.PlayCustomAudioEffect(UILivingRoom.Steps);
        if (area == EnumArea.Floor) GameRenderManager.Instance.ShowStorey(0);
        else GameRenderManager.Instance.ShowArea(area);
    }

    /// <summary>For a wedding: whoever goes there comes to its stage.</summary>
    internal static bool IsRoofDecked => GameManager.game.WeddingState is WeddingData.Step.NPC or WeddingData.Step.Ready or WeddingData.Step.OnGoing;

    /// <summary>The planner of weddings, wherever she stands.</summary>
    public void OnNPCWeddingClick() => WeddingTalks.Plan();

    public void ExitToLiving() => Go(EnumArea.Floor);
    public void ExitToWorkShop() => Go(EnumArea.Workshop);
    public void ExitToServeHouse() => Go(EnumArea.ServeRoom);

    /// <summary>Width to height of a window in which the buttons no longer lie over the ends of a place.</summary>
    const float Roomy = 4 / 3f, Narrow = View.Width / View.Height;

    /// <summary>How far the camera goes in this window, given which parts are still closed. A place narrower than the window stands in its middle.</summary>
    public (float From, float To) CameraRange(Func<string, bool> isLocked)
    {
        const float usual = View.Width / 2 / World.Unit;
        float half = View.Reach.X - App.Current.Claimed / 2 / World.Unit, beyond = File.camera.beyond * Math.Clamp((Roomy - View.Seen.Width / View.Seen.Height) / (Roomy - Narrow), 0, 1);
        float left = File.left - beyond, right = File.right + beyond;
        foreach (var stop in File.stops)
        {
            if (stop.locked == "" || !isLocked(stop.locked)) continue;
            left = Math.Max(left, stop.from - usual ?? left);
            right = Math.Min(right, stop.to + usual ?? right);
        }
        float middle = (left + right) / 2;
        return (Math.Min(left + half, middle), Math.Max(right - half, middle));
    }

    /// <summary>Something there has just opened or grown.</summary>
    protected void Sparkle(string fixture) => Add(new Particles(new Spray("particles/spark")
    {
        Duration = 1.5f,
        Rate = 40,
        Box = new(460, 420),
        Speed = (20, 90),
        Life = (0.6f, 1.4f),
        Direction = (-120, -60),
        Size = (0.6f, 1.4f)
    })
    {
        Depth = -30,
    }.At(this[fixture]!.Position.X, this[fixture]!.Position.Y + 2.5f));
}
