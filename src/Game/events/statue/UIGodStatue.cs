using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>What the statue takes to rise to its next level.</summary>
public sealed class UIGodStatue : Panel<UIGodStatue>
{
    readonly EmberDialog _embers = new() { OnAdd = add => GameManager.network.StatueYangAddPower(add), OnSeek = () => UIGodStatueSoul.Show() };

    protected override Element View()
    {
        _embers.OnWake = () => GameManager.network.StatueYangGetReward(() =>
        {
            Hide();
            UIManager.ShowHint("雕像升级成功");
        });
        return _embers;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnPropChange, EnumEvent.OnPowerPositiveChange);
        this.Listen<Rules.StatueData>(EnumEvent.OnStatueYangRefresh, _ => Refresh());
    }

    public override void Refresh() => _embers.Show(GameManager.selfGame._yang.cur);
}
