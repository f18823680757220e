using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class UiManagerTests
{
    [Fact]
    public void Words_at_things_go_along_with_them_and_stay_for_their_time()
    {
        using var player = new Player();
        var desk = player.App.World.Find("desk")!;
        UIManager.ShowUnlockHint(desk, "10级开放");
        player.Wait(0.3f);
        var tip = player.App.Canvas(CanvasLayer.Message).First<Tooltip>()!;
        float x = tip.Position.X;
        GameRenderManager.Instance.OnAreaMove(1);
        player.TapAt(new(540, 1300));
        player.See("10级开放");
        Assert.Equal(x - World.Unit, tip.Position.X, 0.5f);
        player.Picture("hint-bubble");
        UIManager.ShowUnlockHint(desk, "11级开放");
        player.Wait(2.8f);
        player.See("11级开放");
        player.SeeNot("10级开放");
        player.Wait(0.3f);
        player.SeeNot("11级开放");
        UIManager.ShowBubble(desk, "还没到时候");
        UIManager.ShowBubble(desk, "12级开放");
        player.Wait(0.3f);
        player.See("12级开放");
        UIManager.ShowCollected(Coins.Bananas, desk.WorldPosition, 7);
        player.See("+7");
        GameRenderManager.Instance.ShowArea(EnumArea.WorldMap);
        player.Wait(0.13f);
        player.SeeNot("12级开放");
        player.SeeNot("+7");
        player.Picture("curtain");
        player.NoErrors();
    }

    [Fact]
    public void Words_at_a_thing_go_when_a_panel_covers_it()
    {
        using var player = new Player();
        UIBag.Show();
        player.Wait(0.5f);
        Tooltip.Show(UIBag.Shown!.All<Tabs>().First(), "这里有四格");
        player.See("这里有四格");
        UICalender.Show();
        player.Wait(0.1f);
        player.SeeNot("这里有四格");
        player.NoErrors();
    }

    [Fact]
    public void Escape_means_what_lies_in_front()
    {
        using var player = new Player();
        MessageBox.Tell("补货了", "小店的货架满了。");
        UIBag.Show();
        UIManager.ShowReward("M1", 300);
        MessageBox.Tell("有人来找房", "前台说的。");
        player.Wait(0.5f);
        foreach (var (seen, gone) in new[] { ("补货了", "有人来找房"), ("收下", "补货了"), ("背包", "收下") })
        {
            player.Press(Key.Escape);
            player.See(seen);
            player.SeeNot(gone);
        }
        player.Press(Key.Escape);
        Assert.Null(UIBag.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Whoever_knows_a_question_by_heart_answers_it_at_once()
    {
        using var player = new Player();
        int answers = 0;
        var button = new Button("?", () => MessageBox.Ask("", "", "", () => answers++)).Box(100, 1500, 300, 100);
        player.App.Canvas(CanvasLayer.Top).Add(button);
        player.Wait(0.1f);

        // The mouse asks. At first the question is not there yet.
        player.TapAt(new(250, 1550));
        Press(0.1f, Key.Enter);
        Press(0.3f, Key.Enter);
        Assert.Equal(1, answers);

        player.Wait(0.3f);
        player.TapAt(new(250, 1550));
        Press(0.3f, Key.Enter);
        Assert.Equal(2, answers);

        // So does a key, and another one goes to the answer.
        player.Wait(0.3f);
        do Press(0, Key.Tab); while (player.App.Input.Focus != button);
        Press(0, Key.Enter);
        Press(0.3f, Key.Tab, Key.Tab, Key.Enter);
        Assert.Equal(3, answers);

        // Or the same key goes on; what comes at once would be pressed twice.
        player.Wait(0.3f);
        do Press(0, Key.Tab); while (player.App.Input.Focus != button);
        Press(0, Key.Enter);
        Press(0.3f, Key.Enter);
        Assert.Equal(3, answers);
        Press(0.3f, Key.Enter);
        Assert.Equal(4, answers);

        // He asks for more of the same.
        for (int i = 0; i < 4; i++) Press(0.6f, Key.Enter);
        Assert.Equal(6, answers);

        void Press(float after, params Key[] keys)
        {
            player.Wait(after);
            foreach (var key in keys)
            {
                player.App.Input.KeyDown(key);
                player.Step();
            }
        }
    }

    [Fact]
    public void A_message_that_lies_over_the_waiting_stays_there_when_others_come()
    {
        using var player = new Player();
        var answers = new List<string>();
        var line = MessageBox.Ask("连接断了", "是否尝试重新连接？", "重新连接", () => answers.Add("line"), canvas: CanvasLayer.Network);
        var later = MessageBox.Tell("补货了", "小店的货架满了。", () => answers.Add("shop"));
        player.Wait(0.5f);
        player.See("补货了");
        Assert.Equal(CanvasLayer.Network, UIMessageBox.Shown!.GetCanvas);
        later.TakeBack();
        player.Wait(0.5f);
        player.SeeNot("补货了");
        player.Picture("message-question");
        player.Tap("重新连接");
        line.TakeBack();
        Assert.Equal(["line"], answers);
        player.Wait(0.5f);
        Assert.Null(UIMessageBox.Shown);
        foreach (var text in new[] { "收到房租 320", "时装已放入专属衣柜，请到住客房间查看", "前台零钱罐可以收取小费哦，别忘了明天早上也去看看，客人们最近都很大方呢~" }) UIManager.ShowHint(text);
        player.Wait(0.5f);
        UIManager.ShowHint("好的");
        player.Wait(0.5f);
        player.Picture("toasts");
        player.NoErrors();
    }

    [Fact]
    public void Panels_go_on_with_the_same_people_after_a_broken_line()
    {
        using var player = new Player();
        var clerk = GameManager.game.Apartment._clerks.Values.MinBy(c => c.Power)!;
        var lodger = GameManager.game.Apartment.GetAllLiveInLodgers().Last();
        UILodgerDetail.Show(lodger.template);
        UIWardrobe.Show(lodger.template);
        UIFridge.Show(lodger.template);
        UIClerkDetail.Show(clerk.gID);
        player.CutLine();
        player.Wait(3);
        Assert.NotSame(clerk, GameManager.game.Apartment.ClerkGet(clerk.gID));
        GameManager.network.ClerkSetName(clerk.gID, "小满");
        player.Wait(0.5f);
        Assert.Equal("小满", UIClerkDetail.Shown!.All<Field>().Single(f => f.Name == "clerkName").Text);
        foreach (var above in new[] { UIType.ClerkDetail, UIType.Fridge, UIType.Wardrobe })
        {
            Assert.NotNull(UIManager.GetActiveUI(above));
            UIManager.Hide(above);
        }
        player.Wait(0.5f);
        player.See(lodger.Name);
        player.NoErrors();
    }
}
