using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameRenderManager
{
    /// <summary>A new level has opened the way to something: it is offered at once.</summary>
    public void ProceedApartmentLevelUnlock()
    {
        var tables = ConfigManager.Instance;
        var game = GameManager.game;
        if (tables.GetCfgApartmentLevel(game.AptLv) is not { unlock: [var first, ..] } level || game._switchData.IsTargetSwitchUnlocked(first)) return;
        if (tables.GetCfgSwitchByUnlockId(first) is not { } row || tables.GetCfgShopGoodsByReward(row.id) is not { } goods) return;
        // What has to come first is offered first.
        while (goods.unlockReq.Find(id => !game._switchData.IsTargetSwitchUnlocked(id)) is { } missing && Unlocks.GoodsOf(missing) is { } earlier) (goods, first) = (earlier, missing);
        if (!Unlocks.IsWithinReach(goods)) return;
        if (level.jump.Count > 0) UILevel.Dismiss();
        UILevelUnlock.Show((goods.goodsId, GoThere), CanvasLayer.Message);

        void GoThere()
        {
            game.PutOffLastWords();
            // A smaller shop or boat stands where the larger one will.
            if ((Unlocks.WayTo(first) ?? level.jump.FirstOrDefault()) is > 0 and var way) StaticData.DoJump(way);
        }
    }
}

/// <summary>What the new level lets the player open, for him to open it on the spot, and what leads to the place then.</summary>
public sealed class UILevelUnlock : Panel<UILevelUnlock, (string Goods, Action Way)>
{
    readonly Note _level = new();
    readonly Picture _picture = new Picture().Sized(420, 300);
    readonly Print _view = new Print().Sized(420, 300);
    readonly Label _name = new("", Ink.Title, true);
    readonly Paragraph _desc = new() { Align = Place.Top };
    readonly Cost _prices = new();

    CfgShopGoods Goods => ConfigManager.Instance.GetCfgShopGoods(What.Goods)!;

    protected override Element View() => new Dialog("新开放", new Button("以后再说", Close), new Button("现在开放", OnConfirmClick, Kind.Main) { Costs = true })
    {
        _level.Centred(),
        _picture.Centred(),
        _view.Centred(),
        _name.Centred(),
        _desc,
        _prices.Centred(),
        new Space(8),
    };

    public override void Refresh()
    {
        var goods = Goods;
        _level.Text = $"公寓升到 {GameManager.game.AptLv} 级了";
        // Some places are shown by a thing, others by a whole view.
        _view.Active = goods.rsrc.StartsWith("photo/") || goods.rsrc.StartsWith("pictures/");
        _picture.Active = !_view.Active;
        (_picture.Source, _view.Source, _name.Text) = (goods.rsrc, goods.rsrc, goods.Name);
        _desc.Text = GameTexts.ToColoredString(goods.Desc);
        _prices.Show(goods.needCurrencyMap);
    }

    public void OnConfirmClick()
    {
        if (Goods.needCurrencyMap.GetValueOrDefault(Coins.Bananas) > GameManager.game.GetCurrency(Coins.Bananas)) { UIBananaShortage.Show(); return; }
        if (Unlocks.Unpaid(Goods) is { } other) { UIManager.ShowHint(other); return; }
        UIAreaUnlock.ProceedUnlock(Goods, What.Way);
        Close();
    }
}
