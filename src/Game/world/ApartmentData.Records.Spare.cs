namespace Lamplight.Game;

// Nothing in the game asks for these now. Code patches may, so they go on working.

/// <summary>Something that has happened: the day, the second of that day, and what the player chose at first and in each step.</summary>
public sealed class EventRecordData { public int eventID, day, second, choice; public int[] choices = []; }

/// <summary>News of the house. What the numbers and the text mean depends on its type.</summary>
public sealed record ApartmentNoticeData(ApartmentNoticeData.NoticeType _type, float _param, int _param2, string _paramStr)
{
    public enum NoticeType
    {
        Activity, Thief, Clean, Ads, Marry, ActivityFail, ActivityGreat, ThiefGift, ThiefEquip, ThiefCat, ThiefMiss, ThiefCatch,
        GhostDel = 51, GhostDeled, CatLost = 100, CatRunaway = 110,
        ActivityAdd = 200, ActivityReduce, ActivityNoChange, ActivityEgg, InteractCoffee = 300, InteractWine,
    }

    public bool _read;
}

// What the house remembers of its stories, of the town's events and of the last days.
partial class ApartmentData
{
    const int MostNotices = 5;

    /// <summary>A story is there once, an event of the town each time that it happens.</summary>
    public readonly List<EventRecordData> _storyRecords = [], _worldRecords = [];
    /// <summary>The oldest first.</summary>
    public readonly List<ApartmentNoticeData> _notices = [];

    public EventRecordData? GetStoryRecord(int id) => _storyRecords.Find(r => r.eventID == id);

    public EventRecordData AddStoryRecord(int id, int choice)
    {
        if (GetStoryRecord(id) is not { } known) return Add(_storyRecords, id, choice);
        known.choice = choice;
        return known;
    }

    public EventRecordData AddWorldRecord(int id, int choice) => Add(_worldRecords, id, choice);

    EventRecordData Add(List<EventRecordData> records, int id, int choice)
    {
        var record = new EventRecordData { eventID = id, day = game._time.TotalDays, second = game._time.TodaySeconds, choice = choice };
        records.Add(record);
        return record;
    }

    public void SetStoryRecordChoice(int id, int step, int choice) => Choose(_storyRecords, id, step, choice);
    public void SetWorldRecordChoice(int id, int step, int choice) => Choose(_worldRecords, id, step, choice);

    /// <param name="step">From 1. It is about the last time that this happened.</param>
    void Choose(List<EventRecordData> records, int id, int step, int choice)
    {
        if (step < 1) return;
        var record = records.FindLast(r => r.eventID == id) ?? Add(records, id, choice);
        if (step == 1) record.choice = choice;
        if (record.choices.Length < step) Array.Resize(ref record.choices, step);
        record.choices[step - 1] = choice;
    }

    public void AddNotice(ApartmentNoticeData notice)
    {
        _notices.Add(notice);
        if (_notices.Count > MostNotices) _notices.RemoveAt(0);
    }
}
