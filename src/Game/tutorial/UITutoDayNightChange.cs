using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The first night and the first morning: the sky slides over the house, then all who are awake then.</summary>
public sealed class UITutoDayNightChange : Panel<UITutoDayNightChange>
{
    const float Slide = 0.5f, Stay = 2;

    readonly Picture _sky = new(), _puff = new(), _below = new Picture().Box(0, 1920, 1080, 400);
    /// <summary>They spread over all of the widest window, and from one sun only.</summary>
    readonly Picture _rays = new Picture("guide/day-rays").Box(-1918, -320, 4916, 1420);
    readonly Mirrored _more = new(() => new Picture());
    /// <summary>Sun and moon come behind it, and it stays where it is.</summary>
    readonly Picture _town = new();
    readonly Mirrored _moreTown = new(() => new Picture(), rows: 0);
    /// <summary>As large as the window: what goes on beside it in a wider one must not follow.</summary>
    readonly Element _card = new() { Clips = true }, _cover = new();
    /// <summary>So many windows beside the house the sky is, and those who are awake: the window may change its form meanwhile.</summary>
    float sky, who;

    protected override Element View() => new Element { _card.With(_cover.With(_more, _sky, _rays, _puff, _moreTown, _town, _below)) }.Fill();

    protected override void Begin()
    {
        StopRoutines();
        string hour = GameManager.game._time.IsNight ? "guide/night" : "guide/day";
        _rays.Active = !GameManager.game._time.IsNight;
        (_sky.Source, _more.Source, _puff.Source, _below.Source) = (hour, hour, hour + "-who", hour + "-below");
        _town.Source = _moreTown.Source = hour + "-town";
        foreach (var part in new[] { _card, _puff }) part.KillTweens();
        (sky, who) = (2, 1);
        Lie();
        Run(Play());
    }

    protected override void LateTick() => Lie();

    void Lie()
    {
        var seen = Engine.View.Seen;
        _card.Box(seen.Left + sky * seen.Width, seen.Top, seen.Width, seen.Height);
        _cover.Box(-seen.Left, -seen.Top, Engine.View.Width, Engine.View.Height);
        _puff.Position.X = (who - sky) * seen.Width;
    }

    IEnumerator<Wait?> Play()
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Shizhong);
        yield return Wait.For(Tween.Number(_card, sky, 0, Slide, at => sky = at));
        // Behind it the house changes.
        EventController.Invoke(EnumEvent.OnDayNightChangeFinish);
        AudioManager.FollowClock();
        yield return Wait.For(Tween.Number(_puff, who, 0, Slide, at => who = at));
        yield return Wait.Seconds(Stay);
        yield return Wait.For(Tween.Number(_card, 0, -1, Slide, at => sky = who = at));
        Hide();
    }
}
