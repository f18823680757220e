using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Who greets guests at the door, and flies along on visits.</summary>
public sealed class UIVisitSkin() : LookPanel<UIVisitSkin>(AgentType.Fairy, "换小精灵", "就请它", "它已经在门口了", "visit/perch")
{
    readonly Strong _name = new();

    protected override IEnumerable<string> Ids => ConfigManager.Instance._cfgVisitFairy.Select(f => f.id);
    protected override string Worn => Own._visitFairy;
    protected override IEnumerable<Element> Head => [_figure.Sized(360, 340).Centred(), _name.Centred()];
    protected override void ShowTexts(string id) => _name.Text = ConfigManager.Instance.GetCfgVisitFairy(id)!.Name;
    protected override void Take(string id) => GameManager.network.InfoSetElf(id, Refresh);
}
