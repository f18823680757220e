using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Server;
using Purse = Lamplight.Server.Purse;

namespace Lamplight.Tests.Play;

public sealed class SmallGameTests
{
    [Fact]
    public void Memory_cards_are_played_to_the_end_and_paid()
    {
        using var player = new Player();
        var game = player.Game<SGFlipCardManager>();
        player.Wait(0.5f);
        player.Picture("flipcard-count");
        player.Wait(3);
        int gold = GameManager.selfGame.CoinGold;
        var (one, other) = (game.Cards[0], game.Cards.First(c => c.Animal != game.Cards[0].Animal));
        player.TapAt(InView.MiddleOf(one));
        player.TapAt(InView.MiddleOf(other));
        player.Wait(1.5f);
        Assert.False(one.IsInFront || one.IsOver);
        PlayCards(player, game);
        player.Wait(1.5f);
        player.Picture("flipcard-result");
        player.See("游戏胜利");
        Assert.Equal(gold + 5, GameManager.selfGame.CoinGold);
        // He still taps when the game is over; later he leaves with a touchpad, whose taps last no frame.
        player.TapAt(new(540, 700));
        player.TapAt(new(540, 700));
        player.Wait(1);
        var leave = UISmallGameResult.Shown!.All<Button>().First(b => b.Text == "收好，回去").ScreenRect;
        player.Fingers.Down(new(leave.MidX, leave.MidY));
        player.Fingers.Up(new(leave.MidX, leave.MidY));
        player.Wait(0.5f);
        Assert.False(GameManager.Instance.smallGaming);
        player.NoErrors();
    }

    [Fact]
    public void Who_still_plays_when_the_game_is_over_does_not_touch_its_result_away()
    {
        using var player = new Player();
        player.Game<SGConveyorManager>();
        player.Until(() => UISmallGameResult.Shown != null, 90, "the end");
        player.Wait(0.9f);
        // The chopsticks are let go when the button is.
        player.Drag(new(730, 1690), new(730, 1690), 0.2f);
        player.Wait(0.2f);
        player.TapAt(new(540, 300));
        Assert.True(GameManager.Instance.smallGaming);
        player.Press(Key.Enter);
        Assert.False(GameManager.Instance.smallGaming);
        player.NoErrors();
    }

    /// <summary>A friend has called him away from the can store.</summary>
    [Fact]
    public void The_music_of_a_panel_goes_on_after_a_game()
    {
        using var player = new Player();
        player.Tap("罐头");
        player.Wait(2);
        player.Game<SGBananaManager>();
        player.Wait(2);
        Assert.Equal(["bgm-jieshuiguo"], Music());
        Leave(player);
        player.Wait(2);
        Assert.Equal(["bgm-chouka"], Music());
        player.Press(Key.Escape);
        player.Wait(2);
        Assert.StartsWith("bgm-day", Assert.Single(Music()));
        player.NoErrors();

        List<string> Music() => [.. player.App.Sounds.Playing.Select(s => s.Name).Where(n => n.StartsWith("bgm"))];
    }

    [Fact]
    public void The_help_stops_time_and_a_game_that_ends_meanwhile_lets_it_go_on()
    {
        using var player = new Player();
        var game = player.Game<SGFlipCardManager>("LY04");
        player.Wait(4);
        player.Tap("help");
        player.Picture("flipcard-help");
        Assert.Equal(0, player.App.Clock.Scale);
        // He asks again while it goes.
        var mark = player.Middle("help");
        player.Hold(Key.Escape, 0.05f);
        player.TapAt(mark);
        player.Wait(0.5f);
        Assert.Equal(1, player.App.Clock.Scale);
        player.Tap("help");
        Assert.Equal(0, player.App.Clock.Scale);
        GameManager.EndSmallGame();
        Assert.Equal(1, player.App.Clock.Scale);
        player.NoErrors();
    }

