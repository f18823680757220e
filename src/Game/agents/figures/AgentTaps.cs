using Lamplight.Engine;
using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>The player touches somebody.</summary>
static class AgentTaps
{
    /// <summary>How long words are to be read, and how long after the touch a voice is heard.</summary>
    const float WordsStay = 2, Answers = 0.3f;

    /// <summary>What guests of a wedding think.</summary>
    static readonly string[] guests = ["BB0885", "BB0886", "BB0887", "BB0888"];

    public static void Tap(AgentRender figure)
    {
        switch (figure._data)
        {
            case AgentLodgerData lodger: Tap(figure, lodger); break;
            case AgentClerkData clerk: Tap(clerk); break;
            case AgentMischiefData intruder:
                if (!intruder.BeTouched()) break;
                AudioManager.PlayAudioEffect(AudioNameEnum.Voice_Soul);
                figure.Flinch();
                figure.HideSelect();
                break;
            case AgentGuestData guest: UIUserInfo.Show(guest.template); break;
            default: Answer(figure._data); break;
        }
    }

    static void Tap(AgentRender figure, AgentLodgerData lodger)
    {
        AudioManager.PlaySmall("click");
        if (lodger.state is State.WeddingMain or State.WeddingJoin) { Say(lodger, lodger.state == State.WeddingMain ? "我愿意~" : lodger.game.Apartment.Choose(guests)); return; }
        if (lodger.state == State.Multi) { lodger.Refuse("我现在有些事情要忙，等下再说吧"); return; }
        if (Answer(lodger)) return;
        // Touched twice he has said already that he goes.
        if (lodger.TravelState == TravelStateEnum.TRAVEL && figure.IsSpeaking) return;
        if (lodger.state == State.Travel) { lodger.Refuse(lodger.OnTheRoad); return; }
        if (!lodger.IsFreeHint || !lodger.game.IsTutorialDone(EnumTutorial.Rest)) return;
        if (!lodger.IsOwn || !lodger._checked) { Greet(figure, lodger); return; }
        if (lodger.IsSickBed && !GameManager.storage._nursed)
        {
            GameManager.storage._nursed = true;
            GameManager.storage.Save();
            UISickConfirm.Show(lodger.template);
            return;
        }
        UILodgerBubble.Show(figure);
        figure.ShowSelect();
    }

    /// <summary>A friendly word, and he looks up from what he does.</summary>
    static void Greet(AgentRender figure, AgentLodgerData lodger)
    {
        if (lodger.game.Apartment.Choose(ConfigManager.Instance._lodgerActions[lodger.template].SelectMany(a => a.talkMap).Where(lodger.IsTrue)) is not { Length: > 0 } words) return;
        figure.ShowSelect(WordsStay);
        Say(lodger, words);
        if (lodger.LodgerConfig.character is [var character, ..]) AudioManager.PlayCustomAudioEffect("murmur-" + character.ToLowerInvariant(), delayTime: Answers);
    }

    static void Tap(AgentClerkData clerk)
    {
        AudioManager.PlaySmall("clickclerk");
        // A tired collector gives what he has first.
        bool asks = clerk is { IsHint: HintType.ClerkTired, game._work._collect: 0 };
        if (clerk is { _work: WorkType.collect, state: not State.TutorialWork } && GameManager.SelfSave && !asks) { Empty(clerk); return; }
        if (clerk is { _work: WorkType.cook, state: State.Work } && GameManager.SelfSave) { UICookBook.Show(); return; }
        if (clerk is { Builds: true, _areaCurrent: EnumArea.Hall or EnumArea.Roof } && GameManager.SelfSave) { UIReform.Show(null); return; }
        if (clerk is { IsOwn: true, state: State.Rest, Arriving: true, _actionPoint.data.group: "DormBed" }) { UIClerkRest.Show(clerk.gID); return; }
        // He stands before what he has built.
        if (clerk is { IsOwn: true, state: State.Build } && GameManager.SelfSave
            && clerk.game.DormBuilds.Find(b => b.cids.Contains(clerk.gID)) is { } site && site.IsReady(clerk.game)) { UIDormBuild.Unveil(site.bt); return; }
        if (Answer(clerk)) return;
        UIAgentBubblePool.ShowBubble(clerk, clerk.Thought, WordsStay, tapped: clerk.IsOwn ? () => Meet(clerk) : null);
        AudioManager.PlayCustomAudioEffect("meow", delayTime: Answers, defaultVolume: 0.6f);
    }

    /// <summary>Who belongs to a post is no clerk of the player: there it is about the posts.</summary>
    static void Meet(AgentClerkData clerk)
    {
        if (clerk is AgentWorkData) UIWork.Show();
        else UIClerkDetail.Show(clerk.gID);
    }

    /// <summary>The collector hands over what he has gathered.</summary>
    static void Empty(AgentClerkData collector)
    {
        bool some = collector.game._work._collect > 0;
        UIAgentBubblePool.ShowBubble(collector, some ? "老板就这么多了，都给你啦" : collector.IsLazy ? collector.Thought : "急啥，这不还没收到香蕉呢", WordsStay);
        if (!some) return;
        GameManager.network.WorkCollectClear(() =>
        {
            AudioManager.PlayCustomAudioEffect("click-banana");
            if (People.Find(collector) is { } figure) UIManager.ShowMoneyEffectWorld(true, figure.TopViewPosition, count: 5);
        });
    }

    static void Say(AgentLodgerData lodger, string words) => UIAgentBubblePool.ShowBubble(lodger, GameTexts.GetPatternText(words, lodger.template), WordsStay);

    /// <summary>Does what the sign over his head asks for; false when there is none.</summary>
    static bool Answer(AgentData agent) => (People.Find(agent)?.First<AgentHint>()?.IsShown == true || !agent.IsFreeHint) && agent.DoHint();
}
