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

    void Down(Vector2 at) { Fingers.Down(at); Run(1 / 60f); }
    void Move(Vector2 at) { Fingers.Move(at); Run(1 / 60f); }
    void Up(Vector2 at) { Fingers.Up(at); Run(1 / 60f); }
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
        Run(0.5f);
        Down(on);
        Up(on);
        button.Tap();
        Assert.Equal("Disabled down up no no", Taken());
        button.Enabled = true;
        Down(on);
        button.Active = false;
        Run(1);
        Up(on);
        Assert.Equal("Hover Pressed down Normal up", Taken());
    }

    /// <summary>The mouse goes on in the very frame in which its button is let go.</summary>
    [Fact]
    public void What_is_let_go_in_motion_is_let_go_and_the_next_touch_is_another_one()
    {
        Down(on);
        var first = App.Input.Touches.Single();
        Up(on);
        Assert.Empty(App.Input.Touches);
        Down(on);
        Fingers.Up(on);
        Fingers.Down(off);
        Run(1 / 60f);
        Assert.Equal((false, true, off), (first.IsDown, App.Input.Touches.Single().IsDown, App.Input.Touches.Single().Start));
    }

    [Fact]
    public void The_way_of_a_pull_ends_where_the_mouse_lets_go()
    {
        Down(on);
        var pull = App.Input.Touches.Single();
        App.Input.Move(on + new Vector2(100, 0));
        App.Input.Up(on + new Vector2(100, 0));
        App.Input.Move(off);
        Run(1 / 60f);
        Assert.Equal((new(100, 0), off), (pull.Moved, App.Input.Position));
    }

    [Fact]
    public void Held_for_long_it_repeats_quicker()
    {
        int taps = 0;
        Show(new Pressable { Repeats = true, Tapped = () => taps++ });
        Down(on);
        Run(1.8f);
        int slow = taps;
        Run(1.4f);
        int before = taps;
        Run(1.8f);
        Assert.InRange(taps - before, 6 * slow, 12 * slow);
    }

    [Fact]
    public void Held_down_it_repeats_and_the_release_adds_nothing()
    {
        int taps = 0;
        var button = Show(new Pressable { Repeats = true, Tapped = () => taps++ });
        Down(on);
        Run(0.4f + 0.2f * 2.5f - 1 / 60f);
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

    [Theory, InlineData(300, "tap"), InlineData(3000, "")]
    public void A_finger_that_slips_presses_what_lies_in_a_list_only_where_that_cannot_go_along(float length, string heard)
    {
        var list = new Scroll { new Pressable { Tapped = () => told.Add("tap") }.Box(0, 0, 400, 200) }.Box(100, 100, 400, 400);
        list.Content.Size = new(400, length);
        App.Canvas(CanvasLayer.Top).Add(list);
        Run(0.1f);
        Down(new(300, 200));
        Move(new(300, 216));
        Up(new(300, 216));
        Assert.Equal(heard, Taken());
    }

    /// <summary>A card that leads to one thing, and in its midst to another.</summary>
    [Fact]
    public void A_finger_that_slips_over_an_edge_presses_what_it_came_down_on()
    {
        Show(new Pressable { Tapped = () => told.Add("card") }).Add(new Pressable { Tapped = () => told.Add("name") }.Box(0, 50, 200, 50));
        Fingers.Down(new(200, 152));
        Run(0.1f);
        Fingers.Slip(new(200, 152));
        Run(1);
        Fingers.Down(new(295, 120));
        Run(0.1f);
        Fingers.Slip(new(295, 120));
        Run(1);
        Assert.Equal("name card", Taken());
    }

    [Fact]
    public void What_the_wheel_takes_away_from_under_the_mouse_no_longer_looks_pressed()
    {
        var (first, next) = (new Told(told), new Told(told));
        var list = new Scroll { first.Box(0, 0, 400, 140), next.Box(0, 140, 400, 140) }.Box(100, 100, 400, 400);
        list.Content.Size = new(400, 3000);
        App.Canvas(CanvasLayer.Top).Add(list);
        Down(on);
        Fingers.Wheel(on, new(0, -1));
        Run(1);
        Assert.Equal((PressState.Normal, PressState.Hover), (first.State, next.State));
    }

    [Fact]
    public void A_sign_over_somebody_who_walks_on_while_it_is_pressed_is_pressed()
    {
        var sign = new Board { new Pressable { Tapped = () => told.Add("tap") }.Box(-50, -50, 100, 100) }.At(App.World.Camera.ToWorld(on).X, App.World.Camera.ToWorld(on).Y);
        App.World.Add(sign);
        foreach (var what in new[] { "walks", "is covered" })
        {
            Down(on);
            if (what == "walks") sign.Position.X += 2; else Show(new Pressable());
            Run(0.6f);
            Up(on);
            sign.Position.X = App.World.Camera.ToWorld(on).X;
            Run(1);
        }
        Assert.Equal("tap", Taken());
    }

    /// <summary>Its parts come to their places before the next picture.</summary>
    sealed class Shelf : Element
    {
        protected override void LateTick() { foreach (var (i, part) in Children.Index()) part.Position.X = i * 200; }
    }

    [Fact]
    public void The_mouse_points_at_what_lies_below_it_when_all_that_came_of_a_click_has_its_place()
    {
        var shelf = Show(new Shelf(), width: 400);
        Fill();
        Run(0.1f);
        Down(on);
        Up(on);
        Assert.Equal([PressState.Hover, PressState.Normal], shelf.Children.Cast<Pressable>().Select(part => part.State));

        void Fill() => shelf.Refill(Enumerable.Range(0, 2).Select(_ => new Pressable { Tapped = Fill }.Sized(200, 100)));
    }

    [Fact]
    public void A_list_that_opens_below_a_resting_mouse_is_not_pointed_at()
    {
        Fingers.Move(on);
        Run(0.1f);
        var row = new Told(told);
        var list = new Scroll { row.Box(0, 0, 400, 140) }.Box(100, 100, 400, 400);
        list.Content.Size = new(400, 3000);
        App.Canvas(CanvasLayer.Top).Add(list);
        list.Offset = default;
        Run(1);
        Assert.Equal(PressState.Normal, row.State);
        Fingers.Move(on + Vector2.One);
        Run(0.1f);
        Assert.Equal(PressState.Hover, row.State);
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
        Down(on);
        Move(off);
        Move(on);
        Run(0.6f);
        Up(on);
        Assert.Equal("tap held held tap", Taken());
    }

    /// <summary>The system wants it for a gesture of its own, the window has gone, or nobody has told of its end.</summary>
    [Theory]
    [InlineData("taken back")]
    [InlineData("gone")]
    [InlineData("anew")]
    public void A_touch_that_is_lost_presses_nothing_and_ends(string how)
    {
        var button = Button();
        button.Held = () => told.Add("held");
        Show(new Pressable { Repeats = true, Tapped = () => told.Add("again") }, 400);
        var thing = new TapArea { Size = new(1, 1), Tapped = () => told.Add("thing") };
        App.World.Add(thing.At(App.World.Camera.ToWorld(new(150, 1500)).X, App.World.Camera.ToWorld(new(150, 1500)).Y));
        foreach (var at in new Vector2[] { on, new(450, 150), new(150, 1500) })
        {
            Fingers.Down(at, 1);
            Run(0.1f);
            if (how == "anew") Fingers.Down(at, 1);
            Fingers.Lose(how == "gone" ? null : 1);
            Run(1);
            Fingers.Up(at, 1);
            Run(0.1f);
            Assert.Equal(PressState.Normal, button.State);
        }
        Assert.DoesNotContain(told, what => what is "tap" or "held" or "again" or "thing");
    }

    [Fact]
    public void A_double_tap_acts_once_and_takes_nothing_back_but_where_each_touch_counts()
    {
        Show(new Pressable { Tapped = () => told.Add("chosen") });
        Show(new Pressable { Hasty = true, Tapped = () => told.Add("next") }, 400);
        foreach (var at in new Vector2[] { on, on + new Vector2(8, 5), new(450, 150), new(458, 155) })
        {
            Down(at);
            Up(at);
            Run(0.1f);
        }
        Assert.Equal("chosen next next", Taken());
    }

    [Fact]
    public void Two_fingers_that_lie_on_a_button_press_it_once_and_so_do_finger_and_key()
    {
        var button = Show(new Pressable { Tapped = () => told.Add("tap") });
        Down(on);
        Run(1);
        button.Press();
        Run(1);
        Up(on);
        Assert.Equal("tap", Taken());
        foreach (int finger in new[] { 1, 2 }) Fingers.Down(on, finger);
        foreach (int finger in new[] { 1, 2 })
        {
            Run(1);
            Fingers.Up(on, finger);
        }
        Run(1);
        Assert.Equal("tap", Taken());
    }

    sealed class Careful : Pressable
    {
        protected override bool TakesSecond(bool both) => both && base.TakesSecond(both);
    }

    [Fact]
    public void Of_a_double_tap_the_second_does_not_reach_what_came_in_between_however_long_that_took()
    {
        Show(new Careful { Tapped = () => Show(new Careful { Tapped = () => told.Add("new") }) });
        Down(on);
        Up(on);
        App.Step(2);
        App.Input.Awaits = true;
        Run(2);
        App.Input.Awaits = false;
        Down(on);
        Up(on);
        Assert.Equal("", Taken());
        Run(0.6f);
        Down(on);
        Up(on);
        Assert.Equal("new", Taken());
    }

    /// <summary>A hand that does each thing at its time, while so many pictures a second are drawn.</summary>
    void Act(int pace, params (float At, Action<Vector2, int> Does)[] hand)
    {
        double start = App.Clock.Real;
        for (int next = 0, frame = 1; frame <= 2 * pace; frame++)
        {
            for (; next < hand.Length && hand[next].At <= frame / (float)pace; next++)
            {
                App.Input.Time = start + hand[next].At;
                hand[next].Does(on, 0);
            }
            App.Input.Time = null;
            App.Step(1f / pace);
        }
    }

    [Theory]
    [InlineData(60)]
    [InlineData(5)]
    public void A_double_tap_and_a_hold_are_known_by_the_time_of_the_hand_and_not_of_the_pictures(int pace)
    {
        for (float began = 0; began < 0.2f; began += 0.05f)
        {
            foreach (var (apart, heard) in new[] { (0.45f, ""), (0.55f, "new") })
            {
                Show(new Careful { Tapped = () => Show(new Careful { Tapped = () => told.Add("new") }) });
                Act(pace, (began, App.Input.Down), (began + 0.04f, App.Input.Up), (began + apart, App.Input.Down), (began + apart + 0.04f, App.Input.Up));
                Assert.Equal((began, apart, heard), (began, apart, Taken()));
            }
            foreach (var (length, heard) in new[] { (0.35f, "tap"), (0.55f, "held") })
            {
                Show(new Pressable { Tapped = () => told.Add("tap"), Held = () => told.Add("held") });
                Act(pace, (began, App.Input.Down), (began + length, App.Input.Up));
                Assert.Equal((began, length, heard), (began, length, Taken()));
            }
        }
    }

    [Fact]
    public void The_same_button_is_pressed_again_as_quickly_however_slow_the_server_is()
    {
        Show(new Careful { Tapped = () => told.Add("on") });
        for (int i = 0; i < 3; i++)
        {
            Down(on);
            Up(on);
            App.Input.Awaits = true;
            Run(0.4f);
            App.Input.Awaits = false;
            Run(0.2f);
        }
        Assert.Equal("on on on", Taken());
    }

    [Fact]
    public void Whoever_taps_on_and_on_spends_nothing_before_he_has_read_what_came_under_his_finger()
    {
        Show(new Careful { Tapped = () => Show(new Careful { Costs = true, Tapped = () => told.Add("bought") }) });
        for (int i = 0; i < 4; i++) Tap(i);
        Assert.Equal("", Taken());
        Tap(4);
        Assert.Equal("bought", Taken());

        // What can't be had says so at once.
        Run(1);
        Show(new Careful { Tapped = () => Show(new Careful { Costs = true, Enabled = false, Refused = () => told.Add("too dear") }) });
        for (int i = 0; i < 2; i++) Tap(i);
        Assert.Equal("too dear", Taken());

        // A finger does not come down twice in the same place.
        void Tap(int i)
        {
            var at = on + new Vector2(i % 2 * 40, 0);
            Down(at);
            Up(at);
            Run(0.26f);
        }
    }

    [Fact]
    public void What_comes_again_after_it_was_paid_for_may_cost_something_else()
    {
        Careful button = null!;
        button = Show(new Careful
        {
            Costs = true,
            Tapped = () =>
            {
                told.Add("paid");
                button.Active = false;
                button.Active = true;
            },
        });
        for (int i = 0; i < 4; i++)
        {
            Down(on);
            Up(on);
            Run(0.26f);
        }
        Assert.Equal("paid", Taken());

        // Another finger lies on the same button.
        Run(1);
        foreach (var touch in new[] { App.Input.Down, App.Input.Up })
            for (int id = 1; id < 3; id++)
            {
                touch(new(id * 140 - 20, 150), id);
                Run(1 / 60f);
            }
        Assert.Equal("paid", Taken());
    }

    [Fact]
    public void The_mouse_shows_what_can_be_pressed_and_where_one_can_write()
    {
        var plate = Show(new Pressable { Tapped = () => { } });
        plate.Add(new Pressable().Fill());
        Show(new TextField(), 400);
        Show(new Pressable(), 700);
        App.World.Add(new TapArea { Size = new(1, 1) }.At(App.World.Camera.ToWorld(new(150, 1500)).X, App.World.Camera.ToWorld(new(150, 1500)).Y));
        foreach (var (x, y, cursor) in new[] { (150, 150, Cursor.Hand), (450, 150, Cursor.Text), (750, 150, Cursor.Arrow), (150, 1500, Cursor.Hand), (600, 1500, Cursor.Arrow) })
        {
            Move(new(x, y));
            Assert.Equal(cursor, App.Input.Cursor);
        }
    }

    /// <summary>What lies in it can be pulled out.</summary>
    sealed class Handle : Element { protected override void OnTouchDragBegin(Touch touch) { } }

    [Fact]
    public void The_keyboard_walks_over_what_a_finger_could_touch()
    {
        var taps = new List<int>();
        for (int i = 0; i < 4; i++)
        {
            int me = i;
            Show(new Pressable { Tapped = () => taps.Add(me), Enabled = i != 2 }, 100 + i * 220).Add(new Handle().Fill());
        }
        // Something lies before the middle of the first.
        Show(new Element { TakesTouch = true }, 170, 130, 60, 40);
        Press(Key.Enter);
        foreach (var key in new[] { Key.Tab, Key.Enter, Key.Tab, Key.Space, Key.Tab, Key.Enter, Key.Tab, Key.Enter }) Press(key);
        Press(Key.Tab, KeyMods.Shift);
        Press(Key.Enter);
        Press(Key.Left);
        Press(Key.Enter);
        // Kept down a key presses once.
        App.Input.KeyDown(Key.Enter, again: true);
        Run(0.1f);
        Assert.Equal([0, 1, 3, 0, 3, 1], taps);
        // After a touch the keys belong to the game again.
        Down(on);
        Up(on);
        Press(Key.Space);
        Assert.Equal([0, 1, 3, 0, 3, 1, 0], taps);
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
}
