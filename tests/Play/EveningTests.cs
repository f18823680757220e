using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class EveningTests
{
    static void OpenChest(Player player)
    {
        VisitTests.WalkFar(player, player.App.World.Find("chest")!.Position);
        player.Tap("chest");
        player.Until(() => UIOpenChestGame.Shown != null, 10, "the chest");
        player.Tap("开始");
        var game = UIOpenChestGame.Shown!;
        player.Wait(0.5f);
        player.Until(() => MathF.Abs(game.Angle) < 4, 5, "the needle in the middle");
        player.TapAt(new(540, 1500));
        player.Wait(3.2f);
        player.Tap("收下");
    }

    [Fact]
    public void Two_players_become_friends_write_visit_and_send_each_other_something()
    {
        using var player = new Player();
        using var other = new Meanwhile(player.Server);
        var id = other.Tells(() => GameSaveLoad.UUID);
        var name = GameManager.selfGame.PlayerName;
        other.Does(she =>
        {
            GameManager.network.InfoSetName("叮咚楼", own: "隔壁的阿森");
            she.Wait(0.2f);
        });
        player.Own(me => me.Get<Bag>().Add("VG001", 3));
        player.Tap("好友");
        player.Tap("申请");
        player.Tap("输入对方的玩家id");
        player.Type(id);
        player.Tap("搜索");
        player.Tap("加好友");

        other.Does(she =>
        {
            she.Wait(0.2f);
            she.Tap("好友");
            she.Tap("申请");
            she.Tap(name);
            she.Tap("同意");
            // The card still tells of his house.
            she.See("1/20");
            she.Picture("evening-card");
            she.Tap("聊天");
            she.Tap("写点什么");
            she.Type("<b>今晚</b>串门吗？");
            she.Tap("发送");
            she.Press(Key.Escape);
            Assert.Null(UIChat.Shown);
            Assert.NotNull(UIFriends.Shown);
            she.Press(Key.Escape);
        });

        player.Tap("好友");
        player.Press(Key.Escape);
        GameRenderManager.Instance.ShowArea(EnumArea.Visit);
        player.Wait(0.5f);
        player.Tap("door");
        player.Tap("隔壁的阿森");
        player.Tap("出发");
        player.Until(() => GameManager.Instance._visitMode, 8, "her house");
        player.Wait(0.5f);
        for (int i = 0; i < 4; i++) player.TapAt(new(540, 1500));
        OpenChest(player);
        player.Tap("送蛋");
        player.Tap("写几句，也可以什么都不写");
        player.Type("这张明信片有三行，一个字也没有写到线上，蛋是今天早上刚从站台的窝里捡来的。");
        player.Tap("nest");
        player.Picture("evening-postcard");
        player.Tap("放下");
        player.Tap("回家");
        foreach (var button in new[] { "好友", "隔壁的阿森", "寄包裹" }) player.Tap(button);
        var thing = UIPostal.Shown!.All<Cell>().First(c => c.Id != "");
        player.TapAt(new(thing.ScreenRect.MidX, thing.ScreenRect.MidY));
        player.Tap("立即达");
        player.Tap("寄出");

        other.Does(she =>
        {
            she.Wait(0.2f);
            she.Tap("fairy");
            she.Tap("留言簿");
            she.Tap("收到的蛋");
            she.Tap(name);
            she.Wait(1);
            she.Picture("evening-egg");
            she.Press(Key.Escape);
            she.Tap("谁来过");
            she.Wait(0.2f);
            she.See("参观你的公寓时找到了宝箱，收获了宝物！");
            she.Picture("evening-guests");
            she.CloseAll();
            she.Tap("信箱");
            she.Tap("好友来信");
            she.Picture("evening-letter");
            she.See($"{name}寄来一个包裹");
            she.NoErrors();
        });
        player.NoErrors();
    }
}
