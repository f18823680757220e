using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>A basket that comes in from the side while something is harvested, and takes it in.</summary>
sealed class GardenBag : Picture
{
    const float Stays = 3;
    const int Most = 3;

    static float In => Engine.View.Seen.Left + 10;
    static float Out => Engine.View.Seen.Left - 170;

    /// <summary>In a window that grows it must not come into sight by itself.</summary>
    public GardenBag() : base("garden/basket") => this.Box(Out, 1180, 140, 121).Hidden();

    /// <summary>Some of what was won flies into it, or into the one that the player has in hand.</summary>
    public void Take(string thing, int count, Vector2 from)
    {
        var (basket, middle) = UIGardenHarvest.Shown?.Find("basket") is { } carried ? (carried, InView.MiddleOf(carried)) : (this, new(In + 70, 1240));
        if (basket == this) Come();
        for (int i = 0; i < Math.Min(count, Most); i++) UIManager.ShowItemEffectCustom(thing, from, middle, () => basket.PunchPosition(0, 12, 0.3f), delay: i * 0.08f);
    }

    void Come()
    {
        // The rail may reach down to where it stands.
        ToFront();
        this.KillTweens();
        if (!Active) Position.X = Out;
        Active = true;
        this.MoveToX(In, 0.3f, Ease.OutBounce).Then(() => this.MoveToX(Out, 0.2f).After(Stays).Then(() => Active = false));
    }
}
