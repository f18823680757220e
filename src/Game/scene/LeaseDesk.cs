using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The front desk of the hall: its cat shows whether somebody asks for a room, the board behind it how the search for lodgers goes.</summary>
public sealed class LeaseDesk : Node
{
    const string Idle = "daiji", Calls = "shuohua", MoveIn = "signs/hint-move-in";
    const float AdviceEvery = 20;

    readonly Fixture cat, board;
    readonly Label time = new("", 28, bold: true) { Align = Place.Centre };
    readonly Bar progress;
    readonly Wish mark;
    readonly Board over;
    string plays = "";
    readonly AdviceNote advice = new();
    /// <summary>Somebody has given notice.</summary>
    readonly Sprite letter = new Sprite("hall/notice-letter") { Scale = new(0.5f), Depth = -3.2f, Active = false }.At(31.75f, -1.5f);

    public LeaseDesk(Fixture cat, Fixture board, Action tapped)
    {
        (this.cat, this.board) = (cat, board);
        mark = new Wish(MoveIn, tapped) { Active = false };
        over = new Board { mark.Pin(Place.Bottom) }.At(0, 1.95f);
        over.SetLayer(RenderLayer.NightVisible);
        over.Depth = -30;
        cat.Add(over);
        Add(letter);
        // Over the keys: beside the board the player may have hung something.
        Add(new Board { advice.Pin(Place.Centre) }.At(board.Position.X, board.Position.Y + 0.45f));
        board.Add(new Board { (progress = new Bar { time.Fill() }).Sized(169, 27).Pin(Place.Centre) }.At(0, 1.69f));
    }

    static GameData Game => GameManager.game;
    static ApartmentData House => Game.Apartment;

    protected override void OnActivated()
    {
        this.Listen(EnumEvent.OnLeaseInfoChange, RefreshLeaseRed);
        EverySecond(Refresh, first: 0);
        Repeat(Advise, AdviceEvery * (1 + GameManager.random.NextSingle()), AdviceEvery);
        RefreshLeaseRed();
    }

    protected override void OnDeactivated() => StopRepeating(Advise);

    /// <summary>Night falls: he stirs and reaches for his lamp.</summary>
    public void TurnOnLamp()
    {
        Play(Calls);
        AudioManager.PlayCustomAudioEffect(FacilityView.LampOn);
    }

    static int Asking => House._lodgerGeneralInfo.Count + House._lodgerSpecialInfo.Count;
    static bool IsFull => House._lodgerGeneralInfo.Count >= StaticData.LEASE_INFO_LIMIT;
    /// <summary>With a single lodger in the house the lessons lead to the next one.</summary>
    static bool IsLearning => !Game.IsTutorialDone(EnumTutorial.Rest) && House.GetAllLiveInLodgers().Count() == 1;

    void Refresh()
    {
        var schedule = Game._leaseSchedule;
        bool calls = false, counts = false;
        if (schedule != null && !IsLearning)
            (calls, counts) = Game._leaseState switch
            {
                // The clock of the house stands still until that lesson is over.
                LeaseState.CONTINUE when !IsFull => (Asking > 0, Asking == 0 && Game.IsTutorialDone(EnumTutorial.Rest)),
                LeaseState.WAIT_TO_CHECK => (true, false),
                LeaseState.NO_MORE_LODGERS or LeaseState.GENERAL_FULL => (Asking > 0, false),
                _ => default,
            };
        Play(calls ? Calls : Idle);
        letter.Active = House._lodgers.Values.Any(l => l.state == AgentData.State.CheckOut);
        long now = schedule?.OnGameClock == true ? Game._serverGameTimestamp : Game._serverTimestamp;
        time.Text = counts ? Durations.SecondsToString(schedule!.RemainTime(now)) : "";
        progress.Value = schedule != null && Game._leaseState == LeaseState.CONTINUE && !IsFull ? schedule.ProgressPercent(now) : 0;
        progress.Active = counts;
        board.Write(schedule == null ? "招租中" : Game._leaseState switch
        {
            LeaseState.GENERAL_FULL => "情报已满",
            LeaseState.CONTINUE when IsFull => "情报已满",
            LeaseState.WAIT_TO_CHECK => "等待确认",
            LeaseState.NO_WORK_CLERK => "无招租毛球",
            _ when Asking > 0 => "有人想住",
            _ when House.EverybodyIsHere => "人都到齐了",
            LeaseState.NO_LEASE_CFG => "房间住满了",
            LeaseState.NO_MORE_LODGERS => Game._switchData.IsTargetSwitchUnlocked(Opens.Place, Opens.Camp) ? "探险获得情报" : "暂时没人来",
            _ => "招租中",
        }, Pal.Brick.Dark);
    }

    void Play(string animation)
    {
        if (plays == animation) return;
        plays = animation;
        (cat.Look as Figure)?.Player?.Play(0, animation);
    }

    /// <summary>A mark over the desk says that somebody asks, or that the lodgers have something to tell.</summary>
    void RefreshLeaseRed()
    {
        if (!GameManager.SelfSave || !Game.IsTutorialDone(EnumTutorial.Facility)) { mark.Active = false; return; }
        if (!House._leaseInfoFlag) { House.FetchCandidates(); mark.Active = false; return; }
        bool asks = Asking > 0 && !IsLearning;
        mark.Icon = asks ? MoveIn : "signs/hint-news";
        mark.Active = asks || Game._logNew;
    }

    void Advise()
    {
        if (mark is { Active: true, Icon: MoveIn } || UIManager.InTutorial || !Game.IsTutorialDone(EnumTutorial.Rest)) return;
        if (ConfigManager.Instance.GetRandomStrategyWords() is [var first, ..]) advice.Show(first.Content);
    }
}
