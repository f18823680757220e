using Lamplight.Rules;

namespace Lamplight.Server;

// Who has been listened to asks for a favour. It stands in the player's book until it is done, or too late.
partial class Wishes
{
    /// <summary>Whoever comes by every day is never too late.</summary>
    const long Waits = 26 * 60 * 60_000;
    const int Remembered = 20;

    List<MissionData> Accepted => Mine.accepted;

    CfgMission Row(MissionData wish) => Server.Tables.GetCfgMission(wish.mid)!;

    /// <summary>Each lodger asks for one thing at a time, and no two for the same.</summary>
    void AskFavour(MissionOccuredData from)
    {
        if (Accepted.Exists(w => w.id1 == from.id1 && w.st != MissionData.Expired)) return;
        var fitting = Server.Tables._cfgMission.FindAll(m => !Accepted.Exists(w => w.mid == m.Id) && CanDo(m, from.id1));
        if (fitting.Count == 0) return;
        // First what nobody has asked for lately, then what he loves and could have at once.
        if (fitting.FindAll(m => !Mine.lately.Contains(m.Id)) is { Count: > 0 } fresh) fitting = fresh;
        if (fitting.FindAll(m => DeedOf(m) == Deed.Gifts && Get<Bag>()[m.imgParam] >= m.statValue) is { Count: > 0 } own) fitting = own;
        var row = Server.Random.Pick(fitting);
        Mine.lately.Add(row.Id);
        if (Mine.lately.Count > Remembered) Mine.lately.RemoveAt(0);
        var wish = new MissionData { key = from.key, mid = row.Id, id1 = from.id1, st = MissionData.Active, stats = { [row.statFull] = 0 }, ems = Now + Waits };
        Accepted.Add(wish);
        if (Server.Tables.GetCfgLodgerPurpose(from.aid)?.buffKey is { } mood && IsIn(from.id1, mood)) Mine.moods[wish.key] = mood;
        Send("MISSION_ACCEPTED_ADD", wish);
    }

    bool IsIn(string lodger, string mood) => Get<Lodgers>().Find(lodger)?.sts.ContainsKey(mood) == true;

    Deed DeedOf(CfgMission row) => row.Counted.Deed;

    /// <summary>Nobody asks for what no topic counts, or for what the player can't have today.</summary>
    bool CanDo(CfgMission row, string lodger) => Topics.Deeds.Contains(DeedOf(row)) && row.reqUnlock.TrueForAll(Get<Switches>().IsOpen) && DeedOf(row) switch
    {
        Deed.Gifts => Likes(lodger, row.imgParam) && CanHave([new(row.imgParam, row.statValue)]),
        Deed.Stocks => CanHave([new(row.imgParam, row.statValue)]),
        Deed.Harvest => Get<Garden>().Grows(row.imgParam),
        Deed.MadeFacilities or Deed.MadeFurniture or Deed.MadeClothes => Get<Recipes>().Knows(row.imgParam),
        Deed.Games => row.Counted.Only is var game && (game == "" || Get<Fair>().IsReady(game)),
        // He has a shop to mind, but looks in again when somebody asks for him.
        Deed.Guests => Get<Lessons>().Received(row.Counted.Only) > 0,
        Deed.Cures => Get<Lodgers>().IsAnybodyIll,
        Deed.Talks => Get<Lodgers>().Count >= row.statValue,
        Deed.Intruders => Get<Intruders>().Come,
        Deed.Repairs => Get<Building>().Damaged > 0,
        _ => true,
    };

    /// <summary>Nobody wishes for what the player can't get: all is there, or can be bought, grown, cooked or made.</summary>
    internal bool CanHave(IEnumerable<KeyValuePair<string, int>> things) => things.All(t => Get<Bag>()[t.Key] >= t.Value || CanGet(t.Key));
    bool CanGet(string thing) => Get<Kitchen>().Cooks(thing) || Get<Garden>().Grows(thing) || Get<Recipes>().Knows(thing) || Get<Shop>().Sells(thing);

