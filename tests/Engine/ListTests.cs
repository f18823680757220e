using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Tests.Engine;

public sealed class ListTests : EngineTest
{
    sealed class Line : Element, IPressable
    {
        public int Shows = -1;
        public Action? Tapped { get; set; }
        public Line() => Size = new(0, 100);
        protected override void OnTouchClick(Touch touch) => Tapped?.Invoke();
    }

    readonly ListView<Line> list;
    readonly List<int> tapped = [];

    public ListTests()
    {
        list = new ListView<Line> { OnFill = (line, i) => line.Shows = i, OnTap = line => tapped.Add(line.Shows), Gap = 0, Padding = 0 };
        App.Canvas(CanvasLayer.Normal).Add(list.Box(0, 0, 1000, 1000));
        list.Reload(10_000);
    }

    void Flick(float from, float to)
    {
        App.Input.Down(new(500, from));
        for (int i = 1; i <= 6; i++) { App.Input.Move(new(500, from + (to - from) * i / 6)); App.Step(1 / 60f); }
        App.Input.Up(new(500, to));
        App.Step(1 / 60f);
    }

    void Tap(float y)
    {
        App.Input.Down(new(500, y));
        App.Step(1 / 60f);
        App.Input.Up(new(500, y));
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
        list.Share = default;
        Assert.Equal(9999, list.CellOf(9999)!.Shows);
        list.Reload(3);
        Assert.Equal(Vector2.Zero, list.Offset);
        list.Reload(0);
        Assert.Null(list.CellOf(0));
    }

    [Fact]
    public void A_flick_flies_on_and_a_finger_stops_it_without_a_tap()
    {
        Flick(800, 300);
        float thrown = list.Offset.Y;
        Run(0.2f);
        Assert.True(list.Offset.Y > thrown + 100);
        Tap(500);
        float caught = list.Offset.Y;
        Run(0.5f);
        Assert.Equal(caught, list.Offset.Y, 1f);
        Assert.Empty(tapped);
    }

    [Fact]
    public void It_springs_back_at_its_beginning()
    {
        App.Input.Down(new(500, 100));
        for (int i = 1; i <= 10; i++) { App.Input.Move(new(500, 100 + i * 60)); App.Step(1 / 60f); }
        Assert.InRange(list.Offset.Y, -400, -60);
        App.Input.Up(new(500, 700));
        Run(1.5f);
        Assert.Equal(0, list.Offset.Y);
    }

    [Fact]
    public void The_wheel_glides()
    {
        App.Input.Wheel(new(500, 500), new(0, -2));
        App.Step(1 / 60f);
        Assert.InRange(list.Offset.Y, 1, 200);
        Run(1);
        Assert.Equal(280, list.Offset.Y);
    }
}
