namespace Lamplight.Game;

/// <summary>The panels. That of "Bag" is the class UIBag. Tables and events carry the numbers.</summary>
public enum UIType
{
    Start = 0, Loading = 1, Money = 2, StartCorvane = 3, GuideManHua = 4, HelpText = 5, SetUserName = 6, OpComic = 7, Unlock = 8, DayNightChange =
    9, Apartment = 10, LivingRoom = 11, LivingRoomBack = 12, LivingRoomRent = 13, FuncUnlock = 14, AreaUnlock = 15, AreaRoof = 16, DatingHouse =
    17, Wardrobe = 18, Fridge = 19, ClerkManage = 20, ClerkDetail = 21, ClerkRest = 22, ClerkFire = 23, ClerkCompose = 24, ClerkComposeConfirm =
    25, ClerkRoom = 26, ClerkPlay = 27, ClerkTrainList = 28, ClerkTrainDetail = 29, ClerkTrainCompose = 30, DormBuild = 31, DormBuilding = 32,
    DormBuildFinish = 33, DormBuildSelect = 34, Work = 35, WorldFrag = 36, LodgerDetail = 37, LodgerDetailList = 38, LodgerDetailSimple = 39,
    LodgerDetailNew = 40, StoryCard = 41, ColletionItem = 42, CollectionBook = 43, LodgerRelation = 44, LodgerWish = 45, LodgerRelationAll = 46,
    LodgerWishResult = 47, LodgerWishConfirm = 48, LodgerManage = 49, StoryDialog = 50, WishLetter = 52, Conversation = 53, StoryUnlock = 54,
    StartAnim = 60, Ads = 61, Newspaper = 62, Tutorial = 70, TutoDayNightChange = 71, Quest = 80, QuestReward = 81, LevelUnlock = 84, DayTask =
    85, Level = 86, Tips = 87, ApartmentRT = 89, OfflineReport = 90, LeaseInformation = 91, OfflineReward = 92, Setting = 100, WebView = 105,
    MessageBox = 110, MessageBoxSmall = 111, Update = 120, Select = 130, CatBoat = 140, CatBoatSpeedUp = 141, CatBoatSpeedConfirm = 142,
    CatBoatUpgrade = 143, Bag = 150, BagItem = 151, GiftBox = 152, LodgerBubble = 153, ClerkBubble = 154, SendBox = 155, CharacterBubble = 156,
    Map = 160, GardenShifei = 161, GardenHarvest = 162, Garden = 163, TeamDepartureConfirm = 164, TeamDeparture = 165, GardenShifeiDetail = 166,
    GroundUnlock = 167, GardenSpeedAd = 168, VisitStart = 170, VisitGuest = 171, VisitGuestGift = 172, VisitHost = 173, VisitGuestExit = 174,
    VisitHostNote = 175, VisitHostSetting = 176, OpenChestGame = 177, VisitSkin = 178, NewLodger = 180, NewCome = 181, NewClerk = 182,
    NewSpecialClerk = 183, NPCRecycle = 190, NPCRecycleConfirm = 191, NPCStore = 192, Notice = 200, Announcement = 201, Questionnaire = 202,
    ArchiveMarry = 210, Archive = 211, Wiki = 213, CollectionLetter = 215, ComposeFurniture = 220, ComposeMedicine = 221, ComposeReward = 222,
    ComposeFacility = 223, ComposeCloth = 224, ComposeFurnitureDetail = 230, FurniturePreview = 231, ComposeFacilityDetail = 232,
    ComposeClothDetail = 233, ComposeClothSuitDetail = 234, UserDetail = 240, Friends = 241, Chat = 242, UserInfo = 250, UserInfoSet = 251,
    GodZhanlingBuyPlus = 259, GodZhanling = 260, StoreCan = 261, StoreGift = 262, StoreSeed = 263, StorePlayGround = 264, StoreAd = 265,
    StoreAdSkip = 266, StoreExchange = 267, StoreConfirmAd = 268, StoreConfirm = 269, StoreVisitSkin = 270, StoreVisitEgg = 271, StoreDrug = 272,
    StoreExchangeInfo = 273, StoreRefresh = 279, Watching = 280, Phone = 290, ActivityEffect = 300, ActivitySelect = 301, ActivityState = 310,
    ActivityResult = 311, ActivityTime = 312, ActivityShow = 313, ActivitySelectTwo = 314, Guide = 320, GuideContent = 321, GuidePage = 322, Book
    = 323, Reform = 330, ReformFix = 331, ReformFurniture = 332, FurnitureSuitDetail = 333, Mail = 340, MailDetail = 341, MailDelete = 342,
    SPMPurchase = 350, SPMFlowerStore = 351, SPMClothStore = 352, SPMFurnitureStore = 353, StoreRing = 354, StoreWedding = 355, StoreWeddingMaster
    = 356, StoreCanInfo = 357, StoreCanJackpotInfo = 358, CookBookUnlock = 359, CookBook = 360, CookStore = 361, CookBag = 362, CookSend = 363,
    CookServe = 364, CookServeSelect = 365, CookServeRecipe = 366, FoodSell = 367, ClerkRoomUpgrade = 370, ClerkRoomExchange = 371, SmallGame =
    380, SmallGameList = 381, SgWaiting = 382, SmallGameInvite = 383, SgInviteList = 384, SmallGameResult = 385, Mall = 390, MallDetail = 391,
    AndroidPay = 392, VipCard = 393, MallSceneView = 394, MallAdCard = 395, DiamondShortage = 397, TriggerGoods = 398, BananaShortage = 399,
    LoginNotice = 400, LoginPopup = 401, UIGhostDrop = 410, ExpressReceive = 421, WeddingConfirm = 430, WeddingMasterConfirm = 431, ProposeAni =
    432, WedHint = 433, Sign = 450, MonthSign = 451, AdFill = 459, AdFly = 460, AdFlyConfirm = 461, AdLodgerGift = 462, AdCatBoatSpeed = 463,
    AdExploreChest = 464, AdBananaShortage = 465, RoomUpgrade = 470, Museum = 480, MuseumDetail = 481, MuseumBook = 482, Reward = 500,
    UnlockCollect = 501, GetItem = 502, GetFood = 503, RewardSpecial = 504, ExploreTent = 510, ExploreReport = 511, ExploreResult = 512,
    ExploreStore = 513, ExploreMap = 514, ExploreLost = 515, ExploreReportDetail = 516, ExploreBattle = 517, ExploreBattleStart = 518,
    ExploreBossResult = 519, ExploreMapDetail = 520, ExploreCallback = 521, ExploreReportStory = 522, ExploreCallbackAni = 523,
    ExploreMapStoryDetail = 524, ExploreMapAreaDetail = 525, ExploreTeams = 526, ExploreCarList = 527, ExploreCarUpgrade = 528, ExploreRewards =
    529, ExploreCarGet = 530, ExploreMapEnemy = 531, ExploreStory = 532, ExploreTask = 533, ExploreMapMaterial = 534, ExploreMapBoss = 535,
    ExploreUnlock = 536, ExploreEventPanel = 537, ExploreMapList = 538, ExploreReportDialog = 539, ExploreCarConfirm = 540, NewLeaseInfo = 541,
    ExploreExtraReward = 542, ExploreReward3in1 = 543, FishArea = 550, FishAreaRewards = 551, Fish = 552, FishHelp = 553, FishTask = 554, Calender
    = 600, BadLuck = 601, CollectionClerkDetail = 610, RoomPreview = 611, GodStatue = 620, GodStatueGift = 621, GodStatueSoul = 622,
    GodStatueStore = 623, VIP = 630, Photo = 700, PhotoDecoration = 701, PhotoDecorationDetail = 702, ApartmentProperty = 710, AccountBind = 711,
    AccountChange = 712, AvatarSelect = 713, MissionOption = 719, LodgerMaterial = 720, LodgerMaterialDetail = 721, LodgerMaterialView = 722,
    LodgerMaterialViewAll = 723, LodgerPreferGift = 724, LodgerCollection = 725, LodgerCollectionDetail = 726, LodgerCollectionGet = 727,
    LodgerDiary = 728, JxwSelect = 730, JxwArea = 731, JxwAreaConfirm = 732, JxwAreaUnlock = 733, SickConfirm = 740, WishNew = 749, WishingTree =
    750, WishBubbles = 751, WishDetail = 752, LoveQuestions = 753, RelationAni = 754, WishingTreeUpgrade = 755, CollectionAdventure = 760,
    CollectionAdventureStoryDetail = 761, CollectionAlbum = 762, CollectionPhoto = 763, CollectionDecorate = 764, CollectionClothDetail = 765,
    CollectionFacilityDetail = 766, CollectionFurnitureDetail = 767, CollectionLodger = 768, CollectionClerk = 769, StoreRefreshConfirm = 770,
    StoreRefreshAni = 771, StoreCloth = 772, Waiting = 780, Postal = 800, PostalMessage = 801, PostalTips = 802, PostalToFriend = 803,
    PhotographyStudio = 804, PhotographyResult = 805, Album = 806, AdBattlePass = 807, AdTurntable = 808, Share = 820, CollectionCloth = 830,
    CollectionFacility = 831, CollectionFurniture = 832, CollectionLodgerDetail = 833, CollectionAgent = 834, CollectionAgentDetail = 835,
    Christmas = 900, ChristmasMallDetail = 901, ChristmasConfirm = 902, Media = 910, ActivityCenter = 911, ActivityFunds = 912, NewbieTask = 913,
    ActivityExplore = 914, NetworkWaiting = 1000, NetworkLogin = 1001, NetworkAAS = 1002, NetworkQueue = 1003, Qixi = 1100, CumulativeRecharge =
    10000, UpdateText = 10001, StoreCanBonus = 10002, BagItemPuff = 10003, Zhongqiu = 10004, Shouce = 10005, SingleDeparture = 10006, StarMachineInfo = 10007, OnCustomUI1 = 20000, OnCustomUI2 =
    20001, OnCustomUI3 = 20002, OnCustomUI4 = 20003, OnCustomUI5 = 20004, OnCustomUI6 = 20005, OnCustomUI7 = 20006, OnCustomUI8 = 20007,
    OnCustomUI9 = 20008, OnCustomUI10 = 20009, NotNeed = 99999,
}
