using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Five in a row for two at the fair. In a match the server puts the stones and keeps the time; alone the computer has white.</summary>
[Plays("Gomoku")]
public sealed class SGFiveSon : GomokuGame
{
    const int Nobody = 2;

    protected override string OtherTurn => "对方回合";
    protected override (float, float) Thinking => (0.5f, 1.5f);

    public override void Open()
    {
        base.Open();
        if (!_online) SetPlayerTurn(ChessColor.Black);
    }

    protected override SGFiveSonAI.Point? Reply() => SGFiveSonAI.GetPoint(Board.Points, CurPlayer, CurPlayer.Other(), false, GameManager.random);

    protected override void Conclude(ChessColor winner) => ShowResult(winner switch { ChessColor.Black => 0, ChessColor.White => 1, _ => Nobody });

    /// <param name="winner">The seat that has won, 2 for a draw.</param>
    void ShowResult(int winner, bool slept = false)
    {
        Settle(2, winner == _selfIndex ? 0 : 1);
        UISmallGameResult.Show(new(this, winner) { Two = true, Slept = slept }, Engine.CanvasLayer.Message);
    }

    // ---- a match ----------------------------------------------------------------------------------

    /// <summary>The match begins, or goes on where it was left.</summary>
    public void InitBattle(PLAY_FIVE_START_Data d)
    {
        RefreshPlayers();
        _selfPlayer = _selfIndex == 0 ? ChessColor.Black : ChessColor.White;
        TakeSeats();
        Board.Clear();
        foreach (var stone in d.chs) Board.Put(stone.x, stone.y, stone.color);
        TakeTurn(d.round, d.roundMs);
    }

    public void ProceedRound(FiveRoundData d)
    {
        if (d.ch is { } stone) SetChess(stone.x, stone.y);
        else
        {
            Board.TakeFlag();
            if (IsSelfRound) UIManager.ShowHint("这一回合没落子，下回合再错过就输了", 4);
        }
        if (Playing) TakeTurn(d.round, d.roundMs);
    }

    void TakeTurn(int round, long until)
    {
        _round = round;
        SetPlayerTurn(round % 2 == 0 ? ChessColor.Black : ChessColor.White, Math.Clamp((until - GameManager.selfGame._serverTimestamp) / 1000f, 0, TurnTime));
    }

    protected override void OnChosen(int x, int y)
    {
        if (!_online) { base.OnChosen(x, y); return; }
        Board.Open = false;
        GameManager.network.PlayFiveRound(x, y, () => Board.Open = Playing && IsSelfRound);
    }

    /// <summary>The server says who has won. What the board shows, the player sees before he reads it.</summary>
    protected internal override void GameOver(int winner, bool slept)
    {
        if (!IsDecided) ShowResult(winner, slept);
    }

    protected override void OnlineQuit(string user)
    {
        base.OnlineQuit(user);
        if (!IsDecided) ShowResult(_selfIndex);
        UIManager.ShowHint("对手离开，您获胜了");
    }
}
