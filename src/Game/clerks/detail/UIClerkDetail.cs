using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>One clerk from near, told by his own id, or else the strongest: his abilities and skills, his food or his next star, and below the ways to the others.</summary>
public sealed partial class UIClerkDetail : Panel<UIClerkDetail, string?>
{
    const int Female = 2;

    List<AgentClerkData> _clerkData = [];
    AgentClerkData? _data;
    List<Fluff> _frags = [];

    /// <summary>Who is to be seen.</summary>
    public string Clerk => _data?.gID ?? "";

    protected override void Begin()
    {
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
        ShowClerk(_clerkData.Find(c => c.gID == What)?.gID ?? _clerkData[0].gID);
        _clerkScroll.ScrollTo(_clerkData.IndexOf(_data!), centred: true);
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
        _data = GameManager.game.Apartment.ClerkGet(id);
        if (_data?.ClerkConfig is not { } row) return;
        What = id;
        GameManager.storage.MeetClerk(id);
        _clerk.Show(AgentType.Clerk, id);
        _halo.Quality = _rare.Quality = row.Quality;
        (_sex.Text, _sex.Colour) = row.sex == Female ? ("♀", Pal.Brick.Base) : ("♂", Pal.Dusk.Base);
        _btnLeft.Active = _btnRight.Active = _clerkData.Count > 1;
        OnClerkUpdateReset();
    }

    /// <summary>He has eaten: what was picked for him is gone.</summary>
    void OnClerkUpdateReset()
    {
        if (_data == null) return;
        bool grows = _data._level < _data.MaxLevel;
        (_levelDetail.Active, _starDetail.Active) = (grows, !grows);
        RefreshLevelAbility(0);
        if (grows) _levelDetail.Show(_data);
        else _starDetail.Show(_data);
        RefreshClerk();
        RefreshStrip();
    }

    void RefreshClerk()
    {
        if (_data == null) return;
        if (!_clerkName.Input.Focused) _clerkName.Text = _data.Name;
        _clerkName.Width = Math.Clamp(Ink.Width(_data.Name, Ink.Body) + 144, 360, 520);
        _stars.Value = _data._starLv;
        double rested = _data._sp / (double)Math.Max(1, _data._spMax);
        (_sp.Value, _sp.Tone, _spText.Text) = (rested, ClerkKinds.ToneOf(rested), Numbers.Part(_data._sp, _data._spMax));
        _spText.Colour = _data._staminaLevel == 2 ? Pal.Brick.Dark : Pal.Ink;
        _btnFire.Active = _data.IsFree && GameManager.game.IsTutorialDone(EnumTutorial.CatBoat);
        var kind = _data.ClerkConfig!;
        // Learned ones first, then those that his stars will bring.
        var skills = kind.skills.OrderBy(s => _data.GetSkillLevel(s.Key) < 0).ThenBy(s => s.Value).ToList();
        for (int i = 0; i < _skills.Length; i++)
            if (_skills[i].Active = i < skills.Count) _skills[i].Show(skills[i].Key, _data.GetSkillLevel(skills[i].Key), skills[i].Value);
        RefreshLevelAbility(_levelAdd);
    }

    int _levelAdd;

    void RefreshLevelAbility(int level) => _clerkAbility.Show(_data!, _levelAdd = level);

    void RefreshStrip()
    {
        bool fluff = _strips.Selected == 1;
        _frags = Fluff.All;
        _strips[1].Dot = Fluff.AnyReady;
        (_clerkScroll.Active, _fragScroll.Active, _fragEmpty.Active) = (!fluff, fluff, fluff && _frags.Count == 0);
        _num.Text = fluff ? $"{_frags.Count} 种" : $"{_clerkData.Count} 只";
        if (fluff) _fragScroll.Reload(_frags.Count);
        else _clerkScroll.Reload(_clerkData, _data?.gID ?? "");
    }

    void ShowFrag(Ui.Cell cell, int index)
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
        int now = (_clerkData.FindIndex(c => c == _data) + by + _clerkData.Count) % _clerkData.Count;
        ShowClerk(_clerkData[now].gID);
        _clerkScroll.ScrollTo(now, centred: true);
    }

    void OnNameChange(string name)
    {
        var who = _data!;
        name = name.Trim();
        if (name == "" || name == who.Name) { _clerkName.Text = who.Name; return; }
        GameManager.network.ClerkSetName(who.gID, name, ended: RefreshClerk);
    }

    void OnSkillClick(ClerkSkill skill)
    {
        // What a rare clerk will learn is known before.
        if (_data!.ClerkConfig!.IsRare || _data.GetSkillLevel(skill.Skill) >= 0) App.Current.Canvas(CanvasLayer.Top).Add(new SkillWindow(_data.gID, skill.Skill));
    }

    void OnClerkAnimClick()
    {
        AudioManager.PlayCustomAudioEffect("clickclerk");
        _clerk.PlaySkelOnce("zhandou/" + _data!.ClerkConfig!.atkSpAnim);
    }

    static void OnFragClick(string id) => Fluff.Of(id)?.Roll();
    static void OnAllClick() => UIClerkManage.Show();
    static void OnFragGetClick() => UIStoreCan.Show();
    void OnTrainClick() => UIClerkTrainDetail.Show(_data!.gID);
    void OnFireClick() => UIClerkFire.Show(_data!.gID);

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
        if (gid != _data?.gID) return;
        UIManager.ShowRise(_levelDetail.Level);
        _clerk.PlaySkelOnce("zhengchang/tiao");
    }

    void OnClerkStarChange(string gid)
    {
        if (gid != _data?.gID) return;
        var figure = new UIAgentInfo().Show(AgentType.Clerk, gid);
        figure.PlaySkelOnce("zhengchang/tiao");
        var learned = _data.ClerkConfig!.GetStarSkill(_data._starLv) is { } skill ? ConfigManager.Instance.GetCfgClerkSkill(skill)?.Name : null;
        App.Current.Canvas(CanvasLayer.Top).Add(new Prize($"{_data._starLv}星", figure, _data.Name,
            learned == null ? $"现在能升到{_data.MaxLevel}级" : $"学会了新技能：{learned}", moment: Moment.Clerk(_data.ClerkConfig.Quality)));
    }
}
