using System.Numerics;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Fruit falls onto a stage, and somebody with a basket on his head runs after it.</summary>
[Plays("Banana")]
public sealed partial class SGBananaManager : SGGame
{
    const float Time = 60, DropStart = 150, Floor = 1640, Basket = 230, Left = 30, Right = 1050, Middle = 540, FallsLeft = -120, FallsRight = 1200;
    const float MoveSpeed = 420, MoveSpeedUp = 960, SlowDist = 162, Acceleration = 3.55f;
    const float CloseRate = 0.12f, RandomRate = 0.26f, NearJump = 260, FarJump = 400;
    const float Stun = 2, FallStun = 1, Boost = 5;
    static readonly int[] targets = [80, 100, 120, 150, 180, 210, 240, 270, 300, 350];

    readonly List<SGBananaDropItem> _items = [];
    float _timer = Time, _dropTimer, _targetX = Middle, _plyVel, _speedUp, _dizzy, _prevX = Middle;
    float _orangeBar = 0.26f, _speedBar = 0.42f, _bombBar = 0.5f;
    int _score;

    protected override int Score => _score;
    protected override int Plenty => targets[Difficulty - 1];
    protected internal override string Title => "接水果";
    protected internal override string Ornament => "games/fruitcatch/result";
    protected override string Music => "bgm-jieshuiguo";
    protected override string Topic => "garden";
    protected override string Help => "按住舞台，顶筐的小家伙就往那边跑，左右方向键也行。橙子会弹起来，接得越多越值钱；小炮仗会把人炸晕。跑过头会从舞台上掉下去。";

    public override void Open() => CountDown(OnStartGame);

    protected override void Step()
    {
        _timer = Math.Max(0, _timer - StepTime);
        _txtTime.Seconds = _timer;
        ProceedDrop();
        ProceedPlayer();
        if (_timer == 0) End();
    }

    /// <summary>What runs from one value at the lowest difficulty to another at the highest.</summary>
    float Between(float low, float high) => low + (high - low) * Math.Clamp((Difficulty - 1) / 9f, 0, 1);

    // ---- what falls -------------------------------------------------------------------------------

    void ProceedDrop()
    {
        if ((_dropTimer -= StepTime) <= 0)
        {
            _dropTimer = Between(1.2f, 0.8f);
            Drop(NextKind(out float x), x);
        }
        float speed = Between(200, 360);
        foreach (var item in _items)
        {
            if (!item.Active) continue;
            item.Proceed(speed);
            bool caught = IsInBasket(item.Position);
            if (caught && !item.IsIn) OnPlayerTrigger(item);
            item.IsIn = caught;
            if (item.Active && item.Position.Y > Floor) OnDropTrigger(item);
        }
    }

    /// <summary>The further from the last one, the more it is worth.</summary>
    int NextKind(out float x)
    {
        x = Random(Left, Right);
        x += (_prevX - x) * CloseRate;
        float jump = Math.Abs(x - _prevX);
        int kind = jump <= NearJump ? 0 : (jump <= FarJump ? 1 : 3) + GameManager.random.Next(2);
        if (GameManager.random.Happens(RandomRate)) kind = Math.Clamp(kind + GameManager.random.Next(-1, 2), 0, 4);
        _prevX = x;
        _orangeBar += Random(0.02f, 0.04f);
        _speedBar += Random(0.02f, 0.04f);
        _bombBar += Random(-0.1f, 0.2f);
        if (_bombBar >= 1) { _bombBar = 0; return SGBananaDropItem.Bomb; }
        if (kind == 0) return kind;
        if (_speedBar >= 1) { _speedBar = 0; return SGBananaDropItem.Speed; }
        if (_orangeBar >= 1) { _orangeBar = 0; return SGBananaDropItem.Orange; }
        return kind;
    }

    public void Drop(int kind, float x)
    {
        var item = _items.Find(i => !i.Active && i.Kind == kind);
        if (item == null) { _items.Add(item = new SGBananaDropItem(kind)); _stage.Add(item); }
        item.Begin(x, DropStart);
    }

    bool IsInBasket(Vector2 at) => Math.Abs(at.X - _player.Position.X) < 110 && Math.Abs(at.Y - (Floor - Basket)) < 50;

    void OnPlayerTrigger(SGBananaDropItem item)
    {
        int points = item.OnPlayerTrigger();
        var at = item.Position;
        if (item.Kind == SGBananaDropItem.Orange)
        {
            float speed = Between(400, 550), spread = Between(100, 250);
            item.SetJump((at.X - _player.Position.X) * 2, Random(speed - spread, speed + spread));
        }
        else if (item.Kind != SGBananaDropItem.Bomb) ShowEffect("caught", at);
        if (item.Kind != SGBananaDropItem.Bomb) AudioManager.PlayAudioEffect(AudioNameEnum.Jiadao, defaultVolume: 0.5f);
        switch (item.Kind)
        {
            case SGBananaDropItem.Bomb:
                _words.Show("BOOM~~~", at);
                ShowEffect("bang", at);
                OnDizzy(Stun);
                break;
            case SGBananaDropItem.Speed:
                _words.Show("加速", at - new Vector2(0, 50));
                _speedUp = Boost;
                break;
        }
        AudioManager.PlayAudioEffect(item.Kind switch
        {
            SGBananaDropItem.Orange => AudioNameEnum.Game_Fruit_Score,
            SGBananaDropItem.Bomb => AudioNameEnum.Game_Fruit_Boom,
            SGBananaDropItem.Speed => AudioNameEnum.Game_Fruit_Speed,
            _ => AudioNameEnum.Game_Food_Tie,
        });
        if (points < 1) return;
        _words.Show($"+{points}", at - new Vector2(0, 90));
        _txtScore.Number = _score += points;
    }

    void OnDropTrigger(SGBananaDropItem item)
    {
        item.Active = false;
        ShowEffect("lost", new(item.Position.X, Floor));
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_Fruit_Loss);
    }

    // ---- who catches ------------------------------------------------------------------------------

    void ProceedPlayer()
    {
        if (_dizzy > 0)
        {
            if ((_dizzy -= StepTime) <= 0) ShowDizzy(false);
            return;
        }
        if (Pointer is { } x)
        {
            _targetX = x;
            _player.Scale.X = _player.Position.X > x ? 1 : -1;
        }
        float want = Math.Clamp((_targetX - _player.Position.X) / SlowDist, -1, 1);
        want *= Math.Abs(want);
        _plyVel = want + (_plyVel - want) * MathF.Exp(-StepTime * Acceleration);
        _speedUp = Math.Max(0, _speedUp - StepTime);
        _player.Position.X += (MoveSpeed + (MoveSpeedUp - MoveSpeed) * Math.Min(1, _speedUp)) * _plyVel * StepTime;
        ShowRun(Math.Abs(_plyVel) > 0.1f, _speedUp > 0);
        if (_player.Position.X is >= FallsLeft and <= FallsRight) return;
        _player.Position.X = _targetX = Middle;
        _plyVel = 0;
        UIManager.ShowHint("从舞台上掉下去了！");
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_Fail);
        OnDizzy(FallStun);
    }

    void OnDizzy(float seconds)
    {
        _dizzy = seconds;
        ShowDizzy(true);
    }
}
