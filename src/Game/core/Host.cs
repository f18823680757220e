using System.Diagnostics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>What the game asks of the computer that it runs on.</summary>
public static class Host
{
    /// <summary>Opens a page in the browser. Addresses come from outside: anything but a page could start a program.</summary>
    public static bool OpenBrowser(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
        {
            Log.Warning($"{url} is no page");
            return false;
        }
        if (App.Current.Options.Live) App.Guard(() => Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose());
        return true;
    }
}
