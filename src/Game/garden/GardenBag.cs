using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A basket that comes in from the side while something is harvested, and takes it in.</summary>
sealed class GardenBag : Picture
{
    const float In = 10, Out = -170, Stays = 3;
    const int Most = 3;

    static readonly Vector2 middle = new(In + 70, 1240);

    public GardenBag() : base("garden/basket") => this.Box(Out, 1180, 140, 121);

    /// <summary>Some of what was won flies into it.</summary>
    public void Take(string thing, int count, Vector2 from)
    {
        this.KillTweens();
        this.MoveToX(In, 0.3f).Then(() => this.MoveToX(Out, 0.2f).After(Stays));
        for (int i = 0; i < Math.Min(count, Most); i++) UIManager.ShowItemEffectCustom(thing, from, middle, () => this.PunchPosition(0, 12, 0.3f), delay: i * 0.08f);
    }
}
