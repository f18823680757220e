/*
 * Builds and recognises a fixed set of command texts from templates whose places, such as `<id>`
 * or `<n>`, hold the arguments. Each command is one shared, unchanging instance that keeps its
 * template and a pattern derived from it once, when the type is initialised. The sending direction
 * fills the places by position and then checks the result against the pattern; the reading
 * direction matches a whole text and hands back the captured arguments as strings. Both rest on
 * the same pattern, so whatever one yields the other can read. The commands are only data here:
 * nothing in the class evaluates a text. The small message classes at the top carry plain strings
 * that start out empty.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Lamplight.Rules;

public sealed class TEST_EVAL_Data { public string eval = ""; }
public sealed class ADV_CARRIER_START_Data { public string carKeyId = ""; }
public sealed class STORY_ACTIVATE_Data { public string lodgerId = "", storyId = ""; }

/// <summary>
/// One thing that a developer can tell his own server: a fixed text with places for ids and numbers. The server knows each by its whole text and runs none of it.
/// </summary>
public sealed partial class TestCommand
{
    /// <summary>What may stand in a place of a text.</summary>
    static readonly (string Place, string Pattern)[] places =
    [
        ("<id>", "([A-Za-z0-9_-]+)"),
        ("<n>", "([0-9]{1,9})"),
        ("<ids>", "((?:'[A-Za-z0-9_,-]+'(?:,(?='))?)*)"),
        ("<counts>", """(\{(?:"[A-Za-z0-9_-]+":[0-9]{1,9}(?:,(?="))?)*\})"""),
        ("<spot>", "([0-9,.-]+)"),
        // Whatever a letter may say, but nothing that would end the quotes.
        ("<text>", @"([^'\\\p{Cc}]*)"),
    ];

    /// <summary>
    /// The template as written, with its places still open and nothing escaped. Filling starts from
    /// this and not from the pattern, so the outcome is the literal command text.
    /// </summary>
    readonly string text;
    /// <summary>
    /// Holds one capturing group for each place, in the order of the text; the groups inside the
    /// place patterns do not capture. Reading depends on this, as it drops only group 0, the whole
    /// match, and returns the rest as the arguments. Another capturing group in a place pattern
    /// would shift them.
    /// </summary>
    readonly Regex pattern;

    /// <summary>
    /// Private, so the set of commands is closed: a new one has to be declared as a field of this
    /// class.
    /// </summary>
    TestCommand(string text)
    {
        this.text = text;
        // Escaping comes first, so that brackets, dots and plus signs of the template count
        // literally; it leaves `<` and `>` alone, and the places can still be found afterwards.
        // "user.sdk.rmb+=<n>" becomes `^user\.sdk\.rmb\+=([0-9]{1,9})\z`. The other way round, the
        // place patterns would be escaped too and match only themselves. `\z` admits no line break
        // at the end, which `$` would.
        pattern = new('^' + places.Aggregate(Regex.Escape(text), (all, place) => all.Replace(place.Place, place.Pattern)) + @"\z", RegexOptions.CultureInvariant);
    }

    /// <summary>
    /// Static fields are initialised in the order of the text, so these must stay below the table
    /// of places, which the constructor reads. Every character counts in a match, including the
    /// blank at the end of some texts and the one after the colon that sets AddItem apart from
    /// AddCurrency. AddCurrency.With("gold", 5) gives "CurFunc.curAddMulti(user, {gold:5})", and
    /// Read turns that into "gold" and "5".
    /// </summary>
    public static readonly TestCommand
        AddCurrency = new("CurFunc.curAddMulti(user, {<id>:<n>})"),
        AddItem = new("ItemFunc.itemAddMulti(user, {<id>: <n>})"),
        AddItems = new("ItemFunc.itemAddMulti(user, <counts>)"),
        Switch = new("this.SwitchFunc.switchUnlockByReward(user, [<ids>])"),
        AddGameMs = new("this.getSvc('TimeService', '../game/time/time.service').addGameMs(user, <n>)"),
        AddPendingLodger = new("this.getSvc('LeaseService').addPendingLodger(user, '<id>')"),
        AddLodgerFamiliar = new("this.getSvc('LodgerService', '../game/lodger/lodger.service').addLodgerFamiliar(user, '<id>', <n>)"),
        SubLodgerFamiliar = new("this.getSvc('LodgerService', '../game/lodger/lodger.service').subLodgerFamiliar(user, '<id>', <n>)"),
        SubLodgerSatiety = new("this.getSvc('LodgerService', '../game/lodger/lodger.service').subLodgerSatiety(user, '<id>', <n>)"),
        AddFavour = new("SvcFunc.svcGetLodger().addLodgerFavourWithEachOther(user, '<id>', '<id>', <n>)"),
        SubFavour = new("SvcFunc.svcGetLodger().subLodgerFavourWithEachOther(user, '<id>', '<id>', <n>)"),
        SetLodgerBuff = new("SvcFunc.svcGetLodger().addLodgerState(user, '<id>', '<id>'); "),
        RoomDrop = new("this.getSvc('RoomService').onHeartBeat({ user, minToday: 0 })"),
        AddWishTask = new("SvcFunc.svcGetRoom().roomDrop(user, '<id>')"),
        AddStoryOccur = new("this.getSvc('StoryService', '../game/story/story.service').addStoryOccur(user, '<id>')"),
        AddClerkSp = new("this.getSvc('ClerkService', '../game/clerk/clerk.service').addClerkSp(user, '<id>', <n>)"),
        SubClerkSp = new("this.getSvc('ClerkService', '../game/clerk/clerk.service').subClerkSp(user, '<id>', <n>)"),
        LostClerk = new("this.getSvc('ClerkService', '../game/clerk/clerk.service').testLost(user)"),
        AddMischief = new("this.getSvc('NpcService', '../game/npc/npc.service').createNegNpc(user, '<id>', \"测试\")"),
        AddFacilityBanana = new("this.getSvc('BuildService', '../game/work/build/build.service').dropBanana(user)"),
        SubFacilityHp = new("this.getSvc('BuildService', '../game/work/build/build.service').attackFacility(user, '<id>', '<spot>', <n>)"),
        FinishDorm = new("this.getSvc(\"DormService\").dormBuildDone(user)"),
        RefreshPickPoint = new("this.getSvc('PickSchedule', '../game/pick/pick.schedule').testRefreshReward(user, '<id>')"),
        CarBack = new("this.getSvc('AdvService', '../game/adv/adv.service').testAdvFinish(uid, '<id>')"),
        CarCome = new("this.getSvc('AdvService', '../game/adv/adv.service').testCarrierCome(uid)"),
        AddEvent = new("this.getSvc('AdvService', '../game/adv/adv.service').testEventOccure(user, '<id>')"),
        AdvPath = new("this.getSvc('AdvSchedule', '../game/adv/adv.schedule').testFinishPath(user, '<id>')"),
        AdvFinish = new("const sid = this.AdvData.getOutScheduleId('<id>'); this.getSvc('SchedService').resetSchedule(user, {sid, progress: 2000});"),
        AllFinds = new("this.giveAllAdvRewards(user);"),
        MapFinds = new("this.giveAllAdvMapRewards(user, '<id>');"),
        AreaFinds = new("this.giveAllAdvAreaIdRewards(user, '<id>');"),
        AddCar = new("this.AdvFunc.addCar(user, '<id>', '');"),
        QuickBuy = new("this.BMTest.testPayCb(user, '<id>');"),
        AddMail = new("MailFunc.mailAddByTemplate(user, uid, '<id>');"),
        AddMailWith = new("MailFunc.mailAddByTemplate(user, uid, '<id>', '<id>');"),
        AddRmb = new("user.sdk.rmb+=<n>"),
        ResetVip = new("CycleFunc.cycleVipLevelSetDailyRewardStatus(user, 0)"),
        SetQuestStat = new("SvcFunc.svcGetAchv().setStatVal(user, '<id>', '', <n>); "),
        FinishResearch = new("DataFunc.playGetOfflineGameData(user, '<id>').oms = Date.now();"),
        FinishOnlineResearch = new("DataFunc.playGetOnlineGameData(user, '<id>').oms = Date.now();");

    // No button sends these; they are written by hand.
    public static readonly TestCommand
        AddTypeItems = new("this.getSvc('ItemService', '../game/item/item.service').testAddAllItemsByType(user,<n>,<n>)"),
        AddLodger = new("this.getSvc('LodgerService', '../game/lodger/lodger.service').addLodger(user, '<id>')"),
        AddLodgerById = new("this.getSvc('RoomService', '../game/room/room.service').roomAddLodger(user, '<n>', '<id>', '测试')"),
        SetLodgerMood = new("this.getSvc('LodgerService', '../game/lodger/lodger.service').setLodgerMood(user, '<id>', <n>)"),
        LodgerAction = new("this.getSvc('FsmService').newOrQueueLodgerAction(user, '<id>', 'EVAL', '<id>')"),
        SetLodgerSatisfaction = new("this.getSvc('LodgerService', '../game/lodger/lodger.service').setLodgerSatisfaction(user, '<id>', <n>)"),
        AddClerk = new("this.getSvc('ClerkService', '../game/clerk/clerk.service').addClerkByCid(user, '<id>')"),
        DelClerk = new("this.getSvc('ClerkService', '../game/clerk/clerk.service').delClerkByGid(user, '<id>')"),
        AddClerkSkill = new("this.getSvc('ClerkService', '../game/clerk/clerk.service').addClerkSkillByGid(user, '<id>', '<id>')"),
        AddClerkAttr = new("this.getSvc('ClerkService', '../game/clerk/clerk.service').c2sClerkAddAttr(user, '<id>', '<id>', <n>)"),
        GiveReward = new("this.getSvc('RewardService', '../game/reward/reward.service').giveReward({uid, rewardId: '<id>', rewardNum: '<n>'})"),
        UnlockFormula = new("this.getSvc('RewardService', '../game/reward/reward.service').testUnlockRecipes(uid, ['<id>'])"),
        AddRandomRubbish = new("this.getSvc('RubbishService').addRandomRubbish(user, <n>)"),
        AddMailByHand = new("MailFunc.mailAddByCustom(user, uid, '<text>', '<text>', '<text>', null, {\"T2\":<counts>});"),
        FinishSgDev = new("PlayFunc.playGetOfflineGameData(user, '<id>').oms = Date.now()"),
        SetAchvStat = new("this.getSvc('AchvService', '../game/achv/achv.service').setStatVal(user, '<id>', '<n>', 'TEST')");

    /// <summary>The text with these in its places, in their order; null when one of them is neither an id nor a number.</summary>
    public string? With(params object[] parts)
    {
        // Counts the places from left to right. Too few parts throw an IndexOutOfRangeException,
        // while surplus ones are ignored. A string[] passed as the only argument becomes the list
        // of parts itself, so ids for a single place need another collection, such as a
        // List<string>.
        int next = 0;
        var filled = Places().Replace(text, place => parts[next++] switch
        {
            IDictionary<string, int> counts => Json.Write(counts),
            IEnumerable<string> ids => string.Join(',', ids.Select(id => $"'{id}'")),
            var part => Convert.ToString(part, CultureInfo.InvariantCulture)!,
        });
        // The parts went in unchecked, so the whole text is tested here. For AddRmb, 0 passes, but
        // -5 and the ten digits of 1000000000 give null. An empty list of ids passes, an empty id
        // does not.
        return pattern.IsMatch(filled) ? filled : null;
    }

    /// <summary>What stands in the places of such a text; null for any other.</summary>
    public string[]? Read(string eval) => pattern.Match(eval) is { Success: true } found ? [.. found.Groups.Values.Skip(1).Select(g => g.Value)] : null;

    /// <summary>
    /// Finds the places to fill, and must agree with the table of places. A name with a digit or
    /// capital would be left unfilled; one missing from the table would be filled, but its pattern
    /// would still demand the literal name, and With would return null.
    /// </summary>
    [GeneratedRegex("<[a-z]+>")]
    private static partial Regex Places();
}
