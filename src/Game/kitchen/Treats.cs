using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

// The meal that the player has invited somebody to.
partial class ApartmentData
{
    public List<string> _lodgerServeId = [];
    public string _recipeServeId = "";

    public bool IsServeAvaliable => _recipeServeId != "";

    /// <summary>Brings the guests into the serve room and has the dish cooked for them.</summary>
    public void StartCookServe(string recipe, List<string> guests)
    {
        Seat(recipe, guests);
        // Without a dish nobody stays at the table.
        bool cooked = false;
        GameManager.network.FoodMakeEat(recipe, guests, () => cooked = true, () => { if (!cooked) FinishTreat(guests); });
        AudioManager.PlayAudioEffect(AudioNameEnum.Lingdang);
    }

    internal void Seat(string recipe, List<string> guests)
    {
        (_recipeServeId, _lodgerServeId) = (recipe, guests);
        for (int i = 0; i < guests.Count; i++)
        {
            if (LodgerGet(guests[i]) is not { } lodger) continue;
            (lodger._areaCurrent, lodger._positionCurrent) = (EnumArea.ServeRoom, (16, 17 - 2 * i));
            lodger.SetState(i == 0 ? State.Treat : State.TreatOther);
        }
        EventController.Invoke(EnumEvent.ReloadAgents);
        EventController.Invoke(EnumEvent.OnTreatEat);
    }

    public void FinishTreat(List<string> lodgers)
    {
        if (!_lodgerServeId.Intersect(lodgers).Any()) return;
        var guests = _lodgerServeId;
        (_recipeServeId, _lodgerServeId) = ("", []);
        foreach (var guest in guests)
            if (LodgerGet(guest) is { state: State.Treat or State.TreatOther } lodger) lodger.SetState(State.Normal);
        EventController.Invoke(EnumEvent.OnTreatEat);
    }
}

/// <summary>Sits at the table of the serve room until the meal is over.</summary>
[For(State.Treat, State.TreatOther)]
public sealed class StateLodgerTreat : LodgerState
{
    /// <summary>The server tells when the meal is over; this is for when it does not.</summary>
    const int AtMost = 120;
    /// <summary>He sits on the stool, not behind it.</summary>
    const float InFront = -0.5f;

    static readonly string[] praise = ["真香！", "好暖和！", "再来一口！", "就是这个味道！"];

    protected override void EnterState()
    {
        Enter(EnumArea.ServeRoom);
        var seat = AreaScene.Read(EnumArea.ServeRoom)!.seats[Math.Max(0, House._lodgerServeId.IndexOf(lodger.template))];
        GoTo(EnumArea.ServeRoom, (seat.row, seat.column));
        (lodger._flip, lodger.OffsetY, lodger.lodgerActionAnim) = (seat.face, seat.up, "jichu/chi");
        lodger.OffsetZ = InFront;
        Duration = AtMost;
        if (lodger.state == State.Treat) lodger.AddCustomBubble(praise[lodger.template[^1] % praise.Length], 7, 5);
    }

    protected internal override void FinishState() => House.FinishTreat([lodger.template]);
}
