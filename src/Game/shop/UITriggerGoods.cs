using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>An offer that shows itself for some hours.</summary>
public sealed class UITriggerGoods : Panel<UITriggerGoods, string>
{
    readonly Print _picture = new Print().Fill();
    readonly Paragraph _desc = new() { Align = Place.Centre };
    /// <summary>Somebody, or a car, instead of a picture.</summary>
    readonly OfferStage _stage = new();
    Element _pack = null!;
    readonly Row _things = new(16, wrap: true);
    readonly Note _labTips = new();
    readonly Label _labTimer = new("", Ink.Body, true);
    readonly Price _price = new() { Due = true };
    Window _window = null!;
    Button _buy = null!;

    static GameData Game => GameManager.selfGame;

    /// <summary>Some offers have a button on the main screen.</summary>
    const int OnMainScreen = 1;
    public static long CurrentEnd => Game._switchData.GetActivedTriggerGoods(OnMainScreen, out long end) == null ? 0 : end;
    public static void ShowCurrent() { if (Game._switchData.GetActivedTriggerGoods(OnMainScreen, out _) is { } offer) Game._switchData.Present(offer); }

    CfgShopGoods Row => ConfigManager.Instance.GetCfgShopGoods(What)!;

    protected override Element View() => _window = new Dialog("", _buy = new Button("", () => GamePay.Buy(Row, Close), Kind.Main) { Costs = true })
    {
        // On the right the pictures leave room for the words.
        (_pack = new Element { _picture, new Card { _desc }.Box(492, 80, 308, 170) }.Sized(828, 330)).Centred(),
        _stage.Centred(),
        _things.Centred(), new Row(24) { _labTips, new Space(), new Picture("signs/clock").Sized(40, 40), _labTimer }, _price.Centred(),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnCurrencyChange, Refresh);
        EverySecond(RefreshTimer, first: 0);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Game._switchData.LeaveInPeace();
    }

    protected override void Begin()
    {
        // It may have come by itself, under a finger that was busy in the house.
        if (App.Current.Input.Acting == null) _buy.Offered();
        (_window.Title, _picture.Source, _desc.Text, _labTips.Text) = (Row.Title, Row.Picture, Row.Words, $"永久限购{Row.limitNum}次");
        _things.Refill(Row.Rewards.items.Select(thing => Cell.Of(thing.itemType, thing.itemNum).Sized(150, 150)));
        _stage.Active = _stage.Show(Row);
        _pack.Active = _things.Active = !_stage.Active;
        RefreshTimer();
    }

    public override void Refresh()
    {
        _price.Active = !Row.IsRmd;
        if (_price.Active) (_price.Currency, _price.Amount) = (Row.CurrencyID, Row.CurrencyNum);
        _buy.Text = Row.IsRmd ? $"￥{Row.costMoney}" : _stage.Active ? _stage.Word : "购买";
        _buy.Why = OfferStage.WhyNot(Row);
    }

    void RefreshTimer()
    {
        double left = ((Game._shop.GetTriggerGoods(What)?.ems ?? 0) - Game._serverTimestamp) / 1000.0;
        _labTimer.Text = Numbers.Left(Math.Max(0, left));
        // Nobody knows of it while the server tells everything anew.
        if (left > 0 || !GameManager.network.LoginDone) return;
        Close();
        EventController.Invoke(EnumEvent.OnGoodsTimeEnd);
    }
}
