using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the player owns, by item id.</summary>
public sealed class BagData
{
    OrderedDictionary<string, int> items = [];

    public void SetAll(OrderedDictionary<string, int> all)
    {
        items = all;
        EventController.Invoke(EnumEvent.OnPropChange);
    }

    public int GetNum(string id) => items.GetValueOrDefault(id);
}

partial class GameData { public readonly BagData _bag = new(); }

public sealed class ITEM_ALL_Handler : NetworkHandler<SEND_ALL_ITEMS_Data>
{
    protected override void Handle(SEND_ALL_ITEMS_Data d) => GameManager.selfGame._bag.SetAll(d.items);
}
