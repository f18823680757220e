using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What happens on one event of the server. The class is called as the event, with "_Handler" behind; nothing else needs to be told of it.</summary>
public abstract class NetworkHandler
{
    protected NetworkManager Network { get; private set; } = null!;
    internal abstract void Recive(string msgData);

    /// <summary>Handlers by the name of their event, found once among the types of the game.</summary>
    static readonly Dictionary<string, Type> types = typeof(NetworkHandler).Assembly.GetTypes()
        .Where(t => t.IsSubclassOf(typeof(NetworkHandler)) && !t.IsAbstract && t.Name.EndsWith("_Handler"))
        .ToDictionary(t => t.Name[..^"_Handler".Length]);

    internal static Dictionary<string, NetworkHandler> For(NetworkManager network) => types.ToDictionary(t => t.Key, t =>
    {
        var handler = (NetworkHandler)Activator.CreateInstance(t.Value)!;
        handler.Network = network;
        return handler;
    });
}

/// <typeparam name="T">The record that the event carries.</typeparam>
public abstract class NetworkHandler<T> : NetworkHandler
{
    /// <summary>What the latest event brought.</summary>
    public T? Data { get; private set; }
    /// <summary>Told after the event has been applied.</summary>
    public event Action<T>? Notified;

    protected virtual T Convert(string msgData) => Json.Read<T>(msgData);
    protected abstract void Handle(T d);

    internal sealed override void Recive(string msgData)
    {
        Data = Convert(msgData);
        Handle(Data);
        Notified?.Invoke(Data);
    }
}
