using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>
/// The game's notice board: models announce what has changed, panels and scene listen while they are shown.
/// An event raised with a value also reaches those who listen without one, after the others. Who listens for another value is an error in the log.
/// </summary>
public static class EventController
{
    /// <param name="Who">Listens; null for whoever is always there.</param>
    readonly record struct Listener(Delegate Handler, Node? Who = null);

    sealed class Board
    {
        public readonly Dictionary<EnumEvent, Listener[]> Listeners = [];
        /// <summary>What panels have not been told yet; null while they hear everything at once.</summary>
        public List<(Listener Who, object? Value, Action Hear)>? Kept;
    }

    static Board Notices => App.Current.Single<Board>();
    static Dictionary<EnumEvent, Listener[]> Listeners => Notices.Listeners;

    /// <summary>Drops all handlers; done at the start and at every logout.</summary>
    public static void ResetAll()
    {
        Listeners.Clear();
        Notices.Kept = null;
    }

    public static void Register(EnumEvent e, Action handler) => Add(e, new(handler));
    public static void Register<T>(EnumEvent e, Action<T> handler) => Add(e, new(handler));
    public static void Dispose(EnumEvent e, Action handler) => Remove(e, new(handler));
    public static void Dispose<T>(EnumEvent e, Action<T> handler) => Remove(e, new(handler));

    /// <summary>Listens until the node is switched off: to be said in its <c>OnActivated</c>.</summary>
    public static void Listen(this Node who, EnumEvent e, Action handler) => Listen(e, new(handler, who));
    public static void Listen<T>(this Node who, EnumEvent e, Action<T> handler) => Listen(e, new(handler, who));

    static void Listen(EnumEvent e, Listener listener)
    {
        Add(e, listener);
        listener.Who!.AtEnd(() => Remove(e, listener));
    }

    /// <summary>The same for several events: <c>this.Listen(Refresh, EnumEvent.OnPropChange, EnumEvent.OnCurrencyChange);</c></summary>
    public static void Listen(this Node who, Action handler, params ReadOnlySpan<EnumEvent> events) { foreach (var e in events) who.Listen(e, handler); }

    public static void Invoke(EnumEvent e)
    {
        foreach (var listener in Listeners.GetValueOrDefault(e, []))
            if (listener.Handler is Action action) Tell(listener, null, action);
            else LeaveOut(e, listener.Handler, "no value");
    }

    public static void Invoke<T>(EnumEvent e, T value)
    {
        // Who registers or leaves while the event runs changes a new array: the present call goes on as it began.
        foreach (var listener in Listeners.GetValueOrDefault(e, []))
        {
            if (listener.Handler is Action<T> action) Tell(listener, value, () => action(value));
            else if (listener.Handler is not Action) LeaveOut(e, listener.Handler, typeof(T).Name);
        }
        foreach (var listener in Listeners.GetValueOrDefault(e, [])) if (listener.Handler is Action action) Tell(listener, null, action);
    }

    static void Tell(Listener listener, object? value, Action hear)
    {
        if (Notices.Kept is not { } kept || listener.Who is not UIBase) App.Guard(hear);
        else if (!kept.Exists(one => one.Who == listener && Equals(one.Value, value))) kept.Add((listener, value, hear));
    }

    /// <summary>
    /// After a broken line the server tells everything anew, bit by bit. Panels hear of it when all is there: with half of it they would lose the place
    /// where the player was, or close.
    /// </summary>
    internal static void KeepFromPanels() => Notices.Kept ??= [];

    internal static void TellPanels()
    {
        var kept = Notices.Kept ?? [];
        Notices.Kept = null;
        foreach (var (listener, _, hear) in kept) if (listener.Who!.IsActive) App.Guard(hear);
    }

    static void LeaveOut(EnumEvent e, Delegate handler, string came) =>
        Log.Error($"{e} came with {came}, but {handler.Method.DeclaringType?.Name}.{handler.Method.Name} listens for {handler.GetType().GetGenericArguments()[0].Name}");

    static void Add(EnumEvent e, Listener listener) => Listeners[e] = [.. Listeners.GetValueOrDefault(e, []), listener];

    static void Remove(EnumEvent e, Listener listener)
    {
        var all = Listeners.GetValueOrDefault(e, []);
        int at = Array.LastIndexOf(all, listener);
        if (at >= 0) Listeners[e] = [.. all[..at], .. all[(at + 1)..]];
    }
}
