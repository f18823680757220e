using Lamplight.Rules;

namespace Lamplight.Game;

public static class RecipeSwitches
{
    extension(CfgRecipe row)
    {
        /// <summary>Whether the player may know that there is such a recipe.</summary>
        public bool ShowAvaliable => IsOpen(row.showUnlock);
    }

    extension(CfgFood row)
    {
        /// <summary>Whether the player may know that there is such a dish.</summary>
        public bool ShowAvaliable => IsOpen(row.showUnlock);
    }

    static bool IsOpen(string showUnlock) =>
        showUnlock.Split(',') is not [var kind, var id, ..] || GameManager.selfGame._switchData.IsTargetSwitchUnlocked(kind, id);
}
