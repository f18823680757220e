using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>At the table in the middle of the restaurant: one holds the menu upside down, the other laughs, and their candle burns down while they eat.</summary>
sealed class EveningForTwo : Node
{
    /// <summary>Seconds after both have sat down: she laughs, he understands, the food comes.</summary>
    const float Laughs = 2.5f, Understands = 5, Served = 7.5f;
    const float Speaks = 2.4f, Stub = 0.3f;
    const string Sits = "jichu/zuozi";

    readonly Sprite menu = new("areas/menu") { Pivot = new(0.5f, 0.5f), Depth = -2, Active = false }, stick = new("areas/candle-stick");
    readonly Lamp flame = new Lamp("lights/candle") { Scale = new(0.4f) };
    readonly Particles hearts = new(new Spray("particles/heart") { Rate = 0.6f, Box = new(16, 4), Speed = (26, 44), Life = (1.6f, 2.4f), Direction = (-100, -80), Size = (0.5f, 0.8f), Sway = 8, FadeOut = 0.4f }) { Depth = -2, Layer = RenderLayer.NightVisible };
    float since;
    (AgentRender Reads, AgentRender Looks)? pair;

    /// <summary>The dish waits until they have chosen.</summary>
    public bool IsChoosing => pair != null && since < Served;

    public EveningForTwo()
    {
        Add(menu);
        Add(stick);
        Add(flame);
        Add(hearts);
    }

    static ApartmentData House => GameManager.game.Apartment;

    static (AgentRender, AgentRender)? Pair => House is { IsServeAvaliable: true, _serveArea: EnumArea.DatingHouse, _lodgerServeId: [var one, var other] }
        && Seated(one) is { } reads && Seated(other) is { } looks ? (reads, looks) : null;

    static AgentRender? Seated(string guest) => House.LodgerGet(guest) is { Arriving: true } lodger && People.Find(lodger) is { Sits: true } figure ? figure : null;

    /// <param name="evening">How brightly the candles of the other tables burn.</param>
    public void Burn(float evening)
    {
        stick.Scale.Y = pair == null ? 1 : 1 - (1 - Stub) * House.Eaten;
        flame.Position = hearts.Position = new(0, stick.FullSize.Y * stick.Scale.Y / World.Unit);
        flame.Shine(pair == null ? evening : 1);
        hearts.Active = pair != null && !IsChoosing;
    }

    protected override void Tick()
    {
        var now = Pair;
        if (now != pair)
        {
            Rise();
            pair = now;
            // Who looks in later finds them eating.
            since = House.Eaten < 0.5f ? 0 : Served;
            if (IsChoosing) Open();
        }
        if (!IsChoosing || pair is not var (reads, looks)) return;
        float before = since;
        since += App.Current.Clock.Delta;
        menu.Position = reads.Position + reads.PointOf("qipao") + new Vector2(reads.LooksRight ? 0.45f : -0.45f, -1.6f) - Position;
        if (before < Laughs && since >= Laughs)
        {
            looks.Gesture = "jichu/kaixin";
            UIAgentBubblePool.ShowBubble(looks._data, "哈哈哈，菜单拿反啦！", Speaks);
        }
        if (before < Understands && since >= Understands)
        {
            looks.Gesture = Sits;
            menu.TurnTo(0, 0.5f);
            UIAgentBubblePool.ShowBubble(reads._data, "难怪，我还以为是外国菜……", Speaks);
        }
        if (since >= Served) Rise();
    }

    protected override void OnDeactivated()
    {
        Rise();
        pair = null;
    }

    void Open()
    {
        pair!.Value.Reads.Gesture = pair.Value.Looks.Gesture = Sits;
        menu.Turn = 180;
        menu.Active = true;
    }

    /// <summary>The menu is put away.</summary>
    void Rise()
    {
        menu.Active = false;
        if (pair is not var (reads, looks)) return;
        reads.Gesture = looks.Gesture = "";
    }
}
