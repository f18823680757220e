using System.Numerics;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody of the town who comes into the house: he brings the player a letter, a story or a lesson, waits for him at the front desk, and goes again.</summary>
public sealed class AgentNPCData : AgentData
{
    /// <summary>What the player learns from whom.</summary>
    static readonly Dictionary<string, EnumTutorial> lessons = new()
    {
        [CfgNPC.Captain] = EnumTutorial.Explore,
        [CfgNPC.Seeds] = EnumTutorial.SeedStore,
        [CfgNPC.Parcels] = EnumTutorial.Postal,
        [CfgNPC.Buyer] = EnumTutorial.FoodSell,
        [CfgNPC.Gifts] = EnumTutorial.Gift,
        [CfgNPC.Kitten] = EnumTutorial.Patrol,
    };
    public static string TeacherOf(EnumTutorial lesson) => lessons.FirstOrDefault(l => l.Value == lesson).Key ?? "";
    /// <summary>Less is not enough for the first present, and for the first seeds.</summary>
    const int FirstPresent = 500, FirstSeeds = 50;

    readonly CfgNPC row;

    public AgentNPCData(GameData game, CfgNPC row) : base(game)
    {
        (this.row, template) = (row, row.id);
        ComeIn();
    }

    public override string Name => row.Name;

    public static AgentNPCData? Find(GameData game, string id) => game._agents.OfType<AgentNPCData>().FirstOrDefault(visitor => visitor.template == id);

    /// <summary>Somebody comes, or stays if he was about to go. Null for nobody whom the tables know.</summary>
    public static AgentNPCData? Bring(GameData game, string id, State errand, bool final = false)
    {
        var visitor = Find(game, id) ?? (ConfigManager.Instance.GetCfgNPC(id) is { } row ? new AgentNPCData(game, row) : null);
        visitor?.SetState(errand, final);
        return visitor;
    }

    internal override Look? NewLook() => row.CfgResource is { } look ? new VisitorLook(look) : null;

    /// <summary>The night shop, and who carries groceries from door to door.</summary>
    public const string DRUG_SALER = CfgNPC.NightShop, FOOD_SALER = CfgNPC.Groceries;

    public override HintType IsHint => (IsOwn || state == State.TutorialNPC) && Arriving && state is State.NPCStory or State.SendMail or State.TutorialNPC or State.WeddingRing or State.StoreIn ? HintType.Story : HintType.None;

    public override bool DoHint()
    {
        if (!IsOwn) UIManager.ShowHint("我只跟公寓主人说话哦", 3);
        else if (state == State.SendMail) HandOver();
        else if (state == State.StoreIn) ShowGroceries(template);
        else if (state == State.TutorialNPC) Teach();
        else if (state == State.WeddingRing) WeddingTalks.MeetRingSeller();
        else if (House._occurStories.Find(s => ApartmentData.VisitorOf(s.sid) == template) is { } story) ApartmentData.HearStory(story.sid);
        else if (House.WishAbout(template) is { } wish) UIDialog.Show([new(AgentType.NPC, template, row.ColWords)], _ => GameManager.network.LodgerWishCheck(wish));
        return true;
    }

    public static void ShowGroceries(string seller) { if (seller == DRUG_SALER) UIStoreDrug.Show(); else UINPCStore.Show(); }

    void Teach()
    {
        int least = template switch { CfgNPC.Gifts => FirstPresent, CfgNPC.Seeds => FirstSeeds, _ => 0 };
        if (game.Money < least)
        {
            UIDialog.Show([new(AgentType.NPC, template, $"老板香蕉不太够，攒够{least}再来找我吧~")]);
            return;
        }
        SetState(State.NPCEnd);
        if (lessons.TryGetValue(template, out var lesson)) game.StartTutorial(lesson, 1);
    }

    /// <summary>Visitors are in more of a hurry than those who live here.</summary>
    public override void Proceed(TimeData passed)
    {
        base.Proceed(passed);
        ProceedAction(passed.Second);
    }

    void HandOver()
    {
        if (House.Post.FirstOrDefault() is not { sid: var id }) return;
        if (ConfigManager.Instance.GetCfgLodgerStoryDetail(id)!.type == CfgLodgerStory.Posted) UIWishLetter.Show(id); else UINewspaper.Show(id);
    }
}

sealed class VisitorLook(CfgNPCResource look) : Look
{
    public override string Figure => look.skel[(look.skel.LastIndexOf('/') + 1)..];
    public override float Stride => 1.2f;
    public override Vector2 Size => Figure switch { "visitor-person" => new(1.3f, 2.75f), "visitor-elephant" => new(2.2f, 2.75f), "visitor-bird" => new(1.5f, 2.2f), _ => new(1.3f, 1.8f) };

    public override string Animation(bool walks) => walks ? look.move : look.idle;
    public override string[] Skins(string animation) => look.skin == "" ? [] : [look.skin];
}

/// <summary>Waits beside the front desk, or for something to eat at the counter.</summary>
[For(AgentData.State.NPCStory, AgentData.State.SendMail, AgentData.State.TutorialNPC)]
public sealed class StateNPCWait : StateBase
{
    const int BesideDesk = -9;

    protected override void EnterState()
    {
        if (agent.template == CfgNPC.Buyer) GoNear(EnumArea.Hall, (12, 99));
        else if (!GoToPoint(BesideDesk)) Stroll(EnumArea.Hall);
        Duration = NoEnd;
    }
}

/// <summary>The night shop opens at the market.</summary>
[For(AgentData.State.StoreIn)]
public sealed class StateStorein : StateBase
{
    protected override void EnterState()
    {
        GoNear(EnumArea.Supermarket, (8, 26));
        Duration = NoEnd;
    }
}

[For(AgentData.State.NPCEnd, AgentData.State.StoreOut, AgentData.State.NPCSearchEnd)]
public sealed class StateNPCEnd : StateBase
{
    protected override void EnterState() => GoNear(EnumArea.Outside, default);
    protected internal override void FinishState() => agent.Destory();
}
