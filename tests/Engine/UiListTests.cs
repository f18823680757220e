using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Tests.Engine;

public sealed class UiListTests : EngineTest
{
    sealed class Line : Pressable
    {
        public int Shows = -1, Fills;
        public new bool Held => State == PressState.Pressed;
        public Line() => Size = new(0, 100);
    }

    readonly ListView<Line> list;
    readonly List<int> tapped = [];

    public UiListTests()
    {
        list = new ListView<Line> { OnFill = (line, i) => { line.Shows = i; line.Fills++; }, OnTap = line => tapped.Add(line.Shows), Gap = 0, Padding = 0 };
        App.Canvas(CanvasLayer.Normal).Add(list.Box(0, 0, 1000, 1000));
        list.Reload(10_000);
    }

    void Pull(Vector2 from, Vector2 to, int frames = 6)
    {
        Fingers.Down(from);
        for (int i = 1; i <= frames; i++) { Fingers.Move(Vector2.Lerp(from, to, i / (float)frames)); App.Step(1 / 60f); }
    }

    void Flick(float from, float to)
    {
        Pull(new(500, from), new(500, to));
        Fingers.Up(new(500, to));
        App.Step(1 / 60f);
    }

    void Tap(float y)
    {
        Fingers.Down(new(500, y));
        App.Step(1 / 60f);
        Fingers.Up(new(500, y));
        App.Step(1 / 60f);
    }

    [Fact]
    public void Only_rows_in_sight_exist_and_each_shows_its_own()
    {
        Assert.InRange(list.Content.Children.Count, 10, 14);
        list.ScrollTo(5000);
        App.Step(1 / 60f);
        Assert.InRange(list.Content.Children.Count, 10, 24);
        Assert.Equal(5003, list.CellOf(5003)!.Shows);
        Tap(350);
        Assert.Equal([5003], tapped);
        list.Offset = list.Furthest;
        Assert.Equal(9999, list.CellOf(9999)!.Shows);
        list.Reload(3);
        Assert.Equal(Vector2.Zero, list.Offset);
        list.Reload(0);
        Assert.Null(list.CellOf(0));
    }

    [Fact]
    public void Rows_keep_their_cells_and_are_filled_only_when_asked()
    {
        var third = list.CellOf(3)!;
        int fills = third.Fills;
        Flick(800, 750);
        Run(1);
        Assert.Equal(fills, third.Fills);
        list.Refresh();
        Assert.Equal(fills + 1, third.Fills);
        list.Reload(500);
        Assert.Same(third, list.CellOf(3));
        Assert.Equal(fills + 2, third.Fills);
    }

    [Fact]
    public void The_arrow_keys_lead_through_all_of_a_list_and_out_at_its_end()
    {
        int below = 0;
        App.Canvas(CanvasLayer.Normal).Add(new Pressable { Tapped = () => below++ }.Box(0, 1000, 1000, 100));
        list.Reload(40);
        // Whoever has chosen nothing only reads.
        Press(Key.Down);
        Assert.InRange(list.Offset.Y, 50, 300);
        Press(Key.Up);
        Press(Key.Tab);
        for (int i = 0; i < 39; i++) Press(Key.Down);
        Press(Key.Enter);
        Assert.Equal(list.Furthest, list.Offset);
        foreach (var key in new[] { Key.Down, Key.Enter, Key.Up, Key.Up, Key.Enter }) Press(key);
        Assert.Equal(1, below);
        Assert.Equal([39, 38], tapped);

        void Press(Key key)
        {
            App.Input.KeyDown(key);
            Run(0.6f);
        }
    }

    [Fact]
    public void Who_comes_back_to_a_list_begins_at_its_top()
    {
        list.ScrollTo(300);
        list.Active = false;
        list.Active = true;
        Run(1 / 60f);
        Assert.Equal((0, 0), (list.Offset.Y, list.CellOf(0)!.Shows));
        list.Active = false;
        list.ScrollTo(300);
        list.Active = true;
        Run(1 / 60f);
        Assert.Equal(300, list.CellOf(300)!.Shows);
    }

    [Fact]
    public void A_list_filled_before_it_has_its_size_is_right_once_it_has()
    {
        var late = new ListView<Line> { OnFill = (line, i) => line.Shows = i };
        late.Reload(100);
        late.ScrollTo(99);
        App.Canvas(CanvasLayer.Top).Add(late.Box(0, 0, 500, 600));
        App.Step(1 / 60f);
        Assert.Equal(late.Furthest, late.Offset);
        foreach (int i in new[] { 95, 99 }) Assert.Equal(new(484, 100), late.CellOf(i)!.Size);
        late.Size = new(900, 300);
        late.ScrollTo(0);
        App.Step(1 / 60f);
        Assert.Equal((884, 8), (late.CellOf(0)!.Width, late.CellOf(0)!.Position.Y));
    }

