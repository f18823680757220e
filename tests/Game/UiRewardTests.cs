using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class UiRewardTests
{
    [Fact]
    public void Rewards_come_one_after_the_other_and_each_is_told_when_taken()
    {
        using var player = new Player();
        var taken = new List<string>();
        GameManager.game._roomFurnitureCollect = new("PC004", 1);
        UIManager.ShowReward([new("MT124", 2), new("MT111", 12), new("MT112", 8), new("M9", 2), new("M1", 860), new("F2006", 3), new("LG1018", 1), new("RF202202", 1), new("nothing", 1)],
            () => taken.Add("trip"), "满载而归");
        UIManager.ShowCurrencyReward("M1", 300, () => taken.Add("bananas"));
        player.Wait(1.2f);
        player.See("房间里还捡到一件");
        player.Picture("reward");
        Assert.Empty(taken);
        player.Tap("收下");
        player.Wait(0.3f);
        player.Picture("reward-taken");
        Assert.Equal(["trip"], taken);
        player.Wait(0.9f);
        player.See("香蕉");
        player.SeeNot("房间里还捡到一件");
        player.Picture("reward-one");
        player.Press(Key.Escape);
        player.Wait(0.5f);
        Assert.Equal(["trip", "bananas"], taken);
        UIManager.ShowReward([new("L001", 1)], () => taken.Add("lease"));
        Assert.Equal("lease", taken[^1]);
        Assert.Null(UIReward.Shown);
        UIManager.ShowReward(Enumerable.Range(1, 13).Select(i => new PropData("M" + i, i * 1234)));
        player.Wait(1.5f);
        player.Picture("reward-many");
        player.NoErrors();
    }

    [Fact]
    public void Escape_leads_past_the_street_to_the_gifts_of_a_level_not_past_them()
    {
        using var player = new Player();
        UIManager.ShowReward([new("M1", 200)], prelude: new LevelStreet(2));
        player.Wait(0.3f);
        player.Press(Key.Escape);
        player.See("收下");
        player.Press(Key.Escape);
        player.Wait(0.5f);
        Assert.Null(UIReward.Shown);
        player.NoErrors();
    }

    [Fact]
    public void The_best_stands_first()
    {
        using var player = new Player();
        string[] sorted = [.. UIReward.Sorted([new("M1", 1), new("F1003", 1), new("MT111", 1), new("MT124", 1), new("F2006", 1, recipe: true), new("L001", 1), new("", 1)]).Select(p => p.itemType)];
        Assert.Equal(["F2006", "MT124", "MT111"], sorted[..3]);
        Assert.Equal(5, sorted.Length);
    }

    [Fact]
    public void What_is_earned_flies_into_the_front_purse_unless_the_player_leaves()
    {
        using var player = new Player();
        int told = 0, ended = 0;
        EventController.Register(EnumEvent.BananaFlyEnd, () => ended++);
        var desk = player.App.World.Find("desk")!;
        UIManager.ShowMoneyEffectWorld(true, desk.WorldPosition, () => told++, count: 8);
        UIManager.ShowNumAni(desk, NumAniType.Prop, 320);
        player.Wait(0.95f);
        player.Picture("money-flies");
        player.Wait(1);
        Assert.Equal((1, 8), (told, ended));
        UIManager.ShowItemEffect("F1003", true, new(540, 900), () => told++);
        GameRenderManager.Instance.ShowArea(EnumArea.Roof);
        player.Wait(2);
        Assert.Equal((1, 8), (told, ended));
        player.NoErrors();
    }
}
