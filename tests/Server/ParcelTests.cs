using System.Text.Json.Nodes;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class ParcelTests : HouseTest
{
    RawClient friend;

    public ParcelTests()
    {
        friend = new RawClient(Core).Login("friend");
        Client.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100002\"");
        friend.Ask("INFO_ADD_FRIEND", "\"fid\":\"100001\"");
        Give(("MT101", 30), ("MT112", 8), ("M1", 5000));
    }

    int Send(string items, string fid = "100002", string way = "FAST")
    {
        Ask("EXPRESS_ITEMS_" + way, $"\"fid\":\"{fid}\",\"items\":[{items}]");
        return (int)Last("EXPRESS_RET")["ret"]!;
    }

    /// <summary>Parcels in the friend's letter box.</summary>
    List<JsonNode> Parcels()
    {
        friend.Ask("MAIL_GET_ALL");
        return [.. friend.Last("MAIL_ALL")!["all"]!.AsArray().Where(m => (string?)m!["sid"] == "100001").Select(m => m!)];
    }

    void FriendComesBack(double hours)
    {
        friend.Session.Close();
        Core.Tick(Core.Now + (long)(hours * 3_600_000));
        friend = new RawClient(Core).Login("friend");
    }

    [Fact]
    public void Own_words_go_along_when_others_may_read_them()
    {
        Ask("EXPRESS_ITEMS_FAST", $"\"fid\":\"100002\",\"items\":[\"MT101\"],\"msg\":\"{new string('茶', 41)}\"");
        Assert.Equal((30, 0), (Of("MT101"), Parcels().Count));
        Ask("EXPRESS_ITEMS_FAST", "\"fid\":\"100002\",\"items\":[\"MT101\"],\"msg\":\" 给你织的 \"");
        Assert.Equal("给你织的", (string)Assert.Single(Parcels())["c"]!);
    }

    [Fact]
    public void A_parcel_comes_at_once_or_the_next_day_and_what_lies_in_it_is_taken_once()
    {
        Assert.Equal(0, Send("\"MT101\",\"MT101\",\"MT112\""));
        Assert.Equal((28, 7), (Of("MT101"), Of("MT112")));
        Assert.Equal(0, Send("\"MT112\"", way: "SLOW"));
        var parcel = Assert.Single(Parcels());
        for (int i = 0; i < 2; i++) friend.Ask("MAIL_GET_REWARD", $"\"mid\":\"{parcel["mid"]}\"");
        Assert.Equal((2, 1), (friend.Session.Player!.Get<Bag>()["MT101"], friend.Session.Player!.Get<Bag>()["MT112"]));
        FriendComesBack(24);
        Assert.Equal(2, Parcels().Count);
    }

    [Fact]
    public void What_cannot_be_sent_stays_and_costs_nothing()
    {
        int money = Of("M1");
        Assert.Equal(-2, Send("\"MT101\"", "100009"));
        Assert.Equal(-3, Send(""));
        Assert.Equal(-3, Send("\"M1\""));
        Assert.Equal(-3, Send(string.Join(',', Enumerable.Repeat("\"MT101\"", 9))));
        Assert.Equal(-5, Send("\"MT125\""));
        Assert.Equal((money, 30), (Of("M1"), Of("MT101")));
        for (int i = 0; i < 8; i++) Assert.Equal(0, Send("\"MT101\""));
        Assert.Equal(-1, Send("\"MT101\""));
        Assert.Equal(22, Of("MT101"));
    }

    [Fact]
    public void Nobody_lives_on_a_friend_who_begins_anew_again_and_again()
    {
        int got = friend.Session.Player!.Get<Bag>()["MT112"];
        for (int i = 0; i < 5; i++)
        {
            Client.Ask("LOGIN_BY_BRINMAR", "\"userId\":\"me\",\"token\":\"0123456789abcdef\",\"clear\":1");
            Client.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100002\"");
            friend.Ask("INFO_ADD_FRIEND", "\"fid\":\"100001\"");
            Give(("MT112", 30));
            for (int k = 0; k < 3; k++) Send("\"MT112\"");
            friend.Ask("MAIL_GET_ALL_REWARD");
        }
        Assert.Equal(got + 8, friend.Session.Player!.Get<Bag>()["MT112"]);
    }

    [Fact]
    public void A_parcel_that_nobody_took_waits_in_the_cabinet()
    {
        Send("\"MT112\",\"MT112\"");
        FriendComesBack(24 * 3.1);
        var all = friend.Last("EXPRESS_ALL")!["all"]!.AsArray();
        Assert.Empty(Parcels());
        int place = all.ToList().FindIndex(p => (bool)p!["payed"]!);
        Assert.Null(all[place]!["things"]);
        friend.Ask("EXPRESS_TAKE", $"\"index\":{place}");
        friend.Ask("EXPRESS_TAKE", $"\"index\":{place}");
        Assert.Equal(2, friend.Session.Player!.Get<Bag>()["MT112"]);
    }

    [Fact]
    public void Strays_are_opened_for_their_fee()
    {
        Away(24 * 2.1);
        Assert.False((bool)Assert.Single(Last("EXPRESS_ALL")["all"]!.AsArray())!["payed"]!);
        int money = Of("M1");
        Assert.Equal("EXPRESS_ALL", Ask("EXPRESS_TAKE", "\"index\":0"));
        Assert.Equal("EXPRESS_ADD", Ask("EXPRESS_PAY", "\"index\":0"));
        Assert.Equal("EXPRESS_ALL", Ask("EXPRESS_PAY", "\"index\":0"));
        Assert.Equal(money - 500, Of("M1"));
        Assert.Equal("EXPRESS_ALL REWARD_INFO", Ask("EXPRESS_TAKE_ALL"));
        Assert.Equal("EXPRESS_ALL", Ask("EXPRESS_TAKE_ALL"));
    }

    [Fact]
    public void The_cabinet_never_holds_more_than_it_has_doors()
    {
        for (int i = 0; i < 20; i++)
        {
            Away(24 * 2.1);
            for (int place = 0; place < 20; place++) Ask("EXPRESS_PAY", $"\"index\":{place}");
        }
        Assert.InRange(Last("EXPRESS_ALL")["all"]!.AsArray().Count, 4, StaticData.ExpressPlaces);
    }

    [Fact]
    public void What_was_on_its_way_to_a_former_friend_comes_back()
    {
        Send("\"MT112\"", way: "SLOW");
        Ask("INFO_DEL_FRIEND", "\"fid\":\"100002\"");
        FriendComesBack(24);
        Assert.Empty(Parcels());
        Ask("MAIL_GET_ALL");
        Assert.Contains(Last("MAIL_ALL")["all"]!.AsArray(), m => (string)m!["t"]! == "ML016");
    }
}
