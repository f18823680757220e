using System.Reflection;
using System.Runtime.CompilerServices;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Compiles the panels while the player looks round, so that they stutter less when they open for the first time.</summary>
static class Rehearsal
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>Should it fail, the game only stutters as without it.</summary>
    public static void Begin() => Task.Factory.StartNew(Run, TaskCreationOptions.LongRunning);

    static void Run()
    {
        Thread.CurrentThread.Priority = ThreadPriority.Lowest;
        var parts = typeof(UIBase).Assembly.GetTypes().Where(t => (t.DeclaringType ?? t).IsSubclassOf(typeof(Element)));
        foreach (var method in parts.SelectMany(t => t.GetMethods(Own).Concat<MethodBase>(t.GetConstructors(Own))))
            if (!method.IsAbstract && !method.ContainsGenericParameters && !method.DeclaringType!.ContainsGenericParameters)
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }
}
