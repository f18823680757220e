using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Who greets guests at the door, and flies along on visits.</summary>
public sealed class UIVisitSkin : UIBaseFullRect
{
    readonly UIAgentInfo _current = new UIAgentInfo().Sized(360, 340);
    readonly Strong _name = new("");
    readonly LookCell[] _cells = [.. Fairies.Select(f => new LookCell(AgentType.Fairy, f.id, "visit/perch"))];
    Button _btnConfirm = null!;
    int _selectIndex;

    static List<CfgVisitFairy> Fairies => ConfigManager.Instance._cfgVisitFairy;
    static GameData Own => GameManager.selfGame;

    protected override Element View()
    {
        var window = new Window("换小精灵", 940) { _current.Centred(), _name.Centred() };
        foreach (var three in _cells.Chunk(3))
        {
            var row = new Row(16).Centred();
            foreach (var cell in three) row.Add(cell);
            window.Add(row);
        }
        for (int i = 0; i < _cells.Length; i++)
        {
            int index = i;
            _cells[i].Tapped = () => Click(index);
        }
        window.Add((_btnConfirm = new Button("就请它", OnConfirmClick, Kind.Main).Sized(420, 112)).Centred());
        return window;
    }

    public override void Open(params object[] args)
    {
        base.Open(args);
        _selectIndex = Math.Max(0, Fairies.FindIndex(f => f.id == Own._visitFairy));
        Refresh();
    }

    public override void Refresh()
    {
        var chosen = Fairies[_selectIndex];
        _current.Show(AgentType.Fairy, chosen.id);
        _name.Text = chosen.Name;
        for (int i = 0; i < _cells.Length; i++) _cells[i].Show(i == _selectIndex, Fairies[i].id == Own._visitFairy, Own._switchData.IsTargetSwitchUnlocked(Fairies[i].id));
        _btnConfirm.Why = !Own._switchData.IsTargetSwitchUnlocked(chosen.id) ? LookCell.Missing : chosen.id == Own._visitFairy ? "它已经在门口了" : null;
    }

    void Click(int index)
    {
        _selectIndex = index;
        Refresh();
    }

    void OnConfirmClick()
    {
        var fairy = Fairies[_selectIndex].id;
        if (fairy != Own._visitFairy) GameManager.network.InfoSetElf(fairy, Refresh);
    }
}

/// <summary>A look to choose: worn, owned, or still in a shop.</summary>
sealed class LookCell : Control
{
    public const string Missing = "还没有得到，去神灯宝藏的灯铺看看吧";

    readonly UIAgentInfo who;
    readonly Picture perch;
    bool selected, used, open = true;

    public LookCell(AgentType type, string id, string perch = "") : base(shrinks: true)
    {
        Name = id;
        Stage.Add(this.perch = new Picture(perch).Pin(Place.Bottom, 0, -14).Sized(200, 84));
        Stage.Add(who = new UIAgentInfo().Show(type, id).Pin(Place.Top, 0, 20).Sized(220, perch == "" ? 214 : 170));
    }

    protected override Vector2 Natural => new(264, 252);

    public void Show(bool selected, bool used, bool open)
    {
        (this.selected, this.used, this.open) = (selected, used, open);
        who.View.Colour = open ? SKColors.White : new SKColor(150, 150, 165, 170);
        Changed();
    }

    protected override void Paint(SKCanvas c)
    {
        var r = Lift(c, 30);
        Ink.Fill(c, r, 30, Pal.Mix(selected ? Pal.Honey.Light : Pal.Cream.Light, Pal.Sand.Light, Sunk));
        Ink.Rim(c, r, 30, Pal.Ink);
        if (used) Ink.Tick(c, r.Right - 34, 36);
        if (!open) Ink.Padlock(c, r.Right - 36, 36, Pal.Ink);
    }
}
