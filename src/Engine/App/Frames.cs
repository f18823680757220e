using SkiaSharp;

namespace Lamplight.Engine;

partial class App
{
    readonly NodeList[] called = [.. Enum.GetValues<Node.Hook>().Select(_ => new NodeList())];
    /// <summary>The nodes that have a hook of their own.</summary>
    internal NodeList Called(Node.Hook hook) => called[(int)hook];

    readonly List<Node> starting = [];

    /// <summary>Length of one physics step. A force given once acts for this long.</summary>
    public const float PhysicsStep = 0.02f;
    float physicsDebt;

    SKRect known = View.Rect;

    void TellOfWindow()
    {
        if (known == Seen) return;
        known = Seen;
        Called(Node.Hook.OnWindowChange).Run(static n => n.RunWindowChange());
    }

    internal void StartSoon(Node node) => starting.Add(node);

    void Start()
    {
        for (int i = 0; i < starting.Count; i++) starting[i].RunStarted();
        starting.Clear();
    }

    public event Action? PhysicsStepped;

    void PhysicsSteps()
    {
        var physical = Called(Node.Hook.PhysicsTick);
        if (PhysicsStepped == null && physical.Empty) { physicsDebt = 0; return; }
        for (physicsDebt += Clock.Delta; physicsDebt >= PhysicsStep * 0.999f; physicsDebt -= PhysicsStep)
        {
            Start();
            physical.Run(static n => n.RunPhysicsTick());
            foreach (var step in PhysicsStepped?.GetInvocationList() ?? []) Guard((Action)step);
        }
    }
}

/// <summary>Nodes that want a call every frame. It may change while it is being run: who leaves is skipped, who joins waits for the next frame.</summary>
internal sealed class NodeList
{
    readonly List<Node?> nodes = [];
    int holes;

    public bool Empty => nodes.Count == holes;
    public void Add(Node node) => nodes.Add(node);

    public void Remove(Node node)
    {
        int at = nodes.LastIndexOf(node);
        if (at < 0) return;
        nodes[at] = null;
        holes++;
    }

    public void Run(Action<Node> call)
    {
        int count = nodes.Count;
        for (int i = 0; i < count; i++)
            if (nodes[i] is { } node) call(node);
        if (holes > 16 && holes > nodes.Count / 4) { nodes.RemoveAll(static n => n == null); holes = 0; }
    }
}
