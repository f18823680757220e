using Lamplight.Engine;
using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

// The meal that the player has invited somebody to.
partial class ApartmentData
{
    public List<string> _lodgerServeId = [];
    public string _recipeServeId = "";
    /// <summary>Where they eat it.</summary>
    public EnumArea _serveArea = EnumArea.ServeRoom;

    public bool IsServeAvaliable => _recipeServeId != "";

    double servedAt;
    /// <summary>Seconds in which they come to the table.</summary>
    const float OnTheWay = 6;
    /// <summary>How much of the meal is over, 0 to 1.</summary>
    public float Eaten => ConfigManager.Instance.GetCfgFoodByRecipe(_recipeServeId) is { } dish && ConfigManager.Instance.GetCfgFoodDetail(dish.foodId) is { } detail
        ? Math.Clamp((float)(App.Current.Clock.Now - servedAt) / (detail.eatTime + OnTheWay), 0, 1) : 0;

    /// <summary>Brings the guests to the table and has the dish cooked for them.</summary>
    public void StartCookServe(string recipe, List<string> guests, EnumArea area = EnumArea.ServeRoom)
    {
        Seat(recipe, guests, area);
        // Without a dish nobody stays at the table.
        bool cooked = false;
        GameManager.network.FoodMakeEat(recipe, guests, area, () =>
        {
            cooked = true;
            // Where the line broke before the server knew of the meal, they all have got up again.
            if (GameManager.selfGame.Apartment is { IsServeAvaliable: false } house) house.Seat(recipe, guests, area);
        }, () => { if (!cooked) FinishTreat(guests); });
        AudioManager.PlayAudioEffect(AudioNameEnum.Lingdang);
    }

    internal void Seat(string recipe, List<string> guests, EnumArea area = EnumArea.ServeRoom)
    {
        (_recipeServeId, _lodgerServeId, _serveArea, servedAt) = (recipe, guests, area, App.Current.Clock.Now);
        for (int i = 0; i < guests.Count; i++)
        {
            if (LodgerGet(guests[i]) is not { } lodger) continue;
            (lodger._areaCurrent, lodger._positionCurrent) = (area, (16, 17 - 2 * i));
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

/// <summary>Sits at the table until the meal is over.</summary>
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
        Enter(House._serveArea);
        var seat = AreaScene.Read(House._serveArea)!.seats[Math.Max(0, House._lodgerServeId.IndexOf(lodger.template))];
        GoTo(House._serveArea, (seat.row, seat.column));
        TakeChair((seat.row, seat.column));
        (lodger._flip, lodger.OffsetY, lodger.lodgerActionAnim) = (seat.face, seat.up, "jichu/chi");
        lodger.OffsetZ = InFront;
        Duration = AtMost;
        if (lodger.state == State.Treat) lodger.AddCustomBubble(praise[lodger.template[^1] % praise.Length], House._serveArea == EnumArea.ServeRoom ? 7 : 16, 5);
    }

    /// <summary>Whoever only rests there gets up for an invited guest.</summary>
    void TakeChair(Square seat)
    {
        if (House.ActionPoints.FirstOrDefault(p => p.data.area == House._serveArea && p.data._offsetY > 0 && Math.Abs(p.row - seat.Row) + Math.Abs(p.column - seat.Column) < Near) is not { } chair) return;
        var rests = game._agents.OfType<AgentLodgerData>().FirstOrDefault(other => other != lodger && other._actionPoint == chair);
        rests?._actionPoint = null;
        Take(chair);
        rests?.SetState(State.Normal);
    }
    const int Near = 3;

    protected internal override void FinishState() => House.FinishTreat([lodger.template]);
}
