using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class UiTalkTests
{
    [Fact]
    public void A_talk_is_written_letter_by_letter_and_goes_where_the_answer_leads()
    {
        using var player = new Player();
        int over = 0;
        UIDialog.Show(new UIDialog.Talk("DH00101", [], () => over++, "L001"));
        player.Wait(0.6f);
        player.Picture("talk-writes");
        player.TapAt(new(540, 1250));       // all of the line
        player.SeeNot("我觉得还早");
        player.TapAt(new(540, 1250));
        player.Wait(0.4f);
        player.Picture("talk-answers");
        player.Tap("我觉得还早");
        player.Wait(3);
        player.See("觉得也算时间");
        player.SeeNot("你的三块表都停着，怎么知道的？");
        player.Picture("talk-goes-on");
        Assert.Equal(0, over);
        player.TapAt(new(540, 1250));
        player.Wait(0.5f);
        Assert.Equal(1, over);
        Assert.Null(UIDialog.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Two_speak_in_turn_and_the_end_may_begin_another_talk()
    {
        using var player = new Player();
        var answers = new List<int>();
        UIDialog.Show(
        [
            new(AgentType.Lodger, "L037", "这里空了很久。没有人来按，它就把[音]收起来了。"),
            new(AgentType.Lodger, "L004", "快按快按！"),
            new(AgentType.Lodger, "L037", "……叮。按还是不按？", "按", "不按"),
            new(AgentType.Lodger, "L004", "哎？我怎么突然想喊「来了」？"),
        ], answer =>
        {
            answers.Add(answer);
            UIDialog.Show([new(AgentType.NPC, "NPC0006", "有菜吗？")], answers.Add);
        });
        for (int i = 0; i < 3; i++) { player.Wait(2.5f); player.TapAt(new(540, 1250)); }
        player.Wait(0.3f);
        player.Tap("不按");
        player.Wait(2);
        player.Picture("talk");
        player.TapAt(new(540, 1250));
        player.Wait(1.5f);
        Assert.Equal([1], answers);
        player.See("有菜吗？");
        player.Picture("talk-npc");
        player.Press(Key.Escape);
        Assert.Equal([1, 0], answers);
        Assert.Null(UIDialog.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Nobody_who_has_something_to_say_cuts_another_one_off()
    {
        using var player = new Player();
        var heard = new List<string>();
        UIDialog.Show([new(AgentType.Lodger, "L004", "先吃饭。"), new(AgentType.Lodger, "L004", "吃不吃？", "吃", "不吃")], answer => heard.Add($"L004 {answer}"));
        player.Wait(0.5f);
        UIDialog.Show([new(AgentType.Lodger, "L037", "叮。")], _ => heard.Add("L037"));
        player.Wait(2);
        player.SeeNot("叮。");
        player.Press(Key.Enter);
        player.Wait(2);
        player.Press(Key.Enter);
        // Whoever reads with the keys answers with them, too.
        foreach (var key in new[] { Key.Enter, Key.Down, Key.Enter }) player.Press(key);
        player.Wait(1);
        Assert.Equal(["L004 1"], heard);
        player.See("叮。");
        player.Press(Key.Enter);
        Assert.Equal(["L004 1", "L037"], heard);
        Assert.Null(UIDialog.Shown);

        // What was to be said at a friend's house is not said at home.
        foreach (var words in new[] { "一", "二" }) UIDialog.Show([new(AgentType.Lodger, "L004", words)]);
        UIManager.ResetWorld();
        player.Wait(0.5f);
        Assert.Null(UIDialog.Shown);
        player.NoErrors();
    }

    /// <summary>Also in a window whose size cannot be divided evenly.</summary>
    [Theory, InlineData(1080, 1920), InlineData(1920, 1010)]
    public void Whoever_is_asked_something_meanwhile_misses_no_word(int width, int height)
    {
        using var player = new Player();
        player.Resize(width, height);
        UIDialog.Show([new(AgentType.Lodger, "L004", "先吃饭。"), new(AgentType.Lodger, "L004", "再洗碗。")]);
        player.Wait(2);
        MessageBox.Ask("", "要离开公寓吗？", "离开", () => { });
        player.Wait(0.5f);
        player.Press(Key.Space);
        player.Wait(0.5f);
        player.SeeNot("再洗碗。");
        player.Tap("再想想");
        player.Press(Key.Space);
        player.Wait(0.5f);
        player.See("再洗碗。");
    }

    /// <summary>Three tell a story in a room, which is their stage in a wide window; whoever reads quickly sees each new line whole.</summary>
    [Fact]
    public void All_who_speak_stand_there_from_the_beginning()
    {
        using var player = new Player();
        player.Resize(1600, 900);
        const string story = "GS00202";
        player.Own(me => me.Send("STORY_READ", new STORY_READ_Data { stories = [new() { sid = story }] }));
        GameRenderManager.Instance.ShowRoom(GameManager.game.Apartment.GetLodgerRoom("L002")!);
        player.Wait(0.5f);
        foreach (var way in new[] { "lodger", "故事", ConfigManager.Instance.GetLodgerStoryProperty(story)!.Name }) player.Tap(way);
        player.Wait(0.5f);
        player.Picture("talk-at-home");
        var talk = UIConversation.Shown!;
        var lines = talk.First<Scroll>()!;
        for (int i = 0; i < 14; i++)
        {
            Assert.Equal(3, talk.All<UIAgentInfo>().Count());
            player.TapAt(new(540, 1300));
        }
        player.Wait(0.6f);
        player.Picture("talk-three");
        Assert.True(lines.Furthest.Y > 0);
        Assert.Equal(lines.Furthest, lines.Offset);
        player.Resize(540, 960);
        player.Wait(0.2f);
        player.NoErrors();
    }

    public static TheoryData<AgentType, string, string> Everybody => new()
    {
        { AgentType.Lodger, "L004", "lodger" }, { AgentType.Clerk, "C002", "clerk" }, { AgentType.Clerk, "cook", "clerk" }, { AgentType.NPC, "NPC0005", "visitor-bird" },
        { AgentType.Enemy, "FM0101", "foe-stone" }, { AgentType.Thief, "BN101", "thief" }, { AgentType.Boar, "BN201", "boar" }, { AgentType.Character, "WJXX001", "traveller" },
        { AgentType.Fairy, "XJL001", "mascot" }, { AgentType.Zuzhang, "", "visitor-kitten" },
    };

    [Theory]
    [MemberData(nameof(Everybody))]
    public void Everybody_has_a_name_and_a_figure_that_can_stand(AgentType type, string id, string figure)
    {
        using var player = new Player();
        var who = Portrait.Of(type, id)!;
        Assert.Equal(figure, who.Figure);
        Assert.NotEqual("", who.Name);
        var shown = new UIAgentInfo().Show(who);
        Assert.Equal(who.Idle, shown.View.Player!.Current(0)!.Name);
        Assert.All(who.Skins, skin => Assert.True(shown.View.Player.HasSkin(skin), skin));
    }
}
