using Lamplight.Server;

namespace Lamplight.Tests.Server;

/// <summary>How players come to a game with each other: by waiting for whoever comes, or in a room of friends.</summary>
public sealed class RoomOfFriendsTests : ServerTest
{
    const string Gomoku = "\"gameId\":\"GAME302\"", Planes = "\"gameId\":\"GAME601\"";

    sealed record Guest(RawClient Client, string Uid)
    {
        public string Do(string request, string data = "") { Client.Ask(request, data); return string.Join(" ", Client.Names.Where(n => !char.IsDigit(n[0]))); }
    }

    Guest Come(string who, int tickets = 0)
    {
        var client = new RawClient(Core).Login(who);
        var uid = (string)client.Last("LOGIN_BEGIN")!["uid"]!;
        Assert.True(Core.Work("a game", () =>
        {
            Core.Find(uid)!.Get<Switches>().Unlock(("S2", "A15"));
            Core.Find(uid)!.Get<Fair>().Bring("GAME302");
            Core.Find(uid)!.Get<Purse>().Add("M5", tickets);
        }));
        return new(client, uid);
    }

    long now = Noon;
    void Pass(int seconds) { for (int i = 0; i < seconds * 5; i++) Core.Tick(now += 200); }

    (Guest, Guest) Friends()
    {
        var (one, other) = (Come("one"), Come("other"));
        one.Do("INFO_INVITE_FRIEND", $"\"fid\":\"{other.Uid}\"");
        other.Do("INFO_ADD_FRIEND", $"\"fid\":\"{one.Uid}\"");
        return (one, other);
    }

    [Fact]
    public void Two_who_wait_meet_and_one_alone_meets_a_neighbour()
    {
        var (one, other) = (Come("one"), Come("other"));
        Assert.DoesNotContain("PLAY_FIVE_START", one.Do("PLAY_ONLINE_ENQUEUE", Gomoku));
        Assert.Contains("PLAY_FIVE_START", other.Do("PLAY_ONLINE_ENQUEUE", Gomoku));
        Assert.Equal(one.Uid, (string)one.Client.Last("PLAY_FIVE_START")!["infos"]![0]!["info"]!["fid"]!);

        var third = Come("third");
        third.Do("PLAY_ONLINE_ENQUEUE", Planes);
        Pass(7);
        Assert.Equal(4, third.Client.Last("PLAY_FLY_START")!["infos"]!.AsArray().Select(p => (string)p!["info"]!["fid"]!).Distinct().Count());
    }

    [Fact]
    public void Who_stops_waiting_gets_back_what_he_has_paid_and_only_once()
    {
        var me = Come("me", tickets: 1);
        for (int i = 0; i < Core.Tables._cfgConstant.freePlayNum; i++) Core.Work("a round", () => Core.Find(me.Uid)!.Get<Table>().Sit(Core.Tables.GetCfgSmallGame("GAME302")!));
        me.Do("PLAY_ONLINE_ENQUEUE", Gomoku);
        Assert.Equal(0, Core.Find(me.Uid)!.Get<Purse>()["M5"]);
        me.Do("PLAY_ONLINE_DEQUEUE", Gomoku);
        me.Do("PLAY_ONLINE_DEQUEUE", Gomoku);
        Assert.Equal(1, Core.Find(me.Uid)!.Get<Purse>()["M5"]);
        Pass(10);
        Assert.Null(me.Client.Last("PLAY_FIVE_START"));
    }

