using Lamplight.Engine;
using Lamplight.Game;

namespace Lamplight.Tests.Play;

public sealed class FirstMorningTests
{
    [Fact]
    public void A_new_player_gives_a_name_and_the_day_begins()
    {
        using var player = new Player(empty: true);
        player.Wait(0.5f);
        player.See("怎么称呼你？");
        player.Picture("first-name");
        player.Tap("就叫这个");
        player.SeeNot("怎么称呼你？");
        Assert.NotEqual("", GameManager.game._nickName);
        int before = GameManager.game._time.TotalSeconds;
        player.Wait(3);
        Assert.InRange(GameManager.game._time.TotalSeconds - before, 2, 4);

        player.Tap("设置");
        player.Tap("改名");
        UIManager.GetActiveUI(UIType.SetUserName)!.First<TextField>()!.Text = "慢半拍先生";
        player.Tap("就叫这个");
        player.See("慢半拍先生");
        player.Picture("settings-named");
        Assert.Equal("慢半拍先生", LocalAccounts.Current.Title);
        player.CutLine();
        player.Wait(3);
        Assert.Equal("慢半拍先生", GameManager.game._nickName);
        player.NoErrors();
    }

    [Fact]
    public void Who_gives_no_name_still_has_a_house_and_can_let_its_rooms()
    {
        using var player = new Player(empty: true);
        player.Wait(0.5f);
        player.Press(Key.Escape);
        player.SeeNot("怎么称呼你？");
        player.See("暖灯公寓");
        foreach (var place in new[] { "desk", "lease-board" })
        {
            player.Tap(place);
            Assert.NotNull(UIManager.GetActiveUI(UIType.LeaseInformation));
            player.Press(Key.Escape);
        }
        player.NoErrors();
    }
}
