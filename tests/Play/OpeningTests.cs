using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class OpeningTests
{
    static readonly Vector2 aside = new(540, 760);

    /// <summary>Each line with the thing that has to be touched after it, if any.</summary>
    static readonly (string Line, Vector2? Then)[] story =
    [
        ("又到了去给主子们买东西的日子~", null),
        ("今天这店门口怎么多了个纸箱？看看里面是什么！", new(700, 1320)),
        ("啊！好可爱的小橘！", null),
        ("小橘，你是被谁丢在这儿的吗？", null),
        ("啊，太可爱了，我不行了，摸摸你！", new(520, 1120)),
        ("小橘你去哪？", null),
        ("跟去看看吧！", new(780, 1400)),
        ("奇怪，有个罐头，还有个垫子，这是它的家吗？", null),
        ("这是要我帮它打开这个罐头的意思吗？", null),
        ("帮帮它吧，这么聪明的小可爱。", new(360, 1340)),
        ("（罐头发出了一阵奇怪的光）", null),
        ("啊……为什么头好晕啊……", null),
        ("喵~喵~喵（今天的任务完成了，族长一定会夸我的）", null),
        ("喵~喵~喵（唉，啥时候我们的通道才能做得大一些）", null),
        ("就这样，我晕头晕脑地来到了一座小镇……", null),
    ];

    static bool IsDone(EnumTutorial lesson) => GameManager.selfGame.IsTutorialDone(lesson);
    static bool Shows(UIType panel) => UIManager.GetActiveUI(panel) != null;

    [Fact]
    public void The_story_leads_a_new_player_into_his_house()
    {
        using var player = new Player(story: true);
        for (int i = 0; i < story.Length; i++)
        {
            player.Until(() => player.Texts().Contains(story[i].Line), 8, story[i].Line);
            player.Wait(0.1f);
            // The first touch shows the rest of the line.
            player.TapAt(aside);
            player.Wait(0.4f);
            player.See(story[i].Line);
            player.Picture($"opening-{i + 1:00}");
            player.TapAt(aside);
            if (story[i].Then is not { } thing) continue;
            player.Wait(0.5f);
            player.TapAt(aside);
            player.Wait(0.5f);
            player.Picture($"opening-{i + 1:00}-touch");
            // Whoever reads with the keys needs no mouse for the box.
            if (i == 1) player.Press(Key.Enter); else player.TapAt(thing);
        }
        Assert.True(IsDone(EnumTutorial.Op));
        player.Wait(1.2f);

        int[] pages = [3, 3, 3];
        for (int page = 1; page <= pages.Length; page++)
        {
            for (int line = 1; line <= pages[page - 1]; line++)
            {
                player.TapAt(aside);
                player.Wait(1);
                player.Picture($"comic-{page}-{line}");
            }
            player.TapAt(aside);
            // The night after the first page passes by itself.
            if (page == 1) player.Wait(7.5f);
        }
        player.Wait(1.1f);
        Name(player, 0, "阿灯");
        player.Wait(3);
        player.Picture("name-1");
        player.Tap("就叫这个");
        Name(player, 1, "fuck");
        player.Wait(3);
        player.Picture("name-2");
        player.Tap("就叫这个");
        player.Tap("fairy-after");
        player.Wait(4);
        player.Picture("name-3");
        player.Tap("就选它");
        player.Wait(2);
        player.Picture("name-4");
        player.Tap("开张");
        // Others would have to read that: back to the name of the house.
        Assert.Equal("", GameManager.selfGame._nickName);
        Name(player, 1, "慢半拍");
        foreach (var button in new[] { "就叫这个", "就选它", "开张" }) player.Tap(button);
        player.Wait(1);
        player.Picture("lamps");
        // The guide will say that the house is empty.
        Assert.NotEqual(EnumArea.Hall, GameManager.selfGame.Apartment.LodgerGet("L037")!._areaCurrent);
        player.Until(() => !Shows(UIType.StartAnim), 8, "the house");
        Assert.Equal(("慢半拍", "阿灯", "XJL002"), (GameManager.selfGame._nickName, GameManager.selfGame.PlayerName, GameManager.selfGame._visitFairy));
        Assert.Equal(["\"INFO_SET_NAME: not for everybody to read\""], player.Errors);
    }

    static void Touch(Player player, TextField field) => player.TapAt(new(field.ScreenRect.MidX, field.ScreenRect.MidY));

    /// <summary>Instead of what stands there.</summary>
    static void Write(Player player, string name)
    {
        player.App.Input.KeyDown(Key.A, KeyMods.Control);
        player.Type(name);
    }

    static void Name(Player player, int field, string name)
    {
        Touch(player, UIGuideManHua.Shown!.All<TextField>(inactive: true).ElementAt(field));
        Write(player, name);
    }

    [Fact]
    public void A_lesson_can_show_the_opening_again_to_who_has_his_names()
    {
        using var player = new Player();
        LessonDeeds.Do(["OpenUI 7"]);
        player.Tap("跳过");
        Assert.False(Shows(UIType.OpComic) || Shows(UIType.SetUserName));
        LessonDeeds.Do(["OpenUI 60"]);
        player.Until(() => !Shows(UIType.StartAnim), 8, "the end");
        LessonDeeds.Do(["OpenUI 4"]);
        player.Tap("跳过");
        player.Wait(1.1f);
        // Whoever has read on with the space bar does not pass the names; whoever writes has his hands on the keys.
        player.Press(Key.Space);
        player.See("钥匙上总得挂个名字。我们该怎么称呼你？");
        player.Wait(0.5f);
        Touch(player, UIGuideManHua.Shown!.All<TextField>().First());
        // Whoever presses it twice has not seen the name of the house yet.
        foreach (var key in new[] { Key.Enter, Key.Enter }) player.Press(key);
        Name(player, 1, "慢半拍");
        foreach (var button in new[] { "就叫这个", "就选它", "开张" }) player.Tap(button);
        player.Wait(0.5f);
        Assert.Equal(("慢半拍", false, false), (GameManager.selfGame._nickName, Shows(UIType.GuideManHua), Shows(UIType.StartAnim)));
        player.NoErrors();
    }

    [Fact]
    public void A_talk_can_take_the_place_of_the_story()
    {
        using var player = new Player();
        UIManager.ShowOp(new UIOp.TutorialDialog(false, "喵。（先把[灯]点上。）"), new(false, "", "Fire_In"), new(true, "这盏灯会带我回家吗？"), new(false, "", "Fish"), new(false, "喵。"), new(false, "", "Fire_Out"));
        player.Wait(0.4f);
        player.TapAt(aside);
        player.Step();
        player.See("先把灯点上");
        player.TapAt(aside);
        player.Wait(2.4f);
        player.TapAt(aside);
        player.Wait(0.1f);
        player.Picture("opening-talk-1");
        player.TapAt(aside);
        player.Wait(0.8f);
        player.Picture("opening-talk-2");
        player.Wait(2);
        player.TapAt(aside);
        player.Wait(0.1f);
        player.Picture("opening-talk-3");
        player.TapAt(aside);
        player.Until(() => !UIManager.InOp, 2, "the house");
        player.NoErrors();
    }

    [Fact]
    public void Who_leaves_in_the_midst_goes_on_there_the_next_time()
    {
        using var player = new Player(story: true);
        player.Again();
        Assert.True(UIManager.InOp);
        player.Tap("跳过");
        player.Again();
        Assert.False(UIManager.InOp);
        Assert.True(Shows(UIType.GuideManHua));
        player.CutLine();
        player.Wait(3);
        Assert.Single(UIManager.GetAllActiveUI(), panel => panel is UIGuideManHua);
        player.Tap("跳过");
        player.Wait(1.1f);
        Name(player, 0, "阿灯");
        player.Tap("就叫这个");
        player.Again();
        player.Tap("跳过");
        player.Wait(1.1f);
        player.See("阿灯");
        foreach (var button in new[] { "就叫这个", "就叫这个", "就选它", "开张" }) player.Tap(button);
        Assert.True(Shows(UIType.StartAnim));
        player.Again();
        Assert.False(Shows(UIType.StartAnim) || Shows(UIType.GuideManHua) || UIManager.InOp);
        player.PassLessons();
        player.Tap("设置");
        player.Tap("改名");
        Touch(player, UISetUserName.Shown!.First<TextField>()!);
        Write(player, "慢半拍先生");
        player.Tap("就叫这个");
        player.See("慢半拍先生");
        Assert.Equal("慢半拍先生", LocalAccounts.Current.Title);
    }

    [Fact]
    public void Who_only_had_a_look_at_a_new_house_goes_back_to_his_own()
    {
        using var player = new Player(empty: true);
        var (own, house) = (LocalAccounts.Current.Key, GameManager.selfGame._nickName);
        foreach (var what in new[] { "设置", "切换账号", "新的公寓", "开张" }) player.Tap(what);
        player.Until(() => UIManager.InOp, 5, "the story");
        player.Wait(0.2f);
        player.Tap("跳过");
        player.Wait(1.1f);
        foreach (var _ in new[] { "way", "answer" }) player.Tap("回去");
        player.Until(() => GameManager.selfGame._nickName == house, 5, "the house");
        Assert.Equal(own, LocalAccounts.Current.Key);
        player.NoErrors();
    }

    [Theory, InlineData(1080, 1920), InlineData(1600, 900)]
    public void Who_wants_less_movement_reads_the_story_as_a_comic(int width, int height)
    {
        using var player = new Player(enter: false, story: true);
        player.Resize(width, height);
        Motion.Less = true;
        player.SeeNot("重新开始");
        player.Tap("door");
        player.Until(() => Shows(UIType.OpComic), 5, "the comic");
        for (int group = 1; group <= 4; group++)
        {
            player.Wait(3.2f);
            player.Picture($"less-{group}-{width}");
            player.TapAt(aside);
            player.Wait(0.1f);
            player.TapAt(aside);
        }
        player.Wait(0.5f);
        player.Picture($"less-name-{width}");
        player.Tap("就叫这个");
        player.Until(() => !Shows(UIType.OpComic) && !Shows(UIType.StartAnim), 10, "the house");
        Assert.True(IsDone(EnumTutorial.Op));
        Assert.NotEqual("", GameManager.selfGame._nickName);
        player.NoErrors();
    }
}
