using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The inside of a lodger's room, with his furniture and what he has left lying about.</summary>
public sealed class AreaRoom : AreaScene
{
    /// <summary>So far a finger pulls at the end of a room to get into the next one.</summary>
    const float ToNext = 2.2f;
    const string Letter = "room/letter", Rubbish = "rubbish";
    internal const string Beside = "beside";
    /// <summary>How thick it is between two rooms.</summary>
    const float Wall = 0.58f;
    const float Drift = 1.4f;
    const int Wallpapers = 6, Airs = 7;
    /// <summary>In somebody's room the music comes through the wall.</summary>
    const float Muffled = 0.7f;

    readonly List<Drop> drops = [];
    readonly List<NextDoor> neighbours = [];
    /// <summary>Until the lesson about it.</summary>
    static readonly RoomDropsData nothing = new();
    RoomDropsData? laid;
    Particles? floating;
    Figure? passing;
    string air = "", tune = "", papered = "";
    Sky light;
    float pulled;

    readonly ApartmentRoomData entered;
    /// <summary>The server may tell of all rooms anew, as after a broken line.</summary>
    public ApartmentRoomData Room => entered.IsSample ? entered : GameManager.game.Apartment.GetRoomData(entered.id) ?? entered;
    public override int Part => Room.id;
    /// <summary>At home a paper covers the foot of the view: the whole floor shall be seen over it.</summary>
    public override float ViewHeight => GameManager.SelfSave && !IsSample ? -1.05f : 0;
    /// <summary>Who lives there is seen at once when he is at home.</summary>
    public override float Start => GameManager.game.Apartment.LodgerGet(Room.Lodger) is { } lodger && new Spot(lodger) == new Spot(Area, Part)
        ? Math.Max(base.Start, GameMap.GetMapPosition(ConfigManager.Instance.GetAreaMapData(Area)!, lodger._positionCurrent).X - BesideHim) : base.Start;
    const float BesideHim = 3.6f;
    bool IsSample => Room.IsSample;

    public AreaRoom(ApartmentRoomData room) : base(room.Area)
    {
        entered = room;
        foreach (int way in new[] { -1, 1 })
        {
            var neighbour = new NextDoor(Next(way)) { Position = new(way * (File.right - File.left + Wall), 0) };
            // In front of the lamps there.
            neighbour.Add(new TapArea { Size = new(File.right - File.left, View.Height / World.Unit), Centre = new((File.left + File.right) / 2, 0), Depth = -40, Once = true, Tapped = () => GoOn(way) });
            neighbours.Add(neighbour);
            Add(neighbour);
        }
    }

    protected override IEnumerable<ApartmentDataFacilityData> Furniture => Room.Standing;
    protected override FacilityView MakeView(ApartmentDataFacilityData data) => new(Area, data) { LightKey = LightKey(Room, data.pos) };
    public static string LightKey(ApartmentRoomData room, string pos) => GameSaveLoad.Own($"Light_Room{room.id}_{pos}");

    public override void Refresh()
    {
        base.Refresh();
        ShowTheme();
        RefreshDrop();
        ShowOwnThing();
        ShowHowHeLives();
        // Only with this list is known what is new.
        if (Room.drop.col is [var found, ..] && ConfigManager.Instance.GetCfgSwitchByUnlockId(found) is { } row) GameManager.game._switchData.CheckRecipe(row.switchType);
    }

    public override void RefreshFacilities()
    {
        base.RefreshFacilities();
        ShowFridge();
    }

    void ShowHowHeLives() { foreach (var thing in Fixtures) RoomThings.Follow(thing, Room); }

    void ShowFridge() => this["fridge"]?.Active =
        !(Tried == "" ? Facilities.Select(piece => piece.Id) : (ConfigManager.Instance._cfgFacilitySuits.GetValueOrDefault(Tried) ?? []).Select(piece => piece.fc)).Contains(FacilityView.Fridge);

    public void ShowThemeBg(string wallpaper)
    {
        var row = ConfigManager.Instance.GetCfgPropRoomFURN(Room.PaperOf(wallpaper));
        papered = wallpaper;
        light = Sky.Now(GameManager.game).Indoors;
        Pass(row?.skel1 ?? "");
        foreach (var layer in Layers)
            if (layer.Thing.wall && layer.Look is Sprite wall && row != null) wall.Picture = light.Over(row.iconRes);
    }

    /// <summary>Something moves along the wall.</summary>
    void Pass(string path)
    {
        var figure = path[(path.LastIndexOf('/') + 1)..];
        if (figure == (passing?.Name ?? "")) return;
        passing?.Destroy();
        passing = null;
        if (figure == "") return;
        Add(passing = new Figure(figure) { Shadow = 0, Depth = World.Backdrop - 5 }.At((File.left + File.right) / 2, File.floor));
        // It is under way already when somebody comes in.
        if (passing.Player?.Play(0, "daiji") is { } way) way.Time = way.Length / 3;
    }

