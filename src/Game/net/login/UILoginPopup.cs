using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Shows after a login, now and then, what is going on in the town.</summary>
public sealed partial class UILoginPopup : Panel<UILoginPopup>
{
    List<CfgSocialActivity> _cards = [];

    static List<CfgSocialActivity> Cards => ConfigManager.Instance._cfgSocialActivity.FindAll(row => row.AvaliableLogin);
    /// <summary>Something goes on to which the player can go. Only then is it worth his time.</summary>
    public static bool HasNews => Cards.Count > 0;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnFestivalChange, Refresh);
    }

    public override void Refresh()
    {
        _cards = Cards;
        _card.Active = UIMall.TakesMoney;
        _dots.Count = _cards.Count;
        _left.Circle = _right.Circle = _cards.Count;
        _dots.Active = _cards.Count > 1;
        _cardsGO.Content.Refill(_cards.Select((row, i) => new Banner(row.banner, () => UIActivityCenter.OpenActivity(row)).Box(i * Wide, 0, Wide, High)));
        _cardsGO.Content.Size = new(_cards.Count * Wide, High);
    }

    protected override void Tick()
    {
        _dots.On = _cardsGO.Page;
        _name.Text = _cards.ElementAtOrDefault(_cardsGO.Page)?.Name ?? "";
    }

    // Counted round: before the first comes the last.
    void OnClickPageLeft() => _cardsGO.Page = (_cardsGO.Page + _cards.Count - 1) % _cards.Count;
    void OnClickPageRight() => _cardsGO.Page = (_cardsGO.Page + 1) % _cards.Count;

    static void OnClickMonthCard() => UIMall.Show(UIMall.Catergry.Package);
    static void OnClickMonthSign() { if (GameManager.selfGame._signMonth.today > 0) UIMonthSign.Show(); else UISign.Show(); }

    public override void Hide()
    {
        base.Hide();
        GameManager.selfGame.ProceedPopup();
    }
}
