using Lamplight.Rules;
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

    /// <summary>A part that is empty again every morning, for all that may be done so many times a day.</summary>
    protected T Today<T>(string key) where T : class, new() => During<T>(Cycles.Day, key);

    /// <summary>A part that is empty again with each new round of a cycle: a week, a season, a festival.</summary>
    protected T During<T>(string cycle, string key) where T : class, new()
    {
        var round = State<Round<T>>(key);
        if (Get<Cycles>().HasTurned(cycle, ref round.end)) round.now = new();
        return round.now;
    }

    sealed class Round<T> where T : class, new()
    {
        public long end;
        public T now = new();
    }

    protected T Get<T>() where T : Topic => Player.Get<T>();
    protected void Send(string name, object data) => Player.Send(name, data);

    /// <summary>Brings the state up to the present moment: before the login's events, then about once a second.</summary>
    protected internal virtual void Tick() { }

    /// <summary>The player has done something, with or for these. <see cref="Tasks.Count"/> tells all topics of it.</summary>
    protected internal virtual void Did(Deed deed, int times, IReadOnlyCollection<string> about) { }

    /// <summary>A request was refused. Tells the client again what it may have wrong; money and bag are told anyhow.</summary>
    protected internal virtual void Refused() { }

    /// <summary>Ends the request and takes back what it changed so far.</summary>
    protected internal static void Demand([DoesNotReturnIf(false)] bool fair, string otherwise)
    {
        if (!fair) throw new Refusal(otherwise);
    }
}

/// <summary>The player asked for something that he can't have. Nothing changes.</summary>
public class Refusal(string reason) : Exception(reason);

/// <summary>A method that answers the request of this name. It takes the request's record, or nothing.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class RequestAttribute(string name) : Attribute
{
    public string Name => name;
    /// <summary>It only asks for something, though that may have to be made first: where a broken line has taken the answer along, it is answered once more.</summary>
    public bool Again { get; init; }
}

/// <summary>A method that sends state events when the player logs in.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class LoginAttribute(LoginStage stage) : Attribute
{
    public LoginStage Stage => stage;
    /// <summary>Whoever plays on over midnight is told again.</summary>
    public bool Daily { get; init; }
}

/// <summary>Later stages need what the earlier ones have sent.</summary>
public enum LoginStage { Clock, Switches, Purse, Building, Rooms, Lodgers, Clerks, Posts, Rest }

/// <summary>A method that takes gifts of this kind, the <see cref="Rules.CfgReward.rewardType"/>: it gets the part of the reward. What nobody takes is neither given nor sold.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class TakesAttribute(string kind) : Attribute { public string Kind => kind; }

/// <summary>A method that gives what this advert brings: it gets the request and the advert's row.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class AdvertAttribute(string id) : Attribute { public string Id => id; }

/// <summary>A topic that tells <see cref="Tasks.Count"/> whenever one of these is done.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TellsAttribute(params Deed[] deeds) : Attribute { public Deed[] Deeds => deeds; }

/// <summary>A method that can tell at any time how far this has come. It gets whom or what alone is asked for, or "".</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class CountsAttribute(Deed deed) : Attribute { public Deed Deed => deed; }
