using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The front desk: who asks for a room, and who already waits to be shown his.</summary>
public sealed partial class UILeaseInformation : Panel<UILeaseInformation>
{
    const float NewsHeight = 120, LongestNews = 1200;
    /// <summary>Ways to where facilities are placed, and made.</summary>
    const int ToHall = 227, ToBench = 110;

    /// <summary>The page with what the lodgers have been through is open.</summary>
    bool _showsNews;
    /// <summary>The player has come for a task.</summary>
    bool _leads;
    List<LodgerLogData> _logData = [];
    /// <summary>Whom the player has come for, and who has been shown for a task.</summary>
    string _sought = "", _led = "";

    static ApartmentData House => GameManager.selfGame.Apartment;

    /// <summary>Where the next ones are who would like to live here.</summary>
    static string Ahead
    {
        get
        {
            var missing = ConfigManager.Instance._cfgLodgers.FindAll(l => !House.LodgerExist(l.id));
            string?[] ways =
            [
                missing.Exists(l => Jumps.FarHome(l.id) != null) ? "在探险的路上" : null,
                missing.Where(l => l.leaseType > GameManager.selfGame.AptLv).MinBy(l => l.leaseType) is { } next ? $"等公寓升到{next.leaseType}级" : null,
            ];
            return "下一位" + string.Join("，或者", ways.OfType<string>().DefaultIfEmpty("会跟着签到来"));
        }
    }

