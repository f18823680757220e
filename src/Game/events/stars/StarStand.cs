using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Slips for the star machine, and cards that bring the garden and the boat something every day.</summary>
sealed class StarStand : Element
{
    const float Counter = 740;

    public StarStand()
    {
        Add(new Picture("events/stars-stand").Box(240, 262, 600, 510));
        Add(new Sheet(Counter) { new SeasonShelf("SA007", "shops") });
    }
}
