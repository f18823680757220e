using Lamplight.Rules;

namespace Lamplight.Game;

// The tasks of a new player: some groups, each with a gift at its end.
partial class GameData
{
    public OrderedDictionary<string, AchivePackStatus> _tutorialQuest = [];
    /// <summary>The server says that nothing is left of them.</summary>
    public bool _tutorialQuestAllDone;

    public AchivePackStatus GetTutorialQuestStatus(string quest) => _tutorialQuest.GetValueOrDefault(quest);
    public AchivePackStatus GetTutorialQuestStatus(int questIndex) => GetTutorialQuestStatus($"GTask{questIndex:00}");
    public bool IsTutorialQuestDone => _tutorialQuestAllDone || _tutorialQuest.Values.Count(s => s == AchivePackStatus.REWARDED) >= ConfigManager.Instance._cfgQuestGroups.Count;
}

public sealed class ACHV_PACK_STATUS_Handler : NetworkHandler<ACHV_PACK_STATUS_Data>
{
    protected override void Handle(ACHV_PACK_STATUS_Data d)
    {
        GameManager.selfGame._tutorialQuest[d.pack] = d.status;
        if (d.status == AchivePackStatus.FINISHED) EventController.Invoke(EnumEvent.OnTutorialQuestFinish);
        if (d.status == AchivePackStatus.REWARDED) EventController.Invoke(EnumEvent.OnTutorialQuestReward);
    }
}