    public override void RefreshSky()
    {
        base.RefreshSky();
        if (light != Sky.Now(GameManager.game).Indoors) ShowThemeBg(papered);
        foreach (var neighbour in neighbours) neighbour.Dress(Sky.Now(GameManager.game));
    }

    /// <summary>What floats in the air of a better room, bubbles, little clouds, stars, and the music that belongs to it.</summary>
    public void ShowThemeParticle(string id, bool music = true)
    {
        if (Room.lv < 2) return;
        var row = ConfigManager.Instance.GetCfgPropRoomFURN(id);
        // Of a suit that was tried on and is put up now only the music is new.
        var heard = music ? row?.bgm ?? "" : "";
        if (heard != tune) AudioManager.PlayPlaceBGM(tune = heard);
        if (id == air) return;
        air = id;
        floating?.Destroy();
        floating = null;
        if (row == null) return;
        // They drift, but not through the walls.
        float wide = (File.right - File.left - 2 * Drift) * World.Unit, high = View.Height * 0.7f;
        Add(floating = new Particles(new Spray(row.iconRes)
        {
            Box = new(wide, high),
            Rate = 5,
            Life = (5, 9),
            Ahead = 6,
            Direction = (-110, -70),
            Speed = (12, 40),
            Size = (0.5f, 1.1f),
            Sway = 20,
            FadeIn = 0.2f,
            FadeOut = 0.3f,
        })
        { Depth = -50, Idles = true }.At((File.left + File.right) / 2, 1.5f));
    }

    public override void ShowSuit(string suit, Func<string, int, bool> has)
    {
        base.ShowSuit(suit, has);
        ShowFridge();
        ShowTheme();
    }

    /// <summary>The paper on the walls, and what is in the air.</summary>
    void ShowTheme()
    {
        var furniture = ConfigManager.Instance.GetCfgFurnitureBySuit(Tried);
        ShowThemeBg(Tried == "" ? Room.ThemeBg : furniture.Find(f => f.cat == Wallpapers)?.Id ?? "");
        ShowThemeParticle(Tried == "" ? Room.ThemeParticle : furniture.Find(f => f.cat == Airs)?.Id ?? "", music: Tried == "" || IsSample);
    }

    internal override void PickUp(FacilityView view) => UIReformFurniture.Show(Room.id, view.Pos);

