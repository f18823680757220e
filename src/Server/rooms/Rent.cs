using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// The rent: minute by minute it falls into the piggy bank, a whole payment of each room in a day of the game, also while the player is away.
/// The bank holds the rent of some hours.
/// </summary>
[Tells(Deed.Rents, Deed.Tips)]
public sealed class Rent : Topic
{
    const long Minute = 60_000, Hour = 60 * Minute, Worth = 10 * Minute;
    int MostTips => Math.Max(999, 100 * Get<Level>().Reached);
    int TipEach => 2 + Get<Level>().Reached / 5;

    public sealed class Bank
    {
        /// <summary>Up to when has been paid, on the clock of the game; -1 before the first time.</summary>
        public long until = -1;
        /// <summary>Bananas times the milliseconds of a payment, so that no part of one is lost.</summary>
        public long grains;
        /// <summary>What lodgers have left at the front desk, and the round up to which they did.</summary>
        public int tips;
        public long tipped;
    }

    Bank Mine => State<Bank>("rent");
    CfgConstant Constant => Server.Tables._cfgConstant;
    long Payment => Constant.roomRentCircleMinutes * Minute;
    long TipRound => Constant.roomBonusCircleMinutes * Minute;

    /// <summary>What one lodger leaves at the front desk in a day.</summary>
    internal int TipsADay => (int)(TipEach * StaticData.ONE_DAY_SECONDS * 1000L / TipRound);

    public int Waiting => (int)(Mine.grains / Payment);

    /// <summary>What came in while the player was away, and for how long he was.</summary>
    int away;
    long absent;
    bool arrived;

    /// <summary>What a room brings with each payment: for itself, for its furniture, and for how well its lodger knows the house.</summary>
    int UnitOf(RoomData room) =>
        (Server.Tables.GetCfgRoomLevel(room.lv)?.baseRent ?? 0)
        + room.furs.Values.Sum(piece => Server.Tables.GetCfgPropRoomFURN(piece)?.rentAdd ?? 0)
        + (Get<Lodgers>().Find(room.lid) is { } lodger ? Server.Tables.GetCfgLodgerFamiliar(lodger.fam)?.rent ?? 0 : 0);

    protected internal override void Tick()
    {
        long now = Get<GameClock>().GameMs, before = Mine.until;
        if (before < 0) Begin(now);
        else if (now - before >= Minute) Pay(before, now / Minute * Minute);
        arrived = true;
    }

    /// <summary>The first tip lies there at once, so that the first task can be done.</summary>
    void Begin(long now)
    {
        (Mine.until, Mine.tipped, Mine.tips) = (now, now / TipRound, TipEach * Get<Lodgers>().Count);
        SendTips();
    }

    void Pay(long from, long to)
    {
        var bank = Mine;
        int waited = Waiting;
        long unit = Get<Rooms>().Each.Sum(UnitOf), most = (long)(unit * Get<Level>().Row.rentTime * Hour);
        bank.grains = Math.Max(bank.grains, Math.Min(bank.grains + unit * (to - from), most));
        bank.until = to;
        if (!arrived) (away, absent) = (Waiting - waited, to - from);
        if (Waiting != waited) SendRent();

        long round = to / TipRound;
        if (round == bank.tipped) return;
        bank.tips = (int)Math.Min(MostTips, bank.tips + (round - bank.tipped) * TipEach * Get<Lodgers>().Count);
        bank.tipped = round;
        SendTips();
    }

    [Request("ROOM_GET_RENT")]
    void Collect()
    {
        if (Waiting > 0) Get<Tasks>().Count(Deed.Rents);
        Get<Purse>().Add(Purse.Bananas, Waiting);
        Mine.grains %= Payment;
        SendRent();
    }

    [Request("ROOM_GET_BONUS")]
    void CollectTips()
    {
        if (Mine.tips > 0) Get<Tasks>().Count(Deed.Tips);
        Get<Purse>().Add(Purse.Bananas, Mine.tips);
        Mine.tips = 0;
        SendTips();
    }

    [Login(LoginStage.Rooms)]
    void SendRent() => Send("ROOM_RENT", new SEND_ROOM_RENT_Data { rent = Waiting });
    [Login(LoginStage.Rooms)]
    void SendTips() => Send("ROOM_BONUS", new ROOM_BONUS_Data { bonus = Mine.tips });

    /// <summary>Tells somebody who comes back after a while what the house has earned without him.</summary>
    [Login(LoginStage.Rest)]
    void SendAway()
    {
        int earned = away + Get<Income>().Away;
        if (absent >= Worth && earned > 0) Get<News>().Tell("REWARD_INFO", new REWARD_INFO_Data { reward = new PendingRewardData { T1 = { [Purse.Bananas] = earned } }, src = RewardReason.OFFLINE });
        absent = 0;
    }
}
