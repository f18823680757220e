using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The new house stands in the dark. Its lamps go on from below, and then its door opens.</summary>
public sealed class UIStartAnim : Panel<UIStartAnim>
{
    const float _intervalTime = 0.5f, First = 0.3f, Stay = 2.5f, Fade = 1;

    readonly List<Element> _picList = [.. new[] { "opening/dark-1", "opening/dark-2", "opening/dark-3", "opening/dark-4", "" }.Select(name => new Picture(name).Fill())];
    readonly Element _canvasGroup = new Element().Fill();

    protected override Element View()
    {
        TakesTouch = true;
        _canvasGroup.Add(new WidePicture("pictures/title"));
        foreach (var picture in _picList) _canvasGroup.Add(picture);
        // It is dark beside the house, too, until the last lamp is on.
        foreach (var dark in _picList[..^1]) dark.Add(new Mirrored(() => new Picture("opening/dark-1")));
        return _canvasGroup;
    }

    protected override void Begin()
    {
        StopRoutines();
        Run(Play());
    }

    IEnumerator<Wait?> Play()
    {
        _canvasGroup.Alpha = 1;
        foreach (var picture in _picList) picture.Active = picture == _picList[0];
        yield return Wait.Seconds(First);
        for (int i = 0; i < _picList.Count; i++)
        {
            if (i > 0)
            {
                AudioManager.PlayAudioEffect(AudioNameEnum.Click_Fire);
                _picList[i].Active = true;
                _picList[i - 1].Active = false;
            }
            yield return Wait.Seconds(_intervalTime);
        }
        yield return Wait.Seconds(Stay);
        yield return Wait.For(_canvasGroup.FadeTo(0, Fade));
        Hide();
    }

    public override void Hide()
    {
        bool played = Active;
        base.Hide();
        if (played) GameManager.selfGame.CheckTutorial();
    }
}
