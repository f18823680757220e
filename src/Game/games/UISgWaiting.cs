using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The player waits for others. Its start event takes the panel away, or it gives up by itself.</summary>
public sealed class UISgWaiting : Panel<UISgWaiting, string>
{
    const float Waits = 12, GivesUp = 2, Looks = 0.4f, Wanders = 30, Far = 36;

    readonly Label _hintTxt = new("匹配中", Ink.Big, true);
    readonly UIFriendSeat _self = new(), _other = new();
    readonly Element _spinner = new Spinner().Sized(72, 72);
    Dialog _window = null!;
    float _waitTimer;
    /// <summary>Where the face of the other one is, and in which quarter it wanders on.</summary>
    Vector2 _at;
    int _quarter;
    float _slant;

    protected override Element View() => _window = new Dialog("", new Button("不等了", Close))
    {
        new Row(60) { _self, _spinner, new Element { _other }.Sized(200, 176) }.Centred(),
        _hintTxt.Centred(),
        new Note("正在找想玩的邻居……").Centred(),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        // Whose line breaks stands in no row any more.
        this.Listen(EnumEvent.OnNetworkReconnectDone, Begin);
    }

    protected override void Begin()
    {
        _waitTimer = Waits;
        _self.Show(UIFriendItem.Self);
        _other.Show(null);
        bool taken = false;
        GameManager.network.Request("PLAY_ONLINE_ENQUEUE", new PlayGameData { gameId = What }, () => taken = true, () => { if (!taken) Dismiss(); });
    }

    public override void Refresh() => _window.Title = ConfigManager.Instance.GetCfgSmallGame(What)?.Name ?? "";

    protected override void LateTick()
    {
        if (_waitTimer <= 0) return;
        // One after the other might have time.
        var friends = GameManager.selfGame._social._friendList;
        if (friends.Count > 0 && friends[(int)(_waitTimer / Looks) % friends.Count] is var maybe && _other.Who != maybe) _other.Show(maybe);
        if (!Motion.Less) Wander();
        float before = _waitTimer;
        _waitTimer -= App.Current.Clock.Delta;
        if (before >= GivesUp && _waitTimer < GivesUp) GameManager.network.PlayOnlineDequeue(What);
        if (_waitTimer > 0) return;
        Dismiss();
        UIManager.ShowHint("大家都在忙，过一会儿再来吧");
    }

    void Wander()
    {
        var (x, y) = ((_quarter & 1) == 0 ? _slant : -_slant, (_quarter & 2) == 0 ? 1 - _slant : _slant - 1);
        _at += new Vector2(x, y) * Wanders * App.Current.Clock.Delta;
        if (_at.Length() > Far)
        {
            _at *= Far / _at.Length();
            (_quarter, _slant) = ((_quarter + GameManager.random.Next(1, 4)) % 4, GameManager.random.NextSingle());
        }
        _other.Position = _at;
    }

    public override void Close()
    {
        base.Close();
        GameManager.network.PlayOnlineDequeue(What);
    }
}
