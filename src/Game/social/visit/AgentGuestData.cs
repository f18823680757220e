using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Another player who looks at this house: his traveller walks about in the hall for as long as he stays.</summary>
public sealed class AgentGuestData : AgentData
{
    readonly CfgVisitHost row;

    public AgentGuestData(GameData game, VisitUser who) : base(game)
    {
        var tables = ConfigManager.Instance;
        row = tables.GetCfgVisitHost(who.vt) ?? tables._cfgVisitHost[0];
        (template, Name) = (who.fid, UIFriendItem.NameOf(who));
        ComeIn();
        SetState(State.Guest);
        AddCustomBubble("我来参观啦!", 6, 4);
    }

    public override AgentType agentType => AgentType.Character;
    internal override Look? NewLook() => new TravellerLook(row);

    sealed class TravellerLook(CfgVisitHost row) : Look
    {
        public override string Figure => "traveller";
        public override float Stride => 1.2f;
        public override Vector2 Size => new(1.3f, 2.4f);

        public override string Animation(bool walks) => walks ? row.move : row.idle;
        public override string[] Skins(string animation) => [row.skin];
    }
}

[For(AgentData.State.Guest)]
public sealed class StateGuest : StateBase
{
    /// <summary>So many columns from the front desk he is seen in a narrow window, too.</summary>
    const int InSight = 16;

    protected override void EnterState()
    {
        for (int tries = 0; tries == 0 || tries < 8 && Math.Abs(agent._positionTo.Column - Desk) > InSight; tries++) Stroll(EnumArea.Hall);
        Duration = GameManager.random.Next(8, 20);
    }

    protected internal override void FinishState() => agent.SetState(AgentData.State.Guest);
}

public sealed class VISIT_INSIDE_Handler : NetworkHandler<VISIT_INSIDE_Data>
{
    /// <summary>Who goes in and out is announced once in so many milliseconds.</summary>
    const long Again = 10 * 60_000;

    static GameData Own => GameManager.selfGame;

    protected override void Handle(VISIT_INSIDE_Data d)
    {
        var here = Own._agents.OfType<AgentGuestData>().Where(a => a.state == AgentData.State.Guest).ToList();
        foreach (var gone in here.Where(a => !d.all.Exists(g => g.fid == a.template))) gone.SetState(AgentData.State.NPCEnd);
        foreach (var guest in d.all.Where(g => !here.Exists(a => a.template == g.fid)))
        {
            // He may turn round at the door.
            if (Own._agents.OfType<AgentGuestData>().FirstOrDefault(a => a.template == guest.fid) is { } leaving) leaving.SetState(AgentData.State.Guest);
            else _ = new AgentGuestData(Own, guest);
            SocialData.Update(Own._social._otherPool, guest);
            long last = Own._announced.GetValueOrDefault(guest.fid);
            if (Own._serverTimestamp - last < Again) continue;
            Own._announced[guest.fid] = Own._serverTimestamp;
            AudioManager.PlayCustomAudioEffect("baifang");
            FriendNews.Tell(guest, "正在参观你的公寓", Own._social.GetFriend(guest.fid) != null ? "打招呼" : "看看", () => Meet(guest.fid), () => IsHere(guest.fid));
        }
    }

    static bool IsHere(string fid) => Own._agents.OfType<AgentGuestData>().Any(a => a.template == fid && a.state == AgentData.State.Guest);

    static void Meet(string fid) { if (Own._social.GetFriend(fid) != null) UIChat.Show(fid); else UIUserInfo.Show(fid); }
}
