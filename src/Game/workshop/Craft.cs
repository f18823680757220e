using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the player can make, and from what.</summary>
static class Craft
{
    internal const int MostAtOnce = 99;
    internal const string Short = "材料还不够";

    static GameData Game => GameManager.selfGame;

    extension(CfgRecipe row)
    {
        public bool IsUnlocked => Game._switchData.IsTargetSwitchUnlocked(row.SwitchType, row.recipeId);
        /// <summary>Known, but not looked at yet.</summary>
        public bool IsNew => row.IsUnlocked && GameManager.storage.RecipeNew(row.recipeId);
        public bool IsForSale => !row.IsUnlocked && row.costCurMap.Count > 0 && row.ShowAvaliable;
        public bool IsBenchOpen => !row.NeedsBench || Game._switchData.IsTargetSwitchUnlocked(row.Bench);
        /// <summary>Whether the bag has enough, also by way of materials that are still to be made.</summary>
        public bool IsWithinReach => row.IsAvaliable(Game._bag.GetPropAmount);
        /// <summary>How many the materials last for.</summary>
        public int Most => row.itemMap.Where(m => m.Value > 0).Select(m => Game._bag.GetPropAmount(m.Key) / m.Value).Append(MostAtOnce).Min();

        /// <summary>Why none can be made now; null when nothing stands against it.</summary>
        public string? Obstacle => !row.IsBenchOpen ? "这张工作台还没有开放" : !row.IsUnlocked ? "还没有学会这张配方" : row.Most < 1 ? Short : null;
    }

    /// <summary>Short, but made from others that are there.</summary>
    public static bool CanMerge(string material, int need) => Game._bag.GetPropAmount(material) < need
        && ConfigManager.Instance.GetCfgMaterial(material)?.IsMerged == true && ConfigManager.Instance.GetCfgRecipeByReward(material) is { Obstacle: null };
}

/// <summary>Something that has been made ends the lesson; those at the benches go on with it.</summary>
public sealed class RECIPE_MAKE_RET_Handler : NetworkHandler<RECIPE_MAKE_RET_Data>
{
    protected override void Handle(RECIPE_MAKE_RET_Data d)
    {
        if (d.ret == 0 || !UIManager.InTutorial || UIManager.IsTutorial(EnumTutorial.Furniture) || UIManager.IsTutorial(EnumTutorial.Cloth)) return;
        UITutorial.Dismiss();
        GameManager.selfGame.FinishTutorial(GameManager.selfGame.tutorialStep);
    }
}

partial class NetworkManager
{
    public void RecipeBuy(string recipeId, Action done) => Request("RECIPE_BUY", new RECIPE_BUY_Data { recipeId = recipeId }, done);
    public void RecipeMake(string recipeId, int num, Action? done = null) => Request("RECIPE_MAKE", new RECIPE_MAKE_Data { recipeId = recipeId, num = num }, done);

    /// <summary>One piece for an advert, or for a ticket that spares it.</summary>
    public void RecipeAdvert(string recipeId) => AdManager.Instance.Ask(new() { adid = CfgAd.Recipe, recipeId = recipeId });
}
