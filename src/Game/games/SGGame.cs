using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The name under which the tables know a small game, its <see cref="CfgSmallGame.res"/>; nothing else has to know the class.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PlaysAttribute(string res) : Attribute { public string Res => res; }

/// <summary>What a lodger asks for with a game: his wish's key, whose it is, and the row with what the player has to reach.</summary>
public sealed record SGWish(string Key, string Lodger, CfgLodgerGame Row);

/// <summary>
/// A small game. It covers all panels, counts its time in steps that are alike on every machine, and knows who plays it and why:
/// alone at the fair, for a lodger, or against others. How it is put together stands in <see cref="View"/>.
/// </summary>
public abstract partial class SGGame : Element, INoticeBoard
{
    /// <summary>Seconds of a step.</summary>
    public const float StepTime = 1 / 60f;
    const float Arrives = 0.5f;
    /// <summary>Whoever comes back later than that is told anew how a match stands.</summary>
    const float LongestHitch = 20;

    /// <summary>The game's row; a game that only lodgers ask for has none.</summary>
    public CfgSmallGame? _cfg { get; private set; }
    public string _id => _cfg?.id ?? "";
    /// <summary>The lodger who has asked for it; null once he has had his answer.</summary>
    public SGWish? _wish { get; private set; }
    /// <summary>The others are players of the server.</summary>
    public bool _online { get; private set; }
    /// <summary>Nothing can be won but the game.</summary>
    internal bool IsPractice => _wish == null && !_online && _cfg is not CfgSgSingle;
    /// <summary>The own seat, and the next round of a match.</summary>
    public int _selfIndex, _round;

    /// <summary>The seats, the first player's first. A game for several fills it in <see cref="View"/>.</summary>
    protected internal List<SGSeat> _multiPlayers { get; } = [];
    protected Round _btnExit { get; private set; } = null!;
    /// <summary>Where friends gather before the game; only in a game that began with an invitation.</summary>
    UISmallGameRoom? _gameRoom;
    internal bool IsInRoom => _gameRoom is { Active: true };
    /// <summary>Time, score and target, side by side in the upper left.</summary>
    protected Row Head { get; } = new Row(24).At(38, 36);
    public float MessageAt(float high) => 118;
    /// <summary>It moves with the steps of the game. Make it with <see cref="Engine.Arena.ByHand"/>.</summary>
    protected Arena? Arena { get; set; }

    /// <summary>The coins that small games pay.</summary>
    internal static readonly string[] Coins = [Rules.Coins.GoldCoins, Rules.Coins.FairCoins];
    int[] _owned = [.. Coins.Select(GameManager.selfGame.GetCurrency)];
    /// <summary>What the player has been paid since the game began.</summary>
    internal int Won(string coin) => GameManager.selfGame.GetCurrency(coin) - _owned[Array.IndexOf(Coins, coin)];
    internal void NotePaid(OrderedDictionary<string, int> paid) => _owned = [.. Coins.Select(c => GameManager.selfGame.GetCurrency(c) - paid.GetValueOrDefault(c))];

    double _debt;
    bool _over, _won, _covers;
    UIMessageBox.Message? _question;
    Window? _help;

    protected static float Random(float from, float to) => from + (to - from) * GameManager.random.NextSingle();

    internal void Prepare(string res, SGWish? wish, bool online)
    {
        (Name, _cfg, _wish, _online) = (res, ConfigManager.Instance.GetCfgSmallGameByRes(res), wish, online);
        this.Fill();
    }

    // ---- what a game makes its own ----------------------------------------------------------------

