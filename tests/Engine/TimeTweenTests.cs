using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Tests.Engine;

public sealed class TimeTweenTests : EngineTest
{
    Element Box(float x = 0)
    {
        var box = new Element().Box(x, 0, 100, 100);
        App.Canvas(CanvasLayer.Normal).Add(box);
        return box;
    }

    [Fact]
    public void What_moves_below_a_node_ends_at_once_and_so_does_what_follows()
    {
        var (panel, other) = (Box(), Box());
        Element cover = new(), star = new();
        panel.Add(cover);
        panel.Add(star);
        cover.FadeTo(0.5f, 1).Then(() => cover.FadeTo(0, 1).Then(() => cover.Active = false));
        star.MoveToX(10, 1, Ease.Linear).Loop(-1, LoopKind.BackAndForth);
        other.MoveToX(10, 1, Ease.Linear);
        panel.FinishTweensWithin();
        Assert.False(cover.Active);
        Run(0.5f);
        Assert.Equal(5, star.Position.X, 0.1f);
        Assert.Equal(5, other.Position.X, 0.1f);
    }

    [Fact]
    public void A_move_takes_its_time_and_ends_exactly_where_it_should()
    {
        var box = Box();
        int done = 0;
        box.MoveTo(100, 40, 0.5f, Ease.Linear).Then(() => done++);
        Run(0.25f);
        Assert.Equal(50, box.Position.X, 0.01f);
        Run(14 / 60f);
        Assert.Equal(0, done);
        Run(1 / 60f);
        Assert.Equal((1, new Vector2(100, 40)), (done, box.Position));
        Run(1);
        Assert.Equal(1, done);
    }

    [Fact]
    public void The_start_is_read_after_the_delay()
    {
        var box = Box();
        box.MoveToX(100, 0.5f, Ease.Linear).After(0.5f);
        Run(0.25f);
        box.Position.X = 60;
        Run(0.5f);
        Assert.Equal(80, box.Position.X, 0.01f);
    }

    [Fact]
    public void Stopped_and_orphaned_tweens_never_complete()
    {
        var (stopped, destroyed, hidden, still) = (Box(), Box(), Box(), Box());
        var done = new List<string>();
        stopped.MoveTo(100, 0, 0.5f).Then(() => done.Add("stopped"));
        stopped.Alpha = 0;
        stopped.FadeTo(1, 0.5f).Then(() => done.Add("fade"));
        destroyed.MoveTo(100, 0, 0.5f).Then(() => done.Add("destroyed"));
        hidden.MoveTo(100, 0, 0.5f).Then(() => done.Add("hidden"));
        var held = still.MoveTo(100, 0, 0.5f).Then(() => done.Add("held"));
        Run(0.25f);
        stopped.KillTweens(Tweened.Position);
        destroyed.Destroy();
        hidden.Active = false;
        held.Pause();
        Run(0.5f);
        Assert.Equal(["fade", "hidden"], done);
        Assert.True(stopped.Position.X is > 50 and < 100);
        held.Finish();
        Assert.Equal(("held", 100), (done[^1], still.Position.X));
    }

    [Fact]
    public void A_broken_setter_or_callback_ends_alone()
    {
        var box = Box();
        int errors = 0, done = 0;
        App.Logged += e => errors += e.Kind == LogKind.Exception ? 1 : 0;
        Tween.Number(box, 0, 1, 0.2f, _ => throw new InvalidOperationException("on purpose"));
        box.MoveTo(9, 9, 0.1f).Then(() => throw new InvalidOperationException("on purpose")).Then(() => done++);
        Run(0.5f);
        Assert.Equal((2, 1), (errors, done));
    }

    [Theory]
    [InlineData(LoopKind.Restart, 25, 100)]
    [InlineData(LoopKind.BackAndForth, 75, 0)]
    [InlineData(LoopKind.Onwards, 125, 200)]
    public void Loops(LoopKind kind, float between, float end)
    {
        var box = Box();
        box.MoveToX(100, 0.4f, Ease.Linear).Loop(2, kind);
        Run(0.5f);
        Assert.Equal(between, box.Position.X, 0.01f);
        Run(0.5f);
        Assert.Equal(end, box.Position.X);
    }

    [Fact]
    public void Knocks_in_quick_succession_leave_nothing_displaced()
    {
        var box = Box();
        for (int i = 0; i < 7; i++)
        {
            box.PunchScale(0.3f, 0.3f);
            box.ShakePosition(40, 0, 0.4f);
            Run(0.05f);
            Assert.NotEqual(1, box.Scale.X);
        }
        box.Position.X = 500;
        Run(1);
        Assert.Equal((Vector2.One, new Vector2(500, 0)), (box.Scale, box.Position));
    }

