using System.Numerics;

namespace Lamplight.Game;

/// <summary>Dishes ride on a belt; chopsticks reach as high as their button was held for.</summary>
[Plays("Conveyor")]
public sealed partial class SGConveyorManager : SGGame
{
    enum Stroke { Rest, Up, Close, Back, Open }

    const int Dishes = 6;
    const float Time = 60, ItemMoveTime = 5, ShortestMoveTime = 2, SpeedsUp = 1 / 15f, MinItemNum = 2, MaxItemNum = 5;
    const float LongestAim = 1.5f, Reach = 1000, Catches = 100, Near = 90;
    const float UpTime = 0.2f, CloseTime = 0.2f, BackTime = 0.1f, OpenTime = 0.12f;
    static readonly Vector2 rest = new(366, 1694);

    readonly SGConveyorItem[] _itemObjs = [.. Enumerable.Range(0, Dishes).Select(_ => new SGConveyorItem())];
    Stroke _stroke;
    float _timer = Time, _curInterval, _curMoveTime = ItemMoveTime, _lastMoveTime = ItemMoveTime, _since, _aim;
    /// <summary>How long the button is held; null while it is not.</summary>
    float? _held;
    int _score;

    protected override int Score => _score;
    protected override string Topic => "kitchen";
    protected override string Help => "按住红按钮或空格，准星越爬越高；松开，筷子就伸到那里。夹到一碟算一分，传送带会越跑越快。";

    public override void Open() => CountDown(() =>
    {
        OnStartGame();
        _hand.Active = true;
        Launch(0);
        _curInterval = Random(1, 2.5f);
        Launch(_curInterval);
    });

    protected override void Step()
    {
        _timer = Math.Max(0, _timer - StepTime);
        _txtTime.Seconds = _timer;
        foreach (var dish in _itemObjs) if (dish.Active) dish.Proceed(StepTime);
        if ((_curInterval -= StepTime) <= 0 && Array.Exists(_itemObjs, d => !d.Active))
        {
            _curInterval = Math.Max(0, _curInterval + Random(_lastMoveTime / MaxItemNum, _lastMoveTime / MinItemNum));
            Launch(_curInterval);
        }
        _curMoveTime = Math.Max(ShortestMoveTime, _curMoveTime - StepTime * SpeedsUp);
        Proceed();
        ShowChopsticks();
        if (_timer > 0) return;
        // What has been caught in time counts.
        if (_pickItem.Active) PutDown();
        End();
    }

    void Launch(float wait)
    {
        Array.Find(_itemObjs, d => !d.Active)!.Begin(wait, _curMoveTime);
        _lastMoveTime = _curMoveTime;
    }

    // ---- chopsticks -------------------------------------------------------------------------------

    bool Holds => _pickItem.Active;

    void Go(Stroke stroke) => (_stroke, _since) = (stroke, 0);

    /// <summary>Also before the start, and while they are still on their way back: whoever is quick aims meanwhile.</summary>
    void OnPickBtnDown() => _held = 0;
    void OnPickBtnUp()
    {
        float? held = _held;
        _held = null;
        if (held == null || !Playing || _stroke != Stroke.Rest) return;
        _aim = Math.Min(held.Value, LongestAim) * Reach;
        _hand.Active = false;
        Go(Stroke.Up);
    }

    void Proceed()
    {
        _since += StepTime;
        _held += StepTime;
        switch (_stroke)
        {
            case Stroke.Up:
                if (Reached >= _aim - Catches) Catch();
                if (_since >= UpTime) Go(Stroke.Close);
                break;
            // After a miss they open up there and come back, with a dish the other way round.
            case Stroke.Close when _since >= CloseTime: Go(Holds ? Stroke.Back : Stroke.Open); break;
            case Stroke.Back when _since >= BackTime: if (Holds) Go(Stroke.Open); else PutDown(); break;
            case Stroke.Open when _since >= OpenTime: if (Holds) PutDown(); else Go(Stroke.Back); break;
        }
    }

    /// <summary>How high the chopsticks are above their rest.</summary>
    float Reached => _stroke switch
    {
        Stroke.Up => _aim * Math.Min(1, _since / UpTime),
        Stroke.Close => _aim,
        Stroke.Open when !Holds => _aim,
        Stroke.Back => _aim * (1 - Math.Min(1, _since / BackTime)),
        _ => 0,
    };

    void Catch()
    {
        var tip = rest - new Vector2(0, Reached);
        foreach (var dish in _itemObjs)
        {
            if (!dish.Active || Vector2.Distance(dish.Position, tip) > Near) continue;
            dish.Active = false;
            (_pickItem.Source, _pickItem.Active) = (dish.Source, true);
            AudioManager.PlayAudioEffect(AudioNameEnum.Jiadao);
        }
    }

    void PutDown()
    {
        Go(Stroke.Rest);
        AudioManager.PlayAudioEffect(_pickItem.Active ? AudioNameEnum.Game_Succ : AudioNameEnum.Game_Fail);
        if (!_pickItem.Active) return;
        _pickItem.Active = false;
        _txtScore.Number = ++_score;
        _words.Show("+1", rest - new Vector2(0, 200), 64);
    }
}
