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
}
