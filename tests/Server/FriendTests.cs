namespace Lamplight.Tests.Server;

public sealed class FriendTests : ServerTest
{
    static string[] Friends(RawClient of, string list = "all")
    {
        of.Ask("INFO_GET_FRIEND_LIST");
        return [.. of.Last("INFO_FRIEND_ALL")![list]!.AsArray().Select(f => (string)f!["fid"]!)];
    }

    [Fact]
    public void The_neighbours_are_friends_until_the_player_parts_from_them_and_come_back_when_asked()
    {
        var me = new RawClient(Core).Login();
        Assert.Equal(["N0001", "N0002", "N0003"], Friends(me));
        me.Ask("INFO_DEL_FRIEND", "\"fid\":\"N0002\"");
        Assert.Equal(["N0001", "N0003"], Friends(me));
        me.Ask("VISIT_GET_DATA", "\"fid\":\"N0002\"");
        Assert.Null(me.Last("VISIT_DATA"));
        Assert.Equal(["N0002"], Friends(me, "near"));
        me.Ask("INFO_ADD_FRIEND", "\"fid\":\"N0002\"");
        me.Ask("VISIT_GET_DATA", "\"fid\":\"N0002\"");
        Assert.Equal("不急的老梁", (string)me.Last("VISIT_DATA")!["info"]!["nm"]!);
    }

    [Fact]
    public void Two_players_become_friends_when_one_has_asked_and_the_other_agreed()
    {
        var (one, two) = (new RawClient(Core).Login("one"), new RawClient(Core).Login("two"));
        one.Ask("INFO_GET_OTHER_SIMPLE", "\"fid\":\"100002\"");
        Assert.Equal(1, (int)one.Last("INFO_OTHER_SIMPLE")!["ol"]!);
        two.Heard.Clear();
        one.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100002\"");
        one.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100002\"");
        Assert.Equal(["INFO_FRIEND_INVITE"], two.Names);
        Assert.Equal(["100001"], Friends(two, "inv"));

        two.Ask("INFO_DEL_FRIEND", "\"fid\":\"100001\"");
        Assert.Empty(Friends(two, "inv"));
        one.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100002\"");

        // Nobody can agree in the other's place.
        one.Ask("INFO_ADD_FRIEND", "\"fid\":\"100002\"");
        Assert.DoesNotContain("100002", Friends(one));
        two.Ask("INFO_ADD_FRIEND", "\"fid\":\"100001\"");
        Assert.Equal("100002", (string)one.Last("INFO_FRIEND_ADD")!["fid"]!);
        Assert.Contains("100001", Friends(two));
        Assert.Empty(Friends(two, "inv"));

        // Friends see each other's houses, also when nobody is at home.
        two.Session.Close();
        one.Ask("VISIT_GET_DATA", "\"fid\":\"100002\"");
        var house = one.Last("VISIT_DATA")!;
        Assert.Equal("100002", (string)house["info"]!["fid"]!);
        one.Ask("INFO_DEL_FRIEND", "\"fid\":\"100002\"");
        two = new RawClient(Core).Login("two");
        // But not into each other's wardrobes.
        Assert.NotEmpty(two.Last("ROOM_ALL")!["rooms"]!["0"]!["clos"]!.AsArray());
        Assert.Empty(house["rooms"]!["0"]!["clos"]!.AsArray());
        Assert.DoesNotContain("100001", Friends(two));
    }

    [Fact]
    public void A_stranger_does_not_ask_and_ask_again()
    {
        var (one, two) = (new RawClient(Core).Login("one"), new RawClient(Core).Login("two"));
        two.Heard.Clear();
        for (int i = 0; i < 50; i++)
        {
            one.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100002\"");
            one.Ask("INFO_DEL_FRIEND", "\"fid\":\"100002\"");
        }
        Assert.Equal(3, two.Names.Count(name => name == "INFO_FRIEND_INVITE"));
        for (int i = 0; i < 50; i++) new RawClient(Core, $"10.0.0.{i}").Login($"{i}").Session.Close();
        Assert.Equal(27, Enumerable.Range(100003, 50).Count(uid =>
        {
            one.Ask("INFO_INVITE_FRIEND", $"\"fid\":\"{uid}\"");
            return !one.Names.Contains("ERROR");
        }));
    }

    [Fact]
    public void A_friend_is_told_of_as_he_is_and_as_he_has_left()
    {
        var one = new RawClient(Core).Login("one");
        var two = new RawClient(Core).Login("two");
        two.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100001\"");
        one.Ask("INFO_ADD_FRIEND", "\"fid\":\"100002\"");
        two.Session.Close();
        var before = Two();
        two = new RawClient(Core).Login("two");
        Assert.Equal((before.Name, 1), Two());
        two.Ask("INFO_SET_NAME", "\"nm\":\"雨天的鞋\"");
        two.Session.Close();
        Assert.Equal(("雨天的鞋", 0), Two());

        (string Name, int Here) Two()
        {
            one.Ask("INFO_GET_FRIEND_LIST");
            var card = one.Last("INFO_FRIEND_ALL")!["all"]!.AsArray().Single(f => (string)f!["fid"]! == "100002")!;
            return ((string)card["nm"]!, (int)card["ol"]!);
        }
    }

    [Fact]
    public void Strangers_cannot_keep_others_from_asking()
    {
        var me = new RawClient(Core).Login();
        string[] askers = [.. Enumerable.Range(0, 62).Select(i =>
        {
            var stranger = new RawClient(Core, $"10.0.0.{i}").Login($"stranger {i}");
            stranger.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100001\"");
            return $"{100002 + i}";
        })];
        Assert.Equal(askers[2..], Friends(me, "inv"));
    }

    [Theory]
    [InlineData("100009")]
    [InlineData("0100002")]
    [InlineData("+100002")]
    [InlineData("someone")]
    [InlineData("")]
    public void A_number_that_nobody_has_finds_nobody(string number)
    {
        var (one, _) = (new RawClient(Core).Login("one"), new RawClient(Core).Login("two"));
        one.Ask("INFO_GET_OTHER_SIMPLE", $"\"fid\":\"{number}\"");
        Assert.Equal(["INFO_OTHER_NONE", "2"], one.Names);
    }
}
