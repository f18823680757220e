namespace Lamplight.Game;

/// <summary>A marker runs up and down a gauge; the eggs are tossed when it passes the zone.</summary>
[Plays("FriedEgg")]
public sealed partial class SGFriedEggManager : SGGame
{
    enum State { None, Ready, Act }
    public enum ActionResult { Great, Good, Bad }

    // Speeds are in pixels of a step.
    const float Time = 60, SpeedInit = 3, SpeedAdd = 2, GreatDis = 15, GoodDis = 67, TimeStep = 5;
    const float AreaSpeedAdd = 0.25f, AreaSpeedMax = 10, ArrowEnd = 340, AreaEnd = 300, LeastJump = 100;
    const int AreaBoostScore = 40;
    static readonly float[] changes = [5, 20, 35, 45, 55, 65, 75, 80];

    readonly Queue<float> _arrowChangeTime = [];
    State _state;
    float _timer = Time, _counter, _arrow, _area, _arrowSpeed = SpeedInit, _areaSpeed;
    int _score;

    protected override int Score => _score;
    protected override bool PaysEarly => false;
    protected override string Music => "bgm-kaixiaozao";
    protected override string Topic => "kitchen";
    protected override string Help => "指针滑进绿色里就点一下，或者按空格，锅里的蛋翻个身。正中间还会多出几秒；翻糊了要扣几秒。";

    /// <summary>How far the marker is from the middle of the zone.</summary>
    public float Distance => Math.Abs(_arrow - _area);
    public bool IsReady => Playing && _state == State.Ready;

    public override void Open()
    {
        for (int i = 0; i + 1 < changes.Length; i++) _arrowChangeTime.Enqueue(Random(changes[i], changes[i + 1]));
        if (GameManager.random.Next(2) == 0) _arrowSpeed = -_arrowSpeed;
        CountDown(() =>
        {
            OnStartGame();
            Wait();
        });
    }

    protected override void Step()
    {
        _timer = Math.Max(0, _timer - StepTime);
        _txtTime.Seconds = _timer;
        if (_arrowChangeTime.TryPeek(out float next) && _counter > next)
        {
            _arrowSpeed += MathF.CopySign(SpeedAdd, _arrowSpeed);
            _arrowChangeTime.Dequeue();
        }
        _counter += StepTime;
        if (_state == State.Ready)
        {
            Proceed(ref _arrow, ref _arrowSpeed, ArrowEnd);
            Proceed(ref _area, ref _areaSpeed, AreaEnd);
            ShowGauge();
        }
        if (_timer == 0) End();
    }

    static void Proceed(ref float at, ref float speed, float end)
    {
        at += speed;
        if (Math.Abs(at) <= end) return;
        at = Math.Clamp(at, -end, end);
        speed = -speed;
    }

    /// <summary>The next toss: the zone jumps elsewhere.</summary>
    void Wait()
    {
        float before = _area;
        do _area = Random(-AreaEnd, AreaEnd); while (Math.Abs(_area - before) < LeastJump);
        if (GameManager.random.Next(2) == 0) _areaSpeed = -_areaSpeed;
        _state = State.Ready;
        ShowGauge();
    }

    public void DoAction()
    {
        if (!IsReady) return;
        var result = Distance <= GreatDis ? ActionResult.Great : Distance <= GoodDis ? ActionResult.Good : ActionResult.Bad;
        _state = State.Act;
        if (result == ActionResult.Bad) _timer -= TimeStep;
        else _txtScore.Number = ++_score;
        if (result == ActionResult.Great)
        {
            _timer += TimeStep;
            if (_score > AreaBoostScore && Math.Abs(_areaSpeed) < AreaSpeedMax) _areaSpeed += _areaSpeed > 0 ? AreaSpeedAdd : -AreaSpeedAdd;
        }
        AudioManager.PlayAudioEffect(result switch { ActionResult.Great => AudioNameEnum.Game_End, ActionResult.Good => AudioNameEnum.Game_Food_Tie, _ => AudioNameEnum.Game_Dog_Loss });
        Toss(result);
    }
}
