using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What is open to a player: pairs of a kind and an id, as in <see cref="Opens"/>. Some kinds come only when somebody asks for them.</summary>
public sealed partial class SwitchData(GameData owner)
{
    public readonly record struct Data(string type, string id);

    /// <summary>The kinds that come with every login.</summary>
    static readonly string[] always = [Opens.Place, Opens.Feature, Opens.Land, Opens.Shop, Opens.Offer, CfgShopGoods.Unlocks];

    readonly List<Data> _data = [];
    readonly HashSet<Data> known = [];
    readonly HashSet<string> ids = [];
    readonly HashSet<string> _recipeInit = [.. always];

    /// <summary>Opens what the table opens for everybody.</summary>
    public void UnlockInitial()
    {
        foreach (var row in ConfigManager.Instance._cfgSwitches)
            if (row.unlock == 1) UnlockSwitch(row.switchType, row.unlockId);
    }

    public bool IsTargetSwitchUnlocked(string type, string id) => known.Contains(new(type, id));
    public bool IsTargetSwitchUnlocked(string id) => ids.Contains(id);
    public bool IsTargetExploreAreaUnlocked(string areaId) => IsTargetSwitchUnlocked(Opens.Land, areaId);
    public List<Data> GetSwitchesByType(string type) => _data.FindAll(d => d.type == type);

    public void SetSwitch(string type, IEnumerable<string> list)
    {
        foreach (var id in list) UnlockSwitch(type, id);
    }

    /// <summary>The whole list of a kind: what no longer stands in it is closed again. Tells whether there was any.</summary>
    public bool ReplaceSwitch(string type, List<string> list)
    {
        var closed = _data.FindAll(d => d.type == type && !list.Contains(d.id) && ConfigManager.Instance.GetCfgSwitch(type, d.id) is not { unlock: 1 });
        foreach (var gone in closed)
        {
            _data.Remove(gone);
            known.Remove(gone);
            if (!_data.Exists(d => d.id == gone.id)) ids.Remove(gone.id);
        }
        SetSwitch(type, list);
        return closed.Count > 0;
    }

    public void UnlockSwitch(string type, string id)
    {
        if (!known.Add(new(type, id))) return;
        ids.Add(id);
        _data.Add(new(type, id));
        Apply(type, id);
    }

    /// <summary>What opens in the model together with a switch.</summary>
    void Apply(string type, string id)
    {
        switch (type)
        {
            // Some places are also something that one can do there: the photo studio.
            case Opens.Feature or Opens.Place:
                owner.Apartment.UnlockArea(ConfigManager.Instance.GetCfgAreaEnum(id));
                arrived = App.Current.Clock.Unscaled;
                break;
            case Opens.Post when Enum.TryParse<WorkType>(id, out var work): owner.UnlockWork(work); break;
            case Opens.ClothesRecipe or Opens.FurnitureRecipe or Opens.FacilityRecipe: owner.UnlockFormula(id); break;
        }
    }

    // ---- on demand --------------------------------------------------------------------------------

    /// <summary>All kinds but the first ones are asked for anew.</summary>
    public void ResetRecipe()
    {
        _recipeInit.Clear();
        _recipeInit.UnionWith(always);
    }

    /// <summary>Whether a kind is already here; if not it is fetched, and only then the callback comes.</summary>
    public bool CheckRecipe(string type, Action? done = null)
    {
        if (_recipeInit.Contains(type)) return true;
        CheckRecipe([type], done);
        return false;
    }

    /// <summary>Fetches those kinds that are not here yet. Without any the callback comes only when it is forced.</summary>
    public void CheckRecipe(IEnumerable<string> types, Action? done = null, bool forceCall = false)
    {
        string[] missing = [.. types.Where(type => !_recipeInit.Contains(type))];
        if (missing.Length > 0)
            GameManager.network.SwitchGetInfo(missing, () => _recipeInit.UnionWith(missing), done);
        else if (forceCall) done?.Invoke();
    }
}
