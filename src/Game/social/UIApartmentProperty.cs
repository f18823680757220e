using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The player himself: how others see him, what he has gathered, and what his house can hold.</summary>
public sealed partial class UIApartmentProperty : Panel<UIApartmentProperty>
{
    /// <summary>The server has told everything about the player since this panel exists.</summary>
    bool _inited;

    static GameData Own => GameManager.selfGame;
    static ConfigManager Tables => ConfigManager.Instance;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(RefreshSelf, EnumEvent.OnUserNickNameChange, EnumEvent.OnUserAvatarChange, EnumEvent.OnUserBirthChange);
        this.Listen(Refresh, EnumEvent.OnSwitchChange, EnumEvent.OnLeaseInfoChange, EnumEvent.OnLodgerAdd, EnumEvent.OnClerkAdd, EnumEvent.OnWeddingChange, EnumEvent.OnApartmentExpChange);
    }

    protected override void Begin()
    {
        _birthPanel.Active = false;
        if (!_inited) GameManager.network.InfoGetSelfDetail(() => _inited = true);
        if (!Own._achive.IsAchiveTypeInited(AchiveType.LodgerWish)) GameManager.network.AchvGetInfo(AchiveType.LodgerWish, RefreshRed);
    }

    public override void Refresh()
    {
        RefreshSelf();
        RefreshHouse();
        RefreshRed();
    }

    /// <summary>The open form closes first.</summary>
    public override void Close()
    {
        if (_birthPanel.Active) _birthPanel.Active = false;
        else base.Close();
    }

    void RefreshSelf()
    {
        _head.ShowSelf();
        var self = UIFriendItem.Self;
        _name.Text = UIFriendItem.NameOf(self);
        (_houseName.Active, _houseName.Text) = (self.house != "" && self.house != self.nm, self.house);
        _uid.Text = $"玩家id:{GameSaveLoad.UUID}";
        (_birth.Text, _birthBtn.Text) = Own._birthMonth < 1 ? ("未设定", "设生日") : ($"{Own._birthMonth}月{Own._birthDay}日", "改生日");
    }

    void RefreshHouse()
    {
        var house = Own.Apartment;
        _lodgers.Text = Numbers.Part(Tables._cfgLodgers.Count(l => house.LodgerExist(l.id)), Tables._cfgLodgers.Count);
        _couples.Text = $"{Own._weddings.Count}";
        _clerks.Text = Numbers.Part(house._clerks.Values.Select(c => c.template).Distinct().Count(id => Tables._cfgClerks.Exists(c => c.id == id && c.IsRare)), Tables.GetRareClerkNum());
        _areas.Text = Numbers.Part(Own._switchData.GetSwitchesByType(Opens.Land).Count, Tables._exploreAreaCount);
        if (Tables.GetCfgApartmentLevel(Own.AptLv) is not { } level) return;
        _house.Note = $"{level.lv}级";
        _pigNum.Text = $"{level.rentTime:0.##}小时";
        _catNum.Text = $"{(Own._dorms.Count == 0 ? 0 : Own.ClerkCap)}位";
        _banana1.Text = $"{Numbers.Of(level.buildBananaLimit)}香蕉";
        _banana2.Text = $"{Numbers.Of(level.buildActBananaLimit)}香蕉";
    }

    void RefreshRed() => _head.Dot = Own._achive.IsTargetAchiveFinished(AchiveType.LodgerWish);

    void OnHeadChangeClick() => Own._switchData.CheckRecipe([Opens.Avatar, Opens.AvatarFrame], () => UIAvatarSelect.Show(), forceCall: true);
    void OnNameEditClick() => UISetUserName.Show(false);
    void OnSettingClick() => UISetting.Show();
    void OnAchievementsClick() => UIManager.Show(UIType.Archive, CanvasLayer.Top);
    void OnBookClick() => UIBook.Show();

    void OnCopyClick() => UISetting.OnCopyClick();

    // ---- birthday ---------------------------------------------------------------------------------

    void OnBirthEditClick()
    {
        _birthPanel.Active = !_birthPanel.Active;
        _month.Value = Own._birthMonth;
        _dayMeant = Own._birthDay;
        OnMonthValueChange(_month.Value);
    }

    /// <summary>A month on the way that does not have it changes nothing.</summary>
    int _dayMeant;

    /// <summary>A day that the month does not have becomes its last.</summary>
    void OnMonthValueChange(int month) => (_day.Most, _day.Value) = (DateTime.DaysInMonth(2000, month), _dayMeant);

    void OnBirthDone()
    {
        GameManager.network.InfoSetBirth(_month.Value, _day.Value);
        _birthPanel.Active = false;
    }
}
