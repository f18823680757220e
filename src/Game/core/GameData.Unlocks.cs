using Lamplight.Rules;

namespace Lamplight.Game;

// What the player may make and whom he may employ.
partial class GameData
{
    public readonly List<WorkType> _avaliableWorks = [];
    public readonly List<string> _playerFormula = [];

    public void UnlockWork(WorkType work) { if (!_avaliableWorks.Contains(work)) _avaliableWorks.Add(work); }
    public void UnlockFormula(string formula) { if (!_playerFormula.Contains(formula)) _playerFormula.Add(formula); }
}
