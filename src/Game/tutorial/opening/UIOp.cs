using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// The first that a new player sees: a kitten leads him from the rain into the town. He reads, and touches what it shows him.
/// </summary>
public sealed partial class UIOp : Element
{
    const float _sentenceDelay = 0.25f;

    static readonly string[] _words =
    [
        "又到了去给主子们买东西的日子~",
        "今天这店门口怎么多了个纸箱？看看里面是什么！",
        "啊！好可爱的小橘！",
        "小橘，你是被谁丢在这儿的吗？",
        "啊，太可爱了，我不行了，摸摸你！",
        "小橘你去哪？",
        "跟去看看吧！",
        "奇怪，有个罐头，还有个垫子，这是它的家吗？",
        "这是要我帮它打开这个罐头的意思吗？",
        "帮帮它吧，这么聪明的小可爱。",
        "（罐头发出了一阵奇怪的光）",
        "啊……为什么头好晕啊……",
        "喵~喵~喵（今天的任务完成了，族长一定会夸我的）",
        "喵~喵~喵（唉，啥时候我们的通道才能做得大一些）",
        "就这样，我晕头晕脑地来到了一座小镇……",
    ];

    /// <summary>Box, nose, corner and can.</summary>
    static readonly Vector2[] _clicks = [new(700, 1320), new(520, 1120), new(780, 1400), new(360, 1340)];

    static readonly Func<OpScene>[] _scenes =
    [
        () => new("opening/back-1", "opening-1", "1"),
        () => new("opening/back-2", "opening-2", "3"),
        () => new("opening/back-3", "opening-3", "6"),
        () => new("opening/back-4", "opening-4", "7"),
        () => new("opening/back-4", "opening-5", "11"),
        () => new("opening/back-5"),
    ];

    OpScene _scene = null!;
    OpScene? _next;
    int _index;
    bool _touched, _clicked, _end;

    public bool IsOver => _end;

    protected override void OnStarted()
    {
        AudioManager.PlayCustomBGM(AudioNameEnum.BGM_Comic);
        AudioManager.PlayAudioEffect(AudioNameEnum.Op_Miao, delayTime: 1.33333f);
        Run(_dialogs.Count > 0 ? PlayStoryDialog() : Animation());
    }

    protected override void OnActivated()
    {
        OnBack(() => _touched = true);
        OnRead(() => { if (_click.Active) OnClick(); else _touched = true; });
    }

    protected override void OnTouchDown(Touch touch) => _touched = true;
    protected override void Tick() { if (UILoading.Shown == null) _ways.Active = true; }

    IEnumerator<Wait?> Animation()
    {
        Show(0);
        _scene.Play("1");
        yield return Lines(2);
        yield return Click(0);

        _content.PivotTo(_clicks[0] / _content.Size);
        yield return Wait.For(_content.ScaleTo(1.5f, 0.5f, Ease.InQuad));
        yield return Close(_clicks[0], 0.3f);
        yield return Wait.Seconds(0.2f);
        Show(1);
        _scene.Play("3", loop: false);
        yield return Wait.For(_black.FadeTo(0, 0.1f));
        yield return _scene.Played("3");
        _scene.Play("4");
        AudioManager.PlayAudioEffect(AudioNameEnum.ClickClerk);
        yield return Lines(3);
        yield return Click(1);

        DataTrackManager.Emit("Game_1Op_hitnose", "点击橘猫鼻子");
        AudioManager.PlayAudioEffect(AudioNameEnum.Op_Run);
        _scene.Play("5", loop: false);
        yield return _scene.Played("5");
        Show(2);
        _scene.Play("6", loop: false, then: "deng");
        yield return _scene.Played("6");
        yield return Lines(2);
        yield return Click(2);

        DataTrackManager.Emit("Game_1Op_hitwall", "点击墙角");
        Show(3);
        _scene.Play("7", loop: false);
        yield return _scene.Played("7");
        _scene.Play("8");
        AudioManager.PlayAudioEffect(AudioNameEnum.ClickClerk);
        yield return Lines(3);
        yield return Click(3);

        DataTrackManager.Emit("Game_1Op_hitcan", "点击罐头");
        AudioManager.PlayAudioEffect(AudioNameEnum.Op_Can, delayTime: 1.53333f);
        _scene.Play("9", loop: false, then: "10");
        yield return Lines(2);

        HideWords();
        Show(4);
        AudioManager.PlayAudioEffect(AudioNameEnum.ClickClerk);
        _scene.Play("11", loop: false, then: "12");
        yield return Lines(2);

        HideWords();
        yield return Close(new(440, 1400), 0.5f);
        Show(5);
        AudioManager.PlayAudioEffect(AudioNameEnum.Op_Travel);
        _black.Middle = _content.Size / 2;
        _black.To(new Vector2(View.Seen.Width, View.Seen.Height).Length(), 0.6f).Then(() => _black.Active = false);
        // Down to the town.
        _content.PivotTo(new(0.5f, 0.47f));
        _content.ScaleTo(1.25f, 9, Ease.OutQuad);
        yield return Lines(1);
        End(skip: false);
    }

