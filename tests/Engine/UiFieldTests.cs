using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Tests.Engine;

public sealed class UiFieldTests : EngineTest
{
    readonly TextField field = new() { Longest = 6 };
    readonly List<string> ended = [];

    void Press(Key key, KeyMods mods = 0) { App.Input.KeyDown(key, mods); App.Step(1 / 60f); }
    void Write(string text) { App.Input.Write(text); App.Step(1 / 60f); }

    void Tap(Vector2 at)
    {
        Fingers.Down(at);
        App.Step(1 / 60f);
        Fingers.Up(at);
        App.Step(1 / 60f);
    }

    TextField Open(TextField field, float width = 400, float height = 60)
    {
        App.Canvas(CanvasLayer.Normal).Add(field.Box(100, 100, width, height));
        field.Ended = ended.Add;
        field.Focus();
        App.Step(1 / 60f);
        return field;
    }

    [Fact]
    public void Text_is_written_marked_copied_and_cut_off_at_its_limit()
    {
        Open(field);
        App.Input.Focus = null;
        ended.Clear();
        Tap(new(300, 130));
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
        Press(Key.A, KeyMods.Control);
        Write("x");
        Press(Key.Z, KeyMods.Control);
        Assert.Equal("小灯小灯小灯", field.Text);
        Press(Key.Backspace);
        Write("😀");
        Assert.Equal("小灯小灯小", field.Text);
        Assert.NotNull(App.Input.TextArea);
        Press(Key.Enter);
        Assert.Equal(["小灯小灯小"], ended);
        Assert.Null(App.Input.TextArea);
    }

    [Fact]
    public void Whoever_comes_with_the_keys_writes_a_name_anew_and_goes_on_in_a_talk_or_a_letter()
    {
        var talk = new TextField { Text = "明天", IsTalk = true };
        var letter = new TextField { Text = "你好", Lines = true };
        App.Canvas(CanvasLayer.Normal).Add(talk.Box(100, 300, 400, 60));
        App.Canvas(CanvasLayer.Normal).Add(letter.Box(100, 500, 400, 160));
        Open(field).Text = "旧名字";
        App.Input.Focus = null;
        Press(Key.Tab);
        Write("新名字");
        Press(Key.Down);
        Write("见");
        // The arrows lead on in a form alone.
        Press(Key.Up);
        Press(Key.Down);
        Press(Key.Tab);
        Write("吗");
        Assert.Equal(("新名字", "明天见", "你好吗"), (field.Text, talk.Text, letter.Text));
    }

    [Fact]
    public void Unfinished_text_of_an_input_method_takes_the_place_of_what_is_marked()
    {
        var told = new List<string>();
        Open(field).Text = "旧名";
        field.Changed = told.Add;
        Press(Key.A, KeyMods.Control);
        App.Input.Compose("xiao'man", 8);
        Press(Key.Backspace);       // belongs to the input method
        Assert.Equal("", field.Text);
        float right = App.Input.TextArea!.Value.Left;
        Assert.InRange(right, 180, 260);
        App.Input.Compose("", 0);
        Write("小满");
        Assert.Equal(["", "小满"], told);
        Assert.InRange(App.Input.TextArea!.Value.Left, 158, 162);
    }

    [Fact]
    public void What_an_input_method_has_not_finished_stays_where_it_stands()
    {
        Open(field);
        var next = new TextField();
        App.Canvas(CanvasLayer.Normal).Add(next.Box(100, 300, 400, 60));
        App.Input.Compose("小满", 2);
        Tap(new(300, 330));
        Assert.Equal(("小满", "", true), (field.Text, next.Text, App.Input.Afresh));
        App.Input.Compose("暖灯", 2);
        App.Input.Return();
        Press(Key.Backspace);
        Assert.Equal("暖", next.Text);
    }

    [Fact]
    public void A_list_that_looks_for_half_a_word_does_not_change_under_the_finger()
    {
        var wanted = "";
        // One that has rested there all the time goes on to nothing.
        Fingers.Down(new(900, 1800), 1);
        App.Step(1 / 60f);
        Open(field).Changed = text => wanted = text;
        App.Input.Write("小");
        App.Step(1 / 60f);
        Assert.Equal("小", wanted);
        App.Input.Compose("满", 1);
        Fingers.Down(new(300, 330));
        App.Step(1 / 60f);
        Assert.Equal(("小满", "小"), (field.Text, wanted));
        Fingers.Up(new(300, 330));
        App.Step(1 / 60f);
        App.Step(1 / 60f);
        Assert.Equal("小满", wanted);
    }

