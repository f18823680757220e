using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// The level of the house, what each level brings, and the tasks that lead there: first the guided ones, then those of the day and of a whole life.
/// Levels that have been reached hand out their gifts when it opens.
/// </summary>
public sealed partial class UILevel : Panel<UILevel>
{
    const int Ahead = 5;
    const string Counting = "Audio/Ogg0308/AptLvup", Gained = "Audio/Ogg0308/AptExp";

    /// <summary>What is shown; it runs after the real values.</summary>
    int _apartmentLv, _fakeTotalExp;
    int _selected;
    /// <summary>Null is the bonus of the day.</summary>
    List<CfgAchive?> _data = [];
    CfgQuestGroup? _chapter;
    Routine? _counter;

    static GameData Game => GameManager.selfGame;
    static ConfigManager Tables => ConfigManager.Instance;
    static int RealMaxLv => (Tables._cfgApartmentLevel.Find(l => l.expTotal >= Tables._cfgConstant.aptExpLimit) ?? Tables._cfgApartmentLevel[^1]).lv;
    static int CollectedLv => Game._aptLvReach.Keys.DefaultIfEmpty(1).Max();
    /// <summary>Whoever looks for his achievements finds them before the guided tasks are over, too.</summary>
    bool IsEarly => _type == UIType.Archive && TaskLists.Chapter != null;

