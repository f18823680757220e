using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class NoticeTests
{
    [Fact]
    public void News_of_lodgers_slide_by_and_are_kept_on_the_board()
    {
        using var player = new Player();
        var lodgers = ConfigManager.Instance._cfgLodgers;
        for (int i = 0; i < 7; i++) NoticeHint.Show(lodgers[i % 3], $"第{i}件事", "他在走廊里练习敬礼");
        NoticeHint.Show(ConfigManager.Instance._cfgRecipes.First(r => r.recipeType == 2));
        player.Wait(1);
        player.Picture("notice-hints");
        player.Wait(3);
        // Over a panel they would hide what he reads.
        player.Tap("背包");
        NoticeHint.Show(lodgers[0], "第8件事");
        player.Wait(60);
        Assert.Null(player.App.Root.First<NoticeHint>());
        player.Press(Lamplight.Engine.Key.Escape);
        Assert.Equal("第8件事", player.App.Root.First<NoticeHint>()?.Says);
        player.Wait(3);
        player.Picture("news");
        player.Tap("菜单");
        player.Wait(2);
        player.Picture("news-running");
        player.Tap("news");
        player.Picture("notices");
        player.See("第8件事");
        player.See("获得了新的家具配方");
        player.SeeNot("第2件事");
        // The newest comes first, and a short pull turns to the next.
        var pages = UINotice.Shown!.First<Lamplight.Engine.Scroll>()!;
        foreach (var (way, page) in new[] { (60, 0), (-40, 0), (-60, 1) })
        {
            player.Drag(new(540, 900), new(540 + way, 900));
            player.Wait(0.5f);
            Assert.Equal(page, pages.Page);
        }
        // What he reads stays before him, whatever happens meanwhile.
        NoticeHint.Show(lodgers[1], "第9件事");
        player.Wait(0.2f);
        Assert.DoesNotContain("第9件事", UINotice.Shown!.All<Strong>().Select(title => title.Text));
        player.Press(Lamplight.Engine.Key.Escape);
        player.Wait(3);
        // What has been read runs by no more.
        player.SeeNot("第8件事");
        player.Tap("菜单");
        player.Wait(0.3f);
        player.Tap("收藏");
        player.Tap("楼里的事");
        player.See("第6件事");
        // At the door nobody hears what he has not read in the house.
        NoticeHint.Show(lodgers[2], "第10件事");
        player.CloseAll();
        foreach (var button in new[] { "设置", "回到门口" }) player.Tap(button);
        foreach (var news in new[] { "两个人成了朋友", "另外两个人成了朋友", "还有两个人成了朋友" }) Toast.Show(news, waits: true);
        player.Tap("回去");
        player.Wait(1);
        player.SeeNot("第10件事");
        player.SeeNot("成了朋友");
        player.NoErrors();
    }

    /// <summary>A lodger's news, and what a friend has written.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_comes_just_as_the_player_opens_a_panel_comes_again(bool friend)
    {
        using var player = new Player();
        if (friend) player.Own(me => me.Send("CHAT_MSG", new ChatMsgData { c = ChatMsgData.Private, fid = "N0002", ms = player.Server.Now, msg = "汤好了" }));
        else NoticeHint.Show(ConfigManager.Instance._cfgLodgers[0], "汤好了");
        player.Wait(0.5f);
        player.Tap("背包");
        player.Wait(12);
        Assert.False(IsThere());
        player.Press(Lamplight.Engine.Key.Escape);
        player.Wait(0.7f);
        Assert.True(IsThere());
        // But not each time that he is back for a moment.
        player.Tap("背包");
        player.Press(Lamplight.Engine.Key.Escape);
        player.Wait(0.7f);
        Assert.False(IsThere());
        player.NoErrors();

        bool IsThere() => player.App.Canvas(Lamplight.Engine.CanvasLayer.Message).All<Lamplight.Engine.Element>().Any(part => part.Says == "汤好了");
    }

    [Fact]
    public void Who_wants_less_movement_sees_news_come_and_go_in_their_place()
    {
        using var player = new Player();
        Motion.Less = true;
        NoticeHint.Show(ConfigManager.Instance._cfgLodgers[0], "一件小事");
        player.Step();
        var note = player.App.Root.First<NoticeHint>()!;
        float place = note.Position.X;
        for (int frames = 0; note.Exists; frames++, player.Step())
        {
            Assert.Equal(place, note.Position.X);
            Assert.True(frames < 100);
        }
    }

    /// <summary>Each time the game waits for a moment, though nobody sees that.</summary>
    [Fact]
    public void News_slide_by_once_while_the_player_picks_something_up()
    {
        using var player = new Player { IsFar = true };
        player.CutLine();
        player.Wait(1);
        GameRenderManager.Instance.ResetCamera(36);
        NoticeHint.Show(ConfigManager.Instance._cfgLodgers[0], "一件小事");
        player.Wait(0.6f);
        var note = player.App.Root.First<NoticeHint>();
        Assert.NotNull(note);
        player.Tap("flower-3");
        Assert.Same(note, player.App.Root.First<NoticeHint>());
    }

    [Fact]
    public void After_some_rounds_the_strip_with_the_news_stays_away()
    {
        using var player = new Player();
        NoticeHint.Show(ConfigManager.Instance._cfgLodgers[0], "一件小事");
        player.Wait(5);
        player.See("一件小事");
        // What he has not read is still there when he is back.
        player.Tap("lift");
        player.Press(Lamplight.Engine.Key.Escape);
        player.Wait(1);
        player.See("一件小事");
        player.Wait(30);
        player.SeeNot("一件小事");
        NoticeHint.Show(ConfigManager.Instance._cfgLodgers[1], "又一件小事");
        player.Wait(5);
        player.See("又一件小事");
    }
}
