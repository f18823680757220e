using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Server;
using Purse = Lamplight.Server.Purse;

namespace Lamplight.Tests.Play;

public sealed class FairTests
{
    [Fact]
    public void The_first_game_is_a_present_also_for_a_poor_house()
    {
        using var player = new Player(empty: true);
        player.Own(me =>
        {
            me.Get<Switches>().Unlock((Opens.Place, Opens.Fair));
            me.Get<Purse>().Pay("M1", me.Get<Purse>()["M1"]);
        });
        GameRenderManager.Instance.ShowArea(EnumArea.Playground);
        player.Wait(0.5f);
        player.Tap("cards");
        player.See("第一个游戏免费");
        player.Picture("fair-present");
        // Another one than that of the tent which he has touched.
        player.Tap("选它");
        player.Wait(1);
        player.SeeNot("第一个游戏免费");
        player.Tap("开始游戏");
        Assert.True(GameManager.Instance.smallGaming);
        player.NoErrors();
    }

    [Fact]
    public void A_game_is_thought_out_and_played_and_its_coins_buy_prizes()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Playground);
        player.Wait(2);
        player.Picture("fair");
        player.Tap("cards");
        player.See("研究时间");
        player.Picture("fair-new");
        player.TapAt(InView.MiddleOf(Of("GAME001").All<Button>().First(b => b.Says == "研究")));
        player.Wait(1);
        player.Picture("fair-soon");
        player.WaitHours(0.35f);
        player.See("开始游戏");
        player.Picture("fair-list");
        player.TapAt(InView.MiddleOf(Of("GAME004").Find("stages")!));
        player.Wait(0.5f);
        player.See("8分起");
        player.Picture("fair-stages");
        player.Tap("close");
        player.Tap("开始游戏");
        Assert.True(GameManager.Instance.smallGaming);
        player.Wait(5);
        player.Tap("exit");
        player.Tap("继续玩");
        player.Wait(1);
        player.Tap("exit");
        player.Picture("fair-exit");
        player.See("会失去奖励哦");
        player.Tap("确定");
        player.See("今天请你玩一局");
        player.Tap("开始游戏");
        player.Wait(64.5f);
        player.See("游戏失败");
        player.Wait(1);
        player.Picture("fair-lost");
        player.Tap("收好，回去");
        player.See("今天还能免费玩3次");
        player.Tap("back");
        player.Own(me => me.Get<Purse>().Add("M14", 100));
        player.Tap("prizes");
        player.Picture("fair-prizes");
        player.Tap("金币奖品");
        player.Picture("fair-prizes-gold");
        player.Tap("换走");
        player.Wait(1);
        Assert.Equal(62, GameManager.selfGame.CoinGold);
        player.Tap("收下");
        // What was chosen stays chosen.
        player.Tap("抱抱券");
        for (int left = 37; left > 0; left -= 25)
        {
            player.Tap("换走");
            player.Tap("收下");
            Assert.Equal(left, GameManager.selfGame.CoinGold);
        }
        player.NoErrors();

        UISmallGameListItem Of(string game) => player.App.Canvas(CanvasLayer.Top).All<UISmallGameListItem>().First(i => i.Game.id == game);
    }

    /// <summary>He goes to the fair, where a game for several people has been thought out, and chooses it.</summary>
    internal static void Open(Player player, string game)
    {
        player.Own(me => me.Get<Fair>().Bring(game));
        GameRenderManager.Instance.ShowArea(EnumArea.Playground);
        player.Wait(0.5f);
        player.Tap("cards");
        player.Tap(game == CfgSmallGameMulti.AeroplaneChess ? "多人游戏" : "双人游戏");
        player.Tap(game);
    }

    /// <summary>He looks for others there.</summary>
    internal static void Meet(Player player, string game)
    {
        Open(player, game);
        player.Tap("匹配对局");
    }

    /// <summary>He is about to invite a friend there.</summary>
    /// <returns>Where he has to touch for that.</returns>
    internal static Vector2 OpenInvitation(Player player, string game, string friend)
    {
        Open(player, game);
        player.Tap("邀请好友");
        return BesideFriend(player, friend);
    }

    static Vector2 BesideFriend(Player player, string friend) =>
        InView.MiddleOf(player.App.Canvas(CanvasLayer.Top).All<UISmallGameInviteItem>().Concat(player.App.Canvas(CanvasLayer.Message).All<UISmallGameInviteItem>())
            .First(item => item.First<UIFriendItem>()!.Who.fid == friend).First<Button>()!);

    internal static void Invite(Player player, string game, string friend) => player.TapAt(OpenInvitation(player, game, friend));

    [Fact]
    public void Whoever_waits_for_others_finds_a_neighbour()
    {
        using var player = new Player();
        Open(player, CfgSmallGameMulti.FiveInARow);
        player.Picture("fair-two");
        player.Tap("匹配对局");
        player.See("匹配中");
        player.Picture("fair-waiting");
        player.Tap("不等了");
        player.Wait(8);
        Assert.False(GameManager.Instance.smallGaming);
        player.See("今天还能免费玩3次");
        player.Tap("匹配对局");
        player.Until(() => GameManager.Instance.smallGaming, 8, "a game");
        player.Wait(0.5f);
        player.SeeNot("匹配中");
        player.NoErrors();
    }

    /// <summary>A clerk sits down with him, at the fair as at home; nobody is in a hurry, and nothing is paid.</summary>
    [Fact]
    public void Alone_he_practises_with_whoever_has_time()
    {
        using var player = new Player();
        Open(player, CfgSmallGameMulti.FiveInARow);
        player.Tap("练一盘");
        player.Wait(1);
        player.Picture("practice");
        player.Tap("exit");
        player.See("游戏正在进行中，是否退出？");
        Assert.Equal(0, player.App.Clock.Scale);
        player.Tap("确定");
        player.See("今天还能免费玩3次");
        player.Tap("back");

        GameRenderManager.Instance.ShowArea(EnumArea.Joy);
        player.Wait(2);
        player.Tap("board");
        player.Picture("game-table");
        player.Tap("弹指足球");
        player.See("先在游园会研究这个游戏吧");
        player.Tap("飞行棋");
        player.Wait(1);
        Assert.IsType<SGFlightChess>(GameManager.Instance._smallGame);
        player.NoErrors();
    }

    [Fact]
    public void A_friend_is_invited_comes_and_plays()
    {
        using var player = new Player();
        Open(player, CfgSmallGameMulti.FiveInARow);
        player.Tap("邀请好友");
        player.Picture("fair-invite");
        player.TapAt(BesideFriend(player, GameManager.selfGame._social._friendList.First(f => f.ol == 1).fid));
        player.Wait(1);
        player.Picture("fair-room");
        player.See("邀请中");
        // Who has no time now may have some later.
        var friend = GameManager.selfGame._social._onlineSgPlayers[1].fid;
        for (int i = 0; i < 5 && GameManager.selfGame._social._onlineSgPlayers is not [_, { rd: 1 }]; i++)
        {
            if (i > 0)
            {
                player.Tap(player.Texts().Contains("重新添加") ? "重新添加" : "邀请");
                player.TapAt(BesideFriend(player, friend));
            }
            player.Wait(14);
        }
        player.Picture("fair-room-ready");
        player.Tap("开始");
        player.Wait(1);
        player.Picture("fair-room-game");
        Assert.NotNull(player.Server.Matches.Of(GameSaveLoad.UUID));
        player.Wait(20);
        var match = player.Server.Matches.Of(GameSaveLoad.UUID)!;
        player.Server.Work("he gives up", () => match.Leave(1));
        player.Wait(1.5f);
        player.Picture("fair-room-won");
        player.Tap("再来一局");
        player.Wait(1);
        player.Picture("fair-room-again");
        player.See("邀请中");
        Assert.Equal(friend, GameManager.selfGame._social._onlineSgPlayers[1].fid);
        player.Tap("散了吧");
        Assert.False(GameManager.Instance.smallGaming);
        player.NoErrors();
    }

    [Fact]
    public void A_neighbour_asks_for_a_game_and_the_player_finds_his_room()
    {
        using var player = new Player();
        player.Own(me => me.Get<Fair>().Bring("GAME302"));
        for (int i = 0; i < 90 && GameManager.storage.GetInvite().Count == 0; i++) player.WaitHours(0.01f);
        player.Wait(1);
        player.Picture("fair-asked");
        player.Tap("一起玩");
        player.Wait(1);
        player.Picture("fair-guest");
        // Whoever touches it twice is still there.
        var ready = player.Middle("准备");
        player.Tap("准备");
        player.TapAt(ready);
        player.Picture("fair-guest-ready");
        player.Until(() => player.Server.Matches.Of(GameSaveLoad.UUID) != null, 20, "the game");
        player.NoErrors();
    }

    /// <summary>Only to friends who still wait for him he leaves the house that he visits.</summary>
    [Fact]
    public void A_visitor_is_asked_for_a_game_and_goes_home_for_it()
    {
        using var player = new Player();
        player.Own(me => me.Get<Fair>().Bring("GAME302"));
        VisitTests.Go(player, "不急的老梁");
        player.Until(() => GameManager.Instance._visitMode, 10, "the visit");
        player.Wait(1);
        player.CloseAll();
        GameManager.storage.AddInvite(new() { gameId = "GAME302", fid = "N0001", fnm = "邻居", ims = GameManager.selfGame._serverTimestamp + 60_000 });
        GameInvite.ShowOverPanels();
        player.Wait(1);
        player.Tap("一起玩");
        player.See("邀请已失效");
        Assert.True(GameManager.Instance._visitMode);

        for (int i = 0; i < 90 && GameManager.storage.GetInvite().Count == 0; i++) player.WaitHours(0.01f);
        player.Wait(1);
        player.Picture("fair-asked-abroad");
        player.Tap("一起玩");
        player.Wait(1);
        player.See("准备");
        Assert.False(GameManager.Instance._visitMode);
        player.NoErrors();
    }

    [Fact]
    public void Several_invitations_stand_below_each_other_and_each_ends_in_its_time()
    {
        using var player = new Player();
        for (int i = 1; i <= 3; i++) GameManager.storage.AddInvite(new() { gameId = "GAME302", fid = $"N000{i}", fnm = i < 3 ? $"邻居{i}" : "夏天夜里慢慢亮灯的小公寓", ims = GameManager.selfGame._serverTimestamp + i * 6000 });
        player.Wait(2);
        player.Tap("查看更多(3)");
        player.Wait(5);
        player.Picture("fair-invitations");
        var rows = player.App.Canvas(CanvasLayer.Top).All<UISgInviteItem>().ToList();
        Assert.Equal(3, rows.Count);
        for (int i = 1; i < 3; i++) Assert.True(rows[i].Position.Y >= rows[i - 1].Position.Y + rows[i - 1].Height);
        Assert.Equal(["邀请已失效", null, null], rows.Select(row => row.All<Button>().Last().Why));
        // However long a name is, the time that is left is written out.
        var left = rows[2].All<Label>().Last();
        Assert.True(left.Width >= new Label(left.Text, left.FontSize).Preferred.X);
        Assert.True(left.ScreenRect.Right < rows[2].All<Button>().First().ScreenRect.Left);
        // Who lacks the game is led to where he can think it out.
        player.TapAt(InView.MiddleOf(rows[2].All<Button>().Last()));
        player.Wait(1);
        player.See("游戏未研发");
        player.See("匹配对局");
        player.Picture("fair-invited");
        player.NoErrors();
    }

    [Fact]
    public void An_invitation_waits_until_a_question_is_answered()
    {
        using var player = new Player();
        player.Tap("设置");
        player.Tap("回到门口");
        GameManager.storage.AddInvite(new() { gameId = "GAME302", fid = "N0001", fnm = "邻居", ims = GameManager.selfGame._serverTimestamp + 60_000 });
        GameInvite.ShowOverPanels();
        player.Wait(1);
        player.SeeNot("邀请");
        player.Tap("再想想");
        player.Tap("invitations");
        player.Tap("拒绝");
        Assert.Empty(GameManager.storage.GetInvite());
        player.NoErrors();
    }

    /// <summary>It comes before his finger, or while that is down.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_invitation_takes_no_touch_that_was_meant_for_the_house(bool before)
    {
        using var player = new Player();
        Vector2 answer = new(170, 1345);
        bool heard = false;
        var thing = new TapArea { Size = new(2), Tapped = () => heard = true, ComesFirst = true };
        player.App.World.Add(thing);
        thing.Position = player.App.World.Camera.ToWorld(answer);
        if (before) Invite();
        player.Fingers.Down(answer);
        player.Step();
        if (!before) Invite();
        player.Fingers.Up(answer);
        player.Step();
        Assert.True(heard);
        player.Wait(1);
        player.See("下次吧");
        player.TapAt(answer);
        player.Wait(0.5f);
        player.SeeNot("下次吧");
        player.NoErrors();

        void Invite()
        {
            GameManager.storage.AddInvite(new() { gameId = "GAME302", fid = "N0001", fnm = "邻居", ims = GameManager.selfGame._serverTimestamp + 60_000 });
            EventController.Invoke(EnumEvent.OnPlayInvite);
            player.Step();
        }
    }

    /// <summary>It runs out under his finger, and the next one slides there.</summary>
    [Fact]
    public void An_answer_is_for_the_invitation_that_he_has_read()
    {
        using var player = new Player();
        for (int i = 1; i <= 2; i++) GameManager.storage.AddInvite(new() { gameId = "GAME302", fid = $"N000{i}", fnm = $"邻居{i}", ims = GameManager.selfGame._serverTimestamp + i * 3500 });
        player.Until(() => player.Texts().Any(t => t.Contains("邻居1")), 2, "the first");
        var no = player.Middle("下次吧");
        while (GameManager.storage.GetInvite().Count > 1) player.Step();
        player.See("邻居1");
        player.TapAt(no);
        player.See("邻居2");
        player.TapAt(no);
        player.Wait(1);
        player.See("邻居2");
        while (GameManager.storage.GetInvite().Count > 0) player.Step();
        player.TapAt(no);
        player.SeeNot("邻居2");
        player.NoErrors();
    }

    [Fact]
    public void An_invitation_covers_no_button_of_a_panel()
    {
        using var player = new Player();
        foreach (var panel in new[] { "罐头", "毛球", "信箱", "任务", "装修" })
        {
            player.Tap(panel);
            player.Wait(1);
            var buttons = Reached();
            GameManager.storage.AddInvite(new() { gameId = "GAME302", fid = "N0001", fnm = "邻居", ims = GameManager.selfGame._serverTimestamp + 6000 });
            GameInvite.ShowOverPanels();
            player.Wait(1);
            player.See("邀请");
            player.Picture($"fair-ticket-{panel}");
            Assert.Empty(buttons.Except(Reached()));
            player.Wait(6);
            player.Press(Key.Escape);
        }
        player.NoErrors();

        // A thing that can be pulled out of its cell lies over that.
        List<Pressable> Reached() => [.. player.App.Canvas(CanvasLayer.Top).All<Pressable>().Where(b => b.Tapped != null
            && ((float[])[0.25f, 0.5f]).All(part => player.App.HitTest(new(b.ScreenRect.Left + part * b.ScreenRect.Width, b.ScreenRect.MidY))?.Above<Pressable>() == b))];
    }

    [Fact]
    public void In_a_wide_window_an_invitation_is_seen_once_also_beside_a_panel()
    {
        using var player = new Player();
        player.Resize(1280, 720);
        GameManager.storage.AddInvite(new() { gameId = "GAME302", fid = "N0001", fnm = "邻居", ims = GameManager.selfGame._serverTimestamp + 60_000 });
        GameInvite.ShowOverPanels();
        for (int i = 0; i < 2; i++)
        {
            player.Wait(1.2f);
            Assert.Single(player.Texts(), t => t.Contains("邀你一起"));
            player.Tap("背包");
            player.Wait(1.2f);
            Assert.Single(player.Texts(), t => t.Contains("邀你一起"));
            player.Picture("fair-asked-beside");
            player.Press(Key.Escape);
        }
    }

    [Fact]
    public void After_a_broken_line_the_room_of_friends_is_still_there()
    {
        using var player = new Player();
        var invite = OpenInvitation(player, CfgSmallGameMulti.FiveInARow, GameManager.selfGame._social._friendList.First(f => f.ol == 1).fid);
        player.LoseAnswer(() => player.TapAt(invite));
        // What he plays alone makes way for the room.
        player.Tap("练一盘");
        Assert.True(GameManager.Instance.smallGaming);
        player.Until(() => GameManager.network.LoginDone, 20, "a new line");
        player.Wait(1);
        player.See("散了吧");
        player.CutLine();
        player.Until(() => !GameManager.network.LoginDone, 20, "the end of the line");
        player.Until(() => GameManager.network.LoginDone, 60, "a new line");
        player.Wait(1);
        player.See("散了吧");
        Assert.Equal(GameSaveLoad.UUID, GameManager.selfGame._social._onlineSgPlayers[0].fid);
        player.NoErrors();
    }
}
