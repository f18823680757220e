using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Some of the market come into the hall as soon as the player could use them; who touches them learns what they are for.
/// After some thefts the kitten knows what to do about it.
/// </summary>
static class Shopkeepers
{
    const int Thefts = 2;
    /// <summary>The post comes to houses from this level on.</summary>
    const int PostComes = 10;

    /// <summary>What brings somebody who is not here yet. He may still leave the player in peace for some minutes.</summary>
    public static string Awaits(string who)
    {
        var (game, rules) = (GameManager.selfGame, ConfigManager.Instance._cfgConstant);
        return who switch
        {
            CfgNPC.Seeds => Await("乐乐", game._achive.GetAchiveStat(Counters.Sowings, AchiveType.Achive) >= rules.plantTutoMinNum, "先在花园多种几次吧"),
            CfgNPC.Gifts => Await("礼物先生", game.AptLv >= rules.tutoGiftStoreAptLv, $"公寓到{rules.tutoGiftStoreAptLv}级就上门"),
            CfgNPC.Parcels => Await("快递阿秒", game.AptLv >= PostComes, $"公寓到{PostComes}级就上门"),
            _ => "人还没来，过一会儿再看看吧",
        };

        static string Await(string name, bool due, string lacks) => due ? $"{name}在来的路上了，过一会儿去前台见见吧" : $"{name}还没来，{lacks}";
    }

    /// <summary>Why a stall is still closed.</summary>
    public static string Closed(EnumTutorial lesson) => AgentNPCData.TeacherOf(lesson) is var who && (who == "" || AgentNPCData.Find(GameManager.game, who) != null) ? "还没开门，先到前台见见访客吧" : Awaits(who);

    /// <summary>He has something to say about thieves.</summary>
    static bool GuideWaits => GameManager.selfGame is var game && !game.IsTutorialDone(EnumTutorial.Patrol) && game._history.ApartmentStealCount_History >= Thefts && game._work.GetWorkLevel(WorkType.patrol) == 0;

    /// <summary>He may be met in the house of a friend, but there he has nothing to teach.</summary>
    public static void ComeAlong(GameData visited) { if (GuideWaits) AgentNPCData.Bring(visited, CfgNPC.Kitten, AgentData.State.TutorialNPC, final: true); }

    public static void Come()
    {
        var game = GameManager.selfGame;
        // Until the server has told everything, nobody knows which lessons are over.
        if (!GameManager.SelfSave || UIManager.InTutorial || !GameManager.network.LoginDone) return;
        var rules = ConfigManager.Instance._cfgConstant;
        if (game.IsTutorialDone(EnumTutorial.Plant) && !game.IsTutorialDone(EnumTutorial.SeedStore))
        {
            if (!game._achive.IsAchiveTypeInited(AchiveType.Achive)) GameManager.network.AchvGetInfo(AchiveType.Achive, Come);
            else if (game._achive.GetAchiveStat(Counters.Sowings, AchiveType.Achive) >= rules.plantTutoMinNum) Bring(CfgNPC.Seeds);
        }
        if (GuideWaits) Bring(CfgNPC.Kitten);
        if (!game.IsTutorialDone(EnumTutorial.Gift) && game.AptLv >= rules.tutoGiftStoreAptLv) Bring(CfgNPC.Gifts);
        if (!game.IsTutorialDone(EnumTutorial.Postal) && game.AptLv >= PostComes) Bring(CfgNPC.Parcels);

        void Bring(string who) { if (AgentNPCData.Find(game, who) == null) AgentNPCData.Bring(game, who, AgentData.State.TutorialNPC); }
    }
}
