using Lamplight.Rules;

namespace Lamplight.Game;

// The story that a lodger is in, and letters that lie at his door.
partial class AgentLodgerData
{
    /// <summary>The story that happens with him, "" for none.</summary>
    public string _lodgerStory { get; private set; } = "";
    public readonly List<string> _storyLetters = [];
    public bool NewLetter => _storyLetters.Count > 0;

    /// <summary>He can tell the player of it.</summary>
    bool HasStory => _lodgerStory != "" && House.IsStoryOccured(_lodgerStory) && game.IsTutorialDone(EnumTutorial.Rest);

    /// <summary>He stands somewhere and waits to be asked. Who has found something holds it out on his way, too.</summary>
    public bool TellsStory => state == State.Normal && HasStory && (Arriving || ConfigManager.Instance.GetLodgerStoryProperty(_lodgerStory)?.IsCollection == true);

    public void AddLetterStory(string story) { if (!_storyLetters.Contains(story)) _storyLetters.Add(story); }
    public void RemoveLetterStory(string story) => _storyLetters.Remove(story);

    /// <param name="proceed">At once, and not only after what he does now.</param>
    public void TakeStory(string story, bool proceed)
    {
        _lodgerStory = story;
        if (!proceed || state != State.Normal) return;
        lodgerAction = null;
        SetState(State.Normal);
    }

    public void EndStory()
    {
        _lodgerStory = "";
        if (state == State.Normal && lodgerAction == null) House.RandLodgerAct(this);
    }
}

partial class StateLodgerAction
{
    const string Talks = "jichu/liaotian", Gives = "ronghe/songliwu";
    const int Apart = 3, Patience = 60;

    /// <summary>Who has something to tell or to give waits before the front desk, where the player comes by.</summary>
    void WaitWithStory()
    {
        Enter(EnumArea.Hall);
        var first = House._lodgers.Values.FirstOrDefault(l => l != lodger && l._lodgerStory == lodger._lodgerStory
            && l is { state: AgentData.State.Normal, lodgerAction: null, lodgerActionAnim: Talks });
        if (first != null)
        {
            GoNear(EnumArea.Hall, (first._positionTo.Row, first._positionTo.Column + Apart));
            lodger._flip = 1;
        }
        else
        {
            GoNear(EnumArea.Hall, lodger.Front());
            KeepApart();
            lodger._flip = -1;
        }
        lodger.lodgerActionAnim = ConfigManager.Instance.GetCfgLodgerStoryDetail(lodger._lodgerStory)?.type == CfgLodgerStory.Found ? Gives : Talks;
        Duration = Patience;
    }
}
