using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Asks whether fluff, told by its id, shall become a clerk.</summary>
public sealed class UIClerkComposeConfirm : Panel<UIClerkComposeConfirm, string>
{
    readonly UIProp _frag = new();
    readonly Label _fragNum = new("", Ink.Strong, true), _content = new("", Ink.Body) { Wrap = true, Align = Place.Top };
    Button _btnConfirm = null!;

    protected override Element View() => new Dialog("合成毛球", new Button("再想想", Close), _btnConfirm = new Button("合成", OnConfirmClick, Kind.Main) { Costs = true })
    {
        _frag.Sized(240, 240).Centred(), _fragNum.Centred(), _content, new Space(8),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, Refresh);
    }

    public override void Refresh()
    {
        _frag.Show(What);
        _frag.Amount = "";
        if (Fluff.Of(What) is not { } fluff) { _btnConfirm.Why = "它团不成毛球"; return; }
        _fragNum.Text = $"({Numbers.Part(fluff.Count, fluff.Clerk.needNum)})";
        bool enough = fluff.Count >= fluff.Clerk.needNum;
        _content.Text = enough ? $"是否消耗{fluff.Clerk.needNum}团{ConfigManager.Instance.GetCfgProp(What)?.Name}合成一只毛球?" : "绒毛不足无法合成";
        _btnConfirm.Why = enough ? null : "绒毛不足无法合成";
    }

    public void OnConfirmClick()
    {
        if (Fluff.Of(What) is not { } fluff) return;
        if (fluff.IsOwned) { UIManager.ShowHint($"已经有一只<color=red>{fluff.Clerk.Name}</color>了"); return; }
        if (!Fluff.HasBed) { UIManager.ShowHint("毛球已达上限，无法继续合成", 3); return; }
        GameManager.network.ClerkAdd(fluff.Clerk.id, () =>
        {
            if (fluff.Clerk.IsRare) Close();
            else Refresh();
        });
    }
}
