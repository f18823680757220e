namespace Lamplight.Game;

/// <summary>What has happened in the house, counted.</summary>
public sealed partial class HistoryData
{
    /// <summary>The one count that outlasts a login: thefts are rare.</summary>
    public int ApartmentStealCount_History
    {
        get => GameManager.storage._thefts;
        set
        {
            GameManager.storage._thefts = value;
            GameManager.storage.Save();
        }
    }
}

partial class GameData { public readonly HistoryData _history = new(); }
