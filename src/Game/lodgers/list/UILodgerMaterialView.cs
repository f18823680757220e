using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>How content the lodgers are and where to find them, for who stands at a workbench. With a material: those who serve as it, so far nobody.</summary>
public sealed class UILodgerMaterialView : Panel<UILodgerMaterialView, string?>
{
    readonly UIProp _target = new UIProp().Sized(160, 160).Centred();
    GridView<UILodgerMatViewItem> _scroll = null!;
    Empty _empty = null!;
    List<AgentLodgerData> _lodgers = [];

    protected override Element View() => new Window("住客")
    {
        _target,
        (_scroll = new GridView<UILodgerMatViewItem>(3, () => new(OnLocateClick)) { OnFill = (item, i) => item.Show(_lodgers[i]), OnTap = OnLodgerClick }),
        (_empty = new Empty("没有合适的住客", "换一种材料看看吧")),
        new Foot("lodgers"),
    };

    public override void Refresh()
    {
        _target.Active = What != null;
        if (What != null) _target.Show(What);
        _lodgers = What == null ? [.. GameManager.game.Apartment._lodgers.Values] : [];
        _scroll.Reload(_lodgers.Count);
        _empty.Active = _lodgers.Count == 0;
    }

    /// <summary>Who still waits for his key has no file.</summary>
    void OnLodgerClick(UILodgerMatViewItem item)
    {
        if (item.Lodger!._checked) UILodgerDetail.Show(item.Lodger.template);
        else OnLocateClick(item.Lodger);
    }

    void OnLocateClick(AgentLodgerData lodger)
    {
        if (!UIManager.Leave(lodger.Locate)) UIManager.ShowHint("住客现在不在公寓里", 3);
    }
}

/// <summary>A lodger, with a heart for each step of how content he is.</summary>
public sealed class UILodgerMatViewItem : Plate
{
    readonly LodgerPicture _agent = new LodgerPicture().Pin(Place.Top, 0, 20).Sized(168, 180);
    readonly Label _name = new Label("", Ink.Body, true) { Align = Place.Centre, Cuts = true }.Box(16, 206, 260, 42);
    readonly Rating _props = new Rating(all: 3, sign: "heart").Pin(Place.Top, 0, 256);

    public AgentLodgerData? Lodger { get; private set; }

    public UILodgerMatViewItem(Action<AgentLodgerData> located)
    {
        Add(_agent);
        Add(_name);
        Add(_props);
        Add(new Round("signs/map", () => located(Lodger!)) { Name = "locate" }.Sized(64, 64).Pin(Place.BottomRight, -10, -10));
    }

    public override string Says => Lodger?.Name ?? "";
    protected override Vector2 Natural => new(0, 316);

    public void Show(AgentLodgerData lodger)
    {
        _agent.Follow(lodger);
        Lodger = lodger;
        _name.Text = lodger.Name;
        _props.Value = lodger.SatisfactionStatus;
    }
}
