using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class FriendNewsTests
{
    static void Pass(Player one, Meanwhile other, float seconds)
    {
        for (float t = 0; t < seconds; t += 1 / 30f)
        {
            one.Step();
            other.Does(p => p.Step());
        }
    }

    [Fact]
    public void A_guest_whose_line_breaks_on_his_way_is_seen_when_he_is_there()
    {
        using var player = new Player();
        using var other = new Meanwhile(player.Server);
        var me = GameSaveLoad.UUID;
        GameManager.network.InfoInviteFriend(other.Tells(() => GameSaveLoad.UUID));
        other.Does(_ => GameManager.network.InfoAddFriend(me));
        other.Does(_ => GameManager.network.VisitGetData(me));
        Pass(player, other, 1.5f);
        other.Does(p => p.CutLine());
        Pass(player, other, 6);
        Assert.True(other.Tells(() => GameManager.Instance._visitMode));
        Assert.True(Guest is { state: not AgentData.State.NPCEnd });
        player.NoErrors();
        other.Does(p => p.NoErrors());
    }

    static AgentGuestData? Guest => GameManager.selfGame._agents.OfType<AgentGuestData>().FirstOrDefault();

    [Theory]
    [InlineData(540, 960)]
    [InlineData(1600, 900)]
    public void The_host_sees_his_guest_and_hears_what_he_writes_and_sends(int width, int height)
    {
        using var player = new Player();
        player.Resize(width, height);
        using var other = new Meanwhile(player.Server);
        string me = GameSaveLoad.UUID, friend = other.Tells(() => GameSaveLoad.UUID), name = other.Tells(() => GameManager.selfGame.PlayerName);
        Assert.NotEqual(GameManager.selfGame.HouseName, name);
        other.Does(_ => GameManager.network.InfoInviteFriend(me));
        Pass(player, other, 1);
        player.See("收到新的好友请求");
        player.Picture($"news-request-{width}");
        player.Tap("看看");
        player.Tap("同意");
        player.Picture($"news-card-{width}");
        player.Press(Key.Escape);

        other.Does(_ => GameManager.network.VisitGetData(me));
        Pass(player, other, 3);
        player.See("正在参观你的公寓");
        player.See(name);
        Assert.NotNull(Guest);
        GameRenderManager.Instance.ResetCamera(People.Find(Guest)!.Position.X);
        Pass(player, other, 1);
        player.Picture($"news-guest-{width}");
        Pass(player, other, 8);
        // He is still there when the line is back, and no news.
        player.CutLine();
        Pass(player, other, 1);
        Assert.NotNull(Guest);
        player.SeeNot("正在参观你的公寓");

        other.Does(_ => GameManager.network.ChatSendMsg(me, "<b>你家</b>的灯真好看，我明天还来"));
        Pass(player, other, 1);
        player.Picture($"news-words-{width}");
        player.Tap("回复");
        player.Type("欢迎再来");
        player.Press(Key.Enter);
        Pass(player, other, 1.1f);
        player.Type("带上茶杯");
        player.Press(Key.Enter);
        Pass(player, other, 2);
        player.Picture($"news-chat-{width}");
        Assert.Equal(["欢迎再来", "带上茶杯"], other.Tells(() => GameManager.storage.GetChat(me)!.msg.Select(m => m.msg).TakeLast(2).ToArray()));
        player.Press(Key.Escape);

        other.Does(p => p.Own(she => she.Get<Bag>().Add("MT125", 1)));
        other.Does(_ => GameManager.network.ExpressItems(fast: true, me, ["MT125"], "给你的<茶杯>", () => { }));
        Pass(player, other, 1);
        player.Picture($"news-parcel-{width}");
        player.Tap("去拆");
        player.Picture($"news-mail-{width}");
        player.Tap($"{name}寄来一个包裹");
        player.See("给你的＜茶杯>");
        player.Picture($"news-letter-{width}");

        // Whoever is busy reads it at once.
        other.Does(_ => GameManager.network.ChatSendMsg(me, "\U0001F44D"));
        Pass(player, other, 1);
        player.See($"{name}：\U0001F44D");
        player.Picture($"news-hint-{width}");
        // Of what follows meanwhile only the latest.
        foreach (var words in new[] { "在吗", "明天见" }) other.Does(_ => GameManager.network.ChatSendMsg(me, words));
        for (int i = 0; i < 20 && !player.Texts().Contains($"{name}：明天见"); i++)
        {
            player.SeeNot("在吗");
            Pass(player, other, 0.2f);
        }
        player.See($"{name}：明天见");

        other.Does(_ => GameManager.Instance.EndVisit(EnumArea.Visit));
        Pass(player, other, 1);
        Assert.True(Guest is null or { state: AgentData.State.NPCEnd });
        player.NoErrors();
        other.Does(p => p.NoErrors());
    }
}
