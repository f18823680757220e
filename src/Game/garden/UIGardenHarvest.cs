using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The basket. Drawn across the beds it takes in all that is ripe.</summary>
public sealed class UIGardenHarvest : GardenStrip<UIGardenHarvest>
{
    const string Basket = "garden/basket";

    protected override string Title => "收获";
    protected override string Advice => "提着篮子从熟了的菜上走过去";
    protected override float Reach => 80;
    protected override Element Things => new Element
    {
        new Picture(Basket).Fill(), new Carry(Basket) { OnLift = () => Mark(IsRipe), OnOver = Drag, OnDrop = _ => _finished.Count > 0, OnEnd = End },
    }.Sized(240, 208).Centred().Named("basket");

    static bool IsRipe(GardenGround ground) => ground.Plot?.IsRipe == true;

    void Drag(Vector2 at)
    {
        if (Garden?.Grounds.Where(g => g.Kind == Kind && IsRipe(g) && !_finished.Contains(g) && g.Away(at) <= Reach).MinBy(g => g.Away(at)) is not { } ground) return;
        _finished.Add(ground);
        ground.Wanted = false;
        AreaGarden.Harvest(ground);
    }

    /// <summary>With nothing left the basket is put away.</summary>
    void End()
    {
        Mark(_ => false);
        if (Garden?.Grounds.Exists(g => g.Kind == Kind && IsRipe(g) && !_finished.Contains(g)) != true) Dismiss();
    }
}
