using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The houses that have been played on this computer, and a new one.</summary>
public sealed class UIAccountChange : Panel<UIAccountChange>
{
    const int MostShown = 6;

    ListView<ListRow> _houses = null!;
    List<LocalAccount> _accounts = [];
    Button _phone = null!, _bind = null!;

    protected override Element View() => new Window("切换账号", 940, gap: 32)
    {
        (_houses = new ListView<ListRow> { OnFill = OnFill }),
        new Row(24, equal: true)
        {
            (_bind = new Button("绑定手机", () => UIAccountBind.Show())).Sized(0, 112),
            (_phone = new Button("手机登录", GameManager.login.ChangeToPhone)).Sized(0, 112),
            new Button("新的公寓", OnNewClick).Sized(0, 112),
        },
    };

    public override void Refresh()
    {
        _accounts = LocalAccounts.All;
        _phone.Active = GameManager.Instance.Elsewhere;
        _bind.Active = _phone.Active && GameManager.Instance.IsPlaying;
        _houses.Active = _accounts.Count > 0;
        _houses.SizeDelta = new(0, Math.Min(_accounts.Count, MostShown) * 128);
        _houses.Reload(_accounts.Count);
    }

    void OnFill(ListRow row, int index)
    {
        var account = _accounts[index];
        bool here = account.Key == LocalAccounts.Current.Key;
        row.Text = account.Title;
        row.Note = here ? "现在住在这里" : account.Phone == "" ? $"{account.Level}级 · {account.Uid}" : $"{account.Level}级 · {account.Phone}";
        row.Arrow = !here;
        row.Tapped = here ? null : () => MessageBox.Ask("换一栋公寓？", $"去“{account.Title}”。现在这栋会留在原处等你。", "切换", () => GameManager.login.Change(account.Key));
    }

    /// <summary>Whoever only wanted to see how a new house begins goes back to his own.</summary>
    internal static Round WayBack()
    {
        var before = LocalAccounts.All.Find(account => account.Key != LocalAccounts.Current.Key);
        return new Round(Sign.Back, () => MessageBox.Ask("回原来的公寓？", $"去“{before!.Title}”。这栋新的会留在原处等你。", "回去", () => GameManager.login.Change(before.Key), canvas: CanvasLayer.Network))
        { Word = "回去", Floats = true, Active = before != null }.Pin(Place.TopLeft, 34, 34);
    }

    static void OnNewClick() =>
        MessageBox.Ask("再开一栋公寓？", "从开张的第一个早晨开始。现在这栋会留在原处等你。", "开张", () => GameManager.login.Change(LocalAccounts.NewKey()));
}
