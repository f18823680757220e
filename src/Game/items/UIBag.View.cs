using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UIBag
{
    readonly Foot _foot = new();
    Tabs _tabs = null!;
    Chips[] _kinds = null!;
    GridView<UIProp> _scroll = null!;
    Empty _empty = null!;

    protected override Element View()
    {
        var window = new Window("背包") { (_tabs = new Tabs([.. pages.Select(p => p.Name)]) { OnSelect = OnTabClick }) };
        _kinds = [.. pages.Select(p => new Chips([.. p.Kinds.Select(k => k.Name)]) { OnSelect = OnTypeTabClick })];
        foreach (var chips in _kinds) window.Add(chips);
        window.Add(_scroll = new GridView<UIProp>(5) { OnFill = Fill, OnTap = OnItemClick });
        window.Add(_empty = new Empty("这里还空着", "花园、大市场和探险都会带东西回来"));
        window.Add(_foot);
        return window;
    }
}
