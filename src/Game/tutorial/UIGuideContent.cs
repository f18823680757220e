using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>
/// A chapter of the guide book as short films: <c>UIGuideContent.Show(("ZN03", null))</c>; with its place behind, one film alone.
/// </summary>
public sealed class UIGuideContent : Panel<UIGuideContent, (string Chapter, int? Film)>
{
    readonly UIGuideContentPage _page = new UIGuideContentPage().Sized(UIGuideContentPage.Wide, 560);
    readonly Dots _points = new();
    readonly Label _guideTitle = new("", Ink.Title, true);
    readonly Paragraph _words = new("", Ink.Strong) { Align = Place.Top };
    readonly Note _hint = new("影片还在路上，先看看字吧");
    Round _btnLeft = null!, _btnRight = null!;
    Button _replay = null!;

    protected override Element View() => new Window("攻略影片", 940, 1320)
    {
        _page.Centred(), _points.Centred(), _guideTitle.Centred(), _words, _hint.Centred(), new Space(),
        new Row(24)
        {
            (_btnLeft = new Round(Sign.Back, () => _page.Leaf(-1)) { Name = "previous", Sound = "page" }), new Space(),
            (_replay = new Button("再看一遍", _page.Play)).Sized(300, 88), new Space(),
            (_btnRight = new Round(Sign.Next, () => _page.Leaf(1)) { Name = "next", Sound = "page" }),
        },
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<int>(EnumEvent.OnGuidePageShow, OnGuidePageShow);
        this.Listen(EnumEvent.OnGuidePageEnd, () => _replay.Active = true);
        this.Listen(EnumEvent.OnGuidePageError, () => _hint.Active = true);
    }

    protected override void Begin()
    {
        var (chapter, film) = What;
        _points.Active = _btnLeft.Active = _btnRight.Active = film == null;
        _page.Films = ConfigManager.Instance._cfgGuides.FindAll(row => row.page == 0 && row.id == chapter);
        if (_page.Films.Count > 0) _page.Show(film ?? 0);
        else
        {
            Log.Error($"missing guide page  : {chapter}");
            Hide();
        }
    }

    void OnGuidePageShow(int index)
    {
        _hint.Active = _replay.Active = false;
        (_points.Count, _points.On) = (_page.Films.Count, index);
        (_guideTitle.Text, _words.Text) = (_page.Films[index].SubName, GameTexts.ToColoredString(_page.Films[index].Content));
    }
}

/// <summary>The screen of it: the view travels over the picture of the page.</summary>
public sealed class UIGuideContentPage : Element
{
    public const float Wide = 828;
    /// <summary>So long a film may take to come, and so long it runs.</summary>
    const float Patience = 5, Length = 6;
    /// <summary>That of the pictures, which are seen from their upper to their lower edge.</summary>
    const float Corner = 70;

    readonly Picture _image = new Picture { Fit = Fit.Cover }.Box(0, 0, Wide, Wide);
    int _index;
    float _timer;
    bool _runs;

    public UIGuideContentPage() => Add(_image);

    public List<CfgGuide> Films = [];

    public void Show(int index)
    {
        _index = Math.Clamp(index, 0, Films.Count - 1);
        Play();
    }

    /// <summary>After the last comes the first.</summary>
    public void Leaf(int way) => Show((_index + way + Films.Count) % Films.Count);

    public void Play()
    {
        _image.KillTweens();
        (_image.Source, _image.Position, _timer, _runs) = (Films[_index].icon, default, Patience, false);
        EventController.Invoke(EnumEvent.OnGuidePageShow, _index);
    }

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        using var edge = new SKRoundRect(Rect, Corner);
        canvas.ClipRoundRect(edge, antialias: true);
    }

    protected override void LateTick()
    {
        if (_runs || _timer <= 0) return;
        if (App.Current.Pictures.SizeOf(_image.Source).IsEmpty)
        {
            if ((_timer -= App.Current.Clock.Delta) <= 0) EventController.Invoke(EnumEvent.OnGuidePageError);
            return;
        }
        _runs = true;
        _image.MoveTo(0, Height - Wide, Length, Ease.InOutSine).Then(() => EventController.Invoke(EnumEvent.OnGuidePageEnd));
    }
}
