using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Five in a row, whoever sits on the other cushion. Black begins, a turn lasts half a minute.</summary>
public abstract class GomokuGame : SGGame
{
    protected const float TurnTime = 30, HintTime = 1.5f;
    /// <summary>How long the row that has won is looked at.</summary>
    const float LastLook = 1.8f;

    readonly TurnClock _clock = new();
    readonly TurnBanner _hint = new();
    readonly SGSeat _black = SeatOf("black"), _white = SeatOf("white");
    float _timer, _thinks;

    protected GomokuBoard Board { get; } = new();
    protected ChessColor CurPlayer { get; private set; }
    public ChessColor _selfPlayer { get; protected set; } = ChessColor.Black;
    protected bool IsSelfRound => CurPlayer == _selfPlayer;

    protected abstract string OtherTurn { get; }
    /// <summary>The clock is seen in the other one's turn, too.</summary>
    protected virtual bool TimesOther => true;
    /// <summary>How long the one who plays himself looks at the board.</summary>
    protected abstract (float Least, float Most) Thinking { get; }
    protected abstract SGFiveSonAI.Point? Reply();
    /// <summary>Tells how it has ended; without a winner the board is full.</summary>
    protected abstract void Conclude(ChessColor winner);

    protected override string Music => "bgm-feixingqi";
    protected override string Help =>
        "黑棋先走，双方轮流在交叉点上落子，横、竖、斜先连成五子的一方获胜。\n点一下交叉点插上小旗，再点一下小旗，棋子就落下。每一步有 30 秒。和朋友或邻居下，连着两回合没落子就输了。";

    static SGSeat SeatOf(string color) => new("games/gomoku/seat-" + color, face: new(95, 95), name: SKRect.Create(192, 60, 216, 70));

    protected override Element View()
    {
        _multiPlayers.AddRange([_black, _white]);
        Board.Chosen = OnChosen;
        return new Element { new Picture("games/gomoku/back").Fill(), _black, _white, Board.At(10, 435), _clock, _hint }.Fill();
    }

    protected SGSeat SeatOf(ChessColor color) => color == ChessColor.Black ? _black : _white;

    /// <summary>The player sits below.</summary>
    protected void TakeSeats()
    {
        foreach (var color in (ChessColor[])[ChessColor.Black, ChessColor.White]) SeatOf(color).At(280, Row(color));
    }

    float Row(ChessColor color) => color == _selfPlayer ? 1515 : 215;

    public override void Open() => TakeSeats();

    protected void SetPlayerTurn(ChessColor player, float seconds = TurnTime, bool tells = true)
    {
        (CurPlayer, _timer) = (player, seconds);
        _thinks = GameManager.random.NextSingle() * (Thinking.Most - Thinking.Least) + Thinking.Least;
        Board.Open = IsSelfRound;
        _clock.At(870, Row(player) + 35);
        _clock.Show(_timer, TurnTime);
        _clock.Active = IsSelfRound || TimesOther;
        if (tells) ShowHint(IsSelfRound ? "你的回合" : OtherTurn, HintTime);
        OnStartGame();
    }

    /// <summary>The ribbon lies at the edge of the board before whose turn it is: in the middle it would hide the stones.</summary>
    protected void ShowHint(string words, float seconds, string picture = "") => ShowHint(words, seconds, picture, IsSelfRound);
    void ShowHint(string words, float seconds, string picture, bool below) => _hint.At(0, below ? 1350 : 435).Show(words, IsSelfRound, picture, seconds);

    protected override void Step()
    {
        _timer = Math.Max(0, _timer - StepTime);
        _clock.Show(_timer, TurnTime);
        if (_online) Await(overdue: _timer == 0);
        else if (!IsSelfRound && (_thinks -= StepTime) <= 0)
        {
            if (Reply() is { } at) SetChess(at.x, at.y);
        }
        else if (_timer == 0) TimeUp();
    }

    protected virtual void TimeUp() => SetPlayerTurn(CurPlayer.Other());

    protected virtual void OnChosen(int x, int y) => SetChess(x, y);

    /// <summary>Whoever has the turn puts a stone.</summary>
    protected void SetChess(int x, int y)
    {
        AudioManager.PlayAudioEffect(IsSelfRound ? AudioNameEnum.Game_Foot_Hit : AudioNameEnum.Game_Fly_Move);
        Board.Put(x, y, CurPlayer);
        var row = FiveSon.RowAt(Board.Points, x, y);
        if (row.Count > 0) ShowEnd(CurPlayer, row);
        else if (Board.Count == FiveSon.Cells) ShowEnd(ChessColor.None, row);
        else if (!_online) SetPlayerTurn(CurPlayer.Other());
    }

    void ShowEnd(ChessColor winner, List<(int X, int Y)> row)
    {
        Board.Open = false;
        _clock.Active = false;
        Board.Cheer(row);
        // Beside the one who has won, unless it would lie over his row.
        bool hides = row.Exists(p => IsSelfRound ? p.Y >= FiveSon.Size - 2 : p.Y < 2);
        if (winner != ChessColor.None) ShowHint(IsSelfRound ? "你赢了" : "对手赢了", float.PositiveInfinity, "", below: IsSelfRound != hides);
        Decide(() => Conclude(winner), LastLook);
    }
}
