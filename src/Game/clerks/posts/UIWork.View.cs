using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UIWork
{
    const int MostWords = 5, MostCosts = 3;

    readonly UIWorkItem[] _works;
    readonly UIAgentInfo _agent = new UIAgentInfo().Box(20, 24, 300, 320);
    readonly Label _title = new("", Ink.Title, true);
    readonly Tag _levelFrom = new("");
    readonly Note _worker = new();
    readonly Paragraph[] _wordsFrom = Lines(), _wordsTo = Lines();
    readonly Heading _levelTo = new("");
    readonly Price[] _requires = [.. Enumerable.Range(0, MostCosts).Select(_ => new Price { Due = true })];
    readonly Note _aptLvTxt = new();
    readonly Label _maxLv = new("已经是最高级了", Ink.Strong, true) { Colour = Pal.Good };
    Element _upLv = null!, _later = null!;
    Button _btnUp = null!, _change = null!;

    static Paragraph[] Lines() => [.. Enumerable.Range(0, MostWords).Select(_ => new Paragraph())];

    protected override Element View()
    {
        var posts = new Row(18, equal: true);
        foreach (var work in _works.Take(First)) posts.Add(work);
        var later = new Row(18, equal: true);
        foreach (var work in _works.Skip(First)) later.Add(work);
        // As wide as those above.
        later.Add(new Element());
        _later = later;
        var now = new Column(12) { new Row { _title, _levelFrom }, _worker, new Space(4) };
        foreach (var line in _wordsFrom) now.Add(line);
        var next = new Column(12);
        foreach (var line in _wordsTo) next.Add(line);
        var price = new Row(28);
        foreach (var cost in _requires) price.Add(cost);
        price.Add(_aptLvTxt);
        price.Add(new Space());
        price.Add((_btnUp = new Button("升级", OnLevelUpClick, Kind.Main) { Costs = true }).Sized(340, 112));
        _upLv = new Column(20) { _levelTo, new Card { next }, new Space(4), price };
        return new Window("岗位")
        {
            posts,
            later,
            new Podium(170, 186, 144, feet: 336) { _agent, now.Box(352, 40, 540, 0), (_change = new Button("换人", () => UIClerkWork.Show(_curWork)).Sized(0, 68)).Pin(Place.TopRight, -28, 28) }.Sized(0, 372),
            _upLv,
            _maxLv.Centred(),
        };
    }
}

/// <summary>A post: who works there, and how well it is fitted out.</summary>
public sealed class UIWorkItem : Plate
{
    readonly UIAgentInfo _agent = new UIAgentInfo().Box(34, 40, 150, 152);
    readonly Picture _tag;
    readonly Label _name = new Label("", Ink.Body, true) { Align = Place.Centre }.Box(0, 196, 218, 44), _level = new Label("", Ink.Note) { Align = Place.Centre, Colour = Pal.Muted }.Box(0, 238, 218, 40);

    public UIWorkItem(WorkType work, Action<UIWorkItem> tapped)
    {
        (Work, Body, Tapped) = (work, Body.Flat, () => tapped(this));
        Add(_agent);
        Add(_tag = new Picture($"signs/work-{work}").Box(12, 12, 52, 52));
        Add(_name);
        Add(_level);
    }

    public WorkType Work { get; }
    public override string Says => _name.Text;
    protected override System.Numerics.Vector2 Natural => new(0, 292);

    public void Show(bool select)
    {
        int level = GameManager.game._work.GetWorkLevel(Work);
        _agent.Show(AgentType.Clerk, UIWork.WorkerOf(Work));
        (_agent.Alpha, _tag.Grey, Selected) = (level > 0 ? 1 : 0.35f, level == 0, select);
        (_name.Text, Tone) = (StaticData.GetWorkNameStr(Work), level > 0 ? Pal.Cream : Pal.Sand);
        int needs = ConfigManager.Instance.GetCfgWork(Work, 1)!.aptLevel;
        _level.Text = level > 0 ? $"{level}级" : GameManager.game.AptLv >= needs ? "现在可解锁" : $"公寓<color=red>{needs}</color>级可解锁";
    }
}
