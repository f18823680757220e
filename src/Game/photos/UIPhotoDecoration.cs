using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Backdrops and things for the photo studio.</summary>
public sealed class UIPhotoDecoration : Panel<UIPhotoDecoration>
{
    const int Across = 3;

    Tabs _tabs = null!;
    GridView<UIPhotoDecorationItem> _contents = null!;
    List<CfgPhotography> _data = [];

    protected override Element View() => new Window("道具铺")
    {
        new Print("photo/head-shop").Sized(924, 260),
        new Row(12) { new Purse(Coins.Bananas, small: true) { Own = true }, new Purse(Coins.Diamonds, small: true) { Own = true },
            new Purse(Coins.SunPetals, small: true) { Own = true }, new Purse(Coins.MoonPetals, small: true) { Own = true } }.Centred(),
        (_tabs = new Tabs("背景", "摆件") { OnSelect = _ => Show() }),
        (_contents = new GridView<UIPhotoDecorationItem>(Across, () => new UIPhotoDecorationItem().Sized(0, 320)) { OnFill = (cell, i) => cell.Show(_data[i]),
            OnTap = cell => UIPhotoDecorationDetail.Show(cell.Id) }),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnSwitchChange, _contents.Refresh);
    }

    public override void Refresh()
    {
        GameManager.selfGame._switchData.CheckRecipe(Opens.Backdrop);
        Show();
    }

    void Show()
    {
        _data = ConfigManager.Instance._cfgPhotography.FindAll(row => row.IsBackground == (_tabs.Selected == 0));
        _contents.Reload(_data.Count);
    }
}

/// <summary>One of them: its price, as long as the player does not have it.</summary>
public sealed class UIPhotoDecorationItem : Plate
{
    readonly Picture _image = new Picture().Pin(Place.Top, 0, 20).Sized(200, 190);
    readonly Label _name = new Label("", Ink.Body, bold: true) { Align = Place.Centre, Least = 22 }.Pin(Place.Top, 0, 214);
    readonly Cost _cost = new Cost().Pin(Place.Top, 0, 256);
    readonly Tag _owned = new Tag("已有", Pal.Leaf).Pin(Place.Top, 0, 256);

    public UIPhotoDecorationItem()
    {
        foreach (var part in new Element[] { _image, _name, _cost, _owned }) Add(part);
    }

    public string Id { get; private set; } = "";

    public void Show(CfgPhotography row)
    {
        Id = row.id;
        (_image.Source, _name.Text) = (row.iconRes, row.Name);
        _name.Sized(250, 36);
        _owned.Active = row.IsOwned;
        _cost.Active = !row.IsOwned;
        if (_cost.Active) _cost.Show(row.costCurMap);
    }
}

/// <summary>A closer look at a backdrop or thing, which can be bought there.</summary>
public sealed class UIPhotoDecorationDetail : Panel<UIPhotoDecorationDetail, string>
{
    readonly Picture _image = new Picture().Sized(600, 640);
    readonly Tag _decoType = new("");
    readonly Cost _cost = new();
    Dialog _dialog = null!;
    Button _leave = null!, _buy = null!;
    CfgPhotography _config = null!;

    protected override Element View() => _dialog = new Dialog("", _leave = new Button("", Close), _buy = new Button("购买", OnBuyClick, Kind.Main) { Costs = true }) { _image.Centred(), _decoType.Centred(), _cost.Centred() };

    public override void Refresh()
    {
        _config = ConfigManager.Instance.GetCfgPhotography(What)!;
        (_dialog.Title, _image.Source, _decoType.Text) = (_config.Name, _config.iconRes, _config.IsBackground ? "照相场景" : "装饰物");
        _cost.Active = !_config.IsOwned;
        _leave.Text = _config.IsOwned ? "知道了" : "再想想";
        _buy.Active = !_config.IsOwned;
        if (_cost.Active) _cost.Show(_config.costCurMap);
    }

    void OnBuyClick()
    {
        foreach (var (currency, price) in _config.costCurMap)
            if (!GameManager.selfGame.MoneyCheck(currency, price))
            {
                UIManager.ShowHint($"{ConfigManager.Instance.GetCfgProp(currency)?.Name}不足", 3);
                return;
            }
        GameManager.network.PhotoBuy(What, Close);
    }
}
