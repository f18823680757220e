using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>
/// The game's notice board: models announce what has changed, panels and scene listen while they are shown.
/// An event raised with a value also reaches those who listen without one, after the others. Who listens for another value is an error in the log.
/// </summary>
public static class EventController
{
    sealed class Board { public readonly Dictionary<EnumEvent, Delegate[]> Handlers = []; }

    static Dictionary<EnumEvent, Delegate[]> Handlers => App.Current.Single<Board>().Handlers;

    /// <summary>Drops all handlers; done at the start and at every logout.</summary>
    public static void ResetAll() => Handlers.Clear();

    public static void Register(EnumEvent e, Action handler) => Add(e, handler);
    public static void Register<T>(EnumEvent e, Action<T> handler) => Add(e, handler);
    public static void Dispose(EnumEvent e, Action handler) => Remove(e, handler);
    public static void Dispose<T>(EnumEvent e, Action<T> handler) => Remove(e, handler);

    /// <summary>Listens until the node is switched off: to be said in its <c>OnActivated</c>.</summary>
    public static void Listen(this Node who, EnumEvent e, Action handler)
    {
        if (who is UIBase panel && handler == panel.Refresh) handler = panel.OnModelChange;
        Register(e, handler);
        who.AtEnd(() => Dispose(e, handler));
    }

    public static void Listen<T>(this Node who, EnumEvent e, Action<T> handler)
    {
        Register(e, handler);
        who.AtEnd(() => Dispose(e, handler));
    }

    /// <summary>The same for several events: <c>this.Listen(Refresh, EnumEvent.OnPropChange, EnumEvent.OnCurrencyChange);</c></summary>
    public static void Listen(this Node who, Action handler, params ReadOnlySpan<EnumEvent> events) { foreach (var e in events) who.Listen(e, handler); }

    public static void Invoke(EnumEvent e)
    {
        foreach (var handler in Handlers.GetValueOrDefault(e, []))
            if (handler is Action action) App.Guard(action);
            else LeaveOut(e, handler, "no value");
    }

    public static void Invoke<T>(EnumEvent e, T value)
    {
        // Who registers or leaves while the event runs changes a new array: the present call goes on as it began.
        foreach (var handler in Handlers.GetValueOrDefault(e, []))
        {
            if (handler is Action<T> action) App.Guard(() => action(value));
            else if (handler is not Action) LeaveOut(e, handler, typeof(T).Name);
        }
        foreach (var handler in Handlers.GetValueOrDefault(e, [])) App.Guard(handler as Action);
    }

    static void LeaveOut(EnumEvent e, Delegate handler, string came) =>
        Log.Error($"{e} came with {came}, but {handler.Method.DeclaringType?.Name}.{handler.Method.Name} listens for {handler.GetType().GetGenericArguments()[0].Name}");

    static void Add(EnumEvent e, Delegate handler) => Handlers[e] = [.. Handlers.GetValueOrDefault(e, []), handler];

    static void Remove(EnumEvent e, Delegate handler)
    {
        var all = Handlers.GetValueOrDefault(e, []);
        int at = Array.LastIndexOf(all, handler);
        if (at >= 0) Handlers[e] = [.. all[..at], .. all[(at + 1)..]];
    }
}
