using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What a lodger has left where he was. It lies there until the place is used again, or he moves out.</summary>
/// <param name="Whose">His name. Of coins nobody knows whose they are.</param>
/// <param name="Seat">What he used, or the point of the table where he was.</param>
/// <param name="High">Over the floor, for what lies where he sat.</param>
public sealed record LeftThing(string Whose, Spot Place, Vector2 At, object Seat, string Picture, float High = 0)
{
    public const string Coins = "hall/bananas-small", Candle = "left/candle";

    internal bool IsOver(ApartmentData house) => Seat switch
    {
        ActionPointData point => house.ActionPoints.Any(p => p.data == point && p.IsUsing),
        ApartmentDataFacilityData piece => house.SameThing(piece, 0) is not { _isUsing: false },
        _ => false,
    };
}

partial class ApartmentData
{
    /// <summary>So many things lie in a place at most, and one of so many visits leaves any.</summary>
    const int MostLeft = 3, Forgetful = 3;
    /// <summary>From the feet of somebody who sits to the seat.</summary>
    const float Lap = 0.45f;

    public readonly List<LeftThing> _left = [];
    /// <summary>So often the server still lets bananas be found today, and how many the last ones were.</summary>
    public int _coinsToFind, _coinsFound;

    public void LeaveThing(AgentLodgerData lodger)
    {
        object? seat = lodger._actionFacility;
        seat ??= lodger._actionPoint?.data;
        // Before the first lessons are over nothing else asks for a touch.
        if (!lodger.Arriving || seat == null || !GameManager.game.IsTutorialDone(EnumTutorial.Rest) || GameManager.random.Next(Forgetful) > 0) return;
        var place = new Spot(lodger);
        _left.RemoveAll(thing => thing.Seat == seat || thing.IsOver(this));
        if (_left.Count(thing => thing.Place == place) >= MostLeft || ConfigManager.Instance.GetAreaMapData(place.Area) is not { } map) return;
        var at = GameMap.GetMapPosition(map, lodger._positionCurrent) + new Vector2(lodger.OffsetX, 0);
        bool sits = lodger.lodgerActionAnim is "jichu/zuozi" or "jichu/zuoxia";
        string picture = _coinsToFind > _left.Count(thing => thing.Picture == LeftThing.Coins) && GameManager.random.Next(Forgetful) == 0 ? LeftThing.Coins : GameManager.random.Pick(ThingsFor(lodger.lodgerActionAnim));
        _left.Add(new(lodger.Name, place, at, seat, picture, sits && lodger.OffsetY > 0 ? lodger.OffsetY + Lap : 0));
    }

    static string[] ThingsFor(string action) => action[(action.IndexOf('/') + 1)..] switch
    {
        "kanshu" => ["left/book", "left/paper", LeftThing.Candle],
        "zuozi" or "zuoxia" => ["left/cup", "left/scarf", "left/knitting"],
        "chi" or "chizhan" => ["left/plate"],
        _ => ["left/umbrella"],
    };
}

/// <summary>Shows in a place what lodgers have left there.</summary>
public sealed class LeftBehind(AreaScene scene) : Node
{
    readonly Spot place = new(scene.Area, scene.Part);
    readonly Dictionary<LeftThing, LeftView> lying = [];

    const float Looks = 0.25f;

    protected override void Tick()
    {
        if (!App.Current.Clock.Each(Looks)) return;
        var house = GameManager.game.Apartment;
        var left = house._left;
        left.RemoveAll(thing => thing.Place == place && thing.IsOver(house));
        foreach (var (thing, view) in lying)
            if (!left.Contains(thing))
            {
                lying.Remove(thing);
                if (view.Exists) view.Leave();
            }
        foreach (var thing in left)
            if (thing.Place == place && !lying.ContainsKey(thing)) Add(lying[thing] = new LeftView(thing));
    }
}

/// <summary>A cup, a book or some coins on a seat or on the floor. By night a candle burns.</summary>
public sealed class LeftView : Node
{
    readonly LeftThing thing;
    readonly Sprite picture;
    readonly Lamp light = new Lamp("areas/glow") { Scale = new(0.5f) }.At(0, 0.8f);

    public LeftView(LeftThing thing)
    {
        this.thing = thing;
        bool onSeat = thing.High > 0;
        Position = thing.At + new Vector2(0, onSeat ? thing.High : -0.25f);
        // Before the chair, and before whoever stands behind it.
        Depth = thing.At.Y - 0.55f;
        Add(picture = new Sprite(thing.Picture) { Shadow = onSeat ? 0 : 24, Scale = new(onSeat || thing.Picture == LeftThing.Coins ? 0.6f : 0.8f) });
        Add(light);
        Add(new TapArea { Size = new(0.9f, 0.8f), Centre = new(0, 0.35f), Tapped = Touch });
        Scale = default;
        this.ScaleTo(1, 0.25f, Ease.OutBack);
    }

    protected override void OnActivated()
    {
        this.Listen(EnumEvent.OnDayNightChange, Refresh);
        Refresh();
    }

    void Refresh()
    {
        bool burns = thing.Picture == LeftThing.Candle && GameManager.game._time.IsNight;
        picture.Picture = burns ? LeftThing.Candle + "-night" : thing.Picture;
        light.Shine(burns ? 1 : 0);
    }

    void Touch()
    {
        if (!GameManager.SelfSave) { UIManager.ShowHint("别人家的东西不好随便动哦", 3); return; }
        if (thing.Picture != LeftThing.Coins) { Tooltip.Follow(this, $"{thing.Whose}忘在这儿的，等会儿就回来拿"); return; }
        var house = GameManager.game.Apartment;
        if (!house._left.Remove(thing)) return;
        Leave();
        var from = WorldPosition;
        AudioManager.PlayCustomAudioEffect("Audio/Ogg0328/banana");
        GameManager.network.PickLeftCoins(() => UIManager.ShowCollected(Rules.Coins.Bananas, from, GameManager.selfGame.Apartment._coinsFound));
    }

    public void Leave() => this.ScaleTo(0, 0.2f, Ease.InBack).Then(Destroy);
}

public sealed class LODGER_COINS_Handler : NetworkHandler<LODGER_COINS_Data>
{
    protected override void Handle(LODGER_COINS_Data d)
    {
        var house = GameManager.selfGame.Apartment;
        (house._coinsToFind, house._coinsFound) = (d.left, d.found);
    }
}

partial class NetworkManager
{
    public void PickLeftCoins(Action done) => Request("LODGER_COINS_PICK", done: done);
}
