using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// The red dots: behind these ways something waits for the player.
partial class UIApartment
{
    static readonly EnumEvent[] news = [EnumEvent.OnRedChange, EnumEvent.OnAchiveFinish, EnumEvent.OnChatMsgChange, EnumEvent.OnSwitchChange, EnumEvent.OnMissionChange, EnumEvent.OnPropChange, EnumEvent.OnTutorialQuestFinish, EnumEvent.OnTutorialQuestReward];

    void ProceedRed()
    {
        var game = GameManager.game;
        _bagBtn.Dot = game._bag.GetTypeProps(PropType.Chest).Count > 0;
        _clerkBtn.Dot = game._bag.GetTypeProps(PropType.Fragment).Exists(MakesClerk);
        _mailBtn.Dot = GameManager.selfGame._unreadMail.Count > 0;
        _friendBtn.Dot = GameManager.storage.HaveChatUnread("C1") || GameManager.storage._socialNewInvite;
        _btnCan.Dot = App.Current.Settings.Get("CanRed_" + GameSaveLoad.UUID, 0) > 0;
        _btnSign.Dot = UISign.IsSignAvaliable();
        _btnQuest.Dot = QuestRed();
        _wishBtn.Dot = game.Apartment._missions.Exists(m => m.st == MissionData.Done);
        _menu.Dot = _bagBtn.Dot || _clerkBtn.Dot || _mailBtn.Dot || _friendBtn.Dot;
    }

    /// <summary>A rare clerk is made only once.</summary>
    static bool MakesClerk(PropData fragments) =>
        ConfigManager.Instance.GetCfgClerkByFrag(fragments.itemType) is { } clerk && fragments.itemNum >= clerk.needNum
        && !(clerk.IsRare && GameManager.game.Apartment.ClerkOfKind(clerk.id) != null);

    /// <summary>A chapter of the guided tasks is done; after them, any task, or all of a day.</summary>
    static bool QuestRed()
    {
        var game = GameManager.game;
        if (!game.IsTutorialQuestDone && game.IsTutorialDone(EnumTutorial.Begin)) return IsChapterDone;
        return TaskLists.IsBonusDue || TaskLists.Daily.Exists(t => t.Status == AchiveStatus.FINISHED) || TaskLists.Lifelong(1).Concat(TaskLists.Lifelong(2)).Any(t => t.Status == AchiveStatus.FINISHED);
    }
}
