using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What a panel needs to know of anybody of the game: what he is called, his figure, and how it stands there.</summary>
public sealed record Portrait(string Name, string Figure, string[] Skins, string Idle = "daiji", string Desc = "")
{
    /// <summary>Lodgers have colours of their own for their name and for what it stands on; 0 for none.</summary>
    public uint NameColour { get; init; }
    public uint Plate { get; init; }

    const string Stands = "jichu/zhanzi", ClerkStands = "zhengchang/zhanzi", ChiefOfClerks = "NPCR056";

    static ConfigManager Tables => ConfigManager.Instance;

    /// <param name="id">Of a clerk his own id, that of the table, or a post; of all others that of the table. Null for nobody.</param>
    public static Portrait? Of(AgentType type, string id) => type switch
    {
        AgentType.Lodger when Tables.GetCfgLodger(id) is { } row => Of(row),
        AgentType.Clerk => OfClerk(id),
        AgentType.NPC when Tables.GetCfgNPC(id) is { CfgResource: { } look } row => new(row.Name, FileOf(look.skel), Worn(look.skin), look.idle, row.desc),
        AgentType.Enemy when Tables.GetCfgEnemy(id) is { } row => new(row.Name, row.rsrcData, [], row.idle, row.desc),
        AgentType.Ghost or AgentType.Boar or AgentType.Thief when Tables.GetCfgNegativeNPC(id) is { } row && Of(AgentType.NPC, row.npcRes) is { } look =>
            look with { Name = row.Name, Desc = row.desc },
        AgentType.Character when Tables.GetCfgVisitHost(id) is { } row => new(row.Name, FileOf(row.skel), Worn(row.skin), row.idle),
        AgentType.Fairy when Tables.GetCfgVisitFairy(id) is { } row => new(row.Name, FileOf(row.skel), Worn(row.skin), row.idle),
        AgentType.Zuzhang when Tables.GetCfgNPCResource(ChiefOfClerks) is { } look => new("族长", FileOf(look.skel), Worn(look.skin), look.idle),
        _ => null,
    };

    /// <summary>A lodger, as he is dressed when he lives here.</summary>
    public static Portrait Of(CfgLodger row, string animation = Stands, IReadOnlyDictionary<string, string>? clothes = null)
    {
        var living = GameManager.game.Apartment.LodgerGet(row.ID);
        return new(living?.Name is { Length: > 0 } name ? name : row.Name, "lodger", LodgerLook.SkinsOf(row, animation, clothes ?? living?.clothes), animation, row.SimpleDescription)
        {
            NameColour = row.dialogTxtColor,
            Plate = row.dialogBgColor,
        };
    }

    /// <summary>The lodger for whom a costume is made, in one of the moves that come with it.</summary>
    public static Portrait? Of(CfgLodgerDLC costume) => Tables.GetCfgLodger(costume.lodger) is { } row && Tables.GetCfgPropLodgerCloth(costume.cloth) is { } cloth
        ? Of(row, costume.effect.Count > 0 ? GameManager.random.Pick(costume.effect) : Stands, new Dictionary<string, string> { [cloth.slot] = cloth.Id }) : null;

    static Portrait? OfClerk(string id)
    {
        var own = GameManager.game.Apartment.ClerkGet(id);
        if (own?.ClerkConfig is { } kind) return new(own.Name is { Length: > 0 } name ? name : kind.Name, "clerk", ClerkLook.SkinsOf(own), ClerkLook.StandOf(own));
        if (Tables.GetCfgClerk(id) is { } row) return new(row.Name, "clerk", ["default", row.id], ClerkStands);
        return Enum.TryParse<WorkType>(id, out var work) && Tables.GetCfgWork(work, Math.Max(1, GameManager.game._work.GetWorkLevel(work))) is { } post
            ? new(post.Name, "clerk", ["default", Tables._cfgClerks[(int)work - 1].id, post.skin], ClerkStands) : null;
    }

    static string[] Worn(string skin) => skin == "" ? [] : [skin];
    static string FileOf(string path) => path[(path.LastIndexOf('/') + 1)..];
}

/// <summary>Anybody of the game in a panel, alive: <c>new UIAgentInfo().Show(AgentType.Lodger, "L004")</c>.</summary>
public sealed class UIAgentInfo : Element
{
    public UIAgentInfo() => Add(View.Fill());

    public FigureView View { get; } = new();
    /// <summary>Null while nobody is shown.</summary>
    public Portrait? Who { get; private set; }

    public UIAgentInfo Show(AgentType type, string id) => Show(Portrait.Of(type, id));

    public UIAgentInfo Show(Portrait? who)
    {
        Who = who;
        View.Active = who != null;
        if (who == null) return this;
        View.Show(who.Figure, who.Skins);
        View.Player?.Play(0, who.Idle);
        return this;
    }

    /// <summary>A lodger in clothes that he need not have.</summary>
    public UIAgentInfo ShowLodgerWithCloth(string id, IReadOnlyDictionary<string, string> clothes) =>
        Show(ConfigManager.Instance.GetCfgLodger(id) is { } row ? Portrait.Of(row, clothes: clothes) : null);

    public void PlaySkel(string animation, bool loop = true) => View.Player?.Play(0, animation, loop);

    /// <summary>One move; then he stands there as before.</summary>
    public void PlaySkelOnce(string animation, string then = "")
    {
        View.Player?.Play(0, animation, loop: false);
        if (then != "" || Who != null) View.Player?.Queue(0, then != "" ? then : Who!.Idle);
    }
}
