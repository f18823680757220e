using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The file of one lodger at a time: who he is, whom he likes, what he does with his day. All others stand below. Where nobody is named, it opens where it was closed.</summary>
public sealed partial class UILodgerDetail : Panel<UILodgerDetail, string?>
{
    /// <summary>Of the kinds of lodgers, the one that comes to the front desk by itself.</summary>
    const int WalksIn = 1;
    /// <summary>Where whoever comes from his room begins to read.</summary>
    internal const int Relations = 1;

    AgentLodgerData? _lodger;
    (int, bool) _seen;

    static ConfigManager Tables => ConfigManager.Instance;
    static ApartmentData House => GameManager.game.Apartment;

    static List<AgentLodgerData> All => [.. House.GetLodgersInOrder()];

    protected override void Begin()
    {
        What ??= (_lodger is { } last && House.LodgerGet(last.template, true) is { } there ? there : All.FirstOrDefault())?.template ?? "";
        if (House.LodgerGet(What) is not { } lodger) return;
        _lodgerScroll.Show(All, lodger);
        _lodgerScroll.GoTo(lodger);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<int>(EnumEvent.OnLodgerDetailTab, OnLodgerDetailTab);
        this.Listen(Refresh, EnumEvent.OnLodgerStoryRefresh, EnumEvent.OnCollectRedChange, EnumEvent.OnLodgerDetailRelationChange);
        this.Listen<string>(EnumEvent.OnLodgerStatusStateChange, lodger => { if (lodger == _lodger?.template) RefreshFeelings(); });
        EverySecond(ShowPlace);
    }

    /// <summary>Where he is, and who of the others is out.</summary>
    void ShowPlace()
    {
        // While the server tells everything anew he is another.
        if (_lodger is not { } lodger || House.LodgerGet(What!) != lodger) return;
        _livedDays.Text = $"入住第<color=red>{lodger.LiveInDays + 1}</color>天，{lodger.ActionText}";
        var all = All;
        _lodgerScroll.Show(all, lodger);
        int place = all.IndexOf(lodger);
        (_btnLeft.Active, _btnRight.Active) = (place > 0, place < all.Count - 1);
    }

    void OnLodgerDetailTab(int tab) { if (tab >= 0 && tab < _tabs.Count) _tabs.Select(tab); }
    public void OnTabClick(int tab) => Refresh();

    void ShowLodger(AgentLodgerData lodger)
    {
        What = lodger.template;
        Refresh();
    }

    /// <summary>To the one before him or after him.</summary>
    void Leaf(int by)
    {
        if (All.ElementAtOrDefault(All.IndexOf(_lodger!) + by) is not { } next) return;
        ShowLodger(next);
        _lodgerScroll.GoTo(next);
    }

    public override void Refresh()
    {
        if (House.LodgerGet(What!) is not { } lodger) { Gone(); return; }
        _lodger = lodger;
        var row = lodger.LodgerConfig;
        _lodgerInfo.Show(row);
        (_name.Text, _job.Text, _find.Text) = (lodger.Name, row.Job, "去找" + row.Pronoun);
        _character.Text = row.character is [var character, ..] ? Tables.GetCfgLodgerCharacter(character)?.Name ?? "" : "";
        _rareObj.Active = (int)row.lodgerType != WalksIn;
        ShowPlace();
        (_info.Active, _relation.Active, _schedule.Active, _archive.Active) = (_tabs.Selected == 0, _tabs.Selected == 1, _tabs.Selected == 2, _tabs.Selected == 3);
        if (_info.Active) _info.Show(row);
        _favor.Active = _relation.Active;
        if (_relation.Active)
        {
            _favor.Show(lodger);
            _relation.Show(lodger);
        }
        _certificate.Active = _relation.Active && GameManager.game._weddings.Exists(c => c.lid1 == What || c.lid2 == What);
        if (_schedule.Active) _schedule.Show(row);
        if (_archive.Active) _archive.Show(lodger);
        RefreshFeelings();
    }

    void RefreshFeelings()
    {
        var lodger = _lodger!;
        _seen = Feelings(lodger);
        int value = lodger.Satisfaction, goal = Tables._cfgLodgerFamiliar[^1].range[1];
        if (Tables.GetCfgLodgerFamiliar(value) is { } level)
        {
            var next = Tables.GetCfgLodgerFamiliar(level.range[1] + 1);
            (_fmCurrent.Text, _rentCurrent.Text) = (level.Name, $"房租 +{level.rent}/次");
            if (next != null) goal = next.range[0];
            _fmNext.Text = next == null ? $"{value}/{goal}" : $"{value}/{goal}，之后是“{next.Name}”，房租 +{next.rent}/次";
        }
        _familiar.Set(value, goal);
        _buffRow.Refill();
        foreach (var state in lodger.Feelings)
        {
            var plate = new UILodgerStatusState();
            plate.Tapped = plate.Explain;
            plate.Show(state);
            plate.ShowValue(lodger);
            _buffRow.Add(plate);
        }
        _buffTxt.Active = lodger.Feelings.Count == 0;
        _diary.Dot = lodger.HaveNewDiary;
    }

    static (int, bool) Feelings(AgentLodgerData lodger) => (lodger.Satisfaction, lodger.HaveNewDiary);

    protected override void Tick()
    {
        if (_lodger is not { } lodger) return;
        if (lodger.dead) Close();
        else if (Feelings(lodger) != _seen) RefreshFeelings();
    }

    // ---- buttons ----------------------------------------------------------------------------------

    static void OnLodgerAllClick() => UILodgerManage.Show();

    /// <summary>Shows him where he is.</summary>
    void OnLodgerFindClick()
    {
        var lodger = _lodger!;
        if (!UIManager.Leave(lodger.Locate)) { UIManager.ShowHint("住客现在不在公寓里"); return; }
        GameManager.Instance.Call(() => People.Find(lodger)?.ShowSelect(2, arrow: true), 0.1f);
    }

    void OnDiaryClick() => UILodgerDiary.Open(_lodger!);
}