    [Fact]
    public void Friends_gather_are_ready_and_begin()
    {
        var (owner, friend) = Friends();
        Assert.Contains("PLAY_ENTER_ROOM PLAY_INVITE", owner.Do("PLAY_INVITE", $"{Gomoku},\"uids\":[\"{friend.Uid}\"]"));
        // His line may have been dead just then.
        friend = friend with { Client = new RawClient(Core).Login("other") };
        Assert.Equal(owner.Uid, (string)friend.Client.Last("PLAY_INVITE")!["fid"]!);
        Assert.Contains("PLAY_ENTER_ROOM", friend.Do("PLAY_INVITE_RESPOND", $"{Gomoku},\"other\":\"{owner.Uid}\",\"res\":0"));
        Assert.Equal(friend.Uid, (string)owner.Client.Last("PLAY_ROOM_OTHER_JOIN")!["info"]!["fid"]!);

        // He taps as the other one goes: the room shows it, and nothing more is said.
        Assert.Equal("", owner.Do("PLAY_START"));
        Assert.DoesNotContain("PLAY_FIVE_START", friend.Do("PLAY_START"));
        friend.Do("PLAY_READY");
        Assert.Contains("PLAY_FIVE_START", owner.Do("PLAY_START"));
        // Friends play for other coins.
        for (int i = 0; i < 4; i++) { owner.Do("PLAY_FIVE_ROUND", $"\"x\":{i},\"y\":0"); friend.Do("PLAY_FIVE_ROUND", $"\"x\":{i},\"y\":1"); }
        Pass(20);
        owner.Do("PLAY_FIVE_ROUND", "\"x\":4,\"y\":0");
        Assert.Equal((25, 5), (Core.Find(owner.Uid)!.Get<Purse>()["M6"], Core.Find(friend.Uid)!.Get<Purse>()["M6"]));

        // Once more: whoever says so first opens the room, the other one finds him there.
        Assert.Contains("PLAY_ENTER_ROOM", friend.Do("PLAY_AGAIN"));
        Assert.Contains("PLAY_ENTER_ROOM", owner.Do("PLAY_AGAIN"));
        Assert.Equal(friend.Uid, (string)owner.Client.Last("PLAY_ENTER_ROOM")!["fid"]!);
        Assert.Equal(2, owner.Client.Last("PLAY_ENTER_ROOM")!["infos"]!.AsArray().Count);
    }

    [Fact]
    public void Only_the_owner_may_send_somebody_away_and_when_he_goes_the_room_is_gone()
    {
        var (owner, friend) = Friends();
        void Gather()
        {
            owner.Do("PLAY_INVITE", $"{Gomoku},\"uids\":[\"{friend.Uid}\"]");
            friend.Do("PLAY_INVITE_RESPOND", $"{Gomoku},\"other\":\"{owner.Uid}\",\"res\":0");
        }
        Gather();
        friend.Do("PLAY_KICK", $"\"other\":\"{owner.Uid}\"");
        Assert.Null(owner.Client.Last("PLAY_ROOM_SELF_CANCEL"));
        owner.Do("PLAY_KICK", $"\"other\":\"{friend.Uid}\"");
        Assert.Equal(2, (int)friend.Client.Last("PLAY_ROOM_SELF_CANCEL")!["reason"]!);
        Gather();
        owner.Do("PLAY_CANCEL");
        Assert.Equal(3, (int)friend.Client.Last("PLAY_ROOM_SELF_CANCEL")!["reason"]!);
        // The old invitation leads nowhere any more.
        friend.Do("PLAY_INVITE_RESPOND", $"{Gomoku},\"other\":\"{owner.Uid}\",\"res\":0");
        Assert.Equal(1, (int)friend.Client.Last("PLAY_INVITE_RESPOND")!["res"]!);
    }

    [Fact]
    public void An_invitation_that_was_taken_back_leads_nowhere()
    {
        var (owner, friend) = Friends();
        owner.Do("PLAY_INVITE", $"{Gomoku},\"uids\":[\"{friend.Uid}\"]");
        owner.Do("PLAY_KICK", $"\"other\":\"{friend.Uid}\"");
        // He hears of it at once.
        Assert.Equal(1, (int)friend.Client.Last("PLAY_INVITE_RESPOND")!["res"]!);
        Assert.DoesNotContain("PLAY_ENTER_ROOM", friend.Do("PLAY_INVITE_RESPOND", $"{Gomoku},\"other\":\"{owner.Uid}\",\"res\":0"));
    }

    [Fact]
    public void Two_who_invite_each_other_meet()
    {
        var (owner, friend) = Friends();
        owner.Do("PLAY_INVITE", $"{Gomoku},\"uids\":[\"{friend.Uid}\"]");
        friend.Do("PLAY_INVITE", $"{Gomoku},\"uids\":[\"{owner.Uid}\"]");
        Assert.Equal(friend.Uid, (string)owner.Client.Last("PLAY_ROOM_OTHER_JOIN")!["info"]!["fid"]!);
        Assert.Equal(owner.Uid, (string)friend.Client.Last("PLAY_ENTER_ROOM")!["fid"]!);
    }

