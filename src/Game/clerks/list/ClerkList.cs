using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>
/// Clerks as cards, to be narrowed by their roles and put in order. Its parts are added to a window below each other:
/// <code>foreach (var part in _clerkList.Parts) window.Add(part);</code>
/// </summary>
public sealed class ClerkList
{
    static readonly (string Name, Func<AgentClerkData, int> Key)[] orders =
    [
        ("按战斗力", c => c.Power), ("按等级", c => c._level), ("按星级", c => c.ClerkConfig!.rareLv * 10 + c._starLv), ("按体力", c => c._sp),
    ];

    readonly Chips roles;
    readonly Dropdown order;
    readonly GridView<ClerkCard> scroll;
    readonly Empty empty = new("");
    readonly Row filters;

    /// <param name="tapped">The player has chosen somebody.</param>
    public ClerkList(Action<AgentClerkData> tapped)
    {
        roles = new Chips(true, ClerkKinds.Roles) { OnSelect = _ => RefreshClerks() };
        order = new Dropdown([.. orders.Select(o => o.Name)]) { OnSelect = _ => RefreshClerks() };
        filters = new Row { roles, new Space(), order.Sized(220, 68) };
        scroll = new GridView<ClerkCard>(3)
        {
            Gap = 18,
            OnFill = (card, i) =>
            {
                card.Show(Clerks[i], WordOf(Clerks[i]));
                card.Chosen = Chosen(Clerks[i]);
                card.Why = WhyNot(Clerks[i]);
                card.Alpha = card.Usable ? 1 : 0.75f;
                card.Held = () => UIClerkDetail.Show(card.Clerk!.gID);
            },
            OnTap = card => tapped(card.Clerk!),
        };
    }

    /// <summary>Who is offered at all, and who carries the ring of the chosen ones.</summary>
    public Func<AgentClerkData, bool> Offers { get; init; } = _ => true;
    public Func<AgentClerkData, bool> Chosen { get; init; } = _ => false;

    /// <summary>Why somebody can't be chosen now; he stands behind all who can.</summary>
    public Func<AgentClerkData, string?> WhyNot { get; init; } = _ => null;

    /// <summary>What counts here of somebody, in place of his power.</summary>
    public Func<AgentClerkData, string> WordOf { get; init; } = _ => "";

    public Element[] Parts => [filters, scroll, empty];
    /// <summary>Those to be seen, in their order.</summary>
    public List<AgentClerkData> Clerks { get; private set; } = [];

    /// <summary>All are to be seen again.</summary>
    public void Init() { for (int i = 0; i < ClerkKinds.Roles.Length; i++) roles[i].On = false; }

    public void RefreshClerks()
    {
        var key = orders[order.Selected].Key;
        Clerks = [.. GameManager.game.Apartment._clerks.Values.Where(c => c.ClerkConfig is { } row && roles.Shows(row.tag - 1) && Offers(c))
            .OrderBy(c => WhyNot(c) != null).ThenByDescending(key).ThenByDescending(c => c.ClerkConfig!.rareLv).ThenByDescending(c => c.gID, StringComparer.Ordinal)];
        scroll.Reload(Clerks.Count);
        empty.Active = scroll.Active && Clerks.Count == 0;
        var all = GameManager.game.Apartment._clerks.Values;
        (empty.Text, empty.Hint) = all.Count == 0 ? ("暂无毛球", "攒够绒毛就能团一只") : all.Any(Offers) ? ("没有这样的毛球", "换一类看看") : ("当前所有毛球都在忙碌中", all.Any(c => c.HasPost) ? "在岗的去「岗位」里换下来，就有空了" : "暂无可派遣毛球");
    }

    public bool Active
    {
        set
        {
            filters.Active = scroll.Active = value;
            empty.Active = value && Clerks.Count == 0;
        }
    }
}
