using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The first night and the first morning: the sky slides over the house, then all who are awake then.</summary>
public sealed class UITutoDayNightChange : Panel<UITutoDayNightChange>
{
    const float Slide = 0.5f, Stay = 2;

    readonly Picture _sky = new(), _puff = new(), _below = new Picture().Box(0, 1920, 1080, 400);
    readonly Mirrored _more = new(() => new Picture());
    readonly Element _cover = new Element().Fill();

    protected override Element View() => new Element { _cover.With(_more, _sky, _below), _puff }.Fill();

    protected override void Begin()
    {
        StopRoutines();
        string sky = GameManager.game._time.IsNight ? "guide/night" : "guide/day";
        (_sky.Source, _more.Source, _puff.Source, _below.Source) = (sky, sky, sky + "-who", sky + "-below");
        Run(Play());
    }

    IEnumerator<Wait?> Play()
    {
        float wide = Engine.View.Seen.Width;
        foreach (var part in new[] { _cover, _puff }) part.KillTweens();
        (_cover.Position.X, _puff.Position.X) = (2 * wide, wide);
        AudioManager.PlayAudioEffect(AudioNameEnum.Shizhong);
        yield return Wait.For(_cover.MoveToX(0, Slide));
        // Behind it the house changes.
        EventController.Invoke(EnumEvent.OnDayNightChangeFinish);
        AudioManager.FollowClock();
        yield return Wait.For(_puff.MoveToX(0, Slide));
        yield return Wait.Seconds(Stay);
        _puff.MoveToX(-wide, Slide);
        yield return Wait.For(_cover.MoveToX(-wide, Slide));
        Hide();
    }
}
