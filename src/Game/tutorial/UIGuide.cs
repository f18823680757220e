using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The guide book: pages of contents, then a page for each row of its table. The number of a row opens that page alone.</summary>
public sealed partial class UIGuide : Panel<UIGuide, int?>
{
    int _contentInd, _lastCatalog;

    static List<CfgGuide> Rows => ConfigManager.Instance._cfgGuides;
    static int MaxPage => Rows.Max(r => r.page);
    static bool IsChapter(CfgGuide row) => row.page > 0;

    protected override void Begin()
    {
        _lastCatalog = 0;
        _contentInd = What != null ? MaxPage + Math.Max(0, Rows.FindIndex(r => r.uid == What)) : 0;
        (_foot.Active, _pageAni.Active) = (What == null, false);
    }

    public override void Refresh()
    {
        bool contents = _contentInd < MaxPage;
        if (contents) ShowCatalog();
        else ShowContent(Rows[_contentInd - MaxPage]);
        (_catalog.Active, _content.Active) = (contents, !contents);
        _pageTxt.Text = $"第 {_contentInd + 1}/{MaxPage + Rows.Count} 页";
        (_catalogBtn.Active, _leftBtn.Active, _rightBtn.Active) = (!contents, _contentInd > 0, _contentInd < MaxPage + Rows.Count - 1);
    }

    void OnLeftClick() => TurnTo(_contentInd - 1);
    void OnRightClick() => TurnTo(_contentInd + 1);
    void OnCatalogClick() => TurnLeaf(_lastCatalog, back: true);

    void OnGuideClick(CfgGuide row)
    {
        _lastCatalog = _contentInd;
        TurnLeaf(MaxPage + Rows.IndexOf(row), back: false);
    }

    /// <summary>A leaf goes off the new page, or back over the old one.</summary>
    void TurnLeaf(int page, bool back)
    {
        if (!back || Motion.Less) TurnTo(page);
        if (Motion.Less) return;
        (_pageAni.Active, _pageAni.Scale) = (true, new(back ? 0 : 1, 1));
        _pageAni.ScaleTo(back ? 1 : 0, 1, 0.3f, Ease.InOutSine).Then(() =>
        {
            _pageAni.Active = false;
            if (back) TurnTo(page);
        });
    }

    void TurnTo(int page)
    {
        _contentInd = page;
        Refresh();
    }
}
