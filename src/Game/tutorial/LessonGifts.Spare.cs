using Lamplight.Rules;

namespace Lamplight.Game;

// No lesson has these deeds now. A table may name them any day, so they go on working.
partial class LessonGifts
{
    public static void DoStoryRead(string story) => ShowLodgerStory(story);
    public static void OnLodgerRoomWishClick() => Network.RoomDropPickWish(0, "W0001", () => ShowRewardItem("W0001"));
    public static void WardrobeSend() => Network.RoomAddClothes("LA101441", 0);

    /// <summary>From the game to its prizes.</summary>
    public static void GoToSmallGameStore()
    {
        GameManager.EndSmallGame();
        UIPlayGround.Show();
    }

    public static void OnSmallGameStoreConfirm()
    {
        UIStoreConfirm.Dismiss();
        ShowRewardItem("LG1016");
    }

    /// <summary>What the level of the house has brought.</summary>
    public static void ApartmentLevelRewardGet()
    {
        if (ConfigManager.Instance.GetCfgApartmentLevel(Game.AptLv) is { } level) UIManager.ShowReward(ConfigManager.Instance.GetReward(level.reward).items);
        LessonScene.ExitToHall();
    }

    public static void HintFacility() => UIManager.ShowHint("工坊设施制作台已开放");
    public static void DoShopBuy(string goods) => Network.ShopBuyGoodS(goods, 1);
}
