using Lamplight.Game;

namespace Lamplight.Tests.Game;

/// <summary>What the house keeps in mind.</summary>
public sealed class RecordTests : MessageTest
{
    [Fact]
    public void A_choice_belongs_to_its_step_and_to_the_last_time()
    {
        House.AddStoryRecord(7, 1);
        House.AddStoryRecord(7, 4);
        House.SetStoryRecordChoice(7, 3, 2);
        House.SetStoryRecordChoice(8, 0, 2);
        var story = Assert.Single(House._storyRecords);
        Assert.Equal((4, GameManager.game._time.TotalDays), (story.choice, story.day));
        Assert.Equal([0, 0, 2], story.choices);

        House.AddWorldRecord(7, 1);
        House.AddWorldRecord(7, 1);
        House.SetWorldRecordChoice(7, 1, 5);
        House.SetWorldRecordChoice(9, 2, 3);
        Assert.Equal([1, 5, 3], House._worldRecords.Select(r => r.choice));

        for (int i = 0; i < 7; i++) House.AddNotice(new(ApartmentNoticeData.NoticeType.Thief, 0, i, ""));
        Assert.Equal([2, 3, 4, 5, 6], House._notices.Select(n => n._param2));
    }

    [Fact]
    public void A_kitchen_that_takes_its_time_tells_what_is_in_the_pot()
    {
        long now = GameManager.game._serverGameTimestamp;
        Hear("COOK_INFO", $$"""{"curMaking":"F1001","curMakeStartTime":{{now - 5000}},"foods":["F1004","F1005"],"waitingRecipes":["F1002","F1003"]}""");
        Assert.InRange(House.GetMakingLeftTime(), 5000, 6000);
        Hear("COOK_UPDATE", """{"takenFoodIndex":2,"delWaitingRecipe":3}""");
        Assert.Equal(("F1001", "F1004", 2), (House.MakingFood, Assert.Single(House.Foods), House.WaitingRecipes.Count));
        Hear("COOK_UPDATE", """{"curMaking":"F1002","delWaitingRecipe":1,"newFood":"F1001","newWaitingRecipe":"F1006"}""");
        Assert.Equal("F1002", House.MakingFood);
        Assert.Equal(["F1003", "F1006"], House.WaitingRecipes);
        Assert.Equal(["F1004", "F1001"], House.Foods);
    }
}
