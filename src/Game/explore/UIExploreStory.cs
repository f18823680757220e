using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Plays the story of a place: its picture, line by line what is told of it, and then those who were there speak.</summary>
public sealed class UIExploreStory : Panel<UIExploreStory, string>
{
    const float Wide = 828, Letters = 34;

    readonly Print _card = new Print().Sized(Wide, 552);
    readonly Written _aside = new(size: Letters) { Align = Place.TopLeft };
    Window _window = null!;
    Button _next = null!;
    List<string> _asideData = [];
    int _asideIndex;

    CfgCollection Story => ConfigManager.Instance.GetCfgCollection(What)!;

    protected override Element View()
    {
        _window = new Window("", 940) { _card.Centred(), _aside, (_next = new Button("", ProceedAside, Kind.Main) { Hasty = true }).Sized(420, 112).Centred() };
        var paper = new Paper(ProceedAside).Fill();
        _window.Add(paper);
        paper.ToBack();
        return _window;
    }

    protected override void Begin()
    {
        var tables = ConfigManager.Instance;
        (_window.Title, _card.Source) = (Story.Name, Story.res);
        _asideData = [.. tables.GetCfgCollectionTxt(Story.text).Select(page => page.Text("content")),
            .. tables.GetCfgExploreDialogs(Story.pb).OrderBy(line => line.index).Select(line => line.Text("text"))];
        // The button stays where it is while the player reads on.
        _aside.Sized(0, _asideData.Max(HeightOf));
        _asideIndex = 0;
        _aside.Write("");
        ProceedAside();
        GameManager.storage.SetExploreStoryRead(What);
        GameManager.storage.ClearExploreStory(What);
    }

    public override void Refresh() { }

    static float HeightOf(string words) => new Paragraph(GameTexts.ToColoredString(words), Letters).HeightFor(Wide);

    void ProceedAside()
    {
        if (!_aside.Done) { _aside.Complete(); return; }
        if (_asideIndex >= _asideData.Count) { PlayStoryDialog(); return; }
        _aside.Write(GameTexts.ToColoredString(_asideData[_asideIndex++]));
        _next.Text = _asideIndex < _asideData.Count ? "往下看" : "听他们说";
        Motion.FadeIn(_aside, 0.3f);
    }

    /// <summary>A touch anywhere on it goes on, too.</summary>
    sealed class Paper(Action goes) : Element { protected override void OnTouchClick(Touch touch) => goes(); }

    void PlayStoryDialog()
    {
        var land = ConfigManager.Instance._cfgExploreAreas.Find(a => a.story.Contains(What))?.Land ?? "";
        Hide();
        Play(Story.dialog, "", () => { }, land);
    }

    /// <summary>A dialogue of a journey.</summary>
    /// <param name="clerk">Speaks for the player's side; otherwise the chief of the clerks does.</param>
    public static void Play(string dialog, string clerk, Action then, string land)
    {
        var rows = ConfigManager.Instance.GetCfgExploreDialogs(dialog).OrderBy(line => line.index).ToList();
        if (rows.Count == 0) then();
        else UIDialog.Show(rows.Select(Line), _ => then(), land: land, cast: rows.OrderBy(row => row.IsRight).Select(Line));

        UIDialog.DialogData Line(CfgExploreDialog row) => new(
            row.roleType switch { 2 => AgentType.NPC, 3 => AgentType.Enemy, 4 => AgentType.Lodger, _ => clerk == "" ? AgentType.Zuzhang : AgentType.Clerk },
            row.roleType == 1 ? clerk : row.role, row.Text("text"));
    }
}
