using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A needle swings over the lock of a chest; stopped in the red part it opens.</summary>
public sealed class UIOpenChestGame : Panel<UIOpenChestGame, Square?>, IRewardCatcher
{
    /// <summary>Degrees to both sides of the middle: the swing, and the part that is painted red on the dial.</summary>
    public const float Range = 60, SuccessRange = 10;
    const float Slowest = 100, Quickest = 240, Opens = 1, Stays = 1.5f, Reads = 2, Hasty = 0.4f;

    readonly Picture _pointer = new("visit/needle");
    readonly FigureView _chest = new("treasure") { Crop = Crop.Drawn };
    readonly Print _picture = new Print().Fill(22, 22, 22, 22);
    readonly Element _result;
    readonly Plaque _text = new("");
    Stage _stage = null!;
    Button _startButton = null!;
    Element _stopButton = null!, _tryButton = null!;
    float _deg, _speed;
    bool _isStart;
    double _began;
    /// <summary>What lay in the chest. Nobody sees it before he sees the chest open.</summary>
    List<PropData> _prize = [];

    public UIOpenChestGame() => _result = new Element { new Paper().Fill(), _picture };

    protected override Element View()
    {
        _stage = new Stage(Close);
        _stage.Put(new Picture("visit/dial").Pin(Place.Top, 0, 250).Sized(900, 540));
        // Both pictures turn round the paw below.
        _stage.Put(_pointer.Sized(100, 420).Pin(Place.Top, 0, 250 + 480).Around(new(0.5f, 366 / 420f)));
        _stage.Put(_chest.Pin(Place.Top, 0, 850).Sized(640, 608));
        // The chest itself is the first that one touches.
        _stage.Put((_tryButton = new Pressable { Tapped = OnStartButtonClick }).Pin(Place.Top, 0, 250).Sized(900, 1208));
        _stage.Put(_text.Pin(Place.Top, 0, 1474));
        _stage.Put((_startButton = new Button("开始", OnStartButtonClick, Kind.Main)).Sized(420, 112).Pin(Place.Top, 0, 1580));
        _stage.Put(_result.Pin(Place.Top, 0, 880).Sized(864, 508));
        _stage.Put(_stopButton = new Stop(OnStopButtonClick) { Name = "stop" }.Fill());
        return _stage;
    }

    protected override void Begin()
    {
        var random = GameManager.random;
        _speed = Slowest + random.NextSingle() * (Quickest - Slowest);
        _deg = random.NextSingle() * 2 * Range;
        _isStart = false;
        Say("指针停在红色区域则宝箱成功开启");
        (_startButton.Active, _tryButton.Active, _stopButton.Active, _result.Active, _chest.Active, _stage.Closes) = (true, true, false, false, true, true);
        _chest.Player?.Play(0, "daiji");
        Point();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        // The traveller stands where the button comes.
        GameRenderManager.Instance._characterController?.Hidden = true;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        GameRenderManager.Instance._characterController?.Hidden = false;
    }

    void Say(string words) => (_text.Text, _text.Active) = (words, words != "");

    /// <summary>Where the needle stands: to and fro between both ends.</summary>
    public static float AngleAt(float phase)
    {
        phase %= 4 * Range;
        return (phase <= 2 * Range ? phase : 4 * Range - phase) - Range;
    }

    public static bool Wins(float phase) => MathF.Abs(AngleAt(phase)) <= SuccessRange;

    public float Angle => AngleAt(_deg);
    void Point() => _pointer.Turn = Angle;

    protected override void Tick()
    {
        if (!_isStart) return;
        _deg += _speed * App.Current.Clock.Delta;
        Point();
    }

    void OnStartButtonClick()
    {
        // Whoever only had a look may come back to it.
        if (What is { } chest) GameManager.game._visitChest.Remove(chest);
        (_isStart, _began) = (true, App.Current.Clock.Unscaled);
        Say("点击屏幕停止");
        (_startButton.Active, _tryButton.Active, _stopButton.Active, _stage.Closes) = (false, false, true, false);
        _chest.Player?.Play(0, "yaohuang");
    }

    void OnStopButtonClick()
    {
        // The second tap of a double tap would cost the only try.
        if (!_isStart || App.Current.Clock.Unscaled - _began < Hasty) return;
        (_isStart, _stopButton.Active) = (false, false);
        Say("");
        bool won = Wins(_deg);
        // At once: whoever leaves now has had his try.
        GameManager.network.VisitTreasureSet(won ? VisitResultEnum.SUCCESS : VisitResultEnum.FAIL, GameManager.game._uuid);
        AudioManager.PlayAudioEffect(won ? AudioNameEnum.Compose : AudioNameEnum.Game_Dog_Loss);
        _chest.Player?.Play(0, won ? "kai" : "shibai", false);
        if (won) _chest.Player?.Queue(0, "liang");
        Call(() =>
        {
            _picture.Source = won ? "visit/won" : "visit/lost";
            Say(won ? "" : "没打开。一只箱子只能试一次，明天还有新的");
            (_result.Active, _chest.Active) = (true, false);
            Motion.PopIn(_result);
        }, Opens);
        Call(() =>
        {
            Close();
            GameRenderManager.Instance._characterController?.Pose(won ? CharacterController.Glad : CharacterController.Sad, 2.4f);
        }, Opens + (won ? Stays : Reads));
    }

    public bool Catches(RewardReason why) => why == RewardReason.VISIT_TREASURE;
    public void CatchReward(List<PropData> gifts, string about) => _prize = gifts;

    public override void Hide()
    {
        base.Hide();
        if (_prize.Count > 0) UIManager.ShowReward(_prize);
        _prize = [];
    }

    sealed class Stage : Overlay
    {
        readonly Element front = new Element().Fill();

        public Stage(Action close)
        {
            Add(front);
            Veil.Tapped = () => { if (Closes) close(); };
        }

        public void Put(Element part) => front.Add(part);
        protected override Element Front => front;
    }

    sealed class Stop : Pressable
    {
        public Stop(Action stopped) => Tapped = stopped;
        // The needle stops with the finger, not when it is lifted.
        protected override void OnTouchDown(Touch touch) => Tapped?.Invoke();
    }
}
