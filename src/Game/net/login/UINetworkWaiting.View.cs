using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UINetworkWaiting
{
    readonly Veil _black = new();
    readonly Busy _image = new Busy().Pin(Place.Centre, 0, -60);

    protected override Element View() => new Element { _black, _image }.Fill();
}
