using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What teams have brought home to read: letters from all over the world, and the stories of the places where they were.</summary>
public sealed class UIWorldFrag : Panel<UIWorldFrag>
{
    Tabs _tabs = null!;
    GridView<ReadingCard> _scroll = null!;
    readonly Note _progressTxt = new();
    List<CfgCollection> _cfgs = [];

    static List<CfgCollection> Letters => ConfigManager.Instance.GetCfgCollectionsByType(CfgCollection.Letters);
    static List<CfgCollection> Stories => [.. ConfigManager.Instance._cfgExploreMapsAvaliable.SelectMany(m => m.area).Select(ConfigManager.Instance.GetCfgExploreArea)
        .OfType<CfgExploreArea>().SelectMany(a => a.story).Select(ConfigManager.Instance.GetCfgCollection).OfType<CfgCollection>()];

    internal static bool HasNewStory => Stories.Exists(ReadingCard.IsNew);
    internal static bool HasNews => Letters.Exists(ReadingCard.IsNew) || HasNewStory;

    protected override Element View() => new Window("远方的事", height: CollectedCell.High)
    {
        (_tabs = new Tabs("来信", "故事") { OnSelect = _ => Refresh() }),
        _progressTxt,
        (_scroll = new GridView<ReadingCard>(3) { Gap = 20, OnFill = (card, i) => card.Show(_cfgs[i]), OnTap = card => card.Open() }),
        new Foot("maps"),
    };

    protected override void Begin() => GameManager.game._switchData.CheckRecipe([Opens.Letter, Opens.Story]);

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnSwitchChange, EnumEvent.OnCollectRedChange);
    }

    public override void Refresh()
    {
        _cfgs = _tabs.Selected == 0 ? Letters : Stories;
        (_tabs[0].Dot, _tabs[1].Dot) = (Letters.Exists(ReadingCard.IsNew), HasNewStory);
        _progressTxt.Text = $"已收集{_cfgs.Count(ReadingCard.IsFound)}/{_cfgs.Count}";
        _scroll.Reload(_cfgs.Count);
    }
}
