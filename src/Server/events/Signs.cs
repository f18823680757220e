/*
 * Keeps the calendars of daily gifts. The first days and the festivals share SignData, in which a
 * day is marked 1 when its gift waits and 2 when it is taken; the monthly calendar only counts
 * gifts. Tick compares stored day numbers with today, so each calendar moves at most once a day,
 * and Reach moves it. The monthly calendar opens only when the first one has been passed.
 * ThisMonth must run before Present is used, as it clears the counts of an old month.
 */
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// A gift for each day on which the player comes by: in his first days, at festivals, and later every month.
/// Who stays away for a while misses none, but at the lovers' festival, where days can be made up for.
/// </summary>
public sealed class Signs : Topic
{
    const string Diamonds = Coins.Diamonds, MonthOpen = "M0023";
    const int MakeUps = 3, MakeUpPrice = 20;
    static readonly string[] festivals = [CfgOperateActivity.Winter, CfgOperateActivity.Stars, CfgOperateActivity.Moon];

    sealed class Seen { public long day; }
    sealed class Festival
    {
        public SignData sign = new();
        /// <summary>
        /// The day of the last visit during the festival; 0 means that there was none yet.
        /// </summary>
        public long seen;
    }
    sealed class Month
    {
        /// <summary>
        /// The month's running number, the gifts given in it, and how many of these were made up
        /// for by advert.
        /// </summary>
        public int number, taken, added;
        public long last;
    }

    SignData Rookie => State<SignData>("sign");
    Seen Last => State<Seen>("signday");
    Month Present => State<Month>("signmonth");
    Festival Of(string festival) => During<Festival>(festival, "sign-" + festival);

    long Today => Get<Cycles>().Date;
    DateTime Date => DateTime.UnixEpoch.AddDays(Today);
    List<CfgSign> Rows(string calendar) => Server.Tables.GetCfgSigns(calendar);

    protected internal override void Tick()
    {
        // The computer's clock may have been ahead, here and below.
        Last.day = Math.Min(Last.day, Today);
        // A stored day that lay ahead has just become today, so it counts as seen, and the
        // calendar goes on tomorrow.
        if (Last.day != Today)
        {
            Last.day = Today;
            if (Reach(Rookie, SignData.Rookie, 1)) Tell(Rookie);
            // This comes after Reach, which may have just moved the first calendar past its end.
            // With seven rows the month opens on the eighth day of visits.
            if (IsMonthOpen) Get<Switches>().Unlock((Opens.Feature, MonthOpen));
            TellMonth();
        }
        foreach (var festival in festivals)
        {
            if (Get<Cycles>().EndOf(festival) == 0) continue;
            var mine = Of(festival);
            mine.seen = Math.Min(mine.seen, Today);
            if (mine.seen == Today) continue;
            if (mine.seen == 0) mine.sign.add = festival == CfgOperateActivity.Stars ? MakeUps : 0;
            // While make-ups are left, the calendar follows the real days: seen on day 100 and
            // again on 103, it moves by 3, and the two days between stay without a mark. Otherwise
            // it moves by one for each visit, however long the pause.
            Reach(mine.sign, festival, mine.seen > 0 && mine.sign.add > 0 ? (int)(Today - mine.seen) : 1);
            mine.seen = Today;
            Tell(mine.sign);
        }
    }

    /// <summary>The calendar goes on by so many days, and the gift of the last one waits.</summary>
    bool Reach(SignData sign, string calendar, int days)
    {
        int last = Rows(calendar).Count;
        sign.aid = calendar;
        if (sign.day > last) return false;
        // One past the last row means finished. From day 6 of 7, three days lead to 8, not 9, and
        // no gift is marked; from then on Reach returns false.
        sign.day = Math.Min(sign.day + days, last + 1);
        if (sign.day <= last) sign.all[$"{sign.day}"] = 1;
        return true;
    }

    void Tell(SignData sign) => Send("SIGN_TOTAL_DAYS", sign);

