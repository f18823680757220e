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
        new Picture(Basket).Fill(), (_carry = new Carry(Basket) { OnLift = () => Mark(IsRipe), OnOver = Drag, OnDrop = _ => _finished.Count > 0, OnEnd = End }),
    }.Sized(240, 208).Centred().Named("basket");

    Carry _carry = null!;

    protected override void OnActivated()
    {
        base.OnActivated();
        // The gardener may have taken in the rest.
        this.Listen(EnumEvent.OnPlantChange, () => { if (!_carry.Carries) PutAway(); });
    }

    static bool IsRipe(GardenGround ground) => ground.Plot?.IsRipe == true;

    void Drag(Vector2 at)
    {
        if (Garden?.Grounds.Where(g => g.Kind == Kind && IsRipe(g) && !_finished.Contains(g) && g.Away(at) <= Reach).MinBy(g => g.Away(at)) is not { } ground) return;
        _finished.Add(ground);
        ground.Wanted = false;
        AreaGarden.Harvest(ground);
    }

    void End()
    {
        Mark(_ => false);
        PutAway();
    }

    /// <summary>With nothing left the basket is not needed any more.</summary>
    void PutAway() { if (Garden?.Grounds.Exists(g => g.Kind == Kind && IsRipe(g) && !_finished.Contains(g)) != true) Dismiss(); }
}
