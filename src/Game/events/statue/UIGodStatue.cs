using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the statue takes to rise to its next level.</summary>
public sealed class UIGodStatue : Panel<UIGodStatue>
{
    const string Embers = "M15";

    readonly Strong _level = new();
    readonly Paragraph _words = new() { Align = Place.Top };
    readonly UIProp _cost1 = new UIProp().Sized(180, 180), _cost2 = new UIProp { Tapped = () => UIGodStatueSoul.Show() }.Sized(180, 180);
    Row _content = null!;
    Button _btnConfirm = null!;

    protected override Element View() => new Dialog("打盹神像", _btnConfirm = new Button("", null, Kind.Main))
    {
        new FigureView("visitor-person", "NPC0062").Sized(280, 280).Centred(),
        _level.Centred(),
        _words,
        (_content = new Row(40) { _cost1, _cost2 }).Centred(),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnPropChange, EnumEvent.OnPowerPositiveChange);
    }

    public override void Refresh()
    {
        var (row, more) = (StatueLevels.Present, StatueLevels.Next != null);
        _level.Text = $"神像 {StatueLevels.Level + 1} 级";
        _words.Text = more ? "给它火种和梦，它会醒一小会儿，再高一截。" : "它已经站得最高了，让它好好睡吧。";
        _content.Active = more;
        _btnConfirm.Text = more ? "献上" : "知道了";
        _btnConfirm.Tapped = more ? OnConfirmClick : Close;
        if (!more) return;
        var (dream, count) = row.costItemMap.First();
        string? embers = Need(_cost1, Embers, row.need), dreams = Need(_cost2, dream, count);
        _btnConfirm.Why = embers ?? dreams;
    }

    /// <summary>Shows what is there of what is needed; tells what is missing.</summary>
    static string? Need(UIProp cell, string id, int need)
    {
        int have = UIProp.Owned(id);
        cell.Show(id);
        cell.Amount = Numbers.Part(have, need);
        cell.Alpha = have < need ? 0.6f : 1;
        return have < need ? $"{ConfigManager.Instance.GetCfgProp(id)?.Name}不够" : null;
    }

    void OnConfirmClick() => GameManager.network.StatueYangGetReward(() =>
    {
        Hide();
        UIManager.ShowHint("雕像升级成功");
    });
}
