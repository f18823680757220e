using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What people do is heard softly while they are on the screen: their steps, and now and then a snore or a splash. However many there are, one is heard at a time.</summary>
sealed class Earshot(AreaScene area) : Node
{
    /// <summary>Seconds between two steps, whoever takes them.</summary>
    const float Apart = 0.25f;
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
    AgentRender? who;
    string doing = "";
    int pause = LeastPause;
    double stepped;

    static bool IsQuiet => GameManager.Instance.smallGaming || UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message) > 0;

    protected override void OnActivated() => EverySecond(Listen);
    protected override void OnDeactivated() => Hush();

    void Hush()
    {
        sound?.Stop(0.3f);
        sound = null;
    }

    protected override void Tick()
    {
        if (sound != null && (IsQuiet || who is not { Exists: true, IsInSight: true } || who.Doing != doing)) Hush();
    }

    void Listen()
    {
        if (sound is { IsPlaying: true } || --pause > 0 || IsQuiet) return;
        pause = GameManager.random.Next(LeastPause, MostPause);
        if (People.All.Where(f => f.IsInSight && doings.ContainsKey(f.Doing)).ToList() is not { Count: > 0 } busy) return;
        who = GameManager.random.Pick(busy);
        doing = who.Doing;
        // Everybody has his own way to snore.
        var ways = doings[doing];
        sound = App.Current.Sounds.Play(ways[who._data.templateID % ways.Length], Soft);
    }

    public void Step(AgentRender walker)
    {
        double now = App.Current.Clock.Now;
        if (now - stepped < Apart || !walker.IsInSight || IsQuiet) return;
        stepped = now;
        App.Current.Sounds.Play("step-" + Ground(walker), Soft);
    }

    string Ground(AgentRender walker)
    {
        var at = walker.Position;
        var under = area.All<FacilityView>().FirstOrDefault(f => f.LiesOnFloor && MathF.Abs(at.X - f.Position.X) < f.FullSize.X / World.Unit / 2 && at.Y >= f.Position.Y && at.Y < f.Position.Y + f.FullSize.Y / World.Unit);
        return under != null ? stones.Contains(under.Id) ? "stone" : "rug" : area.IsOpen ? "stone" : "wood";
    }
}
