using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class ApartmentData
{
    /// <summary>Whoever is here uninvited.</summary>
    public IEnumerable<AgentMischiefData> _mischief => game._agents.OfType<AgentMischiefData>();
    public AgentMischiefData? GetMischief(string gid) => _mischief.FirstOrDefault(m => m.gid == gid);

    /// <summary>Whom a guard goes for: thieves first, then boars.</summary>
    public AgentMischiefData? PatrolTarget => _mischief.Where(m => m is { IsHere: true, Alive: true }).MaxBy(m => m.agentType);

    /// <summary>What beaten intruders have left behind.</summary>
    public readonly List<NPCDropData> _npcDrops = [];

    public AgentMischiefData? AddNegativeNPC(NpcData npc)
    {
        if (GetMischief(npc.gid) is { } known) { known.SetHp(npc.hp); return known; }
        // There is one of a kind at most, beside the one that plays in a lesson: the next one does not find the last one lying there.
        foreach (var old in _mischief.Where(m => m.template == npc.cid && m.gid != AgentMischiefData.Actor).ToList()) old.Destory();
        var comes = AgentMischiefData.Of(game, npc);
        EventController.Invoke(EnumEvent.OnMischiefChange);
        return comes;
    }
}

public sealed class NPC_ALL_Handler : HouseHandler<NPC_ALL_Data>
{
    /// <summary>They have been here for a while.</summary>
    protected override void Handle(NPC_ALL_Data d)
    {
        foreach (var npc in d.npcs) House.AddNegativeNPC(npc)?.Jump();
    }
}

public sealed class NPC_ADD_Handler : HouseHandler<NpcData>
{
    protected override void Handle(NpcData d)
    {
        if (House.AddNegativeNPC(d) is not { } comes || !GameManager.SelfSave || UIManager.InTutorial || House.IsWeddingTime) return;
        AudioManager.PlayAudioEffect(AudioNameEnum.Voice_Soul);
        UIManager.ShowHint($"{comes.Name}溜进来了，快去点他！", 3);
    }
}

public sealed class NPC_DEL_Handler : HouseHandler<NPC_DEL_Data>
{
    protected override void Handle(NPC_DEL_Data d)
    {
        if (House.GetMischief(d.gid) is not { over: false } who) return;
        if (d.hp < 1) { who.BeKilled(); return; }
        who.SetState(AgentData.State.MischiefOut);
        EventController.Invoke(EnumEvent.OnMischiefChange);
    }
}

public sealed class NPC_HP_Handler : HouseHandler<NPC_HP_Data>
{
    protected override void Handle(NPC_HP_Data d)
    {
        if (House.GetMischief(d.gid) is not { } who || who.SetHp(d.hp) is not (> 0 and var lost) || People.Find(who) is not { } figure) return;
        // Beside his bar.
        UIManager.ShowNumAni(figure, d.cri == 1 ? NumAniType.BigRed : NumAniType.Red, -lost, new(170, 30));
        // The player's own touch has shown at once.
        if (!who.IsHunted) figure.Flinch();
    }
}

public sealed class NPC_BOAR_ATTACK_FACILITY_Handler : HouseHandler<NPC_BOAR_ATTACK_FACILITY_Data>
{
    protected override void Handle(NPC_BOAR_ATTACK_FACILITY_Data d)
    {
        if (d.facility is [var area, var pos, ..] && House.GetMischief(d.gid) is AgentBoarData boar && House.GetFacilityData(area, pos) is { } facility) boar.SetTarget(facility);
    }
}

public sealed class NPC_LOAN_Handler : HouseHandler<NPC_LOAN_Data>
{
    protected override void Handle(NPC_LOAN_Data d)
    {
        // Who was away hears of it when he is in.
        if (!GameManager.network.LoginDone) { GameManager.selfGame._loans.Add(d); return; }
        string who = ConfigManager.Instance.GetCfgNegativeNPC(d.cid)?.Key("name") ?? "", much = Numbers.Of(Math.Abs(d.money));
        var (news, more) = d.money < 0 ? ($"{{0}}借走了{much}根香蕉", "说三天后还") : ($"{{0}}还了{much}根香蕉", "一根也没少");
        var notice = new StorageData.NoticeData { simple = news, name = who, notice = more, thing = Coins.Bananas };
        UIManager.ShowHint($"{notice.Title}，{more}", 3);
        // Nobody may be looking just now.
        GameManager.storage.AddNotice(notice);
    }
}

public sealed class NPC_DROP_LIST_Handler : HouseHandler<NPC_DROP_LIST_Data>
{
    protected override void Handle(NPC_DROP_LIST_Data d)
    {
        House._npcDrops.Clear();
        House._npcDrops.AddRange(d.drops);
    }
}

public sealed class NPC_DROP_ADD_Handler : HouseHandler<NPCDropData>
{
    protected override void Handle(NPCDropData d) => House._npcDrops.Add(d);
}

public sealed class NPC_DROP_DEL_Handler : HouseHandler<NpcGidData>
{
    protected override void Handle(NpcGidData d) => House._npcDrops.RemoveAll(drop => drop.gid == d.gid);
}

partial class NetworkManager
{
    /// <param name="taps">Touches since the last time; the place is that of the first.</param>
    public void NpcClick(string npc, int taps, string place) => Request("NPC_CLICK", new NPC_CLICK_Data { gid = npc, num = taps, xyz = place }, showWaiting: false);
    public void NpcClerkAttack(string npc, string place) => Request("NPC_CLERK_ATTACK", new NPC_CLERK_ATTACK_Data { gid = npc, xyz = place }, showWaiting: false);

    /// <summary>An intruder does what he came for, to those people or to nobody in particular; but not while a lesson or a game keeps the player from him.</summary>
    /// <returns>False when nothing comes of it.</returns>
    public bool NpcActionBegin(string npc, IEnumerable<string> lodgers, IEnumerable<string> clerks, Action? ended = null)
    {
        if (UIManager.InTutorial || GameManager.Instance.smallGaming) return false;
        Request("NPC_ACTION_BEGIN", new NPC_ACTION_BEGIN_Data { gid = npc, lodgers = [.. lodgers], clerks = [.. clerks] }, ended: ended, showWaiting: false);
        return true;
    }

    public void NpcDropPick(string drop, Action? ended = null) => Request("NPC_DROP_PICK", new NpcGidData { gid = drop }, ended: ended);
}