    protected override void Begin()
    {
        (_fakeTotalExp, _apartmentLv) = (Game.ApartmentExp, Game.AptLv);
        _counter?.Stop();
        _standing.Flash = 0;
        _tabs.Selected = _type == UIType.Archive ? 1 : 0;
        RefreshMenu();
        _scroll.ScrollTo(0);
        if (IsEarly) GameManager.network.AchvGetInfo(AchiveType.Achive, () => ShowTasks(fresh: true));
        else TaskLists.Fetch(() => ShowTasks(fresh: true));
        if (!UIManager.InTutorial) GetLevelReward();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnAchiveFinish, EnumEvent.OnAchiveStatChange, EnumEvent.OnTutorialQuestFinish, EnumEvent.OnTutorialQuestReward);
        this.Listen(EnumEvent.OnApartmentExpChange, OnGained);
    }

    /// <summary>What he has asked for is counted when it has flown there.</summary>
    void OnGained()
    {
        AudioManager.PlaySmall(Gained);
        if (GameManager.network is { LoginDone: true, Owed: 0 } && !UIManager.InTutorial) GetLevelReward();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        GameManager.selfGame._switchData.OfferLater(CfgTriggerGoods.NewLevel);
        EventController.Invoke(EnumEvent.ProceedQuestToDo);
    }

    public override void Refresh() => ShowTasks(fresh: false);

    // ---- levels -----------------------------------------------------------------------------------

    void RefreshMenu()
    {
        int shown = Math.Min(_apartmentLv + Ahead, RealMaxLv);
        while (_levelItems.Count < shown)
        {
            var item = new UILevelItem().At(_levelItems.Count * UILevelItem.Step, 0);
            item.Tapped = () => OnLevelRewardCheckClick(item.Level);
            _levelItems.Add(item);
            _levelItemScroll.Add(item);
        }
        for (int i = 0; i < _levelItems.Count; i++)
        {
            var row = Tables._cfgApartmentLevel[i];
            _levelItems[i].Active = i < shown;
            _levelItems[i].Show(row, _apartmentLv >= row.lv, CollectedLv >= row.lv, faded: i + 1 == shown, last: row.lv == RealMaxLv);
        }
        _levelItemScroll.Content.Size = new(shown * UILevelItem.Step, UILevelItem.High);
        _levelItemScroll.Offset = new((_apartmentLv - 2) * UILevelItem.Step, 0);
        OnLevelRewardCheckClick(Math.Min(_apartmentLv + 1, RealMaxLv));
        ShowExp();
    }

    void ShowExp() => _standing.Set(_apartmentLv, _fakeTotalExp, Next?.expTotal);
    CfgApartmentLevel? Next => _apartmentLv < RealMaxLv ? Tables.GetCfgApartmentLevel(_apartmentLv + 1) : null;

    void OnLevelRewardCheckClick(int level)
    {
        _selected = level;
        foreach (var item in _levelItems) item.Selected = item.Level == _selected;
        _rewardPanel.Active = true;
        _rewardPanel.SetRewardInfo(level);
    }

    /// <summary>Fetches what the levels up to now bring.</summary>
    void GetLevelReward()
    {
        // The first level has nothing to give.
        var pending = Enumerable.Range(2, Math.Max(0, Game.AptLv - 1)).Where(lv => !Game._aptLvReach.ContainsKey(lv)).ToList();
        if (pending.Count == 0) { Count(); return; }
        GameManager.network.ApartmentReward(pending, () =>
        {
            if (!IsActive) return;
            Count();
            foreach (int level in pending) EventController.Invoke(EnumEvent.OnApartmentLevelRewarded, level);
            // Elsewhere it waits until the player is at home.
            if (Game.IsTutorialQuestDone && GameRenderManager.Instance.CurrentAreaType == EnumArea.Hall) Game.StartTutorial(EnumTutorial.BaseFinish, 1);
        });
    }

    void Count()
    {
        RefreshMenu();
        _counter?.Stop();
        if (Game.ApartmentExp > _fakeTotalExp) _counter = Run(CountUp());
    }

    IEnumerator<Wait?> CountUp()
    {
        AudioManager.PlayCustomAudioEffect(Counting);
        while (_fakeTotalExp < Game.ApartmentExp)
        {
            _fakeTotalExp += Game.ApartmentExp - _fakeTotalExp > 50 ? 2 : 1;
            if (Next is { } next && _fakeTotalExp >= next.expTotal)
            {
                _apartmentLv++;
                RefreshMenu();
                Tween.Number(_standing, 1, 0, 0.35f, v => _standing.Flash = v);
            }
            ShowExp();
            yield return Wait.Seconds(0.026f);
        }
    }

    // ---- tasks ------------------------------------------------------------------------------------

    /// <param name="fresh">Another list: it begins at its top.</param>
    void ShowTasks(bool fresh)
    {
        _chapter = IsEarly ? null : TaskLists.Chapter;
        bool guided = _chapter != null;
        _tabs.Active = TaskLists.Chapter == null;
        _chapterHead.Active = _chapterBar.Active = _chapterWords.Active = _chapterGift.Active = _chapterFoot.Active = guided;
        bool lifelong = _pages.Active = _allRow.Active = !guided && _tabs.Selected == 1;
        _data = _chapter != null ? [.. TaskLists.Of(_chapter).OrderBy(t => t.Status == AchiveStatus.REWARDED)]
            : lifelong ? [.. TaskLists.Lifelong(TaskLists.Pages[_pages.Selected].Group)] : DayTasks();
        (_emptyObj.Text, _emptyObj.Hint) = lifelong ? ("这一页都做到了", "再看看别的吧") : ("今天的事都做完了", "明天再来看看吧");
        if (_chapter != null) ShowChapter(_chapter);
        else ShowRed();
        _emptyObj.Active = _data.Count == 0 && !guided;
        _scroll.Reload(_data.Count);
        if (fresh) _scroll.ScrollTo(0);
    }

    static List<CfgAchive?> DayTasks()
    {
        List<CfgAchive?> tasks = [.. TaskLists.Daily];
        if (TaskLists.DailyCount > 0 && (tasks.Count > 0 || !Game._dailyTaskFlag)) tasks.Insert(0, null);
        return tasks;
    }

    void ShowRed()
    {
        _tabs[0].Dot = Game._achive.IsTargetAchiveFinished(AchiveType.DailyTask) || TaskLists.IsBonusDue;
        for (int i = 0; i < TaskLists.Pages.Length; i++) _pages[i].Dot = TaskLists.Lifelong(TaskLists.Pages[i].Group).Exists(t => t.Status == AchiveStatus.FINISHED);
        _tabs[1].Dot = TaskLists.IsAnyAchieved;
        _btnGetAll.Why = Waiting.Any() ? null : "这一页还没有可领的";
    }

    void ShowChapter(CfgQuestGroup chapter)
    {
        int open = _data.Count(t => t!.Status == AchiveStatus.UNREADY), all = _data.Count;
        (_chapterIcon.Source, _chapterName.Text, _chapterCount.Text, _chapterWords.Text) = (chapter.icon, chapter.Name, Numbers.Part(all - open, all), chapter.Words);
        _chapterBar.Set(all - open, all);
        // What the steps earn that are left out is paid together with the gift of the chapter.
        var gifts = chapter.tasks.Select(Tables.GetCfgAchive).OfType<CfgAchive>().Where(t => t.Status == AchiveStatus.INACTIVE).SelectMany(t => t.Rewards)
            .Concat(Tables.GetReward(chapter.reward).items).GroupBy(p => p.itemType).Select(g => new PropData(g.Key, g.Sum(p => p.itemNum))).ToList();
        for (int i = 0; i < _prizes.Length; i++)
        {
            _prizes[i].Active = i < gifts.Count;
            if (i < gifts.Count) _prizes[i].Show(gifts[i]);
        }
        _chapterBtn.Why = Game.GetTutorialQuestStatus(chapter.id) == AchivePackStatus.FINISHED ? null : $"还差{open}件事";
    }

    void OnFill(UIArchiveItem item, int index)
    {
        item.Together = _allRow.Active;
        if (_data[index] is { } task) { item.Show(task, first: _chapter != null && task == _data.Find(t => t!.Status == AchiveStatus.UNREADY)); return; }
        int all = TaskLists.DailyCount;
        bool weekend = (DayOfWeek)((Game.ServerTimeDays + (int)DayOfWeek.Thursday) % 7) is DayOfWeek.Saturday or DayOfWeek.Sunday;
        var constant = Tables._cfgConstant;
        item.Show(all - (_data.Count - 1), all, Tables.GetReward(weekend ? constant.AptTaskBonusWeekend : constant.AptTaskBonus).items.FirstOrDefault());
    }

    void OnQuestFinishClick()
    {
        if (_chapter != null) GameManager.network.AchvPackGetReward(_chapter.id, () =>
        {
            if (Game.IsTutorialQuestDone) UIManager.ShowHint("新手任务已全部完成", 3);
            if (!IsActive) return;
            TaskLists.Fetch(Refresh);
            GetLevelReward();
        });
    }

    IEnumerable<string> Waiting => _pages.IsActive ? TaskLists.Due(TaskLists.Pages[_pages.Selected].Group) : _data.OfType<CfgAchive>().Where(t => t.Status == AchiveStatus.FINISHED).Select(t => t.Id);

    void OnGetAllClick() => GameManager.network.AchvGetReward(Waiting, () => { if (IsActive) GetLevelReward(); });

    void OnArchiveFinishClick(UIArchiveItem item)
    {
        if (item.Task == null) { GameManager.network.ApttaskBonus(); return; }
        var from = InView.MiddleOf(item.Reward);
        GameManager.network.AchvGetReward([item.Task.Id], () =>
        {
            if (!IsActive) return;
            UIManager.ShowItemEffectCustom(Coins.Experience, from, InView.Of(_standing) is var place ? new(place.Left + 31, place.MidY) : default, burst: 0);
            GetLevelReward();
        });
    }
}
