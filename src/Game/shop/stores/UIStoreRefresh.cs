using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Offers new goods for a shop, told by its id, at a price that rises each time.</summary>
public sealed class UIStoreRefresh : Panel<UIStoreRefresh, string>
{
    readonly UIProp _prop = new UIProp().Sized(200, 200).Centred();
    readonly Paragraph _costTxt = new() { Align = Place.Top };
    readonly Note _costNum = new();
    (string Id, int Num) _cost;

    protected override Element View() => new Dialog("请店主补货", new Button("再想想", Close), new Button("补货", OnConfirmClick, Kind.Main) { Costs = true }) { _prop, _costTxt, _costNum.Centred() };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnShopRefresh, () => { if (IsFree) Gone(); });
    }

    /// <summary>A new day has come, and the first time costs nothing again.</summary>
    bool IsFree => GameManager.game._shop.GetShopFreeCount(What) > 0;

    public override void Refresh()
    {
        if (IsFree) { Gone(); return; }
        int left = GameManager.game._shop.GetShopRefreshCount(What);
        var shop = ConfigManager.Instance.GetCfgShop(What)!;
        var (id, num) = shop.RefreshCost(left).Last();
        _cost = (id, num);
        _prop.Show(id);
        _prop.Amount = Numbers.Of(num);
        _costTxt.Text = GameTexts.ToColoredString($"是否消耗[{num}]{ConfigManager.Instance.GetCfgProp(id)?.Name}来对该商店的商品进行补货?");
        _costNum.Text = $"剩余次数:{left}/{shop.refreshNum}";
    }

    void OnConfirmClick()
    {
        if (UIProp.Owned(_cost.Id) < _cost.Num)
        {
            if (_cost.Id == Coins.Diamonds) { UIDiamondShortage.Show(null); return; }
            MessageBox.Ask("", $"{ConfigManager.Instance.GetCfgProp(_cost.Id)?.Name}不足,是否购买?", "去商城", () => UIMall.Show(UIMall.Catergry.Fire));
            return;
        }
        GameManager.network.RefReshShopGoodsList(What, ShopRefreshEnum.TICKET, () =>
        {
            Close();
            UIStoreRefreshAni.Show();
        });
    }
}

/// <summary>Offers new goods for a store ticket, or for an advert.</summary>
public sealed class UIStoreRefreshConfirm : Panel<UIStoreRefreshConfirm, string>
{
    const string Advert = CfgAd.NewGoods, AdvertType = "ADT008";

    readonly Paragraph _words = new() { Align = Place.Top };
    readonly UIProp _prop = new UIProp().Sized(200, 200).Centred();
    Window _window = null!;
    Button _btn = null!;

    static GameData Game => GameManager.game;
    CfgShop Row => ConfigManager.Instance.GetCfgShop(What)!;
    int Left => Game._shop.GetShopRefreshCount(What);
    int Price => Row.RefreshCost(Left).GetValueOrDefault(Coins.StoreTickets, 1);

    protected override Element View() => _window = new Dialog("", new Button("再想想", Close), _btn = new Button("", OnClick, Kind.Main) { Costs = true }) { _prop, _words };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnAdAll, EnumEvent.OnShopRefresh);
        EverySecond(Refresh);
        if (Game._adAll == null) GameManager.network.Request("ADVERT_GET_ALL_INFO");
    }

    public override void Refresh()
    {
        // On a new day the first time costs nothing again.
        if (Game._shop.GetShopFreeCount(What) > 0) { Gone(); return; }
        bool ticket = Game.StoreTicket >= Price, skips = AdManager.Skips;
        var (act, does) = ShopData.Changes(What) ? ("换一批", "换一批新货") : ("补货", "把货架补满");
        _window.Title = act;
        _prop.Show(ticket || !AdManager.TakesTicket ? Coins.StoreTickets : AdManager.Ticket);
        _words.Text = ticket ? $"用{Price}张商店券，{does}？\n剩余次数:{Left}/{Row.refreshNum}" : $"商店券不够了。{AdManager.Way}，也能{does}。";
        double wait = (Game.GetAdNextTime(AdvertType) - Game._serverTimestamp) / 1000.0;
        _btn.Text = ticket || skips ? act : wait > 0 ? Numbers.Left(wait) : "好的呢";
        _btn.Why = ticket ? null : !Game.IsAdNumAvailable(AdvertType) ? "今天换过很多次了，明天再来吧" : wait > 0 ? "广告冷却中，请耐心等待" : null;
    }

    void OnClick()
    {
        Close();
        if (Game.StoreTicket >= Price)
        {
            GameManager.network.RefReshShopGoodsList(What, ShopRefreshEnum.TICKET, Renewed);
            return;
        }
        AdManager.Instance.Ask(new() { adid = Advert, shopId = What }, Renewed);
    }

    static void Renewed()
    {
        UIManager.ShowHint("商店已刷新");
        UIStoreRefreshAni.Show();
    }
}

/// <summary>A clerk hurries past with a full basket: there are new goods.</summary>
public sealed class UIStoreRefreshAni : Panel<UIStoreRefreshAni>
{
    const float Wide = 420, Seconds = 1.3f;

    readonly FigureView _skel = new FigureView("clerk", "C002").Box(0, 60, 320, 320);
    readonly Element _runner;

    public UIStoreRefreshAni() => _runner = new Element { _skel, new Picture("shops/basket-full").Box(210, 150, 200, 200) }.Box(-Wide, 760, Wide, 400);

    protected override Element View() => new Element { _runner }.Fill();

    protected override void Begin()
    {
        AudioManager.PlayCustomAudioEffect("meishu/yinxiao/tongyong/BuHuo");
        _skel.Player?.Play(0, "zhengchang/xingzou");
        _runner.KillTweens();
        _runner.Position.X = Engine.View.Seen.Left - Wide;
        _runner.MoveToX(Engine.View.Seen.Right, Seconds).Then(Close);
    }
}
