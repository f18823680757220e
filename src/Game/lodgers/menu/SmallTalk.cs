using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// The player would like to talk with somebody.
partial class AgentLodgerData
{
    /// <summary>The player has talked with him lately: somebody else's turn.</summary>
    public bool HasTalked => talked == game._time.TotalDays;
    int talked = -1;

    /// <summary>Touched, he offers a talk.</summary>
    public bool HasTime => state is not (State.WeddingMain or State.WeddingJoin or State.Multi or State.Travel) && IsFreeHint && IsOwn && _checked && !IsSick && !IsSleep
        && this is not { state: State.Normal, Arriving: true, lodgerAction.lockGift: 1 } && !IsAlone;
    bool IsAlone => _stateMachine.Current is StateLodgerSleep { IsAlone: true };

    public void Talk()
    {
        if (IsSick) { Refuse(HasCure ? "我现在不太舒服，不太想聊天。" : "我饿得没力气聊天……去厨房放满全楼冰箱，好不好？"); return; }
        if (IsAlone) { Refuse("这时候聊天是不是不太合适呀。"); return; }
        if (purposeData != null) { ProceedPurpose(); return; }
        if (GameManager.network._failed) return;
        GameManager.network.MissionGetOptions(template, ended: () => ((AgentLodgerData)Present).Begin());
    }

    void Begin()
    {
        talked = game._time.TotalDays;
        if (game._lodgerMissionOption is { opts.Count: > 0 } offer && offer.lodgerId == template) UIMissionOption.Show(template);
        else Chat();
    }

    /// <summary>As a talk it waits for the player, and nobody is pointed at any longer.</summary>
    internal void Refuse(string words) => UIDialog.Show([new(AgentType.Lodger, template, words)], lodger: template);

    CfgChat? FindChat(OrderedDictionary<string, int> groups) =>
        ConfigManager.Instance.GetLodgerChat(LodgerConfig, groups, CountRelated, story => House.GetStoryData(story) != null, game.IsTutorialDone, GameManager.random, House.IsNews, House.Knows);

    /// <summary>Somebody from another house wants to know how one lives here.</summary>
    void TalkToGuest()
    {
        if (FindChat(LodgerConfig.vchat) is not { } chat) return;
        House.Note(chat);
        UIDialog.Tell(chat.id, template);
    }

    void Chat()
    {
        if (FindChat(LodgerConfig.chat) is not { } chat)
        {
            Log.Error("missing chat");
            return;
        }
        House.Note(chat);
        GameManager.network.ClientStatEvent("CLIENT_LODGER_TALK");
        if (chat.recipe != "") GameManager.storage.RecordChatRecipe(templateID, chat.id);
        GameManager.storage.RecordEasterEgg("RC000004");
        UIDialog.Tell(chat.id, template);
    }

    int CountRelated(string relation) => _relation.Count(r => ConfigManager.Instance.GetLodgerRelation(template, r.Key, r.Value)?.Id == relation);
}
