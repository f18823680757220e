using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Tests.Engine;

public sealed class UiFieldTests : EngineTest
{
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
}
