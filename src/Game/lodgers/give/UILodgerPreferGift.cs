using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Which gifts every lodger likes.</summary>
public sealed class UILodgerPreferGift : Panel<UILodgerPreferGift>
{
    ListView<UIAgentPreferGift> _scrollLodger = null!;
    Empty _empty = null!;
    List<AgentLodgerData> _lodgers = [];

    protected override Element View() => new Window("大家的喜好", 940)
    {
        (_scrollLodger = new ListView<UIAgentPreferGift> { OnFill = (row, i) => row.Init(_lodgers[i]) }),
        (_empty = new Empty("还没有人住进来", "去前台看看吧")),
        new Foot("gifts"),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnLodgerAdd, Refresh);
    }

    public override void Refresh()
    {
        _lodgers = [.. GameManager.game.Apartment.GetAllLiveInLodgers().OrderBy(l => l.templateID)];
        // In a lesson the player knows one of them already.
        if (UIManager.InTutorial && _lodgers.Count > 1 && _lodgers.Find(l => l.template == UILodgerManage.Guide) is { } guide)
        {
            _lodgers.Remove(guide);
            _lodgers.Insert(1, guide);
        }
        _scrollLodger.Reload(_lodgers.Count);
        _empty.Active = _lodgers.Count == 0;
    }
}

/// <summary>A lodger with the first of the gifts that he likes; what he is looking for stands in his file.</summary>
public sealed class UIAgentPreferGift : Element
{
    const int Most = 3;

    readonly LodgerPicture _agent = new LodgerPicture().Sized(160, 160);
    readonly Strong _name = new();
    readonly UIProp[] _gifts = [.. Enumerable.Range(0, Most).Select(_ => new UIProp().Sized(116, 116))];

    public UIAgentPreferGift()
    {
        SizeDelta = new(0, 208);
        var card = new Card(gap: 16) { _agent, _name, new Space() }.Fill();
        foreach (var gift in _gifts) card.Add(gift);
        Add(card);
    }

    public void Init(AgentLodgerData lodger)
    {
        _agent.Show(lodger.LodgerConfig);
        _name.Text = $"{lodger.Name}的偏好";
        var liked = lodger.LodgerConfig.exNormalItems;
        for (int i = 0; i < Most; i++)
        {
            _gifts[i].Active = i < liked.Count;
            if (i < liked.Count) _gifts[i].Show(liked[i]);
        }
    }
}
