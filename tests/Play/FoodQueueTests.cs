using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Server;
using State = Lamplight.Game.AgentData.State;

namespace Lamplight.Tests.Play;

public sealed class FoodQueueTests
{
    static ApartmentData House => GameManager.game.Apartment;

    /// <summary>Two are hungry and have nothing at home; there is one dish more than stays for the player.</summary>
    [Fact]
    public void Who_has_nothing_at_home_buys_a_dish_at_the_counter()
    {
        using var player = new Player();
        var lodgers = House.GetAllLiveInLodgers().Where(l => l.ActionAvaliable).Take(2).ToList();
        foreach (var room in lodgers.Select(l => l.Room!))
            foreach (var key in room.food.Keys.ToList()) GameManager.network.RoomDelFood(room.id, key);
        player.Wait(0.3f);
        var snacks = GameManager.game._bag.GetTypeProps(PropType.LodgerSnack);
        player.Own(me =>
        {
            foreach (var snack in snacks) me.Get<Bag>().Take(snack.itemType, snack.itemNum);
            me.Get<Bag>().Add("F1003", COOK_TAKING_FOOD_Data.Kept + 1);
            foreach (var lodger in lodgers) me.Get<Lodgers>().Find(lodger.template)!.sat = 0;
        });
        player.Wait(0.3f);
        int till = GameManager.game._cookMoney;
        foreach (var lodger in lodgers)
        {
            (lodger.Satiety, lodger.lodgerAction) = (0, null);
            lodger._stateMachine.FinishState();
        }
        Assert.Equal(lodgers, House.FoodWaitingLodgers);
        GameRenderManager.Instance.ResetCamera(40);
        player.Until(() => lodgers.Exists(l => l.state == State.Food), 90, "a dish is served");
        player.Wait(1);
        player.Picture("kitchen-counter-eats");
        Assert.Equal(COOK_TAKING_FOOD_Data.Kept, GameManager.game._bag.GetPropAmount("F1003"));
        Assert.True(GameManager.game._cookMoney > till);
        Assert.Single(lodgers, l => l.Satiety > 0);
        // The other one gives up after a while, and nobody stands in line any more.
        player.WaitHours(120 / 3600f);
        Assert.Empty(House.FoodWaitingLodgers);
        Assert.DoesNotContain(lodgers, l => l.state is State.FoodWait or State.FoodOrder);
        player.NoErrors();
    }

    /// <summary>Somebody who is hungry and has nothing at home.</summary>
    static AgentLodgerData InLine(Player player)
    {
        var lodger = House.GetAllLiveInLodgers().First(l => l.ActionAvaliable);
        foreach (var key in lodger.Room!.food.Keys.ToList()) GameManager.network.RoomDelFood(lodger.Room.id, key);
        player.Own(me =>
        {
            me.Get<Bag>().Add("F1003", 10);
            me.Get<Lodgers>().Find(lodger.template)!.sat = 20;
        });
        player.Wait(0.3f);
        GameRenderManager.Instance.ResetCamera(43);
        (lodger.Satiety, lodger.lodgerAction) = (0, null);
        lodger._stateMachine.FinishState();
        player.Until(() => lodger.state == State.FoodWait, 1, "somebody is hungry");
        player.Wait(0.1f);
        return lodger;
    }

    static Vector2 Dish(Player player) => InView.MiddleOf(player.App.Canvas(CanvasLayer.Top).All<UIProp>().First(c => c.Id == "F1003"));

    static void Hand(Player player, AgentLodgerData lodger)
    {
        player.Drag(Dish(player), App.Current.World.Camera.ToScreen(People.Find(lodger)!.Position + Vector2.UnitY) + new Vector2(0, 70));
        player.Wait(0.3f);
    }

    [Fact]
    public void The_player_serves_somebody_in_line_himself()
    {
        using var player = new Player();
        var lodger = InLine(player);
        player.TapAt(App.Current.World.Camera.ToScreen(new(43, -0.4f)));
        player.Until(() => lodger.Arriving && People.Find(lodger) != null, 60, "he stands in line");
        player.Wait(2);
        player.Picture("kitchen-serve-line");
        int dishes = GameManager.game._bag.GetPropAmount("F1003");
        // Nobody pays on a full counter.
        int till = GameManager.game._cookMoney;
        GameManager.game._cookMoney = EAT_DROP_Data.Full;
        Hand(player, lodger);
        player.See("先收起来吧");
        Assert.Equal(State.FoodWait, lodger.state);
        GameManager.game._cookMoney = till;
        Hand(player, lodger);
        Assert.Equal((State.Food, dishes - 1), (lodger.state, GameManager.game._bag.GetPropAmount("F1003")));
        Assert.Empty(House.FoodWaitingLodgers);
        // Who is full buys nothing more.
        player.Own(me => me.Get<Lodgers>().Find(lodger.template)!.sat = 100);
        GameManager.network.CookEat(lodger.template, "F1003");
        player.Wait(0.3f);
        Assert.Equal(dishes - 1, GameManager.game._bag.GetPropAmount("F1003"));
    }

    [Theory]
    [InlineData(State.FoodWait)]
    [InlineData(State.FoodOrder)]
    public void Whose_fridge_is_filled_meanwhile_leaves_the_line_and_eats_at_home(State waits)
    {
        using var player = new Player();
        var lodger = InLine(player);
        GameRenderManager.Instance.ShowRoom(lodger.Room!);
        player.Wait(0.5f);
        player.Tap("冰箱");
        player.Until(() => lodger.state == waits, 60, "his turn");
        player.TapAt(Dish(player));
        player.Until(() => lodger.state == State.Normal, 30, "the way home");
        Assert.True(lodger.lodgerAction?.IsEating);
        Assert.Empty(House.FoodWaitingLodgers);
        player.Until(() => lodger.Satiety > 20, 60, "a meal");
        Assert.Equal(0, lodger.Room!.foodCount);
    }
}
