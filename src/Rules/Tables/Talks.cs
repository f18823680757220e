namespace Lamplight.Rules;

/// <summary>A talk with a lodger, and when it may come up.</summary>
public sealed class CfgChat : ConfigData
{
    public string id = "", group = "";
    public int weight;
    /// <summary>Who begins it: one lodger, those of a character, or anybody.</summary>
    public string lodger = "", character = "";
    /// <summary>Only while one story happens, or while another does not.</summary>
    public string story = "", noStory = "";
    /// <summary>How many others the lodger must be on such terms with.</summary>
    public OrderedDictionary<string, int> relation = [];
    public int tutorial;
    /// <summary>Lodgers of whom it speaks by another form of their names.</summary>
    public List<string> about = [];
    /// <summary>The dish that it teaches.</summary>
    public string recipe = "";
}

/// <summary>A line of a talk and the lines that can follow.</summary>
public sealed class CfgChatContent : ConfigData
{
    public string id = "";
    public int step;
    public int[] next = [];
    /// <summary>The wish that choosing this line answers.</summary>
    public string mission = "";
}

/// <summary>A thing to say in a bubble; those with one id are alternatives or follow one another.</summary>
public class CfgBubbleText : ConfigData
{
    public string id = "";
    /// <summary>It speaks of sun, moon or stars: only under a clear sky.</summary>
    public bool clear;
    /// <summary>It speaks of this thing: only where he uses it.</summary>
    public string thing = "";
}

/// <summary>What is said when several are together, by the first of them (1) or by another.</summary>
public sealed class CfgMultiBubbleText : CfgBubbleText { public int lodger; }

/// <summary>A line of a short dialogue, said by the lodger (1) or by the player.</summary>
public sealed class CfgDialog : ConfigData
{
    public string id = "";
    public int type, role;
}

/// <summary>A question about a lodger's heart.</summary>
public sealed class CfgRelationQA : ConfigData
{
    public string id = "", lodger = "";
    public int weight;
}

public sealed class CfgRelationQAWords : ConfigData
{
    public string id = "";
    public int step;
    public int[] next = [];
    /// <summary>1 is the right answer.</summary>
    public int suc;
}

/// <summary>A hint at the front desk.</summary>
public sealed class CfgStrategyWords : ConfigData
{
    public string id = "";
    public int weight;
    /// <summary>Kinds and ids of switches ("S2,A12"): while the first is closed, and once the second is open.</summary>
    public string locked = "", unlock = "";
    /// <summary>Only before this lesson is finished.</summary>
    public int tuto;
}

/// <summary>A state of a lodger: hunger (1), a mood (2) or an illness (3).</summary>
public sealed class CfgStateBuff : ConfigData
{
    public const string Starving = "BF101";
    public string id = "", rsrc = "";
    public int type, duration;
    /// <summary>The satiety at which a hunger begins and ends.</summary>
    public int[] satiety = [];
    /// <summary>What helps.</summary>
    public List<string> food = [];
    /// <summary>The face, and a move that takes the place of the lodger's own.</summary>
    public int skin;
    public string move = "";
    /// <summary>Seconds between two bubbles and of each, and what they say.</summary>
    public int talkInterval, talkTime;
    public List<string> talkMap = [];
}

public sealed class CfgMissionOptionGroup : ConfigData { public string id = "", icon = ""; }

/// <summary>A way to answer a lodger's wish.</summary>
public sealed class CfgMissionOption : ConfigData { public string id = "", optGroupId = "", occurId = ""; }

partial class ConfigManager
{
    [Table("client/cfgChat")] public List<CfgChat> _cfgChats = [];
    [Table("chat/cfgChatContent")] public List<CfgChatContent> _cfgChatContents = [];
    [Table("client/cfgBubbleText")] public List<CfgBubbleText> _cfgBubbleTexts = [];
    [Table("client/cfgMultiBubbleText")] public List<CfgMultiBubbleText> _cfgMultiBubbleTexts = [];
    [Table("client/cfgDialog")] public List<CfgDialog> _cfgDialogs = [];
    [Table("client/cfgRelationQA")] public List<CfgRelationQA> _cfgRelationQAs = [];
    [Table("client/cfgRelationQAWords")] public List<CfgRelationQAWords> _cfgRelationQAWords = [];
    [Table("client/cfgStrategyWords")] public List<CfgStrategyWords> _cfgStrategyWords = [];
    [Table("client/cfgStateBuff")] public List<CfgStateBuff> _cfgStateBuff = [];
    [Table("client/cfgMissionGroup")] public List<CfgMissionOptionGroup> _cfgMissionOptionGroup = [];
    [Table("client/cfgMissionOption")] public List<CfgMissionOption> _cfgMissionOption = [];

