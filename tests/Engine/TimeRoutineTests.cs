using Lamplight.Engine;

namespace Lamplight.Tests.Engine;

public sealed class TimeRoutineTests : EngineTest
{
    Node Thing()
    {
        var node = new Node();
        App.World.Add(node);
        return node;
    }

    IEnumerator<Wait?> Often(Wait? wait, Action step)
    {
        while (true) { yield return wait; step(); }
    }

    [Fact]
    public void An_hour_in_thirds_of_a_second_does_not_drift()
    {
        int steps = 0, nested = 0, calls = 0;
        IEnumerator<Wait?> Third() { yield return Wait.Seconds(0.33333334f); }
        IEnumerator<Wait?> InRoutines() { while (true) { yield return Wait.For(App.Clock.Run(Third())); nested++; } }
        App.Clock.Run(Often(Wait.Seconds(0.33333334f), () => steps++));
        App.Clock.Run(InRoutines());
        Thing().Repeat(() => calls++, 0.33333334f, 0.33333334f);
        for (int i = 0; i < 60 * 3600; i++) App.Step(1 / 60f);
        Assert.Equal((10800, 10800, 10800), (steps, nested, calls));
    }

    [Fact]
    public void After_a_hitch_nothing_hurries()
    {
        var frames = new List<int>();
        App.Clock.Run(Often(Wait.Seconds(0.026f), () => frames.Add(App.Clock.Frame)));
        App.Step(5);
        int first = App.Clock.Frame;
        Run(0.1f);
        Assert.True(frames.Count(f => f > first) <= 5, string.Join(" ", frames));
    }

    [Theory]
    [InlineData(144)]
    [InlineData(15)]
    [InlineData(5)]
    public void However_long_the_frames_are_everything_takes_its_time(int pace)
    {
        void Pass(float seconds) { for (int i = 0; i < MathF.Round(seconds * pace); i++) App.Step(1f / pace); }
        Pass(2);
        var node = Thing();
        int letters = 0, repeats = 0, again = 0, moves = 0;
        double began = App.Clock.Real, moved = 0;
        IEnumerator<Wait?> Write() { for (; letters < 60; letters++) yield return Wait.Seconds(0.05f); }
        void Again() { again++; node.Call(Again, 0.05f); }
        void Move()
        {
            if (moves++ < 10) node.MoveBy(1, 0, 0.26f).Then(Move);
            else moved = App.Clock.Real - began;
        }
        node.Run(Write());
        node.Repeat(() => repeats++, 0.05f, 0.05f);
        node.Call(Again, 0.05f);
        Move();
        Pass(2);
        int each = 40, frame = Math.Max(1, 20 / pace);
        Assert.All([letters, repeats, again], done => Assert.InRange(done, each - frame, each + frame));
        Pass(1);
        Assert.InRange(moved, 2.6 - 0.5 / pace, 2.6 + 1.5 / pace);
    }

    [Fact]
    public void Three_lifetimes()
    {
        var node = Thing();
        var parent = node.Parent!;
        int routine = 0, repeated = 0, late = 0, moved = 0;
        var run = node.Run(Often(null, () => routine++));
        node.Repeat(() => repeated++, 0, 0.1f);
        node.Call(() => late++, 0.5f);
        node.MoveTo(9, 9, 0.5f).Then(() => moved++);
        Run(0.1f);
        parent.Active = false;
        int before = routine;
        Run(0.5f);
        parent.Active = true;
        Run(0.1f);
        Assert.Equal((before, 1, 1), (routine, late, moved));
        Assert.False(run.Running);
        Assert.InRange(repeated, 7, 8);

        node.Call(() => late++, 0.2f);
        node.MoveTo(0, 0, 0.2f).Then(() => moved++);
        node.Call(node.Destroy, 0.1f);
        Run(0.1f);
        before = repeated;
        Run(0.5f);
        Assert.Equal((false, before, 1, 1), (node.Exists, repeated, late, moved));
    }

