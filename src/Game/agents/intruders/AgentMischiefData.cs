using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Somebody who comes uninvited. The server says when he comes, what he bears and when he is beaten; here he walks about,
/// and the player's touches count at once and are told once in a second.
/// </summary>
public abstract class AgentMischiefData : AgentData
{
    readonly CfgNegativeNPC cfg;
    /// <summary>What he bore when the server last spoke of it.</summary>
    int told;
    /// <summary>Touches that it has not been told of, and those that it has not answered.</summary>
    int taps, sent;
    string tappedAt = "";
    (string Name, double Until) act;

    public readonly string gid;

    /// <summary>Only plays the intruder in a lesson: three touches are enough for it, and the server knows nothing of it.</summary>
    internal const string Actor = "tutorial";
    internal const int ActorBears = 3;

    protected AgentMischiefData(GameData game, CfgNegativeNPC cfg, NpcData npc) : base(game)
    {
        (this.cfg, template, gid, told) = (cfg, cfg.npcId, npc.gid, npc.hp);
        Figure = ConfigManager.Instance.GetCfgNPC(cfg.npcRes)!.CfgResource!;
        ComeIn();
    }

    public override string Name => cfg.Name;

    /// <summary>Null for a kind that this version does not know.</summary>
    public static AgentMischiefData? Of(GameData game, NpcData npc)
    {
        var row = ConfigManager.Instance.GetCfgNegativeNPC(npc.cid);
        return row?.npcType switch
        {
            "1" => new AgentThiefData(game, row, npc),
            "2" => new AgentBoarData(game, row, npc),
            "3" => new AgentGhostData(game, row, npc),
            _ => null,
        };
    }

    public override string UniqueID => gid;
    public CfgNPCResource Figure { get; }
    protected float Reach => cfg.typeArg.FirstOrDefault();
    /// <summary>Seconds between the deeds of a thief, and of each.</summary>
    protected int Gap => cfg.actionGap;
    internal int DeedTakes => cfg.waitGap;

    // ---- what he bears ----------------------------------------------------------------------------

    internal int Bar => gid == Actor ? told : cfg.hp / Math.Max(1, cfg.hpNum);

    /// <summary>All that he still bears, less the touches of which the server does not know yet.</summary>
    public int Total => Math.Max(0, told - (taps + sent) * cfg.delHp);
    /// <summary>Left in the bar that is shown; the others lie behind it.</summary>
    public int Hp => Total == 0 ? 0 : (Total - 1) % Bar + 1;
    public int hpBars => Math.Max(0, Total - 1) / Bar;
    public double HpPercent => (double)Hp / Bar;

    public bool Alive => Total > 0;
    /// <summary>Beaten: he is only seen going.</summary>
    public bool over { get; private set; }
    /// <summary>Still about, and not on his way out.</summary>
    public bool IsHere => !dead && !over && state != State.MischiefOut;
    /// <summary>For a while after each hit his strength shows.</summary>
    public bool IsHit => App.Current.Clock.Now < hitUntil;
    /// <summary>The player himself is after him, and not only the patrol.</summary>
    public bool IsHunted => App.Current.Clock.Now < huntedUntil;
    const float HitShows = 5;
    double hitUntil, huntedUntil;
    void ShowHit() => hitUntil = App.Current.Clock.Now + HitShows;
    /// <summary>The player has turned to something else.</summary>
    internal void LetBe() => huntedUntil = 0;

    public override HintType IsHint => IsHit && IsHere ? HintType.NPCHPBar : HintType.None;

    /// <summary>The player touches him. False when that does nothing.</summary>
    public bool BeTouched()
    {
        if (!IsHere || !Alive || taps >= NPC_CLICK_Data.MostTaps) return false;
        if (!IsOwn)
        {
            UIAgentBubblePool.ShowBubble(this, Mocks, 2);
            return false;
        }
        int bars = hpBars;
        if (taps++ == 0) tappedAt = Place;
        ShowHit();
        huntedUntil = hitUntil;
        EventController.Invoke(EnumEvent.OnMischiefDamage);
        OnHit(lostBar: Alive && hpBars < bars);
        return true;
    }

    protected virtual void OnHit(bool lostBar) { }
    /// <summary>What the player is told of it.</summary>
    internal abstract string Harm { get; }
    /// <summary>What he calls to a guest, who can't harm him.</summary>
    protected abstract string Mocks { get; }