    protected override Fixture? DoorFor(AgentData agent, EnumArea other) => agent.RoomCurrent == Room.id || agent.visitParam == Room.Lodger || agent.templateID == Room.Lodger ? this[RoomThings.Door] : null;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<AgentData.CustomBubble>(EnumEvent.OnActionMultiTalkDoorIn, HearFromOutside);
        // His flower blooms before the eyes of who has made him happy.
        this.Listen(EnumEvent.OnLodgerAttributeChange, () => { if (GameManager.network.LoginDone) ShowHowHeLives(); });
        if (GameManager.SelfSave && !IsSample) AudioManager.Hush(this, Muffled);
    }

    void HearFromOutside(AgentData.CustomBubble words)
    {
        if (words.Agent.visitParam == Room.Lodger && this[RoomThings.Door] is { } door) UIAgentBubblePool.ShowBubble(door, AreaFloor.Speaks, words.Text, words.Time);
    }

    // ---- doors ------------------------------------------------------------------------------------

    public void OnExitClick(Fixture door)
    {
        if (IsSample) return;
        door.State = "open";
        AudioManager.PlayAudioEffect(AudioNameEnum.Door);
        GameRenderManager.Instance.BackToLivingList();
    }

    public void OnWardrobeClick()
    {
        if (Room.Lodger > 0) UIWardrobe.Show(Room.LodgerID);
    }

    public void OnFridgeClick()
    {
        if (Room.Lodger > 0) UIFridge.Show(Room.LodgerID);
    }

    public void OnMailboxClick()
    {
        if (GameManager.game.Apartment.LodgerGet(Room.Lodger) is { _storyLetters: [var first, ..] }) UIWishLetter.Show(first);
        else UIManager.ShowHint("邮箱空空如也", 3);
    }

    public void OnPhotoClick()
    {
        if (this[RoomThings.Frame]?.State != "hung" || GameManager.game.Apartment.LodgerGet(Room.Lodger) is not { } lodger) return;
        UILodgerRelation.Show(lodger.template);
    }

    public void OnPotClick(Fixture pot) => Tooltip.Follow(pot, RoomThings.Words(pot, GameManager.game.Apartment.LodgerGet(Room.Lodger)?.Name ?? ""));

    /// <summary>A finger pulls at the end of the room; far enough, and the neighbour's room comes.</summary>
    /// <param name="beyond">How far the view could not follow.</param>
    public void Pull(Touch touch, float beyond)
    {
        if (touch.IsNew || touch.Lost || beyond == 0 && touch.Moved.X != 0) pulled = 0;
        pulled += beyond;
        if (touch.IsDown) return;
        if (MathF.Abs(pulled) < ToNext) return;
        GoOn(MathF.Sign(pulled));
        pulled = 0;
    }

    /// <summary>The next room that is built, in a ring.</summary>
    ApartmentRoomData Next(int way)
    {
        var rooms = GameManager.game.Apartment._rooms.OrderBy(r => r.id).ToList();
        return rooms.Count < 2 ? ApartmentRoomData.Sample() : rooms[(rooms.IndexOf(Room) + way + rooms.Count) % rooms.Count];
    }

    public void GoOn(int way)
    {
        var next = Next(way);
        if (next.IsSample || IsSample) return;
        GameRenderManager.Instance.ShowRoom(next);
        if (way < 0) GameRenderManager.Instance.ResetCamera(File.right);
    }

    // ---- what lies about --------------------------------------------------------------------------

    /// <summary>Something small that he likes stands beside the bed, so that the room is his also while he is out.</summary>
    void ShowOwnThing()
    {
        var lodger = IsSample ? null : GameManager.game.Apartment.LodgerGet(Room.Lodger);
        if (own?.Name == lodger?.template) return;
        own?.Destroy();
        own = null;
        if (lodger == null || ConfigManager.Instance.GetCfgProp(lodger.LodgerConfig.leaseRes) is not { } thing) return;
        Add(own = new Sprite(thing.iconRes) { Name = lodger.template, Scale = new(0.62f), Shadow = 34 }.At(-2.2f, -1.2f));
        own.Depth = own.Position.Y;
        own.Add(new TapArea { Size = new(1.2f, 1.2f), Centre = new(0, 0.45f), Tapped = () => Tooltip.Follow(own, $"{lodger.Name}的{thing.Name}") });
    }
    Sprite? own;

    /// <summary>What lies there already stays where it is.</summary>
    void RefreshDrop()
    {
        var lies = GameManager.game.IsTutorialDone(EnumTutorial.WishRoom) || UIManager.IsTutorial(EnumTutorial.WishRoom) ? Room.drop : nothing;
        if (laid == lies) return;
        laid = lies;
        var (tables, network) = (ConfigManager.Instance, GameManager.network);
        var before = drops.FindAll(drop => drop is { Exists: true, IsTaken: false });
        drops.Clear();
        for (int i = 0; i < lies.rab; i++)
            Lay(Rubbish, $"room/rubbish-{GameManager.random.Next(1, 6)}", AudioNameEnum.Room_Clean, () => network.RoomDropPickRab(Room.id));
        foreach (var found in lies.col)
            if (tables.GetCfgCollection(found) is { } piece) Lay(found, piece.type == CfgCollection.Letters ? Letter : piece.res, null, () => PickUp(piece));
        foreach (var wish in lies.wish)
            Lay(wish, tables.GetCfgProp(wish)?.iconRes ?? "", AudioNameEnum.WishStart, () => network.RoomDropPickWish(Room.id, wish, () => UIManager.ShowReward(wish, 1)));
        foreach (var gone in before) gone.Destroy();

        void Lay(string item, string picture, AudioNameEnum? sound, Action pick)
        {
            if (before.Find(drop => drop.Name == item) is { } same)
            {
                before.Remove(same);
                drops.Add(same);
                return;
            }
            var free = File.drops.Where(p => !drops.Concat(before).Any(drop => drop.Position == new Vector2(p[0], p[1]))).ToList();
            if (free.Count == 0 || picture == "") return;
            // The first ones are seen at once.
            var point = free[GameManager.random.Next(Math.Min(free.Count, 3))];
            var drop = new Drop(item, picture, picture == Letter ? 1.7f : 1) { Position = new Vector2(point[0], point[1]), Depth = point[1] };
            // Finds glitter among what is to be swept away, wishes most of all.
            if (item != Rubbish)
            {
                var glint = new Figure("glint", sound == AudioNameEnum.WishStart ? "ripe" : "default") { Depth = 0.05f, Shadow = 0, Scale = new(1 / drop.Scale.X) }.At(0, 0.35f - 0.76f / drop.Scale.X);
                glint.Player?.Play(0, "daiji");
                drop.Add(glint);
            }
            drop.Picked = () =>
            {
                if (sound is { } heard) AudioManager.PlayAudioEffect(heard);
                drop.Leave();
                pick();
            };
            drops.Add(drop);
            Add(drop);
        }
    }

    /// <summary>A letter, or a piece of a story: a new one has a card of its own, with its sound.</summary>
    void PickUp(CfgCollection piece)
    {
        var row = ConfigManager.Instance.GetCfgSwitchByUnlockId(piece.id);
        bool known = row == null || GameManager.game._switchData.IsTargetSwitchUnlocked(row.switchType, row.unlockId);
        if (known) AudioManager.PlayAudioEffect(AudioNameEnum.Jiadao);
        GameManager.network.RoomDropPickCol(Room.id, piece.id, () => { if (known) UIGetItem.Show(piece.id); else UIUnlockCollect.Show(piece.id); });
    }
}
