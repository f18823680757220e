using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using Lamplight.Tests.Server;

namespace Lamplight.Tests.Play;

public sealed class VisitTests
{
    static GameRenderManager Scene => GameRenderManager.Instance;
    static CharacterController Traveller => Scene._characterController!;

    static void Arrive(Player player)
    {
        player.Until(() => GameManager.Instance._visitMode, 8, "the friend's house");
        player.Wait(1);
    }

    static void Listen(Player player)
    {
        while (UIManager.GetActiveUI(UIType.StoryDialog) != null) player.TapAt(new(540, 1500));
        player.Wait(0.2f);
    }

    /// <summary>Sends the traveller there and waits for him.</summary>
    static void Walk(Player player, Vector2 to)
    {
        for (int tries = 0; tries < 12 && Vector2.Distance(Traveller.Position, to) > 0.8f; tries++)
        {
            var at = player.App.World.Camera.ToScreen(to);
            player.TapAt(new(Math.Clamp(at.X, 60, 1020), Math.Clamp(at.Y, 700, 1640)));
            player.Until(() => !Traveller.IsWalking, 12, "the end of the way");
        }
    }

    [Fact]
    public void The_player_takes_the_tram_to_a_friend_walks_about_and_comes_home()
    {
        using var player = new Player();
        StaticData.DoJump(120);
        player.Wait(2);
        player.Picture("station");
        player.Tap("nest");
        player.Wait(1);
        player.Picture("station-egg");
        player.Tap("收下");
        player.Tap("door");
        player.Wait(1);
        player.Picture("visit-start");
        player.Tap("不急的老梁");
        player.Tap("出发");
        player.Wait(1);
        player.Picture("visit-door");
        player.Wait(1.2f);
        player.Picture("visit-curtain");
        player.Wait(1);
        player.Picture("visit-ride");
        Arrive(player);
        player.See("鞋不用换，天不用赶，汤不用抢。");
        player.Picture("visit-greeting");
        Listen(player);
        player.Picture("visit-hall");
        var from = Traveller.Position;
        player.TapAt(new(200, 1300));
        player.Wait(0.7f);
        player.Picture("visit-walk");
        player.Wait(4);
        Assert.True(Traveller.Position.X < from.X);
        player.Tap("去哪儿");
        player.Wait(0.5f);
        player.Picture("visit-menu");
        player.Tap("2楼");
        player.Wait(1);
        player.Picture("visit-floor");
        player.Tap("去哪儿");
        player.Tap("屋顶");
        player.Wait(1);
        player.Picture("visit-roof");
        player.Tap("送蛋");
        player.Wait(0.5f);
        player.Picture("visit-gift");
        player.Tap("装修得不错嘛~");
        player.Tap("放下");
        player.Wait(0.5f);
        player.Picture("visit-given");
        player.Tap("回家");
        player.Wait(0.5f);
        player.Picture("visit-leave");
        player.Tap("坐车回家");
        player.Wait(1);
        Assert.True(GameManager.SelfSave);
        Assert.Equal(EnumArea.Visit, Scene.CurrentAreaType);
        player.Picture("visit-back");
        player.NoErrors();
    }

    [Fact]
    public void A_chest_opens_when_the_needle_stands_right_and_is_gone_when_it_does_not()
    {
        using var player = new Player();
        GameManager.network.VisitGetData("N0003");
        Arrive(player);
        Listen(player);
        var (cell, _) = GameManager.game._visitChest.First();
        Walk(player, GameManager.map.GetMap(EnumArea.Hall)!.GetPositionByMapTile(cell));
        player.Wait(0.5f);
        player.Picture("visit-chest");
        player.Tap("open");
        player.Wait(0.5f);
        player.Picture("chest-game");
        player.Tap("开始");
        var game = (UIOpenChestGame)UIManager.GetActiveUI(UIType.OpenChestGame)!;
        player.Wait(0.3f);
        player.Picture("chest-swing");
        player.Until(() => MathF.Abs(game.Angle) < 4, 5, "the needle in the middle");
        player.TapAt(new(540, 1500));
        player.Wait(0.5f);
        player.Picture("chest-opens");
        player.Wait(1);
        player.Picture("chest-won");
        player.Wait(1.5f);
        player.Picture("chest-gift");
        player.Tap("收下");
        player.Picture("chest-glad");
        Assert.Equal(1, GameManager.game._visitChestNum);
        player.NoErrors();
    }

    [Fact]
    public void The_host_reads_his_guest_book_opens_eggs_and_chooses_new_looks()
    {
        using var player = new Player();
        player.Own(me =>
        {
            me.Get<GuestBook>().Note("N0001", VisitActionEnum.VISIT, VisitResultEnum.SUCCESS, player.Server.Now - 7_200_000);
            me.Get<GuestBook>().Note("N0003", VisitActionEnum.TREASURE, VisitResultEnum.FAIL, player.Server.Now - 60_000);
            me.Get<GuestBook>().Take(new InfoFriend { fid = "N0001", nm = "赖床的阿柚" }, "VG002", "你家沙发比我家枕头还软，我躺着参观的。", player.Server.Now);
            me.Get<GuestBook>().Take(new InfoFriend { fid = "N0003", nm = "收门铃的阿铃" }, "VG001", "", player.Server.Now);
            me.Get<Switches>().Unlock(("S34", "XJL003"), ("S33", "WJXX002"));
        });
        player.Wait(0.5f);
        Scene.ResetCamera(36);
        player.Wait(0.5f);
        player.Picture("host-fairy");
        player.Tap("fairy");
        player.Picture("host-menu");
        player.Tap("留言簿");
        player.Wait(0.5f);
        player.Picture("guest-eggs");
        player.Tap("赖床的阿柚");
        player.Wait(1.5f);
        player.Picture("guest-egg");
        player.Tap("egg");
        player.Wait(1.2f);
        player.Picture("guest-egg-open");
        player.Wait(1.5f);
        player.Picture("guest-egg-gift");
        player.Tap("收下");
        player.Tap("谁来过");
        player.Wait(0.5f);
        player.Picture("guest-log");
        player.Press(Key.Escape);
        player.Tap("欢迎语");
        player.Picture("host-welcome");
        player.Press(Key.Escape);
        player.Tap("换小精灵");
        player.Picture("host-fairies");
        player.Tap("XJL003");
        player.Tap("就请它");
        player.Wait(0.3f);
        player.Press(Key.Escape);
        player.Tap("旅人衣帽间");
        player.Tap("WJXX002");
        player.Tap("就穿这身");
        player.Wait(0.3f);
        player.Picture("host-looks");
        Assert.Equal(("XJL003", "WJXX002"), (GameManager.selfGame._visitFairy, GameManager.selfGame._visitAgent));
        player.NoErrors();
    }
}
