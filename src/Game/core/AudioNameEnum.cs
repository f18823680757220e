namespace Lamplight.Game;

/// <summary>What can be heard; those with BGM in front are music. Their scores have the same names.</summary>
public enum AudioNameEnum
{
    None, Click, Back, ClickClerk, CollectMoney, Page, Door, Compose, Wedding, WishStart, WishFinish, WishPlant, CatEat, Voice_Hecai,
    Voice_OutsideDay, Voice_OutsideNight, CallShip, Weijiesuo, Insecticidal, Xinzhuke, Kuojian, Paizhao, Fanpaixiaochu, Kafeidaoshui, Jiupingsuile,
    Jiadao, QuestHint, QuestFinish, Baifang, Maoxianqiu1, Maoxianqiu2, Guogai, CatFood, CatHouseUp, CatShit, FoodSellCollect, Fridge, FridgeIn,
    GroundAdd, StoryUnlock, TutoHint, Watu, Gulugulu, Voice_Dog, Voice_Barbecue, Voice_Eggs, Voice_Shower, Voice_Bathtub, Voice_Snore_1,
    Voice_Snore_2, Voice_Teeth, Voice_Soul, Voice_Fragment, Voice_Catboat, Voice_Offline, Voice_HotTalkMsgAlert, Weather_BigSnow, Weather_SmallRain,
    Weather_BigRain, Explore_Car_Upgrade, Explore_Car_Leave, Explore_Puff_Attack, Victory, Defeat, Fish_Throw, Fish_Bite, Fish_Escape, Fish_Catch,
    Op_Leaf, Op_Miao, Op_Run, Op_Can, Op_Travel, Draw_Can, Draw_Special, Draw_Normal, Plant_Get_Tree, Plant_Get, Click_Fire, Click_Banana, Plant_Seed,
    Clerk_Level, Clerk_Star, Room_Clean, Lingdang, Shengxiao, Shizhong, Game_Succ, Game_Fail, Cook_Food, Puff_Attack, WMYM, WWZ, HW, BG, YYB, LYC,
    FJY, SGB, MXTZ, EZC, Game_Start, Game_End, Game_Fly_Shake, Game_Fly_Shaizi, Game_Fly_Qizi, Game_Fly_Move, Game_Fly_Jump, Game_Fly_Hit,
    Game_Foot_Power, Game_Foot_Hit, Game_Dog_Food, Game_Dog_Loss, Game_Food_Tie, Game_Fruit_Loss, Game_Fruit_Boom, Game_Fruit_Speed, Game_Fruit_Score,
    Mall_Banana_Package, BGM_Day_1, BGM_Day_2, BGM_Day_3, BGM_Comic, BGM_Chouka, BGM_Feixingqi, BGM_ZuQiu, BGM_Kaixiaozao, BGM_Jieshuiguo, BGM_Night,
}
