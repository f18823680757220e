using System.Text.RegularExpressions;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Game;

public sealed partial class HandlerTests
{
    [GeneratedRegex(@"^[\w ]*class (\w+_Handler)\b.*?^\}", RegexOptions.Multiline | RegexOptions.Singleline)] private static partial Regex Handler { get; }

    [Fact]
    public void The_server_speaks_of_the_players_own_house_also_while_he_visits_a_friend()
    {
        var handlers = Directory.EnumerateFiles(Path.Combine(Folders.Top, "src", "Game"), "*.cs", SearchOption.AllDirectories)
            .SelectMany(file => Handler.Matches(File.ReadAllText(file)).Select(found => (Name: found.Groups[1].Value, Code: found.Value))).ToList();
        Assert.True(handlers.Count > 100);
        Assert.Empty(handlers.Where(handler => handler.Code.Contains("GameManager.game")).Select(handler => handler.Name));
    }
}
