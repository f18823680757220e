using Lamplight.Game;
using static Lamplight.Game.AgentData;

namespace Lamplight.Tests.Game;

/// <summary>Stories of the house, as the server's events change them.</summary>
public sealed class StoryMessageTests : MessageTest
{
    [Fact]
    public void Who_moves_out_leaves_nobody_standing_in_his_story()
    {
        Hear("STORY_OCCUR_ADD", """{"sid":"GS00101","ps":["L008"],"st":1}""");
        Assert.Equal("GS00101", Of("L008")._lodgerStory);
        Assert.False(Of("L008").ActionAvaliable);
        Hear("LEASE_LEAVING_DEL_LODGER", """{"lodgerId":"L001"}""");
        Assert.True(Of("L008").ActionAvaliable);
        Assert.Empty(House._occurStories);
    }

    [Fact]
    public void A_story_that_is_told_again_stands_there_once()
    {
        const string letter = """{"sid":"LL00201"}""";
        Hear("STORY_OCCUR_ADD", letter);
        Hear("STORY_OCCUR_ALL", $$"""{"stories":[{{letter}},{{letter}},{"sid":"nothing"}]}""");
        Assert.Single(House._occurStories);
        Assert.Single(Of("L002")._storyLetters);
    }

    [Fact]
    public void The_postman_comes_when_a_letter_is_due_and_turns_back_for_the_next()
    {
        long now = GameManager.game._serverTimestamp;
        // These letters take half an hour.
        Hear("STORY_OCCUR_ADD", $$"""{"sid":"LL00101","ms":{{now - 1_798_000}}}""");
        Assert.Empty(House.Post);
        Player.Until(() => Postmen.Any(), 4, "the postman");
        Hear("STORY_OCCUR_DEL", """{"sid":"LL00101"}""");
        Player.Until(() => Postmen.All(p => p.state == State.NPCEnd), 2, "his way home");
        Hear("STORY_OCCUR_ADD", """{"sid":"LL00409"}""");
        Player.Until(() => Postmen.Any(p => p.state == State.SendMail), 2, "the next letter");
    }

    static IEnumerable<AgentNPCData> Postmen => GameManager.game._agents.OfType<AgentNPCData>();
}
