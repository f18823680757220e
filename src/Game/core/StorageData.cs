namespace Lamplight.Game;

/// <summary>
/// What this computer remembers for one account and the server does not: what has been seen, when an offer came last, the chats.
/// Its public fields are the file. Each change is followed by <see cref="Save"/>.
/// </summary>
public sealed partial class StorageData
{
    /// <summary>Where it is kept; nowhere before a login.</summary>
    internal string File = "";

    /// <summary>Notices at the front desk that the player has seen.</summary>
    public int _leaseNormalInfoNum, _leaseSpecialInfoNum;
    /// <summary>The last mail that was announced.</summary>
    public string mid = "";

    /// <summary>The player has been told how to care for the ill.</summary>
    public bool _nursed;
    /// <summary>The fairy has said who it is.</summary>
    public bool _metFairy;

    /// <summary>Ways beside the house that the player has gone, by their words.</summary>
    public List<string> _ways = [];
    public void GoWay(string way) => Note(_ways, way);

    /// <summary>How often thieves have taken something from the house.</summary>
    public int _thefts;

    /// <summary>How often lodgers did each of their own actions on one day of the house.</summary>
    public Dictionary<string, int> _lodgerActTimes = [];
    public int _lodgerActDay;

    public void Save() => GameSaveLoad.Save(this);

    public void AddMail(string mail)
    {
        mid = mail;
        Save();
    }

    public int GetLodgerActTime(string actId) => _lodgerActDay == GameManager.game._time.TotalDays ? _lodgerActTimes.GetValueOrDefault(actId) : 0;

    public void AddLodgerActTime(string actId)
    {
        int times = GetLodgerActTime(actId) + 1, today = GameManager.game._time.TotalDays;
        if (_lodgerActDay != today) _lodgerActTimes.Clear();
        _lodgerActDay = today;
        _lodgerActTimes[actId] = times;
        Save();
    }

    /// <summary>Adds what is not there yet.</summary>
    bool Note<T>(List<T> list, T entry)
    {
        if (list.Contains(entry)) return false;
        list.Add(entry);
        Save();
        return true;
    }
}