    /// <summary>The scene after it soon lies behind it, so that all its pictures are there when its turn comes.</summary>
    void Show(int scene)
    {
        _content.KillTweens();
        _content.PivotTo(default);
        (_content.Scale, _content.Position) = (Vector2.One, default);
        _scene?.Destroy();
        _scene = _next ?? _scenes[scene]();
        _next = null;
        _content.Add(_scene);
        _scene.ToFront();
        if (scene + 1 < _scenes.Length) Call(Prepare, 0.6f);

        void Prepare()
        {
            _content.Add(_next = _scenes[scene + 1]());
            _next.ToBack();
        }
    }

    // ---- what the player reads and touches --------------------------------------------------------

    Wait Lines(int count) => Wait.For(ShowWords(count));

    /// <summary>One touch shows the rest of a line, the next one goes on.</summary>
    IEnumerator<Wait?> ShowWords(int count)
    {
        for (; count > 0; count--)
        {
            if (!_wordsPanel.Active) { _wordsPanel.Active = true; Motion.FadeIn(_wordsPanel, 0.18f); }
            _wordsTxt.Write(_words[_index++]);
            yield return Wait.For(Type(_wordsTxt));
            yield return Wait.Seconds(_sentenceDelay);
            _wordsArrow.Active = true;
            _touched = false;
            yield return Wait.Until(() => _touched);
            _wordsArrow.Active = false;
        }
    }

    IEnumerator<Wait?> Type(Written words)
    {
        yield return null;
        _touched = false;
        while (!words.Done)
        {
            if (_touched) words.Complete();
            yield return null;
        }
    }

    void HideWords() => _wordsPanel.Active = false;

    Wait Click(int index)
    {
        HideWords();
        _click.Position = _clicks[index];
        _click.Active = _hand.Active = true;
        _clicked = false;
        return Wait.Until(() => _clicked);
    }

    void OnClick()
    {
        _clicked = true;
        _click.Active = _hand.Active = false;
    }

    Wait Close(Vector2 middle, float seconds)
    {
        (_black.Active, _black.Alpha, _black.Middle, _black.Hole) = (true, 1, middle, Iris.Open);
        return Wait.For(_black.To(0, seconds));
    }

    // ---- end --------------------------------------------------------------------------------------

    void OnSkipClick()
    {
        if (_end) return;
        AudioManager.StopAll();
        End(skip: true);
    }

    /// <summary>What follows lies below already when the last picture fades.</summary>
    void End(bool skip)
    {
        _end = true;
        Touchable = false;
        StopRoutines();
        if (skip) Destroy(); else this.FadeTo(0, 1).Then(Destroy);
        GameManager.selfGame.FinishTutorial(EnumTutorial.Op);
        GameManager.selfGame.CheckTutorial();
        // Who has seen enough wants no second story.
        if (skip) UIGuideManHua.Shown?.OnSkipClick();
    }
}

partial class UIManager
{
    /// <summary>Tells the opening story, over everything.</summary>
    /// <param name="dialogs">To be shown in its place.</param>
    public static void ShowOp(params IReadOnlyList<UIOp.TutorialDialog> dialogs)
    {
        if (!InOp) App.Current.Canvas(CanvasLayer.Network).Add(new UIOp(dialogs));
    }

    public static bool InOp => App.Current.Canvas(CanvasLayer.Network).All<UIOp>().Any(story => !story.IsOver);
}
