using Lamplight.Game;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class WeddingTests
{
    [Fact]
    public void A_wedding_goes_step_by_step()
    {
        using var player = new Player();
        (string Told, string Prepared, string Proposed, WeddingData.Step Step)[] cases =
        [
            ("""{"st":0,"lid1":"L001","item":{"HL1":"a"}}""", "L001", "L001", WeddingData.Step.None),
            ("""{"st":1}""", "", "", WeddingData.Step.None),
            ("""{"st":1,"lid1":"L001"}""", "", "", WeddingData.Step.Prepare),
            ("""{"st":1,"lid1":"L001"}""", "L001", "", WeddingData.Step.Ring),
            ("""{"st":1,"lid1":"L001","item":{"HL1":"a"}}""", "L001", "", WeddingData.Step.Propose),
            ("""{"st":1,"lid1":"L001","item":{"HL1":"a"}}""", "L001", "L001", WeddingData.Step.Theme),
            ("""{"st":1,"lid1":"L001","item":{"HL1":"a","HL2":"b"}}""", "L001", "L001", WeddingData.Step.NPC),
            ("""{"st":1,"lid1":"L001","item":{"HL1":"a","HL2":"b","HL3":"c"}}""", "L001", "L001", WeddingData.Step.Ready),
            ("""{"st":1,"lid1":"L001","item":{"HL1":"a","HL2":"b"}}""", "", "", WeddingData.Step.Prepare),
            ("""{"st":1,"lid1":"L001","item":{"HL1":"a","HL2":"b"}}""", "L002", "", WeddingData.Step.Propose),
            ("""{"st":2}""", "", "", WeddingData.Step.OnGoing),
        ];
        foreach (var (told, prepared, proposed, step) in cases)
        {
            (GameManager.storage._wedPrepare, GameManager.storage._wedPropose) = (prepared, proposed);
            GameManager.network.CustomMessageHandle($$"""{"event":"WED_ITEM_ALL","data":{{told}}}""");
            Assert.Equal(step, GameManager.game.WeddingState);
            // After the wedding the next couple is heard of anew.
            if (step == WeddingData.Step.None) Assert.Equal("", GameManager.storage._wedPrepare + GameManager.storage._wedPropose);
        }
        player.NoErrors();
    }

    /// <summary>The first love has moved out, and comes back after the second wedding.</summary>
    [Fact]
    public void Whoever_has_married_twice_lives_with_the_last()
    {
        using var player = new Player();
        var game = GameManager.selfGame;
        string[] all = [.. game.Apartment.GetAllLiveInLodgers().Select(l => l.template)];
        game._weddings = [new() { lid1 = all[0], lid2 = all[1] }, new() { lid1 = all[2], lid2 = all[0] }];
        Assert.Equal([all[2], null, all[0]], all.Take(3).Select(l => game.SpouseOf(l)?.template));
    }

    [Fact]
    public void Couples_of_the_day_and_quests_are_known_by_their_numbers()
    {
        using var player = new Player();
        var house = GameManager.game.Apartment;
        Assert.Equal((false, true, -1), (house.CanWedding, house.IsWeddingFinish(3), house.GetWeddingState(3)));
        house.AddWeddingList(1 * 10_000 + 2);
        house.AddWeddingList(3 * 10_000 + 4);
        Assert.False(house.IsWeddingFinish(3));
        GameManager.game._time.AddMinute(-GameManager.game._time.Minute);
        Assert.Equal((1001, 1000, 1003, 1002, 0), (house.GetWeddingState(1), house.GetWeddingState(2), house.GetWeddingState(3), house.GetWeddingState(4), house.GetWeddingState(5)));
        GameManager.game._time.AddMinute(6);
        Assert.Equal(-1, house.GetWeddingState(4));

        Assert.True(house.QuestStart(7));
        Assert.False(house.QuestStart(7));
        house.QuestFinish(7);
        house.QuestDelete(7);
        house.QuestDelete(7);
        Assert.Equal((ApartmentData.QuestState.None, true, ApartmentData.QuestState.Finished), (house.GetQuestingState(7), house.IsQuestFinished(7), house.GetQuestRecordState(7)));
    }
}
