using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Tests.Engine;

public sealed class UiPressTests : EngineTest
{
    readonly List<string> told = [];

    string Taken() { var all = string.Join(' ', told); told.Clear(); return all; }

    T Show<T>(T element, float x = 100, float y = 100, float width = 200, float height = 100) where T : Element
    {
        App.Canvas(CanvasLayer.Normal).Add(element.Box(x, y, width, height));
        return element;
    }

    sealed class Told(List<string> log) : Pressable
    {
        protected override void OnState(PressState state) => log.Add(state.ToString());
    }

    Told Button(float x = 100) => Show(new Told(told) { Tapped = () => told.Add("tap"), Refused = () => told.Add("no"), WentDown = () => told.Add("down"), WentUp = () => told.Add("up") }, x);

    void Down(Vector2 at) { App.Input.Down(at); Run(1 / 60f); }
    void Move(Vector2 at) { App.Input.Move(at); Run(1 / 60f); }
    void Up(Vector2 at) { App.Input.Up(at); Run(1 / 60f); }
    void Press(Key key, KeyMods mods = 0) { App.Input.KeyDown(key, mods); Run(1 / 60f); }

    static readonly Vector2 on = new(150, 150), off = new(800, 900);

    [Fact]
    public void States_and_events_come_in_order()
    {
        var button = Button();
        Move(on);
        Down(on);
        Up(on);
        Assert.Equal("Hover Pressed down Hover up tap", Taken());
        Down(on);
        Move(off);
        Up(off);
        Assert.Equal("Pressed down Normal up", Taken());
        button.Enabled = false;
        Down(on);
        Up(on);
        button.Tap();
        Assert.Equal("Disabled down up no no", Taken());
        button.Enabled = true;
        Down(on);
        button.Active = false;
        Run(1);
        Up(on);
        Assert.Equal("Normal Pressed down Normal up", Taken());
    }

    [Fact]
    public void Held_down_it_repeats_and_the_release_adds_nothing()
    {
        int taps = 0;
        var button = Show(new Pressable { Repeats = true, Tapped = () => taps++ });
        Down(on);
        Run(0.4f + 0.08f * 2.5f - 1 / 60f);
        Assert.Equal(3, taps);
        Move(off);
        Run(0.5f);
        Assert.Equal(3, taps);
        Move(on);
        Up(on);
        Run(0.5f);
        int after = taps;
        Assert.InRange(after, 3, 4);
        Down(on);
        Up(on);
        Assert.Equal(after + 1, taps);
        Down(on);
        button.Enabled = false;
        Run(1);
        Assert.Equal(after + 1, taps);
    }

    [Fact]
    public void A_finger_that_stays_means_something_else_than_a_tap()
    {
        Show(new Pressable { Tapped = () => told.Add("tap"), Held = () => told.Add("held") });
        Down(on);
        Run(0.3f);
        Up(on);
        Down(on);
        Run(0.6f);
        Up(on);
        Down(on);
        Move(on + new Vector2(30, 0));
        Run(0.6f);
        Up(on);
        Assert.Equal("tap held", Taken());
    }

    [Fact]
    public void The_keyboard_walks_over_what_a_finger_could_touch()
    {
        var taps = new List<int>();
        for (int i = 0; i < 4; i++)
        {
            int me = i;
            Show(new Pressable { Tapped = () => taps.Add(me), Enabled = i != 2 }, 100 + i * 220);
        }
        Press(Key.Enter);
        foreach (var key in new[] { Key.Tab, Key.Enter, Key.Tab, Key.Space, Key.Tab, Key.Enter, Key.Tab, Key.Enter }) Press(key);
        Press(Key.Tab, KeyMods.Shift);
        Press(Key.Enter);
        Press(Key.Left);
        Press(Key.Enter);
        Assert.Equal([0, 1, 3, 0, 3, 1], taps);
        // After a touch the keys belong to the game again.
        Down(on);
        Up(on);
        Press(Key.Space);
        Assert.Equal([0, 1, 3, 0, 3, 1, 0], taps);
    }

