using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class StoryTests : HouseTest
{
    string Waiting => string.Join(' ', Last("STORY_OCCUR_ALL")["stories"]!.AsArray().Select(s => (string)s!["sid"]!).Order(StringComparer.Ordinal));
    void Begin(string story) => Core.Work("a story", () => Player.Get<Stories>().Begin(Core.Tables.GetLodgerStoryProperty(story)!));

    /// <summary>The cook. She who lives here at first has nothing to tell yet.</summary>
    void MoveIn()
    {
        Ask("ROOM_BUILD", "\"roomId\":1");
        Ask("BUILD_SET_FACILITY", "\"areaId\":\"A11\",\"fps\":[{\"itemType\":\"AF4006\",\"pos\":\"46,17,1,4\"}]");
        Ask("LEASE_INVITE_LODGER", "\"lodgerId\":\"L004\"");
        Ask("LEASE_MOVE_INTO_ROOM", "\"lodgerId\":\"L004\"");
    }

    [Fact]
    public void Stories_come_a_few_minutes_apart_and_wait_for_the_player()
    {
        MoveIn();
        Wait(58);
        Assert.DoesNotContain("STORY_OCCUR_ADD", Client.Names);
        Wait(4);
        // After a day he has not lived here long enough for more than a keepsake.
        Assert.Equal("L004,PC012", (string)Last("STORY_OCCUR_ADD")["sid"]!);
        Wait(30);
        Assert.DoesNotContain("STORY_OCCUR_ADD", Client.Names);
        Away(hours: 1);
        // By now his neighbour has something to tell, too.
        Assert.Equal("GS03701 L004,PC012", Waiting);
        Assert.Equal("STORY_READ SWITCH_UPDATE_INFO STORY_OCCUR_DEL", Ask("STORY_READ", "\"storyId\":\"L004,PC012\""));
        Away();
        Assert.Equal("GS03701", Waiting);
        Assert.Single(Last("STORY_READ")["stories"]!.AsArray());
        Away(hours: 2);
        Wait(7);
        Away();
        Assert.Equal("GS00401 GS03701", Waiting);
        Ask("LEASE_LEAVE_FROM_ROOM", "\"lodgerId\":\"L004\"");
        Away();
        Assert.Equal("GS03701", Waiting);
    }

    [Fact]
    public void A_story_is_rewarded_once_and_only_when_it_has_happened()
    {
        const string story = "\"storyId\":\"GS00401\"";
        MoveIn();
        int money = Of("M1");
        Assert.Equal("", Ask("STORY_READ", story));
        Begin("GS00401");
        Assert.Equal("STORY_READ STORY_OCCUR_DEL", Ask("STORY_READ", story));
        Assert.Equal("", Ask("STORY_READ", story));
        Assert.Equal(money + 300, Of("M1"));
    }

    [Fact]
    public void A_letter_takes_its_time()
    {
        const string letter = "\"storyId\":\"LL00401\"";
        MoveIn();
        Begin("LL00401");
        Wait(29);
        Assert.Equal("", Ask("STORY_READ", letter));
        Wait(1);
        Assert.Equal("STORY_READ STORY_OCCUR_DEL", Ask("STORY_READ", letter));
    }
}