    /// <summary>The parts of the game; called once.</summary>
    protected abstract Element View();
    /// <summary>All is there: the countdown can begin.</summary>
    public virtual void Open() { }
    /// <summary>One step of the game, from <see cref="OnStartGame"/> until <see cref="OnGameFinish"/>.</summary>
    protected virtual void Step() { }
    /// <summary>What the player has reached; a round for one ends with it.</summary>
    protected virtual int Score => 0;
    /// <summary>What has to be reached where no lodger says it; 0 in a game that the fair grades.</summary>
    protected virtual int Plenty => 0;
    protected int Target => _wish?.Row.score ?? Plenty;
    /// <summary>From 1 to 10.</summary>
    protected int Difficulty => _wish?.Row.difficulty ?? 5;
    /// <summary>What it is called; a game that only lodgers ask for says so itself.</summary>
    protected internal virtual string Title => _cfg?.Name ?? "小游戏";
    /// <summary>Its picture in the result.</summary>
    protected internal virtual string Ornament => _cfg?.icon.Replace("/cover", "/result") ?? "games/common/result-win";
    /// <summary>What lies on the desk round it; see <see cref="Desk.Topic"/>.</summary>
    protected virtual string Topic => "fair";
    /// <summary>Sounds until the game ends; empty where the game begins its own.</summary>
    protected virtual string Music => "bgm-game";
    /// <summary>How it is played. Without it there is no question mark.</summary>
    protected virtual string Help => "";
    /// <summary>Who leaves a round of the fair early is paid for what he has reached.</summary>
    protected virtual bool PaysEarly => true;
    /// <summary>There is something that can be paid.</summary>
    protected virtual bool HasResult => Score > 0;
    bool CanSettle => _wish == null && _cfg is CfgSgSingle && PaysEarly && HasResult;
    /// <summary>The player wants to go before the end. Where there is nothing to settle, the round costs nothing either.</summary>
    protected virtual void OnExitClick() { if (CanSettle) End(); else EndGame(); }
    /// <summary>Nobody can see the game any more, and its time stands still. A match that goes on elsewhere has to end or to be taken up again.</summary>
    protected internal virtual void OnAway() { }

    // ---- what comes from the others ---------------------------------------------------------------

    protected virtual void OnlineRoundChange(int round) => _round = round + 1;
    protected virtual void OnlineRoundData(string data) { }
    protected virtual void OnlineQuit(string user) => _multiPlayers.Find(seat => seat.Who.fid == user)?.IsAway = true;
    /// <summary>The line of somebody in a match is broken, or he has come back.</summary>
    protected internal virtual void ShowPresence(string user, bool here)
    {
        if (user != GameSaveLoad.UUID && !IsOver) UIManager.ShowHint(here ? "对手回来了" : "对手掉线了，轮到他时还不回来，就算你赢", 4);
    }
    /// <summary>The server has judged a match for two.</summary>
    /// <param name="winner">The seat, 2 for nobody.</param>
    /// <param name="slept">The other one has let his turns pass.</param>
    protected internal virtual void GameOver(int winner, bool slept) { }
    /// <summary>All in the room are ready: it gives way to the game.</summary>
    protected virtual void OnPlayStart()
    {
        RefreshPlayers();
        if (!IsInRoom) return;
        _gameRoom!.Active = false;
        Open();
    }

    // ---- life -------------------------------------------------------------------------------------

    protected override void OnCreated()
    {
        Add(new Desk { IsLit = true, Topic = Topic });
        var view = View();
        // What comes from beyond the edge comes from under the desk.
        view.Clips = true;
        Add(view);
        Add(Head);
        if (Target > 1) Head.Add(new Pill { Text = $"目标 {Target}" });
        Add(_btnExit = new Round(Sign.Close, AskExit, Pal.Coral) { Name = "exit", Sound = "back" }.Pin(Place.TopRight, -28, 28));
        if (Help != "") Add(new Round("signs/help", () => ShowHelp(true)) { Name = "help" }.Pin(Place.TopRight, -132, 28));
        if (_cfg is not CfgSmallGameMulti game) return;
        if (!_online) GameManager.selfGame._social.SeatComputers(game);
        RefreshPlayers();
        if (GameManager.Instance.smallGameRoom) Add(_gameRoom = new UISmallGameRoom(game));
    }

    protected override void OnActivated()
    {
        // Until its pictures have come, the house is seen through it.
        Call(() =>
        {
            _covers = true;
            Explain();
        }, Arrives);
        if (Music != "") AudioManager.PlayCustomBGM(Music);
        if (_online)
        {
            this.Listen<int>(EnumEvent.OnSgMultiRoundIndex, OnlineRoundChange);
            this.Listen<string>(EnumEvent.OnSgMultiRoundData, OnlineRoundData);
            this.Listen<string>(EnumEvent.OnSgMultiQuit, OnlineQuit);
        }
        this.Listen(EnumEvent.OnPlayStart, OnPlayStart);
        this.Listen(EnumEvent.OnPlayRoomExit, OnRoomExit);
        OnBack(GoBack);
    }

    /// <summary>Escape asks whether to leave, unless there is something smaller to take back.</summary>
    protected virtual void GoBack() { if (_btnExit.IsActive) _btnExit.Tap(); }

    protected override bool Opaque => _covers;

    protected override void OnDeactivated()
    {
        // It may end while its help or a question is open.
        _question?.TakeBack();
        Stand(false);
    }

