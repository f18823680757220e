namespace Lamplight.Game;

// Nothing in the game asks for these now. Code patches may, so they go on working.
partial class ApartmentData
{
    /// <summary>Couples of the day, each as one number: 10,000 times the one plus the other.</summary>
    readonly List<int> _weddingNumbers = [];
    /// <summary>Minutes after midnight in which they are celebrated.</summary>
    const int Window = 5, Pair = 10_000;

    public bool CanWedding => _weddingNumbers.Count > 0;
    public void AddWeddingList(int number) => _weddingNumbers.Add(number);
    public bool IsWeddingFinish(int id) => !_weddingNumbers.Exists(pair => Has(pair, id));
    static bool Has(int pair, int id) => pair / Pair == id || pair % Pair == id;

    /// <summary>-1 when nothing is celebrated now, 0 for a guest; from 1000 on the place of one of a couple.</summary>
    public int GetWeddingState(int id)
    {
        if (!CanWedding || game._time.Hour != 0 || game._time.Minute > Window) return -1;
        int couple = _weddingNumbers.FindIndex(pair => Has(pair, id));
        return couple < 0 ? 0 : 1000 + 2 * couple + (_weddingNumbers[couple] / Pair == id ? 1 : 0);
    }
}
