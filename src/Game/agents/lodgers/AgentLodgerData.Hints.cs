using Lamplight.Rules;

namespace Lamplight.Game;

// What hangs over a lodger's head, and what a touch does.
partial class AgentLodgerData
{
    static bool IsVisited => !GameManager.SelfSave;

    /// <summary>The player has come to see the house, and stands before him.</summary>
    bool IsMet => state == State.Normal && !IsSleep && People.Find(this) is { } figure && GameRenderManager.Instance._characterController?.IsNear(figure.Position) == true;

    public override HintType IsHint => IsVisited ? IsMet ? HintType.Chat : HintType.None : IsSleep || House.IsWeddingTime ? HintType.None : state switch
    {
        State.Travel => Arriving ? HintType.Story : HintType.None,
        State.NewCome when !_checked => HintType.CheckIn,
        State.CheckOut => HintType.CheckOut,
        State.TutorialRoom or State.TutorialGift => Arriving && game.IsTutorialDone(EnumTutorial.Rest) ? HintType.Story : HintType.None,
        _ when InTutorial => HintType.None,
        State.Purpose when Arriving => HintType.Purpose,
        State.Leave => HintType.Leave,
        State.Normal when TellsStory => HintType.Story,
        _ when Schedule.Have(AgentLodgerScheduleData.Kind.Quest, AgentLodgerScheduleData.Kind.Questing) => HintType.LodgerQuest,
        State.LoveQuestions when Arriving => HintType.LoveQuestions,
        State.ProposePrepare when Arriving => HintType.ProposePrepare,
        State.Propose when Arriving => HintType.Propose,
        _ when IsSickBed && Arriving => (UISendBox.Shown ?? UIManager.GetActiveUI(UIType.GiftBox)) != null ? HintType.SickProgress : HintType.SickBed,
        _ when IsSick && !IsSickBed => purposeData != null ? HintType.Story : GetHintBuff != null ? HintType.Sick : base.IsHint,
        State.Normal when purposeData != null && Arriving => HintType.Purpose,
        _ => base.IsHint,
    };

    public override bool DoHint()
    {
        if (IsVisited) { TalkToGuest(); return true; }
        // Who is ill or hungry needs something that the menu round him offers.
        if (IsFreeHint) return false;
        switch (state)
        {
            case State.NewCome: House.CheckIn(this); break;
            case State.CheckOut: TalkOfLeaving(); break;
            // Whatever he has wished for is settled.
            case State.Leave: Tell("谢谢你这阵子的照顾，我走啦~"); break;
            case State.Travel when TravelState == TravelStateEnum.BACK: GameManager.network.LodgerTravelEnd(template, () => Tell("我回来了，给你带了点小东西")); break;
            case State.Travel when TravelState == TravelStateEnum.WAIT_START: GameManager.network.LodgerTravelStart(template, () => Tell("那我出门走走，过一阵子回来")); break;
            case State.LoveQuestions when Arriving: UILoveQuestions.Show(_actionParam); break;
            case State.ProposePrepare when Arriving: WeddingTalks.Hear(this); break;
            case State.Propose when Arriving: WeddingTalks.Propose(); break;
            case State.Normal when HasStory: ApartmentData.HearStory(_lodgerStory); break;
            default: ProceedPurpose(); break;
        }
        return true;
    }

    void Tell(string words) => UIAgentBubblePool.ShowBubble(this, words, 3);

    /// <summary>Something to eat or a present may still change his mind.</summary>
    void TalkOfLeaving() => UIDialog.Show([new(AgentType.Lodger, template, "我的箱子收好了。这阵子总是饿着肚子，也没什么人说话……", "先别走，看看我带了什么", "一路平安")], answer =>
    {
        if (answer == 0) UISendBox.Show(new(template));
        // While the player thought about it he may have unpacked again.
        else if (GameManager.selfGame.Apartment._leaving.Contains(template)) GameManager.network.LeaseLeaveFromRoom(template);
    }, template);
}
