using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What every room has and tells of who lives there: the door in its colour, the mailbox, his photo and his flower.</summary>
static class RoomThings
{
    public const string Door = "exit", Mailbox = "mailbox", Frame = "frame", Pot = "pot";
    /// <summary>So satisfied he is when the flower has leaves, and when it blooms.</summary>
    const int Settled = 40, AtHome = 75;

    public static void Follow(Fixture thing, ApartmentRoomData room)
    {
        var lodger = room.IsSample ? null : GameManager.game.Apartment.LodgerGet(room.Lodger);
        if (lodger?.state == AgentData.State.CheckIn) lodger = null;
        if (thing.Name == Door && !room.IsSample) thing.Dye = RoomCard.ColourOf(room.id);
        if (thing.Name == Mailbox) thing.State = lodger?.NewLetter == true ? "new" : "empty";
        if (thing.Name == Pot) thing.State = FlowerOf(lodger);
        if (thing.Name == Frame) Hang(thing, lodger);
    }

    static string FlowerOf(AgentLodgerData? lodger) => lodger switch
    {
        null => "0",
        { TravelState: AgentData.TravelStateEnum.TRAVEL } => "dry",
        { Satisfaction: >= AtHome } => "3",
        { Satisfaction: >= Settled } => "2",
        _ => "1",
    };

    /// <summary>So high over its lower edge the frame hangs.</summary>
    const float Nail = 1.45f;

    /// <summary>He alone, or the couple.</summary>
    static void Hang(Fixture nail, AgentLodgerData? lodger)
    {
        var spouse = lodger == null ? null : GameManager.game.SpouseOf(lodger.template);
        string who = $"{lodger?.template}{spouse?.template}";
        var photo = nail.All<UIPhotoFrame>(inactive: true).FirstOrDefault();
        if (photo?.Name == who) return;
        nail.State = lodger == null ? "none" : "hung";
        if (photo == null) nail.Add(new Board { (photo = new UIPhotoFrame { Scale = new(nail.Thing.scale) }) }.At(0, Nail));
        photo.Name = who;
        photo.ShowAgent(lodger, spouse);
    }

    /// <summary>What the flower says of him.</summary>
    public static string Words(Fixture pot, string name) => pot.State switch
    {
        "0" => "花盆空着，等下一位来种",
        "1" => $"刚冒芽，{name}还在认路",
        "2" => $"长叶子了，{name}住惯了",
        "3" => $"开花了，{name}把这儿当家了",
        _ => $"{name}出远门了，花有点渴",
    };
}
