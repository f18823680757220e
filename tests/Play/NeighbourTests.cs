using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

/// <summary>Those who live in the house, among themselves.</summary>
public sealed class NeighbourTests
{
    static ApartmentData House => GameManager.game.Apartment;

    [Fact]
    public void Who_sits_down_together_likes_each_other_better()
    {
        using var player = new Player();
        int Liking() => House._lodgers.Values.Sum(l => l._relation.Values.Sum());
        int before = Liking();
        for (int i = 0; i < 40 && Liking() == before; i++) player.Wait(10);
        Assert.True(Liking() > before);
        player.NoErrors();
    }

    [Fact]
    public void However_full_the_house_few_are_on_their_way_when_one_comes_home()
    {
        using var player = new Player();
        foreach (var row in ConfigManager.Instance._cfgLodgers.Take(30))
            if (House.LodgerGet(row.id) == null) House.LodgerSpwan(row.id, final: true);
        for (int i = 0; i < 5; i++)
        {
            House.RandAllLdgAct();
            Assert.InRange(House._lodgers.Values.Count(l => !l.Arriving), 0, 6);
        }
    }

    [Fact]
    public void A_new_clerk_looks_round_the_hall_before_he_goes_home()
    {
        using var player = new Player();
        player.Own(me => me.Get<Gifts>().Give("RD62030", RewardReason.NOT_POPUP));
        player.Wait(1);
        var clerk = House._clerks.Values.Last();
        player.Until(() => clerk.Arriving, 60, "his arrival");
        Assert.Equal(EnumArea.Hall, clerk._areaCurrent);
        player.Until(() => clerk._areaCurrent == EnumArea.CatHouse, 120, "his way home");
        player.NoErrors();
    }

    [Fact]
    public void At_dusk_two_who_love_each_other_meet_on_the_roof()
    {
        using var player = new Player();
        var (one, other) = (House.LodgerGet("L037")!, House.LodgerGet("L001")!);
        player.Own(me => me.Get<Switches>().Unlock((Opens.Place, Opens.Roof)));
        player.Wait(0.3f);
        foreach (var lodger in House._lodgers.Values) lodger._relation.Clear();
        one.ChangeRelation(other.template, 80);
        other.ChangeRelation(one.template, 80);
        player.Until(() => one.ActionAvaliable && other.ActionAvaliable, 120, "that both have time");
        GameManager.game._time.AddMinute(StaticData.DAY_TIME - 2 - GameManager.game._time.Minute);
        House.Continue(new(0, 0, 0, 0, 1, 0));
        player.Until(() => one.Arriving && other.Arriving, 120, "both");
        Assert.Equal((EnumArea.Roof, EnumArea.Roof), (one._areaCurrent, other._areaCurrent));
        Assert.InRange(Math.Abs(one._positionCurrent.Column - other._positionCurrent.Column), 2, 8);
    }

    [Fact]
    public void A_recipe_in_return_is_told_without_a_window()
    {
        using var player = new Player();
        var recipe = ConfigManager.Instance._cfgRecipes[0];
        string gift = $"{recipe.SwitchType},{recipe.recipeId}";
        GameManager.network.CustomMessageHandle("""{"event":"REWARD_INFO","data":{"src":47,"reward":{"T7":{"GIFT":1}}}}""".Replace("GIFT", gift));
        player.Wait(0.5f);
        Assert.Null(UIReward.Shown);
        player.See("配方");
        player.NoErrors();
    }
}
