using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UIGuide
{
    /// <summary>It keeps its room where there is nothing more to leaf through.</summary>
    const float Arrow = 84;

    readonly Column _catalog = new(20), _content = new(28);
    readonly Print _image = new();
    readonly Label _title = new(size: Ink.Title, bold: true);
    readonly Paragraph _words = new(size: Ink.Strong) { Align = Place.Top };
    /// <summary>A leaf that is turned over the page.</summary>
    readonly Paper _pageAni = new Paper { Radius = 32 }.Box(14, 56, 988, 1480);
    readonly Label _pageTxt = new(size: Ink.Body) { Colour = Pal.Muted };
    Row _foot = null!;
    Button _catalogBtn = null!;
    Round _leftBtn = null!, _rightBtn = null!;

    protected override Element View()
    {
        _content.Add(new Space(40));
        _content.Add(_image.Centred());
        _content.Add(_title.Centred());
        _content.Add(_words);
        return new Window("攻略", height: 1560)
        {
            _catalog,
            _content,
            (_foot = new Row(24)
            {
                new Element { (_leftBtn = new Round(Sign.Back, OnLeftClick) { Sound = "page" }).Fill() }.Sized(Arrow, Arrow),
                new Space(), _pageTxt, (_catalogBtn = new Button("目录", OnCatalogClick) { Sound = "page" }).Sized(0, 68), new Space(),
                new Element { (_rightBtn = new Round(Sign.Next, OnRightClick) { Sound = "page" }).Fill() }.Sized(Arrow, Arrow),
            }).Box(46, 1394, 924, 88),
            _pageAni,
        };
    }

    void ShowCatalog()
    {
        _catalog.Refill();
        foreach (var chapter in Rows.Where(r => r.page == _contentInd + 1))
        {
            if (_catalog.Children.Count > 0) _catalog.Add(new Space(8));
            _catalog.Add(new Row(16) { new Heading(chapter.Title), new Space(), new Button("看影片", () => UIGuideContent.Show((chapter.id, null))).Sized(0, 68) });
            foreach (var row in Rows.Where(r => r.id == chapter.id && !IsChapter(r)))
            {
                var line = new ListRow(new Picture(row.icon), row.SubName, "", () => OnGuideClick(row)) { Sound = "page" };
                line.Add(new Note($"{MaxPage + Rows.IndexOf(row) + 1}"));
                _catalog.Add(line);
            }
        }
    }

    void ShowContent(CfgGuide row)
    {
        (_image.Source, _title.Text, _words.Text) = (row.icon, IsChapter(row) ? row.Title : row.SubName, GameTexts.ToColoredString(row.Content));
        _image.Sized(IsChapter(row) ? 924 : 800, IsChapter(row) ? 420 : 800);
    }
}
