using System.Runtime.InteropServices;

namespace Lamplight.Desktop;

/// <summary>The game that is handed on for Windows opens no terminal, and by itself knows nothing of the one that it was started in.</summary>
static partial class Terminal
{
    const int Output = -11, Parent = -1;

    /// <summary>What is written from now on can be read there, and Ctrl+C is heard.</summary>
    public static void Join()
    {
        // Whoever sends the words into a file keeps them there.
        if (OperatingSystem.IsWindows() && GetStdHandle(Output) is 0 or -1) AttachConsole(Parent);
    }

    [LibraryImport("kernel32")]
    private static partial nint GetStdHandle(int which);

    [LibraryImport("kernel32")]
    private static partial int AttachConsole(int process);
}
