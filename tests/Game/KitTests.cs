using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Game;

public sealed class KitTests : EngineTest
{
    T Show<T>(T part) where T : Node { App.Canvas(CanvasLayer.Normal).Add(part); Run(0.3f); return part; }

    static Vector2 Middle(Element e) => new(e.ScreenRect.MidX, e.ScreenRect.MidY);

    void Tap(Element part, float held = 0)
    {
        Fingers.Down(Middle(part));
        Run(held + 1 / 60f);
        Fingers.Up(Middle(part));
        Run(1 / 60f);
    }

    /// <summary>What the upper layers say now.</summary>
    string Messages => string.Join("|", new[] { CanvasLayer.Message, CanvasLayer.Network }.SelectMany(l => App.Canvas(l).All<Element>()).Select(e => e.Says).Where(s => s != "").Distinct());

    [Fact]
    public void A_button_that_cannot_be_used_says_why_and_does_nothing_and_a_double_tap_counts_once()
    {
        int taps = 0;
        var button = Show(new Button("购买", () => taps++) { Why = "香蕉不足" }.At(300, 900));
        Tap(button);
        Assert.Equal((0, "香蕉不足"), (taps, Messages));
        button.Why = null;
        Run(0.5f);
        Tap(button);
        Tap(button);
        Assert.Equal(1, taps);
        Run(0.5f);
        Tap(button);
        Assert.Equal(2, taps);
    }

    [Fact]
    public void A_double_tap_on_a_switch_or_filter_does_not_take_back_what_it_has_done()
    {
        var toggle = Show(new Toggle().At(300, 900));
        var chips = Show(new Chips(several: true, "进攻", "辅助").At(300, 1200));
        foreach (var (part, on) in new (Control, Func<bool>)[] { (toggle, () => toggle.On), (chips[1], () => chips[1].On) })
        {
            Tap(part);
            Tap(part);
            Assert.True(on());
            Run(0.5f);
            Tap(part);
            Assert.False(on());
        }
    }

    [Fact]
    public void Messages_come_one_at_a_time_and_leave_names_free()
    {
        foreach (var text in new[] { "a", "a", "b", "a" }) Toast.Show(text);
        Run(0.5f);
        Assert.Equal("a", Messages);
        Run(0.6f);
        Assert.Equal("b", Messages);
        // A window opens: the message makes room for its ribbon.
        var window = Show(new Window("背包", height: 800));
        Run(0.4f);
        var (message, ribbon) = (App.Canvas(CanvasLayer.Network).First<Toast>()!.ScreenRect, window.First<Ribbon>()!.ScreenRect);
        Assert.InRange(message.Bottom, ribbon.Top - 30, ribbon.Top);
        Run(3);
        Assert.Equal("", Messages);

        // Nobody reads a long one as quickly.
        Toast.Show("时装已放入专属衣柜，请到住客房间查看");
        // And news let an answer go first.
        Toast.Show("c", waits: true);
        Toast.Show("b");
        Run(2.4f);
        Assert.StartsWith("时装", Messages);
        Run(1);
        Assert.Equal("b", Messages);

        // Of a whole day's news the last are told.
        Run(6);
        for (int i = 1; i <= 20; i++) Toast.Show($"第{i}件事", waits: true);
        Run(2);
        Assert.Equal("第18件事", Messages);

        // Whoever is refused once more sees that.
        Run(6);
        Toast.Show("还不行");
        Run(2.8f);
        Toast.Show("还不行");
        Run(0.6f);
        Assert.Equal("还不行", Messages);

        // What the player has touched is answered before news has been read, which comes once more.
        Run(6);
        var button = Show(new Button("买下", () => Toast.Show("钻石不足")).At(300, 900));
        foreach (var press in new[] { () => { App.Input.Focus = button; App.Input.KeyDown(Key.Space); }, () => Tap(button) })
        {
            Toast.Show("有人搬进来了");
            Run(0.3f);
            press();
            Run(0.4f);
            Assert.Equal("钻石不足", Messages);
            Run(1.6f);
            Assert.Equal("有人搬进来了", Messages);
            Run(6);
        }
    }

    sealed class Letter : Overlay
    {
        public Letter() => Add(Front);
        protected override Element Front { get; } = new Element().Sized(600, 600);
        public void Unfold() => ComeAgain();
    }

    [Fact]
    public void What_is_closed_while_it_unfolds_goes_all_the_same()
    {
        var letter = Show(new Letter());
        Run(0.5f);
        letter.Close();
        Run(0.05f);
        letter.Unfold();
        Run(0.5f);
        Assert.False(letter.Exists);
    }

