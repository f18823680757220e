using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Tests.Play;
using Lamplight.Tests.Server;

namespace Lamplight.Tests.Game;

public sealed class FriendTests
{
    static Player AtFriends()
    {
        var player = new Player();
        player.Tap("好友");
        return player;
    }

    [Fact]
    public void A_friend_is_found_in_the_list_and_deleted_after_a_question()
    {
        using var player = AtFriends();
        player.Tap("找名字或玩家id");
        player.Type("老梁");
        player.Wait(0.2f);
        player.See("不急的老梁");
        player.SeeNot("赖床的阿柚");
        player.Tap("delete");
        player.Picture("friends-delete");
        player.Tap("删除");
        player.See("好友里没有这位");
        // He would come back, but does not beg.
        player.Tap("申请");
        player.See("同意");
        player.Press(Key.Escape);
        player.Tap("好友");
        player.Wait(0.3f);
        Assert.False(UIFriends.HasNews);
        player.Tap("同意");
        player.See("不急的老梁成了你的好友");
        player.See("还没有人敲门");
        player.NoErrors();
    }

    [Fact]
    public void Others_are_found_by_their_number_and_agreed_to()
    {
        using var player = AtFriends();
        var other = new RawClient(player.Server).Login("other");
        player.Tap("申请");
        player.Picture("friends-nobody");
        player.Tap("输入对方的玩家id");
        // As an input method for Chinese may write it.
        player.Type("１００００２");
        player.Tap("搜索");
        player.Picture("friends-found");
        var found = UIFriends.Shown!.All<UIFriendItem>().Single();
        Assert.True(found.Online);
        other.Session.Close();
        player.Wait(6);
        Assert.False(found.Online);
        other = new RawClient(player.Server).Login("other");
        player.Tap("加好友");
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone, 10, "the server");
        player.Wait(0.5f);
        player.See("已申请");
        other.Ask("INFO_ADD_FRIEND", "\"fid\":\"100001\"");
        player.Wait(0.5f);
        player.See("已是好友");

        other = new RawClient(player.Server).Login("third");
        other.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100001\"");
        player.Wait(0.5f);
        player.Picture("friends-asking");
        player.Tap("同意");
        Assert.Equal(5, GameManager.selfGame._social._friendList.Count);
        player.Tap("邀请码");
        player.Wait(3);
        player.Picture("friends-number");
        player.Tap("复制");
        Assert.Equal("100001", player.App.Clipboard.Read());
        player.NoErrors();
    }

    [Fact]
    public void The_card_of_a_stranger_outlives_a_broken_line_and_closes_when_nobody_has_his_number()
    {
        using var player = AtFriends();
        var other = new RawClient(player.Server).Login("other");
        other.Ask("INFO_SET_NAME", "\"me\":\"雨天的鞋\"");
        player.Tap("申请");
        player.Tap("输入对方的玩家id");
        player.Type("100002");
        player.Tap("搜索");
        player.Tap("雨天的鞋");
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone, 10, "the server");
        player.Wait(0.5f);
        Assert.NotNull(UIUserInfo.Shown);
        Assert.NotNull(GameManager.selfGame._social.GetOther("100002"));
        player.Tap("加好友");
        player.See("已申请");
        player.Press(Key.Escape);
        player.Own(me => me.Send("INFO_FRIEND_INVITE", new InfoFriend { fid = "100009", nm = "没人认识的门牌" }));
        player.Tap("没人认识的门牌");
        Assert.Null(UIUserInfo.Shown);
        player.Until(() => player.Texts().Contains("查无此人"), 3, "the reason");
        player.See("雨天的鞋");
        player.NoErrors();
    }

    [Fact]
    public void A_row_and_a_seat_show_players_by_what_is_known_of_them()
    {
        using var player = new Player();
        var row = new UIFriendItem(UIFriendItem.Kind.Other);
        row.Show(new InfoFriend { fid = "100009", ol = 1 });
        Assert.Equal(("公寓老板", true), (row.Says, row.Online));
        // Of strangers nobody knows whether they are here.
        row.Show(new ChatMsgData { fid = "100009", nm = "<b>雨", msg = "<b>三</b>" });
        Assert.Equal(("<b>雨", false), (row.Says, row.Online));
        Assert.Contains(row.All<Label>(), l => l.Says == "<b>三</b>");
        // However long a name is, nothing lies on the hour.
        var guest = new UIFriendItem(UIFriendItem.Kind.Other) { new Button("回访").Sized(170, 80) }.Sized(924, 180);
        player.App.Canvas(CanvasLayer.Top).Add(guest);
        guest.Show(new InfoFriend { fid = "100009", nm = "半夜起来给花浇水的老梁头", hl = 12 }, "参观了你的公寓", GameManager.selfGame._serverTimestamp);
        player.Wait(0.2f);
        Assert.True(guest.All<Tag>().First().ScreenRect.Right < guest.All<Button>().First().ScreenRect.Left - Ink.Width("刚刚", Ink.Note));
        var seat = new UIFriendSeat("visit/seat");
        seat.ShowRandom(left: false);
        Assert.Equal(("随机串门", null), (seat.Says, seat.Who));
        seat.Show(null);
        Assert.Equal("", seat.Says);

        GameManager.selfGame._avatar = "HP002";
        GameManager.network.CustomMessageHandle("""{"event":"INFO_SELF_SIMPLE","data":{"nm":"新名字","ava":"","avf":""}}""");
        Assert.Equal(("新名字", "HP002", ""), (UIFriendItem.Self.house, UIFriendItem.Self.ava, UIFriendItem.Self.avf));
        player.NoErrors();
    }
}
