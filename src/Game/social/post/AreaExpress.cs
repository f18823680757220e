using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The station where parcels wait that nobody took. From afar one sees whether any are there.</summary>
public sealed class AreaExpress() : AreaScene(EnumArea.Express)
{
    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnRedChange, Refresh);
    }

    public override void Refresh()
    {
        base.Refresh();
        this["lockers"]!.State = GameManager.selfGame._expressData.ExsitsPackage ? "parcel" : "empty";
    }
}