    [Fact]
    public void The_first_touch_marks_a_name_but_not_what_has_just_been_written()
    {
        Open(new TextField { IsName = true, Text = "旧" });
        Tap(new(300, 130));
        Write("小满");
        App.Input.Focus = null;
        Press(Key.Tab);
        App.Input.Compose("暖灯", 2);
        Tap(new(480, 130));
        Write("x");
        Assert.Equal("暖灯x", App.Canvas(CanvasLayer.Normal).First<TextField>()!.Text);
    }

    [Fact]
    public void A_panel_that_closes_takes_the_keyboard_back()
    {
        Open(field);
        Write("小满");
        field.Parent!.Active = false;
        App.Step(1 / 60f);
        Assert.Null(App.Input.TextArea);
        Assert.Equal(["小满"], ended);
        field.Parent.Active = true;
        Write("x");
        Assert.Equal("小满", field.Text);
    }

    [Fact]
    public void Enter_sends_nothing_while_a_question_lies_over_the_field()
    {
        int sent = 0;
        Open(field).Entered = () => sent++;
        Press(Key.Enter);
        var question = new Element { TakesTouch = true }.Box(0, 0, 540, 960);
        App.Canvas(CanvasLayer.Message).Add(question);
        Press(Key.Enter);
        question.Destroy();
        Press(Key.Enter);
        Assert.Equal((1, null), (sent, App.Input.TextArea));
    }

    [Fact]
    public void In_many_lines_the_caret_walks_and_stays_in_sight()
    {
        // Five characters a line, two lines in sight.
        var letter = Open(new TextField { Lines = true, Text = "一二三四五六七八九十甲乙" }, 155, 90);
        Press(Key.Home, KeyMods.Control);
        Press(Key.End);
        Write("a");
        Press(Key.Down);
        Press(Key.Home);
        Write("b");
        Assert.Equal("一二三四五a六七八九b十甲乙".Length, letter.Text.Length);
        Assert.StartsWith("一二三四五a", letter.Text);
        Press(Key.End, KeyMods.Control);
        Press(Key.Enter);
        Write("末");
        Assert.EndsWith("乙\n末", letter.Text);
        App.Picture(108, 192).Dispose();
        App.Step(1 / 60f);
        var caret = App.Input.TextArea!.Value;
        Assert.InRange(caret.Bottom, 150, 190);
        Tap(new(100, 180));
        Write("最");
        Assert.EndsWith("\n最末", letter.Text);
    }

    [Fact]
    public void Spaces_at_the_end_of_a_full_line_move_it_on()
    {
        int errors = 0;
        App.Logged += e => errors += e.Kind == LogKind.Exception ? 1 : 0;
        var line = Open(new TextField { Text = "一二三四五" }, 155);
        for (int i = 0; i < 30; i++) Write(" ");
        App.Picture(108, 192).Dispose();
        Assert.Equal((0, 35), (errors, line.Text.Length));
        Assert.InRange(App.Input.TextArea!.Value.Right, 250, 256);
    }

    [Fact]
    public void Two_quick_taps_mark_a_word()
    {
        Open(new TextField { Text = "小满，你好" });
        Tap(new(115, 130));
        Tap(new(115, 130));
        Write("绒绒");
        Assert.Equal("绒绒，你好", ((TextField)App.Input.Focus!).Text);
    }

    [Fact]
    public void A_joined_sign_is_one_for_the_keys()
    {
        var field = Open(new TextField { Text = "灯👨‍👩‍👧❤️" });
        Press(Key.Backspace);
        Press(Key.Left);
        Write("x");
        Press(Key.Delete);
        Assert.Equal("灯x", field.Text);
    }

    [Fact]
    public void A_closed_field_takes_nothing()
    {
        Open(field).Text = "x";
        field.Enabled = false;
        Write("y");
        Press(Key.Backspace);
        Assert.Equal(("x", null), (field.Text, App.Input.TextArea));
        App.Input.Focus = null;
        Assert.Empty(ended);
    }
}
