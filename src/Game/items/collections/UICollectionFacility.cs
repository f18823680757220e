using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>All facilities of the house by their kinds, those first that the player has.</summary>
public sealed class UICollectionFacility : Panel<UICollectionFacility>
{
    /// <summary>Things to do something with; they have kinds of their own.</summary>
    const int Interest = 3;
    static readonly string[] interests = ["LTAG101", "LTAG102", "LTAG103", "LTAG104", "LTAG105"];

    Tabs _tabs = null!;
    Chips _subTabs = null!;
    Note _count = null!;
    GridView<CollectedCell> _scroll = null!;
    List<CfgFacilityBase> _data = [];

    protected override Element View() => new Window("设施", height: CollectedCell.High)
    {
        (_tabs = new Tabs("地面", "墙面", "摆件", "活动", "灯饰") { OnSelect = _ => Refresh() }),
        (_subTabs = new Chips("音乐", "运动", "阅读", "自然", "游戏") { OnSelect = _ => Refresh() }),
        new Row { (_count = new Note()), new Space(), new Button("成套的风格", OnStylesClick, icon: "signs/building").Sized(0, 68) },
        (_scroll = new GridView<CollectedCell>(CollectedCell.Across) { OnFill = (cell, i) => cell.Tell(_data[i].Id, Collected.HasFacility(_data[i].Id)) }),
        new Foot("handbook"),
    };

    protected override void Begin() => _tabs.Selected = _subTabs.Selected = 0;

    public override void Refresh()
    {
        _subTabs.Active = _tabs.Selected == Interest;
        _data =
        [
            .. ConfigManager.Instance._cfgFacilityBase.Where(f => f.tag == _tabs.Selected + 1 && (!_subTabs.Active || f.actTag == interests[_subTabs.Selected]))
                .OrderBy(f => !Collected.HasFacility(f.Id)),
        ];
        _count.Text = $"已有 {_data.Count(f => Collected.HasFacility(f.Id))}/{_data.Count}";
        _scroll.Reload(_data.Count);
    }

    static void OnStylesClick() => UICollectionDecorate.Show();
}
