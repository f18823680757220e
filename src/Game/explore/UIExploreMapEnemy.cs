using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody roams about a map today. Up to three clerks who are at home go and meet him.</summary>
public sealed class UIExploreMapEnemy : Panel<UIExploreMapEnemy, string>
{
    const int Most = 3;
    const float Stage = 700, Foot = 1728;

    readonly Picture _land = new Picture { Fit = Fit.Cover }.Fill(0, 0, 0, Engine.View.Height - Stage - 40);
    readonly UIAgentInfo[] _teamMembers = [.. Enumerable.Range(0, Most).Select(i => new UIAgentInfo().Box(20 + i * 165, 390, 260, 260))];
    readonly UIAgentInfo _enemy = new UIAgentInfo().Box(640, 290, 400, 360);
    readonly Plaque _name = new("");
    readonly Label _catPower = new("", Ink.Strong, true), _enemyPower = new("", Ink.Strong, true) { Align = Place.Right };
    readonly Paragraph _words = new();
    /// <summary>Who goes. A broken line changes nothing about it.</summary>
    readonly List<string> _chosen = [];
    ClerkList _clerks = null!;
    Button _btnFight = null!;

    CfgExploreEvent? Row => GameManager.selfGame._exploreData.GetGlobalEvent(What);

    protected override Element View()
    {
        var page = new Page("");
        page.Add(_land);
        _land.ToBack();
        page.Add(_name.Pin(Place.Top, 0, 34));
        foreach (var clerk in _teamMembers) page.Add(clerk);
        page.Add(_enemy);
        _enemy.View.Flip = false;
        _clerks = new ClerkList(OnClerkClick) { Offers = c => _chosen.Contains(c.gID) || c._sp > 0 && c.IsFree, Chosen = c => _chosen.Contains(c.gID) };
        var sheet = new Sheet(Stage) { _words, new Row { _catPower, new Space(), _enemyPower } };
        foreach (var part in _clerks.Parts) sheet.Add(part);
        sheet.Add(new Space().Sized(0, Engine.View.Height - Foot));
        page.Add(sheet);
        page.Add((_btnFight = new Button("去会会他", OnFightClick, Kind.Main, "signs/fight-attack")).Sized(460, 112).Pin(Place.Bottom, 0, -40));
        return page;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(RefreshCats, EnumEvent.OnClerkAttributeChange, EnumEvent.OnClerkUpdate);
        this.Listen<string>(EnumEvent.OnClerkDel, gone => { _chosen.Remove(gone); RefreshCats(); });
        // At midnight he moves on.
        this.Listen(EnumEvent.OnExploreGlobalEventChange, Refresh);
        Sky.Follow(this, ShowLand);
    }

    protected override void Begin()
    {
        _chosen.Clear();
        _clerks.Init();
    }

    public override void Refresh()
    {
        if (Row is not { } row || ConfigManager.Instance.GetCfgEnemy(row.bossId) is not { } enemy) { Gone(); return; }
        ShowLand();
        _name.Text = enemy.Name;
        _words.Text = GameTexts.ToColoredString(row.SuccessText);
        _enemy.Show(AgentType.Enemy, enemy.id);
        _enemyPower.Text = $"战斗力:{enemy.Power}";
        RefreshCats();
    }

    void ShowLand() => _land.Source = Sky.Outdoors(ConfigManager.Instance.GetCfgExploreMap(What)!.bg);

    void RefreshCats()
    {
        for (int i = 0; i < Most; i++)
        {
            _teamMembers[i].Show(i < _chosen.Count ? Portrait.Of(AgentType.Clerk, _chosen[i]) : null);
            _teamMembers[i].View.Flip = true;
        }
        _catPower.Text = $"战斗力:{_chosen.Sum(id => GameManager.selfGame.Apartment.ClerkGet(id)?.Power ?? 0)}";
        _clerks.RefreshClerks();
        _btnFight.Why = _chosen.Count == 0 ? "先挑几只毛球" : null;
    }

    public void OnClerkClick(AgentClerkData clerk)
    {
        if (!_chosen.Remove(clerk.gID))
        {
            if (_chosen.Count >= Most) { UIManager.ShowHint("已达上限", 3); return; }
            _chosen.Add(clerk.gID);
        }
        RefreshCats();
    }

    void OnFightClick()
    {
        if (Row is not { } row) return;
        GameManager.selfGame._exploreData._globalEventCats = [.. _chosen];
        GameManager.network.AdvGlobalFight(row.id, [.. _chosen], Hide);
    }
}
