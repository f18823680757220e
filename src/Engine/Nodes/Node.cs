using System.Collections;
using System.Numerics;

namespace Lamplight.Engine;

/// <summary>
/// A thing of the game: it has a place in a tree, can be switched off with all that hangs on it, and is told what happens to it.
/// In the scene x goes right and y up, one unit is <see cref="World.Unit"/> pixels of a picture.
/// </summary>
public partial class Node : IEnumerable<Node>
{
    readonly List<Node> children = [];
    bool active = true, created, started, destroyed;

    public string Name { get; set; } = "";
    public Node? Parent { get; private set; }
    public IReadOnlyList<Node> Children => children;

    /// <summary>False once destroyed. Whoever keeps a node for later asks this first.</summary>
    public bool Exists => !destroyed;

    /// <summary>Own switch. <see cref="IsActive"/> tells whether all above are on, too.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || destroyed) return;
            active = value;
            Settle();
        }
    }

    public bool IsActive { get; private set; }
    /// <summary>When it was switched on the last time.</summary>
    internal double Came { get; private set; }

    // ---- place ------------------------------------------------------------------------------

    public Vector2 Position;
    /// <summary>Added to that of the parent; in the scene the smaller depth is nearer.</summary>
    public float Depth;
    /// <summary>Degrees; to the left in the scene, to the right on a canvas.</summary>
    public float Turn;
    /// <summary>A negative x mirrors.</summary>
    public Vector2 Scale = Vector2.One;
    public RenderLayer Layer;
    /// <summary>Lives on in the scene, but is not drawn.</summary>
    public bool Hidden;

    internal virtual Matrix3x2 Local =>
        Turn == 0
            ? new Matrix3x2(Scale.X, 0, 0, Scale.Y, Position.X, Position.Y)
            : Matrix3x2.CreateScale(Scale) * Matrix3x2.CreateRotation(Turn * MathF.PI / 180) * Matrix3x2.CreateTranslation(Position);

    /// <summary>From own coordinates to those of the root: world units in the scene, units of the view on a canvas.</summary>
    public Matrix3x2 ToWorld
    {
        get
        {
            var all = Local;
            for (var above = Parent; above != null; above = above.Parent) all *= above.Local;
            return all;
        }
    }

    public Vector2 WorldPosition
    {
        get => Vector2.Transform(Pivoted, ToWorld);
        set => Position = (Parent != null && Matrix3x2.Invert(Parent.ToWorld, out var back) ? Vector2.Transform(value, back) : value) - Anchored;
    }

    /// <summary>The own point that <see cref="Position"/> places, and the point of the parent from which it counts.</summary>
    private protected virtual Vector2 Pivoted => default;
    private protected virtual Vector2 Anchored => default;

    public float WorldDepth
    {
        get
        {
            float sum = Depth;
            for (var above = Parent; above != null; above = above.Parent) sum += above.Depth;
            return sum;
        }
    }

    /// <summary>Gives the layer to this node and all below it.</summary>
    public void SetLayer(RenderLayer layer)
    {
        Layer = layer;
        foreach (var child in children) child.SetLayer(layer);
    }

    // ---- family -----------------------------------------------------------------------------

    /// <summary>Adds a child in front of the others.</summary>
    public void Add(Node child) => child.MoveTo(this);

    /// <summary>Puts others in the place of all children.</summary>
    public void Refill(params Node[] others) => Refill(others.AsEnumerable());

    // A node is a list of its children, too: without the other one, a single part would be taken for such a list.
    public void Refill(IEnumerable<Node> others)
    {
        foreach (var old in children.ToArray()) old.DestroyNow();
        foreach (var child in others) Add(child);
    }

    /// <summary>Hangs this node on another one. It keeps its numbers, or with <paramref name="stay"/> its place on the screen.</summary>
    public void MoveTo(Node? parent, bool stay = false)
    {
        if (destroyed || parent is { destroyed: true }) return;
        for (var above = parent; above != null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"{Name} cannot hang on itself");
        var place = stay ? WorldPosition : default;
        Parent?.children.Remove(this);
        Parent = parent;
        parent?.children.Add(this);
        if (stay) WorldPosition = place;
        Settle();
    }

    /// <summary>Place among the siblings; the last one is in front.</summary>
    public int Index
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent == null) return;
            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
        }
    }

    public void ToFront() => Index = int.MaxValue;
    public void ToBack() => Index = Parent?.Rooted ?? 0;
    /// <summary>So many children lie behind all others, whatever is put to the back.</summary>
    protected virtual int Rooted => 0;

    /// <summary>All nodes below of a kind, parents first.</summary>
    public IEnumerable<T> All<T>(bool inactive = false) where T : class
    {
        foreach (var child in children.ToArray())
        {
            if (!inactive && !child.active) continue;
            if (child is T found) yield return found;
            foreach (var deeper in child.All<T>(inactive)) yield return deeper;
        }
    }

    public T? First<T>(bool inactive = false) where T : class => All<T>(inactive).FirstOrDefault();

    /// <summary>This node or the nearest one above of a kind.</summary>
    public T? Above<T>() where T : class
    {
        for (Node? at = this; at != null; at = at.Parent)
            if (at is T found) return found;
        return null;
    }

    internal bool IsBelow(Node top)
    {
        for (var at = Parent; at != null; at = at.Parent)
            if (at == top) return true;
        return false;
    }

    public Node? Find(string name, bool inactive = true) => All<Node>(inactive).FirstOrDefault(n => n.Name == name);

    IEnumerator<Node> IEnumerable<Node>.GetEnumerator() => children.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => children.GetEnumerator();

    // ---- end --------------------------------------------------------------------------------

    /// <summary>Removes the node and all below it when the frame ends.</summary>
    public void Destroy() => App.Current.BuryLater(this);

    public void DestroyNow()
    {
        if (destroyed) return;
        active = false;
        Settle();
        foreach (var child in children.ToArray()) child.DestroyNow();
        destroyed = true;
        if (created) Try(OnDestroyed);
        Parent?.children.Remove(this);
        Parent = null;
    }
}

public enum RenderLayer
{
    Normal = 0,
    /// <summary>Stays bright under the night.</summary>
    NightVisible = 8,
    /// <summary>Lamplight, drawn over the night.</summary>
    NightLight = 12,
}
