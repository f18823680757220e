using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Aeroplane chess for four. Alone the player has blue and three computers the rest; in a match the server throws the dice and moves,
/// and this game shows in their order what it tells.
/// </summary>
[Plays("FlightChess")]
public sealed class SGFlightChess : SGGame
{
    enum PlayState { Pre, Act, Play }

    const float TurnTime = 20, Pause = 1, AlonePace = 0.5f, MatchPace = 0.25f;

    readonly FlightBoard _board = new(ConfigManager.Instance);
    readonly FlightField _field = new();
    readonly SGFlightChessPlayer[] _players = [.. Enumerable.Range(0, FlightBoard.Colors).Select(i => new SGFlightChessPlayer(i))];
    readonly SGFlightChessResult _sgResult = new();
    readonly Pill _hint = new();
    readonly Queue<IEnumerator<Wait?>> _told = [];
    int _curPlayerIndex, _dice, _chosen = -1;
    PlayState _state;
    List<int>? _onlineRank;

    SGFlightChessPlayer Current => _players[_curPlayerIndex];
    bool IsSelfRound => _curPlayerIndex == _selfIndex;

    public FlightBoard Board => _board;
    public IReadOnlyList<SGSeat> Seats => _multiPlayers;
    public List<int> GetResult() => _onlineRank ?? _board.Ranking();

    protected override string Music => "bgm-feixingqi";
    protected override string Help =>
        "点骰子或按空格来掷。掷出 2、4、6 点可以起飞一架飞机；掷出 6 点再来一次。\n停在自己颜色的格子上，飞机会再跳 4 格；停在有飞机图案的自己的格子上，会沿虚线飞过去。\n停在别人的飞机上，就把它送回机库；要是那里叠着两架以上，自己也得回去。\n四架飞机先全部到家的一方获胜。\n和朋友或邻居玩，每回合 15 秒，连着错过两回合，飞机就先自己飞。";

    protected override Element View()
    {
        _multiPlayers.AddRange(_players.Select(p => p.Seat));
        foreach (var player in _players) player.Rolled = OnDiceClick;
        _field.Chosen = OnChessClick;
        Head.Add(_hint);
        return new Element
        {
            new Picture("games/flightchess/back").Fill(), _field.At(10, 430),
            _players[0].At(13, 1495), _players[1].At(13, 155), _players[2].At(557, 155), _players[3].At(557, 1495),
            _sgResult,
        }.Fill();
    }

    public override void Open()
    {
        ShowBoard();
        if (_online) return;
        ShowTakeOff();
        Run(GamePlay());
    }

    /// <summary>All planes where the rules have them.</summary>
    public void ShowBoard()
    {
        _field.Show(_board);
        foreach (var player in _players) player.ShowScores(_board);
    }

    static void ShowTakeOff() => UIManager.ShowHint("掷出2，4，6点时可以成功起飞", 3);

    // ---- turns ------------------------------------------------------------------------------------

    void SetPlayerTurn(int seat, float seconds, string hint = "")
    {
        (_curPlayerIndex, _state, _chosen) = (seat, PlayState.Pre, -1);
        foreach (var player in _players) if (player != Current) player.End();
        for (int i = 0; i < _players.Length; i++) _players[i].IsSelf = i == _selfIndex;
        Current.Begin(seconds);
        _field.Offer([]);
        if (hint != "") _hint.Text = hint;
        else TellTurn();
    }

    void TellTurn() => _hint.Text = !Current.Seat.IsAway ? $"{Current.Seat.Called}的回合" : IsSelfRound ? "点骰子接着玩" : $"{Current.Seat.Called}不在，飞机自己飞";

    /// <summary>The number is seen, and so is what may move.</summary>
    void ProceedDice(int dice)
    {
        (_dice, _state) = (dice, PlayState.Act);
        Current.ShowNum(dice);
        var movable = _board.Movable(_curPlayerIndex, dice);
        if (movable.Count == 0) _hint.Text = "起飞失败";
        else if (IsSelfRound) _hint.Text = "选一架飞机";
        if (IsSelfRound || _online) _field.Offer(movable);
    }

    IEnumerator<Wait?> ShowMove(List<ActionData> steps, float pace)
    {
        _state = PlayState.Play;
        Current.Rest();
        yield return Wait.For(_field.Replay(steps, _board, pace));
        foreach (var player in _players) player.ShowScores(_board);
    }

    protected override void Tick() { if (GameKeys.Pressed(Key.Space) && App.Current.Input.IsLeft(Key.Space)) OnDiceClick(); }

