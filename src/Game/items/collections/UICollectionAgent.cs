using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The people round the house: those of the town, friends from outside, and the rest. Whom the player has met comes first.</summary>
public sealed class UICollectionAgent : Panel<UICollectionAgent>
{
    internal static readonly string[] kinds = ["城镇居民", "外来友人", "其他"];

    readonly List<CfgNPC>[] _all = [.. kinds.Select((_, i) => ConfigManager.Instance._cfgNPCs.FindAll(n => n.colShow == 1 && n.colType == i + 1))];
    List<CfgNPC> _data = [];
    Tabs _tabs = null!;
    GridView<MetCard> _scroll = null!;

    public static bool IsMet(CfgNPC who) => GameManager.game._switchData.IsTargetSwitchUnlocked(who.id);

    protected override Element View() => new Window("街坊", height: CollectedCell.High)
    {
        // A kind of which nobody is known to the game has no tab.
        (_tabs = new Tabs([.. kinds.Where((_, i) => _all[i].Count > 0)]) { OnSelect = _ => Refresh() }),
        (_scroll = new GridView<MetCard>(3) { OnFill = Fill }),
        new Foot("handbook"),
    };

    void Fill(MetCard card, int index)
    {
        var who = _data[index];
        card.Show(AgentType.NPC, who.id, IsMet(who), "还没见过");
        card.Tapped = IsMet(who) ? () => UICollectionAgentDetail.Show(who.id) : null;
    }

    protected override void Begin()
    {
        _tabs.Selected = 0;
        _scroll.ScrollTo(0);
    }

    public override void Refresh()
    {
        _data = [.. _all.Where(k => k.Count > 0).ElementAt(_tabs.Selected).OrderByDescending(IsMet)];
        _scroll.Reload(_data.Count);
    }
}

/// <summary>Somebody of the town from near: what he does, and what he always says.</summary>
public sealed class UICollectionAgentDetail : Panel<UICollectionAgentDetail, string>
{
    readonly Print _ground = new Print().Fill();
    readonly UIAgentInfo _agent = new UIAgentInfo().Pin(Place.Bottom, 0, -20).Sized(380, 380);
    readonly Tag _nameTitle = new Tag("").Pin(Place.TopLeft, 24, 24);
    readonly Paragraph _posDesc = new();
    readonly Heading _says = new("口头禅");
    readonly Strong _petPhrase = new();
    Window _window = null!;

    protected override Element View() => _window = new Window("", 940) { new Element { _ground, _agent, _nameTitle }.Sized(828, 420), _posDesc, _says, _petPhrase };

    public override void Refresh()
    {
        if (ConfigManager.Instance.GetCfgNPC(What) is not { } who) { Gone(); return; }
        (_window.Title, _nameTitle.Text) = (who.Name, UICollectionAgent.kinds.ElementAtOrDefault(who.colType - 1) ?? "");
        _ground.Source = who.colType == 1 ? "people/ground-town" : "people/ground-far";
        _agent.Show(AgentType.NPC, who.id);
        (_posDesc.Text, _petPhrase.Text) = (who.ColDesc, $"「{who.ColWords}」");
        _says.Active = _petPhrase.Active = who.ColWords != "";
    }
}
