using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// What a clerk does at his post and besides.
partial class AgentClerkData
{
    /// <summary>The post that he holds.</summary>
    public WorkType _work { get; private set; }
    public bool HasPost => _work is not (WorkType.None or WorkType.Explore);
    /// <summary>How he holds himself where he stays: a state in the table of clerks' poses.</summary>
    internal string Pose = "zhanzi";

    /// <summary>The lesson that opens a post; before it the one who stands there explains what he is for.</summary>
    static EnumTutorial? LessonOf(WorkType work) => work switch
    {
        WorkType.scheme => EnumTutorial.Activity,
        WorkType.patrol => EnumTutorial.Patrol,
        WorkType.plant => EnumTutorial.WorkPlant,
        WorkType.collect => EnumTutorial.WorkCollect,
        _ => null,
    };

    /// <summary>He has explained his post, though the lesson is not quite over yet.</summary>
    bool explained;

    internal void BeginWork()
    {
        explained = true;
        SetState(AtWork);
    }

    /// <summary>How far the outing is that he looks after.</summary>
    SchemeStatus Organises => _work == WorkType.scheme ? House.ActivityStatus : SchemeStatus.NONE;

    State AtWork =>
        IsOwn && !explained && LessonOf(_work) is { } lesson && !game.IsTutorialDone(lesson) ? State.TutorialWork
        : Organises == SchemeStatus.NGOING ? State.Out
        : Organises == SchemeStatus.PREPARE ? State.WorkAround
        : _work != WorkType.collect ? State.Work
        : state == State.MonkeyCollect ? State.MonkeyCollect : State.MonkeySearch;

    /// <summary>Gives him a post, or takes it from him.</summary>
    public void SetWork(WorkType work)
    {
        if (work == _work) return;
        _work = work;
        if (work != WorkType.None) SetState(AtWork);
        EventController.Invoke(EnumEvent.OnWorkChange);
    }

    /// <summary>Who has a post or builds something is there already; the collector begins his round.</summary>
    public override void ProceedFinal()
    {
        base.ProceedFinal();
        if (HasPost) SetState(AtWork, _work != WorkType.collect);
        else if (_specialStatus == ClerkSpecialStatusEnum.BUILD) SetState(State.Build, true);
    }

    /// <summary>What he should be about, by his situation. Asked once in a second.</summary>
    public override void ProceedState(TimeData passed)
    {
        if (state == State.Drag) return;
        Be(_work switch
        {
            WorkType.Explore => State.Explore,
            WorkType.None when _specialStatus == ClerkSpecialStatusEnum.BUILD => State.Build,
            _ when state == State.NewCome => State.NewCome,
            WorkType.None => State.Rest,
            _ => IsLazy && AtWork != State.TutorialWork ? State.Lazy : AtWork,
        });
    }

    void Be(State wanted) { if (state != wanted || IsOffTrack) SetState(wanted); }

    // ---- the guard --------------------------------------------------------------------------------

    CfgWork? Guards => ConfigManager.Instance.GetCfgWork(WorkType.patrol, game._work.GetWorkLevel(WorkType.patrol));
    /// <summary>When the next arrow lies on his bow.</summary>
    double ready;

    /// <summary>Seconds until he can shoot again.</summary>
    internal int Draws => Math.Max(0, (int)Math.Ceiling(ready - App.Current.Clock.Now));
    internal void Shoots() => ready = App.Current.Clock.Now + (Guards?.rate ?? 0);

    /// <summary>Whom he goes for at his post.</summary>
    internal AgentMischiefData? PatrolTarget => _work == WorkType.patrol && state == State.Work ? House.PatrolTarget : null;

    internal bool IsInRange(AgentData other) => other._areaCurrent == _areaCurrent && IsClose(_positionCurrent, other);

    internal bool IsClose(Square at, AgentData other) => Math.Max(Math.Abs(at.Row - other._positionCurrent.Row), Math.Abs(at.Column - other._positionCurrent.Column)) <= (Guards?.range ?? 0);

    /// <summary>Somebody has come whom he should be after, or has got away from where he is going.</summary>
    bool IsOffTrack => PatrolTarget is { } target && (target != _patrolTarget || Pose != "shejian" && !IsInRange(target) && !(_areaTo == target._areaCurrent && IsClose(_positionTo, target)));
    /// <summary>Whom he is after already.</summary>
    public AgentMischiefData? _patrolTarget { get; internal set; }

    // ---- touch ------------------------------------------------------------------------------------

    /// <summary>A touch on him is for furnishing, however tired he is.</summary>
    internal bool Builds => _work == WorkType.build && state == State.Work;

    /// <summary>In a friend's house there is nothing to answer.</summary>
    public override HintType IsHint =>
        !IsOwn || House.IsWeddingTime ? HintType.None
        : state == State.TutorialWork ? HintType.Story
        : state == State.Rest ? Arriving && IsHungry ? HintType.LowSp : HintType.None
        : _work == WorkType.collect && Arriving && game._work.IsCollectFull ? HintType.MonkeyFull
        : _work == WorkType.plant && !IsLazy && game._plantData.CanHarvest ? HintType.PlantHavest
        : _work == WorkType.scheme && state == State.Work ? HintType.WorkActivity
        : HasPost && !Builds && _spMax > 0 && _staminaLevel == 2 ? HintType.ClerkTired
        : base.IsHint;

    public override bool DoHint()
    {
        switch (IsHint)
        {
            case HintType.Story when LessonOf(_work) is { } lesson: game.StartTutorial(lesson, 1); break;
            case HintType.WorkActivity: UIActivitySelect.Show(CfgActivity.OfThisHouse); break;
            case HintType.PlantHavest: game._plantData.HarvestAll(); break;
            case HintType.ClerkTired: UIClerkDetail.Show(gID); break;
            // How hungry he is, or that he has had a fright, asks for nothing: he says something.
            default: return false;
        }
        return true;
    }

    /// <summary>What comes to his mind when somebody touches him.</summary>
    public string Thought => IsLazy ? "哎呀，被发现了呢..." : _work switch
    {
        WorkType.None => state == State.Build ? "再加把劲呀~" : "没有工作什么的真舒服~",
        WorkType.lease => "住了这里你就不想走~",
        WorkType.scheme => "大家注意啦，下次活动就要开始啦~",
        WorkType.plant => "慢慢长，不着急~",
        WorkType.build => "嗯..下次装个啥玩意儿呢？",
        WorkType.patrol => "夜猫子，夜猫子，偷偷摸摸的人别想跑!",
        WorkType.clean => "我发现一个真相，垃圾永远打扫不完!",
        WorkType.butler => "谁打喷嚏了？我去关窗~",
        WorkType.collect => "收香蕉啦",
        WorkType.Explore => "探险路上会不会有会吹口哨的石头呢？",
        _ => "",
    };
}
