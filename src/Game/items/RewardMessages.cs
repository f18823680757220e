using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A panel that shows in its own way what the player gets while it is open.</summary>
public interface IRewardCatcher { void CatchReward(List<PropData> gifts); }

/// <summary>Something was given. What the player owns has changed by other events already: this one shows it to him.</summary>
public sealed class REWARD_INFO_Handler : NetworkHandler<REWARD_INFO_Data>
{
    const string Lamp = "S21", Trip = "S6", Car = "S26", Avatar = "S27", Egg = "S34", Story = "S13";
    /// <summary>A keepsake that is a letter.</summary>
    const int Letter = 97;
    /// <summary>Kinds of shelves in a shop.</summary>
    const int Style = 5, Costume = 11;

    protected override void Handle(REWARD_INFO_Data d)
    {
        var reward = d.reward ?? new();
        List<PropData> gifts =
        [
            .. reward.T1.Select(c => new PropData(Tables.GetCurrencyProp(c.Key), c.Value)),
            .. reward.T2.Select(i => new PropData(i.Key, i.Value)),
            .. reward.T7.Keys.Select(Opened).OfType<PropData>(),
        ];
        if (d.src != RewardReason.NULL)
            gifts.AddRange(reward.T11.Keys.Where(id => Tables.GetCfgLodger(id) != null).Select(id => new PropData(id, 1) { IsLeaseInfo = d.src == RewardReason.ADV_END }));
        if (reward.T1.ContainsKey("M9") || reward.T1.ContainsKey("M19")) NoteCans();
        foreach (var id in reward.T7.Keys) Unlock(id);
        foreach (var id in reward.T14.Keys)
            if (Tables.GetCfgVipCard(id) is { } card) Toast.Show($"{card.Name}已生效");
        if (d.src != RewardReason.NULL)
            foreach (var id in reward.T16.Keys) UIManager.Show(UIType.ExploreCarGet, CanvasLayer.Top, id);

        if (d.src == RewardReason.WISH && reward.T12.Count > 0) Thank(reward.T12.First(), d.jsons);

        if (d.src == RewardReason.SHOP_BUY && BoughtStyle is { } style)
        {
            UIManager.Show(UIType.RewardSpecial, CanvasLayer.Top, style);
            return;
        }
        Present(d.src, gifts, d.jsons);
        if (d.src is not (RewardReason.NULL or RewardReason.ADV_END)) UINewLeaseInfo.Introduce(reward.T11.Keys);
        if (reward.T7.Keys.Select(Tables.GetCfgCollection).OfType<CfgCollection>().FirstOrDefault() is { type: Letter } letter)
            UIManager.Show(UIType.CollectionLetter, CanvasLayer.Top, letter);
    }

    static ConfigManager Tables => ConfigManager.Instance;

    /// <summary>Some goods are worth a picture of their own: a whole style, or a costume. The shop has just told what was bought.</summary>
    object? BoughtStyle => Tables.GetCfgShopGoods(Network.Handler<SHOP_GOODS_BOUGHT_NUM_Handler>().Data?.goodsId ?? "") switch
    {
        { viewType: Costume } goods => Tables.GetCfgLodgerDLC(goods.rewardId),
        { viewType: Style } goods => Tables.GetCfgTheme(goods.theme),
        _ => null,
    };

    /// <summary>Whose wish has come true says so, and likes it here better than before.</summary>
    static void Thank(KeyValuePair<string, int> gain, string wish)
    {
        if (GameManager.selfGame.Apartment.LodgerGet(gain.Key) is not { _checked: true } lodger || Tables.GetCfgLodgerWish(wish) is not { } row) return;
        UIDialog.Show([new(AgentType.Lodger, lodger.template, row.Finish)], _ =>
        {
            if (People.Find(lodger) is { } figure) UIManager.ShowNumAni(figure, NumAniType.Satisfication, gain.Value);
        });
    }

