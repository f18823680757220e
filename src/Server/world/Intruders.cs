using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// Who comes uninvited: a thief borrows bananas, a boar sits on the furniture, a ghost frightens people at night.
/// They come and do harm only while the player is here to drive them away.
/// </summary>
[Tells(Deed.Intruders)]
public sealed class Intruders : Topic
{
    const string Thief = "1", Boar = "2", Ghost = "3";
    const long Second = 1000, Minute = 60 * Second;
    const long Peace = 8 * Minute, Stays = 5 * Minute, Bite = 2 * Second, Rests = 15 * Second, BetweenDeeds = 5 * Second;
    const int FirstLevel = 6, MostStolen = 100, MostFrights = 5, MostDrops = 10, DaysOfDebt = 3;
    const string SomewhereInTheHall = "101_12_60", Interest = "ML017";

    public sealed class Watch
    {
        public NpcData? who;
        /// <summary>When the next one comes, and until when this one does nothing; in real time.</summary>
        public long next, idle;
        /// <summary>What the boar sits on.</summary>
        public string area = "", pos = "";
        public int made, stolen, frights;
        /// <summary>When the guard may shoot again.</summary>
        public long shot;
        public List<NPCDropData> drops = [];
        /// <summary>Bananas that were not won back, and the day on which they lie before the door.</summary>
        public int owed;
        public long due;
        /// <summary>Who borrowed last.</summary>
        public string debtor = "";
    }

    Watch Mine => State<Watch>("intruders");
    /// <summary>When the house has last shown that it lives. It stands still while the player visits somebody, learns, plays or does not look.</summary>
    long lived = long.MinValue / 2;
    long passed;
    bool IsWatched => Now - lived < 2 * NPC_ACTION_BEGIN_Data.Every * Second;
    CfgNegativeNPC Row(NpcData who) => Server.Tables.GetCfgNegativeNPC(who.cid)!;

    protected internal override void Tick()
    {
        var my = Mine;
        if (my.owed > 0 && Get<GameClock>().Day >= my.due)
        {
            Get<Purse>().Add(Purse.Bananas, my.owed);
            Get<News>().Tell("NPC_LOAN", new NPC_LOAN_Data { cid = my.debtor, money = my.owed });
            my.owed = 0;
            Get<Mails>().BringOnce(Interest);
        }
        long since = passed == 0 ? 0 : Now - passed;
        passed = Now;
        if (my.who is not { } who) { Wait(my); return; }
        // Whoever has his hands full finds him there afterwards, with as much time left to catch him.
        if (Player.IsOnline && !IsWatched) who.cms += since;
        if (Now - who.cms >= Stays || Row(who).npcType == Ghost && !Get<GameClock>().IsNight) Leave(who);
        else if (Row(who).npcType == Boar && Now >= my.idle && IsWatched) Sit(who);
    }

    /// <summary>A small house interests nobody.</summary>
    internal bool Come => Get<Level>().Reached >= FirstLevel;

    void Wait(Watch my)
    {
        if (!Come || !IsWatched) return;
        // Who comes home has some peace first.
        if (my.next < Now - Stays) my.next = Now + Peace;
        // Nobody has to choose between his game and his house.
        if (Now < my.next || Server.Matches.Of(Player.Uid) != null) return;
        bool night = Get<GameClock>().IsNight;
        Let(Server.Random.Pick(Server.Tables._cfgNegativeNPCs.FindAll(n => n.npcType != Ghost || night)).npcId);
    }

    /// <summary>Lets one of a kind in; there is never more than one, so whoever is here goes.</summary>
    public void Let(string kind)
    {
        if (Mine.who is { } before) Leave(before);
        var (my, row) = (Mine, Server.Tables.GetCfgNegativeNPC(kind)!);
        my.who = new() { cid = row.npcId, cms = Now, gid = $"N{++my.made}", hp = row.hp };
        (my.idle, my.area, my.pos, my.stolen, my.frights) = (Now + Rests, "", "", 0, 0);
        Send("NPC_ADD", my.who);
    }

    /// <summary>The boar wears down what it sits on, then looks for something else.</summary>
    void Sit(NpcData boar)
    {
        var my = Mine;
        var seat = Get<Building>().All.FirstOrDefault(f => (f.Area, f.Pos) == (my.area, my.pos)).Facility;
        if (seat is { hp: > 0 } && !Get<Outings>().Covers(my.area, my.pos))
        {
            seat.hp--;
            my.idle = Now + Bite;
            Get<Building>().SendHealth(my.area, my.pos);
            return;
        }
        var soft = Get<Building>().All.Where(f => f.Facility.hp > 0 && Server.Tables.GetCfgFacilityBase(f.Facility.cid)?.tag >= 3 && !Get<Outings>().Covers(f.Area, f.Pos)).ToList();
        if (soft.Count == 0) { Leave(boar); return; }
        (my.area, my.pos, _) = Server.Random.Pick(soft);
        my.idle = Now + Rests;
        SendSeat(boar);
    }

    void SendSeat(NpcData boar) => Send("NPC_BOAR_ATTACK_FACILITY", new NPC_BOAR_ATTACK_FACILITY_Data { gid = boar.gid, facility = [Mine.area, Mine.pos] });

