using System.Numerics;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Customers walk up with an order; it is put together from the drawers and handed over, as long as the time lasts.</summary>
[Plays("Hotdog")]
public sealed partial class SGHotdogManager : SGGame
{
    const int MostBonus = 5;
    const float Time = 60, Soon = 0.8f, Twice = 0.4f;
    static readonly SKRect readyArea = new(240, 880, 960, 1130), recycleArea = new(30, 900, 235, 1130), agentArea = new(200, 380, 780, 870);

    readonly List<int> _selectedElements = [];
    int _selectedDrink, _finishedAgents, _score, _last = -1;
    float _timer = Time;
    double _laid;
    Customer? _customer;

    protected override int Score => _score;
    protected override int Plenty => 200;
    protected internal override string Title => "热狗摊";
    protected internal override string Ornament => "games/hotdog/result";
    protected override string Music => "bgm-feixingqi";
    protected override string Topic => "kitchen";
    protected override string Help => "照着客人的气泡，从下往上一层层点上盘子，再把热狗拖给他。做对了加时间，做错了扣时间。叠错了就拖进桶里重来。";

    public HotdogOrder? Order => _customer?.Order;

    public override void Open() => CountDown(() =>
    {
        OnStartGame();
        GenerateLodger();
    });

    protected override void Step()
    {
        _timer = Math.Max(0, _timer - StepTime);
        _txtTime.Seconds = _timer;
        if (_timer == 0) End();
    }

    void GenerateLodger()
    {
        _selectedElements.Clear();
        _selectedDrink = 0;
        ShowReady();
        _customer = Come(HotdogOrder.Generate(Difficulty, _finishedAgents, ref _last, GameManager.random));
    }

    /// <summary>Something from the drawers, or the whole hot dog, was let go.</summary>
    public void Drop(int element, Vector2 at)
    {
        if (!Playing) return;
        bool whole = element == Whole;
        if (!whole && readyArea.Contains(at.X, at.Y))
        {
            if (element < 10) _selectedDrink = element;
            // Nobody orders the same twice in a row: a double tap means one.
            else if (_selectedElements.LastOrDefault() != element || Engine.App.Current.Clock.Now - _laid > Twice)
            {
                _selectedElements.Add(element);
                _laid = Engine.App.Current.Clock.Now;
            }
            ShowReady();
            AudioManager.PlayAudioEffect(AudioNameEnum.Game_Dog_Food);
        }
        else if (whole && recycleArea.Contains(at.X, at.Y))
        {
            _selectedElements.Clear();
            _selectedDrink = 0;
            ShowReady();
        }
        else if (whole && agentArea.Contains(at.X, at.Y) && (_selectedElements.Count > 0 || _selectedDrink > 0)) Serve();
    }

    void Serve()
    {
        int mistakes = _customer!.Order.GetMistakes(_selectedDrink, _selectedElements);
        _customer.Leave(happy: mistakes == 0);
        if (mistakes == 0)
        {
            _finishedAgents++;
            int points = (_selectedDrink > 0 ? 13 : 10) + 2 * _selectedElements.Count, bonus = Math.Min(_selectedElements.Count, MostBonus);
            _txtScore.Number = _score += points;
            _timer += bonus;
            _words.Show($"+{points}", new(440, 620), 64);
            UIManager.ShowHint($"住客很<color=green>满意</color>，时间+{bonus}", Soon);
            AudioManager.PlayAudioEffect(AudioNameEnum.Game_End);
        }
        else
        {
            _timer -= Math.Max(0, mistakes);
            if (mistakes < 0) UIManager.ShowHint("<color=red>和点餐不一致，住客有点生气</color>", 1);
            else UIManager.ShowHint($"<color=red>和点餐不一致，住客很生气，时间-{mistakes}</color>", Soon);
            AudioManager.PlayAudioEffect(AudioNameEnum.Game_Dog_Loss);
        }
        GenerateLodger();
    }
}
