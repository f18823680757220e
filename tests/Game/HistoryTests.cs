using Lamplight.Game;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class HistoryTests
{
    [Fact]
    public void Counters_of_an_occurrence_begin_anew_with_the_next()
    {
        var history = new HistoryData { ExploreCar_History = 4 };
        history.ExploreStationCount_Temp = history.SalerOpenCount_Temp = 3;
        history.ExploreCar_History = 4;
        Assert.Equal(3, history.ExploreStationCount_Temp);
        history.ExploreCar_History = 5;
        Assert.Equal((0, 3), (history.ExploreStationCount_Temp, history.SalerOpenCount_Temp));
    }

    [Fact]
    public void A_talk_can_be_had_as_often_as_it_says()
    {
        var history = new HistoryData();
        for (int left = 2; left > 0; left--)
        {
            Assert.True(history.IsLodgerChattingAvaliable(7));
            history.CostLodgerChattingAvaliableTimes(7, 2);
        }
        Assert.False(history.IsLodgerChattingAvaliable(7));
        history.CostLodgerChattingAvaliableTimes(8, 0);
        Assert.True(history.IsLodgerChattingAvaliable(8));
    }

    [Fact]
    public void Announcements_wait_for_each_other()
    {
        using var player = new Player();
        UIManager.ShowHintSp("第一条");
        UIManager.ShowHintSp("第二条");
        player.Wait(1);
        player.See("第一条");
        player.SeeNot("第二条");
        player.Wait(2);
        player.See("第二条");
        UIManager.ShowBlackEffect();
        player.Wait(2);
        player.SeeNot("第二条");
        player.NoErrors();
    }
}
