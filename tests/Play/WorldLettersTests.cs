using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class WorldLettersTests
{
    [Fact]
    public void Letters_and_stories_from_trips_can_be_read_again()
    {
        using var player = new Player();
        player.Own(me => me.Get<Switches>().Unlock(("S16", "XJ001"), ("S16", "XJ003"), ("S13", "TS0101")));
        player.Tap("收藏");
        player.Picture("handbook");
        player.Tap("远方的事");
        player.Picture("world-letters");
        player.See("已收集2/8");
        player.Tap("赔给你的杯子");
        player.Picture("world-letter");
        Assert.Contains("2/8", player.Texts());
        player.Press(Key.Escape);
        player.Tap("故事");
        player.Picture("world-stories");
        player.Tap("石头底下的字条");
        player.Picture("world-story");
        player.NoErrors();
    }

    [Fact]
    public void A_letter_that_nobody_has_read_is_marked_on_the_way_to_it()
    {
        using var player = new Player();
        player.Own(me => me.Get<Switches>().Unlock(("S16", "XJ001")));
        GameManager.storage.RecordExploreStory("XJ001");
        // This one a team has only seen from afar.
        GameManager.storage.RecordExploreStory("TS0101");
        player.Tap("收藏");
        Assert.Equal(["远方的事"], Marked());
        player.Tap("远方的事");
        Assert.Equal("来信", UIWorldFrag.Shown!.All<Tab>().Single(tab => tab.Dot).Text);
        player.Tap("给捡到的人");
        player.Press(Key.Escape);
        player.Press(Key.Escape);
        Assert.Empty(Marked());
        player.NoErrors();

        static IEnumerable<string> Marked() => UICollectionBook.Shown!.All<Tile>().Where(way => way.Dot).Select(way => way.Text);
    }
}