    ILookup<string, CfgChatContent> chatContents = null!;
    ILookup<string, CfgBubbleText> bubbles = null!;
    /// <summary>The satiety at which each hunger begins.</summary>
    internal List<int> _satietyRange = [];

    public CfgChat? GetCfgChat(string id) => _cfgChats.Find(c => c.id == id);
    public List<CfgChatContent> GetChatContent(string chat) => [.. chatContents[chat]];
    public List<CfgBubbleText> GetCfgBubbleTexts(string id) => [.. bubbles[id]];
    public List<CfgMultiBubbleText> GetCfgMultiBubbleTexts(string id) => _cfgMultiBubbleTexts.FindAll(t => t.id == id);
    public List<CfgRelationQAWords> GetCfgRelationQAWords(string question) => _cfgRelationQAWords.FindAll(w => w.id == question);
    public CfgStateBuff? GetCfgStateBuff(string id) => _cfgStateBuff.Find(b => b.id == id);
    public CfgMissionOption? GetCfgMissionOption(string id) => _cfgMissionOption.Find(o => o.id == id);

    /// <summary>A talk from one of the groups in which a lodger takes part; null when none fits now.</summary>
    /// <param name="groups">The lodger's groups for the occasion: <see cref="CfgLodger.chat"/>, pchat or vchat.</param>
    /// <param name="related">With how many others the lodger is on such terms.</param>
    /// <param name="isNews">Preferred to what was told lately.</param>
    /// <param name="isRead">Whether the player has read a story.</param>
    /// <param name="suits">Preferred to all others.</param>
    public CfgChat? GetLodgerChat(CfgLodger lodger, OrderedDictionary<string, int> groups, Func<string, int> related, Func<string, bool> isRead,
        Func<int, bool> isLessonDone, Random random, Predicate<CfgChat>? isNews = null, Predicate<CfgChat>? suits = null)
    {
        if (groups.Count == 0) return null;
        var group = random.ByWeight([.. groups], g => g.Value).Key;
        var chats = _cfgChats.FindAll(c => c.group == group
            && (c is { lodger: "", character: "" } || c.lodger == lodger.id || lodger.character.Contains(c.character))
            && (c.story == "" || isRead(c.story)) && (c.noStory == "" || !isRead(c.noStory))
            && (c.tutorial == 0 || isLessonDone(c.tutorial)) && c.relation.All(r => related(r.Key) >= r.Value));
        if (suits != null && chats.FindAll(suits) is { Count: > 0 } fitting) chats = fitting;
        if (isNews != null && chats.FindAll(isNews) is { Count: > 0 } news) chats = news;
        return chats.Count > 0 ? random.ByWeight(chats, c => c.weight) : null;
    }

    /// <summary>The lines of one dialogue of a type.</summary>
    public List<CfgDialog> GetCfgDialog(int type, Random random)
    {
        string[] ids = [.. _cfgDialogs.Where(d => d.type == type).Select(d => d.id).Distinct()];
        if (ids.Length == 0) return [];
        var id = random.Pick(ids);
        return _cfgDialogs.FindAll(d => d.id == id);
    }

    /// <summary>Ids of different questions about a lodger, as many as there are up to a number.</summary>
    public List<string> GetCfgRelationQA(string lodger, int num, Random random)
    {
        string[] all = [.. _cfgRelationQAs.Where(q => q.lodger == lodger).Select(q => q.id)];
        random.Shuffle(all);
        return [.. all.Take(num)];
    }

    /// <summary>Hints that help a player with these open switches and finished lessons; null when there is nothing to say.</summary>
    public List<CfgStrategyWords>? GetRandomStrategyWords(Func<string, string, bool> isOpen, Func<int, bool> isLessonDone, Random random,
        Predicate<CfgStrategyWords>? suits = null)
    {
        bool Open(string both) => both.Split(',') is [var type, var id, ..] && isOpen(type, id);
        var fitting = _cfgStrategyWords.FindAll(w => w.weight > 0 && !Open(w.locked) && (w.unlock == "" || Open(w.unlock)) && (w.tuto == 0 || !isLessonDone(w.tuto)) && suits?.Invoke(w) != false);
        if (fitting.Count == 0) return null;
        var id = random.ByWeight(fitting, w => w.weight).id;
        return _cfgStrategyWords.FindAll(w => w.id == id);
    }

    void PrepareTalks()
    {
        chatContents = _cfgChatContents.ToLookup(c => c.id);
        bubbles = _cfgBubbleTexts.ToLookup(b => b.id);
        _satietyRange = [.. _cfgStateBuff.Where(b => b is { type: 1, satiety.Length: >= 2 }).Select(b => b.satiety[0]).Order()];
    }
}
