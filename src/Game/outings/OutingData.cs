using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the house knows of outings: which are offered, which one runs, and how the last one was.</summary>
partial class ApartmentData
{
    const int LeastPause = 10, MostPause = 30;

    public List<SchemeData> schemeData { get; internal set; } = [];
    public SCHEME_DETAIL_Data Outing { get; private set; } = new();
    /// <summary>Until the player has seen it.</summary>
    public SCHEME_RESULT_Data? activityResult { get; internal set; }

    int untilLine;

    public SchemeStatus ActivityStatus { get; set; }
    public bool IsOutingOn => ActivityStatus == SchemeStatus.NGOING;
    public CfgActivity? OutingRow => ConfigManager.Instance.GetCfgActivity(Outing.actId);
    /// <summary>Seconds until they are back.</summary>
    public double OutingLeft => Math.Max(0, (Outing.ems - game._serverGameTimestamp) / 1000.0);

    /// <summary>By the clock of the server; 0 when nobody is out.</summary>
    public long OutingEnds => IsOutingOn ? game._serverTimestamp + (long)(OutingLeft * 1000) : 0;

    internal void SetOuting(SCHEME_DETAIL_Data d)
    {
        (Outing, ActivityStatus) = (d, d.ems > 0 ? SchemeStatus.NGOING : SchemeStatus.NONE);
        untilLine = GameManager.random.Next(LeastPause, MostPause);
        PutUp();
        // In the car all are away at once.
        bool away = !GameManager.network.LoginDone || OutingRow is { InDoor: false };
        if (IsOutingOn && away) game._work.At(WorkType.scheme)?.SetState(AgentData.State.Out, finalState: true);
        foreach (var lodger in GetAllLiveInLodgers())
        {
            bool along = IsOutingOn && d.lids.Contains(lodger.template);
            if (along && lodger.state == AgentData.State.Activity) continue;
            if (along) lodger.SetState(AgentData.State.Activity, finalState: away);
            else if (lodger.state == AgentData.State.Activity) lodger.SetState(AgentData.State.Normal, finalState: lodger._areaCurrent == EnumArea.Activity);
        }
        MoveTogether();
        EventController.Invoke(EnumEvent.OnActivityDetailChange);
    }

    /// <summary>Two on the log turn to each other, and sit the closer the better friends they are.</summary>
    void MoveTogether()
    {
        const float closest = 1.5f, friends = 100;
        if (!IsOutingOn || OutingRow is not { InDoor: false } || Outing.lids.Select(id => LodgerGet(id, true))
            .OfType<AgentLodgerData>().OrderBy(l => l._positionTo.Column).ToList() is not [var left, var right]) return;
        var map = ConfigManager.Instance.GetAreaMapData(EnumArea.Activity)!;
        float apart = GameMap.GetMapPosition(map, right._positionTo).X - GameMap.GetMapPosition(map, left._positionTo).X;
        float step = Math.Max(0, apart - closest) / 2 * Math.Min(1, left.GetRelation(right.template) / friends);
        (left.OffsetX, left._flip, right.OffsetX, right._flip) = (step, -1, -step, 1);
    }

    /// <summary>Now and then somebody of them says how he likes it.</summary>
    void ProceedOuting()
    {
        if (!IsOutingOn || --untilLine > 0) return;
        untilLine = GameManager.random.Next(LeastPause, MostPause);
        if (OutingRow is not { words.Count: > 0 } row || Outing.lids.Count == 0 || LodgerGet(GameManager.random.Pick(Outing.lids), true) is not { } lodger) return;
        UIAgentBubblePool.ShowBubble(lodger, Choose(row.words), 2);
    }
}

public sealed class SCHEME_ACT_LIST_Handler : HouseHandler<SCHEME_ACT_LIST_Data>
{
    protected override void Handle(SCHEME_ACT_LIST_Data d)
    {
        House.schemeData = d.all;
        EventController.Invoke(EnumEvent.OnActivityDetailChange);
    }
}

/// <summary>One of them has changed.</summary>
public sealed class SCHEME_ACT_INFO_Handler : HouseHandler<SchemeData>
{
    protected override void Handle(SchemeData d)
    {
        int known = House.schemeData.FindIndex(o => o.actId == d.actId);
        if (known >= 0) House.schemeData[known] = d;
        else House.schemeData.Add(d);
        EventController.Invoke(EnumEvent.OnActivityDetailChange);
    }
}

public sealed class SCHEME_DETAIL_Handler : HouseHandler<SCHEME_DETAIL_Data>
{
    protected override void Handle(SCHEME_DETAIL_Data d) => House.SetOuting(d);
}

public sealed class SCHEME_RESULT_Handler : HouseHandler<SCHEME_RESULT_Data>
{
    protected override void Handle(SCHEME_RESULT_Data d)
    {
        if (Network.LoginDone) Tell(d); else House.activityResult = d;
    }

    static void Tell(SCHEME_RESULT_Data d)
    {
        // A login meanwhile knows nothing of it.
        House.activityResult = d;
        // Whoever is at a friend's hears of it at home, and who plays a game or sees two marry after that.
        if (!GameManager.SelfSave) return;
        if (GameManager.Instance.NewsWait) { GameManager.Instance.Call(() => Tell(d), 1); return; }
        // Nobody watches the car who has something else before him.
        if (ConfigManager.Instance.GetCfgActivity(d.actId) is { InDoor: false } && !UIManager.IsBusy)
            UIActivityEffect.Show([.. d.ret.SelectMany(one => one.Value.Keys.Prepend(one.Key)).Distinct()], () =>
            {
                House.activityResult = d;
                if (GameManager.SelfSave) UIActivityResult.Show();
            });
        else UIActivityResult.Show();
    }
}

partial class NetworkManager
{
    public void SchemeGetActList()
    {
        var asleep = GameManager.selfGame.Apartment.GetAllLiveInLodgers().Where(l => l.state == AgentData.State.Sleep);
        Request("SCHEME_GET_ACT_LIST", new SCHEME_GET_ACT_LIST_Data { sts = new(asleep.Select(l => KeyValuePair.Create(l.template, 1))) }, lasts: true);
    }

    public void SchemeStartActivity(string outing, Action? done = null) => Request("SCHEME_START_ACTIVITY", new SCHEME_START_ACTIVITY_Data { activity = outing }, done);
    public void SchemeCancelActivity(Action? done = null) => Request("SCHEME_CANCEL_ACTIVITY", done: done);
}
