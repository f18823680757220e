using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A strip below a panel that wants more bananas than the player has: an advert brings some. It goes with that panel.</summary>
public sealed class UIAdBananaShortage : Panel<UIAdBananaShortage, (int Missing, UIType Panel)>
{
    const string _adId = CfgAd.Bananas;
    const int Least = 5000;
    const float Wide = 924, High = 200, Foot = 28;

    readonly Label _bananaNum = new("", 40, bold: true) { Align = Place.Left };
    readonly Label _how = new("", Ink.Note) { Align = Place.Left, Least = 24 };
    readonly Plate _content;
    int _delta;
    /// <summary>With so many bananas he needs it no more.</summary>
    int _enough;

    public UIAdBananaShortage() => _content = new Plate
    {
        new Picture("adverts/banner-banana").Fill(),
        _bananaNum.Box(36, 30, 430, 56),
        _how.Box(36, 88, 430, 44),
    };

    protected override Element View()
    {
        (_content.Tapped, _content.Costs) = (OnAdsClick, true);
        return new FullWindow { _content.Sized(Wide, High).Pin(Place.Bottom) };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<int>(EnumEvent.OnUIHide, OnUIHide);
        this.Listen(EnumEvent.OnMoneyChange, () => { if (GameManager.game.Money >= _enough) Close(); });
        this.Listen(Refresh, EnumEvent.OnAdTicketChange, EnumEvent.OnAdAll);
    }

    public override void Refresh() => _how.Text = AdManager.Way + "就能领";

    protected override void Begin()
    {
        _enough = GameManager.game.Money + What.Missing;
        _delta = Math.Max(Least, ConfigManager.Instance._cfgConstant.advertBanana);
        _bananaNum.Text = $"香蕉不够？送你 {Numbers.Of(_delta)}";
        _content.FinishTweens();
        OnWindowChange();
        _content.Position.Y = High;
        _content.MoveToY(-Foot, 0.5f, Ease.OutBounce);
    }

    /// <summary>It lies below the panel that wants them, also where that stands at the side.</summary>
    protected override void OnWindowChange() => _content.Position.X = Page.Under(this)?.Home ?? 0;

    void OnUIHide(int ui) { if (ui == (int)What.Panel) Close(); }

    void OnAdsClick()
    {
        Close();
        AdManager.Instance.Ask(new() { adid = _adId, banana = _delta });
    }
}