    [Fact]
    public void A_routine_runs_to_its_first_wait_at_once_and_every_kind_of_wait_ends()
    {
        var node = Thing();
        var log = new List<string>();
        void Tell(string what) => log.Add($"{what} {App.Clock.Frame}");
        bool open = false;
        IEnumerator<Wait?> Inner() { Tell("inner"); yield return null; }
        IEnumerator<Wait?> All()
        {
            Tell("start");
            yield return null;
            Tell("frame");
            yield return Wait.EndOfFrame;
            Tell("end");
            yield return Wait.For(Inner());
            Tell("part");
            yield return Wait.For(node.MoveTo(1, 1, 0.05f));
            Tell("tween");
            yield return Wait.PhysicsSteps(5);
            Tell("physics");
            yield return Wait.Until(() => open);
            Tell("until");
        }
        node.Run(All());
        Assert.Equal("start 0", log.Single());
        Run(0.5f);
        open = true;
        Run(0.1f);
        Assert.Equal("start 0, frame 1, end 1, inner 1, part 2, tween 5, physics 11, until 31", string.Join(", ", log));
    }

    [Fact]
    public void A_failure_reaches_the_outer_routines_and_nobody_else()
    {
        var node = Thing();
        int errors = 0, left = 0, told = 0, others = 0;
        App.Logged += e => errors += e.Kind == LogKind.Exception ? 1 : 0;
        IEnumerator<Wait?> Broken() { yield return null; throw new InvalidOperationException("on purpose"); }
        IEnumerator<Wait?> Part() { try { yield return Wait.For(Broken()); } finally { left++; } }
        IEnumerator<Wait?> Outer(Routine inner) { yield return Wait.For(inner); left = -1; }
        var inner = node.Run(Part(), _ => told++);
        var outer = node.Run(Outer(inner));
        node.Run(Often(null, () => others++));
        Run(0.1f);
        Assert.Equal((1, 1, 1, 6), (errors, left, told, others));
        Assert.True(outer.Failed is InvalidOperationException && outer.Failed == inner.Failed && !outer.Running);
    }

    [Fact]
    public void A_routine_can_end_itself_and_its_node()
    {
        var node = Thing();
        int left = 0;
        IEnumerator<Wait?> Closing()
        {
            try
            {
                yield return null;
                node.Active = false;
                yield return null;
                left = 100;
            }
            finally { left++; }
        }
        node.Run(Closing());
        Run(0.1f);
        Assert.Equal(1, left);
        Assert.False(node.Run(Closing()).Running);
    }

    [Fact]
    public void Calls_can_be_taken_back_and_a_broken_one_ends_alone()
    {
        var node = Thing();
        var log = new List<string>();
        void One() => log.Add("one");
        void Two() => log.Add("two");
        void Bad() { log.Add("bad"); throw new InvalidOperationException("on purpose"); }
        node.Call(Bad, 0.1f);
        node.Call(One, 0.1f);
        node.Call(One, 0.1f);
        node.Call(Two, 0.1f);
        App.Clock.Cancel(node, One);
        Run(0.3f);
        Assert.Equal(["bad", "one", "two"], log);

        log.Clear();
        node.Repeat(One, 0.1f, 0.1f);
        Run(0.05f);
        node.Repeat(One, 0.1f, 0.1f);
        node.Repeat(Bad, 0.1f, 0.2f);
        App.Clock.CancelAll();
        Run(0.25f);
        Assert.Equal(["one", "bad", "one"], log);
        node.StopRepeating(One);
        Assert.True(node.IsRepeating(Bad) && !node.IsRepeating(One));
    }

    [Fact]
    public void While_the_game_stands_still_only_unscaled_things_move()
    {
        var (game, panel) = (Thing(), Thing());
        int steps = 0;
        game.MoveTo(9, 0, 0.1f);
        game.Call(() => steps++, 0.1f);
        game.Run(Often(Wait.Seconds(0.05f), () => steps++));
        panel.MoveTo(9, 0, 0.1f).Unscaled();
        App.Clock.Scale = 0;
        Run(0.5f);
        Assert.Equal((0, 0, 9), (steps, game.Position.X, panel.Position.X));
    }

    [Fact]
    public void A_steady_frame_makes_no_garbage()
    {
        var wait = Wait.Seconds(0.1f);
        for (int i = 0; i < 300; i++)
        {
            var node = Thing();
            node.MoveTo(100, 100, 1).Loop(-1, LoopKind.BackAndForth);
            node.Run(Often(i % 2 == 0 ? wait : null, () => { }));
            node.Repeat(() => { }, 0, 0.1f);
        }
        Run(1);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Run(1);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10_000);
    }
}
