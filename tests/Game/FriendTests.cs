using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;
using Lamplight.Tests.Server;

namespace Lamplight.Tests.Game;

public sealed class FriendTests
{
    static GameRenderManager Scene => GameRenderManager.Instance;

    static Player AtFriends()
    {
        var player = new Player();
        player.Tap("好友");
        return player;
    }

    /// <summary>Goes there and listens to the greeting.</summary>
    static void Visit(Player player)
    {
        player.Tap("拜访");
        player.Wait(3);
        player.See(GameManager.game.VisitStr);
        player.Picture("visit-greeting");
        while (UIManager.GetActiveUI(UIType.StoryDialog) != null) player.TapAt(new(540, 1500));
        player.Wait(0.2f);
    }

    [Fact]
    public void A_stranger_who_is_visited_can_be_asked_to_be_a_friend()
    {
        using var player = new Player();
        var other = new RawClient(player.Server).Login("other");
        GameManager.Instance._visitGame = new GameData { _uuid = "100002" };
        GameManager.Instance.LoadVisit();
        player.Wait(3);
        player.See("欢迎来到我的公寓~");
        player.TapAt(new(540, 1500));
        player.Wait(0.5f);
        player.Picture("visit-stranger");
        player.Tap("加个好友吧~");
        player.TapAt(new(540, 1500));
        player.Wait(0.5f);
        player.See("请求已发送");
        Assert.NotNull(other.Last("INFO_FRIEND_INVITE"));
        player.NoErrors();
    }

    [Fact]
    public void The_player_visits_a_neighbour_and_comes_home_from_every_place()
    {
        using var player = AtFriends();
        player.Picture("friends");
        foreach (var (place, go) in new (string, Action)[]
        {
            ("hall", () => { }),
            ("storey", () => player.Tap("lift")),
            ("room", () => Scene.ShowRoom(GameManager.game.Apartment._rooms[0])),
            ("workshop", () => Scene.ShowArea(EnumArea.Workshop)),
            ("garden", () => Scene.ShowArea(EnumArea.Garden)),
        })
        {
            Visit(player);
            Assert.False(GameManager.SelfSave);
            Assert.NotEmpty(GameManager.game.Apartment.GetAllLiveInLodgers());
            go();
            player.Wait(1.5f);
            player.Picture("visit-" + place);
            player.Tap("回家");
            Assert.True(GameManager.SelfSave);
            Assert.Equal(EnumArea.Hall, Scene.CurrentAreaType);
            Assert.NotNull(UIManager.GetActiveUI(UIType.Apartment));
            Assert.Null(UIManager.GetActiveUI(UIType.VisitGuest));
            player.Tap("好友");
        }
        player.NoErrors();
    }

    [Fact]
    public void A_guest_touches_nothing_and_a_lost_connection_brings_him_home()
    {
        using var player = AtFriends();
        Visit(player);
        var lodger = GameManager.game.Apartment.GetAllLiveInLodgers().First(l => People.Find(l) != null);
        People.Find(lodger)!.First<TapArea>()!.Tapped!();
        player.Wait(0.5f);
        Assert.Null(UIManager.GetActiveUI(UIType.LodgerBubble));
        Scene.ShowRoom(GameManager.game.Apartment._rooms[0]);
        player.Wait(0.5f);
        player.SeeNot("日记");
        player.NoErrors();
        player.CutLine();
        player.Wait(5);
        Assert.True(GameManager.SelfSave);
        Assert.Null(UIManager.GetActiveUI(UIType.VisitGuest));
        Assert.NotNull(UIManager.GetActiveUI(UIType.Apartment));
    }

    [Fact]
    public void A_guest_has_his_own_money_and_his_own_wishes_go_on()
    {
        using var player = AtFriends();
        var own = GameManager.selfGame;
        own.Apartment._missions = [new() { key = "one" }, new() { key = "two" }];
        Visit(player);
        Assert.Equal(own.Money, UIProp.Owned("M1"));
        Assert.Equal(own.AptLv, GameManager.game.AptLv);
        GameManager.network.CustomMessageHandle("""{"event":"CURRENCY_MULTI","data":{"multi":{"M1":77}}}""");
        GameManager.network.CustomMessageHandle("""{"event":"MISSION_ACCEPTED_DEL","data":{"key":"one","ret":1}}""");
        Assert.Equal(77, UIProp.Owned("M1"));
        Assert.Equal("two", Assert.Single(own.Apartment._missions).key);
        player.NoErrors();
    }

    [Fact]
    public void A_friend_is_found_in_the_list_and_deleted_after_a_question()
    {
        using var player = AtFriends();
        player.Tap("找名字或编号");
        player.Type("老梁");
        player.Wait(0.2f);
        player.See("不急的老梁");
        player.SeeNot("赖床的阿柚");
        player.Tap("delete");
        player.Picture("friends-delete");
        player.Tap("删除");
        player.See("没有找到这位好友");
        player.NoErrors();
    }

    [Fact]
    public void Others_are_found_by_their_number_and_agreed_to()
    {
        using var player = AtFriends();
        var other = new RawClient(player.Server).Login("other");
        player.Tap("申请");
        player.Picture("friends-nobody");
        player.Tap("输入对方的编号");
        player.Type("100002");
        player.Tap("搜索");
        player.Picture("friends-found");
        player.Tap("加好友");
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
    public void A_row_and_a_seat_show_players_by_what_is_known_of_them()
    {
        using var player = new Player();
        var row = new UIFriendItem(UIFriendItem.Kind.Other);
        row.Show(new InfoFriend { fid = "100009", ol = 1 });
        Assert.Equal(("公寓老板", true), (row.Says, row.Online));
        // Of strangers nobody knows whether they are here.
        row.Show(new ChatMsgData { fid = "100009", nm = "<b>雨", msg = "<b>三</b>" });
        Assert.Equal(("<b>雨", false), (row.Says, row.Online));
        Assert.Contains(row.All<Lamplight.Engine.Label>(), l => l.Says == "<b>三</b>");
        var seat = new UIFriendSeat("visit/seat");
        seat.ShowRandom(left: false);
        Assert.Equal(("随机串门", null), (seat.Says, seat.Who));
        seat.Show(null);
        Assert.Equal("", seat.Says);
        player.NoErrors();
    }
}
