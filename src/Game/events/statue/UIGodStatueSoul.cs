using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A dream that the statue asks for: what it is, and the way to find it or to hand it over.</summary>
public sealed class UIGodStatueSoul : Panel<UIGodStatueSoul>
{
    readonly FigureView _skel = new FigureView("dream", "HH01").Sized(340, 340);
    readonly Strong _numTxt = new();
    readonly Paragraph _desc = new() { Align = Place.Top };
    readonly Note _tip = new();
    Dialog _window = null!;
    Button _btn = null!;

    protected override Element View() => _window = new Dialog("梦", new Button("再想想", Close), _btn = new Button("", null, Kind.Main) { Costs = true }) { _skel.Centred(), _numTxt.Centred(), _desc, _tip.Centred() };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, Refresh);
    }

    protected override void Begin()
    {
        _skel.Show("dream", StatueLevels.Present.costItemMap.First().Key);
        _skel.Player?.Play(0, "daiji");
    }

    public override void Refresh()
    {
        var (dream, count) = StatueLevels.Present.costItemMap.First();
        var name = ConfigManager.Instance.GetCfgProp(dream)?.Name ?? "";
        int have = UIProp.Owned(dream);
        (_window.Title, _numTxt.Text, _desc.Text) = (name, Numbers.Part(have, count), ConfigManager.Instance.GetCfgSoul(dream)?.desc ?? "");
        _tip.Active = have < count;
        _tip.Text = Texts.Format("当前{0:S}数量不足，无法交付", name);
        (_btn.Text, _btn.Tapped) = (have < count ? "哪里有" : "交给它", have < count ? () => UIBagItem.Show(dream) : OnOkClick);
        _btn.Why = have < count ? null : GameManager.selfGame._yang.cur < StatueLevels.Present.need ? "火种还不够" : null;
    }

    void OnOkClick()
    {
        // It is on its way already.
        if (_skel.Player?.Current(0) is { Name: "jin", Complete: false }) return;
        if (_skel.Player?.Play(0, "jin", loop: false) is { } track) track.Completed = Give;
        else Give();
    }

    void Give() => GameManager.network.StatueYangGetReward(() =>
    {
        Hide();
        UIGodStatue.Dismiss();
        UIManager.ShowHint("雕像升级成功");
    });
}