    /// <summary>Other gifts he would not take.</summary>
    bool Likes(string lodger, string gift) => Server.Tables.GetCfgLodger(lodger) is { } who && (who.exNormalItems.Contains(gift) || who.exSpecialItems.Contains(gift));

    protected internal override void Did(Deed deed, int times, IReadOnlyCollection<string> about)
    {
        foreach (var wish in Accepted.Where(w => w.st == MissionData.Active))
        {
            var row = Row(wish);
            var (what, only) = row.Counted;
            if (what != deed || only != "" && !about.Contains(only)) continue;
            // Nobody is glad of a present for somebody else.
            if (deed == Deed.Gifts && !about.Contains(wish.id1)) continue;
            int value = wish.stats[row.statFull] = Math.Min(row.statValue, wish.StatsValue + times);
            if (value == row.statValue) (wish.st, wish.ems) = (MissionData.Done, 0);
            Send("MISSION_ACCEPTED_ADD", wish);
        }
    }

    /// <summary>The guest whom a lodger has asked about was received at the front desk.</summary>
    [Request("LODGER_WISH_CHECK")]
    void Receive(LODGER_WISH_CHECK_Data d)
    {
        var wish = Accepted.Find(w => w.id1 == d.lodgerId && w.mid == d.wid && w.st == MissionData.Active);
        Demand(wish != null && DeedOf(Row(wish)) == Deed.Guests, "nobody has asked about a guest");
        Get<Tasks>().Count(Deed.Guests, 1, Row(wish).Counted.Only);
    }

    void Expire()
    {
        Forget(Accepted.FindAll(w => w.st != MissionData.Done && HasLeft(w.id1)));
        // What the player has begun is not taken from him.
        Forget(Accepted.FindAll(w => w.st == MissionData.Active && w.StatsValue == 0 && Mine.moods.TryGetValue(w.key, out var mood) && !IsIn(w.id1, mood)), lapsed: true);
        foreach (var wish in Accepted.Where(w => w.st == MissionData.Active && w.ems <= Now))
        {
            (wish.st, wish.ems) = (MissionData.Expired, 0);
            Send("MISSION_ACCEPTED_ADD", wish);
        }
    }

    [Request("MISSION_GET_REWARD")]
    void Reward(MissionKeysData d)
    {
        var done = Named(d);
        Demand(done.TrueForAll(w => w.st == MissionData.Done), "not done yet");
        Forget(done);
        Get<Gifts>().Give([.. done.Select(Row).SelectMany(r => Gifts.Money(r.MoneyAt(Get<Level>().Reached)).Concat(Get<Gifts>().Draw(r.rewardId)))], RewardReason.MISSION_REWARD);
    }

    [Request("MISSION_DEL_MULTI")]
    void GiveUp(MissionKeysData d)
    {
        // What he has come to wish for no more is given up already.
        var left = Accepted.FindAll(w => d.key.Contains(w.key));
        Demand(left.TrueForAll(w => w.st != MissionData.Done), "its reward waits");
        Forget(left);
    }

    List<MissionData> Named(MissionKeysData d)
    {
        var named = Accepted.FindAll(w => d.key.Contains(w.key));
        Demand(named.Count > 0 && named.Count == d.key.Distinct().Count(), "there is no such wish");
        return named;
    }

    /// <param name="lapsed">He has come to wish for nothing, and the player is told why.</param>
    void Forget(List<MissionData> wishes, bool lapsed = false)
    {
        foreach (var wish in wishes)
        {
            Accepted.Remove(wish);
            Mine.moods.Remove(wish.key);
            Send("MISSION_ACCEPTED_DEL", new MISSION_ACCEPTED_DEL_Data { key = wish.key, ret = lapsed ? 0 : 1 });
        }
    }
}