    [Fact]
    public void Rows_of_different_heights_follow_each_other()
    {
        var talk = new ListView<Line> { HeightOf = i => 40 + i % 3 * 50, Gap = 10, Padding = 0 };
        App.Canvas(CanvasLayer.Top).Add(talk.Box(0, 0, 500, 600));
        talk.Reload(3000);
        talk.ScrollTo(1500);
        for (int i = 1500; i < 1505; i++) Assert.Equal(talk.CellOf(i)!.Position.Y + talk.CellOf(i)!.Height + 10, talk.CellOf(i + 1)!.Position.Y);
        Assert.Equal(1000 * (40 + 90 + 140 + 30) - 10, talk.Content.Height);

        var grid = new GridView<Line>(3) { HeightOf = i => i == 1 ? 200 : 100, Gap = 0, Padding = 0 };
        App.Canvas(CanvasLayer.Top).Add(grid.Box(0, 0, 600, 600));
        grid.Reload(7);
        Assert.Equal((400, 200), (grid.Content.Height, grid.CellOf(3)!.Position.Y));
    }

    [Fact]
    public void Rows_stand_side_by_side_in_a_list_on_its_side()
    {
        var strip = new ListView<Line>(make: () => new Line { Size = new(200, 80) }, sideways: true) { OnFill = (line, i) => line.Shows = i, Gap = 20, Padding = 10 };
        App.Canvas(CanvasLayer.Top).Add(strip.Box(0, 0, 1000, 100));
        strip.Reload(500);
        Assert.InRange(strip.Content.Children.Count, 5, 9);
        Assert.Equal((500 * 220, 100), (strip.Content.Width, strip.Content.Height));
        strip.ScrollTo(250, centred: true);
        Assert.Equal((500, 50), (strip.CellOf(250)!.ScreenRect.MidX, strip.CellOf(250)!.ScreenRect.MidY));
        float before = strip.Offset.X;
        Pull(new(900, 50), new(700, 50));
        Assert.InRange(strip.Offset.X - before, 150, 200);
        strip.Reload(251);
        Fingers.Up(new(700, 50));
        Run(1);
        Assert.Equal((strip.Furthest.X, 250), (strip.Offset.X, strip.CellOf(250)!.Shows));
    }

    [Fact]
    public void Pages_rest_whole_and_a_short_pull_turns_one()
    {
        var pages = new Scroll(horizontal: true, vertical: false) { PageLength = 1000 };
        pages.Content.Size = new(3000, 500);
        App.Canvas(CanvasLayer.Top).Add(pages.Box(0, 0, 1000, 500));
        foreach (var (way, page) in new[] { (-40, 0), (-70, 1), (-900, 2), (-300, 2), (70, 1), (30, 1), (300, 0), (300, 0) })
        {
            Pull(new(500, 250), new(500 + way, 250));
            Fingers.Up(new(500 + way, 250));
            Run(1);
            Assert.Equal((page, page * 1000), (pages.Page, pages.Offset.X));
        }
        Fingers.Wheel(new(500, 250), new(0, -1));
        Run(0.05f);
        Tap(250);
        Run(1);
        Assert.Equal(1000, pages.Offset.X);
    }

    [Theory]
    [InlineData(144, 0)]
    [InlineData(15, 0)]
    [InlineData(5, 0)]
    [InlineData(60, 3)]
    public void A_flick_goes_as_far_however_many_pictures_are_drawn_and_through_a_stutter(int pace, float stutter)
    {
        Assert.Equal(Thrown(60, 0), Thrown(pace, stutter), 10f);

        float Thrown(int pace, float stutter)
        {
            list.Offset = default;
            for (int i = 0; i < pace; i++) App.Step(1f / pace);
            int told = 0;
            for (int frame = 1; frame <= 3 * pace; frame++)
            {
                // Down, a way of 400 in 15 moves, and up, each 8 ms after the one before.
                for (; told <= 16 && told * 0.008f <= frame / (float)pace; told++)
                {
                    App.Input.Time = told * 0.008;
                    var at = new Vector2(500, 800 - Math.Min(told, 15) * 400 / 15f);
                    if (told == 0) App.Input.Down(at, 1); else if (told == 16) App.Input.Up(at, 1); else App.Input.Move(at, 1);
                }
                App.Step(stutter > 0 && frame == pace / 4 ? stutter : 1f / pace);
            }
            return list.Offset.Y;
        }
    }

    [Fact]
    public void A_flick_flies_on_and_a_finger_stops_it_without_a_tap_and_can_flick_again()
    {
        Flick(800, 300);
        float thrown = list.Offset.Y;
        Run(0.2f);
        Assert.True(list.Offset.Y > thrown + 100);
        // It is gone again before the frame is over.
        Fingers.Down(new(500, 500));
        Fingers.Up(new(500, 500));
        App.Step(1 / 60f);
        float caught = list.Offset.Y;
        Run(0.5f);
        Assert.Equal(caught, list.Offset.Y, 1f);
        Assert.Empty(tapped);

        Flick(800, 300);
        Run(0.1f);
        float flying = list.Offset.Y;
        Flick(800, 300);
        thrown = list.Offset.Y;
        Assert.InRange(thrown - flying, 400, 700);
        Run(0.2f);
        Assert.True(list.Offset.Y > thrown + 100);
    }

