using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>An open panel, or the place on the screen, that shows some gifts in its own way.</summary>
public interface IRewardCatcher
{
    bool Catches(RewardReason why);
    /// <param name="about">What they were given for, where the server says so.</param>
    void CatchReward(List<PropData> gifts, string about);
}

/// <summary>Something was given. What the player owns has changed by other events already: this one shows it to him.</summary>
public sealed class REWARD_INFO_Handler : NetworkHandler<REWARD_INFO_Data>
{
    /// <summary>A keepsake that is a letter.</summary>
    const int Letter = 97;
    /// <summary>Kinds of shelves in a shop.</summary>
    const int Style = 5, Costume = 11;

    /// <summary>Seen where they come from, as a petal that flies from its flower, or not at all.</summary>
    static readonly RewardReason[] quiet =
        [RewardReason.NULL, RewardReason.NOT_POPUP, RewardReason.PICK, RewardReason.FISH, RewardReason.PLANT, RewardReason.ITEM_SELL_GULU, RewardReason.BOAT, RewardReason.LODGER_GIVE_FOOD];

    protected override void Handle(REWARD_INFO_Data d)
    {
        var reward = d.reward ?? new();
        List<PropData> gifts =
        [
            .. reward.T1.Select(c => new PropData(Tables.GetCurrencyProp(c.Key), c.Value)),
            .. reward.T2.Select(i => new PropData(i.Key, i.Value)),
            .. reward.T7.Keys.Select(Opened).OfType<PropData>(),
        ];
        List<string> guests = d.src == RewardReason.NULL ? [] : [.. reward.T11.Keys.Where(id => Tables.GetCfgLodger(id) != null)];
        gifts.AddRange(guests.Select(id => new PropData(id, 1)));
        if (reward.T1.ContainsKey(Coins.CanOpener) || reward.T1.ContainsKey(Coins.LargeCanOpener)) NoteCans();
        foreach (var id in reward.T7.Keys) Unlock(id);
        foreach (var id in reward.T14.Keys)
            if (Tables.GetCfgVipCard(id) is { } card) Toast.Show($"{card.Name}已生效");
        if (d.src != RewardReason.NULL)
            foreach (var id in reward.T16.Keys) UIExploreCarGet.Show(id);

        if (d.src == RewardReason.WISH && reward.T12.Count > 0) Thank(reward.T12.First(), d.jsons);

        if (d.src == RewardReason.SHOP_BUY && BoughtStyle is { } style)
        {
            UIRewardSpecial.Show(style);
            return;
        }
        // A lodger who knows how to make something tells it without a window.
        if (d.src is RewardReason.MISSION_SELECT_REWARD or RewardReason.MISSION_ACCEPT_REWARD && reward.T7.Count > 0)
        {
            foreach (var id in reward.T7.Keys)
                if (Tables.GetCfgRecipe(id[(id.IndexOf(',') + 1)..]) is { } recipe) NoticeHint.Show(recipe);
            return;
        }
        if (reward.T7.Keys.Any(id => id.StartsWith(Opens.AvatarFrame + ","))) Toast.Show("新的头像框，在「我的名片」里换上");
        // People before things. Each waits until what was shown before it has been taken.
        if (guests.Count > 0) UIManager.ShowReward([], () => UINewLeaseInfo.Introduce(guests));
        Present(d.src, gifts, d.jsons);
        if (reward.T7.Keys.Select(Tables.GetCfgCollection).OfType<CfgCollection>().FirstOrDefault() is { type: Letter } letter)
            UIManager.ShowReward([], () => UICollectionLetter.Show(letter.id));
    }

    static ConfigManager Tables => ConfigManager.Instance;

    /// <summary>Some goods are worth a picture of their own: a whole style, a costume, or a look for the player. The shop has just told what was bought.</summary>
    string? BoughtStyle => Tables.GetCfgShopGoods(Network.Handler<SHOP_GOODS_BOUGHT_NUM_Handler>().Data?.goodsId ?? "") switch
    {
        { viewType: Costume } goods => Tables.GetCfgLodgerDLC(goods.rewardId)?.id,
        { viewType: Style } goods => Tables.GetCfgTheme(goods.theme)?.id,
        { } goods when UIRewardSpecial.WayTo(goods) != null => goods.goodsId,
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
        if (id.Split(',')[0] is Opens.Avatar or Opens.AvatarFrame or Opens.Fairy && id.Contains(',')) return new(id, 1);
        var unlocked = Tables.GetCfgSwitch(id)?.unlockId ?? (id.Split(',') is [var type, var what] ? Tables.GetCfgSwitch(type, what)?.unlockId : null);
        if (unlocked == null) return null;
        if (Tables.GetCfgRecipe(unlocked) is { } recipe) return new(recipe.rewardId, 1, recipe: true);
        return Tables.GetCfgFoodByRecipe(unlocked) is { } food ? new(food.foodId, 1, recipe: true) : null;
    }

    static void Unlock(string id)
    {
        switch (id.Split(',')[0])
        {
            case Opens.Lamp:
                Toast.Show("神灯进阶奖励已解锁");
                UIGodZhanling.Show();
                EventController.Invoke(EnumEvent.OnZhanlingUpgrade);
                break;
            case Opens.Exhibit when Tables._cfgMuseum.Find(p => id.EndsWith(p.id)) is { } piece:
                Toast.Show($"博物馆多了一件：{piece.Name}");
                break;
            case Opens.Story when id.Contains(','):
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
        var places = UIManager.GetAllActiveUI().Cast<Node>().Prepend(GameRenderManager.Instance.CurrentArea);
        if (gifts.Count > 0 && places.OfType<IRewardCatcher>().LastOrDefault(p => p.Catches(why)) is { } place) { place.CatchReward(gifts, about); return; }
        switch (why)
        {
            // Shown when the login is over.
            case RewardReason.OFFLINE: GameManager.selfGame._offlineBanana = gifts.Sum(g => g.itemNum); break;
            case RewardReason.ZL_BASE when gifts.Count == 0: Unlock(Opens.Lamp); break;
            case var _ when gifts.Count == 0 || quiet.Contains(why): break;
            case RewardReason.ROOM_FURNITURE_COLLECT: GameManager.selfGame._roomFurnitureCollect = gifts[0]; break;
            case RewardReason.NPC_DEFEAT when UIManager.IsBusy: break;
            case RewardReason.ADV_GET: UIManager.ShowReward(gifts, title: "额外挖到的", crown: Tables.GetCfgProp(about) is { } tool ? new Picture(tool.iconRes).Sized(220, 220) : null); break;
            case RewardReason.APARTMENT_LEVEL:
                UIManager.ShowReward(gifts, GameRenderManager.Instance.ProceedApartmentLevelUnlock,
                "公寓升级了", prelude: new LevelStreet(GameManager.selfGame.AptLv)); break;
            default: UIManager.ShowReward(gifts); break;
        }
    }
}
