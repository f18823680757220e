using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>What people do is heard softly while they are on the screen: now and then the steps of one of them, a snore, a splash. However many there are, one is heard at a time.</summary>
sealed class Earshot(AreaScene area) : Node
{
    /// <summary>Seconds for which somebody's steps are followed, before it is still for a while.</summary>
    const float Follows = 3;
    const float Soft = 0.7f;
    const int LeastPause = 4, MostPause = 10;
    static readonly string[] stones = ["AF1004", "AF1005"];

    /// <summary>By the animation that shows it.</summary>
    static readonly Dictionary<string, string[]> doings = new()
    {
        ["jichu/shuijiao"] = ["voice-snore-1", "voice-snore-2"],
        ["jichu/zuofan"] = ["voice-eggs"],
        ["zhengchang/shuijiao"] = ["purr"],
        ["wan/xizao"] = ["voice-bathtub"],
    };

    SoundSource? sound;
    AgentRender? busy;
    string doing = "";
    int pause = LeastPause;
    AgentRender? walker;
    double followed, still;

    protected override void OnActivated() => EverySecond(Listen);
    protected override void OnDeactivated() => Hush();

    void Hush()
    {
        sound?.Stop(0.3f);
        sound = null;
    }

    protected override void Tick()
    {
        if (sound != null && (UIManager.IsBusy || busy is not { Exists: true, IsInSight: true } || busy.Doing != doing)) Hush();
    }

    void Listen()
    {
        if (sound is { IsPlaying: true } || --pause > 0 || UIManager.IsBusy) return;
        // With dice of its own: what happens in the house does not depend on what is heard.
        pause = Random.Shared.Next(LeastPause, MostPause);
        if (People.All.Where(f => f.IsInSight && doings.ContainsKey(f.Doing)).ToList() is not { Count: > 0 } all) return;
        busy = all[Random.Shared.Next(all.Count)];
        doing = busy.Doing;
        // Everybody has his own way to snore.
        var ways = doings[doing];
        sound = App.Current.Sounds.Play(ways[busy._data.templateID % ways.Length], Soft);
    }

    public void Step(AgentRender who)
    {
        double now = App.Current.Clock.Now;
        if (!who.IsInSight || UIManager.IsBusy) return;
        if (who != walker || now > followed)
        {
            if (now < still) return;
            (walker, followed) = (who, now + Follows);
            still = followed + Random.Shared.Next(LeastPause, MostPause);
        }
        App.Current.Sounds.Play("step-" + Ground(who), Soft);
    }

    string Ground(AgentRender who)
    {
        var at = who.Position;
        var under = area.All<FacilityView>().FirstOrDefault(f => f.LiesOnFloor && MathF.Abs(at.X - f.Position.X) < f.FullSize.X / World.Unit / 2
            && at.Y >= f.Position.Y && at.Y < f.Position.Y + f.FullSize.Y / World.Unit);
        return under != null ? stones.Contains(under.Id) ? "stone" : "rug" : area.IsOpen ? "stone" : "wood";
    }
}
