using System.Diagnostics.CodeAnalysis;

namespace Lamplight.Server;

/// <summary>
/// One theme of the rules for one player: its share of the account, of the login and of the requests. Found by its type; nothing else needs to be told of it.
/// What must last stands in <see cref="State{T}"/>; a field of the class lives only as long as the player is here.
/// </summary>
public abstract class Topic
{
    public Player Player { get; internal set; } = null!;
    protected ServerCore Server => Player.Server;
    protected long Now => Server.Now;

    /// <summary>
    /// A part of the account's document. Ask for it anew in every request: what is changed then is stored before the request is acknowledged,
    /// and taken back when the request fails.
    /// </summary>
    protected T State<T>(string key) where T : class, new() => Player.State<T>(key);
    protected T Get<T>() where T : Topic => Player.Get<T>();
    protected void Send(string name, object data) => Player.Send(name, data);

    /// <summary>Brings the state up to the present moment: before the login's events, then about once a second.</summary>
    protected internal virtual void Tick() { }

    /// <summary>The player is given something. Each topic takes what it keeps; <see cref="Gifts"/> tells him.</summary>
    protected internal virtual void Got(Rules.CfgReward part) { }

    /// <summary>A request was refused. Tells the client again what it may have wrong; money and bag are told anyhow.</summary>
    protected internal virtual void Refused() { }

    /// <summary>Ends the request and takes back what it changed so far.</summary>
    protected static void Demand([DoesNotReturnIf(false)] bool fair, string otherwise)
    {
        if (!fair) throw new Refusal(otherwise);
    }
}

/// <summary>The player asked for something that he can't have. Nothing changes.</summary>
public sealed class Refusal(string reason) : Exception(reason);

/// <summary>A method that answers the request of this name. It takes the request's record, or nothing.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class RequestAttribute(string name) : Attribute { public string Name => name; }

/// <summary>A method that sends state events when the player logs in.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class LoginAttribute(LoginStage stage) : Attribute { public LoginStage Stage => stage; }

/// <summary>Later stages need what the earlier ones have sent.</summary>
public enum LoginStage { Clock, Switches, Purse, Building, Rooms, Lodgers, Clerks, Posts, Rest }
