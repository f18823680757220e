using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The fluff of one kind of clerk in the player's bag. Enough of it can be rolled into a new clerk.</summary>
public sealed record Fluff(CfgClerk Clerk, int Count)
{
    static ConfigManager Tables => ConfigManager.Instance;

    public string Id => Clerk.needItem;
    /// <summary>Of a rare kind there is only one; his fluff then serves his stars.</summary>
    public bool IsOwned => Clerk.IsRare && GameManager.game.Apartment.ClerkOfKind(Clerk.id) != null;
    public bool IsReady => Count >= Clerk.needNum && !IsOwned;

    public static Fluff? Of(string id) => Tables.GetCfgClerkByFrag(id) is { } clerk ? new(clerk, GameManager.game._bag.GetPropAmount(id)) : null;

    /// <summary>What can be rolled now comes first.</summary>
    public static List<Fluff> All =>
        [.. GameManager.game._bag.GetTypeProps(PropType.Fragment).Select(p => Of(p.itemType)).OfType<Fluff>()
            .OrderByDescending(f => f.IsReady).ThenByDescending(f => f.Id, StringComparer.Ordinal)];

    /// <summary>Somebody new would find a bed.</summary>
    public static bool HasBed => GameManager.game.Apartment._clerks.Count < GameManager.game.ClerkCap;
    public bool Calls => IsReady && HasBed;
    public static bool AnyReady => HasBed && All.Exists(f => f.IsReady);

    /// <summary>Asks before it rolls, or says why it can't.</summary>
    public void Roll()
    {
        if (IsOwned) UIManager.ShowHint($"已经拥有{Clerk.Name}了");
        else if (!IsReady) UIManager.ShowHint($"还差{Clerk.needNum - Count}团绒毛");
        else UIClerkComposeConfirm.Show(Id);
    }
}
