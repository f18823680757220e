using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Rules;

public sealed class LodgerTests
{
    static ConfigManager Tables => ConfigManager.Init(Folders.Content);

    [Theory]
    [InlineData("[]", true)]
    [InlineData("""[["LC999", "?"]]""", true)]
    [InlineData("""[["LC024"]]""", false)]
    [InlineData("""[["LC021", "S2", "A115"], ["LC024", "AF5001"]]""", true)]
    [InlineData("""[["LC021", "S2", "A12"], ["LC024", "AF5001"]]""", false)]
    [InlineData("""[["LC057", 1012]]""", true)]
    [InlineData("""[["LC057", 1011]]""", false)]
    public void A_lodger_moves_in_where_all_is_ready(string conditions, bool ready)
    {
        var there = Tables._cfgFacilityBase.First(f => f.action == 1012).Id;
        var lodger = new CfgLodger { conditions = Json.Read<List<List<string>>>(conditions) };
        Assert.Equal(ready, lodger.CanInvite((kind, id) => (kind, id) == ("S2", "A115"), ["AF5001", there]));
    }

    [Theory]
    [InlineData("L001", "L004", 150, "R3")]
    [InlineData("L001", "L037", 150, "R7")]
    [InlineData("L001", "L037", 30, "R2")]
    [InlineData("L001", "L037", -80, "R9")]
    [InlineData("L001", "L037", 1000, null)]
    public void A_feeling_has_a_name_for_every_pair(string one, string other, int feeling, string? relation) =>
        Assert.Equal(relation, Tables.GetLodgerRelation(one, other, feeling)?.Id);

    [Fact]
    public void Talks_fit_the_lodger_and_what_happens()
    {
        var random = new Random(1);
        foreach (var lodger in Tables._cfgLodgers)
        {
            for (int i = 0; i < 50; i++)
            {
                var chat = Tables.GetLodgerChat(lodger, lodger.chat, _ => 0, _ => false, _ => false, random);
                if (chat == null) continue;
                Assert.True(chat is { story: "", tutorial: 0, relation.Count: 0 }, chat.id);
                Assert.True(chat.lodger == lodger.id || chat.lodger == "" && (chat.character == "" || lodger.character.Contains(chat.character)), chat.id);
            }
            Assert.Contains(Enumerable.Range(0, 300), _ => Tables.GetLodgerChat(lodger, lodger.chat, _ => 9, _ => true, _ => true, random) is { story: not "" });
        }
    }

    [Fact]
    public void What_was_told_last_is_not_told_again()
    {
        var (random, last) = (new Random(1), "");
        foreach (var lodger in Enumerable.Repeat(Tables._cfgLodgers, 10).SelectMany(l => l))
        {
            if (Tables.GetLodgerChat(lodger, lodger.chat, _ => 9, _ => true, _ => true, random, c => c.id != last) is not { } chat) continue;
            Assert.NotEqual(last, chat.id);
            last = chat.id;
        }
    }

    [Fact]
    public void Questions_do_not_come_twice()
    {
        var all = Tables.GetCfgRelationQA("L001", 99, new Random(1));
        Assert.Equal(all.Distinct(), all);
        Assert.Equal(Tables._cfgRelationQAs.Count(q => q.lodger == "L001"), all.Count);
        Assert.Equal(2, Tables.GetCfgRelationQA("L001", 2, new Random(1)).Count);
    }

    [Fact]
    public void Hints_speak_of_what_is_next()
    {
        var words = Tables._cfgStrategyWords.Find(w => w.locked != "" && w.unlock != "")!;
        bool Said(params string[] open) => Enumerable.Range(0, 500).Any(seed =>
            Tables.GetRandomStrategyWords((kind, id) => open.Contains($"{kind},{id}"), _ => true, new Random(seed))?[0].id == words.id);
        Assert.Equal([false, true, false], [Said(), Said(words.unlock), Said(words.unlock, words.locked)]);
        Assert.Null(Tables.GetRandomStrategyWords((_, _) => false, _ => true, new Random(1), w => w.locked == "!"));
    }
}
