using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The page of a festival, with a panel for each tab. It closes when the festival is over.</summary>
public abstract class FestivalPage<TSelf> : Panel<TSelf> where TSelf : FestivalPage<TSelf>
{
    readonly string festival;

    protected readonly Chips _tabs;
    protected Element[] _panels = [];

    protected FestivalPage(string festival, params string[] tabs)
    {
        this.festival = festival;
        _tabs = new(tabs) { OnSelect = OnTabClick };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.EndsWith(festival);
    }

    protected override void Begin() => OnTabClick(_tabs.Selected);

    protected virtual void OnTabClick(int tab) { for (int i = 0; i < _panels.Length; i++) _panels[i].Active = i == tab; }
}
