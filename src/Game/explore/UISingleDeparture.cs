using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>One clerk drifts away on a raft, to wherever the water takes him. It costs nothing and needs no car.</summary>
public sealed class UISingleDeparture : Panel<UISingleDeparture>
{
    const float Paper = 820, Foot = 1728;

    readonly RaftStage _sea = new RaftStage().Fill();
    readonly Cover _cover = new();
    readonly Empty _none = new("没有空闲的毛球", "歇一会儿，或者叫谁先放下手里的活");
    GridView<ClerkCard> _clerkItems = null!;
    Chips _toggleGroup = null!;
    Button _btnStart = null!;
    List<AgentClerkData> _clerkData = [];
    string _id = "";

    protected override Element View()
    {
        var page = new Page("");
        page.Add(_sea);
        _sea.ToBack();
        page.Add(new Plaque("木筏").Pin(Place.Top, 0, 34));
        var sheet = new Sheet(Paper)
        {
            new Paragraph("漂到哪儿算哪儿，漂多久也由水说了算。会带一点东西回来，只坐得下一只。"),
            (_toggleGroup = new Chips(["全部", .. Enum.GetNames<Quality>()]) { OnSelect = _ => Refresh() }),
            (_clerkItems = new GridView<ClerkCard>(3) { Gap = 18, OnFill = (card, i) => { card.Show(_clerkData[i]); card.Chosen = _clerkData[i].gID == _id; }, OnTap = OnClerkClick }),
            _none,
            new Space().Sized(0, Engine.View.Height - Foot),
        };
        page.Add(sheet);
        page.Add((_btnStart = new Button("出发", OnStartClick, Kind.Main, "signs/map")).Sized(460, 112).Pin(Place.Bottom, 0, -40));
        page.Add(_cover);
        return page;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnClerkSpStatusChange, EnumEvent.OnClerkAttributeChange, EnumEvent.OnClerkStatusChange, EnumEvent.OnClerkDel, EnumEvent.OnClerkLost, EnumEvent.OnWorkChange);
    }

    protected override void Begin() => _id = "";

    public override void Refresh()
    {
        if (_cover.Active) return;
        _clerkData = [.. GameManager.selfGame.Apartment._clerks.Values.Where(c => c.IsFree && c._sp > 0 && c.ClerkConfig is { } row
            && (_toggleGroup.Selected == 0 || row.rareLv == _toggleGroup.Selected)).OrderBy(c => c.gID, StringComparer.Ordinal)];
        _clerkItems.Reload(_clerkData.Count);
        _none.Active = _clerkData.Count == 0;
        _sea.Show(_id);
        _btnStart.Why = _id == "" ? "先挑一只毛球" : null;
    }

    void OnClerkClick(ClerkCard card)
    {
        _id = card.Clerk!.gID == _id ? "" : card.Clerk.gID;
        AudioManager.PlayCustomAudioEffect(_id == "" ? "meishu/yinxiao/tongyong/XieXia" : "meishu/yinxiao/tongyong/ZhuangBei");
        Refresh();
    }

    void OnStartClick() => GameManager.network.RaftStart(_id, () =>
    {
        _cover.Active = true;
        _sea.Leave(() =>
        {
            Hide();
            UIExploreReport.Show(ADV_OUT_Data.Raft);
        });
    });
}