    [Fact]
    public void Who_invites_somebody_who_cannot_come_is_told_so_and_waits_for_nobody()
    {
        var (owner, friend) = Friends();
        Core.Work("a game", () => Core.Find(owner.Uid)!.Get<Fair>().Bring("GAME301"));
        // A game that the other one lacks he may still think out.
        Assert.Contains("PLAY_ENTER_ROOM", owner.Do("PLAY_INVITE", $"\"gameId\":\"GAME301\",\"uids\":[\"{friend.Uid}\"]"));
        Assert.Equal(4, (int)owner.Client.Last("PLAY_INVITE_RESPOND")!["res"]!);
        Assert.DoesNotContain("PLAY_ENTER_ROOM", friend.Do("PLAY_INVITE_RESPOND", $"\"gameId\":\"GAME301\",\"other\":\"{owner.Uid}\",\"res\":0"));
        owner.Do("PLAY_CANCEL");

        friend.Do("PLAY_ONLINE_ENQUEUE", Gomoku);
        Assert.DoesNotContain("PLAY_ENTER_ROOM", owner.Do("PLAY_INVITE", $"{Gomoku},\"uids\":[\"{friend.Uid}\"]"));
        Assert.Equal(3, (int)owner.Client.Last("PLAY_INVITE_RESPOND")!["res"]!);
        owner.Do("INFO_GET_FRIEND_LIST");
        Assert.Equal(1, (int)owner.Client.Last("INFO_FRIEND_ALL")!["all"]!.AsArray().Single(f => (string)f!["fid"]! == friend.Uid)!["pl"]!);
        friend.Client.Session.Close();
        owner.Do("PLAY_INVITE", $"{Gomoku},\"uids\":[\"{friend.Uid}\"]");
        Assert.Equal(5, (int)owner.Client.Last("PLAY_INVITE_RESPOND")!["res"]!);
    }

    [Fact]
    public void Whoever_waits_for_anybody_can_go_to_a_friend()
    {
        var (owner, friend) = Friends();
        owner.Do("PLAY_INVITE", $"{Gomoku},\"uids\":[\"{friend.Uid}\"]");
        friend.Do("PLAY_ONLINE_ENQUEUE", Gomoku);
        Assert.Contains("PLAY_ENTER_ROOM", friend.Do("PLAY_INVITE_RESPOND", $"{Gomoku},\"other\":\"{owner.Uid}\",\"res\":0"));

        // He does not give up his place for a friend who has gone.
        owner.Do("PLAY_CANCEL");
        friend.Do("PLAY_ONLINE_ENQUEUE", Gomoku);
        friend.Do("PLAY_INVITE_RESPOND", $"{Gomoku},\"other\":\"{owner.Uid}\",\"res\":0");
        Assert.Equal(1, (int)friend.Client.Last("PLAY_INVITE_RESPOND")!["res"]!);
        Pass(7);
        Assert.NotNull(friend.Client.Last("PLAY_FIVE_START"));
    }

    [Fact]
    public void Nobody_is_flooded_with_invitations()
    {
        var (owner, friend) = Friends();
        for (int i = 0; i < 300; i++)
        {
            owner.Do("PLAY_INVITE", $"{Gomoku},\"uids\":[\"{friend.Uid}\"]");
            owner.Do("PLAY_CANCEL");
        }
        Assert.InRange(friend.Client.Names.Count(name => name == "PLAY_INVITE"), 10, 100);
    }

    [Fact]
    public void A_room_waits_for_a_broken_line_but_not_for_ever()
    {
        var (owner, friend) = Friends();
        owner.Do("PLAY_INVITE", $"{Gomoku},\"uids\":[\"{friend.Uid}\"]");
        friend.Do("PLAY_INVITE_RESPOND", $"{Gomoku},\"other\":\"{owner.Uid}\",\"res\":0");
        friend.Client.Session.Close();
        Pass(5);
        Assert.Equal(0, (int)owner.Client.Last("PLAY_USER_ONLINE")!["ol"]!);
        friend = Come("other");
        Assert.Equal(2, friend.Client.Last("PLAY_RECONNECT")!["infos"]!.AsArray().Count);
        friend.Client.Session.Close();
        Pass(70);
        Assert.Equal(friend.Uid, (string)owner.Client.Last("PLAY_ROOM_OTHER_CANCEL")!["uid"]!);
    }
}
