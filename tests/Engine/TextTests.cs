using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Tests.Engine;

public sealed class TextTests : EngineTest
{
    [Theory]
    [InlineData("热<color=red>汤</color>好", "热汤好")]
    [InlineData("a<b>c", "ac")]
    [InlineData("2 < 3 > 1", "2 < 3 > 1")]
    [InlineData("<unknown>x</color>", "<unknown>x")]
    [InlineData("<color=#FF000080>x", "x")]
    public void Tags_are_taken_out_and_the_rest_stays(string source, string text)
    {
        using var layout = new TextLayout(source, 30);
        Assert.Equal(text, layout.Text);
    }

    [Fact]
    public void Lines_break_between_characters_but_never_before_a_full_stop()
    {
        using var layout = new TextLayout("一二三四五。六七八九十", 30, width: 150);
        Assert.Equal(3, layout.Lines);
        Assert.True(layout.Width <= 181);
        using var forced = new TextLayout("一\n二\n", 30);
        Assert.Equal(3, forced.Lines);
    }

    readonly TextField field = new() { Longest = 6 };
    readonly List<string> ended = [];

    void Press(Key key, KeyMods mods = 0) { App.Input.KeyDown(key, mods); App.Step(1 / 60f); }
    void Write(string text) { App.Input.Write(text); App.Step(1 / 60f); }

    [Fact]
    public void Text_is_written_marked_copied_and_cut_off_at_its_limit()
    {
        App.Canvas(CanvasLayer.Normal).Add(field.Box(100, 100, 400, 60));
        field.Ended = ended.Add;
        App.Input.Down(new(300, 130));
        App.Step(1 / 60f);
        App.Input.Up(new(300, 130));
        Write("小满灯");
        Press(Key.Left);
        Press(Key.Backspace);
        Assert.Equal("小灯", field.Text);
        Press(Key.A, KeyMods.Control);
        Press(Key.C, KeyMods.Control);
        Press(Key.End);
        Press(Key.V, KeyMods.Control);
        Press(Key.V, KeyMods.Control);
        Write("太长");
        Assert.Equal("小灯小灯小灯", field.Text);
        Assert.NotNull(App.Input.TextArea);
        Press(Key.Enter);
        Assert.Equal(["小灯小灯小灯"], ended);
        Assert.Null(App.Input.TextArea);
    }

    /// <summary>Texts in all forms, to be looked at in artifacts/text.png.</summary>
    [Fact]
    public void Texts_in_all_forms()
    {
        var canvas = App.Canvas(CanvasLayer.Normal);
        canvas.Add(new Label("大标题 64", 64, bold: true).At(40, 40));
        canvas.Add(new Label("正文里有<color=red>红字</color>、<b>粗体</b>和<size=46>大字</size>，到了边上就换行，标点不会站在行首。", 30) { Wrap = true }.Box(40, 150, 600, 200));
        canvas.Add(new Label("描边", 46, bold: true) { Rim = SKColors.White, Colour = SKColors.Brown }.At(700, 160));
        canvas.Add(new Label("居中的两行\n短", 30) { Align = Place.Centre }.Box(40, 400, 400, 120));
        canvas.Add(new Label("这一行太长所以自己变小一些", 40) { Least = 26 }.Box(500, 400, 400, 60));
        canvas.Add(new TextField { Hint = "给房客起昵称" }.Box(40, 560, 400, 60));
        canvas.Add(new TextField { Lines = true, Text = "很多行的\n文字可以写在这里，到边上也会换行" }.Box(500, 560, 300, 200));
        App.Step(0);
        using var picture = App.Picture(1080, 1920);
        Artifact.Save("text", picture);
    }
}
