using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// The red dots: behind these ways something waits for the player.
partial class UIApartment
{
    static readonly EnumEvent[] news = [EnumEvent.OnRedChange, EnumEvent.OnChatMsgChange, EnumEvent.OnSwitchChange, EnumEvent.OnMissionChange, EnumEvent.OnPropChange, EnumEvent.OnZLExpChange, EnumEvent.OnTutorialQuestFinish, EnumEvent.OnTutorialQuestReward];

    void ProceedRed()
    {
        var game = GameManager.game;
        _bagBtn.Dot = game._bag.GetTypeProps(PropType.Chest).Count > 0;
        _clerkBtn.Dot = game._bag.GetTypeProps(PropType.Fragment).Exists(MakesClerk);
        _mailBtn.Dot = GameManager.selfGame._unreadMail.Count > 0;
        _friendBtn.Dot = GameManager.storage.HaveChatUnread("C1");
        _btnCan.Dot = App.Current.Settings.Get("CanRed_" + GameSaveLoad.UUID, 0) > 0;
        _btnSign.Dot = UISign.IsSignAvaliable();
        _btnLamp.Dot = UIGodZhanling.IsLampAvaliable();
        _btnQuest.Dot = QuestRed();
        _menu.Dot = _bagBtn.Dot || _clerkBtn.Dot || _mailBtn.Dot || _friendBtn.Dot;
    }

    /// <summary>A rare clerk is made only once.</summary>
    static bool MakesClerk(PropData fragments) =>
        ConfigManager.Instance.GetCfgClerkByFrag(fragments.itemType) is { } clerk && fragments.itemNum >= clerk.needNum
        && !(clerk.IsRare && GameManager.game.Apartment.ClerkOfKind(clerk.id) != null);

    /// <summary>A group of the first tasks is done, and so are all before it.</summary>
    static bool QuestRed()
    {
        var game = GameManager.game;
        return !game.IsTutorialQuestDone && game.IsTutorialDone(EnumTutorial.Begin) && ConfigManager.Instance._cfgQuestGroups.Exists(group =>
            game.GetTutorialQuestStatus(group.id) == AchivePackStatus.FINISHED && group.parent.TrueForAll(p => game.GetTutorialQuestStatus(p) == AchivePackStatus.REWARDED));
    }
}