    /// <summary>The server has counted. Returns how much he has lost since it last did.</summary>
    public int SetHp(int hp)
    {
        int lost = told - hp, bars = hpBars;
        (told, sent) = (hp, 0);
        if (lost > 0) ShowHit();
        if (Alive && hpBars < bars) OnHit(lostBar: true);
        return lost;
    }

    /// <summary>Where he is, as messages have it: "area_row_column".</summary>
    public string Place => $"{(int)_areaCurrent}_{_positionCurrent.Row}_{_positionCurrent.Column}";

    public override void Proceed(TimeData passed)
    {
        base.Proceed(passed);
        if (taps == 0 || over || gid == Actor) return;
        int count = taps;
        (taps, sent) = (0, sent + count);
        GameManager.network.NpcClick(gid, count, tappedAt);
    }

    // ---- coming and going -------------------------------------------------------------------------

    public void BeKilled()
    {
        (over, told) = (true, 0);
        Fall();
        EventController.Invoke(EnumEvent.OnMischiefChange);
    }

    /// <summary>How he takes it.</summary>
    protected abstract void Fall();

    /// <summary>What he is after the server has told.</summary>
    protected override void TakeUp(AgentData was)
    {
        var before = (AgentMischiefData)was;
        (taps, tappedAt, hitUntil, huntedUntil) = (before.taps, before.tappedAt, before.hitUntil, before.huntedUntil);
        SetState(state);
    }

    /// <summary>He has been beaten or sent away while the line was broken: the player still sees him go.</summary>
    internal static void SeeOff(GameData game, AgentMischiefData was, GameData before)
    {
        if (was.gid == Actor || Of(game, new() { cid = was.template, gid = was.gid, hp = was.told }) is not { } leaves) return;
        leaves.StandWhere(was);
        // Only who is beaten leaves something behind.
        if (was.over || game.Apartment._npcDrops.Exists(drop => !before.Apartment._npcDrops.Exists(known => known.gid == drop.gid))) leaves.BeKilled();
        else leaves.SetState(State.MischiefOut);
    }

    protected override void OnAreaChange() => EventController.Invoke(EnumEvent.OnMischiefChange);

    public override void Destory()
    {
        base.Destory();
        EventController.Invoke(EnumEvent.OnMischiefChange);
    }

    // ---- look -------------------------------------------------------------------------------------

    internal override Look NewLook() => new IntruderLook(this);

    protected internal string Walks = "", Stands = "";

    /// <summary>Does something once, whatever he is about.</summary>
    protected internal void Act(string animation, float seconds) => act = (animation, App.Current.Clock.Now + seconds);
    internal string? Acts => App.Current.Clock.Now < act.Until ? act.Name : null;
}

sealed class IntruderLook(AgentMischiefData who) : Look
{
    public override string Figure => who.Figure.skel[(who.Figure.skel.LastIndexOf('/') + 1)..];
    public override float Stride => 1.6f;
    public override System.Numerics.Vector2 Size => new(2.4f, 2.7f);
    /// <summary>Who runs about is easily missed. A boar sits still, beside what it breaks.</summary>
    bool IsQuick => who is { IsHere: true } and not AgentBoarData;
    /// <summary>A quick one is touched whatever he hides behind. Beaten, nobody is in the way.</summary>
    public override float TouchDepth => IsQuick ? -100 : who.IsHere ? -15 : 30;
    public override float Around => !IsQuick ? 0 : who.IsHunted ? 1.3f : 0.7f;
    public override bool Shines => who is AgentGhostData;

    public override string Animation(bool walks) => who.Acts ?? (walks ? who.Walks : who.Stands);
    public override string[] Skins(string animation) => who.Figure.skin == "" ? [] : [who.Figure.skin];
    public override bool IsOnce(string animation) => animation == who.Acts || animation == "yezhu-siwang";
}

public abstract class IntruderState : StateBase
{
    /// <summary>Anywhere the main panel leads to: the player shall find him.</summary>
    protected void Wander() => Stroll(StaticData.GetRandomArea(false) is not EnumArea.Roof and var any ? any : EnumArea.Hall);
}

/// <summary>Sent away, or tired of it, he leaves by the door.</summary>
[For(AgentData.State.MischiefOut)]
public sealed class StateMischiefOut : StateBase
{
    protected override void EnterState()
    {
        GoNear(EnumArea.Outside, default);
        TilesPerStep = 2;
        Duration = 1;
    }

    protected internal override void FinishState() => agent.Destory();
}
