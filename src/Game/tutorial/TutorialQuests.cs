using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Deeds that leave nothing in the house by which they could be told later.</summary>
public enum EnumTutorialQuest { ExploreStart = 7, ExploreFinish = 10, CookServe = 13 }

partial class StorageData
{
    public List<EnumTutorialQuest> _tutorialQuestRecord = [];

    public void RecordTutorialQuest(EnumTutorialQuest quest)
    {
        if (Note(_tutorialQuestRecord, quest)) EventController.Invoke(EnumEvent.OnTutorialQuestRefresh);
    }
}

/// <summary>Small goals, reached or not by the look of the house alone. The tasks that the player sees are counted by the server.</summary>
public static class TutorialQuests
{
    static GameData Game => GameManager.game;
    static ApartmentData House => Game.Apartment;

    extension(CfgTutorialQuest quest)
    {
        int Num => int.Parse(quest.param);

        public bool Check()
        {
            switch (quest.type)
            {
                case 1: return House.GetCurrentWorker((WorkType)quest.Num) != null;
                case 2: return Game._switchData.IsTargetSwitchUnlocked(quest.param);
                case 3: return House.GetAllLiveInLodgers().Count() >= quest.Num && House._lodgerPending.Count == 0;
                case 4: return Game._bag.GetPropAmount(quest.param) > 0;
                case 5: return Game._dorms.Count >= quest.Num;
                case 6: return House._rooms.Count >= quest.Num;
                case 7 or 10 or 13: return GameManager.storage._tutorialQuestRecord.Contains((EnumTutorialQuest)quest.type);
                case 8: return House._clerks.Count >= quest.Num;
                case 9: return Game._dorms.Values.Sum(room => room.items.Count) >= quest.Num;
                case 11: return House.HaveFacility(quest.param);
                case 12: return new[] { PlantData.Beds, PlantData.Trees }.SelectMany(Game._plantData.All).Count(plot => plot.sid != "") >= quest.Num;
                case 14: return Game._bag.GetPropAmount(PropType.Cloth) >= quest.Num;
                case 15: return Game._bag.GetPropAmount(quest.param) > 0 || House.HaveFacility(quest.param);
            }
            Log.Error($"Missing tutorial quest condition type {quest.type}");
            return false;
        }
    }
}