    /// <summary>Shows who sits where.</summary>
    public void RefreshPlayers()
    {
        var players = GameManager.selfGame._social._onlineSgPlayers;
        for (int i = 0; i < _multiPlayers.Count && i < players.Count; i++)
        {
            _multiPlayers[i].Show(players[i]);
            if (players[i].fid == GameSaveLoad.UUID) _selfIndex = i;
        }
    }

    /// <summary>Whoever closes the help with two taps does not play yet.</summary>
    protected override bool TakesSecond(bool both) => both;

    // ---- time -------------------------------------------------------------------------------------

    /// <summary>It has been won, lost or settled.</summary>
    protected internal bool IsOver => _over;
    /// <summary>Steps are taken.</summary>
    protected bool Playing { get; private set; }
    protected void OnStartGame() => Playing = !_over;
    protected void OnGameFinish() => Playing = false;

    /// <summary>3, 2, 1, and off.</summary>
    protected void CountDown(Action start) => Add(new SGPanelCountdown(start, 3));

    /// <summary>Seconds of this frame that come after the present step.</summary>
    protected float Ahead => (float)_debt - StepTime;

    /// <summary>The steps of a frame. What the player has done in it, also with keys, comes before them: he means what he has seen.</summary>
    protected override void LateTick()
    {
        if (!Playing || Waits) { _debt = 0; return; }
        // A match goes by the server's clock, also through a hitch.
        var clock = App.Current.Clock;
        _debt += _online ? Math.Min(clock.RealDelta, LongestHitch) : clock.Delta;
        // To the nearest step: frames of about its length take one each.
        for (; _debt > StepTime / 2 && Playing; _debt -= StepTime)
        {
            Step();
            Arena?.Advance(StepTime);
        }
    }

    /// <summary>The player reads how it is played, or has to wait for the line.</summary>
    protected bool Waits => App.Current.Clock.Scale == 0 || !_online && !GameManager.network.LoginDone;

    /// <summary>Stops time for the whole game, or lets it go on. A match waits for nobody.</summary>
    protected void Stand(bool still)
    {
        if (!_online) App.Current.Clock.Scale = still ? 0 : 1;
    }

    /// <summary>Under which a computer knows that a game has been explained.</summary>
    public static string KnownAs(Type game) => "known_" + game.Name;

    /// <summary>Whoever plays it for the first time is told how.</summary>
    void Explain()
    {
        var known = KnownAs(GetType());
        if (Help == "" || _over || UIMessageBox.Shown != null || _cfg is CfgSmallGameMulti || App.Current.Settings.Get(known, 0) > 0) return;
        App.Current.Settings.Set(known, 1);
        ShowHelp(true);
    }

    /// <summary>The player reads how it is played. A match goes on meanwhile.</summary>
    internal bool IsExplained => _help is { Active: true, Touchable: true };

    public virtual void ShowHelp(bool show)
    {
        // While it still goes it cannot come: only the time would stop.
        if (show && _help is { Active: true }) return;
        Stand(show);
        if (show)
        {
            if (_help == null) Add(_help = new Window(Title, 860) { new Paragraph(Help) });
            _help.OnClose = () => ShowHelp(false);
            _help.ToFront();
            _help.Active = true;
        }
        else if (_help is { Active: true })
        {
            _help.Leave(() => _help.Active = false);
            GameManager.network.GetGameTime();
        }
    }

    void AskExit()
    {
        if (_over) { EndGame(); return; }
        if (_verdict != null) { Tell(); return; }
        // Where there is something to win nobody gets time to think.
        bool pays = _wish == null && !IsPractice;
        if (!pays) Stand(true);
        var text = _online ? "确定要离开游戏么?\n会被判为逃跑哦" : CanSettle ? "是否立即结算小游戏？" : pays ? "确定要离开游戏么?\n会失去奖励哦" : "游戏正在进行中，是否退出？";
        _question = MessageBox.Ask("", text, "确定", () => { Stand(false); OnExitClick(); }, no: "继续玩", cancelled: () => Stand(false), canvas: CanvasLayer.Network);
    }

    // ---- end --------------------------------------------------------------------------------------

    Action? _verdict;
    /// <summary>Nothing that still happens changes how it ends.</summary>
    protected bool IsDecided => _over || _verdict != null;

    /// <summary>All is decided. The game tells it after a last look, or at once to whoever wants to leave.</summary>
    protected void Decide(Action tell, float look)
    {
        Decide(tell);
        Call(Tell, look);
    }

