using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// The carrier beside the counter of the post: awake by day, asleep beside his lamp at night. When a parcel has left the player's hands
/// he gets up and throws it on its way.
/// </summary>
public sealed class PostalNpcSkelCtrl : Node
{
    const string DayIdle = "daiji", NightIdle = "daiji2", DayToNight = "guodu", PostSuccess = "songkuaidi", Thrown = "throw";
    /// <summary>How often he looks at the sky.</summary>
    const float Looks = 5, Flight = 0.5f;

    /// <summary>Where his lamp shines while he sleeps, and when he has got up with it.</summary>
    static readonly Vector2 lampAt = new(-0.8f, 0.35f), upAt = new(0.1f, 0.9f), handAt = new(-2.4f, 2.3f);

    readonly Fixture _npcBody;
    readonly Lamp _rrLightBody;
    bool _isInNight;
    float _timer;

    public PostalNpcSkelCtrl(Fixture carrier)
    {
        _npcBody = carrier;
        Add(_rrLightBody = new Lamp("areas/post-light") { Depth = carrier.Depth + 0.1f });
    }

    FigurePlayer? _npcSkel => (_npcBody.Look as Figure)?.Player;

    protected override void OnActivated()
    {
        this.Listen(EnumEvent.OnPostalSentSuccess, OnPostalSentSuccess);
        (_isInNight, _timer) = (GameManager.game._time.IsNight, 0);
        _npcSkel?.Play(0, _isInNight ? NightIdle : DayIdle);
    }

    void OnPostalSentSuccess()
    {
        if (_npcSkel?.Play(0, PostSuccess, loop: false) is not { } sending) return;
        sending.Event = e => { if (e == Thrown) Throw(); };
        _npcSkel.Queue(0, DayIdle);
    }

    /// <summary>Off it goes, and leaves a streak in the air.</summary>
    void Throw()
    {
        var streak = new Sprite("areas/post-streak") { Flip = true, Depth = _npcBody.Depth + 0.2f, Scale = new(0.7f) }.At(_npcBody.Position.X + handAt.X, _npcBody.Position.Y + handAt.Y);
        Add(streak);
        streak.MoveBy(-1.6f, 1.2f, Flight);
        streak.FadeTo(0, Flight, Ease.InQuad).Then(streak.Destroy);
    }

    protected override void Tick()
    {
        bool asleep = _npcSkel?.Current(0)?.Name is NightIdle or DayToNight;
        _rrLightBody.Position = _npcBody.Position + (asleep ? lampAt : upAt);
        _rrLightBody.Shine(DayLight.Lamps(GameManager.game._time, EnumArea.Supermarket));
        if ((_timer += App.Current.Clock.Delta) < Looks) return;
        _timer = 0;
        bool night = GameManager.game._time.IsNight;
        if (night == _isInNight) return;
        _isInNight = night;
        if (_npcSkel is not { } player || player.Current(0)?.Name == PostSuccess) return;
        if (!night) player.Play(0, DayIdle);
        else
        {
            player.Play(0, DayToNight, loop: false);
            player.Queue(0, NightIdle);
        }
    }
}
