using System.Globalization;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class TimeTests : ServerTest
{
    [Fact]
    public void The_clock_of_the_house_stands_until_the_lessons_set_it_going()
    {
        var client = new RawClient(Core).Login();
        long Clock() { client.Ask("GET_GAME_TIME"); return (long)client.Last("TIME_GAME_MS")!["gameMs"]!; }
        Core.Tick(Noon + 60_000);
        Assert.Equal(300_000, Clock());
        client.Ask("TUTO_SET_DATA", "\"data\":\"11111\",\"cver\":\"1.0\"");
        Core.Tick(Noon + 90_000);
        Assert.Equal(3_930_000, Clock());
        client.Session.Close();
        Core.Tick(Noon + 120_000);
        Assert.Equal(3_960_000, (long)new RawClient(Core).Login().Last("TIME_GAME_MS")!["gameMs"]!);
    }

    /// <summary>Somebody has played with a clock that was ahead, and puts it right: the house lives on, and its days are soon right again.</summary>
    [Theory]
    [InlineData(400 * 24, 0)]
    [InlineData(400 * 24, 0, 20)]
    [InlineData(8, 8)]
    [InlineData(-400 * 24, 0)]
    public void A_clock_that_was_wrong_once_is_right_again(int ahead, int left, int minutes = 0)
    {
        const long Hour = 3_600_000;
        long right = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds() + 24 * Hour;
        var file = Path.Combine(Lamplight.Tests.Engine.Folders.Fresh(), "accounts.db");
        (long Ahead, long Rent) Play(long now)
        {
            using var core = new ServerCore(Lamplight.Tests.Engine.Folders.Content, file, now);
            var client = new RawClient(core).Login();
            long rent = (long)client.Last("ROOM_RENT")!["rent"]!;
            client.Ask("ROOM_GET_RENT");
            return ((core.Now - now) / Hour, rent);
        }
        Play(right);
        Play(right + ahead * Hour);
        var back = Play(right + minutes * 60_000);
        Assert.Equal(left, back.Ahead);
        Assert.InRange(back.Rent, 0, 20 * minutes);
        var (rest, rent) = Play(right + 4 * Hour);
        Assert.Equal(left * 3 / 4, rest);
        Assert.InRange(rent, 1, 5000);
        Assert.Equal(0, Play(right + 24 * Hour).Ahead);
    }

    /// <summary>The battery was empty on the first morning.</summary>
    [Fact]
    public void A_house_that_began_with_a_clock_from_1970_is_not_decades_old_when_it_is_put_right()
    {
        var file = Path.Combine(Lamplight.Tests.Engine.Folders.Fresh(), "accounts.db");
        var installed = new DateTimeOffset(Directory.GetLastWriteTimeUtc(Lamplight.Tests.Engine.Folders.Content));
        long AgeAt(DateTimeOffset computer)
        {
            using var core = new ServerCore(Lamplight.Tests.Engine.Folders.Content, file, computer.ToUnixTimeMilliseconds());
            return (long)new RawClient(core).Login().Last("TIME_GAME_MS")!["gameMs"]!;
        }
        long first = AgeAt(DateTimeOffset.UnixEpoch.AddMinutes(5));
        Assert.InRange(AgeAt(installed.AddDays(1)) - first, 0, 24 * 3_600_000);
    }

    /// <summary>He plays at one in the morning, then by a clock that is ahead, and again after it was put right.</summary>
    /// <param name="looked">By that clock he has then only come to the start screen.</param>
    [Theory]
    [InlineData(15)]
    [InlineData(21)]
    [InlineData(24)]
    [InlineData(38)]
    [InlineData(400 * 24)]
    [InlineData(20, 26)]
    public void A_house_goes_on_after_a_clock_that_was_ahead_and_no_day_brings_its_gift_twice(int hours, int looked = 0)
    {
        // Long after this was installed.
        var morning = new DateTimeOffset(new DateTime(2036, 1, 1, 1, 0, 0));
        var file = Path.Combine(Lamplight.Tests.Engine.Folders.Fresh(), "accounts.db");
        ServerCore Open(int hour) => new(Lamplight.Tests.Engine.Folders.Content, file, morning.AddHours(hour).ToUnixTimeMilliseconds());
        (long Rent, int Gifts) Play(int hour)
        {
            using var core = Open(hour);
            var client = new RawClient(core).Login();
            long rent = (long)client.Last("ROOM_RENT")!["rent"]!;
            client.Ask("ROOM_GET_RENT");
            client.Ask("SIGN_TOTAL_GET_DATA", $"\"aid\":\"{SignData.Rookie}\"");
            return (rent, (int)client.Last("SIGN_TOTAL_DAYS")!["day"]!);
        }
        Play(0);
        int gifts = Play(hours).Gifts;
        if (looked > 0) Open(looked).Dispose();
        Assert.Equal(gifts, Play(1).Gifts);
        Assert.InRange(Play(5).Rent, 1, 5000);
    }

    /// <summary>Nobody loses the card that he has bought, whether he played at that time or not.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(400)]
    public void A_season_outlives_a_clock_that_was_wrong(int days)
    {
        const long Day = 24 * 3_600_000;
        // The second day of a season, long after this was installed.
        long right = DateTimeOffset.Parse("2036-01-22T12:00Z", CultureInfo.InvariantCulture).ToUnixTimeMilliseconds();
        var file = Path.Combine(Lamplight.Tests.Engine.Folders.Fresh(), "accounts.db");
        (int Steps, bool Card) Play(string who, long now, int gift = 0)
        {
            using var core = new ServerCore(Lamplight.Tests.Engine.Folders.Content, file, now);
            var player = new RawClient(core).Login(who).Session.Player!;
            if (gift > 0) Assert.True(core.Work("a gift", () =>
            {
                player.Get<Purse>().Add("M10", gift);
                player.Get<Switches>().Unlock((Opens.Lamp, "ZL01"));
            }));
            return (player.Get<Purse>()["M10"], player.Get<Switches>().IsOpen(Opens.Lamp, "ZL01"));
        }
        Play("away", right, gift: 50);
        Play("here", right + days * Day, gift: 250);
        Assert.Equal([(50, true), (250, true)], new[] { "away", "here" }.Select(who => Play(who, right + Day)));
        Assert.Equal([(0, false), (0, false)], new[] { "away", "here" }.Select(who => Play(who, right + 28 * Day)));
    }

    /// <summary>Bought on a Tuesday, and a look at Friday's festival: until Monday nothing more is to be had.</summary>
    [Fact]
    public void What_is_sold_once_a_week_stays_so_after_a_clock_that_was_wrong()
    {
        const long Day = 24 * 3_600_000;
        long tuesday = DateTimeOffset.Parse("2036-01-22T12:00Z", CultureInfo.InvariantCulture).ToUnixTimeMilliseconds();
        var file = Path.Combine(Lamplight.Tests.Engine.Folders.Fresh(), "accounts.db");
        bool Buy(double days)
        {
            using var core = new ServerCore(Lamplight.Tests.Engine.Folders.Content, file, tuesday + (long)(days * Day));
            var client = new RawClient(core).Login();
            client.Ask("SHOP_BUY_GOODS", "\"goodsId\":\"G922007\",\"buyNum\":1");
            return client.Last("SHOP_GOODS_BOUGHT_NUM") != null;
        }
        Assert.Equal([true, false, false, false, true, false], new[] { 0, 3, 0.1, 4, 7, 8 }.Select(Buy));
    }

    static TimeZoneInfo Ahead(int hours) => TimeZoneInfo.CreateCustomTimeZone("there", TimeSpan.FromHours(hours), "", "");

    /// <summary>Whether somebody plays on or the computer sleeps meanwhile.</summary>
    /// <param name="begins">The hour at which summer time begins on a Sunday in March, and the one at which it ends in October.</param>
    [Theory]
    [InlineData(2, 3)]
    [InlineData(0, 0)]
    [InlineData(0, 1)]
    [InlineData(2, 2, 30)]
    public void Where_summer_time_begins_or_ends_each_round_ends_when_it_was_to(int begins, int ends, int minutes = 60)
    {
        var zone = TimeZoneInfo.CreateCustomTimeZone("there", TimeSpan.FromHours(1), "", "", "",
            [TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromMinutes(minutes), Sunday(3, begins), Sunday(10, ends))]);
        foreach (var friday in new[] { "2030-03-29T12:00Z", "2030-10-25T12:00Z" })
            foreach (int step in new[] { 10, 14 * 60, 47 * 60 })
            {
                using var core = new ServerCore(Lamplight.Tests.Engine.Folders.Content, null, DateTimeOffset.Parse(friday, CultureInfo.InvariantCulture).ToUnixTimeMilliseconds(), empty: true) { Zone = zone };
                var me = new RawClient(core).Login();
                var first = core.Time.Date;
                List<string> days = [];
                for (int passed = 0; passed < 4 * 24 * 60; passed += step)
                {
                    var rounds = core.Tables._cfgCycle.Select(c => me.Session.Player!.Get<Cycles>().EndOf(c.cycleId));
                    days.Add($"{core.Time:dd}. {me.Last("SIGN_TOTAL_DAYS")!["day"]} {me.Last("PICK_INFO")!["all"]![0]!["sun"]} {string.Join(' ', rounds)}");
                    core.Tick(core.Now + step * 60_000);
                }
                Assert.Equal(days.DistinctBy(day => day[..2]), days.Distinct());
                Assert.Equal(1 + (core.Time.Date - first).Days, (int)me.Last("PICK_INFO")!["all"]![0]!["sun"]!);
            }

        static TimeZoneInfo.TransitionTime Sunday(int month, int hour) => TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new(1, 1, 1, hour, 0, 0), month, 5, DayOfWeek.Sunday);
    }

    /// <summary>The computer was taken on a journey: no day is lost, and none begins twice.</summary>
    [Theory]
    [InlineData("2030-03-30T12:00Z", 1, "2030-04-01T12:00Z", 2, true)]
    [InlineData("2030-03-30T12:00Z", 1, "2030-03-31T12:00Z", 2, false)]
    [InlineData("2030-10-26T12:00Z", 2, "2030-10-28T12:00Z", 1, true)]
    [InlineData("2030-01-01T01:00Z", 8, "2030-01-01T13:00Z", 1, false, true)]
    [InlineData("2030-01-01T17:00Z", 8, "2030-01-01T20:00Z", 0, false, true)]
    public void Rounds_go_on_in_another_time_zone(string before, int zone, string after, int other, bool newWeek, bool sameDay = false)
    {
        var file = Path.Combine(Lamplight.Tests.Engine.Folders.Fresh(), "accounts.db");
        (bool Bought, string Day) Play(string time, int hours)
        {
            using var core = new ServerCore(Lamplight.Tests.Engine.Folders.Content, file, DateTimeOffset.Parse(time, CultureInfo.InvariantCulture).ToUnixTimeMilliseconds()) { Zone = Ahead(hours) };
            var client = new RawClient(core).Login();
            client.Say("SHOP_GET_GOODS_LIST", "\"shopId\":\"S021\"");
            var goods = client.Last("SHOP_GOODS_LIST")!["goods"]!.AsArray().Select(g => (string)g!["goodsId"]!);
            var day = $"{client.Last("DAYTASK_ALL")} {client.Last("SIGN_TOTAL_DAYS")} {string.Join(' ', goods)}";
            client.Ask("SHOP_BUY_GOODS", "\"goodsId\":\"G922007\",\"buyNum\":1");
            return (client.Last("SHOP_GOODS_BOUGHT_NUM") != null, day);
        }
        var (first, then) = (Play(before, zone), Play(after, other));
        Assert.Equal((true, newWeek), (first.Bought, then.Bought));
        Assert.Equal(sameDay, first.Day == then.Day);
    }

    [Fact]
    public void Time_never_goes_back_and_does_not_follow_every_jump()
    {
        const int Hour = 3_600_000, Minute = 60_000;
        var time = new ServerTime(Noon);
        long ticks = 0;
        long At(long computer, int passed, bool busy = true) => time.At(Noon + computer, ticks += passed, busy) - Noon;
        Assert.Equal(1000, At(1000, 1000));
        // 400 days ahead for two seconds.
        Assert.Equal(3000, At(400L * 24 * Hour, 2000));
        Assert.Equal(4000, At(4000, 1000));
        // It slept for three days.
        Assert.Equal(5000, At(72L * Hour, 1000));
        Assert.Equal(72L * Hour + Minute, At(72L * Hour + Minute, Minute));
        // Set back by ten minutes: as long as somebody plays, his minutes are minutes.
        Assert.Equal(72L * Hour + 2 * Minute, At(72L * Hour - 8 * Minute, Minute));
        Assert.Equal(72L * Hour + 7 * Minute, At(72L * Hour + 2 * Minute, 10 * Minute, busy: false));
        Assert.Equal(72L * Hour + 12 * Minute, At(72L * Hour + 12 * Minute, 10 * Minute, busy: false));
    }

    [Fact]
    public void Who_plays_over_midnight_is_told_what_the_new_day_allows()
    {
        var me = new RawClient(Core).Login();
        Core.Tick(Noon + 1000);
        me.Ask("SHOP_BUY_GOODS", "\"goodsId\":\"G905001\",\"buyNum\":1");
        Assert.Equal(1, (int)me.Last("SHOP_GOODS_BOUGHT_NUM")!["na"]!);
        me.Ask("ADVERT_FLYDOG_REWARD", "\"rewardId\":\"RD80001\"");
        Assert.Equal(1, (int)me.Last("ADVERT_FLYDOG")!["fdNum"]!);
        Core.Tick(Noon + 24 * 3_600_000);
        Assert.Equal((0, 0), ((int)me.Last("SHOP_GOODS_LIST")!["goods"]![0]!["na"]!, (int)me.Last("ADVERT_ALL")!["fdNum"]!));
        // His clock may have shown yesterday's time until now.
        Assert.Equal(Core.Now, (long)me.Last("TIME_GAME_MS")!["nowTime"]!);
    }

    [Fact]
    public void Who_travels_with_his_game_open_is_told_the_new_calendar()
    {
        var me = new RawClient(Core).Login();
        Core.Tick(Noon + 1000);
        Core.Zone = Ahead(3);
        me.Heard.Clear();
        Core.Tick(Noon + 3000);
        Assert.Equal(-Core.Zone.BaseUtcOffset.TotalMilliseconds, (double)me.Last("TIME_GAME_MS")!["offset"]!);
    }

    [Fact]
    public void A_schedule_shows_its_way_between_two_steps()
    {
        var work = new ScheduleData { target = 10, speed = 3, progress = 3, freqMs = 60_000, callMs = 60_000, status = ScheduleData.Status.Continue };
        Assert.Equal((0.375f, 150f, true), (work.ProgressPercent(30_000), work.RemainTime(30_000), work.OnGameClock));
        Assert.False(work.Continue(59_999));
        for (int i = 0; i < 3; i++) Assert.True(work.Continue(600_000));
        Assert.Equal((10, 240_000), (work.progress, work.callMs));
        work.status = ScheduleData.Status.Finish;
        Assert.Equal((1f, 0f), (work.ProgressPercent(0), work.RemainTime(0)));
        Assert.Equal((0f, 0f), (new ScheduleData().ProgressPercent(5), new ScheduleData().RemainTime(5)));
    }

    [Theory]
    [InlineData("SHOP_F", "2026-03-04 10:00", null)]
    [InlineData("SHOP_D", "2026-03-04 00:00", "2026-03-05 00:00")]
    [InlineData("SHOP_D", "2026-03-04 23:59", "2026-03-05 00:00")]
    [InlineData("ZL01_PW", "2026-03-04 10:00", "2026-03-09 00:00")]
    [InlineData("ZL01_PW", "2026-03-09 00:00", "2026-03-16 00:00")]
    [InlineData("ZL01_PF", "2026-02-01 23:59", "2026-02-02 00:00")]
    [InlineData("ZL01_PF", "2026-02-02 00:00", "2026-03-02 00:00")]
    [InlineData("OA0001", "2027-01-02 10:00", "2027-01-08 00:00")]
    [InlineData("OA0001", "2027-01-09 10:00", null)]
    [InlineData("OA0007", "2026-01-02 10:00", "2026-01-08 20:00")]
    [InlineData("LJCZ01", "2030-01-02 10:00", "2035-12-31 23:59:59")]
    public void Rounds_end_on_the_server_s_own_calendar(string cycle, string now, string? end)
    {
        using var core = new ServerCore(Lamplight.Tests.Engine.Folders.Content, null, Noon) { Zone = Ahead(8) };
        long Unix(string time) => new DateTimeOffset(DateTime.Parse(time, CultureInfo.InvariantCulture), core.Zone.BaseUtcOffset).ToUnixTimeMilliseconds();
        var player = new RawClient(core).Login().Session.Player!;
        core.Tick(Unix(now));
        Assert.Equal(end == null ? 0 : Unix(end), player.Get<Cycles>().EndOf(cycle));
    }
}
