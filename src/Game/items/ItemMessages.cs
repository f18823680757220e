using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class ITEM_ALL_Handler : NetworkHandler<SEND_ALL_ITEMS_Data>
{
    protected override void Handle(SEND_ALL_ITEMS_Data d) => GameManager.selfGame._bag.SetAllBagItems(d.items);
}

public sealed class ITEM_MULTI_Handler : NetworkHandler<ITEM_MULTI_Data>
{
    protected override void Handle(ITEM_MULTI_Data d)
    {
        foreach (var (id, num) in d.items) GameManager.selfGame._bag.UpdateBagItemNumByTemplate(id, num);
    }
}

public sealed class ITEM_NUM_Handler : NetworkHandler<ITEM_NUM_Data>
{
    protected override void Handle(ITEM_NUM_Data d) => GameManager.selfGame._bag.UpdateBagItemNumByTemplate(d.t, d.n);
}

public sealed class REDEEM_REWARD_RES_Handler : NetworkHandler<REDEEM_REWARD_RES_Data>
{
    static readonly string[] results = ["兑换成功", "功能未开放", "兑换码不存在", "兑换码已失效", "兑换码已领取", "该批次已达领取上限", "兑换繁忙稍后再试", "兑换码被他人领取"];

    protected override void Handle(REDEEM_REWARD_RES_Data d)
    {
        if (d.res >= 0 && d.res < results.Length) Toast.Show(results[d.res]);
    }
}

partial class NetworkManager
{
    public void ItemSell(string id, int num, Action? done = null) => Request("ITEM_SELL", new ITEM_SELL_Data { map = { [id] = num } }, done);
}
