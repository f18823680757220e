using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Something for the clerks' house: planned with those who are to build it, then watched until it can be opened.</summary>
public sealed class UIDormBuild : Panel<UIDormBuild, string>
{
    const int HourSeconds = 3600;
    const string NoWayBack = "安排毛球上岗后,建造完成前不可以撤销呦~";

    readonly List<string> _team = [];
    readonly Picture _now = new Picture().Box(60, 36, 290, 286), _next = new Picture().Box(478, 36, 290, 286);
    readonly Label _nameFrom = Written().Box(60, 326, 290, 44), _nameTo = Written().Box(478, 326, 290, 44);
    readonly Strong _level = new("");
    readonly Note _time = new("");
    readonly Bar _progress = new Bar().Sized(0, 26);
    readonly Row _places = new(14);
    ClerkList _clerks = null!;
    Button _btnStart = null!;

    static GameData Game => GameManager.selfGame;
    DormBuildData? Site => Game.DormBuild(What);
    bool Works => Site is { bs: 1 };
    bool IsReady => Site?.IsReady(Game) == true;
    List<string> Team => Works ? Site!.cids : _team;
    CfgDormBuild? Next => ConfigManager.Instance.GetCfgDormBuild(What, (Site?.lv ?? 0) + 1);
    static int Places => 1 + ConfigManager.Instance._cfgConstant.buildAssNum;

    /// <summary>Words on the blueprint.</summary>
    static Label Written() => new("", Ink.Note, true) { Align = Place.Centre, Colour = Pal.Cream.Light, Rim = Pal.Dusk.Dark, Cuts = true };

