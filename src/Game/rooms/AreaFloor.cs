using System.Numerics;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The corridors of two storeys, with the doors of ten rooms.</summary>
public sealed class AreaFloor : AreaScene
{
    public const int Doors = 10;

    const string GiftAdvert = "ADT005";

    readonly List<RoomCard> cards = [];
    readonly Countdown giftLeft = new() { Calm = true, TakesTouch = false };

    public AreaFloor() : base(EnumArea.Floor)
    {
        for (int i = 0; i < Doors; i++)
        {
            var card = new RoomCard(File.cards!, i);
            foreach (var part in File.cards!.parts) card.Put(Put(part, card));
            cards.Add(card);
            Add(card);
        }
        giftLeft.Over = ShowGift;
        if (this["gift-advert"] is { } gift) gift.Add(LockSign.Stand(0, 2.1f, giftLeft));
    }

    public override int Part => GameRenderManager.Instance.CurrentFloor;

    /// <summary>Below the corridors runs the hedge of the street.</summary>
    protected override Sky Inside(Sky sky) => sky.Indoors with { Hedged = true };

    /// <summary>Where the camera stands before the door of a room.</summary>
    public static float DoorOf(int room) => Read(EnumArea.Floor)!.cards!.at[room % Doors][0];

    const string Door = "door-";

    /// <summary>To the door of a room, with a hand on it.</summary>
    public static bool Seek(int room)
    {
        GameRenderManager.Instance.ShowStorey(room / Doors);
        GameRenderManager.Instance.ResetCamera(DoorOf(room));
        EventController.Invoke(EnumEvent.OnTutorialQuestHint, Door + room);
        return true;
    }

    protected override Vector2? SpotOf(string hint) => hint.StartsWith(Door) && int.Parse(hint[Door.Length..]) is var room && room / Doors == Part ? DoorAt(room) + new Vector2(0, 1) : base.SpotOf(hint);

    /// <summary>The threshold of a room.</summary>
    public static Vector2 DoorAt(int room) => Read(EnumArea.Floor)!.cards!.at[room % Doors] is [var x, var y, ..] ? new(x, y) : default;

    /// <summary>The ground of the storey to which a point belongs. A little below it its edge can be seen.</summary>
    public static float GroundAt(float y) => DoorAt(IsUpper(y) ? Doors / 2 : 0).Y;
    /// <summary>On the upper one of both storeys.</summary>
    public static bool IsUpper(float y) => y > DoorAt(Doors / 2).Y - Edge;
    const float Edge = 0.6f;

    public override void Refresh()
    {
        base.Refresh();
        int storeys = GameRenderManager.Instance.CurrentFloor;
        foreach (var wall in Layers) wall.State = (storeys % 3).ToString();
        for (int i = 0; i < Doors; i++) cards[i].Show(storeys * Doors + i);
        ShowGift();
    }

    /// <summary>The parcel for the lodgers stands here for some minutes after it was offered.</summary>
    void ShowGift()
    {
        double left = GameManager.SelfSave && GameManager.game.IsAdAvailable(GiftAdvert) && ConfigManager.Instance.GetCfgAd(GiftAdvert) is { } row
            ? row.remain * 60 - (GameManager.game._serverTimestamp - GameManager.storage._adLodgerGiftMs) / 1000.0 : 0;
        this["gift-advert"]!.State = left <= 0 ? "none" : "shown";
        giftLeft.Active = left > 0;
        if (left > 0) giftLeft.Left = left;
    }

    public override void Light(float strength)
    {
        base.Light(strength);
        // At dusk one after the other, as somebody needs light.
        foreach (var card in cards) card.Shine(Math.Clamp(strength * 10 - card.Id * 7 % Doors * 0.4f, 0, 1));
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(ShowWhoIsIn, EnumEvent.OnAgentAreaChange, EnumEvent.ReloadAgents);
        this.Listen(ShowGift, EnumEvent.OnAdRewarded, EnumEvent.OnAdAll);
        this.Listen<AgentData.CustomBubble>(EnumEvent.OnActionMultiTalkDoor, HearFromInside);
    }

    void HearFromInside(AgentData.CustomBubble words)
    {
        if (cards.Find(c => c.Room?.Lodger == words.Agent.templateID) is { } card) UIAgentBubblePool.ShowBubble(card.Door, Speaks, words.Text, words.Time);
    }

    /// <summary>Where words come through a door.</summary>
    internal static readonly Vector2 Speaks = new(0, 2.6f);

    /// <summary>That of the room where he is, or of the one where he goes: his own or that of his friend.</summary>
    protected override Fixture? DoorFor(AgentData agent, EnumArea other)
    {
        if (!StaticData.IsRoom(other)) return null;
        int lodger = agent.visitParam != 0 ? agent.visitParam : agent.templateID;
        var card = StaticData.IsRoom(agent._areaCurrent) ? cards.Find(c => c.Id == agent.RoomCurrent) : cards.Find(c => c.Room?.Lodger == lodger);
        return card?.Door;
    }

    void ShowWhoIsIn()
    {
        foreach (var card in cards) card.ShowLodger();
    }

    static RoomCard CardOf(Fixture part) => (RoomCard)part.Parent!;

    /// <param name="touched">The door, or the number above it.</param>
    public void OnDoorClick(Fixture touched)
    {
        if (CardOf(touched) is not { Room: { } room } card) { OnLockClick(touched); return; }
        card.Door.State = "open";
        AudioManager.PlayAudioEffect(AudioNameEnum.Door);
        GameRenderManager.Instance.ShowRoom(room);
    }

    /// <summary>A room that nobody has cleaned yet. They are opened one after the other.</summary>
    public void OnLockClick(Fixture sign)
    {
        if (!GameManager.SelfSave) return;
        int next = GameManager.game.Apartment.GetLockRoomIndex();
        if (CardOf(sign).Id != next) UIManager.Refuse($"先打扫{RoomCard.NumberOf(next)}室吧");
        else if (RoomUpgrades.Build(next) is { } upgrade) UIUnlock.Show(upgrade, () => UIManager.ShowMoneyEffectWorld(false, sign.WorldPosition, count: 5));
        else UIManager.ShowHint("没有更多房间了");
    }

    public void OnLetterClick(Fixture letter)
    {
        if (CardOf(letter).Room is { } room && GameManager.game.Apartment.LodgerGet(room.Lodger) is { _storyLetters: [var first, ..] }) UIWishLetter.Show(first);
    }

    public void OnHeadClick(Fixture head) => CardOf(head).Tell();
}
