using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the player owns apart from money, by item id. The server alone changes it.</summary>
public sealed class BagData
{
    OrderedDictionary<string, PropData> _props = [];

    public int GetPropAmount(string id) => _props.TryGetValue(id, out var prop) ? prop.itemNum : 0;
    public int GetPropAmount(PropType type) => GetTypeProps(type).Sum(p => p.itemNum);
    public PropData? GetPropByTemplate(string id) => _props.GetValueOrDefault(id);
    public List<PropData> GetTypeProps(PropType type) => [.. _props.Values.Where(p => ConfigManager.Instance.GetCfgType(p.itemType) == type)];

    public bool CheckBag(string id, int num) => GetPropAmount(id) >= num;
    public bool CheckBag(IEnumerable<KeyValuePair<string, int>> props) => props.All(p => CheckBag(p.Key, p.Value));

    /// <summary>How many pieces stand in lodgers' rooms; the bag does not count them.</summary>
    public int GetUsedNum(string id) => GameManager.selfGame.Apartment._rooms.Sum(room => room.furnitures.Values.Count(f => f.id == id));

    public void SetAllBagItems(IEnumerable<KeyValuePair<string, int>> items) =>
        _props = new(items.OrderBy(i => i.Key, StringComparer.Ordinal).Select(i => KeyValuePair.Create(i.Key, new PropData(i.Key, i.Value))));

    /// <param name="num">0 removes the item, -1 only says that something about it is new.</param>
    public void UpdateBagItemNumByTemplate(string id, int num)
    {
        if (num == 0) _props.Remove(id);
        else if (num > 0) _props[id] = new(id, num);
        EventController.Invoke(EnumEvent.OnPropChange);
        EventController.Invoke(EnumEvent.OnPropSpecificChange, id);
    }
}

partial class GameData { public BagData _bag { get; private set; } = new(); }
