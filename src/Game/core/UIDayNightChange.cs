using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Night falls, or the morning comes: over the house the sun makes way for the moon, or the other way round. Nobody has to wait for it.</summary>
public sealed class UIDayNightChange : Panel<UIDayNightChange>
{
    const float Fade = 0.25f, Stay = 1.5f, Light = 200, Reach = 300;

    /// <summary>Half of it is seen; sun and moon stand on opposite sides.</summary>
    readonly Element _dial = new Element
    {
        new Picture("signs/sun").Sized(Light, Light).Pin(Place.Top),
        new Picture("signs/moon") { Turn = 180 }.Sized(Light, Light).Pin(Place.Bottom, 0, -Light / 2).Around(Place.Centre),
    }.Sized(2 * Reach, 2 * Reach).Pin(Place.Top);

    /// <summary>So far over the middle nobody's face is covered.</summary>
    const float OnWall = -470;

    readonly Element _sky = new Element { Clips = true }.Sized(2 * Reach, Reach).Pin(Place.Centre, 0, OnWall);
    readonly Label _word = new("", Ink.Title, true) { Colour = Pal.Cream.Light, Rim = Pal.Ink, Align = Place.Centre };

    /// <summary>Whoever reads, plays or learns is not disturbed: for him only light and music change.</summary>
    public static void Begins()
    {
        if (!UIManager.InTutorial && !GameManager.Instance.smallGaming && UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message, CanvasLayer.Network) == 0) Show();
        else Finish();
    }

    static void Finish()
    {
        EventController.Invoke(EnumEvent.OnDayNightChangeFinish);
        AudioManager.FollowClock();
    }

    protected override Element View()
    {
        _sky.Add(_dial.Around(Place.Centre).At(0, Reach));
        return new Element { _sky, _word.Sized(900, 80).Pin(Place.Centre, 0, OnWall + 210) }.Fill();
    }

    protected override void Begin()
    {
        StopRoutines();
        Run(Change());
    }

    IEnumerator<Wait?> Change()
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Shizhong);
        _sky.Alpha = _word.Alpha = 0;
        _word.Text = GameManager.game._time.IsNight ? "天黑了" : "天亮了，新的一天";
        _dial.Turn = GameManager.game._time.IsNight ? 0 : 180;
        Finish();
        _sky.FadeTo(1, Fade);
        _word.FadeTo(1, Fade);
        _dial.TurnBy(180, Stay - Fade, Ease.InOutCubic);
        yield return Wait.Seconds(Stay);
        _sky.FadeTo(0, Fade);
        yield return Wait.For(_word.FadeTo(0, Fade));
        Hide();
    }
}
