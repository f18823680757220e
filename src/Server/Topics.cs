using System.Reflection;
using System.Text.Json;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>All methods of the topics that bear a mark, gathered once from the types of this program.</summary>
static class Topics
{
    public sealed record Answer(Type Owner, MethodInfo Method, Type? Record, bool Again)
    {
        public void Run(object owner, ReadOnlyMemory<byte> data)
        {
            object?[]? arguments = Record == null ? null : [JsonSerializer.Deserialize(data.Span, Record, Json.Options) ?? throw new JsonException("no data")];
            Method.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        }
    }

    /// <summary>A method of a topic, found by its mark.</summary>
    public sealed record Part(Type Owner, MethodInfo Method)
    {
        public object? Run(Player player, params object[] with) => Method.Invoke(player.Get(Owner), BindingFlags.DoNotWrapExceptions, null, with, null);
    }

    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static readonly Type[] Types = [.. typeof(Topics).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(Topic)) && !t.IsAbstract).OrderBy(t => t.Name, StringComparer.Ordinal)];

    public static readonly Dictionary<string, Answer> Requests = AnswersOf([.. Types, typeof(Logins)]);

    public static readonly Part[] Logins = [.. Marked<LoginAttribute>().OrderBy(m => m.Mark.Stage).Select(m => m.Part)];
    /// <summary>Those that tell of something that begins anew each day.</summary>
    public static readonly Part[] Mornings = [.. Marked<LoginAttribute>().Where(m => m.Mark.Daily).Select(m => m.Part)];

    /// <summary>Who takes a kind of gift, what an advert brings, and how far a deed has come.</summary>
    public static readonly Dictionary<string, Part> Takers = Marked<TakesAttribute>().ToDictionary(m => m.Mark.Kind, m => m.Part);
    public static readonly Dictionary<string, Part> Adverts = Marked<AdvertAttribute>().ToDictionary(m => m.Mark.Id, m => m.Part);
    public static readonly Dictionary<Deed, Part> Counters = Marked<CountsAttribute>().ToDictionary(m => m.Mark.Deed, m => m.Part);

    /// <summary>All that tasks can count.</summary>
    public static readonly HashSet<Deed> Deeds = [.. Types.SelectMany(t => t.GetCustomAttribute<TellsAttribute>()?.Deeds ?? []), .. Counters.Keys];

    static IEnumerable<(T Mark, Part Part)> Marked<T>() where T : Attribute =>
        from type in Types
        from method in type.GetMethods(Own)
        let mark = method.GetCustomAttribute<T>()
        where mark != null
        select (mark, new Part(type, method));

    static Dictionary<string, Answer> AnswersOf(IEnumerable<Type> types)
    {
        var found = new Dictionary<string, Answer>();
        foreach (var type in types)
            foreach (var method in type.GetMethods(Own))
                foreach (var mark in method.GetCustomAttributes<RequestAttribute>())
                    if (!found.TryAdd(mark.Name, new(type, method, method.GetParameters().SingleOrDefault()?.ParameterType, mark.Again)))
                        throw new InvalidOperationException($"{mark.Name} is answered by {found[mark.Name].Owner.Name} and {type.Name}");
        return found;
    }
}
