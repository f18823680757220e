using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The clerks' house: what they have built stands as far as it is finished, litter lies until somebody sweeps it up.</summary>
public sealed class AreaCatHouse() : AreaScene(EnumArea.CatHouse)
{
    const string Ready = "ready";
    static readonly string[] buildings = ["slide", "tub", "swing", "scarecrow", "toilet"];

    readonly Dictionary<string, Board> sites = [];

    static GameData Game => GameManager.game;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnDormChange, ShowHouse);
        EverySecond(ShowSites);
    }

    public override void Refresh()
    {
        base.Refresh();
        ShowHouse();
    }

    void ShowHouse()
    {
        var room = Game._dorms.GetValueOrDefault(CfgDorm.Main);
        if (room == null) return;
        foreach (var what in buildings)
        {
            this[what]!.State = Game.DormBuild(what) switch { { bs: 1 } => "site", { lv: > 0 and var level } => $"{level}", _ => "empty" };
            ShowFront(this[what]!);
        }
        this["litter"]!.State = $"{(room.shit.Count > 0 ? "full" : "clean")}-{Math.Max(1, room.shitStorageLv)}";
        this["bowl"]!.State = $"{Math.Max(1, room.foodStorageLv)}-{(room.foodNum > 0 ? room.foodId : "0")}";
        foreach (var sign in Fixtures.Where(f => f.Name.StartsWith("level-up", StringComparison.Ordinal))) sign.State = RiseOf(sign.Thing.call.Split(' ')[1]);
        foreach (var bunks in Bunks) ShowBunks(bunks);
        ShowThings(room);
        ShowSites();
    }

    /// <summary>Whether a room can be built higher.</summary>
    static string RiseOf(string room) => !GameManager.SelfSave || !Game._dorms.TryGetValue(room, out var open) || ConfigManager.Instance.GetCfgClerkRoom(open.lv + 1) is not { } next ? "none"
        : Game.AptLv >= next.aptLevel ? "ready" : "later";

    // ---- beds -------------------------------------------------------------------------------------

    IEnumerable<Fixture> Bunks => File.fixtures.Where(f => f.name.StartsWith("CH", StringComparison.Ordinal)).Select(f => this[f.name]!);

    static string RoomOf(Fixture bunks) => bunks.Name.Split('-')[0];

    /// <summary>Better ones with each level, and over them who lives there.</summary>
    void ShowBunks(Fixture bunks)
    {
        if (Game._dorms.GetValueOrDefault(RoomOf(bunks)) is not { } room) return;
        bunks.State = $"{room.lv}";
        // A room with two shelves has one sign.
        if (bunks.Name != RoomOf(bunks)) return;
        if (bunks.First<Board>() is not { } board) bunks.Add(board = new Board { new RoomTag() }.At(0, 4.1f));
        board.Depth = -1;
        board.First<RoomTag>()!.Show(room);
    }

    public void OnRoomClick(Fixture bunks)
    {
        if (!GameManager.SelfSave) return;
        if (Game._dorms.ContainsKey(RoomOf(bunks))) UIClerkRoom.Show(RoomOf(bunks));
        else UIManager.Refuse("这间窝还没有开放");
    }

    sealed class RoomTag : Element
    {
        readonly Picture plate = new Picture().Fill();
        readonly Face first = new Face("clerk").Box(27, 36, 62, 62);
        readonly Label count = new Label("", 36, true) { Align = Place.Centre }.Box(100, 44, 102, 46);

        public RoomTag()
        {
            foreach (var part in new Element[] { plate, first, count }) Add(part);
            this.Box(-77, -84, 220, 120);
            Scale = new(0.7f);
        }

        public void Show(DormData room)
        {
            string clerk = room.clerks.Keys.FirstOrDefault(gid => Game.Apartment.ClerkGet(gid) != null) ?? "";
            plate.Source = clerk == "" ? "areas/dorm-tag-empty" : "areas/dorm-tag";
            if ((first.Active = clerk != "") && Portrait.Of(AgentType.Clerk, clerk) is { } who) first.Show(who.Figure, who.Skins);
            count.Text = $"{room.clerks.Count}/{ConfigManager.Instance.GetCfgClerkRoom(room.lv)!.cap}";
        }
    }

    // ---- toys and soft places -----------------------------------------------------------------------

    Node? things, places;

    /// <summary>The middle of the first room. Toys are placed from there.</summary>
    static Vector2 Middle => Read(EnumArea.CatHouse)!.fixtures.Find(f => f.name == CfgDorm.Main) is { } bunks ? new(bunks.x, bunks.y) : default;

    internal static IEnumerable<(int Pos, Vector2 At)> BedPlaces => Read(EnumArea.CatHouse)!.marks.Where(m => m.name == "bed").Select(m => (m.index, new Vector2(m.x, m.y)));

    internal static Vector2? PlaceOf(string pos, DormSupplyData thing) => ConfigManager.Instance.GetCfgClerkItem(thing.itemId)?.IsBed == true
        ? BedPlaces.FirstOrDefault(p => $"{p.Pos}" == pos) is { Pos: > 0 } bed ? bed.At : null
        : ToyPlace.Read(int.Parse(pos)) is var (x, y) ? Middle + new Vector2(x, y) : null;

    /// <summary>Where a toy comes to lie that is let go there. In a corner several lie side by side.</summary>
    public static int PlaceFor(Vector2 at, DormData room)
    {
        var house = Read(EnumArea.CatHouse)!;
        float x = Math.Clamp(at.X, house.left + Beside, house.right - Beside), aside = x < (house.left + house.right) / 2 ? 1 : -1;
        for (; ; x += aside)
            if (ToyPlace.Write(x - Middle.X, at.Y - Middle.Y) is var place && !room.items.ContainsKey($"{place}")) return place;
    }
    /// <summary>So far from the walls a toy lies whole.</summary>
    const float Beside = 1.2f;

    void ShowThings(DormData room)
    {
        things?.Destroy();
        Add(things = new Node { Name = "things" });
        foreach (var (pos, thing) in room.items)
        {
            if (PlaceOf(pos, thing) is not { } at) continue;
            bool bed = ConfigManager.Instance.GetCfgClerkItem(thing.itemId)!.IsBed;
            // Who sleeps on a bed lies before it.
            var sprite = new Sprite($"icons/{thing.itemId}") { Name = thing.itemId, Scale = new(bed ? 1.5f : 0.8f), Shadow = -1, Depth = at.Y + (bed ? 0.4f : 0) }.At(at.X, at.Y);
            sprite.Add(new TapArea { Size = new(1.2f, 1), Centre = new(0, 0.5f), Tapped = () => { if (GameManager.SelfSave) UIClerkPlay.Show(); } });
            things.Add(sprite);
        }
        if (places != null) ShowsPlaces = true;
    }

    /// <summary>The free places for beds, while the player looks for one.</summary>
    internal bool ShowsPlaces
    {
        set
        {
            places?.Destroy();
            places = null;
            if (!value || Game._dorms.GetValueOrDefault(CfgDorm.Main) is not { } room) return;
            Add(places = new Node { Name = "places" });
            foreach (var (pos, at) in BedPlaces)
                if (!room.items.ContainsKey($"{pos}")) places.Add(new Sprite("garden/wish-slot") { Scale = new(1.5f, 0.8f), Depth = 100 }.At(at.X, at.Y));
        }
    }

    // ---- buildings --------------------------------------------------------------------------------

    const string Front = "front";

    /// <summary>The near side of what is too high to look over: whoever is in there sits behind it. "" for all else.</summary>
    internal static string FrontOf(DormBuildData? built) =>
        built is { bs: not 1 } && $"areas/dorm-{built.bt}-{built.lv}-{Front}" is var front && App.Current.Pictures.Has(front) ? front : "";

    static void ShowFront(Fixture thing)
    {
        var front = FrontOf(Game.DormBuild(thing.Name));
        var shown = thing.Look!.Children.OfType<Sprite>().FirstOrDefault(s => s.Name == Front);
        if (shown?.Picture == front) return;
        shown?.Destroy();
        if (front != "") thing.Look.Add(new Sprite(front) { Name = Front, Depth = -0.4f });
    }

    /// <summary>Time left over what is being built, and a sign over what can be opened.</summary>
    void ShowSites()
    {
        if (!GameManager.SelfSave) return;
        foreach (var what in buildings)
        {
            bool works = Game.DormBuild(what) is { bs: 1 };
            if (works && !sites.ContainsKey(what))
            {
                var thing = this[what]!;
                Add(sites[what] = new Board { new TimeSign().Around(Place.Bottom) }.At(thing.Position.X, thing.Position.Y + 2.6f));
                sites[what].Depth = thing.Depth - 1;
            }
            if (!sites.TryGetValue(what, out var board)) continue;
            double left = works ? (Game.DormBuild(what)!.ems - Game._serverTimestamp) / 1000.0 : 0;
            board.Active = left > 0;
            if (board.Active) board.First<TimeSign>()!.Set(left, Game.DormBuild(what)!.ShareAt(Game._serverTimestamp));
            var ready = this[what]!.All<Sprite>().FirstOrDefault(s => s.Name == Ready);
            if (works && left <= 0 && ready == null) this[what]!.Add(new Sprite("areas/dorm-done") { Name = Ready, Depth = -0.2f }.At(-1.7f, 0));
            else if (!works) ready?.Destroy();
        }
        // On the map nobody hears them.
        bool hammers = GameRenderManager.Instance.CurrentArea == this && sites.Values.Any(site => site.Active);
        if (hammers == loud) return;
        loud = hammers;
        if (loud) AudioManager.PlayAudioEffect(AudioNameEnum.Kuojian, isLoop: true);
        else AudioManager.StopAudioEffect(AudioNameEnum.Kuojian);
    }
    bool loud;

    AgentClerkData? OnSwing
    {
        get
        {
            foreach (var clerk in Game.Apartment._clerks.Values)
                if (clerk is { state: AgentData.State.Rest, Arriving: true, _actionPoint.data.name: "swing" }) return clerk;
            return null;
        }
    }

    /// <summary>The swing moves while somebody sits on it, and takes him along.</summary>
    protected override void Tick()
    {
        if (this["swing"]!.Look is not Figure { Player: { } player } swing) return;
        var clerk = OnSwing;
        string moves = clerk == null ? "daiji" : "dang";
        if (player.Current(0)?.Name != moves) player.Play(0, moves);
        swing.Shadow = 0;
        if (clerk != null && swing.Mark("seat") is { } seat) clerk.OffsetX = seat.X;
    }

    public void OnClick(Fixture what)
    {
        if (!GameManager.SelfSave) return;
        var site = Game.DormBuild(what.Name);
        if (site?.IsReady(Game) == true) UIDormBuild.Unveil(what.Name);
        else if (site != null && ConfigManager.Instance.GetCfgDormBuild(what.Name, site.lv + 1) == null) UIManager.ShowHint("当前建筑已满级", 3);
        else UIDormBuild.Show(what.Name);
    }

    /// <summary>What lies there is swept up at once; a clean box is looked at.</summary>
    public void OnLitterCleanClick()
    {
        if (!GameManager.SelfSave || Game._dorms.GetValueOrDefault(CfgDorm.Main) is not { } room) return;
        if (room.shit.Count > 0) Sweep();
        else UICatLitterBox.Show();
    }

    internal static void Sweep() => GameManager.network.DormShitClean(CfgDorm.Main, () => AudioManager.PlayAudioEffect(AudioNameEnum.CatShit));

    public void OnBowlClick()
    {
        if (GameManager.SelfSave) UICatBowl.Show();
        else UIManager.ShowHint("还是让公寓主人来送吧~", 3);
    }

    protected override bool IsOfHost(Fixture thing) => thing.Name == "bowl" || base.IsOfHost(thing);

    public void OnLevelUpClick(string room) { if (GameManager.SelfSave && UIClerkRoom.Raise(room) is { } upgrade) UIUnlock.Show(upgrade); }
}
