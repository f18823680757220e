using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class BoatTests
{
    [Fact]
    public void The_boat_is_waited_for_boarded_and_stroked()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.WorldMap);
        player.Wait(1);
        player.Picture("boat-town");
        player.Tap("harbour");
        player.Picture("boat-wait");
        player.Until(() => GameManager.selfGame.catBoat.IsAppear, 150, "the boat");
        player.Wait(1.5f);
        player.Picture("boat-ticket");
        player.Tap("上船");
        player.Wait(1);
        for (int i = 0; i < 3; i++) { player.Tap("boat"); player.Wait(0.3f); }
        player.Picture("boat-stroked");
        player.Wait(3);
        Assert.Equal(17, GameManager.selfGame.catBoat._collectTimes);
        player.Press(Key.Escape);
        player.Picture("boat-town-again");
        player.Tap("harbour");
        player.Wait(1);
        while (GameManager.selfGame.catBoat._collectTimes > 0 && GameManager.selfGame.catBoat.IsAppear) { player.Tap("boat"); player.Wait(0.1f); }
        player.Until(() => player.Texts().Contains("这趟摸到的"), 12, "the finds");
        player.Wait(1);
        player.Picture("boat-finds");
        player.Tap("收下");
        // It has sailed: a whistle brings it back sooner.
        player.Tap("harbour");
        double left = GameManager.selfGame.catBoat._intervalTime;
        player.Tap(ConfigManager.Instance.GetCfgProp("BT001")!.Name);
        player.Tap("less");
        player.SeeNot("吹响");
        player.Tap(ConfigManager.Instance.GetCfgProp("BT001")!.Name);
        player.Tap("吹响 -10分");
        player.Wait(0.5f);
        player.Picture("boat-whistle");
        player.See("-10分");
        Assert.InRange(left - GameManager.selfGame.catBoat._intervalTime, 600, 605);
        // After the last film of the day none is offered.
        for (int films = GameManager.selfGame.GetAdLeftNum("ADT006"); films > 0; films--)
            for (int i = 0; i < 2; i++) player.Tap("用广告券");
        player.SeeNot("用广告券");
        player.NoErrors();
    }

    /// <summary>Pays so that it comes at once.</summary>
    internal static void CallBoat(Player player)
    {
        GameRenderManager.Instance.ShowArea(EnumArea.WorldMap);
        player.Wait(0.5f);
        player.Tap("harbour");
        player.Tap("马上来");
        player.TapAt(player.Middle("马上来"));
        player.Until(() => player.Texts().Contains("上船"), 2, "the boat");
    }

    [Fact]
    public void The_boat_feels_a_finger_that_is_drawn_over_its_fur()
    {
        using var player = new Player();
        CallBoat(player);
        player.Wait(0.5f);
        // The finger slips a little on the button, too.
        var board = player.Middle("上船");
        player.Drag(board, board + new System.Numerics.Vector2(16, 6), 0.1f);
        player.Until(() => UICatBoat.Shown != null, 2, "the deck");
        player.Wait(0.5f);
        int left = GameManager.selfGame.catBoat._collectTimes;
        player.Drag(new(400, 900), new(700, 1000));
        player.Wait(0.5f);
        Assert.Equal(left - 1, GameManager.selfGame.catBoat._collectTimes);
        // Quick strokes count as well.
        for (int i = 0; i < 4; i++) { player.TapAt(new(540, 1000)); player.Wait(0.15f); }
        player.Wait(0.5f);
        Assert.Equal(left - 5, GameManager.selfGame.catBoat._collectTimes);
        player.NoErrors();
    }

    /// <summary>Something comes into his bag while the panel is on its way out.</summary>
    [Fact]
    public void Whoever_has_waited_for_the_boat_is_asked_for_one_ticket()
    {
        using var player = new Player();
        CallBoat(player);
        player.Own(me => me.Get<Bag>().Add("MT101", 1));
        player.Wait(0.5f);
        player.Tap("上船");
        player.Wait(0.5f);
        Assert.NotNull(UICatBoat.Shown);
        Assert.Null(UIMessageBox.Shown);
        player.NoErrors();
    }

    /// <summary>Where he was about to touch one price, another one would stand.</summary>
    [Theory, InlineData("加长码头", "码头升级"), InlineData("马上来", "是否消耗")]
    public void The_boat_does_not_take_away_what_the_player_is_deciding(string button, string question)
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.WorldMap);
        player.Wait(0.5f);
        player.Tap("harbour");
        player.Tap(button);
        player.Until(() => GameManager.selfGame.catBoat.IsAppear, 150, "the boat");
        player.Wait(2);
        player.See(question);
        player.SeeNot("买票上船");
        player.Press(Key.Escape);
        player.Wait(1.5f);
        player.See("买票上船");
        player.NoErrors();
    }

    [Fact]
    public void A_film_for_a_boat_that_has_come_by_itself_is_not_counted()
    {
        using var player = new Player();
        int Films() => GameManager.selfGame.GetAdLeftNum("ADT006");
        int films = Films();
        player.Own(me => me.Get<Purse>().Pay(Coins.AdTickets, me.Get<Purse>()[Coins.AdTickets]));
        GameRenderManager.Instance.ShowArea(EnumArea.WorldMap);
        player.Wait(0.5f);
        player.Tap("harbour");
        player.Tap("看短片");
        player.Until(() => GameManager.selfGame.catBoat._intervalTime < 9, 150, "the last seconds");
        player.Tap("看短片");
        player.Wait(12.5f);
        player.Tap("领奖励");
        player.Wait(0.5f);
        player.See("船自己先到了，这次机会还留着");
        Assert.Equal(films, Films());
    }

    [Fact]
    public void A_larger_boat_takes_the_place_of_the_one_at_the_pier_without_a_whistle()
    {
        using var player = new Player();
        CallBoat(player);
        player.CloseAll();
        player.Tap("boat-up");
        player.Wait(3);
        var before = player.App.Sounds.Playing;
        player.TapAt(player.Middle("加长"));
        player.Wait(0.1f);
        Assert.Equal(("2", 2), (GameRenderManager.Instance.CurrentArea!["boat"]!.State, GameManager.selfGame.catBoat._level));
        Assert.DoesNotContain(player.App.Sounds.Playing.Except(before), sound => sound.Name == "callship");
        player.NoErrors();
    }

    /// <summary>The next one comes first, though the level opens the largest.</summary>
    [Theory, InlineData(2), InlineData(3)]
    public void A_larger_boat_that_a_new_level_offers_is_the_one_that_comes(int level)
    {
        using var player = new Player();
        player.Own(me =>
        {
            if (level == 3) me.Get<Switches>().Unlock((Opens.Boat, "MC02"));
            me.Get<Purse>().Add("M1", 900_000);
            me.Get<Purse>().Add("M17", player.Server.Tables.GetCfgApartmentLevel(23)!.expTotal - me.Get<Purse>()["M17"]);
        });
        player.Tap("任务");
        player.Until(() => player.Texts().Contains("收下"), 5, "the gifts");
        player.Tap("收下");
        player.Wait(1);
        player.Tap("现在开放");
        player.Wait(3);
        Assert.Equal(level, GameManager.selfGame.catBoat._level);
        player.NoErrors();
    }
}
