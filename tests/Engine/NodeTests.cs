using Lamplight.Engine;

namespace Lamplight.Tests.Engine;

public sealed class NodeTests : EngineTest
{
    sealed class Told(List<string> log) : Node
    {
        protected override void OnCreated() => log.Add(Name + " created");
        protected override void OnActivated() => log.Add(Name + " on");
        protected override void OnStarted() => log.Add(Name + " started");
        protected override void Tick() => log.Add(Name + " tick");
        protected override void LateTick() => log.Add(Name + " late");
        protected override void OnDeactivated() => log.Add(Name + " off");
        protected override void OnDestroyed() => log.Add(Name + " gone");
    }

    [Fact]
    public void Hooks_come_in_order_and_in_pairs()
    {
        var log = new List<string>();
        string Taken() { var all = string.Join(", ", log); log.Clear(); return all; }
        var parent = new Told(log) { Name = "a" };
        parent.Add(new Told(log) { Name = "b" });
        Assert.Equal("", Taken());

        App.World.Add(parent);
        Assert.Equal("a created, a on, b created, b on", Taken());
        App.Step(0.1f);
        Assert.Equal("a started, b started, a tick, b tick, a late, b late", Taken());

        parent.Active = false;
        Assert.Equal("a off, b off", Taken());
        App.Step(0.1f);
        parent.Children[0].Active = false;
        parent.Active = true;
        Assert.Equal("a on", Taken());

        parent.Destroy();
        Assert.True(parent.Exists);
        App.Step(0.1f);
        Assert.Equal("a tick, a late, a off, b gone, a gone", Taken());
        Assert.False(parent.Exists);
    }

    [Fact]
    public void An_exception_ends_only_its_own_step()
    {
        var log = new List<string>();
        App.World.Add(new Broken());
        App.World.Add(new Told(log) { Name = "b" });
        int errors = 0;
        App.Logged += e => errors += e.Kind == LogKind.Exception ? 1 : 0;
        App.Step(0.1f);
        Assert.Contains("b tick", log);
        Assert.Equal(1, errors);
    }

    [Fact]
    public void What_comes_faster_than_it_can_be_taken_does_not_stop_the_frames()
    {
        int taken = 0;
        using var live = new App(App.Options with { Live = true });
        for (int i = 0; i < 40; i++) live.Post(() => { Thread.Sleep(50); taken++; });
        live.Step(0.1f);
        Assert.InRange(taken, 1, 20);
        while (taken < 40) live.Step(0.1f);
    }

    sealed class Broken : Node { protected override void Tick() => throw new InvalidOperationException("on purpose"); }
}
