using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>
/// The opening story as a comic, for those who want less movement. Every second page turns by itself, the others wait for a touch;
/// who has no name yet is asked for one at the end.
/// </summary>
public sealed class UIOpComic : Panel<UIOpComic>
{
    const int Pages = 8;
    const float Stays = 2.4f, Turns = 0.35f;

    /// <summary>Below each page that waits.</summary>
    static readonly string[] _captions =
    [
        "下雨的晚上，我去给家里的猫买罐头。纸箱里坐着一只小橘，它看了我一眼，就跑。",
        "它要我打开一个罐头。我打开了，然后掉了进去。",
        "醒来时，我坐在一堆香蕉上。毛球族长说，这栋楼空了很久，钥匙归我。",
        "门铃响了，灯也亮了。只有门牌还空着。",
    ];

    readonly Element _pages = new Element().Sized(Engine.View.Width, Engine.View.Height);
    readonly ComicScene _scene = new();
    readonly Desk _desk = new();
    /// <summary>In a wide window the page and its words lie on paper of their own.</summary>
    readonly Paper _sheet = new Paper().Box(36, 24, 1008, 1464), _strip = new Paper { Radius = 44 }.Box(40, 1530, 1000, 370);
    readonly Written _text = new Written().Box(90, 1550, 900, 220);
    readonly Onward _arrow = new Onward().Sized(68, 68).Pin(Place.Bottom, 0, -28);
    readonly Round _skipBtn;
    int _page;
    bool _touched;

    public UIOpComic() => _skipBtn = Round.ToSkip(OnSkipClick);

    static bool IsNamed => GameManager.selfGame._nickName != "";

    protected override Element View() => new Element { _desk, _scene, _sheet, _pages, _strip, _text, _arrow, new FullWindow { UIAccountChange.WayBack(), _skipBtn } }.Fill();

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnUserNickNameChange, () => { if (IsNamed && _page == Pages) End(); });
        OnBack(OnActionClick);
        OnRead(OnActionClick);
    }

    protected override void Begin()
    {
        AudioManager.PlayCustomBGM(AudioNameEnum.BGM_Comic);
        (_skipBtn.Active, _page) = (true, 0);
        StopRoutines();
        Run(Tell());
    }

    /// <summary>In a wide window the story is told where it happens.</summary>
    protected override void LateTick()
    {
        bool wide = Page.HasRoom, place = ComicPage.IsPlace(_page);
        _desk.IsBare = _scene.Active = wide;
        _strip.Active = wide && _text.Active;
        _sheet.Active = wide && !place;
        _pages.Active = !wide || !place;
        (_pages.Scale, _pages.Position) = (new(wide ? 0.92f : 1), wide ? new(43, 56) : default);
        if (wide) _scene.Show(_page);
    }

    IEnumerator<Wait?> Tell()
    {
        for (int group = 0; group < _captions.Length; group++)
        {
            TurnPage();
            _touched = false;
            for (float left = Stays; left > 0 && !_touched; left -= App.Current.Clock.Delta) yield return null;
            if (_page == Pages - 1)
            {
                if (IsNamed) { End(); yield break; }
                _skipBtn.Active = false;
            }
            TurnPage();
            Say(group);
            _touched = false;
            yield return Wait.Until(() => _touched);
            if (_text.Done) continue;
            EventController.Invoke(EnumEvent.OnTextScriptTyperEnd);
            _touched = false;
            yield return Wait.Until(() => _touched);
        }
        AskForName();
    }

    void TurnPage()
    {
        _text.Active = _arrow.Active = false;
        var page = new ComicPage(++_page);
        var before = _pages.Children.LastOrDefault() as ComicPage;
        _pages.Add(page);
        Motion.FadeIn(page, Turns).Then(() => before?.Destroy());
    }

    void Say(int group)
    {
        _text.Active = _arrow.Active = true;
        _text.Write(_captions[group]);
    }

    protected override void OnTouchClick(Touch touch) => OnActionClick();

    void OnActionClick()
    {
        _touched = true;
        if (_page == Pages && !_skipBtn.Active && _text.Done && UISetUserName.Shown == null) AskForName();
    }

    static void AskForName() => UISetUserName.Show(false, CanvasLayer.Network);

    void OnSkipClick()
    {
        StopRoutines();
        if (IsNamed) { End(); return; }
        _skipBtn.Active = false;
        _page = Pages - 1;
        TurnPage();
        Say(_captions.Length - 1);
        AskForName();
    }

    void End()
    {
        StopRoutines();
        Dismiss();
        AudioManager.ResetBGM();
        GameManager.selfGame.OpeningTold();
    }
}
