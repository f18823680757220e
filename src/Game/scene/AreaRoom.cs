using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The inside of a lodger's room, with his furniture and what he has left lying about.</summary>
public sealed class AreaRoom : AreaScene
{
    /// <summary>So far a finger pulls at the end of a room to get into the next one.</summary>
    const float ToNext = 2.2f;
    const string Plain = "RF200101";

    readonly List<Drop> drops = [];
    RoomDropsData? laid;
    Particles? floating;
    string air = "", papered = "";
    Sky light;
    float pulled;

    public ApartmentRoomData Room { get; }
    public override int Part => Room.id;
    public AreaRoom(ApartmentRoomData room) : base(room.Area)
    {
        Room = room;
    }

    protected override IEnumerable<ApartmentDataFacilityData> Furniture => Room.furnitures.Where(piece => piece.Key.Contains(',')).Select(piece => piece.Value);
    protected override FacilityView MakeView(ApartmentDataFacilityData data) => new(Area, data) { LightKey = $"Light_Room{Room.id}_{data.pos}" };

    public override void Refresh()
    {
        base.Refresh();
        ShowThemeBg(Room.ThemeBg);
        ShowThemeParticle(Room.ThemeParticle);
        RefreshDrop();
    }

    /// <summary>Only better rooms have their own wallpaper.</summary>
    public void ShowThemeBg(string wallpaper)
    {
        var row = ConfigManager.Instance.GetCfgPropRoomFURN(Room.lv > 1 && wallpaper != "" ? wallpaper : Plain);
        papered = wallpaper;
        light = Sky.Now(GameManager.game).Indoors;
        foreach (var layer in Layers)
            if (layer.Thing.wall && layer.Look is Sprite wall && row != null) wall.Picture = light.Over(row.iconRes);
    }

    public override void RefreshSky()
    {
        base.RefreshSky();
        if (light != Sky.Now(GameManager.game).Indoors) ShowThemeBg(papered);
    }

    /// <summary>What floats in the air of a better room: bubbles, little clouds, stars.</summary>
    public void ShowThemeParticle(string id)
    {
        if (Room.lv < 2 || id == air) return;
        air = id;
        floating?.Destroy();
        floating = null;
        if (ConfigManager.Instance.GetCfgPropRoomFURN(id) is not { } row) return;
        float wide = (File.right - File.left) * World.Unit, high = View.Height * 0.7f;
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
        { Depth = -50 }.At((File.left + File.right) / 2, 1.5f));
    }

    internal override void PickUp(FacilityView view) => UIManager.Show(UIType.ReformFurniture, CanvasLayer.Top, Room, view.Pos);

    protected override Fixture? DoorFor(AgentData agent, EnumArea other) => agent.RoomCurrent == Room.id || agent.visitParam == Room.Lodger || agent.templateID == Room.Lodger ? this["exit"] : null;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<AgentData.CustomBubble>(EnumEvent.OnActionMultiTalkDoorIn, HearFromOutside);
    }

    void HearFromOutside(AgentData.CustomBubble words)
    {
        if (words.Agent.visitParam == Room.Lodger && this["exit"] is { } door) UIAgentBubblePool.ShowBubble(door, AreaFloor.Speaks, words.Text, words.Time);
    }

    // ---- doors ------------------------------------------------------------------------------------

    public void OnExitClick(Fixture door)
    {
        door.State = "open";
        AudioManager.PlayAudioEffect(AudioNameEnum.Door);
        GameRenderManager.Instance.BackToLivingList();
    }

    public void OnWardrobeClick()
    {
        if (Room.Lodger > 0) UIManager.Show(UIType.Wardrobe, CanvasLayer.Top, Room);
    }

    /// <summary>A finger pulls at the end of the room; far enough, and the neighbour's room comes.</summary>
    /// <param name="beyond">How far the view could not follow.</param>
    public void Pull(Touch touch, float beyond)
    {
        if (touch.Phase == TouchPhase.Began || beyond == 0 && touch.Delta.X != 0) pulled = 0;
        pulled += beyond;
        if (touch.Phase != TouchPhase.Ended || MathF.Abs(pulled) < ToNext) return;
        GoOn(MathF.Sign(pulled));
        pulled = 0;
    }

    /// <summary>To the next room that is built, in a ring.</summary>
    public void GoOn(int way)
    {
        var rooms = GameManager.game.Apartment._rooms.OrderBy(r => r.id).ToList();
        var next = rooms[(rooms.IndexOf(Room) + way + rooms.Count) % rooms.Count];
        if (next == Room) return;
        GameRenderManager.Instance.ShowRoom(next);
        if (way < 0) GameRenderManager.Instance.ResetCamera(File.camera.to);
    }

    // ---- what lies about --------------------------------------------------------------------------

    void RefreshDrop()
    {
        if (laid == Room.drop) return;
        laid = Room.drop;
        foreach (var drop in drops) drop.Destroy();
        drops.Clear();
        if (!GameManager.game.IsTutorialDone(EnumTutorial.WishRoom)) return;
        var points = File.drops.ToList();
        var network = GameManager.network;
        for (int i = 0; i < laid.rab; i++)
            Lay("rubbish", $"room/rubbish-{GameManager.random.Next(1, 6)}", AudioNameEnum.Room_Clean, () => network.RoomDropPickRab(Room.id));
        foreach (var found in laid.col)
            Lay(found, ConfigManager.Instance.GetCfgCollection(found)?.res ?? "", AudioNameEnum.Jiadao, () => network.RoomDropPickCol(Room.id, found));
        foreach (var wish in laid.wish)
            Lay(wish, ConfigManager.Instance.GetCfgProp(wish)?.iconRes ?? "", AudioNameEnum.WishStart, () => network.RoomDropPickWish(Room.id, wish, () => UIManager.ShowReward(wish, 1)));

        void Lay(string item, string picture, AudioNameEnum sound, Action pick)
        {
            if (points.Count == 0 || picture == "") return;
            int at = GameManager.random.Next(points.Count);
            var drop = new Drop(item, picture) { Position = new Vector2(points[at][0], points[at][1]), Depth = points[at][1] };
            points.RemoveAt(at);
            drop.Picked = () =>
            {
                AudioManager.PlayAudioEffect(sound);
                drop.Leave();
                pick();
            };
            drops.Add(drop);
            Add(drop);
        }
    }
}
