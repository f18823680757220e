using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>
/// A panel that shows one thing, or one of several: <c>UIStoreConfirm.Show("G905001")</c>. It is told by its id and looked up in
/// <see cref="UIBase.Refresh"/>, because after a broken line the model is a new one.
/// </summary>
/// <typeparam name="T">What it needs to know; of several things a tuple. Nullable where tables open it without.</typeparam>
public abstract class Panel<TSelf, T> : UIBase where TSelf : Panel<TSelf, T>
{
    static readonly UIType type = UIManager.TypeOf(typeof(TSelf));

    /// <summary>A panel with ways to its neighbours sets it and refreshes itself.</summary>
    protected T What { get; set; } = default!;

    internal sealed override object? Asked => What;

    public static void Show(T what, CanvasLayer canvas = CanvasLayer.Top) => UIManager.Show(type, canvas, what);
    /// <summary>The panel, while it is open.</summary>
    public static TSelf? Shown => (TSelf?)UIManager.GetActiveUI(type);
    /// <summary>Somebody else takes it away, if it is open.</summary>
    public static void Dismiss() => UIManager.Hide(type);

    public sealed override void Open(object? what)
    {
        What = what == null ? default! : (T)what;
        Appear();
        if (!Active) return;
        Begin();
        Refresh();
    }

    /// <summary>Every showing begins with it: the first tab, nothing chosen, what has to be asked of the server.</summary>
    protected virtual void Begin() { }

    /// <summary>What it shows is no more. While the server tells everything anew after a broken line, nobody knows that yet.</summary>
    /// <param name="why">What the player reads who was in the midst of it.</param>
    protected void Gone(string? why = null)
    {
        if (!GameManager.network.LoginDone || GameManager.network.Retells || Leaves) return;
        Hide();
        if (why != null) UIManager.ShowHint(why);
    }
}

/// <summary>One that needs to know nothing: <c>UICalender.Show()</c>.</summary>
public abstract class Panel<TSelf> : Panel<TSelf, object?> where TSelf : Panel<TSelf>
{
    public static void Show(CanvasLayer canvas = CanvasLayer.Top) => Show(null, canvas);
}