    /// <summary>Whatever the game: it comes up, alone as for a lodger, and leaves nothing behind.</summary>
    [Fact]
    public void Every_game_can_be_begun_and_left()
    {
        using var player = new Player();
        var tables = ConfigManager.Instance;
        player.Own(me =>
        {
            foreach (var game in tables._cfgSgSingle) me.Get<Fair>().Bring(game.id);
            me.Get<Purse>().Add("M5", 20);
        });
        var games = tables._cfgSgSingle.Concat<CfgSmallGame>(tables._cfgSgMulti).Select(g => (g.res, (SGWish?)null)).Concat(tables._cfgLodgerGame.Select(g => (g.path, (SGWish?)new SGWish("", "L001", g))));
        foreach (var (res, wish) in games.Where(g => GameManager.HasSmallGame(g.Item1)).ToList())
        {
            Assert.NotNull(GameManager.PlaySmallGame(res, wish));
            player.Wait(5);
            player.Picture($"game-{wish?.Row.id ?? res}");
            if (!anywhere.Contains(res)) TouchDesk(player, res);
            Leave(player);
            player.Wait(1.5f);
            if (GameManager.Instance.smallGaming) player.Tap(player.Texts().First(text => text is "离开" or "回去" or "收好，回去"));
            player.Wait(0.3f);
            Assert.Equal((false, 1), (GameManager.Instance.smallGaming, player.App.Clock.Scale));
            Assert.True(player.Errors.Count == 0, $"{res}: {string.Join("; ", player.Errors)}");
        }
    }

    /// <summary>Who plays these with a single touch may touch where he likes.</summary>
    static readonly string[] anywhere = ["FriedEgg", "Icecream", "MusicGame", "Banana"];

    /// <summary>What lies round the others in a wide window is no part of them.</summary>
    static void TouchDesk(Player player, string res)
    {
        player.Resize(1600, 900);
        var before = Points();
        foreach (float x in new[] { -900, -60, 1140, 1980 })
            foreach (float y in new[] { 400, 1100, 1650 }) player.TapAt(new(x, y));
        Assert.True(UISmallGameResult.Shown == null && before.SequenceEqual(Points()), $"{res}: {string.Join(", ", before)} became {string.Join(", ", Points())}");
        player.Resize(1080, 1920);

        static List<string> Points() => [.. GameManager.Instance._smallGame!.All<Pill>().Select(p => p.Says).Where(text => int.TryParse(text, out _))];
    }

    /// <summary>Whoever wins gets thanks, whoever leaves early does not; either way the wish has been answered.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_lodger_asks_for_a_game_and_hears_how_it_ended(bool wins)
    {
        using var player = new Player();
        Ask(player, "L031");
        player.Answer("好，这就来");
        var game = Assert.IsType<SGFlipCardManager>(GameManager.Instance._smallGame);
        player.Wait(3.5f);
        player.See("目标 9");
        if (wins) PlayCards(player, game);
        else player.Tap("exit");
        player.Wait(wins ? 2 : 0);
        player.Tap(wins ? "回去" : "确定");
        Assert.False(GameManager.Instance.smallGaming);
        Assert.Empty(GameManager.selfGame._missionData);
        Assert.Equal(wins, UIReward.Shown != null);
        player.NoErrors();
    }

    /// <summary>Also while he still sees the last pair.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Who_has_won_and_closes_the_window_is_thanked_all_the_same(float seconds)
    {
        using var player = new Player();
        Ask(player, "L031");
        player.Answer("好，这就来");
        player.Wait(3.5f);
        PlayCards(player, (SGFlipCardManager)GameManager.Instance._smallGame!);
        player.Wait(seconds);
        var me = player.Server.Find(GameSaveLoad.UUID)!;
        int had = me.Get<Purse>()["M1"];
        player.App.Quit();
        player.Server.Tick(player.Server.Now);
        Assert.Empty(me.Get<Wishes>().Mine.open);
        Assert.Equal(had + 100, me.Get<Purse>()["M1"]);
        player.NoErrors();
    }

