using System.Reflection;
using System.Runtime.CompilerServices;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Compiles panels and places while the player looks round, so that they stutter less when they are seen for the first time.</summary>
static class Rehearsal
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>Should it fail, the game only stutters as without it.</summary>
    public static void Begin() => Task.Factory.StartNew(Run, TaskCreationOptions.LongRunning);

    static void Run()
    {
        Thread.CurrentThread.Priority = ThreadPriority.Lowest;
        var parts = typeof(UIBase).Assembly.GetTypes().Where(t => !t.ContainsGenericParameters && (t.DeclaringType ?? t).IsSubclassOf(typeof(Node)));
        // What many share is compiled once for all of them, lists too.
        foreach (var type in parts.Append(typeof(GridView<Element>)).SelectMany(Line).Distinct())
            foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
                if (!method.IsAbstract && !method.IsGenericMethod)
                    RuntimeHelpers.PrepareMethod(method.MethodHandle, [.. type.GenericTypeArguments.Select(t => t.TypeHandle)]);
    }

    /// <summary>A type and all that it is built on.</summary>
    static IEnumerable<Type> Line(Type type)
    {
        for (var t = type; t != null; t = t.BaseType) yield return t;
    }
}
