using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>As whom the player goes to see others.</summary>
public sealed class UIStoreVisitSkin() : LookPanel<UIStoreVisitSkin>(AgentType.Character, "旅人衣帽间", "就穿这身", "已经穿在身上了")
{
    readonly Label _name = new("", Ink.Title, true);
    readonly Paragraph _useDesc = new(), _superDesc = new() { Colour = Pal.Muted };

    protected override IEnumerable<string> Ids => ConfigManager.Instance._cfgVisitHost.Select(l => l.id);
    protected override string Worn => Own._visitAgent;
    protected override IEnumerable<Element> Head => [new Row(32) { _figure.Sized(330, 420), new Column(20) { _name, _useDesc.Sized(440, 0), _superDesc.Sized(440, 0) } }];

    protected override void ShowTexts(string id)
    {
        var look = ConfigManager.Instance.GetCfgVisitHost(id)!;
        (_name.Text, _useDesc.Text, _superDesc.Text) = (look.Name, look.UseDesc, look.SuperDesc);
    }

    protected override void Take(string id) => GameManager.network.InfoSetVisitType(id, Refresh);
}
