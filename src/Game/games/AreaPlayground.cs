using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The fair: every stall is a game, and behind them prizes can be had for its coins.</summary>
public sealed class AreaPlayground() : AreaScene(EnumArea.Playground)
{
    static readonly Dictionary<string, string> stalls = new()
    {
        ["plates"] = "GAME001",
        ["ice"] = "GAME002",
        ["egg"] = "GAME003",
        ["cards"] = CfgSgSingle.Cards,
        ["handheld"] = "GAME005",
        ["claw"] = "GAME006",
    };

    public override void Refresh()
    {
        base.Refresh();
        foreach (var (stall, game) in stalls) this[stall + "-board"]?.Write(ConfigManager.Instance.GetCfgSmallGame(game)?.Name ?? "", Pal.Ink);
    }

    public void OnGameClick(string stall) => UISmallGameList.Show((1, stalls[stall]));

    public void OnStoreClick() => UIPlayGround.Show();
}
