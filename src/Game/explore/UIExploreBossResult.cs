using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>How a fight has ended: the spoils, or two ways to grow stronger.</summary>
public sealed class UIExploreBossResult : Panel<UIExploreBossResult, ExploreFight>
{
    /// <summary>An occasion for an offer.</summary>
    const int Across = 6;

    readonly Picture _head = new Picture().Sized(924, 582);
    readonly Label _title = new("", Ink.Big, true) { Align = Place.Centre };
    readonly Note _sub = new("") { Align = Place.Centre };
    readonly Column _rewards = new(16);
    readonly Row _clerks = new(8);
    Row _ways = null!;

    protected override Element View() => new Window("战斗结果")
    {
        _head,
        _title.Centred(),
        _sub.Centred(),
        _rewards.Centred(),
        _clerks.Centred(),
        new Space(8),
        (_ways = new Row(24, equal: true) { new Button("开罐头找帮手", ToCanStore, icon: "icons/M9").Sized(0, 112), new Button("给毛球升级", ToClerkUpgrade, icon: "signs/training").Sized(0, 112) }),
        new Button("知道了", Close, Kind.Main).Sized(420, 112).Centred(),
    };

    protected override void Begin() => AudioManager.PlayCustomAudioEffect(What.Won ? "meishu/yinxiao/tanxian/ZhanDouShengLi" : "meishu/yinxiao/tanxian/ZhanDouShiBai");

    public override void Refresh()
    {
        var enemy = ConfigManager.Instance.GetCfgEnemy(What.Enemy)!;
        _head.Source = What.Won ? "explore/victory" : "explore/defeat";
        (_title.Text, _sub.Text) = What.Won ? ("打赢了", $"{enemy.Name}让开了路") : ("这次没打过", "歇一歇，下次再来");
        (_ways.Active, _clerks.Active, _rewards.Active) = (!What.Won, !What.Won, What.Found.Count > 0);
        Fill(_rewards, UIReward.Sorted(What.Found).Chunk(Across).Select(Line));
        Fill(_clerks, What.Won ? [] : What.Team.Select(id => { var clerk = new UIAgentInfo().Show(AgentType.Clerk, id); clerk.PlaySkel("zhengchang/zuo"); return (Node)clerk.Sized(180, 180); }));
    }

    static Node Line(PropData[] gifts)
    {
        var line = new Row(20);
        foreach (var gift in gifts)
        {
            var cell = new UIProp();
            cell.Show(gift);
            line.Add(cell.Sized(138, 138));
        }
        return line.Centred();
    }

    static void Fill(Element group, IEnumerable<Node> parts)
    {
        group.Refill();
        foreach (var part in parts) group.Add(part);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (What.Won) UIExploreUnlock.Tell();
        else GameManager.selfGame._switchData.OfferLater(CfgTriggerGoods.Defeat);
    }

    void ToCanStore()
    {
        Close();
        if (GameManager.selfGame.IsTutorialDone(EnumTutorial.Can)) UIStoreCan.Show();
        else UIManager.ShowHint("请先解锁罐头店");
    }

    void ToClerkUpgrade()
    {
        var first = What.Team.FirstOrDefault();
        Close();
        UIClerkDetail.Show(first);
    }
}
