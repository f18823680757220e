using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Over something damaged: how much it still bears, and the way to have it mended.</summary>
sealed class RepairSign : Element
{
    readonly ApartmentDataFacilityData facility;
    readonly Health health = new Health().Box(0, 84, 180, 56);

    public RepairSign(ApartmentDataFacilityData facility)
    {
        this.facility = facility;
        Size = new(180, 140);
        Add(health);
        Add(new Round("signs/work-build", () => UIReformFix.Ask(facility), Pal.Honey) { Name = "repair", Floats = true }.Box(52, 0, 76, 76));
        Refresh();
    }

    public void Refresh() => health.Value = (double)facility.hp / facility.config!.buildHp;
}
