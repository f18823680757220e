using Lamplight.Rules;

namespace Lamplight.Game;

// Counters that nothing in the game keeps or reads now. Code patches may. Those of one occurrence begin anew with the next.
partial class HistoryData
{
    public sealed class RoomHistoryData
    {
        public int EnterNum, NormalFix, NetFix, LiveIn, LeaveBySatisfication, LeaveByWish, DragNum, SwitchNum, GiftPanelNum, WishPanelNum, PhotoNum,
            LikeGifts, DislikeGifts, NoSenseGifts, GiftDragNum;
    }

    public sealed class WorkPosHistoryData { public int ExhaustionNum, EscapeNum; }

    /// <summary>Bananas earned and spent, and where they came from.</summary>
    public float Banana_History, BananaCost_History, Banana_Rent_History, Banana_ItemNormal_History, Banana_ItemPurchase_History, Banana_SmallGame_History, BananaCost_Saler_History;
    public int Diamond_History, DiamondCost_History, Coin_History, CoinCost_History, ItemPurchaseCount_History, ItemPurchaseSupply_History;
    public int ClerkCount_History, ClerkDetailCount_History, ClerkExhaustionCountt_History, ClerkEscapeCountt_History, ApartmentCatchThiefCount_History;
    public int ClothGlassAmount_History, ClothHatAmount_History, ClothTieAmount_History, ClothGlassClick_History, ClothHatClick_History, ClothTieClick_History, ClothDressDrag_History;
    public int ActivitySignUpNum_History, ActivitySuccessNum_History, ActivityFailNum_History, ActivityResultNum_History;
    public int ExploreCount_Cat_History, ExploreCount_Equip_History, ExploreLoseCatCount_History, ExploreTotalCats_History, SalerBuyCount_History;
    public int InteractGameCount_Coffee_History, InteractGameCount_Bear_History, SmallGameCount_History, ADsPlay_History, LodgerEventCount_History, RoomCheckCount_History;
    public int CoffeeGiftEventCount_History, CoffeeStoryEventCount_History, CoffeeLoveEventCount_History, OpenCoffeeAppointment_Temp, TapCoffeeAppointment_Temp;
    public string ReadedHotTalk = "";

    public int ExploreStationCount_Temp, ExploreActionOpenSeat_Temp, ExploreActionDragSeat_Temp, ExploreActionLeaveCar_Temp, ExploreActionOpenBag_Temp, ExploreActionDragBag_Temp;
    public int SalerOpenCount_Temp, SalerBuyCost_Temp, CatboatOpenCount_Temp, CatboatTapCount_Temp, WorldEventClickAmount_Temp;

    public int ExploreCar_History
    {
        get;
        set
        {
            if (field != value)
                ExploreStationCount_Temp = ExploreActionOpenSeat_Temp = ExploreActionDragSeat_Temp = ExploreActionLeaveCar_Temp = ExploreActionOpenBag_Temp = ExploreActionDragBag_Temp = 0;
            field = value;
        }
    }

    public int CatboatNormalCountt_History { get; set { if (field != value) CatboatOpenCount_Temp = CatboatTapCount_Temp = 0; field = value; } }
    public int CatboatExpensiveCountt_History { get; set { if (field != value) CatboatOpenCount_Temp = CatboatTapCount_Temp = 0; field = value; } }
    public int SalerAppearCount_History { get; set { if (field != value) SalerOpenCount_Temp = SalerBuyCost_Temp = 0; field = value; } }
    public int WorldEventCount_History { get; set { if (field != value) WorldEventClickAmount_Temp = 0; field = value; } }

    // ---- by id ------------------------------------------------------------------------------------

    readonly Dictionary<int, int> games = [], gameRewards = [], adverts = [], lodgerEvents = [], chats = [];
    readonly Dictionary<EnumArea, uint> areas = [];
    readonly Dictionary<int, RoomHistoryData> rooms = [];
    readonly Dictionary<WorkType, WorkPosHistoryData> posts = [];
    readonly List<int> gifts = [], quests = [], tutorials = [];

    public void RecordSmallGame(int id) => games[id] = GetSmallGame(id) + 1;
    public int GetSmallGame(int id) => games.GetValueOrDefault(id);
    public void RecordSmallGameReward(int id, int reward) => gameRewards[id] = GetSmallGameReward(id) + reward;
    public int GetSmallGameReward(int id) => gameRewards.GetValueOrDefault(id);
    public void RecordAds(int id) => adverts[id] = GetAds(id) + 1;
    public int GetAds(int id) => adverts.GetValueOrDefault(id);
    public void RecordLodgerEvent(int id) => lodgerEvents[id] = GetLodgerEvent(id) + 1;
    public int GetLodgerEvent(int id) => lodgerEvents.GetValueOrDefault(id);
    public void SetAreaOpenCount(EnumArea area) => areas[area] = GetAreaOpenCount(area) + 1;
    public uint GetAreaOpenCount(EnumArea area) => areas.GetValueOrDefault(area);

    public void RecordGiftType(int id) => Note(gifts, id);
    public List<int> GetGiftTypeRecord() => gifts;
    public void RecordTutorialQuestFinish(int id) => Note(quests, id);
    public List<int> GetFinishedTutorialQuest() => quests;
    public void RecordTutorialFinish(int id) => Note(tutorials, id);
    public List<int> GetFinishedTutorial() => tutorials;

    /// <summary>Some talks can be had only so many times.</summary>
    public bool IsLodgerChattingAvaliable(int chattingID) => !chats.TryGetValue(chattingID, out int left) || left > 0;

    /// <param name="most">How often it can be had; 0 for without end.</param>
    public void CostLodgerChattingAvaliableTimes(int chattingID, int most)
    {
        if (chats.TryGetValue(chattingID, out int left)) chats[chattingID] = left - 1;
        else if (most > 0) chats[chattingID] = most - 1;
    }

    static void Note(List<int> list, int id) { if (!list.Contains(id)) list.Add(id); }

    public RoomHistoryData GetRoomHistoryByIndex(int index) => Of(rooms, index);
    public WorkPosHistoryData GetWorkPosHistory(WorkType work) => Of(posts, work);

    static T Of<TKey, T>(Dictionary<TKey, T> all, TKey key) where TKey : notnull where T : new() => all.TryGetValue(key, out var known) ? known : all[key] = new();
}
