using System.Reflection;
using System.Text.Json;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Everything that answers requests or speaks at the login, gathered once from the types of this program.</summary>
static class Topics
{
    public sealed record Answer(Type Owner, MethodInfo Method, Type? Record)
    {
        public void Run(object owner, ReadOnlyMemory<byte> data)
        {
            object?[]? arguments = Record == null ? null : [JsonSerializer.Deserialize(data.Span, Record, Json.Options) ?? throw new JsonException("no data")];
            Method.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        }
    }

    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static readonly Type[] Types = [.. typeof(Topics).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(Topic)) && !t.IsAbstract).OrderBy(t => t.Name, StringComparer.Ordinal)];

    public static readonly Dictionary<string, Answer> Requests = AnswersOf([.. Types, typeof(Logins)]);

    public static readonly (Type Owner, MethodInfo Method)[] Logins = [..
        from type in Types
        from method in type.GetMethods(Own)
        let mark = method.GetCustomAttribute<LoginAttribute>()
        where mark != null
        orderby mark.Stage
        select (type, method)];

    static Dictionary<string, Answer> AnswersOf(IEnumerable<Type> types)
    {
        var found = new Dictionary<string, Answer>();
        foreach (var type in types)
            foreach (var method in type.GetMethods(Own))
                foreach (var mark in method.GetCustomAttributes<RequestAttribute>())
                    if (!found.TryAdd(mark.Name, new(type, method, method.GetParameters().SingleOrDefault()?.ParameterType)))
                        throw new InvalidOperationException($"{mark.Name} is answered by {found[mark.Name].Owner.Name} and {type.Name}");
        return found;
    }
}
