using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A pin on a map with the car that is there; its rim tells whether it is still on its way out.</summary>
sealed class CarPin : Element
{
    readonly Picture pin = new Picture().Fill(), car = new Picture().Box(20, 25, 72, 58);

    public CarPin()
    {
        (Touchable, Active) = (false, false);
        this.Sized(112, 132);
        Add(pin);
        Add(car);
    }

    public void Show(CarrierInfo? trip)
    {
        Active = trip != null;
        if (trip == null) return;
        pin.Source = trip.status == ADV_OUT_Data.Out ? "explore/pin-car" : "explore/pin-car-home";
        car.Source = ConfigManager.Instance.GetCfgCarrier(trip.carId)!.res;
    }
}