    [Fact]
    public void The_hand_touches_the_edge_of_its_thing_and_comes_from_above_at_the_foot()
    {
        Button middle = new Button("收房租", () => { }).At(300, 900), foot = new Button("背包", () => { }).At(300, 1800);
        var hand = new Hand { Target = middle };
        Show(new Element { middle, foot, hand }.Fill());
        Assert.InRange(hand.Position.Y, middle.ScreenRect.MidY, middle.ScreenRect.Bottom);
        hand.Target = foot;
        Run(0.1f);
        Assert.InRange(hand.Position.Y, foot.ScreenRect.Top, foot.ScreenRect.MidY);
        Assert.Equal(180, hand.Turn);
    }

    [Fact]
    public void Who_taps_twice_where_a_list_comes_finds_it_at_its_beginning()
    {
        var list = new Scroll().Box(100, 100, 500, 1000);
        list.Content.Sized(500, 4000);
        var page = new Element { list, new ScrollBar(list).Box(610, 100, 8, 1000) }.Fill();
        Show(new Pressable { Tapped = () => App.Canvas(CanvasLayer.Normal).Add(page) }.Box(500, 900, 200, 200));
        for (int i = 0; i < 2; i++)
        {
            Fingers.Down(new(614, 1000));
            Run(0.05f);
            Fingers.Up(new(614, 1000));
            Run(0.07f);
        }
        Assert.Equal((true, 0), (page.IsActive, list.Offset.Y));
    }

    [Fact]
    public void A_list_goes_along_with_its_bar()
    {
        var list = new Scroll().Box(100, 100, 500, 1000);
        list.Content.Sized(500, 4000);
        var bar = new ScrollBar(list).Box(610, 100, 8, 1000);
        Show(new Element { list, bar }.Fill());
        // Held 100 below the upper end of its handle.
        Fingers.Down(new(614, 200));
        Run(0.1f);
        Assert.Equal(0, list.Offset.Y);
        Fingers.Move(new(614, 575));
        Run(0.1f);
        Assert.Equal(1500, list.Offset.Y, 1f);
        Fingers.Up(new(614, 575));
        Tap(bar);
        Assert.Equal(1500, list.Offset.Y, 1f);
        Fingers.Down(new(614, 1099));
        Run(0.1f);
        Assert.Equal(list.Furthest.Y, list.Offset.Y);
    }

    [Fact]
    public void A_countdown_tells_of_its_end_once_also_when_nobody_looked()
    {
        int over = 0;
        var clock = Show(new Countdown { Left = 2, Over = () => over++ });
        clock.Active = false;
        Run(3);
        Assert.Equal(0, over);
        clock.Active = true;
        Run(1);
        Assert.Equal(1, over);
    }

    [Fact]
    public void Another_tab_or_order_begins_at_its_top_unless_it_leads_elsewhere()
    {
        var list = new GridView<Cell>(5);
        var tabs = new Tabs("道具", "家具", "礼物") { OnSelect = tab => { if (tab == 2) list.ScrollTo(100); } };
        var order = new Dropdown("按品质", "按数量");
        Show(new Window("背包") { tabs, order, list });
        list.Reload(300);
        list.ScrollTo(100);
        Tap(tabs[1]);
        Assert.Equal(0, list.Offset.Y);
        Tap(tabs[2]);
        Assert.NotEqual(0, list.Offset.Y);
        Tap(order);
        Tap(App.Canvas(CanvasLayer.Normal).All<Control>().First(option => option != order && option.Says == "按数量"));
        Assert.Equal((1, 0), (order.Selected, list.Offset.Y));
    }

    [Fact]
    public void A_held_stepper_runs_to_its_end_and_the_release_adds_nothing()
    {
        var told = new List<int>();
        var stepper = Show(new Stepper(1, 8) { OnChange = told.Add }.At(300, 900));
        var plus = stepper.All<Round>().Last();
        Tap(plus);
        Assert.Equal([2], told);
        Tap(plus, held: 0.4f + 0.2f * 2.5f);
        Assert.Equal([2, 3, 4, 5], told);
        Tap(plus, held: 2);
        Tap(plus);
        Assert.Equal((8, 8), (stepper.Value, told[^1]));
    }

