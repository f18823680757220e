using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class EveningTests
{
    static GameRenderManager Scene => GameRenderManager.Instance;
    static CharacterController Traveller => Scene._characterController!;

    static void Listen(Player player)
    {
        while (UIManager.GetActiveUI(UIType.StoryDialog) != null) player.TapAt(new(540, 1500));
        player.Wait(0.2f);
    }

    static void Visit(Player player, string name)
    {
        if (UIManager.GetActiveUI(UIType.VisitStart) == null) player.Tap("door");
        player.Wait(0.5f);
        player.Tap(name);
        player.Tap("出发");
        player.Until(() => GameManager.Instance._visitMode, 8, "the house");
        player.Wait(1);
        player.Picture("eve-at-" + GameManager.game._uuid);
        Listen(player);
    }

    static void Home(Player player)
    {
        player.Tap("回家");
        player.Tap("坐车回家");
        player.Wait(1);
    }

    static void Chest(Player player, string name, bool win)
    {
        var (cell, _) = GameManager.game._visitChest.First();
        var to = GameManager.map.GetMap(EnumArea.Hall)!.GetPositionByMapTile(cell);
        for (int tries = 0; tries < 20 && Vector2.Distance(Traveller.Position, to) > 2; tries++)
        {
            var at = player.App.World.Camera.ToScreen(to);
            var free = Enumerable.Range(0, 12).Select(i => new Vector2(Math.Clamp(at.X, 60, 1020), i == 0 ? at.Y : 800 + 60 * i)).First(p => player.App.World.TapAt(p) == null);
            player.TapAt(free);
            player.Until(() => !Traveller.IsWalking, 12, "the end of the way");
        }
        player.Wait(0.5f);
        player.Picture(name);
        player.Tap("open");
        player.Wait(0.5f);
        player.Tap("开始");
        var game = (UIOpenChestGame)UIManager.GetActiveUI(UIType.OpenChestGame)!;
        player.Until(() => MathF.Abs(game.Angle) < 4 == win && (win || MathF.Abs(game.Angle) > 30), 5, "the needle");
        player.TapAt(new(540, 1500));
        player.Wait(1.5f);
        player.Picture(name + "-result");
        player.Wait(1.7f);
        if (win) player.Tap("收下");
    }

    [Fact]
    public void Two_players_spend_an_evening_together()
    {
        using var player = new Player();
        using var other = new Meanwhile(player.Server);
        string id = "", mine = GameSaveLoad.UUID;
        player.Own(me => me.Get<Bag>().Add("VG001", 3));
        other.Does(o => { id = GameSaveLoad.UUID; GameManager.network.InfoSetName("隔壁的阿森"); o.Wait(0.3f); });
        UIManager.Show(UIType.Friends, CanvasLayer.Top);
        player.Wait(0.5f);
        player.Tap("申请");
        player.Tap("输入对方的编号");
        player.Type(id);
        player.Tap("搜索");
        player.Wait(0.5f);
        player.Tap("加好友");
        player.Wait(0.5f);
        other.Does(o =>
        {
            o.Wait(0.5f);
            UIManager.Show(UIType.Friends, CanvasLayer.Top);
            o.Wait(0.5f);
            o.Tap("申请");
            o.Tap(UIFriendItem.NameOf(GameManager.selfGame._social._friendRequest[0]));
            o.Wait(0.5f);
            o.Tap("同意");
            o.Wait(0.5f);
            o.Picture("eve-o-agreed");
            o.Tap("聊天");
            o.Wait(0.5f);
            o.Tap("写点什么");
            o.Type("<b>嗨</b>，今晚串门吗？");
            o.Tap("发送");
            o.Wait(0.5f);
        });
        player.Wait(0.5f);
        player.Press(Key.Escape);
        player.Picture("eve-0-home");
        StaticData.DoJump(120);
        player.Wait(1);
        Visit(player, "隔壁的阿森");
        player.Picture("eve-1-there");
        Chest(player, "eve-2-chest", true);
        player.Tap("送蛋");
        player.Wait(0.5f);
        player.Tap("写几句，也可以什么都不写");
        player.Type("一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十多");
        player.Picture("eve-3-egg");
        player.Tap("放下");
        player.Wait(0.5f);
        player.Picture("eve-4-given");
        Home(player);
        other.Does(o =>
        {
            o.Wait(0.5f);
            o.Picture("eve-o-after");
            o.Press(Key.Escape);
            o.Press(Key.Escape);
            o.Wait(0.3f);
            UIManager.Show(UIType.VisitHostNote, CanvasLayer.Top);
            o.Wait(0.5f);
            o.Picture("eve-o-eggs");
            o.Tap("暖灯公寓");
            o.Wait(1.5f);
            o.Picture("eve-o-egg");
            o.Tap("egg");
            o.Wait(2.5f);
            o.Picture("eve-o-egg-gift");
            o.Tap("收下");
            o.Tap("谁来过");
            o.Wait(0.5f);
            o.Picture("eve-o-log");
        });
        Visit(player, "收门铃的阿铃");
        Chest(player, "eve-5-chest", false);
        Home(player);
        Visit(player, "赖床的阿柚");
        player.Picture("eve-6-there");
        Home(player);
        UIUserInfo.Show("N0002");
        player.Wait(0.5f);
        player.Picture("eve-7-card");
        player.Press(Key.Escape);
        UIManager.Show(UIType.PostalTips, CanvasLayer.Top);
        player.Wait(0.5f);
        player.Picture("eve-8-tips");
        player.Press(Key.Escape);
        UIManager.Show(UIType.UserDetail, CanvasLayer.Top);
        player.Wait(0.5f);
        player.Picture("eve-9-friends");
        player.Press(Key.Escape);
        UIPostal.Show(id);
        player.Wait(0.5f);
        player.Picture("eve-a-post");
        var cells = UIManager.GetActiveUI(UIType.Postal)!.All<Lamplight.Game.Ui.Cell>().Where(c => c.Id != "").Take(2).ToList();
        foreach (var cell in cells) player.TapAt(new(cell.ScreenRect.MidX, cell.ScreenRect.MidY));
        player.Tap("立即达");
        player.Wait(0.5f);
        player.Tap("寄出");
        player.Wait(4);
        player.Picture("eve-b-sent");
        other.Does(o =>
        {
            o.Wait(0.5f);
            o.Press(Key.Escape);
            o.Wait(0.5f);
            o.Picture("eve-o-mail0");
            UIManager.Show(UIType.Mail, CanvasLayer.Top);
            o.Wait(0.5f);
            o.Picture("eve-o-mail");
            o.NoErrors();
        });
        player.NoErrors();
    }
}
