using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Five in a row against the lodger who has asked for it. Who has black is drawn.</summary>
[Plays("GomokuLodger")]
public sealed class SGFiveSonWithLease : GomokuGame
{
    const int Usual = 3;

    protected internal override string Title => ConfigManager.Instance.GetCfgSmallGame(CfgSmallGameMulti.FiveInARow)!.Name;
    protected internal override string Ornament => "games/gomoku/result";
    protected override string OtherTurn => "住客回合";
    protected override bool TimesOther => false;
    protected override (float, float) Thinking => (1, 2);

    public override void Open()
    {
        _selfPlayer = GameManager.random.Next(2) == 0 ? ChessColor.Black : ChessColor.White;
        base.Open();
        SeatOf(_selfPlayer).Show(UIFriendItem.Self);
        // At the chess table it is somebody of the house.
        var who = _wish?.Lodger ?? GameManager.selfGame.Apartment.GetAllLiveInLodgers().FirstOrDefault()?.template ?? "L002";
        if (Portrait.Of(AgentType.Lodger, who) is { } lodger) SeatOf(_selfPlayer.Other()).Show(lodger);
        SetPlayerTurn(ChessColor.Black, tells: false);
        ShowHint(IsSelfRound ? "玩家先手" : "住客先手", HintTime, "games/gomoku/stone-black");
    }

    protected override SGFiveSonAI.Point? Reply() => SGFiveSonAI.RequestMove(Board.Points, CurPlayer, _wish?.Row.difficulty ?? Usual, GameManager.random);

    /// <summary>A flag becomes a stone.</summary>
    protected override void TimeUp()
    {
        if (Board.Flagged is var (x, y)) SetChess(x, y);
        else base.TimeUp();
    }

    protected override void Conclude(ChessColor winner) => Finish(winner == ChessColor.None ? 2 : winner == _selfPlayer ? 0 : 1);
}
