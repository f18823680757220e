using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class DogChestTests
{
    const string Car = "Car101";

    static CarrierInfo? trip() => GameManager.selfGame._exploreData.GetCarByID(Car);

    static void MeetDog(Player player)
    {
        player.Own(me => me.Get<Purse>().Add("M8", 20));
        for (int i = 0; i < 20 && trip() is not { _chest: true }; i++)
        {
            if (trip() != null) GameManager.network.AdvOutFinish(Car);
            player.Wait(0.2f);
            GameManager.network.AdvCarOut("M0101", Car, [GameManager.game.Apartment._clerks.Values.Where(c => c.IsFree).MaxBy(c => c._sp)!.gID], []);
            player.Wait(0.2f);
            GameManager.network.AdvOutFinish(Car, AdvRecallWayEnum.ADV_RETURN_TICKET);
            player.Wait(0.2f);
        }
        Assert.True(trip()?._chest);
        player.CloseAll();
    }

    [Fact]
    public void Whoever_unloads_is_led_to_the_dog_and_may_send_it_home()
    {
        using var player = new Player();
        MeetDog(player);
        TaskWayTests.Follow(player, 216);
        player.Wait(1);
        player.Tap("奇遇");
        player.Tap("收获");
        // What is lost is named, one after the other.
        while (!player.Texts().Contains("去看看箱子")) { player.Tap("卸货回家"); player.Wait(0.3f); }
        player.Press(Key.Enter);
        Assert.True(trip()?._chest);
        player.Tap("让它回家");
        player.Picture("chest-given-up");
        Assert.False(trip()!._chest);
        player.Tap("收获");
        while (player.Texts().Contains("卸货回家")) { player.Tap("卸货回家"); player.Wait(0.5f); }
        player.Wait(0.5f);
        // He stands where he was sent from.
        Assert.Null(trip());
        Assert.Equal((EnumArea.Hall, null), (GameRenderManager.Instance.CurrentAreaType, UIExploreMapList.Shown));
        player.NoErrors();
    }

    [Fact]
    public void A_chest_met_on_the_way_opens_for_a_ticket()
    {
        using var player = new Player();
        MeetDog(player);
        GameRenderManager.Instance.ShowArea(EnumArea.Station);
        player.Wait(1);
        player.Touch(player.App.World.All<CarFigure>().First().Parent!);
        player.Wait(1);
        player.Picture("chest-report");
        player.See("小狗的箱子");
        player.Press(Key.Escape);
        player.Picture("chest-camp");
        player.Tap("dog");
        player.Picture("chest-closed");
        long had = GameManager.game.Money;
        player.Tap("用广告券");
        player.Picture("chest-opens");
        player.Wait(3);
        player.Picture("chest-gifts");
        Assert.Equal(had + 400, GameManager.game.Money);
        Assert.False(trip()!._chest);
        player.NoErrors();
    }
}