    void OnDiceClick()
    {
        if (!IsSelfRound || _state != PlayState.Pre || _online && !Current.HasTime) return;
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_Fly_Shaizi);
        if (_online) Ask(GameManager.network.PlayFlyDice);
        else ProceedDice(GameManager.random.Next(1, 7));
    }

    void OnChessClick(int plane)
    {
        if (!IsSelfRound || _state != PlayState.Act || _online && !Current.HasTime || !_board.Movable(_selfIndex, _dice).Contains(plane)) return;
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_Fly_Qizi);
        if (_online) Ask(() => GameManager.network.PlayFlyMove(plane));
        else _chosen = plane;
    }

    /// <summary>Once: what comes of it may have to wait until all that was told before is seen.</summary>
    void Ask(Action server)
    {
        _state = PlayState.Play;
        server();
    }

    // ---- alone ------------------------------------------------------------------------------------

    IEnumerator<Wait?> GamePlay()
    {
        for (int seat = 0; ; seat = _dice == FlightBoard.Bonus ? seat : (seat + 1) % FlightBoard.Colors)
        {
            SetPlayerTurn(seat, TurnTime, _dice == FlightBoard.Bonus ? "奖励回合" : "");
            if (IsSelfRound) yield return Wait.Until(() => _state == PlayState.Act);
            else
            {
                yield return Wait.Seconds(1.15f + 0.6f * GameManager.random.NextSingle());
                ProceedDice(GameManager.random.Next(1, 7));
            }
            var movable = _board.Movable(seat, _dice);
            if (movable.Count > 0)
            {
                // The only one that is out goes by itself.
                if (!IsSelfRound) _chosen = _board.Choose(seat, _dice, GameManager.random);
                else if (movable.Count == 1 && FlightBoard.PlanesOf(seat).Count(_board.IsInHangar) == FlightBoard.PlanesEach - 1) _chosen = movable[0];
                else yield return Wait.Until(() => _chosen >= 0);
                yield return Wait.For(ShowMove(_board.Move(_chosen, _dice), AlonePace));
            }
            yield return Wait.Seconds(Pause);
            if (!_board.HasWon(seat)) continue;
            UIManager.ShowHint($"{Current.Seat.Called}获胜了", 3);
            ShowResult();
            yield break;
        }
    }

    void ShowResult()
    {
        var result = GetResult();
        int place = result.IndexOf(_selfIndex);
        _hint.Text = $"{_multiPlayers[result[0]].Called}获胜了";
        Settle(3, place);
        _sgResult.Show(this, _cfg!, place, 0);
    }

    // ---- a match ----------------------------------------------------------------------------------

    protected override void Step() => Await(overdue: !Current.HasTime && _told.Count == 0);

    /// <summary>The match begins, or goes on where it was left.</summary>
    public void InitBattle(PLAY_FLY_START_Data d)
    {
        RefreshPlayers();
        StopRoutines();
        _told.Clear();
        for (int p = 0; p < FlightBoard.Planes; p++) _board.Put(p, _board.Home);
        foreach (var plane in d.planes) _board.Put(plane.index, plane.slot);
        for (int seat = 0; seat < d.infos.Count; seat++)
            for (int of = 0; of < FlightBoard.Colors; of++) _board.NoteCaptures(seat, of, d.infos[seat].kill.GetValueOrDefault($"{(FlightColor)of}"));
        ShowBoard();
        Run(ShowTold());
        // It is over, and the ranking follows.
        if (d.infos.Exists(p => p.win == FlightBoard.PlanesEach)) return;
        OnStartGame();
        ProceedRound(new() { round = d.round, roundMs = d.roundMs });
        if (Heard == 1) ShowTakeOff();
    }

    /// <summary>What the server tells is shown one after the other, however quickly it comes.</summary>
    IEnumerator<Wait?> ShowTold()
    {
        while (true)
        {
            if (_told.TryDequeue(out var next)) yield return Wait.For(next);
            else yield return null;
        }
    }

    /// <summary>Somebody has gone or misses his turns, and the server plays for him, or he has come back.</summary>
    protected internal override void ShowPresence(string user, bool here)
    {
        if (_multiPlayers.Find(s => s.Who.fid == user) is not { } seat || seat.IsAway == !here) return;
        seat.IsAway = !here;
        if (seat != _multiPlayers[_selfIndex]) UIManager.ShowHint(here ? $"{seat.Called}回来了" : $"{seat.Called}走开了，飞机自己飞", 3);
        else if (!here) UIManager.ShowHint("错过两回合，飞机先自己飞", 5);
        if (seat == Current.Seat && !IsSelfRound) TellTurn();
    }

    void Then(Action show) => _told.Enqueue(Once(show));
    static IEnumerator<Wait?> Once(Action show) { show(); yield break; }

    public void OnlineSetDice(int num) => Then(() => ProceedDice(num));

    public void ProceedMove(List<ActionData> steps) => _told.Enqueue(ShowMoved(steps));

    IEnumerator<Wait?> ShowMoved(List<ActionData> steps)
    {
        foreach (var step in steps) _board.Apply(step, FlightBoard.ColorOf(steps[0].index));
        yield return Wait.For(ShowMove(steps, MatchPace));
    }

    public void ProceedRound(PLAY_FLY_ROUND_Data d) => Then(() =>
    {
        _round = d.round;
        if (d.ch is { } plane) { _board.Put(plane.index, plane.slot); ShowBoard(); }
        SetPlayerTurn(d.round % FlightBoard.Colors, Math.Max(0, (d.roundMs - GameManager.selfGame._serverTimestamp) / 1000f));
    });

    public void SettleOnlineResult(List<string> uids)
    {
        _onlineRank = [.. uids.Select(uid => _multiPlayers.FindIndex(s => s.Who.fid == uid))];
        Decide(ShowResult);
        // First the last move is seen.
        Then(Tell);
    }
}
