using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The first night and the first morning: the sky slides over the house, then all who are awake then.</summary>
public sealed class UITutoDayNightChange : Panel<UITutoDayNightChange>
{
    const float Slide = 0.5f, Stay = 2;

    readonly Picture _sky = new(), _puff = new(), _below = new Picture().Box(0, 1920, 1080, 400);
    /// <summary>They spread over all of the widest window, and from one sun only.</summary>
    readonly Picture _rays = new Picture("guide/day-rays").Box(-1764, -320, 4608, 1420);
    readonly Mirrored _more = new(() => new Picture());
    /// <summary>As large as the window: what goes on beside it in a wider one must not follow.</summary>
    readonly Element _card = new() { Clips = true }, _cover = new();

    protected override Element View() => new Element { _card.With(_cover.With(_more, _sky, _rays, _below)), _puff }.Fill();

    protected override void Begin()
    {
        StopRoutines();
        string sky = GameManager.game._time.IsNight ? "guide/night" : "guide/day";
        _rays.Active = !GameManager.game._time.IsNight;
        (_sky.Source, _more.Source, _puff.Source, _below.Source) = (sky, sky, sky + "-who", sky + "-below");
        var seen = Engine.View.Seen;
        _card.Box(seen.Left, seen.Top, seen.Width, seen.Height);
        _cover.Box(-seen.Left, -seen.Top, Engine.View.Width, Engine.View.Height);
        Run(Play());
    }

    IEnumerator<Wait?> Play()
    {
        float wide = Engine.View.Seen.Width, left = Engine.View.Seen.Left;
        foreach (var part in new[] { _card, _puff }) part.KillTweens();
        (_card.Position.X, _puff.Position.X) = (left + 2 * wide, wide);
        AudioManager.PlayAudioEffect(AudioNameEnum.Shizhong);
        yield return Wait.For(_card.MoveToX(left, Slide));
        // Behind it the house changes.
        EventController.Invoke(EnumEvent.OnDayNightChangeFinish);
        AudioManager.FollowClock();
        yield return Wait.For(_puff.MoveToX(0, Slide));
        yield return Wait.Seconds(Stay);
        _puff.MoveToX(-wide, Slide);
        yield return Wait.For(_card.MoveToX(left - wide, Slide));
        Hide();
    }
}
