using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Plays a story that lodgers and visitors tell each other.</summary>
public sealed class UIConversation : UIBaseFullRect
{
    /// <summary>The hidden gift for who hears new stories to their end.</summary>
    const string Listener = "RC000005";
    /// <summary>Whoever is missing in a story is played by the cat who knows everything.</summary>
    const string StandIn = "NPC0149";

    readonly TalkPage _page = new();
    string _story = "";
    List<CfgLodgerStory> _lines = [];
    List<string> _cast = [];
    bool _newStory;

    static ConfigManager Tables => ConfigManager.Instance;
    static ApartmentData House => GameManager.game.Apartment;

    protected override Element View() => _page;

    /// <param name="args">The id of the story, and who takes part when it has just happened.</param>
    public override void Open(params object[] args)
    {
        _story = $"{args[0]}";
        _newStory = args.Length > 1;
        _cast = [.. args.ElementAtOrDefault(1) as List<string> ?? House.GetStoryData(_story)?.ps ?? []];
        _lines = Tables.GetCfgLodgerStory(_story);
        _page.Title = Tables.GetLodgerStoryProperty(_story)?.Name ?? "";
        _page.Skip = Close;
        _page.Clear();
        base.Open(args);
        AudioManager.PlayCustomBGM("Audio/BGM/Story");
        ShowLine(0);
    }

    void ShowLine(int index)
    {
        if (index < _lines.Count) _page.Say(SpeakerOf(_lines[index]), GameTexts.ToColoredString(GameTexts.GetPatternText(_lines[index].Context, "")), () => ShowLine(index + 1));
        else Close();
    }

    Portrait? SpeakerOf(CfgLodgerStory line) => line.agentType switch
    {
        2 => Portrait.Of(AgentType.Lodger, line.agentId),
        3 => Portrait.Of(AgentType.NPC, line.agentId),
        4 or 5 or 6 when int.TryParse(line.agentId, out int place) && place >= 0 && Cast(place) is { } who => Portrait.Of(AgentType.Lodger, who),
        _ => Portrait.Of(AgentType.NPC, StandIn),
    };

    /// <summary>Who plays a part that the story gives to anybody.</summary>
    string? Cast(int place)
    {
        while (_cast.Count <= place && House.GetRandomLodger([.. _cast, Tables.GetCfgLodgerbyStoryId(_story)?.id ?? ""]) is { } next) _cast.Add(next);
        return _cast.ElementAtOrDefault(place);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        AudioManager.ResetBGM();
    }

    public override void Close()
    {
        base.Close();
        if (!_newStory) return;
        GameManager.storage.RecordEasterEgg(Listener);
        UIStoryUnlock.Show(_story);
    }
}