    protected override void Begin()
    {
        var (game, storage) = (GameManager.selfGame, GameManager.storage);
        GameManager.network.LeaseGeneralCheck();
        if ((storage._leaseNormalInfoNum, storage._leaseSpecialInfoNum) != (game._leaseNormalInfoNum, game._leaseSpecialInfoNum))
        {
            (storage._leaseNormalInfoNum, storage._leaseSpecialInfoNum) = (game._leaseNormalInfoNum, game._leaseSpecialInfoNum);
            storage.Save();
        }
        (_showsNews, _leads, _sought, _led) = (false, false, "", "");
        if (game._logNew && House.GetCandidates().Count == 0 && House.WaitingLodger == null) OnNewsClick();
        else Refresh();
        if (_about.Active && House._newLodgerGeneralInfo + House._newLodgerSpecialInfo != "") _candidates.Choose(0);
        House.FetchCandidates();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnLeaseInfoChange, EnumEvent.OnLodgerAdd, EnumEvent.OnLodgerStatusStateChange);
    }

    /// <summary>Before the id of somebody whom the player looks for.</summary>
    internal const string Invitation = "lease_invite";

    protected override void OnTutorialQuestHint(string hint)
    {
        _leads = hint.StartsWith(Invitation);
        _sought = _leads ? hint[Invitation.Length..] : "";
        if (_leads) Refresh();
        if (_leads && _about.Active) _candidates.Choose(0);
        Lead();
    }

    bool IsAsked(CfgLodger who) => _sought == "" ? TaskLists.AsksFor(who.id) : who.id == _sought;

    /// <summary>The hand waits while the player looks at others than the one whom a task asks for.</summary>
    void Lead() => PointAt(!_leads ? null : House.WaitingLodger != null ? _btnCheckIn
        : (_sought == "" ? _led : _sought) is var who && (who == "" || _candidates.Shown?.id == who) ? _btnInvite : null);

    public override void Refresh()
    {
        _logData = GameManager.selfGame._lodgerLog.FindAll(UILodgerLogItem.CanShow);
        _newsBtn.Active = _logData.Count > 0;
        _showsNews &= _newsBtn.Active;
        _newsBtn.Dot = GameManager.selfGame._logNew;
        _news.Active = _showsNews;
        _log.Height = Math.Min(LongestNews, _logData.Count * NewsHeight + 8);
        _log.Reload(_logData.Count);
        (_window.Title, _newsBtn.Text, _newsBtn.Icon) = _showsNews ? ("楼里近况", "谁来找房", "signs/hint-move-in") : ("招租", "楼里近况", "signs/hint-news");
        if (_showsNews)
        {
            _about.Active = _waiting.Active = _empty.Active = false;
            return;
        }
        // First whom a task asks for, and for one that takes anybody who misses nothing in the hall.
        List<CfgLodger> all = [.. House.GetCandidates().OrderByDescending(IsAsked).ThenByDescending(l => _leads && House.CanInvite(l))];
        _about.Active = all.Count > 0;
        if (_about.Active) _candidates.Show(all);
        if (_about.Active && IsAsked(all[0]) && _led != all[0].id)
        {
            _led = all[0].id;
            _candidates.Choose(0);
        }

        var guest = House.WaitingLodger;
        _empty.Active = all.Count == 0 && guest == null;
        (_empty.Text, _empty.Hint) = House.EverybodyIsHere ? ("人都到齐了", "没有人要找了，牌子也可以歇一歇") : GameManager.selfGame._leaseState switch
        {
            LeaseState.NO_LEASE_CFG => ("房间都住满了", "多一间空房，就会有人来敲门"),
            LeaseState.NO_MORE_LODGERS => ("还没有人来找房", Ahead),
            _ => ("还没有人来找房", "前台墙上的牌子，数着下一位几时到"),
        };
        _waiting.Active = guest != null;
        _btnInvite.Kind = guest == null ? Ui.Kind.Main : Ui.Kind.Plain;
        if (guest == null) return;
        _guest.Show(guest.LodgerConfig);
        _guestName.Text = guest.Name;
        _guests.Note = $"空房 {House.GetEmptyRoomNum()} 间";
    }

    void OnNewsClick()
    {
        _showsNews = !_showsNews;
        bool fresh = _showsNews && GameManager.selfGame._logNew;
        if (fresh) GameManager.selfGame._logNew = false;
        // The mark over the desk goes, too.
        if (fresh) EventController.Invoke(EnumEvent.OnLeaseInfoChange);
        else Refresh();
    }

    void ShowCandidate()
    {
        if (_candidates.Shown is not { } row) return;
        var tables = ConfigManager.Instance;
        _name.Text = row.Name;
        _job.Text = row.Job;
        _character.Text = row.character is [var character, ..] ? tables.GetCfgLodgerCharacter(character)?.Name ?? "" : "";
        _character.Active = _character.Text != "";
        _leaseText.Text = "「" + GameTexts.ToColoredString(GameTexts.GetPatternText(row.LeaseText, row.id)) + "」";
        _detailProp.Show(row.leaseRes);
        _itemName.Text = tables.GetCfgProp(row.leaseRes)?.Name ?? "";
        _btnInvite.Text = "邀请" + row.Name;
        _btnGift.Why = GameManager.game.IsTutorialDone(EnumTutorial.Gift) ? null : Shopkeepers.Closed(EnumTutorial.Gift);
        if (_leads) Lead();
    }

    public void OnInviteClick() { if (_candidates.Shown is { } row) Invite(row); }

    void Invite(CfgLodger row)
    {
        if (!House.CanInvite(row)) { Refuse(row); return; }
        if (House.WaitingLodger != null)
        {
            Ui.MessageBox.Tell("", "前台已经有客人啦，先去办理入住吧", OnCheckInClick, "办理入住");
            return;
        }
        switch (House.GetVacancy())
        {
            case ApartmentData.Vacancy.Free: House.Invite(row.id, () => OnInvited(row)); break;
            case ApartmentData.Vacancy.ToBuild when RoomUpgrades.Build(House.GetLockRoomIndex()) is { } room:
                UIUnlock.Show(room, () => Invite(row));
                UIManager.ShowHint(room.AptLevel > GameManager.game.AptLv ? $"客房都住满了，公寓{room.AptLevel}级才能再打扫一间" : $"没有空房，先给{row.Name}打扫一间吧");
                break;
            default: UIManager.ShowHint("客房已经住满了"); break;
        }
    }

    /// <summary>What he misses in the hall may lie in the bag already, or can be made.</summary>
    void Refuse(CfgLodger row)
    {
        var hint = GameTexts.ToColoredString(row.LeaseHint);
        var missed = ConfigManager.Instance._cfgFacilityBase.FindAll(f => House.CanInvite(row, f.Id));
        if (missed.Find(f => GameManager.selfGame._bag.GetPropAmount(f.Id) > 0) is { } owned) Offer("去摆好", ToHall, owned.Id);
        else if (missed.Find(f => ConfigManager.Instance.GetCfgRecipeByReward(f.Id) is { } recipe && (recipe.IsUnlocked || recipe.IsForSale) && Jumps.Ahead(ToBench) == null) is { } made) Offer("去做一个", ToBench, made.Id);
        else UIManager.ShowHint(hint);

        void Offer(string word, int way, string thing = "") => Ui.MessageBox.Ask("", hint, word, () =>
        {
            Close();
            StaticData.DoJump(way, thing);
        });
    }

    void OnInvited(CfgLodger row)
    {
        Close();
        if (!UIManager.InTutorial) UIManager.ShowHint($"{row.Name}提着行李来了，在大厅等你办入住");
    }

    void OnCheckInClick()
    {
        if (House.WaitingLodger is { } guest) House.CheckIn(guest, Close);
    }

    void OnGiftBuyClick()
    {
        Close();
        UIStoreGift.Show();
    }
}