    [Fact]
    public void Numbers_run_to_their_new_value_only_before_the_players_eyes()
    {
        var price = Show(new Price("M1", 100).At(300, 900));
        price.Amount = 200_000;
        float wide = price.Width;
        price.Amount = 100;
        float narrow = price.Width;
        Assert.True(wide > narrow);

        App.Picture(108, 192).Dispose();
        price.Amount = 200_000;
        Assert.Equal((narrow, 200_000, "20万"), (price.Width, price.Amount, price.Says));
        Run(0.5f);
        Assert.Equal(wide, price.Width);

        // A row of a list that shows something else now.
        App.Picture(108, 192).Dispose();
        (price.Of, price.Amount) = ("another thing", 100);
        Assert.Equal(narrow, price.Width);
    }

    [Fact]
    public void A_bar_of_several_layers_tells_of_each_that_is_used_up()
    {
        int used = 0;
        var bar = Show(new Bar(250 / 300.0) { Layers = [Pal.Leaf, Pal.Honey, Pal.Coral], OnLayer = () => used++ }.Box(300, 900, 400, 40));
        foreach (var (life, lost, left, right) in new[] { (250, 0, Pal.Leaf, Pal.Honey), (150, 1, Pal.Honey, Pal.Coral), (50, 2, Pal.Coral, Pal.Sand), (0, 2, Pal.Sand, Pal.Sand), (300, 2, Pal.Leaf, Pal.Leaf) })
        {
            bar.Set(life, 300);
            Run(0.5f);
            using var picture = SkiaSharp.SKBitmap.FromImage(App.Picture(1080, 1920));
            Assert.Equal((lost, left.Base, right.Base), (used, picture.GetPixel(400, 930), picture.GetPixel(600, 930)));
        }
    }

    [Fact]
    public void A_window_comes_at_once_when_touched_and_leaves_by_escape_one_after_the_other()
    {
        var below = Show(new Window("背包"));
        App.Canvas(CanvasLayer.Normal).Add(new Window("买一些", 940));
        var frame = App.Canvas(CanvasLayer.Normal).All<Frame>().Last();
        App.Step(0.05f);
        Assert.InRange(frame.Scale.X, 0.9f, 0.99f);
        Fingers.Down(new(540, 1900));
        Run(2 / 60f);
        Assert.Equal((1, 1), (frame.Scale.X, frame.Alpha));

        App.Input.KeyDown(Key.Escape);
        Run(0.3f);
        Assert.False(frame.Exists);
        Assert.True(below.Exists);
        App.Input.KeyDown(Key.Escape);
        Run(0.3f);
        Assert.False(below.Exists);
    }

    [Theory, InlineData(3), InlineData(20)]
    public void Nobody_waits_for_the_last_one_of_a_list(int count)
    {
        int tapped = -1;
        GridView<Cell> list = null!;
        Show(list = new GridView<Cell>(5) { OnTap = cell => tapped = list.IndexOf(cell) }.Box(0, 200, 1080, 1200));
        list.Reload(count);
        Motion.ComeIn(list, apart: 0.1f, seconds: 0.15f);
        var last = list.CellOf(count - 1)!;
        Run(0.1f);
        Assert.Equal(0, last.Alpha);
        Tap(last);
        Assert.Equal(count - 1, tapped);
        Run(0.4f);
        Assert.Equal(1, last.Alpha);
    }

    [Fact]
    public void Whoever_touches_a_button_while_its_page_comes_presses_it()
    {
        var taps = new List<string>();
        Page Two() => new("街角小店") { new Row { new Button("left", () => taps.Add("left")), new Button("right", () => taps.Add("right")) } };
        var before = Show(Two());
        Run(0.5f);
        var at = Middle(before.All<Button>().First(b => b.Text == "right"));
        before.Destroy();
        Run(0.1f);
        App.Canvas(CanvasLayer.Normal).Add(Two());
        Run(0.05f);
        Fingers.Down(at);
        Run(0.1f);
        Fingers.Up(at);
        Run(0.1f);
        Assert.Equal(["right"], taps);
    }

    [Fact]
    public void With_less_movement_panels_only_fade()
    {
        Motion.Less = true;
        var (window, page) = (new Window("背包"), new Page("街角小店"));
        App.Canvas(CanvasLayer.Normal).Add(window);
        App.Canvas(CanvasLayer.Normal).Add(page);
        Run(0.06f);
        var frame = window.First<Frame>()!;
        Assert.Equal((1, 0), (frame.Scale.X, page.Position.X));
        Assert.InRange(frame.Alpha, 0.2f, 0.8f);
        Run(0.1f);
        Assert.Equal((1, 1), (frame.Alpha, page.Alpha));
    }

