using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Rules of the tables, asked for the player and his own house.</summary>
public static class PlayerRules
{
    static GameData Game => GameManager.selfGame;
    static ApartmentData House => Game.Apartment;
    static SwitchData Switches => Game._switchData;

    extension(CfgShopGoods row)
    {
        public bool RequireAvaliable => row.IsOpen(House.GetAllLiveInLodgers().Count(), Switches.IsTargetSwitchUnlocked, Game.IsTutorialDone);
        /// <summary>What the player gets.</summary>
        public RewardContent Rewards => row.GetRewards(GameManager.selfGame.AptLv);
    }

    extension(CfgTriggerGoods row) { public bool Avaliable => Switches.IsTargetSwitchUnlocked(row.goods); }

    /// <summary>Whether the player may know that there is such a recipe or dish.</summary>
    extension(CfgRecipe row) { public bool ShowAvaliable => IsShown(row.showUnlock); }
    extension(CfgFood row) { public bool ShowAvaliable => IsShown(row.showUnlock); }

    static bool IsShown(string showUnlock) => showUnlock.Split(',') is not [var kind, var id, ..] || Switches.IsTargetSwitchUnlocked(kind, id);

    extension(CfgLodger row)
    {
        public bool IsInvitable => row.CanInvite(Switches.IsTargetSwitchUnlocked, [.. House.AllFacilities.Select(f => f.id)]);
    }

    extension(CfgSocialActivity row)
    {
        public bool Avaliable => row.isOpen == 1 && Runs(row);
        /// <summary>Whether it shows itself after the login.</summary>
        public bool AvaliableLogin => row.isLogin == 1 && Runs(row);
    }

    // The wheel has no cycle: what stands there is its machine.
    static bool Runs(CfgSocialActivity row) => row.type != 5 && row.unlock.TrueForAll(id => Switches.IsTargetSwitchUnlocked(id))
        && (ConfigManager.Instance.GetCfgCycle(row.cycleId) == null || Game._operate.IsActivityAvaliable(row.id));

    extension(ConfigManager tables)
    {
        /// <summary>The level that a shop has reached.</summary>
        public CfgShop? GetCfgShowGroupCurrent(string group) => tables.GetCfgShowGroupCurrent(group, Switches.IsTargetSwitchUnlocked);
        public bool IsLodgerClothSuitAvaliable(string suit) => tables.IsLodgerClothSuitAvaliable(suit, Game._bag.GetPropAmount);
        public List<CfgStrategyWords>? GetRandomStrategyWords() =>
            tables.GetRandomStrategyWords(Switches.IsTargetSwitchUnlocked, Game.IsTutorialDone, GameManager.random,
                // Nobody is told to open what he cannot have yet.
                words => words.locked == "" || Unlocks.GoodsOf(words.locked.Split(',')[1]) is not { } goods || Unlocks.IsWithinReach(goods));
    }

    extension(StaticData)
    {
        /// <summary>Where somebody without a plan goes, in the house on the screen.</summary>
        /// <param name="includeLiving">The floors with the rooms too.</param>
        public static EnumArea GetRandomArea(bool includeLiving) => StaticData.GetRandomArea(includeLiving,
            area => GameManager.game.Apartment.IsAreaUnlocked(area) && (area != EnumArea.Garden || Game.IsTutorialDone(EnumTutorial.Plant)), GameManager.random);

        /// <summary>What the next room takes, and whether the player has it; null when no room is left to build.</summary>
        public static CfgRoom? GetRoomUnlockCost(out bool avaliable)
        {
            var row = ConfigManager.Instance.GetCfgRoom(House._rooms.Count + 1, 1);
            avaliable = row != null && Game.MoneyCheck(row.needCurrency) && row.needItemMap.All(i => Game._bag.GetPropAmount(i.Key) >= i.Value);
            return row;
        }
    }
}
