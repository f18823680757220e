using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The portraits and frames that a player can show himself with, and how those are earned that he has not got.</summary>
public sealed class UIAvatarSelect : Panel<UIAvatarSelect>
{
    const int Across = 4;

    Tabs _tabs = null!;
    GridView<AvatarCell> _scroll = null!;
    List<CfgUserAvatar> _data = [];

    static GameData Own => GameManager.selfGame;
    bool Frames => _tabs.Selected == 1;

    protected override Element View() => new Window("换个样子", width: 940, height: 1400)
    {
        (_tabs = new Tabs("头像", "头像框") { OnSelect = _ => ShowPage() }),
        (_scroll = new GridView<AvatarCell>(Across) { OnFill = Fill }),
        new Foot("portraits"),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnSwitchChange, _scroll.Refresh);
        this.Listen(EnumEvent.OnSwitchChange, ShowDots);
        this.Listen(EnumEvent.OnUserAvatarChange, _scroll.Refresh);
    }

    protected override void Begin()
    {
        _tabs.Selected = 0;
        ShowPage();
    }

    /// <summary>What waits on it is in sight, below the row before it.</summary>
    void ShowPage()
    {
        Refresh();
        _scroll.ScrollTo(Math.Max(0, _data.FindIndex(IsDue) - Across));
    }

    public override void Refresh()
    {
        var tables = ConfigManager.Instance;
        ShowDots();
        _data = Frames ? tables._cfgUserAvatarBgs.FindAll(f => f.isOpen != 0) : [.. tables._cfgUserAvatars.Where(a => a.isOpen != 0).OrderBy(a => IsOpen(a) ? 0 : IsDue(a) ? 1 : 2)];
        _scroll.Reload(_data.Count);
    }

    /// <summary>On which page something waits.</summary>
    void ShowDots()
    {
        var tables = ConfigManager.Instance;
        foreach (var (i, rows) in new[] { tables._cfgUserAvatars, tables._cfgUserAvatarBgs }.Index()) _tabs[i].Dot = rows.Exists(row => row.isOpen != 0 && IsDue(row));
    }

    static bool IsOpen(CfgUserAvatar row) => Own._switchData.IsTargetSwitchUnlocked(row.id);

    /// <summary>Earned, and only to be taken.</summary>
    static bool IsDue(CfgUserAvatar row) => !IsOpen(row) && Own._achive.GetAchiveStatus(row.achvId, AchiveType.LodgerWish) == AchiveStatus.FINISHED;

    void Fill(AvatarCell cell, int i)
    {
        var row = _data[i];
        bool open = IsOpen(row), due = IsDue(row);
        if (Frames) cell.Face.Show(Own._avatar, row.id);
        else cell.Face.Show(row.id, "");
        cell.Face.Alpha = open || due ? 1 : 0.4f;
        cell.Selected = row.id == (Frames ? Own._avatarBg : Own._avatar);
        cell.Dot = due;
        cell.Locked = !open && row.achvId == "";
        cell.Why = open || due ? null : WayTo(row);
        cell.Tapped = due ? () => GameManager.network.AchvGetReward([row.achvId], () => Choose(row.id)) : () => Choose(row.id);
    }

    static string WayTo(CfgUserAvatar row) => ConfigManager.Instance._cfgLodgerDLC.Find(offer => offer.af == row.id) is { } offer ? $"在{offer.Name}的行李里，去「铃铛兑换」看看"
        : ConfigManager.Instance.GetCfgAchive(row.achvId) is { } task ? task.Words + task.Count : "还没有得到，神灯宝藏和节日里会有";

    /// <summary>The frame that is on comes off again.</summary>
    void Choose(string id)
    {
        if (Frames) GameManager.network.InfoSetAvatarFrame(id == Own._avatarBg ? "" : id);
        else GameManager.network.InfoSetAvatar(id);
    }
}

public sealed class AvatarCell : Plate
{
    public AvatarCell() => Add(Face = new Avatar { TakesTouch = false }.Box(20, 20, 152, 152));

    public Avatar Face { get; }
    /// <summary>No task earns it.</summary>
    public bool Locked { get; set => Show(ref field, value); }

    protected override Vector2 Natural => new(192, 198);

    protected override void Paint(SKCanvas c)
    {
        base.Paint(c);
        if (Locked) Ink.Padlock(c, 28, 32, Pal.Muted, 0.7f);
    }
}
