using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The comic of the first day: how the player gets the house, and what he calls it, himself and its fairy.</summary>
public sealed partial class UIGuideManHua : Panel<UIGuideManHua>
{
    sealed record Line(string Who, bool Left, string Words);

    /// <summary>Each page with its picture and what is said on it.</summary>
    static readonly (int Picture, Line[] Lines)[] _guide =
    [
        (5,
        [
            new("you", false, "头好晕……我为什么坐在一堆香蕉上？"),
            new("kitten", true, "喵。（人带到了。香蕉是路费。）"),
            new("chief", true, "醒啦？我是毛球族的族长。这栋楼空了很久，一直在等一个房东。"),
        ]),
        (6,
        [
            new("chief", true, "钥匙归你。大门、屋顶，还有屋顶上睡觉的那只，都归你。"),
            new("you", false, "我只是出门买个猫粮……"),
            new("chief", true, "每一任房东都是这么说的。"),
        ]),
        (7,
        [
            new("chief", true, "你来之前，有位姑娘来按过门铃。那天在下雨，门上也没有写名字。"),
            new("lodger", true, "请问……有人吗？门没锁，我先进来了。"),
            new("you", false, "那她后来呢？"),
        ]),
    ];

    /// <summary>The picture that goes up and leaves room for the names.</summary>
    const float Up = 2100;

    int _curGuideStep, _curDialogStep;
    bool _wide;
    ComicSaying? _lastLeft, _lastRight;

    protected override void Begin()
    {
        StopRoutines();
        AudioManager.StopAll();
        AudioManager.PlayCustomBGM(AudioNameEnum.BGM_Comic);
        _set.Active = _black.Active = false;
        _skipBtn.Active = _bg.Active = true;
        _bg.KillTweens();
        _bg.Position = default;
        _curGuideStep = 0;
        _scene.Position = default;
        Arrange();
        ShowPage();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        OnBack(() => { if (_set.Active) _set.Back(); else OnClickSwitch(); });
        OnRead(OnClickSwitch);
    }

    protected override void OnTouchClick(Touch touch) { if (!_set.Active) OnClickSwitch(); }

    void OnClickSwitch()
    {
        _sayings.FinishTweensWithin();
        if (_curGuideStep >= _guide.Length) return;
        var lines = _guide[_curGuideStep].Lines;
        if (++_curDialogStep > lines.Length)
        {
            if (_curGuideStep == 0 && !_black.Active) _black.Active = true;
            else SwitchGuideStep();
            return;
        }
        var line = lines[_curDialogStep - 1];
        var saying = new ComicSaying(line.Who, line.Words, line.Left, answers: line.Left ? _lastRight : _lastLeft);
        _sayings.Add(saying);
        ref var before = ref line.Left ? ref _lastLeft : ref _lastRight;
        before?.Destroy();
        before = saying;
        saying.MoveShow();
        _arrow.Active = false;
    }

    void SwitchGuideStep()
    {
        if (_black.Active) _black.End();
        if (_curGuideStep == 1) AudioManager.PlayAudioEffect(AudioNameEnum.Voice_Hecai);
        if (++_curGuideStep < _guide.Length) ShowPage();
        else ShowSet();
    }

    void ShowPage()
    {
        (_curDialogStep, _lastLeft, _lastRight) = (0, null, null);
        _sayings.Refill();
        _page.Number = _guide[_curGuideStep].Picture;
        if (!_wide) Motion.FadeIn(_page, 0.2f);
        _arrow.Active = true;
    }

    /// <summary>The picture goes up, and there lie pen and paper.</summary>
    void ShowSet()
    {
        (_curGuideStep, _skipBtn.Active, _arrow.Active) = (_guide.Length, false, false);
        _sayings.Refill();
        _set.Begin();
        if (_wide) _bg.Active = false;
        else _bg.MoveToY(Engine.View.Seen.Top - Up, 1, Ease.InOutCubic).Then(() => _bg.Active = false);
    }

    /// <summary>In a wide window all happens in the place itself, and the form lies at its side, as pages do.</summary>
    protected override void LateTick()
    {
        if (_wide != Page.HasRoom)
        {
            Arrange();
            if (!_set.Active) ShowPage();
        }
        if (!_wide) return;
        _scene.Show(_set.Active ? _set.Picture : _guide[_curGuideStep].Picture);
        _scene.Position.X = Motion.Nearer(_scene.Position.X, _set.Active ? -Engine.View.Width / 2 : 0);
    }

    void Arrange()
    {
        _wide = Page.HasRoom;
        _scene.Active = _desk.IsBare = _wide;
        _paper.Active = _page.Active = !_wide;
    }

    internal void OnSkipClick()
    {
        _black.Active = false;
        ShowSet();
    }

    void EndManhua()
    {
        Dismiss();
        AudioManager.StopAll();
        AudioManager.PlayBGM();
        GameManager.selfGame.OpeningTold();
    }
}
