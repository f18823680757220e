using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The figures of all who are in a place. They come and go with their people.</summary>
public sealed class People : Node
{
    readonly Spot place;
    readonly MapData? map;
    readonly Dictionary<AgentData, AgentRender> figures = [];
    readonly Earshot ears;

    public People(AreaScene scene)
    {
        Name = "people";
        place = new(scene.Area, scene.Part);
        map = ConfigManager.Instance.GetAreaMapData(scene.Area);
        Add(ears = new Earshot(scene));
    }

    /// <summary>The figure of somebody, wherever the shown place has him.</summary>
    public static AgentRender? Find(AgentData agent) => App.Current.Single<Shown>().Now is { Exists: true } people ? people.figures.GetValueOrDefault(agent) ?? people.figures.GetValueOrDefault(agent.Present) : null;
    public static IEnumerable<AgentRender> All => App.Current.Single<Shown>().Now?.figures.Values ?? Enumerable.Empty<AgentRender>();

    sealed class Shown { public People? Now; }

    protected override void OnActivated()
    {
        App.Current.Single<Shown>().Now = this;
        Look(arrives: false);
    }

    protected override void Tick() => Look(arrives: true);

    /// <param name="arrives">Who is new has just come in; otherwise he has been here all the time.</param>
    void Look(bool arrives)
    {
        if (map == null) return;
        foreach (var agent in GameManager.game._agents)
        {
            if (agent._areaCurrent != place.Area || new Spot(agent) != place || figures.ContainsKey(agent) || agent.NewLook() is not { } look) continue;
            var figure = figures[agent] = new AgentRender(agent, look, place, map) { Gone = () => figures.Remove(agent), Steps = ears.Step };
            Add(figure);
            if (figures.Keys.FirstOrDefault(was => was != agent && was.Present == agent) is { } same) figure.StandFor(figures[same]);
            else if (arrives) figure.FadeIn();
        }
    }
}