    protected void Decide(Action tell)
    {
        _question?.TakeBack();
        OnGameFinish();
        _verdict = tell;
    }

    protected void Tell()
    {
        var tell = _verdict;
        _verdict = null;
        tell?.Invoke();
    }

    /// <summary>A round for one is over: a lodger compares the score with what he has asked for, the fair pays by its grade. A game that has no row yet only ends.</summary>
    protected void End()
    {
        if (Target > 0 || _cfg == null) Finish(Score >= Target ? 0 : 1);
        else Settle(1, Score);
    }

    /// <summary>Ends a game that is won (0), lost (1) or drawn (2).</summary>
    public void Finish(int result)
    {
        if (!Close()) return;
        _won = result == 0;
        UISmallGameResult.Show(new(this, result) { Score = Score, Goal = Target > 1 ? Target : 0 }, CanvasLayer.Message);
    }

    /// <summary>Ends a game of the fair. The server grades and pays it.</summary>
    /// <param name="gameType">1 for one player, 2 for two with a result of their own, 3 for more.</param>
    /// <param name="rankScore">The score; with others the rank from 0.</param>
    /// <returns>What it pays in: 1 copper coins, 2 gold coins, 0 nothing.</returns>
    public int Settle(int gameType, int rankScore)
    {
        if (_cfg == null || !Close()) return 0;
        var network = GameManager.network;
        OrderedDictionary<string, int> coins;
        if (gameType == 1)
        {
            int grade = ((CfgSgSingle)_cfg).GradeOf(rankScore);
            coins = _cfg.coins[grade];
            UISmallGameResult.Show(new(this, rankScore > 0 ? 0 : 1) { Grade = grade, Score = rankScore }, CanvasLayer.Message);
            network.PlayOfflineEnd(_id, grade, rankScore, () => UISmallGameResult.Shown?.OnSettled());
        }
        else
        {
            bool room = GameManager.Instance.smallGameRoom;
            coins = (room ? _cfg.friendCoins : _cfg.coins).ElementAtOrDefault(rankScore) ?? [];
            if (_online && room) network.PlayFriendEnd(_id, rankScore);
            else if (_online) network.PlayOnlineEnd(_id, rankScore);
        }
        EventController.Invoke(EnumEvent.OnSmallGameSettle);
        return coins.LastOrDefault().Key switch { Rules.Coins.FairCoins => 1, Rules.Coins.GoldCoins => 2, _ => 0 };
    }

    /// <summary>A game ends once.</summary>
    bool Close()
    {
        if (_over) return false;
        // There is nothing left to leave.
        _question?.TakeBack();
        OnGameFinish();
        return _over = true;
    }

    /// <summary>It is won, and needs no result: what was to be seen has been seen.</summary>
    protected bool Win() => Close() && (_won = true);

    /// <summary>The room is no more, and nobody is left who would have to be told.</summary>
    void OnRoomExit()
    {
        _over = true;
        EndGame();
    }

    /// <summary>It can be played once more with the same people.</summary>
    internal bool GoesOn => IsPractice || GameManager.Instance.smallGameRoom;

    internal void PlayAgain()
    {
        bool alone = IsPractice;
        EndGame();
        if (alone) GameManager.PlaySmallGame(Name);
        else GameManager.network.PlayAgain();
    }

    /// <summary>The window closes. What is decided counts, also where the player has not read it to the end; the server keeps that of a match.</summary>
    internal void OnQuit()
    {
        if (_online) return;
        Tell();
        if (_over) EndGame();
    }

    /// <summary>Takes the game off the screen. Who has asked for it and saw no end of it is answered, too.</summary>
    public virtual void EndGame()
    {
        if (_online && !_over) LeaveMatch();
        var wish = _wish;
        _wish = null;
        UISmallGameResult.Dismiss();
        AudioManager.ResetBGM();
        GameManager.EndSmallGame(this);
        if (wish == null) return;
        var lodger = ConfigManager.Instance.GetCfgLodger(wish.Lodger)?.Name;
        if (!_won) UIManager.ShowHint($"这次没成也没关系。过些时候再找{lodger}聊聊，还能再试", 4);
        // The computer may have slept in the midst of the game.
        else if (!GameManager.selfGame._missionData.Exists(w => w.key == wish.Key)) UIManager.ShowHint($"赢是赢了，可{lodger}等了太久，已经忙别的去了", 4);
        GameManager.network.MissionGameFinish(wish.Key, _won);
    }
}
