using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

/// <summary>Friends gather for a game, and the line breaks just when one of them has touched something.</summary>
public sealed class FriendRoomTests : IDisposable
{
    const string Gomoku = CfgSmallGameMulti.FiveInARow;

    readonly Player one = new();
    readonly Meanwhile other;
    readonly string me = GameSaveLoad.UUID, friend;

    public FriendRoomTests()
    {
        other = new(one.Server);
        friend = other.Tells(() => GameSaveLoad.UUID);
        GameManager.network.InfoInviteFriend(friend);
        other.Does(_ => GameManager.network.InfoAddFriend(me));
        one.Own(me => me.Get<Fair>().Bring(Gomoku));
        other.Does(p => p.Own(me => me.Get<Fair>().Bring(Gomoku)));
    }

    public void Dispose()
    {
        other.Dispose();
        one.Dispose();
    }

    void Pass(float seconds)
    {
        for (float t = 0; t < seconds; t += 1 / 30f)
        {
            one.Step();
            other.Does(p => p.Step());
        }
    }

    void Gather()
    {
        FairTests.Invite(one, Gomoku, friend);
        Pass(1);
        other.Does(p => p.Tap("一起玩"));
        Pass(1);
        other.Does(p => p.Tap("准备"));
        Pass(1);
    }

    /// <param name="what">What he touches.</param>
    /// <param name="answer">The server has heard of it, and only its answer is lost.</param>
    [Theory]
    [InlineData("一起玩", false, "room")]
    [InlineData("一起玩", true, "room")]
    [InlineData("下次吧", false, "")]
    [InlineData("下次吧", true, "")]
    [InlineData("再来一局", false, "room")]
    [InlineData("再来一局", true, "room")]
    [InlineData("开始", false, "match")]
    [InlineData("开始", true, "match")]
    [InlineData("散了吧", false, "")]
    [InlineData("散了吧", true, "")]
    public void What_he_does_in_a_room_is_done_once_when_the_line_is_back(string what, bool answer, string follows)
    {
        if (what is not ("一起玩" or "下次吧")) Gather();
        else other.Does(_ => GameManager.network.PlayInvite(Gomoku, [me]));
        if (what == "再来一局")
        {
            one.Tap("开始");
            Pass(1);
            other.Does(_ => GameManager.EndSmallGame());
        }
        Pass(2);
        void Touch() => one.TapAt(one.Middle(what));
        if (answer) one.LoseAnswer(Touch); else one.CutLine(Touch);
        bool gone = false;
        for (int frames = 0; frames < 90; frames++)
        {
            Pass(1 / 30f);
            one.SeeNot("没有办成");
            if (follows != "") one.SeeNot("房间散了");
            else if (gone) Assert.False(GameManager.Instance.smallGaming);
            else gone = !GameManager.Instance.smallGaming;
        }
        var game = GameManager.Instance._smallGame;
        Assert.Equal(follows, game == null ? "" : game.First<UISmallGameRoom>() is { Active: true } ? "room" : "match");
        Assert.Empty(GameManager.storage.GetInvite());
        one.NoErrors();
    }

    /// <summary>The match has ended before he is back, or the friend whom he has asked has come.</summary>
    [Theory]
    [InlineData(true, "回去")]
    [InlineData(false, "还没准备")]
    public void What_has_come_of_it_since_is_no_fault(bool starts, string sees)
    {
        Vector2 invite = default;
        if (starts) Gather();
        else invite = FairTests.OpenInvitation(one, Gomoku, friend);
        Pass(2);
        one.LoseAnswer(() =>
        {
            if (starts)
            {
                one.TapAt(one.Middle("开始"));
                while (one.Server.Matches.Of(me) != null) one.Server.Tick(one.Server.Now + 1000);
                return;
            }
            one.TapAt(invite);
            other.Does(p => { p.Wait(1); p.Tap("一起玩"); });
        });
        for (int frames = 0; frames < 90; frames++)
        {
            Pass(1 / 30f);
            one.SeeNot("没有办成");
            one.SeeNot("正在玩别的");
        }
        one.See(sees);
        one.NoErrors();
    }

    /// <summary>He is asked whether to take an invitation back, or to send somebody away, who comes or goes in that moment.</summary>
    [Fact]
    public void A_question_about_a_friend_settles_itself_when_he_comes_or_goes()
    {
        FairTests.Invite(one, Gomoku, friend);
        Pass(1);
        one.TapAt(one.Middle("邀请中"));
        Pass(0.5f);
        one.See("确定要取消邀请");
        other.Does(p => p.Tap("一起玩"));
        Pass(1);
        one.SeeNot("确定要取消邀请");
        one.TapAt(new(540, 100));
        Pass(1);
        one.See("还没准备");

        one.TapAt(one.Middle("还没准备"));
        Pass(0.5f);
        one.See("踢出房间");
        other.Does(p => p.Tap("离开"));
        Pass(1);
        one.SeeNot("踢出房间");
        one.NoErrors();
    }

    [Fact]
    public void Who_has_been_invited_is_known_as_soon_as_the_line_is_back()
    {
        // There is room for more.
        FairTests.Invite(one, CfgSmallGameMulti.AeroplaneChess, friend);
        Pass(1);
        one.Tap("邀请");
        one.See("已邀请");
        one.CutLine();
        Pass(1);
        one.See("已邀请");
        one.NoErrors();
    }

    [Fact]
    public void An_invitation_goes_with_the_room()
    {
        FairTests.Invite(one, Gomoku, friend);
        Pass(1);
        other.Does(p => p.See("一起玩"));
        one.Tap("散了吧");
        Pass(1);
        other.Does(p => p.SeeNot("一起玩"));
        one.NoErrors();
    }

    /// <summary>He has seen it before, or not.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_invitation_that_is_taken_back_while_the_line_is_broken_is_gone(bool seen)
    {
        void Ask() => other.Does(_ => GameManager.network.PlayInvite(Gomoku, [me]));
        if (seen) Ask();
        Pass(2);
        one.LoseAnswer(() =>
        {
            if (!seen) Ask();
            other.Does(p => { p.Wait(1); GameManager.network.PlayCancel(); });
        });
        Pass(1);
        one.SeeNot("一起玩");
        Assert.Equal(seen, one.Texts().Contains("邀请已失效"));
        one.NoErrors();
    }

    [Fact]
    public void Who_closes_the_game_in_a_room_finds_himself_there_again()
    {
        Gather();
        one.Again();
        one.Tap("开始");
        Assert.NotNull(one.Server.Matches.Of(me));
        one.NoErrors();
    }
}