    [Fact]
    public void A_list_stays_with_the_finger_that_holds_it_when_another_one_throws_it()
    {
        foreach (int id in new[] { 1, 2 })
        {
            Fingers.Down(new(500, 800), id);
            App.Step(1 / 60f);
            Fingers.Move(new(500, 700), id);
            App.Step(1 / 60f);
        }
        Fingers.Up(new(500, 600), 2);
        App.Step(1 / 60f);
        float at = list.Offset.Y;
        Run(0.5f);
        Assert.Equal(at, list.Offset.Y);
        Fingers.Up(new(500, 700), 1);
        Run(0.5f);
        Assert.Equal(at, list.Offset.Y);
    }

    [Fact]
    public void A_row_is_let_go_when_the_list_begins_to_move()
    {
        Fingers.Down(new(500, 550));
        App.Step(1 / 60f);
        var row = list.CellOf(5)!;
        Assert.True(row.Held);
        Fingers.Move(new(500, 500));
        App.Step(1 / 60f);
        Assert.False(row.Held);
        Fingers.Up(new(500, 550));
        App.Step(1 / 60f);
        Assert.Empty(tapped);
    }

    [Fact]
    public void It_springs_back_at_its_beginning()
    {
        Pull(new(500, 100), new(500, 700), 10);
        Assert.InRange(list.Offset.Y, -400, -60);
        Fingers.Up(new(500, 700));
        Run(1.5f);
        Assert.Equal(0, list.Offset.Y);

        // What fits has nowhere to go.
        list.Reload(3);
        Pull(new(500, 100), new(500, 700), 10);
        Assert.Equal(0, list.Offset.Y);
    }

    [Fact]
    public void The_wheel_glides()
    {
        Fingers.Wheel(new(500, 500), new(0, -2));
        App.Step(1 / 60f);
        Assert.InRange(list.Offset.Y, 1, 200);
        Run(1);
        Assert.Equal(280, list.Offset.Y);
    }

    [Fact]
    public void The_wheel_enlarges_a_picture_where_the_mouse_is()
    {
        var picture = new Scroll(horizontal: true) { Zoom = 2 };
        var star = new Element().Box(300, 200, 0, 0);
        picture.Add(star);
        picture.Content.Size = new(1000, 800);
        App.Canvas(CanvasLayer.Top).Add(picture.Box(0, 0, 1000, 800));
        foreach (var (notches, scale) in new[] { (2, 1.5f), (9, 2f) })
        {
            Fingers.Wheel(new(300, 200), new(0, notches));
            App.Step(1 / 60f);
            Assert.Equal((scale, 300, 200), (MathF.Round(picture.Content.Scale.X, 3), MathF.Round(star.ScreenRect.Left), MathF.Round(star.ScreenRect.Top)));
        }
        Pull(new(300, 200), new(200, 100));
        Assert.InRange(star.ScreenRect.Left, 200, 220);
        Fingers.Wheel(new(300, 200), new(0, -9));
        App.Step(1 / 60f);
        Assert.Equal((1, Vector2.Zero), (picture.Content.Scale.X, picture.Offset));
    }

    [Fact]
    public void A_drag_across_the_inner_scroll_moves_the_outer_one()
    {
        var inner = new Scroll(horizontal: true, vertical: false);
        inner.Content.Size = new(3000, 300);
        var outer = new Scroll { inner.Box(0, 0, 1000, 300) };
        outer.Content.Size = new(1000, 5000);
        App.Canvas(CanvasLayer.Top).Add(outer.Box(0, 0, 1000, 1000));
        Pull(new(500, 250), new(480, 50));
        Fingers.Up(new(480, 50));
        Assert.Equal((0, true), (inner.Offset.X, outer.Offset.Y > 150));
        Run(0.1f);
        Assert.True(outer.Velocity.Y > 300);
        outer.Offset = default;
        Pull(new(500, 250), new(300, 230));
        Fingers.Up(new(300, 230));
        Assert.Equal((true, 0), (inner.Offset.X > 150, outer.Offset.Y));
        inner.Offset = default;
        Fingers.Wheel(new(500, 100), new(0, -1));
        Run(1);
        Assert.Equal((140, 0), (inner.Offset.X, outer.Offset.Y));
        // One finger moves each of them; afterwards nobody holds either.
        (Vector2 From, Vector2 To)[] ways = [(new(500, 250), new(480, 50)), (new(600, 250), new(400, 230))];
        foreach (var (i, way) in ways.Index())
        {
            Fingers.Down(way.From, i + 1);
            Fingers.Move(way.To, i + 1);
            Run(0.1f);
        }
        foreach (var (i, way) in ways.Index()) Fingers.Up(way.To, i + 1);
        Run(0.1f);
        outer.Offset = default;
        Fingers.Wheel(new(500, 800), new(0, -1));
        Run(1);
        Assert.Equal(140, outer.Offset.Y);
    }

    [Fact]
    public void Ten_thousand_rows_fly_by_without_garbage()
    {
        list.Velocity = new(0, 60_000);
        Run(0.5f);
        long before = GC.GetAllocatedBytesForCurrentThread();
        list.Velocity = new(0, 60_000);
        Run(0.5f);
        Assert.True(list.Offset.Y > 30_000);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 20_000);
    }
}