    [Fact]
    public void The_keyboard_reaches_what_a_finger_could()
    {
        var taps = new List<string>();
        Button Named(string name) => new(name, () => taps.Add(name));
        Show(new Element { Named("hidden").At(100, 900) }.Fill());
        Show(new Window("x") { new Row { Named("a"), Named("b") }, Named("c") });
        void Press(Key key) { App.Input.KeyDown(key); Run(1 / 60f); }
        Press(Key.Enter);
        Press(Key.Tab);     // the close button stands highest
        foreach (var key in new[] { Key.Tab, Key.Enter, Key.Right, Key.Space, Key.Down, Key.Enter }) Press(key);
        Assert.Equal("a b c", string.Join(' ', taps));
        Fingers.Down(new(10, 10));
        Press(Key.Enter);
        Assert.Equal(3, taps.Count);
    }

    [Fact]
    public void After_a_button_was_pressed_with_the_keys_they_answer_what_it_asks()
    {
        var taps = new List<string>();
        Show(new Window("x") { new Button("ask", () => Show(new Window("y") { new Button("yes", () => taps.Add("yes"), Kind.Main) })) });
        foreach (var key in new[] { Key.Tab, Key.Tab, Key.Enter, Key.Enter })
        {
            App.Input.KeyDown(key);
            Run(0.5f);
        }
        Assert.Equal(["yes"], taps);
    }

    [Fact]
    public void Whoever_comes_back_from_a_panel_goes_on_with_the_keys_where_he_was()
    {
        int opened = 0;
        void Open() { opened++; Show(new Window("y") { new Button("c", () => { }) }); }
        Show(new Window("x") { new Row { new Button("a", () => { }), new Button("b", Open) } });
        foreach (var key in new[] { Key.Tab, Key.Tab, Key.Tab, Key.Enter, Key.Tab, Key.Escape, Key.Tab, Key.Enter })
        {
            App.Input.KeyDown(key);
            Run(0.6f);
        }
        Assert.Equal(2, opened);
    }

    [Fact]
    public void Whoever_presses_Enter_twice_does_not_agree_to_what_he_has_not_seen()
    {
        var taps = new List<string>();
        var question = new Window("y") { new Button("yes", () => taps.Add("yes"), Kind.Main) };
        Show(new Window("x") { new Button("ask", () => App.Canvas(CanvasLayer.Normal).Add(question), Kind.Main) });
        foreach (var (pause, said) in new[] { (0.3f, 0), (0.5f, 0), (0.5f, 1) })
        {
            App.Input.KeyDown(Key.Enter);
            Run(pause);
            Assert.Equal(said, taps.Count);
        }
    }

    [Fact]
    public void Enter_closes_an_open_list_before_it_presses_what_lies_behind()
    {
        int made = 0;
        var list = new Dropdown("a", "b");
        Show(new Window("x") { list, new Button("make", () => made++, Kind.Main) });
        Tap(list);
        Run(0.5f);
        foreach (int expected in new[] { 0, 1 })
        {
            App.Input.KeyDown(Key.Enter);
            Run(0.5f);
            Assert.Equal(expected, made);
        }
    }

    [Fact]
    public void Open_options_do_not_stay_behind_when_the_window_is_pulled()
    {
        var list = Show(new Dropdown("a", "b").At(300, 900));
        Tap(list);
        Assert.Contains(App.Canvas(CanvasLayer.Normal).All<Control>(), option => option.Says == "b");
        App.Resize(1600, 900);
        Run(0.1f);
        Assert.DoesNotContain(App.Canvas(CanvasLayer.Normal).All<Control>(), option => option.Says == "b");
    }

    [Fact]
    public void A_name_appears_when_the_mouse_rests_on_a_cell_and_goes_with_the_next_touch()
    {
        var cell = Show(new Cell("icons/M1") { Tip = ("香蕉", "整栋楼都认这个。") }.At(300, 900));
        Fingers.Move(Middle(cell));
        Run(0.38f);
        Assert.Equal("", Messages);
        Run(0.1f);
        Assert.StartsWith("香蕉", Messages);
        Fingers.Down(new(10, 10));
        Run(0.1f);
        Assert.Equal("", Messages);
    }

