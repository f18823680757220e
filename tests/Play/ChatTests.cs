using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Tests.Engine;
using Lamplight.Tests.Server;

namespace Lamplight.Tests.Play;

public sealed class ChatTests
{
    /// <summary>Opens the talk with a friend by his card.</summary>
    static void Talk(Player player, string friend)
    {
        player.Tap("好友");
        player.Tap(friend);
        player.TakeTime();
        // The second tap of whoever taps twice does not take the keyboard away again.
        var at = player.Middle("聊天");
        for (int i = 0; i < 2; i++) player.TapAt(at);
        player.Wait(0.5f);
        Assert.IsType<TextField>(player.App.Input.Focus);
    }

    [Fact]
    public void Two_players_talk_and_nothing_that_they_write_is_lost_or_taken_for_a_tag()
    {
        using var player = new Player();
        var other = new RawClient(player.Server).Login("other");
        other.Ask("INFO_SET_NAME", "\"nm\":\"雨天的鞋\"");
        other.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100001\"");
        GameManager.network.InfoAddFriend("100002");
        player.Wait(0.3f);
        other.Ask("CHAT_SEND_MSG", "\"c\":\"C1\",\"tid\":\"100001\",\"msg\":\"<b>在吗</b> >_<\"");
        player.Wait(0.3f);
        Assert.Equal(1, GameManager.storage.GetChat("100002")!.unread);
        Talk(player, "雨天的鞋");
        player.See("<b>在吗</b> >_<");
        Assert.False(GameManager.storage.HaveChatUnread(ChatMsgData.Private));
        player.Tap("写点什么");
        player.Type("在，鞋干了吗");
        // Who taps the button twice goes on writing, too.
        var send = player.Middle("发送");
        for (int i = 0; i < 2; i++) player.TapAt(send);
        player.Type("外面");
        player.Press(Key.Up);
        player.Type("还下着");
        player.Press(Key.Enter);
        player.See("操作频繁，休息一下再试试吧");
        player.Wait(0.3f);
        Assert.Equal("在，鞋干了吗", (string)other.Last("CHAT_MSG")!["msg"]!);
        player.Wait(1);
        player.Press(Key.Enter);
        player.Type("我");
        player.Wait(0.3f);
        Assert.Equal("外面还下着", (string)other.Last("CHAT_MSG")!["msg"]!);
        player.See("我");
        player.Picture("chat");
        // His card leads back to what is being written.
        player.TapAt(InView.MiddleOf(UIChat.Shown!.All<Avatar>().First(face => face is { Tapped: not null })));
        player.Wait(0.3f);
        player.Tap("聊天");
        Assert.Contains("我", player.Texts());
        player.NoErrors();
    }

    /// <summary>Guests are back on a friend's server before the friend is.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_looks_at_a_friend_sees_him_come_and_go(bool talks)
    {
        using var player = new Player();
        var other = new RawClient(player.Server).Login("other");
        other.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100001\"");
        GameManager.network.InfoAddFriend("100002");
        player.Wait(0.3f);
        if (talks) Talk(player, "暖灯公寓");
        else player.Tap("好友");
        player.Wait(1);
        player.Picture(talks ? "chat-friend" : "friends");
        foreach (int here in (int[])[0, 1])
        {
            if (here == 0) other.Session.Close();
            else new RawClient(player.Server).Login("other");
            player.Wait(6);
            Assert.Equal(here, GameManager.selfGame._social.GetFriend("100002")!.ol);
        }
        player.NoErrors();
    }

    [Fact]
    public void Nobody_is_reminded_of_a_message_that_no_friend_of_his_has_written()
    {
        using var player = new Player();
        var other = new RawClient(player.Server).Login("other");
        other.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100001\"");
        GameManager.network.InfoAddFriend("100002");
        player.Wait(0.3f);
        other.Ask("CHAT_SEND_MSG", "\"c\":\"C1\",\"tid\":\"100001\",\"msg\":\"伞还你了\"");
        player.Wait(0.3f);
        Assert.True(UIFriends.HasNews);
        other.Ask("INFO_DEL_FRIEND", "\"fid\":\"100001\"");
        player.Wait(0.3f);
        Assert.False(UIFriends.HasNews);
    }

    [Fact]
    public void A_neighbour_answers()
    {
        using var player = new Player();
        var friends = GameManager.selfGame._social._friendList;
        var who = friends.First(f => f.ol == 1);
        GameManager.storage.AddChatSelf(friends.First(f => f != who).fid, "", "", "早");
        Talk(player, who.nm);
        player.Picture("chat-new");
        player.Tap("写点什么");
        player.Type("晚安，明天去你家串门");
        player.Tap("发送");
        player.Until(() => GameManager.storage.GetChat(who.fid)?.msg.Count == 2, 12, "the answer");
        player.Wait(0.3f);
        player.Picture("chat-answer");

        player.Type("你那里");
        Turn();
        player.SeeNot("你那里");
        Turn();
        player.Type("下雨吗");
        player.See("你那里下雨吗");
        player.NoErrors();

        void Turn()
        {
            var other = UIChat.Shown!.All<UIFriendSeat>().First(seat => !seat.Selected).ScreenRect;
            player.TapAt(new(other.MidX, other.MidY));
        }
    }

    /// <summary>Beside a page and beside a window.</summary>
    [Fact]
    public void Whoever_touches_the_house_while_he_writes_has_not_given_up_his_words()
    {
        using var player = new Player();
        player.Resize(1600, 900);
        foreach (var (panel, what) in new[] { (UIType.Chat, "N0001"), (UIType.VisitHostSetting, null) })
        {
            UIManager.Show(panel, CanvasLayer.Top, what);
            player.Wait(1);
            player.TapAt(InView.MiddleOf(UIManager.GetActiveUI(panel)!.First<TextField>()!));
            player.Type("花开了");
            Beside();
            Assert.Contains(player.Texts(), text => text.Contains("花开了"));
            Beside();
            Assert.Null(UIManager.GetActiveUI(panel));
        }
        player.NoErrors();

        void Beside()
        {
            player.TapAt(new(View.Seen.Left + 200, 960));
            player.Wait(1);
        }
    }

    [Fact]
    public void Whoever_reads_back_stays_there_until_there_is_a_new_line()
    {
        using var player = new Player();
        void Say(string words) => GameManager.storage.AddChatSelf("N0002", "", "", words);
        for (int i = 10; i < 50; i++) Say($"第{i}句");
        Talk(player, "不急的老梁");
        player.See("第49句");
        player.Fingers.Wheel(new(540, 900), new(0, 100));
        player.Wait(0.5f);
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Wait(0.5f);
        player.See("第10句");
        player.SeeNot("第49句");
        Say("晚安");
        EventController.Invoke(EnumEvent.OnChatMsgChange, "N0002");
        player.Wait(0.3f);
        player.See("晚安");
        player.NoErrors();
    }

    [Fact]
    public void A_mark_leads_to_who_has_written_out_of_sight()
    {
        using var player = new Player();
        for (int i = 0; i < 9; i++) GameManager.storage.AddChatSelf($"90000{i}", $"邻居{i}", "", "早");
        Talk(player, "不急的老梁");
        int Marks() => UIChat.Shown!.All<Badge>().Count(mark => mark.Above<UIFriendSeat>() == null);
        Assert.Equal(0, Marks());
        GameManager.storage.GetChat("900008")!.unread = 1;
        EventController.Invoke(EnumEvent.OnChatMsgChange, "900008");
        player.Wait(0.1f);
        Assert.Equal(1, Marks());
        player.Drag(new(1000, 230), new(60, 230));
        player.Wait(1);
        Assert.Equal(0, Marks());
        // Another line does not take the view away from him.
        EventController.Invoke(EnumEvent.OnChatMsgChange, "900008");
        player.Wait(0.1f);
        Assert.Equal(0, Marks());
        player.NoErrors();
    }

    [Fact]
    public void Who_has_not_read_a_message_is_reminded_after_a_restart_and_once_only()
    {
        var data = Folders.Fresh();
        using (var player = new Player(data: data))
        {
            var other = new RawClient(player.Server).Login("other");
            other.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100001\"");
            GameManager.network.InfoAddFriend("100002");
            player.Wait(0.3f);
            other.Ask("CHAT_SEND_MSG", "\"c\":\"C1\",\"tid\":\"100001\",\"msg\":\"伞在门口\"");
            player.Wait(0.3f);
            // The server tells it once more with the next login.
            player.CutLine();
            player.Wait(5);
            Assert.Equal((1, 1), (GameManager.storage.GetChat("100002")!.unread, GameManager.storage.GetChat("100002")!.msg.Count));
        }
        using var later = new Player(data: data);
        Assert.Equal(1, GameManager.storage.GetChat("100002")!.unread);
        Assert.Equal("伞在门口", GameManager.storage.GetChat("100002")!.msg[^1].msg);
    }
}
