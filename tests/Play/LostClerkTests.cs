using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class LostClerkTests
{
    [Fact]
    public void Who_got_lost_on_a_trip_is_fetched_for_bananas()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Station);
        player.Wait(1);
        var clerks = GameManager.game.Apartment._clerks.Values.Where(c => c.IsFree).Take(2).ToList();
        player.Own(me => { foreach (var clerk in clerks) (me.Get<Clerks>().Find(clerk.gID)!.sst, me.Get<Clerks>().Find(clerk.gID)!.lt) = (1, GameManager.game._serverGameTimestamp); });
        player.CutLine();
        player.Until(() => UIExploreLost.Lost.Count == clerks.Count, 10, "the news");
        clerks = UIExploreLost.Lost;
        player.Wait(1);
        player.Picture("lost-camp");
        JourneyTests.Choose(player, "派一辆车");
        player.Picture("lost-departure");
        player.Tap("走丢的");
        player.Picture("lost-list");
        long had = GameManager.game.Money;
        foreach (var clerk in clerks)
        {
            player.Tap($"{clerk.ClerkConfig!.lostCost} 找回");
            player.Picture("lost-question");
            player.Tap("找回");
        }
        player.Picture("lost-none");
        Assert.All(clerks, c => Assert.True(c.IsFree && !c.IsLost));
        Assert.Equal(had - clerks.Sum(c => c.ClerkConfig!.lostCost), GameManager.game.Money);
        player.NoErrors();
    }

    [Fact]
    public void Who_has_found_home_by_himself_costs_nothing()
    {
        using var player = new Player();
        var clerk = GameManager.game.Apartment._clerks.Values.First(c => c.IsFree);
        void Lose(long when) => player.Own(me =>
        {
            me.Get<Clerks>().Find(clerk.gID)!.lt = when;
            me.Send("CLERK_LOST_TIME", new CLERK_LOST_TIME_Data { gid = clerk.gID, lt = when });
        });
        Lose(GameManager.game._serverGameTimestamp);
        GameRenderManager.Instance.ShowArea(EnumArea.Station);
        player.Wait(0.5f);
        player.Tap("lost");
        player.Tap($"{clerk.ClerkConfig!.lostCost} 找回");
        Lose(0);
        long had = GameManager.game.Money;
        player.Tap("找回");
        player.See("已经自己到家了");
        Assert.Equal(had, GameManager.game.Money);
    }

    [Fact]
    public void Who_got_lost_does_not_fight()
    {
        using var player = new Player();
        var team = JourneyTests.Rested.Take(2).ToList();
        JourneyTests.SendOut(player, team);
        player.Until(() => GameManager.selfGame._exploreData.GetCarByID("Car101")!.bosses.Count > 0, 300, "somebody in the way");
        player.Own(me =>
        {
            me.Get<Clerks>().Find(team[0].gID)!.lt = 1;
            me.Send("CLERK_LOST_TIME", new CLERK_LOST_TIME_Data { gid = team[0].gID, lt = 1 });
        });
        foreach (var button in new[] { "战斗", "迎战", "迎战" }) player.Tap(button);
        player.Until(() => UIExploreBattle.Shown != null, 5, "the fight");
        Assert.Single(UIExploreBattle.Shown!.First<TravelStage>()!.Team);
        player.NoErrors();
    }
}