    [Fact]
    public void A_name_goes_when_the_wheel_turns_its_cell_away_from_under_the_mouse()
    {
        var list = Show(new GridView<Cell>(5, () => new Cell("icons/M1") { Tip = ("香蕉", "") }).Box(40, 400, 1000, 800));
        list.Reload(300);
        Run(0.1f);
        var mouse = Middle(list.CellOf(7)!);
        Fingers.Move(mouse);
        Run(0.5f);
        Assert.Equal("香蕉", Messages);
        Fingers.Wheel(mouse, new(0, -1));
        Run(0.3f);
        Assert.Equal("", Messages);
    }

    [Fact]
    public void What_the_mouse_has_left_stands_where_it_stood()
    {
        var entry = Show(new Entry("signs/shop", "商城", () => { }).At(300, 900));
        byte[] Seen() { using var picture = App.Picture(540, 960); return picture.PeekPixels().GetPixelSpan().ToArray(); }
        var before = Seen();
        Fingers.Move(Middle(entry));
        Run(0.2f);
        Fingers.Move(new(10, 10));
        // Painted on its way down.
        Run(0.05f);
        Seen();
        Run(0.3f);
        Assert.Equal(before, Seen());
    }

    [Fact]
    public void A_cell_that_only_tells_leaves_the_touch_to_its_card()
    {
        int taps = 0;
        var cell = new Cell("icons/M1") { Tip = ("香蕉", "") }.At(20, 20);
        Show(new Plate(() => taps++) { cell }.Box(300, 900, 300, 300));
        Tap(cell);
        Assert.Equal((1, ""), (taps, Messages));
        foreach (int finger in new[] { 0, 1 })
        {
            var free = Show(new Cell("icons/M1") { Tip = ($"香蕉{finger}", "") }.At(20, 20 + 400 * finger));
            Fingers.Down(Middle(free), finger);
            Run(0.1f);
            Fingers.Up(Middle(free), finger);
            Run(0.1f);
            Assert.Equal($"香蕉{finger}", Messages);
        }
    }

    [Fact]
    public void A_thing_is_carried_out_of_its_list_which_still_scrolls()
    {
        var told = new List<string>();
        var cell = new Cell("icons/M1") { Tapped = () => told.Add("tap") }.At(400, 20);
        cell.Add(new Carry { OnLift = () => told.Add("lift"), OnDrop = at => { told.Add($"{at.X} {at.Y}"); return at.Y < 500; }, OnEnd = () => told.Add("end") });
        var strip = new Scroll(horizontal: true, vertical: false) { cell }.Box(40, 900, 1000, 240);
        strip.Content.Size = new(3000, 240);
        Show(strip);
        void Drag(Vector2 by, bool lost = false)
        {
            var from = Middle(cell);
            Fingers.Down(from);
            for (int i = 1; i <= 4; i++) { Fingers.Move(from + by * i / 4); Run(1 / 60f); }
            if (lost) Fingers.Lose(); else Fingers.Up(from + by);
            Run(1);
        }
        Tap(cell);
        Drag(new(-200, 20));
        Assert.Equal(("tap", true), (string.Join(' ', told), strip.Offset.X > 150));
        told.Clear();
        strip.Offset = default;
        var start = Middle(cell);
        Drag(new(40, -600));
        Assert.Equal(["lift", $"{start.X + 40} {start.Y - 670}", "end"], told);
        told.Clear();
        // Taken back by the system, or let go beside the window, it is for nobody.
        Drag(new(40, -600), lost: true);
        Drag(new(40, 1200));
        Assert.Equal(["lift", "end", "lift", "end"], told);
    }

    [Fact]
    public void A_lesson_lets_touches_through_to_one_thing_only()
    {
        var taps = new List<string>();
        Button meant = new("收房租", () => taps.Add("meant")), other = new("背包", () => taps.Add("other"));
        Show(new Element { meant.At(100, 500), other.At(100, 900), new Mask { Target = meant, Missed = () => taps.Add("missed") } }.Fill());
        Tap(other);
        Tap(meant);
        Assert.Equal(["missed", "meant"], taps);
    }

    [Theory]
    [InlineData("温小满", "温小满", 30)]
    [InlineData("爱鞠躬的抽屉", "爱鞠躬的抽屉", 26)]
    [InlineData("爱鞠躬的抽屉和迟到的挂钟", "爱鞠躬的抽…", 26)]
    [InlineData("爱鞠躬的抽😀😀😀", "爱鞠躬的抽…", 26)]
    [InlineData("冰镇麦茶", "冰镇麦茶", 27, 112)]
    public void Long_names_shrink_and_are_cut_at_last(string name, string shown, float size, float room = 160) =>
        Assert.Equal((shown, size), Ink.Fit(name, 30, room, bold: false));
}
