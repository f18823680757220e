using Lamplight.Engine;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>All that somebody owns, when he moves in or out: it rolls behind him, and stands beside him while he waits.</summary>
sealed class Belongings(AgentRender figure) : Node
{
    const float Behind = 0.95f, Beside = 1.35f, Size = 0.8f;

    Figure? cart;
    Sprite? boxes;

    protected override void LateTick()
    {
        bool moves = figure._data is { state: State.NewCome or State.CheckOut or State.Leave } or AgentLodgerData { state: State.Food, Duty: State.CheckOut }, waits = moves && figure._data.Arriving;
        cart?.Active = moves && !waits;
        boxes?.Active = waits;
        if (!moves) return;
        float back = figure.LooksRight ? -1 : 1;
        if (waits)
        {
            if (boxes == null) Add(boxes = new Sprite("hall/luggage") { Scale = new(Size), Shadow = -1 });
            (boxes.Position, boxes.Depth) = (new(back * Beside, 0.1f), 0.2f);
            return;
        }
        if (cart == null)
        {
            Add(cart = new Figure("luggage"));
            cart.Player?.Play(0, "xingzou");
        }
        (cart.Position, cart.Flip) = (new(back * Behind, 0), figure.LooksRight);
    }
}
