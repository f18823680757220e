using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Table football for two: a figure is drawn back and let go. Alone the computer has the upper team. In a match every flick comes from the
/// server, and both sides see the same pitch play it out.
/// </summary>
[Plays("Football")]
public sealed partial class SGFootballManager : SGGame
{
    const float Shot = 3, Brake = 0.75f, Cheers = 3, MinDis = 50, Grip = 50;

    readonly Pitch _pitch = new();
    readonly int[] _scores = new int[2];
    /// <summary>Flicks of a match that have not been played out yet; empty ones only pass the turn.</summary>
    readonly Queue<string> _rounds = [];
    float _timer = Football.MatchSeconds, _turnTimer = Football.TurnSeconds, _shooting, _cheers, _thinks;
    int _turn, _kickOffs, _agent;
    /// <summary>It draws the figure; others that touch the screen meanwhile do not.</summary>
    Touch? _finger;
    /// <summary>Everything moves, or the own flick is on its way to the server.</summary>
    bool _moves, _sent;

    /// <summary>The own team: the lower one, but for the second seat of a match.</summary>
    int Own => _online ? _selfIndex : 0;
    public bool IsOwnTurn => Playing && _turn == Own && !_moves && !_sent && _cheers <= 0 && _rounds.Count == 0;
    public Pitch Field => _pitch;
    public IReadOnlyList<int> Scores => _scores;

    protected override string Music => "bgm-zuqiu";
    protected override string Help => "按住自己的一位队员往后拉，松手就弹出去。把球撞进对面的球门，三分钟里进得多的赢。和朋友或邻居踢，连着两回合没弹就输了，收起窗口也算离开。";

    public override void Open()
    {
        RefreshPlayers();
        ShowTeams();
        CountDown(() =>
        {
            OnStartGame();
            if (!_online) InitRound(0);
            ShowTurn();
        });
    }

    protected override void Step()
    {
        _timer = Math.Max(0, _timer - StepTime);
        if (_cheers > 0)
        {
            // The ball lies in the net, but whoever was on his way slides on.
            _pitch.Advance();
            if ((_cheers -= StepTime) <= 0) AfterGoal();
        }
        else if (_moves) Move();
        else if (_rounds.TryDequeue(out var round)) Begin(round);
        else Wait();
        ShowPitch();
        if (!_online && _timer == 0) ShowResult(_scores[0] == _scores[1] ? 2 : _scores[0] > _scores[1] ? 0 : 1);
        // After the end the last flick is still played out.
        if (_online) Await(_timer == 0 && !_moves || _turnTimer == 0);
    }

    void Move()
    {
        _shooting += StepTime;
        if (Roll()) return;
        if (_online ? !_pitch.IsAtRest : _shooting < Shot) return;
        if (!_online) _pitch.Ball.Speed *= Brake;
        PassTurn(1 - _turn);
    }

    /// <returns>It has ended in a goal.</returns>
    bool Roll()
    {
        int scored = _pitch.Advance();
        if (_pitch.Knocked) AudioManager.PlayAudioEffect(AudioNameEnum.Game_Foot_Hit, defaultVolume: 0.5f);
        if (scored >= 0) Goal(scored);
        return scored >= 0;
    }

    void PassTurn(int team)
    {
        (_moves, _turn, _turnTimer) = (false, team, Football.TurnSeconds);
        _thinks = 0.5f + 1.5f * GameManager.random.NextSingle();
        // Who still holds a figure would let it go from where it stands now.
        HideAim();
        ShowTurn();
    }

    void Wait()
    {
        // Alone the next turn comes while the last flick rolls out.
        if (!_online && !_pitch.IsAtRest && Roll()) return;
        _turnTimer = Math.Max(0, _turnTimer - StepTime);
        if (_online || _turn == 0 || (_thinks -= StepTime) > 0) return;
        var (disc, flick) = Football.Think(_pitch, 1, _scores[1] - _scores[0], GameManager.random);
        Flick(1, disc, flick);
    }

    void Flick(int team, int disc, Vector2 flick)
    {
        _pitch.Flick(team, disc, flick);
        (_moves, _shooting) = (true, 0);
        HideAim();
        foreach (var mate in _discs) mate.Shine(false);
    }

    // ---- goals ------------------------------------------------------------------------------------

    int _lastGoal;

    void Goal(int team)
    {
        _scores[_lastGoal = team]++;
        (_cheers, _pitch.Ball.Speed) = (Cheers, default);
        ShowGoal(team);
        UIManager.ShowHint(team == Own ? $"{NameOf(team)}赢了一球！" : $"呜，{NameOf(team)}进了一球");
        AudioManager.PlayAudioEffect(team == Own ? AudioNameEnum.Game_End : AudioNameEnum.Game_Foot_Hit);
    }

    /// <summary>Who has conceded the goal has the ball. In a match the turns go on by turns: after an own goal an empty one follows.</summary>
    void AfterGoal()
    {
        if (!_online) { InitRound(1 - _lastGoal); return; }
        _pitch.KickOff(Football.Formations[0], Football.Formations[0]);
        PassTurn(1 - _turn);
    }

    void InitRound(int team)
    {
        bool first = _kickOffs++ == 0;
        int lead = _scores[0] - _scores[1];
        Vector2[] Draw(int side) => first ? Football.Formations[0] : Football.Draw(side == 0 ? lead : -lead, side == team, GameManager.random);
        _pitch.KickOff(Draw(0), Draw(1));
        PassTurn(team);
        UIManager.ShowHint(team == Own ? $"该{NameOf(team)}开球啦" : $"现在是{NameOf(team)}开球啦");
    }

