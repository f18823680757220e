using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// The red dots: behind these ways something waits for the player.
partial class UIApartment
{
    static readonly EnumEvent[] news =
    [
        EnumEvent.OnRedChange, EnumEvent.OnAchiveFinish, EnumEvent.OnChatMsgChange, EnumEvent.OnSwitchChange, EnumEvent.OnMissionChange, EnumEvent.OnPropChange, EnumEvent.OnSocialFriendAdd,
        EnumEvent.OnZLExpChange, EnumEvent.OnTutorialQuestFinish, EnumEvent.OnTutorialQuestReward,
    ];

    void ProceedRed()
    {
        var game = GameManager.game;
        _bagBtn.Dot = game._bag.GetTypeProps(PropType.Chest).Count > 0;
        _clerkBtn.Dot = Fluff.AnyReady;
        _mailBtn.Dot = GameManager.selfGame._unreadMail.Count > 0;
        _friendBtn.Dot = GameManager.storage.HaveChatUnread("C1") || GameManager.storage._socialNewInvite || GameManager.selfGame._social._friendRequest.Count > 0;
        _btnCan.Dot = App.Current.Settings.Get(GameSaveLoad.Own("CanRed"), 0) > 0 || game._shop.GetDrawPool("CDB01")?.HaveLvRwd() == true;
        _btnMall.Dot = UIMall.HasPresent;
        _btnSign.Dot = UISign.IsSignAvaliable();
        _btnLamp.Dot = UIGodZhanling.IsLampAvaliable();
        _btnQuest.Dot = QuestRed();
        _wishBtn.Dot = game.Apartment._missions.Exists(m => m.st == MissionData.Done);
        _menu.Dot = _bagBtn.Dot || _clerkBtn.Dot || _mailBtn.Dot || _friendBtn.Dot;
    }

    /// <summary>A chapter of the guided tasks is done; after them, any task, or all of a day.</summary>
    static bool QuestRed()
    {
        var game = GameManager.game;
        if (!game.IsTutorialQuestDone && game.IsTutorialDone(EnumTutorial.Begin)) return IsChapterDone;
        return TaskLists.IsBonusDue || TaskLists.Daily.Exists(t => t.Status == AchiveStatus.FINISHED) || TaskLists.Lifelong(1).Concat(TaskLists.Lifelong(2)).Any(t => t.Status == AchiveStatus.FINISHED);
    }
}
