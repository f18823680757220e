using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>One clerk from near, told by his own id, or else the strongest: his abilities and skills, his food or his next star, and below the ways to the others.</summary>
public sealed partial class UIClerkDetail : Panel<UIClerkDetail, string?>
{
    const int Female = 2;

    List<AgentClerkData> _clerkData = [];
    List<Fluff> _frags = [];

    /// <summary>Who is to be seen.</summary>
    public string Clerk { get; private set; } = "";
    /// <summary>After a broken line his model is a new one, before the panel is told.</summary>
    AgentClerkData? _data => GameManager.game.Apartment.ClerkGet(Clerk);

    protected override void Begin()
    {
        Clerk = "";
        _strips.Selected = 0;
        _levelDetail.Begin();
        _btnFragGet.Active = GameManager.game.IsTutorialDone(EnumTutorial.Can);
        GameManager.network.ClientStatEvent("CLIENT_OPEN_CLERK_INFO_UI");
    }

    public override void Refresh()
    {
        ResetClerkData();
        if (_clerkData.Count == 0)
        {
            Gone();
            if (!Active) UIClerkCompose.Show();
            return;
        }
        var before = Clerk;
        ShowClerk(_clerkData.Find(c => c.gID == What)?.gID ?? _clerkData[0].gID);
        // Whoever looks at the others stays there when the line breaks.
        if (Clerk != before) _clerkScroll.ScrollTo(_clerkData.FindIndex(c => c.gID == Clerk), centred: true);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnClerkUpdate, OnClerkUpdateReset);
        this.Listen(RefreshClerk, EnumEvent.OnClerkAttributeChange, EnumEvent.OnClerkStatusChange, EnumEvent.OnWorkChange);
        this.Listen<string>(EnumEvent.OnClerkAdd, OnClerkAdd);
        this.Listen(EnumEvent.OnClerkDel, OnClerkDel);
        this.Listen(EnumEvent.OnPropChange, RefreshStrip);
        this.Listen<string>(EnumEvent.OnClerkLevelup, OnClerkLvUp);
        this.Listen<string>(EnumEvent.OnClerkStarChange, OnClerkStarChange);
        this.Listen(EnumEvent.OnTutorialClerkLevel, _levelDetail.LevelUp);
    }

    /// <summary>Strongest first. A clerk who becomes stronger keeps his place until the panel opens again.</summary>
    void ResetClerkData() => _clerkData = [.. GameManager.game.Apartment._clerks.Values.Where(c => c.ClerkConfig != null).OrderByDescending(c => c.Power)];

    void ShowClerk(string id)
    {
        // Whoever comes while the player writes does not get the name that is meant for another.
        if (id != Clerk && _clerkName.Input.Focused) App.Current.Input.Focus = null;
        Clerk = id;
        if (_data?.ClerkConfig is not { } row) return;
        What = id;
        GameManager.storage.MeetClerk(id);
        _clerk.Show(AgentType.Clerk, id);
        _halo.Quality = _rare.Quality = row.Quality;
        (_sex.Text, _sex.Colour) = row.sex == Female ? ("♀", Pal.Brick.Base) : ("♂", Pal.Dusk.Base);
        _btnLeft.Circle = _btnRight.Circle = _clerkData.Count;
        OnClerkUpdateReset();
    }

    /// <summary>He has eaten: what was picked for him is gone.</summary>
    void OnClerkUpdateReset()
    {
        if (_data is not { } clerk) return;
        bool grows = clerk._level < clerk.MaxLevel;
        (_levelDetail.Active, _starDetail.Active) = (grows, !grows);
        RefreshLevelAbility(0);
        if (grows) _levelDetail.Show(clerk);
        else _starDetail.Show(clerk);
        RefreshClerk();
        RefreshStrip();
    }

    void RefreshClerk()
    {
        if (_data is not { } clerk) return;
        if (_clerk.Who?.Idle != ClerkLook.StandOf(clerk)) _clerk.Show(AgentType.Clerk, clerk.gID);
        if (!_clerkName.Input.Focused) _clerkName.Text = clerk.Name;
        _clerkName.Width = Math.Clamp(Ink.Width(clerk.Name, Ink.Body) + 144, 360, 520);
        _stars.Value = clerk._starLv;
        double rested = clerk._sp / (double)Math.Max(1, clerk._spMax);
        (_sp.Value, _sp.Tone) = (rested, ClerkKinds.ToneOf(rested));
        _spText.Text = clerk._staminaLevel == 2 ? $"<color=red>{clerk._sp}</color>/{clerk._spMax}" : Numbers.Part(clerk._sp, clerk._spMax);
        _btnFire.Active = clerk.IsFree && GameManager.game.IsTutorialDone(EnumTutorial.CatBoat);
        var kind = clerk.ClerkConfig!;
        // Learned ones first, then those that his stars will bring.
        var skills = kind.skills.OrderBy(s => clerk.GetSkillLevel(s.Key) < 0).ThenBy(s => s.Value).ToList();
        for (int i = 0; i < _skills.Length; i++)
            if (_skills[i].Active = i < skills.Count) _skills[i].Show(skills[i].Key, clerk.GetSkillLevel(skills[i].Key), skills[i].Value);
        RefreshLevelAbility(_levelAdd);
    }

    int _levelAdd;

    void RefreshLevelAbility(int level) { if (_data is { } clerk) _clerkAbility.Show(clerk, _levelAdd = level); }

    void RefreshStrip()
    {
        bool fluff = _strips.Selected == 1;
        _frags = Fluff.All;
        _strips[1].Dot = Fluff.AnyReady;
        (_clerkScroll.Active, _fragScroll.Active, _fragEmpty.Active) = (!fluff, fluff, fluff && _frags.Count == 0);
        _num.Text = fluff ? $"{_frags.Count} 种" : $"{_clerkData.Count} 只";
        if (fluff) _fragScroll.Reload(_frags.Count);
        else _clerkScroll.Reload(_clerkData, Clerk);
    }

    void ShowFrag(Cell cell, int index)
    {
        var frag = _frags[index];
        cell.Show(frag.Id);
        (cell.Amount, cell.Dot) = (Numbers.Brief(frag.Count) + (frag.IsOwned ? "" : $"/{frag.Clerk.needNum}"), frag.Calls);
    }

    // ---- touches ----------------------------------------------------------------------------------

    void OnLeftClick() => Step(-1);
    void OnRightClick() => Step(1);

    void Step(int by)
    {
        int now = (_clerkData.FindIndex(c => c.gID == Clerk) + by + _clerkData.Count) % _clerkData.Count;
        ShowClerk(_clerkData[now].gID);
        _clerkScroll.ScrollTo(now, centred: true);
    }

    void OnNameChange(string name)
    {
        if (_data is not { } who) return;
        name = name.Trim();
        if (name == "" || name == who.Name) { _clerkName.Text = who.Name; return; }
        GameManager.network.ClerkSetName(who.gID, name, ended: RefreshClerk);
    }

    void OnSkillClick(ClerkSkill skill)
    {
        // What a rare clerk will learn is known before.
        if (_data is { } clerk && (clerk.ClerkConfig!.IsRare || clerk.GetSkillLevel(skill.Skill) >= 0)) App.Current.Canvas(CanvasLayer.Top).Add(new SkillWindow(Clerk, skill.Skill));
    }

    void OnClerkAnimClick()
    {
        AudioManager.PlayCustomAudioEffect("clickclerk");
        _clerk.PlaySkelOnce("zhandou/" + _data?.ClerkConfig?.atkSpAnim);
    }

    static void OnFragClick(string id) => Fluff.Of(id)?.Roll();
    static void OnAllClick() => UIClerkManage.Show();
    static void OnFragGetClick() => UIStoreCan.Show();
    void OnTrainClick() => UIClerkTrainDetail.Show(Clerk);
    void OnFireClick() => UIClerkFire.Show(Clerk);

    // ---- what happens -----------------------------------------------------------------------------

    void OnClerkAdd(string gid)
    {
        // After a broken line he hears of all of them again.
        if (!GameManager.network.LoginDone) return;
        What = gid;
        Refresh();
    }

    void OnClerkDel()
    {
        What = null;
        if (GameManager.game.Apartment._clerks.Count == 0) Gone();
        else Refresh();
    }

    void OnClerkLvUp(string gid)
    {
        if (gid != Clerk) return;
        UIManager.ShowRise(_levelDetail.Level);
        _clerk.PlaySkelOnce("zhengchang/tiao");
    }

    void OnClerkStarChange(string gid)
    {
        if (gid != Clerk || _data is not { ClerkConfig: { } kind } clerk) return;
        var figure = new UIAgentInfo().Show(AgentType.Clerk, gid);
        figure.PlaySkelOnce("zhengchang/tiao");
        var tables = ConfigManager.Instance;
        string? learned = kind.GetStarSkill(clerk._starLv) is { } skill
            ? $"学会了新技能：{tables.GetCfgClerkSkill(skill)?.Name}\n{GameTexts.ToColoredString(tables.GetCfgClerkSkillLevel(skill, 0)?.Desc ?? "")}" : null;
        var stars = new Rating(clerk._starLv, kind.maxStarLv, 64);
        App.Current.Canvas(CanvasLayer.Top).Add(new Prize($"{clerk._starLv}星", figure, clerk.Name, learned ?? $"现在能升到{clerk.MaxLevel}级", moment: Moment.Clerk(kind.Quality))
        {
            Extra = stars
        });
        stars.Win();
    }
}