    // ---- the own flick ----------------------------------------------------------------------------

    static Vector2 OnPitch(Vector2 at) => new(at.X - 540, 960 - at.Y);

    /// <summary>Alone nobody takes the turn away from a slow thinker.</summary>
    bool HasTime => !_online || _turnTimer > 0;

    protected override void OnTouchDown(Touch touch)
    {
        if (_finger != null || !IsOwnTurn || !HasTime) return;
        var at = OnPitch(touch.Position);
        _agent = Enumerable.Range(0, Pitch.Team).FirstOrDefault(i => Vector2.Distance(_pitch.Disc(Own, i).At, at) < Grip, -1);
        if (_agent < 0) return;
        _finger = touch;
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_Foot_Power);
    }

    protected override void OnTouchDragMove(Touch touch) { if (touch == _finger) ShowAim(_pitch.Disc(Own, _agent).At, FlickTo(touch)); }

    protected override void OnTouchUp(Touch touch)
    {
        if (touch != _finger) return;
        int disc = _agent;
        var flick = FlickTo(touch);
        HideAim();
        if (!IsOwnTurn || !HasTime || flick.Length() <= MinDis) return;
        if (!_online) { Flick(0, disc, flick); return; }
        var data = Json.Write(new FootballFlick { player = disc + 1, x = (int)flick.X, y = (int)flick.Y });
        _sent = true;
        if (GameManager.Instance.smallGameRoom) GameManager.network.PlayFriendRound(_id, 0, data, Answered);
        else GameManager.network.PlayOnlineRound(_id, 0, data, Answered);

        // Also when the server did not want it.
        void Answered() => _sent = false;
    }

    /// <summary>Who thinks better of it while he draws lets the figure stand.</summary>
    protected override void GoBack()
    {
        if (_finger != null) HideAim();
        else base.GoBack();
    }

    /// <summary>Against the way in which the figure is drawn.</summary>
    Vector2 FlickTo(Touch touch)
    {
        var way = _pitch.Disc(Own, _agent).At - OnPitch(touch.Position);
        return way.Length() > Football.Longest ? Vector2.Normalize(way) * Football.Longest : way;
    }

    // ---- a match ----------------------------------------------------------------------------------

    /// <summary>A match that is taken up again: all its flicks follow, and are played out at once.</summary>
    protected override void OnPlayStart()
    {
        base.OnPlayStart();
        if (IsOver) return;
        (_scores[0], _scores[1], _turn, _moves, _cheers) = (0, 0, 0, false, 0);
        _rounds.Clear();
        _pitch.KickOff(Football.Formations[0], Football.Formations[0]);
    }

    protected override void OnlineRoundData(string data)
    {
        if (data != "" && Json.Read<FootballFlick>(data) is { player: 0 } late) { CatchUp(late); return; }
        _rounds.Enqueue(data);
        // Only the last one is worth watching.
        while (_rounds.Count > 1) PlayNext();
    }

    void PlayNext()
    {
        PlayOutNow();
        Begin(_rounds.Dequeue());
    }

    /// <summary>The match has long begun: nobody counts down to it.</summary>
    void CatchUp(FootballFlick late)
    {
        while (_rounds.Count > 0) PlayNext();
        PlayOutNow();
        this.First<SGPanelCountdown>()?.Destroy();
        (_timer, _turnTimer) = (late.left, late.turn);
        OnStartGame();
        ShowTurn();
        ShowPitch();
    }

    void PlayOutNow()
    {
        // A goal that is still cheered has been counted.
        if (_moves && _cheers <= 0 && Football.PlayOut(_pitch).Scored is >= 0 and var scored) { _scores[scored]++; _cheers = 1; }
        if (_cheers > 0) _pitch.KickOff(Football.Formations[0], Football.Formations[0]);
        if (_moves || _cheers > 0) PassTurn(1 - _turn);
        _cheers = 0;
    }

    void Begin(string round)
    {
        if (round == "")
        {
            // After an own goal a turn is passed that has only begun.
            if (_turn == Own && _turnTimer < 1) UIManager.ShowHint("这一回合没弹，下回合再错过就输了", 4);
            PassTurn(1 - _turn);
            return;
        }
        var flick = Json.Read<FootballFlick>(round);
        _timer = flick.left;
        Flick(_turn, flick.player - 1, new(flick.x, flick.y));
    }

    // ---- end --------------------------------------------------------------------------------------

    void ShowResult(int winner, bool slept = false)
    {
        Settle(2, winner == _selfIndex ? 0 : 1);
        UISmallGameResult.Show(new(this, winner) { Two = true, Scores = [.. _scores], Slept = slept }, CanvasLayer.Message);
    }

    // The other one may run away while it is still counted down.
    protected internal override void GameOver(int winner, bool slept)
    {
        if (!IsOver) ShowResult(winner, slept);
    }

    protected override void OnlineQuit(string user)
    {
        base.OnlineQuit(user);
        UIManager.ShowHint("对手离开，您获胜了");
        if (!IsOver) ShowResult(_selfIndex);
    }

    /// <summary>Nobody can look at the pitch: alone it waits, a match is given up. Its result stays.</summary>
    protected internal override void OnAway()
    {
        if (!_online || IsOver) return;
        // Time stands still meanwhile: he reads it when he is back.
        UIManager.ShowHint(IsInRoom ? "窗口收起时，你离开了房间" : "窗口收起时，这局算你离开了", 5);
        EndGame();
    }
}
