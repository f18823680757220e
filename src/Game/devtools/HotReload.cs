using System.Reflection.Metadata;
using Lamplight.Engine;

[assembly: MetadataUpdateHandler(typeof(Lamplight.Game.HotReload))]

namespace Lamplight.Game;

/// <summary>"dotnet watch" has brought changed code into the running game: open panels show it at once.</summary>
static class HotReload
{
    /// <summary>The game in the window; tests play several that nobody changes.</summary>
    internal static App? Live { get; set; }

    public static void UpdateApplication(Type[]? _) => Live?.Post(UIManager.Rebuild);
}