    /// <summary>What can be shown of something that has opened.</summary>
    static PropData? Opened(string id)
    {
        if (Tables.GetCfgCollection(id) != null) return null;
        if (id.Split(',')[0] is Car or Avatar or Egg && id.Contains(',')) return new(id, 1);
        var unlocked = Tables.GetCfgSwitch(id)?.unlockId ?? (id.Split(',') is [var type, var what] ? Tables.GetCfgSwitch(type, what)?.unlockId : null);
        if (unlocked == null) return null;
        if (Tables.GetCfgRecipe(unlocked) is { } recipe) return new(recipe.rewardId, 1, recipe: true);
        return Tables.GetCfgFoodByRecipe(unlocked) is { } food ? new(food.foodId, 1, recipe: true) : null;
    }

    static void Unlock(string id)
    {
        switch (id.Split(',')[0])
        {
            case Lamp:
                Toast.Show("神灯进阶奖励已解锁");
                UIManager.Show(UIType.GodZhanling, CanvasLayer.Top);
                EventController.Invoke(EnumEvent.OnZhanlingUpgrade);
                break;
            case Story when id.Contains(','):
                var story = id[(id.IndexOf(',') + 1)..];
                if (GameManager.storage.IsExploreStoryRead(story)) GameManager.storage.ClearExploreStoryRead(story);
                else GameManager.storage.RecordExploreStory(story);
                break;
        }
    }

    static void NoteCans()
    {
        if (!GameManager.selfGame.IsTutorialDone(EnumTutorial.Can)) return;
        App.Current.Settings.Set(GameSaveLoad.Own("CanRed"), 1);
        EventController.Invoke(EnumEvent.OnRedChange);
    }

    static void Present(RewardReason why, List<PropData> gifts, string about)
    {
        switch (why)
        {
            case RewardReason.NULL or RewardReason.FISH or RewardReason.NOT_POPUP: break;
            // Shown when the login is over.
            case RewardReason.OFFLINE: GameManager.selfGame._offlineBanana = gifts.Sum(g => g.itemNum); break;
            case RewardReason.ADV_END when gifts.Count > 0: UIManager.Show(UIType.ExploreReward3in1, CanvasLayer.Top, gifts); break;
            case RewardReason.ADV_END or RewardReason.SHOP_BUY_LISTS: UIManager.ShowReward(gifts); break;
            case RewardReason.ZL_BASE when gifts.Count == 0: Unlock(Lamp); break;
            case var _ when gifts.Count == 0: break;
            case RewardReason.ROOM_FURNITURE_COLLECT: GameManager.selfGame._roomFurnitureCollect = gifts[0]; break;
            case RewardReason.PLANT:
                if (about != "") EventController.Invoke(EnumEvent.OnGardenHarvest, (about, gifts));
                break;
            case RewardReason.ITEM_SELL_GULU: EventController.Invoke(EnumEvent.OnFoodSellProp, gifts); break;
            case RewardReason.NPC_DEFEAT when UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message) > 0: break;
            case RewardReason.BOAT: Catcher(UIType.CatBoat)?.CatchReward(gifts); break;
            case RewardReason.SHOP_AD_BUY when Catcher(UIType.StoreAd) is { } shop: shop.CatchReward(gifts); break;
            case RewardReason.LODGER_GIVE_FOOD: Catcher(UIType.SendBox)?.CatchReward(gifts); break;
            case RewardReason.ADVERT_PLAY when (Catcher(UIType.AdLodgerGift) ?? Catcher(UIType.AdExploreChest)) is { } panel: panel.CatchReward(gifts); break;
            case RewardReason.APARTMENT_LEVEL: UIManager.ShowReward(gifts, GameRenderManager.Instance.ProceedApartmentLevelUnlock); break;
            default: UIManager.ShowReward(gifts); break;
        }
    }

    static IRewardCatcher? Catcher(UIType type) => UIManager.GetActiveUI(type) as IRewardCatcher;
}
