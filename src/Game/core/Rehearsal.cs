using System.Reflection;
using System.Runtime;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Has another core compile ahead: at the start what the last one has needed, and panels and places while the player looks round,
/// so that they stutter less when they are seen for the first time.
/// </summary>
public static class Rehearsal
{
    const string Notes = "start.jit";
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    static string folder = "";

    /// <summary>From here on the runtime notes down what it compiles, and does so with what it finds noted.</summary>
    /// <param name="data">Folder for the notes.</param>
    public static void Recall(string data)
    {
        folder = data;
        ProfileOptimization.SetProfileRoot(data);
        Keep(notes =>
        {
            File.Delete(notes);
            // It believes whatever it reads: spoilt notes could end the game.
            foreach (var kept in Directory.GetFiles(data, "start-*.jit"))
                if (kept == Named(kept)) File.Move(kept, notes);
                else File.Delete(kept);
        });
        ProfileOptimization.StartProfile(Notes);
    }

    /// <summary>By what they hold.</summary>
    static string Named(string notes) => Path.Combine(folder, $"start-{ContentFiles.DigestOf(File.ReadAllBytes(notes))}.jit");

    /// <summary>Without notes the start only takes longer.</summary>
    static void Keep(Action<string> how)
    {
        try { how(Path.Combine(folder, Notes)); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }

    /// <summary>Comes to its end when everything is compiled.</summary>
    public static Task Work { get; private set; } = Task.CompletedTask;

    /// <summary>Should it fail, the game only stutters as without it.</summary>
    public static void Begin()
    {
        // The start is over, and its notes are written.
        ProfileOptimization.StartProfile(null);
        Keep(notes => File.Move(notes, Named(notes)));
        Work = Task.Factory.StartNew(Run, TaskCreationOptions.LongRunning);
    }

    static void Run()
    {
        Thread.CurrentThread.Priority = ThreadPriority.Lowest;
        // There .NET lets all threads have the same.
        if (OperatingSystem.IsLinux()) SetPriority(0, 0, 19);
        var types = new[] { typeof(UIBase), typeof(ConfigManager) }.SelectMany(t => t.Assembly.GetTypes()).Where(t => !t.ContainsGenericParameters)
            // Panels and places come first, then what they ask of the house and the tables.
            .OrderByDescending(t => (t.DeclaringType ?? t).IsSubclassOf(typeof(Node)));
        // What many share is compiled once for all of them, lists too.
        foreach (var type in types.Prepend(typeof(GridView<Element>)).SelectMany(Line).Distinct())
            foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
                // What Linux brings isn't there elsewhere, and nothing would come after it.
                if (!method.IsAbstract && !method.IsGenericMethod && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl))
                    RuntimeHelpers.PrepareMethod(method.MethodHandle, [.. type.GenericTypeArguments.Select(t => t.TypeHandle)]);
    }

    /// <summary>A type and all that it is built on.</summary>
    static IEnumerable<Type> Line(Type type)
    {
        for (var t = type; t != null; t = t.BaseType) yield return t;
    }

    [DllImport("libc", EntryPoint = "setpriority")]
    static extern int SetPriority(int kind, int thread, int nice);
}