    [Theory]
    [InlineData("L004", "Hotdog")]
    [InlineData("L011", "GomokuLodger")]
    [InlineData("L005", "Icecream")]
    [InlineData("L015", "FlipCard")]
    [InlineData("L014", "Banana")]
    [InlineData("L008", "MusicGame")]
    public void Each_lodger_who_wants_to_play_gets_his_game_and_thanks_for_it(string lodger, string res)
    {
        using var player = new Player(developer: true);
        var network = GameManager.network;
        if (GameManager.game.Apartment.LodgerGet(lodger) == null)
        {
            network.TestEval(TestCommand.AddPendingLodger, lodger);
            player.Wait(0.5f);
            GameManager.game.Apartment.CheckIn(GameManager.game.Apartment.LodgerGet(lodger)!);
            player.Wait(0.5f);
            player.Tap("收下见面礼");
            player.Tap("欢迎回家");
        }
        Ask(player, lodger);
        player.Answer("好，这就来");
        Assert.Equal(res, GameManager.Instance._smallGame?.Name);
        player.Wait(4);
        Win(player, GameManager.Instance._smallGame!);
        player.Until(() => UISmallGameResult.Shown != null, 120, "the end");
        player.Wait(1);
        player.Tap("回去");
        Assert.NotNull(UIReward.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Nobody_is_thrown_into_a_game_and_the_wish_stays()
    {
        using var player = new Player();
        var lodger = Ask(player, "L031");
        player.Answer("改天吧");
        Assert.False(GameManager.Instance.smallGaming);
        Assert.NotNull(lodger.purposeData);

        // What he has spoken of is over when the player answers.
        var spoken = lodger.purposeData!;
        GiveTests.Choose(player, "L031", "聊天");
        lodger.EndPurpose();
        lodger.StartPurpose(new() { key = "other", aid = "MP001", id1 = "L031" });
        player.Answer("好，这就来");
        Assert.False(GameManager.Instance.smallGaming);
        Assert.Contains(spoken, GameManager.selfGame._missionData);
        player.NoErrors();
    }

    /// <summary>What a touch does, a key does, too; behind the help neither does anything.</summary>
    [Fact]
    public void Games_of_one_touch_hear_the_keys()
    {
        using var player = new Player();
        var egg = player.Game<SGFriedEggManager>();
        player.Until(() => egg.IsReady, 5, "the pan");
        player.Tap("help");
        player.Hold(Key.Space, 0.1f);
        Assert.True(egg.IsReady);
        player.Press(Key.Escape);
        player.Hold(Key.Space, 0.1f);
        Assert.False(egg.IsReady);
        Leave(player);

        var ice = player.Game<SGIcecreamManager>();
        player.Wait(4);
        player.Hold(Key.Space, 0.1f);
        float angle = ice.Angle;
        player.Wait(0.2f);
        Assert.Equal(angle, ice.Angle);
        Leave(player);

        var fruit = player.Game<SGBananaManager>();
        player.Wait(4);
        player.Hold(Key.Right, 1);
        Assert.InRange(fruit.All<Picture>().First(p => p.Source.Contains("catcher")).ScreenRect.MidX, 700, 1080);
        player.Hold(Key.A, 4);
        player.Picture("fruitcatch-keys");
        Assert.InRange(fruit.All<Picture>().First(p => p.Source.Contains("catcher")).ScreenRect.MidX, -20, 200);
        player.NoErrors();
    }

    /// <summary>Lets somebody tell what he has on his mind.</summary>
    static AgentLodgerData Ask(Player player, string id)
    {
        var lodger = GameManager.game.Apartment.LodgerGet(id)!;
        // Early in the morning some still sleep.
        if (lodger.IsSleep) lodger._stateMachine.FinishState();
        GiveTests.Choose(player, id, "聊天");
        player.Tap(GameManager.game._lodgerMissionOption!.opts[0].option);
        return lodger;
    }

    internal static void Leave(Player player)
    {
        player.Tap("exit");
        player.Tap("确定");
    }

    /// <summary>Plays until the game is won, or its time may run out.</summary>
    static void Win(Player player, SGGame game)
    {
        switch (game)
        {
            case SGFlipCardManager cards: PlayCards(player, cards); break;
            case SGMusicGameManager song: RhythmTests.Play(player, song); break;
            case SGBananaManager fruit: FruitTests.Catch(player, fruit); break;
            case SGFiveSonWithLease chess: BoardGameTests.PlayToTheEnd(player, chess.First<GomokuBoard>()!, chess._selfPlayer); break;
            case SGHotdogManager stall: while (Misses()) HotdogTests.Serve(player, stall); break;
            case SGIcecreamManager ice: while (Misses()) IcecreamTests.Aim(player, ice); break;
        }

        // The score is the only whole number at the top.
        bool Misses() => UISmallGameResult.Shown == null && game.All<Pill>().Max(p => int.TryParse(p.Says, out int points) ? points : 0) < game._wish!.Row.score;
    }

    static void PlayCards(Player player, SGFlipCardManager game)
    {
        for (int found = 0; found < 9; found++)
        {
            foreach (var card in game.Cards.Where(c => !c.IsOver).GroupBy(c => c.Animal).First()) player.TapAt(InView.MiddleOf(card));
            // The second table is dealt after three pairs.
            player.Wait(found == 2 ? 1.2f : 0.7f);
            if (found == 5) player.Picture("flipcard");
        }
    }
}
