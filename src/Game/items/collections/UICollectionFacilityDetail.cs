using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The pieces of a style of the house. Locked are those whose recipe the player has not learnt.</summary>
public sealed class UICollectionFacilityDetail : Panel<UICollectionFacilityDetail, string>
{
    readonly UICollectionFacilityItem _item = new();
    GridView<CollectedCell> _list = null!;
    List<CfgFacilityBase> _facilities = [];

    protected override Element View() => new Window("风格", height: CollectedCell.High)
    {
        _item,
        new Note("带锁的还没学会，工坊里能学"),
        (_list = new GridView<CollectedCell>(CollectedCell.Across) { OnFill = (cell, i) => cell.Tell(_facilities[i].Id, IsKnown(_facilities[i].Id)) }),
        new Foot("handbook"),
    };

    protected override void Begin() => GameManager.game._switchData.CheckRecipe(Opens.FacilityRecipe, _list.Refresh);

    public override void Refresh()
    {
        _facilities = ConfigManager.Instance.GetThemeFacilities(What);
        _item.Show(ConfigManager.Instance.GetCfgTheme(What)!);
        _list.Reload(_facilities.Count);
    }

    static bool IsKnown(string id) => ConfigManager.Instance.GetCfgRecipeByReward(id) is not { } recipe || GameManager.game._switchData.IsTargetSwitchUnlocked(Opens.FacilityRecipe, recipe.recipeId);
}