    [Login(LoginStage.Rest)]
    void TellAll()
    {
        // Set here too, so that the message names its calendar even if Reach has not run yet.
        Rookie.aid = SignData.Rookie;
        Tell(Rookie);
        foreach (var festival in festivals.Where(f => Get<Cycles>().EndOf(f) > 0)) Tell(Of(festival).sign);
        TellMonth();
    }

    SignData Find(string calendar)
    {
        Demand(calendar == SignData.Rookie || festivals.Contains(calendar) && Get<Cycles>().EndOf(calendar) > 0, $"{calendar} has no calendar now");
        return calendar == SignData.Rookie ? Rookie : Of(calendar).sign;
    }

    [Request("SIGN_TOTAL_GET_DATA")]
    void Ask(SIGN_TOTAL_GET_DATA_Data d) => Tell(Find(d.aid));

    [Request("SIGN_TOTAL_GET_REWARD")]
    void Take(SIGN_TOTAL_GET_REWARD_Data d)
    {
        var (sign, row) = (Find(d.aid), Rows(d.aid).Find(r => r.day == d.day));
        Demand(row != null && (sign.IsWaiting(d.day) || sign.IsMissed(d.day) && sign.add > 0), $"no gift waits for day {d.day}");
        // A missed day costs diamonds and one make-up. This is asked before the day is marked as
        // taken.
        if (sign.IsMissed(d.day))
        {
            Get<Purse>().Pay(Diamonds, MakeUpPrice);
            sign.add--;
        }
        sign.all[$"{d.day}"] = 2;
        Get<Gifts>().Give(row.reward, RewardReason.SIGN_TOTAL);
        Tell(sign);
    }

    // ---- every month ------------------------------------------------------------------------------

    int MostAdded => Server.Tables._cfgConstant.signMonthAddCount;
    bool IsMonthOpen => Rookie.day > Rows(SignData.Rookie).Count;

    /// <summary>A new month begins with empty pages.</summary>
    Month ThisMonth()
    {
        // December and the following January differ by one, and the same month of another year has
        // another number.
        int number = Date.Year * 12 + Date.Month;
        if (Present.number != number) (Present.number, Present.taken, Present.added) = (number, 0, 0);
        Present.last = Math.Min(Present.last, Today);
        return Present;
    }

    [Request("SIGN_MONTH_GET_DATA")]
    void TellMonth()
    {
        var month = ThisMonth();
        Send("SIGN_MONTH_DAYS", new MonthSignData { today = IsMonthOpen ? 1 : 0, day = month.taken, sign = month.last == Today || !IsMonthOpen ? 1 : 0, add = MostAdded - month.added });
    }

    [Request("SIGN_MONTH_GET_REWARD")]
    void TakeMonth()
    {
        // ThisMonth also turns the page here, so Present is up to date for the lines below.
        Demand(IsMonthOpen && ThisMonth().last != Today, "today's gift was taken");
        Present.last = Today;
        GiveMonth();
    }

    /// <summary>An advert brings back a day on which nobody came by.</summary>
    [Advert(CfgAd.MissedDay)]
    void MakeUpMonth(ADVERT_REWARD_Data d, CfgAd ad)
    {
        // Today's own gift must come first, and gifts never outnumber the days gone by: on the
        // 10th with 6 taken, at most 4 can be made up for, fewer if the limit is lower.
        Demand(IsMonthOpen && ThisMonth() is var month && month.last == Today && month.taken < Date.Day && month.added < MostAdded, "no day to make up for");
        Present.added++;
        GiveMonth();
    }

    void GiveMonth()
    {
        // The gift follows the count and not the date, so whoever begins late in the month still
        // starts with the first one.
        var row = Rows(SignData.Month).Find(r => r.day == Present.taken + 1);
        Demand(row != null, "the month has no more gifts");
        Present.taken++;
        Get<Gifts>().Give(row.reward, RewardReason.SIGN_TOTAL);
        TellMonth();
    }
}
