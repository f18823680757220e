using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class MailTests
{
    static GameData Own => GameManager.selfGame;

    [Fact]
    public void Letters_are_read_emptied_and_thrown_away()
    {
        using var player = new Player();
        Assert.Equal(3, Own._unreadMail.Count);
        player.Tap("信箱");
        player.Picture("mail");

        // One by one: read, emptied, and the rest of the paper thrown away.
        player.Tap("有个罐头在翻身");
        player.Picture("mail-letter");
        Assert.Equal(2, Own._unreadMail.Count);
        player.Tap("收下");
        player.Tap("收下");
        // Nobody has to wait until the pigeon has said goodbye.
        player.Press(Key.Escape);
        player.Tap("有个罐头在翻身");
        player.Wait(2);
        player.See("已经收下");
        player.Picture("mail-letter-empty");
        player.Tap("扔掉");
        player.SeeNot("有个罐头在翻身");

        // All at once.
        player.Tap("全部领取");
        player.Tap("收下");
        Assert.Empty(Own._unreadMail);
        Assert.All(Own._mails.all, m => Assert.False(m.IsPending()));
        player.Picture("mail-read");
        player.Tap("全部删除");
        player.Tap("全部删除");
        player.See("信箱里很安静");
        player.Picture("mail-empty");
        player.NoErrors();
    }

    [Fact]
    public void A_letter_with_something_in_it_is_not_thrown_away_by_mistake()
    {
        using var player = new Player();
        player.Tap("信箱");
        player.Tap("请照顾它们五个");
        player.See("收下");
        player.SeeNot("扔掉");
    }

    [Fact]
    public void Letters_of_friends_lie_on_their_own_page()
    {
        using var player = new Player();
        player.Tap("信箱");
        Own._mails.all.Add(new MailData
        {
            mid = "f",
            mt = MailTypeEnum.FRIEND,
            h = "松饼",
            s = "阿岚",
            sa = "HP017",
            st = MailStatusEnum.READ,
            rms = Own._serverTimestamp - 5000,
            ems = Own._serverTimestamp + 3_661_500,
            c = string.Concat(Enumerable.Repeat("明天串门给你带松饼，门口留个灯。上次的蛋孵出来一张纸条，写着「再来」。", 6)),
        });
        EventController.Invoke(EnumEvent.OnMailRefresh);
        player.Tap("好友来信");
        player.SeeNot("有个罐头在翻身");
        player.Picture("mail-friends");
        player.Tap("松饼");
        player.Picture("mail-letter-long");
        player.Press(Lamplight.Engine.Key.Escape);
        player.Step(3700);
        player.Step();
        Assert.True(Own._mails.all[^1].ems < Own._serverTimestamp);
        player.Tap("松饼");
        player.SeeNot("扔掉");
    }

    [Fact]
    public void Letters_come_and_go_while_the_player_looks_into_the_box()
    {
        using var player = new Player();
        player.Tap("信箱");
        player.Own(me => me.Get<Lamplight.Server.Mails>().Bring("ML006"));
        player.Wait(0.5f);
        Assert.Equal(4, Own._mails.all.Count);
        player.Tap("有个罐头在翻身");
        player.Own(me => me.Send("MAIL_DEL", new MAIL_DEL_Data { mids = [Own._mails.all.Find(m => m.t == "ML002")!.mid] }));
        player.Wait(0.5f);
        Assert.Null(UIMailDetail.Shown);
        player.See("已经替你收好");
        player.NoErrors();
    }
}
