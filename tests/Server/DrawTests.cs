using Lamplight.Server;

namespace Lamplight.Tests.Server;

public class DrawTests : ServerTest
{
    [Fact]
    public void The_best_prize_comes_at_the_latest_after_so_many()
    {
        var me = new RawClient(Core).Login();
        var player = Account(me);
        var pool = Core.Tables.GetCfgDrawPool("CDB01")!;
        Core.Work("test", () => player.Get<Purse>().Add("M9", 10_000));
        int since = 0, most = 0;
        var levels = new int[6];
        for (int i = 0; i < 3000; i++)
        {
            me.Ask("DRAW_ONE", "\"pool\":\"CDB01\"");
            Core.Tick(Noon + i * 100);
            int level = Core.Tables.GetCfgDraw((string)me.Last("DRAW_RET")!["ret"]![0]!["id"]!)!.lv;
            levels[level]++;
            since = level == 5 ? 0 : since + 1;
            most = Math.Max(most, since);
        }
        Assert.True(most < pool.baseNum, $"{most} draws without a best prize");
        Assert.InRange(levels[2] / 3000.0, pool.prob4 * 0.85, pool.prob4 * 1.15);
        me.Ask("DRAW_TEN", "\"pool\":\"CDB05\"");
        Assert.Null(me.Last("DRAW_RET"));
    }

    [Fact]
    public void The_first_star_of_a_day_costs_nothing()
    {
        Core.Tick(new DateTimeOffset(2026, 8, 10, 0, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds());
        var me = new RawClient(Core).Login();
        for (int day = 0; day < 2; day++, Core.Tick(Core.Now + 24 * 60 * 60 * 1000))
            foreach (var (how, comes) in new[] { ("TEN", false), ("ONE", true), ("ONE", false) })
            {
                me.Ask("DRAW_" + how, "\"pool\":\"CDB04\"");
                Assert.Equal(comes, me.Last("DRAW_RET") != null);
            }
    }

    [Fact]
    public void The_wheel_turns_so_often_a_day_and_pays_tenfold_after_the_empty_field()
    {
        var me = new RawClient(Core).Login();
        int tenfold = 0;
        for (int day = 0; day < 20; day++)
        {
            Core.Tick(Noon + day * 24L * 60 * 60 * 1000);
            for (int turn = 0, times = 1; turn < 6; turn++)
            {
                if (turn == 0) { me.Ask("ADVERT_GET_ALL_INFO"); times = (int)me.Last("ADVERT_ALL")!["ad"]!["dm"]!; }
                me.Ask("DRAW_ONE", "\"pool\":\"CDB05\"");
                Core.Tick(Core.Now + 60_000);
                Assert.Equal(turn < 5, me.Last("DRAW_RET") != null);
                if (turn == 5) break;
                var prize = me.Last("DRAW_RET")!["ret"]![0]!;
                if ((string)prize["id"]! == "CDB05_01") Assert.Equal(300 * times, (int)prize["re"]!["T1"]!["M1"]!);
                if ((string)prize["id"]! == "CDB05_02" && times == 10) Assert.Equal(100, (int)prize["re"]!["T2"]!["CF012"]!);
                if (times == 10) tenfold++;
                times = (string)prize["id"]! == "CDB05_05" ? 10 : 1;
            }
        }
        Assert.InRange(tenfold, 3, 30);
    }
}
