using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Shows after a login, now and then, what is going on in the town.</summary>
public sealed partial class UILoginPopup : UIBaseFullRect
{
    List<CfgSocialActivity> _cards = [];
    int _pageSelected;

    static List<CfgSocialActivity> Cards => ConfigManager.Instance._cfgSocialActivity.FindAll(row => row.AvaliableLogin && UIManager.Has(row.Page));
    /// <summary>Something goes on to which the player can go. Only then is it worth his time.</summary>
    public static bool HasNews => Cards.Count > 0;

    public override void Open(params object[] args)
    {
        base.Open(args);
        _cards = Cards;
        _dots.Count = _cards.Count;
        _left.Active = _right.Active = _dots.Active = _cards.Count > 1;
        ShowCard(0);
    }

    /// <summary>Counted round: before the first comes the last.</summary>
    void ShowCard(int id)
    {
        if (_cards.Count == 0) return;
        _pageSelected = _dots.On = (id + _cards.Count) % _cards.Count;
        _card.Source = _cards[_pageSelected].banner;
        _name.Text = _cards[_pageSelected].Name;
    }

    void OnClickPageLeft() => ShowCard(_pageSelected - 1);
    void OnClickPageRight() => ShowCard(_pageSelected + 1);

    void OnClickCard()
    {
        if (_cards.Count > 0) UIActivityCenter.OpenActivity(_cards[_pageSelected]);
    }

    static void OnClickMonthCard() => UIMall.Show(UIMall.Catergry.Package);
    static void OnClickMonthSign() => UIManager.Show(GameManager.selfGame._signMonth.today > 0 ? UIType.MonthSign : UIType.Sign, CanvasLayer.Top);

    public override void Hide()
    {
        base.Hide();
        // What was earned while the player was away comes next.
        GameManager.selfGame.ProceedPopup();
    }
}