    [Fact]
    public void Of_a_group_one_is_on()
    {
        var group = new ToggleGroup();
        var all = Enumerable.Range(0, 3).Select(i => Show(new ToggleBase { Group = group, Changed = now => told.Add($"{i}{(now ? "+" : "-")}") }, 100 + i * 220)).ToArray();
        all[0].On = true;
        Assert.Equal("", Taken());
        all[1].Tap();
        all[1].Tap();
        Assert.Equal("0- 1+", Taken());
        all[2].On = true;
        Assert.Equal(("", all[2]), (Taken(), group.Selected));
        var alone = Show(new ToggleBase { Changed = now => told.Add($"{now}") }, y: 400);
        alone.Tap();
        alone.Tap();
        alone.Switch(false);
        Assert.Equal("True False", Taken());
    }

    [Fact]
    public void A_slider_follows_the_finger_and_tells_of_every_real_change()
    {
        var slider = Show(new SliderBase { Changed = v => told.Add($"{v:0.##}") });
        slider.Value = 7;
        slider.Value = 1;
        slider.Value = float.NaN;
        Assert.Equal("1 0", Taken());
        Down(on);
        Move(new(250, 500));
        Move(off);
        Up(off);
        Assert.Equal("0.25 0.75 1", Taken());
        slider.Enabled = false;
        Down(on);
        Assert.Equal("", Taken());
    }

    sealed class Choice : DropdownBase
    {
        protected override Element MakeList()
        {
            var list = new Element().Box(100, 200, 200, 300);
            for (int i = 0; i < Options.Count; i++) { int me = i; list.Add(new Pressable { Tapped = () => Choose(me) }.Box(0, i * 100, 200, 100)); }
            return list;
        }
    }

    [Fact]
    public void A_dropdown_tells_only_of_another_choice_and_closes_beside_its_list()
    {
        var choice = Show(new Choice { Options = ["a", "b", "c"], Changed = i => told.Add($"{i}") });
        int below = 0;
        Show(new Pressable { Tapped = () => below++ }, 600, 600);
        foreach (var at in new Vector2[] { on, new(150, 350), on, new(150, 350), on, new(650, 650) })
        {
            Down(at);
            Up(at);
        }
        Assert.Equal(("1", false, 0), (Taken(), choice.IsOpen, below));
        choice.Options = ["a"];
        Assert.Equal(0, choice.Selected);
    }

    [Fact]
    public void Cells_that_know_nothing_of_touches_can_be_tapped_in_a_list()
    {
        var list = Show(new ListView<Label>(make: () => new Label()) { OnFill = (label, i) => label.Text = $"{i}", OnTap = label => told.Add(label.Text), Gap = 0, Padding = 0 }, 0, 0, 500, 500);
        list.Reload(50);
        Run(0.1f);
        Down(new(300, 100));
        Up(new(300, 100));
        Assert.Equal($"{(int)(100 / (30 * TextLayout.Step))}", Taken());
    }

    [Fact]
    public void A_grid_is_as_large_as_its_cells_need_at_once()
    {
        var grid = new Grid(3, gap: 10, padding: 5);
        for (int i = 0; i < 7; i++) grid.Add(new Element().Sized(100, 50));
        Assert.Equal(new(330, 180), grid.Size);
        App.Canvas(CanvasLayer.Normal).Add(grid);
        Assert.Equal(new(5, 125), grid.Children[6].Position);
        grid.Children[0].Active = false;
        Assert.Equal(120, grid.Height);
        Run(1 / 60f);
        Assert.Equal(new(5, 5), grid.Children[1].Position);
        grid.Columns = 0;
        grid.Width = 450;
        Run(1 / 60f);
        Assert.Equal((4, 2, new Vector2(335, 5)), (grid.Columns, grid.Rows, grid.Children[4].Position));
        grid.Align = 0.5f;
        grid.Arrange();
        Assert.Equal(new(10, 5), grid.Children[1].Position);
    }
}
