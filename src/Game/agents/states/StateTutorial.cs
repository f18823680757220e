using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>Plays a part in a lesson: goes to his place and stays there until he is released.</summary>
[For(State.Tutorial2_1, State.Tutorial2_2, State.Tutorial2_3, State.TutorialGift, State.TutorialStart, State.Tutorial11_1, State.Tutorial15_1, State.TutorialMission,
    State.TutorialPickpoint, State.TutorialRoom, State.TutorialWork, State.TutorialNPC_Seed)]
public sealed class StateTutorial : StateBase
{
    /// <summary>Where a clerk waits who has a post to explain.</summary>
    const int Explains = -8;

    protected override void EnterState()
    {
        Duration = NoEnd;
        agent.visitParam = 0;
        switch (agent.state)
        {
            case State.Tutorial2_1: GoNear(EnumArea.Hall, (11, UIManager.IsTutorial(EnumTutorial.Gift) ? 69 : 75)); break;
            case State.Tutorial2_2 or State.Tutorial15_1 or State.TutorialRoom when House.GetLodgerRoom(agent.templateID) is { } room:
                agent.visitParam = agent.templateID;
                GoNear(room.Area, (5, 10));
                break;
            case State.Tutorial2_3: GoNear(EnumArea.Hall, (6, 64)); break;
            case State.TutorialStart:
                var (place, side) = agent.template switch { CfgNPC.Elder => ((15, 83), 1), CfgNPC.Kitten => ((17, 81), 1), _ => ((14, 79), -1) };
                GoNear(EnumArea.Hall, place);
                agent._flip = side;
                break;
            case State.Tutorial11_1: GoNear(EnumArea.Hall, (7, 75)); break;
            case State.TutorialMission: GoNear(EnumArea.Hall, (25, 105)); break;
            case State.TutorialPickpoint: GoNear(EnumArea.Hall, (7, 72)); break;
            case State.TutorialNPC_Seed: GoNear(EnumArea.Supermarket, (3, 31)); break;
            case State.TutorialWork:
                if (!GoToPoint(Explains, EnumArea.Hall))
                {
                    GoNear(EnumArea.Hall, (14, 79));
                    KeepApart();
                }
                ((AgentClerkData)agent).Pose = "zhanzi";
                break;
            default: StayHere(); break;
        }
    }

    /// <summary>Who has ordered something at the counter goes home with it when the lesson lets him.</summary>
    protected internal override void FinishState()
    {
        if (agent.state != State.Tutorial2_3) return;
        EventController.Invoke(EnumEvent.OnTutorialStateCookFinish);
        agent.SetState(State.Tutorial2_2);
    }
}
