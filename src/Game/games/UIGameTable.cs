using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The chess table of the games room: board games with whoever is at home.</summary>
public sealed class UIGameTable : Panel<UIGameTable>
{
    /// <summary>Five in a row is always there: one of the lodgers plays it.</summary>
    const string Gomoku = "Gomoku", WithLodger = "GomokuLodger";

    readonly Row _games = new(24, equal: true);

    protected override Element View() => new Window("玩点什么？", 940) { _games, new Note("在家玩着解闷，不收券，也没有奖品").Centred() };

    public override void Refresh() => _games.Refill(ConfigManager.Instance._cfgSgMulti.OrderBy(g => !IsHere(g)).Select(game => new Box(game, Play)));

    static bool IsHere(CfgSmallGame game) => game.res == Gomoku || UISmallGameList.IsReady(game.id);

    static void Play(CfgSmallGame game)
    {
        Dismiss();
        GameManager.PlaySmallGame(game.res == Gomoku ? WithLodger : game.res);
    }

    /// <summary>A game in its box.</summary>
    sealed class Box : Plate
    {
        public Box(CfgSmallGame game, Action<CfgSmallGame> play) : base(() => play(game))
        {
            this.Sized(0, 250);
            Why = IsHere(game) ? null : GameManager.selfGame.GetSmallGame(game.id) != null ? "还在研究，等一会儿吧" : "先在游园会研究这个游戏吧";
            Add(new Column(12) { new Print(game.icon) { Alpha = Usable ? 1 : 0.5f }.Sized(0, 160), new Strong(game.Name).Centred() }.Fill(14, 14, 14, 14));
        }
    }
}