    [Fact]
    public void A_sequence_keeps_its_order_and_repeats()
    {
        var box = Box();
        var told = new List<string>();
        void Tell(string what) => told.Add($"{what} {box.Position.X:0}/{box.Position.Y:0}");
        new Sequence()
            .Call(() => Tell("start"))
            .Then(box.MoveToX(100, 0.2f))
            .With(box.MoveToY(50, 0.1f).Then(() => Tell("y")))
            .Wait(0.1f)
            .Call(() => Tell("middle"))
            .Then(box.MoveToX(30, 0.2f))
            .Loop(2)
            .Then(() => Tell("end"));
        Run(2);
        Assert.Equal("start 0/0, y 75/50, middle 100/50, start 0/0, y 75/50, middle 100/50, end 30/50", string.Join(", ", told));
    }

    [Fact]
    public void Sequences_repeat_inside_sequences()
    {
        var box = Box();
        int inner = 0, outer = 0, there = 0;
        new Sequence()
            .Then(new Sequence().Then(box.MoveBy(10, 0, 0.05f).Then(() => there++)).Call(() => inner++).Loop(3, LoopKind.Onwards))
            .Call(() => outer++)
            .Loop(2, LoopKind.Onwards);
        Run(0.5f);
        Assert.Equal((6, 6, 2), (there, inner, outer));
        Assert.Equal(60, box.Position.X, 0.01f);

        var swing = new Sequence().Then(box.MoveToX(100, 0.1f)).Then(box.MoveToX(0, 0.1f)).Loop(-1, LoopKind.BackAndForth);
        Run(0.4f);
        Assert.Equal(60, box.Position.X, 0.01f);
        Run(0.7f);
        Assert.Equal(100, box.Position.X, 0.01f);
        swing.Finish();
        Assert.False(swing.Running);
    }

    [Fact]
    public void A_sequence_outlives_a_finished_step_but_not_its_last_target()
    {
        var (icon, card) = (Box(), Box());
        int calls = 0;
        new Sequence().Then(icon.MoveToX(9, 0.1f)).Call(icon.Destroy).Wait(0.1f).Call(() => calls++);
        new Sequence().Then(card.MoveToX(9, 0.5f)).Call(() => calls += 100).Then(() => calls += 100);
        var pulse = new Sequence().Then(card.ScaleTo(2, 0.05f)).Then(card.ScaleTo(1, 0.05f)).Loop();
        Run(0.3f);
        card.KillTweens(Tweened.Scale);
        card.Scale = new(3, 3);
        Run(0.1f);
        Assert.Equal((false, 3), (pulse.Running, card.Scale.X));
        card.Destroy();
        Run(1);
        Assert.Equal(1, calls);
    }

    [Fact]
    public void Other_properties()
    {
        var box = Box();
        var sprite = new Sprite { Colour = SKColors.Red, Turn = 350 };
        var holder = new Node { Position = new(3, 0), Scale = new(2, 2) };
        holder.Add(sprite);
        App.World.Add(holder);
        sprite.TurnTo(10, 0.4f, Ease.Linear);
        sprite.ColourTo(SKColors.Blue, 0.4f, Ease.Linear);
        sprite.WorldMoveTo(5, 8, 0.4f);
        box.PathTo(0.4f, Ease.Linear, (new(0, 100), new(0, 90), new(0, 100)), (new(100, 100), new(0, 100), new(100, 100)));
        Run(0.3f);
        Assert.Equal(5, sprite.Turn, 0.01f);
        Assert.Equal(new SKColor(64, 0, 191), sprite.Colour);
        Assert.Equal(50, box.Position.X, 1f);
        Run(0.2f);
        Assert.Equal((10, new Vector2(5, 8), SKColors.Blue), (sprite.Turn, sprite.WorldPosition, sprite.Colour));
        Assert.Equal(new Vector2(100, 100), box.Position);
    }

    [Fact]
    public void Every_ease_begins_at_0_and_ends_at_1()
    {
        foreach (var field in typeof(Ease).GetFields().Where(f => f.IsStatic))
        {
            var ease = (Ease)field.GetValue(null)!;
            Assert.True(MathF.Abs(ease.At(0)) < 0.002f && MathF.Abs(ease.At(1) - 1) < 0.002f, field.Name);
            // No jumps on the way.
            for (int i = 0; i < 1000; i++) Assert.True(MathF.Abs(ease.At(i / 1000f) - ease.At((i + 1) / 1000f)) < 0.05f, $"{field.Name} at {i}");
        }
    }
}
