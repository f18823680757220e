using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The clerks on one page, the fluff of new ones on the other.</summary>
public abstract class ClerkPages<TSelf>(string title, string first, int opens) : Panel<TSelf> where TSelf : ClerkPages<TSelf>
{
    readonly Note _fragWords = new("攒够绒毛，就能团出一只毛球");
    readonly Label _amount = new("", Ink.Body, true) { Colour = Pal.Muted };
    readonly Empty _fragEmpty = new("还没有绒毛", "罐头里会有，营地小店也卖");
    Tabs _tabs = null!;
    ClerkList _clerkList = null!;
    Row _fragHint = null!;
    Element? _foot;
    GridView<FluffCard> _fragScroll = null!;
    List<Fluff> _fragData = [];

    protected override Element View()
    {
        var window = new Window(title) { (_tabs = new Tabs(first, "绒毛") { OnSelect = _ => Refresh(), Selected = opens }) };
        _clerkList = new ClerkList(OnClerkClick) { Chosen = c => UIClerkDetail.Shown is { } from && from.Clerk == c.gID };
        window.Add(_fragHint = new Row { _fragWords, new Space(), _amount });
        foreach (var part in _clerkList.Parts) window.Add(part);
        window.Add(_fragScroll = new GridView<FluffCard>(3) { Gap = 18, OnFill = (card, i) => card.Show(_fragData[i]) });
        window.Add(_fragEmpty);
        window.Add(new Foot("clerks"));
        if ((_foot = Foot()) != null) window.Add(_foot);
        return window;
    }

    /// <summary>What stands below both pages, and counts the clerks there.</summary>
    protected virtual Element? Foot() => null;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnClerkAdd, EnumEvent.OnClerkDel, EnumEvent.OnClerkLost, EnumEvent.OnClerkSpStatusChange, EnumEvent.OnClerkUpdate, EnumEvent.OnClerkAttributeChange, EnumEvent.OnWorkChange, EnumEvent.OnPropChange);
    }

    protected override void Begin() => _clerkList.Init();

    private protected void Leaf(int page)
    {
        _tabs.Selected = page;
        Refresh();
    }

    public override void Refresh()
    {
        bool fluff = _tabs.Selected == 1;
        _clerkList.Active = !fluff;
        _fragHint.Active = fluff || _foot == null;
        _fragWords.Active = _fragScroll.Active = fluff;
        if (fluff) _fragScroll.Reload((_fragData = Fluff.All).Count);
        else _clerkList.RefreshClerks();
        _fragEmpty.Active = fluff && _fragData.Count == 0;
        _tabs[1].Dot = Fluff.AnyReady;
        var (clerks, cap) = (GameManager.game.Apartment._clerks.Count, GameManager.game.ClerkCap);
        _amount.Text = cap == int.MaxValue ? $"毛球 {clerks} 只" : $"毛球 {clerks}/{cap} 只";
    }

    void OnClerkClick(AgentClerkData clerk)
    {
        // Whoever came from a clerk goes back to a clerk.
        bool back = UIClerkDetail.Shown != null;
        UIClerkDetail.Show(clerk.gID);
        if (back) Hide();
    }
}

/// <summary>Fluff is rolled into clerks here.</summary>
public sealed class UIClerkCompose() : ClerkPages<UIClerkCompose>("合成毛球", "毛球", opens: 1)
{
    /// <summary>Whichever page the player looked at last.</summary>
    public static void ShowFluff()
    {
        Show();
        Shown?.Leaf(1);
    }
}

/// <summary>All who work here.</summary>
public sealed class UIClerkManage() : ClerkPages<UIClerkManage>("毛球", "名单", opens: 0)
{
    const int ToExpeditions = 116;

    readonly Strong _count = new();
    readonly Note _busy = new();

    protected override Element Foot() => new Row { new Column(4) { _count, _busy }, new Space(), new Button("去营地", OnTentClick, Kind.Main, "signs/exploration").Sized(340, 112) };

    public override void Refresh()
    {
        base.Refresh();
        var clerks = GameManager.game.Apartment._clerks.Values;
        var busy = clerks.Where(c => c.BusyStr != "").GroupBy(c => c.BusyStr).Select(g => $"{g.Key} {g.Count()}").ToList();
        (_count.Text, _busy.Text) = ($"{clerks.Count} 只毛球", clerks.Count == 0 ? "" : busy.Count == 0 ? "都在家里歇着" : string.Join(" · ", busy));
    }

    static void OnTentClick() => StaticData.DoJump(ToExpeditions);
}
