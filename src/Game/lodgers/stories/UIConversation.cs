using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Plays a story that lodgers and visitors tell each other. Of one that has just happened it is told who took part.</summary>
public sealed class UIConversation : Panel<UIConversation, (string Story, List<string>? Cast)>
{
    /// <summary>The hidden gift for who hears new stories to their end.</summary>
    const string Listener = "RC000005";

    readonly TalkPage _page = new() { Names = [Pal.Honey.Base, SKColors.White, Pal.Leaf.Base] };
    List<CfgLodgerStory> _lines = [];
    List<string> _cast = [];

    static ConfigManager Tables => ConfigManager.Instance;
    static ApartmentData House => GameManager.game.Apartment;

    protected override Element View() => _page;

    protected override void OnActivated()
    {
        base.OnActivated();
        AudioManager.PlayWith(this, "Audio/BGM/Story");
    }

    protected override void Begin()
    {
        _cast = [.. What.Cast ?? House.GetStoryData(What.Story)?.ps ?? []];
        _lines = Tables.GetCfgLodgerStory(What.Story);
        _page.Title = Tables.GetLodgerStoryProperty(What.Story)?.Name ?? "";
        // What has just happened is heard to its end.
        _page.Skip = What.Cast == null ? Close : null;
        _page.Clear();
        _page.Gather(_lines.Select(SpeakerOf).OfType<Portrait>());
        // Whoever ends the game before the story does gets its card when he is back.
        if (What.Cast != null) GameManager.storage.Hear(What.Story);
        ShowLine(0);
    }

    void ShowLine(int index)
    {
        if (index < _lines.Count)
            _page.Say(SpeakerOf(_lines[index]), GameTexts.ToColoredString(GameTexts.GetPatternText(_lines[index].Context, "")),
                () => ShowLine(index + 1), index == _lines.Count - 1 ? "听完了" : null);
        else Close();
    }

    Portrait? SpeakerOf(CfgLodgerStory line) => line.agentType switch
    {
        2 => Portrait.Of(AgentType.Lodger, line.agentId),
        3 => Portrait.Of(AgentType.NPC, line.agentId),
        4 or 5 or 6 when int.TryParse(line.agentId, out int place) && place >= 0 && Cast(place) is { } who => Portrait.Of(AgentType.Lodger, who),
        // Whoever is missing is played by the cat who knows everything.
        _ => Portrait.Of(AgentType.NPC, CfgNPC.Kitten),
    };

    /// <summary>Who plays a part that the story gives to anybody.</summary>
    string? Cast(int place)
    {
        while (_cast.Count <= place && House.GetRandomLodger([.. _cast, Tables.GetCfgLodgerbyStoryId(What.Story)?.id ?? ""]) is { } next) _cast.Add(next);
        return _cast.ElementAtOrDefault(place);
    }

    public override void Close()
    {
        base.Close();
        if (What.Cast == null) return;
        GameManager.storage.RecordEasterEgg(Listener);
        UIStoryUnlock.Show(What.Story);
    }
}
