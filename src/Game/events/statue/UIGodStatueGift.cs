using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The gift of the statue's next level, and how near it is.</summary>
public sealed class UIGodStatueGift : Panel<UIGodStatueGift>
{
    readonly FigureView _skel = new FigureView("dream", "HH01").Sized(300, 300);
    readonly Row _props = new(24);
    readonly Bar _progress = new(), _dreams = new();
    readonly Note _progressTxt = new(), _dreamsTxt = new();

    protected override Element View() => new Dialog("下一级的礼物", new Button("知道了", Close, Kind.Main)) { _skel.Centred(), _props.Centred(), _progress, _progressTxt.Centred(), _dreams, _dreamsTxt.Centred() };

    public override void Refresh()
    {
        if (StatueLevels.Next is not { } next) { Hide(); return; }
        var (dream, need) = StatueLevels.Present.costItemMap.First();
        _skel.Show("dream", dream);
        _skel.Player?.Play(0, "daiji");
        _props.Refill(ConfigManager.Instance.GetReward(next.reward).items.Select(i => Cell.Of(i.itemType, i.itemNum).Sized(160, 160)));
        var data = GameManager.selfGame._yang;
        _progress.Set(data.cur, data.max);
        _progressTxt.Text = $"火种 {Numbers.Part(data.cur, data.max)}";
        int have = Math.Min(UIProp.Owned(dream), need);
        _dreams.Set(have, need);
        _dreamsTxt.Text = $"{ConfigManager.Instance.GetCfgProp(dream)?.Name} {Numbers.Part(have, need)}";
    }
}
