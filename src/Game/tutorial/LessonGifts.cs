using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Stories, purchases and presents that belong to a lesson.</summary>
public static partial class LessonGifts
{
    static GameData Game => GameManager.game;
    static NetworkManager Network => GameManager.network;

    /// <summary>Another one is only built when it is missing.</summary>
    public static void ForceUnlockRoom(int index) { if (GameManager.selfGame.Apartment.GetRoomData(index) == null) Network.RoomBuild(index); }

    /// <summary>Buys what the window shows. Who has bought it in an earlier try, or has such provisions already, needs no more; and whose first car is on its way needs none at all.</summary>
    public static void OnStoreConfirmConfirm()
    {
        if (UIStoreConfirm.Shown is not UIStoreConfirm confirm) return;
        bool travels = UIManager.IsTutorial(EnumTutorial.Explore);
        if ((travels || confirm.IsSoldOut) && confirm.Goods.Rewards.items is [{ itemType: var item }, ..] && Game._bag.GetPropAmount(item) > 0)
        {
            confirm.Hide();
            UIManager.ShowHint($"{ConfigManager.Instance.GetCfgProp(item)?.Name}已经有了，不用再买", 3);
        }
        else if (travels && LessonChecks.CheckExploreOut())
        {
            foreach (var panel in new[] { UIType.Tutorial, UIType.ExploreStore, UIType.StoreConfirm }) UIManager.Hide(panel);
            GameManager.selfGame.FinishTutorial(EnumTutorial.Explore);
        }
        else confirm.OnBuyClick();
    }

    /// <param name="what">An item, or item and number: "SD3005_3".</param>
    public static void ShowRewardItem(string what)
    {
        var words = what.Split('_');
        UIManager.ShowReward([new(words[0], words.Length > 1 && int.TryParse(words[1], out int count) ? count : 1)]);
    }

    /// <summary>A story is read; one that has not happened yet happens now.</summary>
    public static void ShowLodgerStory(string story)
    {
        if (Game.Apartment.GetStoryData(story) == null) Network.StoryRead(story); else UIConversation.Show((story, null));
    }

    /// <summary>He has something on his mind.</summary>
    public static void LodgerMissionOption(string lodger)
    {
        Game._lodgerMissionOption = null;
        Network.MissionGetOptions(lodger, () => UIMissionOption.Show(lodger));
    }

    public static void DoUnlockTuto(int lesson) => EventController.Invoke(EnumEvent.OnTutorialAreaUnlock, lesson);
    /// <summary>If it has not been thought out yet, and it is a present or the player can pay for it.</summary>
    public static void DevelopSmallGame(string game)
    {
        if (ConfigManager.Instance.GetCfgSmallGame(game) is { } row && Game._sgOfflineList != null && Game.GetSmallGame(game) == null && (Game.IsFirstGame || Game.MoneyCheck(row.devCostMap))) Network.PlayOfflineDev(game);
    }

    public static void PlaySmallGame(string game) => GameManager.PlaySmallGame(game);
}
