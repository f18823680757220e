namespace Lamplight.Game;

/// <summary>Who somebody is. The other numbers are used by portraits alone.</summary>
public enum AgentType { Zuzhang, Clerk, Lodger, NPC, Shenmiren = 100, Enemy = 1000, Ghost, Boar, Thief, Character = 10000, Fairy }

partial class AgentData
{
    /// <summary>What somebody is about. Each is played by the class that carries its name in <see cref="ForAttribute"/>; the others just stand there.</summary>
    public enum State
    {
        None, NewCome,
        Free = 100, Work, Lazy, WorkAround, Rest, Explore, Searching, ExploreWait, Build, Eating = 110, WaitEating,
        Multi = 198, Sleep, CheckIn, Activity, Normal, Leave, Renewal, Treat, TreatOther, LoveQuestions, GiftSend, GiftReceive, Food, FoodWait, FoodOrder,
        GiftChat, ProposePrepare, Propose, SickBed, Purpose = 221, CheckOut = 230, Visit = 240, RoofApp, Coffee = 251, Emotion,
        NPCSearch = 260, NPCSearchEnd, QuestUnlock = 280, Travel = 290, RoomTest = 299, WorldEvent, WorldEventEnd, NPCStory = 320,
        StoreIn = 330, StoreOut, SendMail = 340, Guest = 350, NPCEnd = 399, WeddingJoin, WeddingMain, WeddingRing = 410,
        MonkeySearch = 500, MonkeyCollect, MonkeyConfuse, Ghost = 600, Boar = 610, Thief = 620, MischiefOut = 699,
        Tutorial2_1 = 700, Tutorial2_2, Tutorial2_3, TutorialGift, TutorialStart, Tutorial11_1 = 710, Tutorial15_1 = 720, TutorialMission,
        TutorialPickpoint = 730, TutorialRoom = 740, TutorialWork = 750, TutorialNPC = 799, TutorialNPC_Seed,
        Out = 1001, KeepOut, WishOut, Drag = 2000,
    }

    /// <summary>What hangs over somebody's head and asks for a touch.</summary>
    public enum HintType
    {
        Invisible = -1, None, WorkReform, WorkActivity, Salary, WorkProgress, WorkCook, WorkCooking, LeaseWait, ClerkTired, PlantHavest, Chat, LowSp,
        CheckIn = 101, Story, CheckOut, Renewal, Leave, WaitingforLeave, Wish, LoveQuestions, ProposePrepare, Propose, Sick, SickBed, SickProgress,
        Purpose = 120, LodgerQuest = 201, LodgerCraft = 301, MonkeyCollect = 501, MonkeyConfuse, MonkeyFull, NPCHPBar = 601, NPCThief,
        Purchase = 1001, Eat = 1101, Emotion_Angry = 10001, Emotion_Fear,
    }

    public enum TravelStateEnum { NONE, WAIT_START, TRAVEL, BACK }
    public enum LeaveStateEnum { NONE, AWAY, WAIT_LEAVE, LEAVE }
}
