using System.Diagnostics;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Bench;

/// <summary>What goes on in the house without being drawn.</summary>
static class House
{
    const int Agents = 200, Steps = 2000, Ways = 2000, Events = 2000;

    public static void Measure()
    {
        var game = GameManager.game;
        var rows = ConfigManager.Instance._cfgLodgers;
        while (game._agents.Count < Agents) new AgentLodgerData(game, rows[game._agents.Count % rows.Count]).SetState(AgentData.State.Normal);
        Row.Milliseconds($"step of the house with {Agents} agents", Each(Steps, _ => game.ContinueState()), "1 ms");

        var lodger = game.Apartment.GetAllLiveInLodgers().First();
        EnumArea[] areas = [EnumArea.Hall, EnumArea.Garden, EnumArea.Roof, EnumArea.Workshop];
        Row.Milliseconds("way through the house", Each(Ways, i => GameManager.map.GetPath(lodger, areas[i % areas.Length], GameManager.map.GetMap(areas[i % areas.Length])!.GetPassablePosition(Random.Shared)!.Value)));
        Row.Milliseconds($"{Events} messages of the server at once", Each(1, _ =>
        {
            for (int i = 0; i < Events; i++) GameManager.network.CustomMessageHandle($$$$"""{"event":"CURRENCY_MULTI","data":{"multi":{"M1":"{{{{i}}}}"}}}""");
        }));
    }

    /// <summary>Milliseconds for one of so many.</summary>
    static double Each(int times, Action<int> what)
    {
        what(0);
        var clock = Stopwatch.StartNew();
        for (int i = 0; i < times; i++) what(i);
        return clock.Elapsed.TotalMilliseconds / times;
    }
}
