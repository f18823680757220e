using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>As whom the player goes to see others.</summary>
public sealed class UIStoreVisitSkin : UIBaseFullRect
{
    const int Columns = 3;

    readonly UIAgentInfo _skel = new UIAgentInfo().Sized(330, 420);
    readonly Label _name = new("", Ink.Title, true);
    readonly Paragraph _useDesc = new(), _superDesc = new() { Colour = Pal.Muted };
    readonly LookCell[] _cells = [.. Looks.Select(l => new LookCell(AgentType.Character, l.id))];
    Button _btnWear = null!;
    int _select;

    static List<CfgVisitHost> Looks => ConfigManager.Instance._cfgVisitHost;
    static GameData Own => GameManager.selfGame;
    static bool IsOpen(CfgVisitHost look) => Own._switchData.IsTargetSwitchUnlocked(look.id);

    protected override Element View()
    {
        var window = new Window("旅人衣帽间", 940)
        {
            new Row(32) { _skel, new Column(20) { _name, _useDesc.Sized(440, 0), _superDesc.Sized(440, 0) } },
        };
        for (int i = 0; i < _cells.Length; i++)
        {
            int index = i;
            _cells[i].Tapped = () => OnItemClick(index);
        }
        foreach (var some in _cells.Chunk(Columns))
        {
            var row = new Row(16).Centred();
            foreach (var cell in some) row.Add(cell);
            window.Add(row);
        }
        window.Add((_btnWear = new Button("就穿这身", OnWearClick, Kind.Main).Sized(420, 112)).Centred());
        return window;
    }

    public override void Open(params object[] args)
    {
        base.Open(args);
        _select = Math.Max(0, Looks.FindIndex(l => l.id == Own._visitAgent));
        Refresh();
    }

    public override void Refresh()
    {
        var look = Looks[_select];
        _skel.Show(AgentType.Character, look.id);
        (_name.Text, _useDesc.Text, _superDesc.Text) = (look.Name, look.UseDesc, look.SuperDesc);
        for (int i = 0; i < _cells.Length; i++) _cells[i].Show(i == _select, Looks[i].id == Own._visitAgent, IsOpen(Looks[i]));
        _btnWear.Why = !IsOpen(look) ? LookCell.Missing : look.id == Own._visitAgent ? "已经穿在身上了" : null;
    }

    void OnItemClick(int index)
    {
        if (index == _select) return;
        _select = index;
        Refresh();
    }

    void OnWearClick() => GameManager.network.InfoSetVisitType(Looks[_select].id, Refresh);
}
