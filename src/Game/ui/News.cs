using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>For what depends on half of the house: which ways are open, behind which something waits.</summary>
public static class News
{
    static readonly EnumEvent[] events =
    [
        EnumEvent.OnRedChange, EnumEvent.OnAchiveFinish, EnumEvent.OnAdAll, EnumEvent.OnChatMsgChange, EnumEvent.OnMissionChange, EnumEvent.OnPropChange, EnumEvent.OnShopRefresh,
        EnumEvent.OnSignChange, EnumEvent.OnSocialFriendAdd, EnumEvent.OnSwitchChange, EnumEvent.OnTutorialFinish, EnumEvent.OnTutorialQuestFinish, EnumEvent.OnTutorialQuestReward,
        EnumEvent.OnZLExpChange,
    ];

    /// <summary>
    /// Looks at once, then after such events, however many came in a frame, and every second, until the node is switched off: to be said in
    /// its <c>OnActivated</c>.
    /// </summary>
    public static void Watch(this Node who, Action look)
    {
        bool stale = false;
        foreach (var e in events) who.Listen(e, Soon);
        who.EverySecond(look);
        look();

        void Soon()
        {
            if (stale) return;
            stale = true;
            App.Current.Post(Now);
        }

        void Now()
        {
            stale = false;
            if (who.IsActive) look();
        }
    }
}
