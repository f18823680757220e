using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The styles in which the house can be furnished.</summary>
public sealed class UICollectionDecorate : Panel<UICollectionDecorate>
{
    const int OfHouse = 3;

    ListView<UICollectionFacilityItem> _scroll = null!;
    List<CfgTheme> _data = [];

    protected override Element View() => new Window("设施风格", height: CollectedCell.High)
    {
        (_scroll = new ListView<UICollectionFacilityItem> { OnFill = (card, i) => card.Show(_data[i]), OnTap = card => UICollectionFacilityDetail.Show(card.Theme.id) }),
        new Foot("handbook"),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, Refresh);
    }

    public override void Refresh()
    {
        _data = ConfigManager.Instance._cfgThemes.FindAll(t => t.type == OfHouse);
        _scroll.Reload(_data.Count);
    }
}

/// <summary>A style of the house.</summary>
public sealed class UICollectionFacilityItem : SuitCard
{
    protected override void Preview(string suit) => UIMallSceneView.Show(suit);

    public void Show(CfgTheme theme)
    {
        var pieces = ConfigManager.Instance.GetThemeFacilities(theme.id);
        int owned = pieces.Count(f => Collected.HasFacility(f.Id));
        Show(theme, owned, pieces.Count, "已有");
        Counts = owned > 0;
    }
}
