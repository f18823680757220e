using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody of the town who comes into the house: he brings the player a letter or a story, waits for him at the front desk, and goes again.</summary>
public sealed class AgentNPCData : AgentData
{
    readonly CfgNPC row;

    public AgentNPCData(GameData game, CfgNPC row) : base(game) => (this.row, template, Name) = (row, row.id, row.Name);

    internal override Look? NewLook() => row.CfgResource is { } look ? new VisitorLook(look) : null;

    /// <summary>The night shop, and who carries groceries from door to door.</summary>
    public const string DRUG_SALER = "NPC0005", FOOD_SALER = "NPC0025";
    const string Groceries = "S071";

    public override HintType IsHint => IsOwn && Arriving && state is State.NPCStory or State.SendMail or State.StoreIn ? HintType.Story : HintType.None;

    public override bool DoHint()
    {
        if (state == State.SendMail) HandOver();
        else if (state == State.StoreIn) ShowGroceries(template);
        else if (House._occurStories.Find(s => ApartmentData.VisitorOf(s.sid) == template) is { } story) GameManager.network.StoryRead(story.sid);
        return true;
    }

    public static void ShowGroceries(string seller) => UIManager.Show(seller == DRUG_SALER ? UIType.StoreDrug : UIType.NPCStore, CanvasLayer.Top, Groceries, seller);

    void HandOver()
    {
        if (House.Post.FirstOrDefault() is not { sid: var id }) return;
        UIManager.Show(ConfigManager.Instance.GetCfgLodgerStoryDetail(id)!.type == "T3" ? UIType.WishLetter : UIType.Newspaper, CanvasLayer.Top, id);
    }
}

sealed class VisitorLook(CfgNPCResource look) : Look
{
    public override string Figure => look.skel[(look.skel.LastIndexOf('/') + 1)..];
    public override float Stride => 1.2f;
    public override Vector2 Size => new(1.3f, 1.8f);

    public override string Animation(bool walks) => walks ? look.move : look.idle;
    public override string[] Skins(string animation) => look.skin == "" ? [] : [look.skin];
}

/// <summary>Waits beside the front desk.</summary>
[For(AgentData.State.NPCStory, AgentData.State.SendMail)]
public sealed class StateNPCWait : StateBase
{
    const int BesideDesk = -9;

    protected override void EnterState()
    {
        if (!GoToPoint(BesideDesk)) Stroll(EnumArea.Hall);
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

[For(AgentData.State.NPCEnd, AgentData.State.StoreOut)]
public sealed class StateNPCEnd : StateBase
{
    protected override void EnterState() => GoNear(EnumArea.Outside, default);
    protected internal override void FinishState() => agent.Destory();
}
