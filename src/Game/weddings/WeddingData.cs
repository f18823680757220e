using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The next wedding in the house, as the server keeps it. How far it has got follows from it and from what this player has been told.</summary>
public sealed class WeddingData
{
    /// <summary>Who plans weddings, and who sells rings.</summary>
    public const string WEDDING_NPC_MASTER = CfgNPC.WeddingPlanner, WEDDING_NPC_RING = CfgNPC.Rings;

    /// <summary>What has to be done next.</summary>
    public enum Step { None, Prepare, Ring, Propose, Theme, NPC, Ready, OnGoing }

    /// <summary>Who asks, and who is asked.</summary>
    public string lodger1 { get; private set; } = "";
    public string lodger2 { get; private set; } = "";
    /// <summary>Rows of the wedding table that have been bought; "" for none.</summary>
    public string ring { get; private set; } = "";
    public string theme { get; private set; } = "";
    public string npc { get; private set; } = "";
    public LodgerWedStatusEnum serverState { get; private set; }

    /// <summary>Whoever has his ring wants to ask: a wish among the others, and under way when the player has said yes to it.</summary>
    public WishTaskData Proposal { get; internal set; } = new();

    /// <summary>They have said yes, and the player was there.</summary>
    public bool IsCelebrated { get; internal set; }

    internal void Init(WED_ITEM_ALL_Data told)
    {
        (lodger1, lodger2, serverState) = (told.lid1, told.lid2, told.st);
        if (told.st != LodgerWedStatusEnum.WEDDING) IsCelebrated = false;
        (ring, theme, npc) = (Bought(CfgWedding.Ring), Bought(CfgWedding.Stage), Bought(CfgWedding.Master));
        if ((Proposal.lid, Proposal.tid) != (lodger1, lodger2)) Proposal = new() { lid = lodger1, tid = lodger2, wid = TreeWishes.Propose };

        string Bought(string kind) => told.item.GetValueOrDefault(kind) ?? "";
    }

    public bool IsCouple(AgentLodgerData lodger) => lodger.template == lodger1 || lodger.template == lodger2;

    public Step State => this switch
    {
        { serverState: LodgerWedStatusEnum.NONE } => Step.None,
        { serverState: LodgerWedStatusEnum.WEDDING } => Step.OnGoing,
        { lodger1: "" } => Step.None,
        _ when GameManager.storage._wedPrepare == "" => Step.Prepare,
        { ring: "" } => Step.Ring,
        _ when GameManager.storage._wedPropose == "" => Step.Propose,
        { theme: "" } => Step.Theme,
        { npc: "" } => Step.NPC,
        _ => Step.Ready,
    };
}

partial class GameData
{
    /// <summary>Null until there has been one.</summary>
    public WeddingData? _curWedding;

    /// <summary>All who have married in this house.</summary>
    public List<WED_COUPLE_Data> _weddings = [];

    WED_COUPLE_Data? LastWeddingOf(string lodger) => _weddings.FindLast(c => c.lid1 == lodger || c.lid2 == lodger);

    /// <summary>Null for who has married nobody that still lives here, or whose love has married again since.</summary>
    public AgentLodgerData? SpouseOf(string lodger) =>
        LastWeddingOf(lodger) is { } couple && (couple.lid1 == lodger ? couple.lid2 : couple.lid1) is var other && LastWeddingOf(other) == couple ? Apartment.LodgerGet(other) : null;
    public WeddingData.Step WeddingState => _curWedding?.State ?? WeddingData.Step.None;
}
