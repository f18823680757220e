using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The keys are lost, and nobody knows who has played here: the player says which house is his. The others wait under 切换账号.</summary>
public sealed class UIWhoseHouse : Panel<UIWhoseHouse, List<LocalAccount>>
{
    const int MostShown = 6;

    ListView<ListRow> _houses = null!;

    protected override Element View() => new Dialog("哪栋是你的？", new Button("都不是，开一栋新的", () => Choose(LocalAccounts.NewKey())))
    {
        new Paragraph("这台电脑上的钥匙不见了。镇上有这些公寓，你住哪一栋？"),
        (_houses = new ListView<ListRow> { OnFill = OnFill }),
    };

    protected override void Begin() => UINetworkWaiting.Dismiss();

    public override void Refresh()
    {
        _houses.SizeDelta = new(0, Math.Min(What.Count, MostShown) * 128);
        _houses.Reload(What.Count);
    }

    void OnFill(ListRow row, int index)
    {
        var house = What[index];
        (row.Text, row.Note, row.Tapped) = (house.Title, $"{house.Level}级 · {house.Uid}", () => Choose(house.Key));
    }

    void Choose(string key)
    {
        LocalAccounts.Take(What, key);
        Hide();
        GameManager.login.TryLogin();
    }
}
