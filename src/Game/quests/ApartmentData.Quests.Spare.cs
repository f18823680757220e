namespace Lamplight.Game;

// Quests of the house itself, and how those have ended that are over.
// Nothing in the game asks for these now. Code patches may, so they go on working.
partial class ApartmentData
{
    public enum QuestState { Normal, Finished, Rewarded, Failed, None = 1000 }

    public sealed class QuestData(int id)
    {
        public readonly int _questID = id;
        public QuestState _questState;
    }

    readonly Dictionary<int, QuestState> _questRecords = [];
    public List<QuestData> Quests { get; } = [];

    public QuestState GetQuestingState(int quest) => Quests.Find(q => q._questID == quest)?._questState ?? QuestState.None;
    public bool IsQuestFinished(int quest) => _questRecords.ContainsKey(quest);
    public QuestState GetQuestRecordState(int quest) => _questRecords.GetValueOrDefault(quest, QuestState.None);

    /// <summary>False when it goes on already.</summary>
    public bool QuestStart(int quest)
    {
        if (GetQuestingState(quest) != QuestState.None) return false;
        Quests.Add(new(quest));
        EventController.Invoke(EnumEvent.OnQuestAdd);
        return true;
    }

    public void QuestFinish(int quest)
    {
        if (Quests.Find(q => q._questID == quest) is not { } known) return;
        known._questState = QuestState.Finished;
        EventController.Invoke(EnumEvent.OnQuestFinish);
    }

    /// <summary>Only the first end counts.</summary>
    public void QuestDelete(int quest)
    {
        if (Quests.Find(q => q._questID == quest) is not { } known) return;
        _questRecords.TryAdd(quest, known._questState);
        Quests.Remove(known);
        EventController.Invoke(EnumEvent.OnQuestRemove);
    }
}
