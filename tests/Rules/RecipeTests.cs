using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Rules;

public sealed class RecipeTests
{
    readonly ConfigManager tables = ConfigManager.Init(Folders.Content);

    // The picture takes 2 clockworks and 1 wire; a clockwork is made of 1 spring and 2 wires.
    [Theory]
    [InlineData(2, 0, 1, true)]
    [InlineData(1, 1, 3, true)]
    [InlineData(0, 2, 5, true)]
    [InlineData(1, 1, 2, false)]
    [InlineData(1, 0, 9, false)]
    [InlineData(2, 9, 0, false)]
    public void What_is_short_can_be_made_but_nothing_is_used_twice(int clockworks, int springs, int wires, bool possible)
    {
        var bag = new Dictionary<string, int> { ["MT503"] = clockworks, ["MT108"] = springs, ["MT106"] = wires };
        Assert.Equal(possible, tables.GetCfgRecipe("PR2202007")!.IsAvaliable(item => bag.GetValueOrDefault(item)));
    }

    [Fact]
    public void Materials_are_listed_down_to_the_last_part()
    {
        var steps = tables.GetCfgRecipe("PR40208")!.GetRecursiveMat(2);
        Assert.Equal(["CS0207 6", "CS0206 18"], steps.Select(s => string.Join(' ', s.Select(m => $"{m.Key} {m.Value}"))));
    }

    [Fact]
    public void A_special_dish_counts_its_ingredients() =>
        Assert.Equal(2, tables.GetCfgFood("F3001")!.needItems["MT303"]);
}