    /// <summary>The boar sits there, or is on its way.</summary>
    internal bool IsAttacked(string area, string pos) => Mine is { who: { } who } my && Row(who).npcType == Boar && (my.area, my.pos) == (area, pos);

    /// <summary>Goes as he came. What a thief has borrowed he brings back after some days.</summary>
    void Leave(NpcData who)
    {
        var my = Mine;
        my.next = Now + Server.Random.Next(8, 13) * Minute;
        my.who = null;
        if (my.stolen > 0)
        {
            // Another theft puts off nothing: all comes back on the day that was named first.
            if (my.owed == 0) my.due = Get<GameClock>().Day + DaysOfDebt;
            (my.debtor, my.owed) = (who.cid, my.owed + my.stolen);
            Get<News>().Tell("NPC_LOAN", new NPC_LOAN_Data { cid = who.cid, money = -my.stolen });
        }
        Send("NPC_DEL", new NPC_DEL_Data { gid = who.gid, hp = who.hp });
    }

    // ---- requests ---------------------------------------------------------------------------------

    /// <summary>He does what he came for.</summary>
    [Request("NPC_ACTION_BEGIN")]
    void Act(NPC_ACTION_BEGIN_Data d)
    {
        var my = Mine;
        lived = Now;
        if (my.who is not { } who || who.gid != d.gid || Now < my.idle) return;
        my.idle = Now + BetweenDeeds;
        if (Row(who).npcType == Ghost)
            foreach (var lodger in d.lodgers.Distinct().Take(MostFrights - my.frights))
            {
                Get<Lodgers>().Please(lodger, -1);
                my.frights++;
            }
        if (Row(who).npcType != Thief) return;
        int takes = Math.Min(Get<Purse>()[Purse.Bananas] / 100, MostStolen - my.stolen);
        Get<Purse>().Pay(Purse.Bananas, takes);
        my.stolen += takes;
    }

    [Request("NPC_CLICK")]
    void Tap(NPC_CLICK_Data d)
    {
        if (Mine.who is { } who) Hit(d.gid, Math.Clamp(d.num, 0, NPC_CLICK_Data.MostTaps) * Row(who).delHp, false, d.xyz);
    }

    /// <summary>The guard helps, but leaves the player something to do.</summary>
    [Request("NPC_CLERK_ATTACK")]
    void Shoot(NPC_CLERK_ATTACK_Data d)
    {
        int level = Get<Posts>()[WorkType.patrol];
        if (Now < Mine.shot || Server.Tables.GetCfgWork(WorkType.patrol, level) is not { } post) return;
        // His clock and that of the house need not agree to the second.
        Mine.shot = Now + (post.rate - 1) * Second;
        bool well = Server.Random.Happens(0.1);
        Hit(d.gid, 3 * (1 + level) * (well ? 2 : 1) * (100 + Get<Posts>().Gain(WorkType.patrol)) / 100, well, d.xyz);
    }

    /// <summary>Who has gone already is hit no more; the client may not know it yet.</summary>
    void Hit(string gid, int damage, bool well, string where)
    {
        var my = Mine;
        if (my.who is not { } who || who.gid != gid) return;
        who.hp = Math.Max(0, who.hp - damage);
        Send("NPC_HP", new NPC_HP_Data { gid = gid, hp = who.hp, cri = well ? 1 : 0 });
        if (who.hp > 0) return;
        Get<Purse>().Add(Purse.Bananas, my.stolen);
        Get<Tasks>().Count(Deed.Intruders, 1, who.cid);
        (my.who, my.next) = (null, Now + Server.Random.Next(8, 13) * Minute);
        Send("NPC_DEL", new NPC_DEL_Data { gid = gid });
        var drop = new NPCDropData { gid = "D" + gid, cid = who.cid, xyz = IsPlace(where) ? where : SomewhereInTheHall };
        if (my.drops.Count >= MostDrops) return;
        my.drops.Add(drop);
        Send("NPC_DROP_ADD", drop);
    }

    static bool IsPlace(string text) => text.Length <= 20 && text.Split('_') is { Length: 3 } parts && parts.All(p => int.TryParse(p, out _));

    [Request("NPC_DROP_PICK")]
    void PickUp(NpcGidData d)
    {
        var drop = Mine.drops.Find(n => n.gid == d.gid);
        Demand(drop != null, "nothing lies there");
        Mine.drops.Remove(drop);
        Send("NPC_DROP_DEL", d);
        var left = Get<Gifts>().Draw("RD92" + drop.cid[2..]);
        // A flower that he has left is picked up like any other.
        foreach (var petal in left.Where(g => g.item is Coins.SunPetals or Coins.MoonPetals)) Get<Tasks>().Count(Deed.Petals, petal.count, petal.item);
        Get<Gifts>().Give(left, RewardReason.NPC_DEFEAT);
    }

    [Login(LoginStage.Rest)]
    void SendAll()
    {
        Send("NPC_ALL", new NPC_ALL_Data { npcs = Mine.who is { } who ? [who] : [] });
        if (Mine is { who: { } boar, area: not "" }) SendSeat(boar);
        Send("NPC_DROP_LIST", new NPC_DROP_LIST_Data { drops = Mine.drops });
    }
}
