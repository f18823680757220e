using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A gift for each of the first days.</summary>
public sealed class UISign : Panel<UISign>
{
    readonly Label _times = new("", Ink.Strong, true);
    readonly LodgerPicture _agent = new(26);
    UISignItem[] _items = [];

    static SignData? Data => GameManager.selfGame._signNewbee;
    static List<CfgSign> Rows => ConfigManager.Instance.GetCfgSigns(SignData.Rookie);

    public static bool IsSignAvaliable() => Data?.all.ContainsValue(1) == true;
    /// <summary>The first days are over, and all their gifts taken.</summary>
    public static bool IsSignDisable() => Data == null || Data.day > Rows.Count && !IsSignAvaliable();

    protected override Element View()
    {
        _agent.Show(ConfigManager.Instance.GetCfgLodger("L047")!, new Dictionary<string, string> { ["5"] = "LS04701" });
        _items = [.. Rows.Select(row => new UISignItem(OnItemClick))];
        var window = new Window("签到")
        {
            new Card { _agent.Sized(160, 160), new Column(6) { _times, new Note("来一次，领一格，迟到也不扣") } },
        };
        foreach (var line in _items.Chunk(4))
        {
            var row = new Row(16, equal: true);
            foreach (var item in line) row.Add(item);
            window.Add(row);
        }
        return window;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnSignChange, Refresh);
    }

    protected override void Appear() { if (!UIManager.InTutorial) base.Appear(); }

    public override void Refresh()
    {
        _times.Text = Data?.day > Rows.Count ? $"{Rows.Count} 次都来过了" : $"今天是第 {Data?.day ?? 0} 次";
        foreach (var (item, row) in _items.Zip(Rows)) item.Show(row, Data?.IsWaiting(row.day) == true, Data?.IsTaken(row.day) == true);
    }

    /// <summary>After the first days each month has gifts of its own.</summary>
    public override void Hide()
    {
        base.Hide();
        if (GameManager.selfGame._signMonth.Avaliable && GameManager.selfGame._switchData.IsTargetSwitchUnlocked("M0023")) UIMonthSign.Show();
    }

    static void OnItemClick(UISignItem item)
    {
        if (item.Waits) GameManager.network.SignTotalGetReward(item.Day, SignData.Rookie, () => EventController.Invoke(EnumEvent.OnRedChange));
    }
}
