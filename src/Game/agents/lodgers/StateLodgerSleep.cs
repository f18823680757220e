using Lamplight.Engine;
using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>The way to bed, and the night there until it is time to get up.</summary>
[For(State.Sleep)]
public sealed class StateLodgerSleep : LodgerState
{
    const int GetUpWithin = 30;

    List<CfgActionSleep> steps = [];
    int next;

    /// <summary>He has done all that comes before.</summary>
    public bool IsLast => next == steps.Count;
    /// <summary>On his way to bed there are moments for oneself.</summary>
    public bool IsAlone => next is 1 or 3;

    protected override void EnterState()
    {
        steps = ConfigManager.Instance.GetLodgerActionSleep(lodger.LodgerConfig.sleep_act, GameManager.random);
        steps.RemoveAll(s => s.story != "" && House.GetStoryData(s.story) == null);
        if (lodger.SleepCheck?.IsForce(game._time.Minute) == true) next = Math.Max(0, steps.Count - 1);
        if (steps.Count > 0) Take(); else Log.Error($"missing sleep action of {lodger.template}");
    }

    void Take()
    {
        var step = steps[next++];
        if (!Perform(step))
        {
            // Without a bed he nods off where he is at home.
            Wander(Short);
            lodger.lodgerActionAnim = "jichu/xianshui";
        }
        if (IsLast && lodger.SleepCheck is { } habit) Duration = SecondsUntil(habit.end * StaticData.SECOND_PER_MINUTE) + GameManager.random.Next(GetUpWithin);
    }

    int SecondsUntil(int second)
    {
        int left = second - game._time.TodaySeconds;
        return left > 0 ? left : left + StaticData.ONE_DAY_SECONDS;
    }

    protected override void Stay()
    {
        base.Stay();
        // While the player looked elsewhere the house stood still, but its clock did not.
        if (IsLast && lodger.SleepCheck?.IsActive(game._time.Minute) == false) FinishState();
    }

    protected internal override void FinishState()
    {
        if (next < steps.Count)
        {
            Release();
            Take();
            Restart();
            agent.SetOut();
            return;
        }
        lodger.SetState(State.Normal);
        House.RandLodgerAct(lodger);
    }
}

/// <summary>Ill, in his own bed, until the server says that he is well.</summary>
[For(State.SickBed)]
public sealed class StateLodgerSickBed : LodgerState
{
    /// <summary>Where he suffers in a room without a bed.</summary>
    const int Corner = 20504;
    static readonly CfgAction bed = new() { targetPos = [1, 1], animation = "jichu/shengbing" };

    protected override void EnterState()
    {
        if (!Perform(bed))
        {
            if (lodger.Room is not { } room) StayHere();
            else
            {
                Enter(room.Area);
                if (!GoToPoint(Corner, room.Area)) Stroll(room.Area);
            }
            lodger.lodgerActionAnim = "jichu/nanguo";
        }
        lodger.ChooseWords();
        Duration = NoEnd;
    }

    protected internal override void FinishState() => lodger.SetState(State.Normal);
}
