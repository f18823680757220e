using Lamplight.Engine;
using Lamplight.Rules;
using Gifts = Lamplight.Game.UISendBox.GiftCatergry;

namespace Lamplight.Game;

/// <summary>From a wish to the place where it is fulfilled: to the lodger, or first to where there is what he wants.</summary>
static class WishWays
{
    extension(MissionData wish)
    {
        CfgMission? Row => ConfigManager.Instance.GetCfgMission(wish.mid);

        public bool CanJump => wish is { st: MissionData.Active, Row.CanJump: true };

        /// <summary>False when there is no way now; the player has been told why.</summary>
        public bool Jump() => wish.CanJump && UIManager.Leave(wish.Go);

        bool Go()
        {
            var row = wish.Row!;
            if (row.imgType == 2) return StaticData.DoJump(Jumps.ToCamp, ConfigManager.Instance._cfgExploreAreas.Find(a => a.boss.Contains(row.imgParam))?.id ?? "");
            bool has = GameManager.game._bag.CheckBag(row.imgParam, row.statValue);
            switch (ConfigManager.Instance.GetCfgType(row.imgParam))
            {
                case PropType.Gift: return has ? Give(wish.id1, Gifts.Gift) : StaticData.DoJump(Jumps.ToGift, row.imgParam);
                case PropType.LodgerSnack: return has ? Fill(wish.id1) : StaticData.DoJump(Jumps.ToStove, row.imgParam);
                case PropType.Drug:
                    if (Ill.Count == 0) return Refuse("这会儿大家都好好的，等有人病了再来吧");
                    if (Ill.Find(HasCure) is { } ill) return Give(ill.template, Gifts.Drug);
                    UINPCStore.Show();
                    return true;
                // They want it to be made for them, however many there are.
                case PropType.Cloth: return Make(111, UIComposeClothDetail.Show, row.imgParam);
                case PropType.Forniture: return Make(109, UIComposeFurnitureDetail.Show, row.imgParam);
                default: return Make(110, UIComposeFacilityDetail.Show, row.imgParam);
            }
        }
    }

    /// <summary>The gift box for somebody; without a gift that he likes, the shop.</summary>
    public static bool Present(string id) => HasGift(id) ? Give(id, Gifts.Gift) : StaticData.DoJump(Jumps.ToGiftShop);

    /// <summary>The same for whoever is at home and awake.</summary>
    public static bool Present()
    {
        var glad = GameManager.game.Apartment.GetAllLiveInLodgers().Where(l => HasGift(l.template)).ToList();
        return glad.Count == 0 ? StaticData.DoJump(Jumps.ToGiftShop) : glad.Exists(l => !l.IsSleep && l.Locate() && Give(l.template, Gifts.Gift)) || Refuse("礼物有了，人不是睡了就是出门了，晚点再送吧");
    }

    static List<AgentLodgerData> Ill => [.. GameManager.game.Apartment.GetAllLiveInLodgers().Where(l => l.IsSickBed)];

    static bool HasCure(AgentLodgerData lodger) => lodger.GetSickBed!.food.Exists(cure => GameManager.game._bag.GetPropAmount(cure) > 0);

    static bool HasGift(string lodger) => ConfigManager.Instance.GetCfgLodger(lodger) is { } row && GameManager.game._bag.GetTypeProps(PropType.Gift).Exists(gift => row.Likes(gift.itemType));

    /// <summary>The box with the suits of clothes for somebody.</summary>
    public static bool Dress(string id) => Give(id, null, Clothing.Suits);

    static bool Give(string id, Gifts? what, string? clothes = null)
    {
        var lodger = GameManager.game.Apartment.LodgerGet(id, true);
        string name = ConfigManager.Instance.GetCfgLodger(id)?.Name ?? "";
        if (lodger?.IsSleep == true) return Refuse($"{name}已经休息了，过一会再来吧");
        if (lodger?.Locate() != true) return Refuse($"{name}不在公寓，过一会再来吧");
        UISendBox.Show(new(id, clothes, what));
        return true;
    }

    /// <summary>The fridge of whoever is hungriest and has room in it; without snacks, the stove.</summary>
    public static bool Fill()
    {
        if (GameManager.game._bag.GetTypeProps(PropType.LodgerSnack).Count == 0) return StaticData.DoJump(Jumps.ToStove);
        var hungry = GameManager.game.Apartment.GetAllLiveInLodgers().Where(l => l.Room?.foodCount < StaticData.ROOM_FRIDGE_LIMIT).MinBy(l => l.Satiety);
        return hungry == null ? Refuse("冰箱都满着，等他们吃掉一些吧") : Fill(hungry.template);
    }

    /// <summary>The fridge in his room.</summary>
    static bool Fill(string id)
    {
        if (GameManager.game.Apartment.LodgerGet(id, true)?.Room is not { } room) return Refuse($"{ConfigManager.Instance.GetCfgLodger(id)?.Name}还没有房间");
        GameRenderManager.Instance.ShowRoom(room);
        UIFridge.Show(id);
        return true;
    }

    /// <summary>At the bench, if it is open, the very thing already lies on the table.</summary>
    static bool Make(int bench, Action<string, CanvasLayer> detail, string item)
    {
        if (!StaticData.DoJump(bench)) return false;
        if (ConfigManager.Instance.GetCfgRecipeByReward(item) is { IsBenchOpen: true }) detail(item, CanvasLayer.Top);
        return true;
    }

    static bool Refuse(string why)
    {
        UIManager.ShowHint(why, 3);
        return false;
    }
}
