using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The posts of the house: who works there, what he can do, and what the next level brings.</summary>
public sealed partial class UIWork : Panel<UIWork>
{
    const string Bananas = Coins.Bananas;
    static readonly WorkType[] _allWorks = [WorkType.collect, WorkType.plant, WorkType.scheme, WorkType.patrol, WorkType.clean, WorkType.build, WorkType.butler];
    /// <summary>The first ones are all that a young house hears of.</summary>
    const int First = 4;

    int _index;

    public UIWork() => _works = [.. _allWorks.Select(work => new UIWorkItem(work, OnWorkClick))];

    WorkType _curWork => _allWorks[_index];
    int _curLv => GameManager.game._work.GetWorkLevel(_curWork);
    CfgWork? Next => ConfigManager.Instance.GetCfgWork(_curWork, _curLv + 1);

    /// <summary>One of those that are open can still be bettered.</summary>
    public static bool CanGrow => _allWorks.Any(work => GameManager.selfGame._work.GetWorkLevel(work) is > 0 and var now && ConfigManager.Instance.GetCfgWork(work, now + 1) != null);

    /// <summary>A clerk of the player, or the one who belongs to the post.</summary>
    public static string WorkerOf(WorkType work) => GameManager.game.Apartment.GetCurrentWorker(work) ?? $"{work}";

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnWorkLevelChange, OnWorkLevelChange);
        this.Listen(Refresh, EnumEvent.OnWorkChange, EnumEvent.OnClerkNameChange, EnumEvent.OnClerkUpdate);
    }

    /// <summary>A task leads here: "work_plant".</summary>
    protected override void OnTutorialQuestHint(string hint) => PointAt(_works.FirstOrDefault(w => hint == $"work_{w.Work}"));

    public override void Refresh()
    {
        var tables = ConfigManager.Instance;
        foreach (var work in _works) work.Show(work.Work == _curWork);
        _later.Active = _allWorks.Skip(First).Any(work => GameManager.game.AptLv >= tables.GetCfgWork(work, 1)!.aptLevel);
        _change.Active = GameManager.SelfSave && _curLv > 0;
        var who = Portrait.Of(AgentType.Clerk, WorkerOf(_curWork));
        _agent.Show(who);
        var now = tables.GetCfgWork(_curWork, Math.Max(1, _curLv))!;
        (_title.Text, _levelFrom.Text, _levelFrom.Tone) = (StaticData.GetWorkNameStr(_curWork), _curLv > 0 ? $"{_curLv}级" : "未开放", _curLv > 0 ? Pal.Honey : Pal.Sand);
        _worker.Text = _curLv == 0 ? "还没有人在这里工作" : $"在岗：{who?.Name}{(GameManager.game._work.Gain(_curWork) is > 0 and var gain ? $"，{PostWindow.GainOf(_curWork, gain)}" : "")}";
        Write(_wordsFrom, now);

        _upLv.Active = Next != null;
        _maxLv.Active = Next == null;
        if (Next is not { } next) return;
        // The first level stands above already.
        var goal = _curLv > 0 ? next : tables.GetCfgWork(_curWork, 2) ?? next;
        _levelTo.Text = $"{(_curLv > 0 ? "" : "以后")}升到{goal.level}级";
        Write(_wordsTo, goal);
        var cost = next.costCurMap.ToList();
        for (int i = 0; i < _requires.Length; i++)
        {
            _requires[i].Active = i < cost.Count;
            if (i < cost.Count) (_requires[i].Currency, _requires[i].Amount) = (cost[i].Key, cost[i].Value);
        }
        bool reached = GameManager.game.AptLv >= next.aptLevel;
        (_aptLvTxt.Active, _aptLvTxt.Text) = (!reached, $"需要公寓等级达到<color=red>{next.aptLevel}</color>");
        _btnUp.Text = _curLv > 0 ? "升级" : "解锁";
        _btnUp.Why = reached ? null : _aptLvTxt.Text;
    }

    static void Write(Paragraph[] lines, CfgWork row)
    {
        var words = row.LevelWords;
        for (int i = 0; i < lines.Length; i++)
            if (lines[i].Active = i < words.Count) lines[i].Text = GameTexts.ToColoredString(words[i]);
    }

    void OnWorkClick(UIWorkItem item)
    {
        EventController.Invoke(EnumEvent.OnTutorialQuestHint, "");
        _index = Array.IndexOf(_allWorks, item.Work);
        Refresh();
    }

    void OnWorkLevelChange()
    {
        Refresh();
        UIManager.ShowRise(_levelFrom);
        _agent.PlaySkelOnce("zhengchang/tiao");
        EventController.Invoke(EnumEvent.ReloadAgents);
    }

    public void OnLevelUpClick()
    {
        if (Next is not { } next) return;
        var missing = next.costCurMap.OrderBy(c => c.Key != Bananas).FirstOrDefault(c => !GameManager.game.MoneyCheck(c.Key, c.Value));
        if (missing.Key == null) GameManager.network.WorkUpgrade(_curWork, () =>
        {
            AudioManager.PlayCustomAudioEffect("shengji");
            _btnUp.Offered();
            if (_curLv == 1) UIManager.ShowHint($"{Portrait.Of(AgentType.Clerk, WorkerOf(_curWork))?.Name}来报到了，在大厅前台等你", 3);
        });
        else if (missing.Key != Bananas) UIManager.ShowHint("资源不足");
        else UIBananaShortage.Show();
    }
}
