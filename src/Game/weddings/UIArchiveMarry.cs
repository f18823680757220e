using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The certificates of all who have married here, a page each. It opens at the one who is named.</summary>
public sealed class UIArchiveMarry : Panel<UIArchiveMarry, string?>
{
    readonly UIAgentInfo _agent1 = new UIAgentInfo().Box(70, 120, 190, 300), _agent2 = new UIAgentInfo().Box(198, 120, 190, 300);
    readonly Label[] _content = [.. Enumerable.Range(0, 3).Select(line => new Label("", Ink.Body, true) { Align = Place.Centre, Least = 24 }.Box(466, 130 + line * 61, 276, 44))];
    Button _btnLeft = null!, _btnRight = null!;
    int _index;

    static List<WED_COUPLE_Data> Couples => GameManager.game._weddings;

    protected override Element View()
    {
        var page = new Element { new Picture("pictures/marry-page").Fill(), _agent1, _agent2 };
        foreach (var line in _content) page.Add(line);
        return new Dialog("结婚证", _btnLeft = new Button("上一张", () => Leaf(-1)) { Hasty = true }, _btnRight = new Button("下一张", () => Leaf(1)) { Hasty = true }, new Button("合上", Close, Kind.Main)) { page.Sized(828, 560).Centred() };
    }

    protected override void Begin() => _index = Math.Max(0, Couples.FindLastIndex(c => What is { } lodger && (c.lid1 == lodger || c.lid2 == lodger)));

    public override void Refresh()
    {
        if (Couples.Count == 0)
        {
            Gone();
            MessageBox.Tell("", "一张结婚证都没有呢，\n赶快去帮住客大人们培养感情吧！");
            return;
        }
        var couple = Couples[_index = Math.Min(_index, Couples.Count - 1)];
        var theme = ConfigManager.Instance.GetCfgWedding(couple.item.GetValueOrDefault(CfgWedding.Stage) ?? "");
        Show(_agent1, couple.lid1, theme);
        Show(_agent2, couple.lid2, theme);
        _content[0].Text = $"{WeddingTalks.NameOf(couple.lid1)} ♥ {WeddingTalks.NameOf(couple.lid2)}";
        _content[1].Text = StaticData.GetGameTimeStr(TimeData.FromMs(couple.gms));
        _content[2].Text = theme?.name ?? "";
        _btnLeft.Active = _btnRight.Active = Couples.Count > 1;
        (_btnLeft.Why, _btnRight.Why) = (_index > 0 ? null : "这是第一张", _index + 1 < Couples.Count ? null : "这是最后一张");
    }

    static void Show(UIAgentInfo agent, string lodger, CfgWedding? theme) =>
        agent.ShowLodgerWithCloth(lodger, theme?.DressOf(ConfigManager.Instance.GetCfgLodger(lodger)!) ?? []);

    void Leaf(int by)
    {
        _index += by;
        Refresh();
    }
}
