using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The page of a festival, with a panel for each tab. A dot says where something waits. It closes when the festival is over.</summary>
public abstract class FestivalPage<TSelf> : Panel<TSelf> where TSelf : FestivalPage<TSelf>
{
    readonly string festival;
    readonly int calendar;

    protected readonly Chips _tabs;
    protected Element[] _panels = [];

    /// <param name="calendar">The tab with a gift for each visit.</param>
    protected FestivalPage(string festival, int calendar, params string[] tabs)
    {
        (this.festival, this.calendar) = (festival, calendar);
        _tabs = new(tabs) { OnSelect = OnTabClick };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnRedChange, ShowRed);
        this.EndsWith(festival);
    }

    protected override void Begin()
    {
        OnTabClick(_tabs.Selected);
        ShowRed();
    }

    protected virtual void ShowRed() => _tabs[calendar].Dot = GameManager.selfGame._operate.HasGift(festival);

    protected virtual void OnTabClick(int tab) { for (int i = 0; i < _panels.Length; i++) _panels[i].Active = i == tab; }
}
