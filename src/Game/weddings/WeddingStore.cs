using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A store with a few goods for the wedding: a touch chooses, the button buys. Once the wedding has got further, it closes.</summary>
public abstract class WeddingStore<TSelf>(WeddingData.Step step) : UIStoreBase<TSelf> where TSelf : WeddingStore<TSelf>
{
    protected readonly Paragraph _desc = new() { Align = Place.Top };
    protected Button _buy = null!;
    int chosen;

    /// <summary>Shows the goods that are chosen at large.</summary>
    protected abstract void ShowDetail(CfgShopGoods goods);

    /// <summary>Pays for the goods, or asks first.</summary>
    protected virtual void Buy(CfgShopGoods goods) => UIStoreConfirm.Show(goods.goodsId);

    /// <summary>All below the picture.</summary>
    protected IEnumerable<Element> Parts(Element[] shelves, string word) => [.. shelves, _desc, (_buy = new Button(word, () => Buy(_data[chosen].Cfg!), Kind.Main) { Costs = true }).Sized(420, 112).Centred()];

    /// <summary>What is chosen when it opens; -1 where the button buys without a question.</summary>
    protected virtual int AtFirst => 0;

    protected override void Begin()
    {
        chosen = AtFirst;
        base.Begin();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnWeddingChange, OnWeddingChange);
    }

    /// <summary>After a broken line the player hears of the wedding several times.</summary>
    void OnWeddingChange()
    {
        if (GameManager.game.WeddingState == step || Leaves) return;
        Close();
        GoOn();
    }

    /// <summary>What has been bought here leads to the next thing.</summary>
    protected abstract void GoOn();

    protected override void ShowGoods()
    {
        base.ShowGoods();
        _buy.Active = _data.Count > 0;
        if (_data.Count > 0) Choose(Math.Min(chosen, _data.Count - 1));
    }

    protected override void OnFill(StoreItem item, int index)
    {
        base.OnFill(item, index);
        item.Selected = index == chosen;
    }

    protected override void OnItemClick(StoreItem item) => Choose(_goods.IndexOf(item));

    /// <summary>What was too dear when it was chosen may be within reach now.</summary>
    protected override void ShowPrices() { if (_data.Count > 0) Choose(chosen); }

    void Choose(int index)
    {
        chosen = index;
        _goods.Refresh();
        if (index < 0)
        {
            _desc.Text = _buy.Why = "先选一位司仪吧";
            return;
        }
        var goods = _data[index];
        _desc.Text = goods.Cfg!.Words;
        _buy.Why = goods.Avaliable ? null : "现在买不到";
        ShowDetail(goods.Cfg!);
    }
}

/// <summary>What the ring seller has in his case.</summary>
public sealed class UIStoreRing() : WeddingStore<UIStoreRing>(WeddingData.Step.Ring)
{
    const float Opens = 0.5f;

    readonly Picture _case = new Picture().Sized(480, 420).Pin(Place.Centre), _ring = new Picture().Sized(150, 150).Pin(Place.Centre, 0, -71);
    string _name = "";

    protected override string ShopId => "S931";
    protected override string Topic => "rings";
    protected override int Across => 2;

    protected override Element Front(Element[] shelves)
    {
        var page = new Page("婚戒", awning: Pal.Plum) { new Element { _case, _ring }.Sized(0, 480) };
        foreach (var part in Parts(shelves, "购买")) page.Add(part);
        foreach (var currency in new[] { Coins.Bananas, Coins.Diamonds }) page.Head.Add(new Purse(currency, small: true) { Own = true });
        return page;
    }

    protected override void Begin()
    {
        _case.Source = "shops/ring-case";
        _ring.Active = false;
        base.Begin();
        Call(ShowRing, Opens);
    }

    void ShowRing()
    {
        _case.Source = "shops/ring-case-open";
        _ring.Active = true;
        Motion.PopIn(_ring);
    }

    protected override void ShowDetail(CfgShopGoods goods) => (_ring.Source, _name) = (goods.rsrc, goods.Title);