    protected override Element View()
    {
        _clerks = new ClerkList(OnClerkClick)
        {
            WhyNot = WhyNot,
            Chosen = c => _team.Contains(c.gID),
            WordOf = c => Team.Count > 0 && Team[0] != c.gID ? $"加油能力 {c.ClerkConfig!.buildAss}" : $"工作能力 {c.ClerkConfig!.buildMain}"
        };
        var window = new Window("建造", height: 1700)
        {
            new Element { new Picture("pictures/dorm-plan").Fill(), _now, _next, _nameFrom, _nameTo }.Sized(828, 440).Centred(),
            new Row(16) { _level, new Space(), new Picture("signs/clock").Sized(44, 44), _time },
            _progress,
            _places,
        };
        foreach (var part in _clerks.Parts) window.Add(part);
        window.Add(new Foot("clerks"));
        window.Add((_btnStart = new Button("开工", OnStartClick, Kind.Main, "signs/work-build")).Sized(480, 112).Centred());
        return window;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnDormChange, EnumEvent.OnClerkAdd, EnumEvent.OnClerkLost, EnumEvent.OnClerkSpStatusChange, EnumEvent.OnWorkChange);
        // Whoever was too tired may have rested.
        this.Listen(EnumEvent.OnClerkAttributeChange, _clerks.RefreshClerks);
        this.Listen<string>(EnumEvent.OnClerkDel, gone => { _team.Remove(gone); Refresh(); });
        EverySecond(ShowTime);
    }

    protected override void Begin()
    {
        _team.Clear();
        _clerks.Init();
    }

    public override void Refresh()
    {
        if (Game._dorms.Count == 0) { Gone(); return; }
        var shown = ConfigManager.Instance.GetCfgDormBuild(What, Math.Max(1, Site?.lv ?? 0));
        (_now.Source, _next.Source) = (Site is { lv: > 0 } ? shown!.rsrc : "areas/dorm-plot-" + What, (Next ?? shown!).rsrc);
        (_nameFrom.Text, _nameTo.Text) = (Site is { lv: > 0 } ? shown!.Name : "一片空地", (Next ?? shown)!.Name);
        _level.Text = $"<color=#D77146>{Site?.lv ?? 0}级</color>/{ConfigManager.Instance._cfgDormBuild.Count(b => b.bt == What)}级";
        _places.Refill();
        for (int i = 0; i < Places; i++) _places.Add(PlaceFor(i));
        _clerks.RefreshClerks();
        ShowTime();
    }

    Element PlaceFor(int i)
    {
        var place = new Element { new Note(i == 0 ? "工作位" : "加油位") { Align = Place.Centre }.Box(0, 136, 140, 36) }.Sized(140, 174);
        if (Team.ElementAtOrDefault(i) is { } gid)
        {
            place.Add(new UIAgentInfo().Show(AgentType.Clerk, gid).Box(6, 0, 128, 128));
            if (!Works) place.Add(new Pressable { Tapped = () => OnClerkClick(Game.Apartment.ClerkGet(gid)!) }.Box(6, 0, 128, 128));
        }
        else place.Add(new Cell("signs/plus") { Tapped = () => UIManager.ShowHint(i == 0 ? "请选择工作位毛球" : Team.Count == 0 ? "需要先安排工作位" : "请选择加油位毛球") }.Box(6, 0, 128, 128));
        return place;
    }

    string? WhyNot(AgentClerkData clerk) =>
        _team.Contains(clerk.gID) || clerk.IsFree && clerk._sp > 0 ? null
        : clerk.HasPost ? $"{clerk.Name}在上班，去「岗位」里换下来就有空了"
        : clerk.BusyStr != "" ? $"{clerk.Name}{clerk.BusyStr}，等它回来吧" : $"{clerk.Name}站着都能睡着，先让它歇歇";

    double Power => Team.Select((gid, i) => Game.Apartment.ClerkGet(gid)?.ClerkConfig is { } row ? i == 0 ? row.buildMain : row.buildAss : 0).Sum();

    /// <summary>Whoever holds the builder's post lends a hand.</summary>
    static double Skill => ConfigManager.Instance.GetWorkSkill(WorkType.build, Game._work.GetWorkLevel(WorkType.build), Game._work.Gain(WorkType.build));

    void ShowTime()
    {
        bool ready = IsReady;
        _clerks.Active = Next != null && (!Works || !ready && Team.Count < Places);
        _btnStart.Active = Next != null && (!Works || ready);
        _btnStart.Text = ready ? "打开看看" : "开工";
        _btnStart.Why = Works || _team.Count > 0 ? null : "请选择工作位毛球";
        // Nobody can join them any more.
        foreach (var free in _places.Children.Skip(Team.Count)) free.Active = Next != null && !ready;
        _progress.Active = Works;
        if (Works) _progress.Value = Site!.ShareAt(Game._serverTimestamp);
        _time.Text = Next == null ? "已经最好了" : Works ? ready ? "建好了" : Numbers.Left((Site!.ems - Game._serverTimestamp) / 1000.0)
            : Power > 0 ? Durations.SecondsToString((float)(Next.cost * HourSeconds / Power / Skill), retainHour: true) : "---";
    }

    void OnClerkClick(AgentClerkData clerk)
    {
        if (Works)
        {
            var what = What;
            Ui.MessageBox.Ask("加油", NoWayBack, "加油", () => GameManager.network.DormBuildClerk(what, clerk.gID));
            return;
        }
        // Without a worker there is nobody to cheer.
        if (_team.FirstOrDefault() == clerk.gID) _team.Clear();
        else if (!_team.Remove(clerk.gID))
        {
            if (_team.Count < Places) _team.Add(clerk.gID);
            else UIManager.ShowHint("位置都满了");
        }
        Refresh();
    }

    void OnStartClick()
    {
        var what = What;
        if (Works) Unveil(what, Close);
        else Ui.MessageBox.Ask("开工", NoWayBack, "开工", () => GameManager.network.DormBuildLevelup(what, [.. _team], Close));
    }

    /// <summary>Those who have built it go home, and it can be used.</summary>
    internal static void Unveil(string what, Action? done = null) => GameManager.network.DormBuildDone(what, () =>
    {
        done?.Invoke();
        UIDormBuildFinish.Show(ConfigManager.Instance.GetCfgDormBuild(what, Game.DormBuild(what)!.lv)!);
    });
}

/// <summary>What has just been finished.</summary>
public sealed class UIDormBuildFinish : Panel<UIDormBuildFinish, CfgDormBuild>
{
    readonly Picture _image = new Picture().Box(234, 60, 360, 414);
    readonly Label _name = new("", Ink.Title, true);

    protected override Element View() => new Window("建好了", height: 900)
    {
        new Element { new Picture("pictures/dorm-built").Fill(), _image }.Sized(828, 520).Centred(),
        _name.Centred(),
        new Button("真不错", Close, Kind.Main).Sized(420, 112).Centred(),
    };

    protected override void Begin() => AudioManager.PlayAudioEffect(AudioNameEnum.CatHouseUp);

    public override void Refresh() => (_image.Source, _name.Text) = (What.rsrc, What.Name);
}
