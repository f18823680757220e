using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A rare clerk from near: what he can become, and what he can do. One leafs on to his neighbours.</summary>
public sealed class UICollectionClerkDetail : Panel<UICollectionClerkDetail, string>
{
    readonly UIAgentInfo _clerk = new UIAgentInfo().Sized(360, 400);
    readonly Note _desc = new();
    readonly Label[] _abilities = [.. CfgFighter.Abilities.Select(_ => new Label("", Ink.Body, true))];
    readonly Row _skills = new(16, wrap: true);
    Window _window = null!;
    Round _left = null!, _right = null!;

    static ConfigManager Tables => ConfigManager.Instance;
    static List<CfgClerk> Listed => UICollectionClerk.Listed;

    protected override Element View()
    {
        var abilities = new Column(6);
        for (int i = 0; i < _abilities.Length; i++) abilities.Add(new Row { new Note(ClerkAbility.NameOf(CfgFighter.Abilities[i])), new Space(), _abilities[i] });
        return _window = new Window("")
        {
            new Row(24)
            {
                (_left = new Round(Sign.Back, () => Leaf(-1)) { Name = "previous", Sound = "page" }), _clerk, new Card(padding: 24) { abilities },
                (_right = new Round(Sign.Next, () => Leaf(1)) { Name = "next", Sound = "page" }),
            },
            _desc.Centred(),
            new Heading("技能"),
            _skills,
        };
    }

    public override void Refresh()
    {
        if (Tables.GetCfgClerk(What) is not { } clerk) { Gone(); return; }
        _window.Title = clerk.Name;
        _clerk.Show(AgentType.Clerk, clerk.id);
        var star = Tables.GetCfgClerkStar(clerk.rareLv);
        _desc.Text = $"{(Quality)Math.Clamp(clerk.rareLv - 1, 0, 4)} · {(clerk.sex == 2 ? "女" : "男")} · 练到{star?.starLv}星{star?.maxLv}级时的本领";
        if (star != null)
            for (int i = 0; i < _abilities.Length; i++) _abilities[i].Text = Numbers.Of(clerk.GetLevelAbility(CfgFighter.Abilities[i], star.maxLv, star.rateAdd + 100));
        _skills.Refill();
        foreach (var (skill, at) in clerk.skills)
        {
            var cell = new ClerkSkill();
            cell.Show(skill, 0, at);
            cell.Tip = (cell.Says, at > 0 ? $"{at}星学会" : "来的时候就会");
            _skills.Add(cell);
        }
        int place = Listed.IndexOf(clerk);
        (_left.Enabled, _right.Enabled) = (place > 0, place >= 0 && place < Listed.Count - 1);
    }

    void Leaf(int by)
    {
        What = Listed[Listed.FindIndex(c => c.id == What) + by].id;
        Refresh();
    }
}