    protected override void GoOn()
    {
        if (GameManager.game.WeddingState > WeddingData.Step.Ring)
            App.Current.Canvas(CanvasLayer.Top).Add(new Prize("包好了", new Picture(_ring.Source), _name,
                $"戒指交给{WeddingTalks.NameOf(GameManager.game._curWedding!.lodger1)}了，去「心愿」里陪着求婚吧", moment: Moment.Marriage));
    }
}

/// <summary>How the roof can be decked out. What is chosen, is seen there at once.</summary>
public sealed class UIStoreWedding() : SceneStore<UIStoreWedding>(WeddingData.Step.Theme)
{
    protected override string ShopId => "S932";

    protected override void ShowDetail(CfgShopGoods goods) => Stage?.Preview = goods.wedId;
    protected override void Buy(CfgShopGoods goods) => UIWeddingConfirm.Show(goods.goodsId);

    public override void Hide()
    {
        Stage?.Preview = "";
        base.Hide();
    }
}

/// <summary>Who can lead through the feast.</summary>
public sealed class UIStoreWeddingMaster() : SceneStore<UIStoreWeddingMaster>(WeddingData.Step.NPC)
{
    protected override string ShopId => "S933";
    protected override int AtFirst => -1;

    protected override void OnFill(StoreItem item, int index)
    {
        base.OnFill(item, index);
        item.First<UIProp>()?.Active = false;
        if (item.First<Avatar>() is not { } face) item.Add(face = new Avatar { TakesTouch = false }.Pin(Place.Top, 0, 22).Sized(220, 220));
        if (item.Goods?.Cfg is { } goods && Portrait.Of(AgentType.NPC, ConfigManager.Instance.GetCfgWedding(goods.wedId)?.npc ?? "") is { } who) face.Face = new Face(who.Figure, who.Skins);
    }

    protected override void ShowDetail(CfgShopGoods goods) { if (UIProp.Owned(goods.CurrencyID) < goods.CurrencyNum) _buy.Why = $"{ConfigManager.Instance.GetCfgProp(goods.CurrencyID)?.Name}不足"; }
    protected override void Buy(CfgShopGoods goods) => GameManager.network.ShopBuyGoodS(goods.goodsId, 1);
}

/// <summary>Lies below the stage, which stays in sight. When something has been bought, the planner goes on.</summary>
public abstract class SceneStore<TSelf>(WeddingData.Step step) : WeddingStore<TSelf>(step) where TSelf : SceneStore<TSelf>
{
    const float Top = 1130;

    Sheet _sheet = null!;
    Button _btnHide = null!;
    bool hidden;

    protected override int Across => 2;
    protected static AreaWedding? Stage => GameRenderManager.Instance.CurrentArea as AreaWedding;

    protected override Element Front(Element[] shelves)
    {
        _sheet = new Sheet(Top, 16);
        foreach (var part in Parts(shelves, "就选这个")) _sheet.Add(part);
        return new Element { _sheet, (_btnHide = new Button("看看舞台", OnHideClick)).Sized(220, 68).Pin(Place.TopRight, -28, Top - 92),
            new FullWindow { Round.ToLeave(Close, floats: true), new Purse(Coins.Bananas) { Own = true }.Pin(Place.TopRight, -128, 40) } }.Fill();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        OnBack(GoAway);
        UIApartment.Dismiss();
        if (hidden) OnHideClick();
    }

    /// <summary>Lowers the shelves, and brings them back.</summary>
    void OnHideClick()
    {
        hidden = !hidden;
        _btnHide.Text = hidden ? "接着挑" : "看看舞台";
        Slide(0.25f);
    }

    protected override void OnWindowChange() => Slide(0);

    void Slide(float seconds)
    {
        _sheet.KillTweens();
        _btnHide.KillTweens();
        _sheet.MoveToY(hidden ? Engine.View.Seen.Bottom : Top, seconds, Ease.OutQuad);
        _btnHide.MoveToY(hidden ? Engine.View.Seen.Bottom - 120 : Top - 92, seconds, Ease.OutQuad);
    }

    public override void Hide()
    {
        base.Hide();
        UIApartment.Show(CanvasLayer.Normal);
    }

    protected override void GoOn() { if (Stage != null) WeddingTalks.Plan(); }
}
