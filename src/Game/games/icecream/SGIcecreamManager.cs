using System.Numerics;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A claw swings above the snow and fetches the first thing that it touches.</summary>
[Plays("Icecream")]
public sealed partial class SGIcecreamManager : SGGame
{
    enum HookState { Rotate, MoveOut, MoveBack }

    const float Time = 60, TimeExtra = 10, Widest = 80, Shortest = 20, Claw = 100;
    const float RotateSpeed = 60, HookSpeed = 550, EmptyBack = 1.6f, FireSpeed = 1.42f;
    const float BorderX = 450, BorderY = 560, MiddleX = 540, MiddleY = 1180;
    static readonly Vector2 pivot = new(540, 470);

    readonly List<SGIcecreamProp> _props = [];
    HookState _hookState;
    SGIcecreamProp? _prop;
    float _timer = Time, _angle, _dir = 1, _rope = Shortest, _rotateSpeed, _hookSpeed;
    bool _fireMode;
    int _level, _score;

    protected override int Score => _score;
    protected override bool PaysEarly => false;
    protected override string Music => "bgm-zuqiu";
    protected override string Topic => "kitchen";
    protected override string Help => "爪子荡到合适的地方，点一下或按空格，就甩出去。把冰淇淋都捞上来就过关，还加时间。冰块又重又不值钱；捞到小火炬，爪子就能破冰。";

    public IReadOnlyList<SGIcecreamProp> Props => _props;
    /// <summary>Degrees from straight down, to the right.</summary>
    public float Angle => _angle;
    Vector2 Way => new(MathF.Sin(_angle * MathF.PI / 180), MathF.Cos(_angle * MathF.PI / 180));
    Vector2 Tip => pivot + Way * (_rope + Claw);

    public override void Open() => CountDown(() =>
    {
        OnStartGame();
        NextLevel();
    });

    protected override void Step()
    {
        _timer = Math.Max(0, _timer - StepTime);
        _txtTime.Seconds = _timer;
        UpdateHook();
        ShowHook();
        if (_timer == 0) End();
    }

    // ---- the field --------------------------------------------------------------------------------

    void NextLevel()
    {
        _level++;
        (_fireMode, _rotateSpeed, _hookSpeed) = (false, RotateSpeed * MathF.Pow(_level, 0.2f), HookSpeed);
        foreach (var old in _props.Where(p => p != _prop)) old.Destroy();
        _props.Clear();
        bool fire = GameManager.random.Happens(MathF.Pow(_level, 0.26f) - 1), bomb = GameManager.random.Happens(Math.Min(_level, 4) / 6f), time = GameManager.random.Happens(_level % 3 / 3f);
        Lay(_level / 4 + 1, "cream-big", 3, -0.8f, 1);
        Lay(_level / 3 + 2, "cream-small", 3, -0.6f, 1);
        Lay(4 + _level / 2, "ice", _level < 3 ? 2 : 3, -1, 1);
        if (fire) Lay(1, "fire", 0, -1, 0);
        if (bomb) Lay(1, "bomb", 0, -1, 1);
        if (time) Lay(1, "time", 0, -1, 0);
    }

    /// <param name="looks">0 when there is only one.</param>
    /// <param name="low">From how deep in the snow, -1 at the bottom, to how high.</param>
    void Lay(int count, string kind, int looks, float low, float high)
    {
        for (int i = 0; i < count; i++)
        {
            var prop = new SGIcecreamProp(looks == 0 ? kind : $"{kind}-{GameManager.random.Next(looks) + 1}")
            {
                Turn = Random(0, 360),
                Position = new(MiddleX + Random(-BorderX, BorderX), MiddleY - Random(low, high) * BorderY),
            };
            _props.Add(prop);
            _field.Add(prop);
        }
    }

    // ---- the claw ---------------------------------------------------------------------------------

    public void DoHook()
    {
        if (!Playing || _hookState != HookState.Rotate) return;
        _hookState = HookState.MoveOut;
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_Fly_Hit);
    }

    void UpdateHook()
    {
        switch (_hookState)
        {
            case HookState.Rotate:
                _angle += _rotateSpeed * _dir * StepTime;
                if (Math.Abs(_angle) < Widest) break;
                _angle = Widest * _dir;
                _dir = -_dir;
                break;
            case HookState.MoveOut:
                _rope += _hookSpeed * StepTime;
                Touch();
                break;
            case HookState.MoveBack:
                _rope = Math.Max(Shortest, _rope - _hookSpeed * (_prop?.Drag ?? EmptyBack) * StepTime);
                _prop?.Position = Tip;
                if (_rope == Shortest) HookFinish();
                break;
        }
    }

    void Touch()
    {
        var tip = Tip;
        foreach (var prop in _props)
        {
            if (!prop.Active || Vector2.Distance(prop.Position, tip) > prop.Radius + 30) continue;
            if (_fireMode && prop.Kind == SGIcecreamProp.What.Ice)
            {
                prop.Active = false;
                AudioManager.PlayAudioEffect(AudioNameEnum.CollectMoney);
                continue;
            }
            CatchHook(prop);
            return;
        }
        if (tip.X is < 20 or > 1060 || tip.Y > MiddleY + BorderY + 100) _hookState = HookState.MoveBack;
    }

    void CatchHook(SGIcecreamProp prop)
    {
        _hookState = HookState.MoveBack;
        if (prop.Kind != SGIcecreamProp.What.Bomb) { _prop = prop; return; }
        foreach (var near in _props)
            if (near == prop || near.Kind != SGIcecreamProp.What.Fire && Vector2.Distance(near.Position, prop.Position) <= SGIcecreamProp.Blast) near.Active = false;
        ShowBoomEffect(prop.Position);
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_Fruit_Speed);
        CheckEnd();
    }

    void HookFinish()
    {
        _hookState = HookState.Rotate;
        if (_prop is not { } prop) return;
        _prop = null;
        AudioManager.PlayAudioEffect(prop.Kind switch
        {
            SGIcecreamProp.What.Cream => AudioNameEnum.Game_End,
            SGIcecreamProp.What.Ice => AudioNameEnum.Game_Dog_Loss,
            _ => AudioNameEnum.Game_Fruit_Speed
        });
        if (prop.Kind == SGIcecreamProp.What.Fire)
        {
            _fireMode = true;
            _hookSpeed *= FireSpeed;
            UIManager.ShowHint("爪子变得火热，可以<color=#fcae26>破冰</color>了");
        }
        else if (prop.Kind == SGIcecreamProp.What.Cream) UIManager.ShowHint("抓到了<color=#fcae26>冰淇淋</color>，继续努力");
        else if (prop.Kind == SGIcecreamProp.What.Time) UIManager.ShowHint($"奖励时间+{prop.Seconds:0}");
        _words.Show(prop.Seconds > 0 ? $"+{prop.Seconds:0}秒" : prop.Points > 0 ? $"+{prop.Points}" : "", pivot + new Vector2(0, 120), 64);
        _txtScore.Number = _score += prop.Points;
        _timer += prop.Seconds;
        prop.Active = false;
        CheckEnd();
    }

    void CheckEnd()
    {
        if (_props.Exists(p => p.Active && p.Kind == SGIcecreamProp.What.Cream)) return;
        _timer += TimeExtra;
        UIManager.ShowHint($"过关！时间+{TimeExtra:0}");
        NextLevel();
    }
}
