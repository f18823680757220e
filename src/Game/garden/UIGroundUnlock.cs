using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Offers the next bed, or the next pit for a tree.</summary>
public sealed class UIGroundUnlock : Panel<UIGroundUnlock, string>
{
    PlotDialog _dialog = null!;

    CfgPlant? Row => ConfigManager.Instance.GetCfgPlant(GameManager.game._plantData.NextPos(What), What, 1);

    protected override Element View() => _dialog = new PlotDialog { OnDig = OnOkClick };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnCurrencyChange, EnumEvent.OnPlantInit);
    }

    protected override void Begin()
    {
        if (Row is { } row && GameManager.game.AptLv >= row.aptLevel) ShowBananaBanner(row.costCurMap.GetValueOrDefault(Coins.Bananas) - GameManager.game.Money);
    }

    public override void Refresh()
    {
        // After a broken line the garden comes a moment later than the purse.
        if (Row?.costCurMap.Count == 0) return;
        if (Row is { } row) _dialog.Show(row, row.pos, What == PlantData.Trees);
        else Gone();
    }

    void OnOkClick()
    {
        if (Row is not { costCurMap.Count: > 0 } row) return;
        var (currency, price) = row.costCurMap.First();
        if (price > UIProp.Owned(currency)) { UIBananaShortage.Show(); return; }
        var before = new NewThings();
        GameManager.network.PlantUnlock(row.pos, What, () =>
        {
            AudioManager.PlayAudioEffect(AudioNameEnum.GroundAdd);
            before.DropIn();
        });
        Close();
    }
}
