using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Remembers how the place looks, and lets what has become new since then drop in: dust flies, and a light goes on.
/// <code>
/// var before = new NewThings();
/// …
/// before.DropIn();
/// </code>
/// </summary>
public sealed class NewThings
{
    const float Height = 0.9f, Fall = 0.45f, Next = 0.06f, Shines = 1.6f;
    /// <summary>Seconds until the curtain has left a place that was built anew.</summary>
    const float Curtained = 0.7f;
    /// <summary>Pixels: smaller things make no dust.</summary>
    const float Heavy = 90;

    readonly Dictionary<Sprite, string> looks = [];
    readonly HashSet<(string, Vector2)> spots = [];
    readonly (bool, int) place = Place;
    readonly AreaScene? area = GameRenderManager.Instance.CurrentArea;

    public NewThings()
    {
        foreach (var thing in Things)
        {
            looks[thing] = Drawing(thing);
            spots.Add(Spot(thing));
        }
    }

    /// <summary>A room stays the same when it becomes a loft.</summary>
    static (bool, int) Place => GameRenderManager.Instance.CurrentArea is not { } area ? default : area is AreaRoom ? (true, area.Part) : (false, (int)area.Area * 100 + area.Part);

    static IEnumerable<Sprite> Things => GameRenderManager.Instance.CurrentArea?.All<Sprite>().Where(s => s is not Light && s.Picture != "" && s.Above<People>() == null && s.Depth < World.Backdrop && s.Parent!.Depth < World.Backdrop) ?? [];

    /// <summary>The hour and the season colour it.</summary>
    static string Drawing(Sprite thing) => thing.Picture.Split('~')[0];
    static (string, Vector2) Spot(Sprite thing) => (Drawing(thing), Vector2.Round(thing.WorldPosition * 10));

    public void DropIn()
    {
        if (Motion.Less || place != Place) return;
        var added = Things.Where(thing => looks.GetValueOrDefault(thing) != Drawing(thing) && !spots.Contains(Spot(thing))).ToHashSet();
        float first = area == GameRenderManager.Instance.CurrentArea ? 0 : Curtained;
        // Its parts come along with it.
        foreach (var (i, thing) in added.Where(thing => !IsPart(thing, added)).OrderBy(thing => thing.WorldPosition.X).Index()) Land(thing, first + i * Next);
    }

    static bool IsPart(Sprite thing, HashSet<Sprite> things)
    {
        for (var on = thing.Parent; on != null; on = on.Parent)
            if (on is Sprite larger && things.Contains(larger)) return true;
        return false;
    }

    static void Land(Sprite thing, float later)
    {
        // What is written on it falls with it.
        var whole = thing.Parent as Fixture ?? (Node)thing;
        whole.FinishTweens(Tweened.Position);
        float at = whole.Position.Y;
        whole.Position.Y = at + Height;
        whole.MoveToY(at, Fall, Ease.OutBounce).After(later);
        var size = thing.FullSize * thing.Scale;
        if (size.X < Heavy) return;
        var area = GameRenderManager.Instance.CurrentArea!;
        var foot = thing.WorldPosition - area.WorldPosition - new Vector2(0, Height);
        area.Call(() => area.Add(new Particles(new Spray("particles/steam")
        {
            Duration = 0.15f,
            Rate = 80,
            Box = new(size.X, 10),
            Speed = (60, 160),
            Direction = (-170, -10),
            Life = (0.4f, 0.9f),
            Size = (0.5f, 1.2f),
            Colours = [Pal.Sand.Light],
        })
        { Depth = thing.Depth - 1 }.At(foot.X, foot.Y)), later + Fall * 0.4f);
        var lamp = new Lamp("areas/glow") { Depth = -30 }.At(foot.X, foot.Y + size.Y / 2 / World.Unit);
        area.Add(lamp);
        Tween.Number(lamp, 1, 0, Shines, lamp.Shine, Ease.InCubic).After(later + Fall).Then(lamp.Destroy);
    }
}
