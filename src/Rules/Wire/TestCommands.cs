using System.Globalization;
using System.Text.RegularExpressions;

namespace Lamplight.Rules;

public sealed class TEST_EVAL_Data { public string eval = ""; }

/// <summary>
/// One thing that a developer can tell his own server: a fixed text with places for ids and numbers. The server knows each by its whole text and runs none of it.
/// </summary>
public sealed partial class TestCommand
{
    const string Id = "<id>", Number = "<n>", Ids = "<ids>";

    readonly string text;
    readonly Regex pattern;

    TestCommand(string text)
    {
        this.text = text;
        pattern = new('^' + Regex.Escape(text).Replace(Id, "([A-Za-z0-9_-]+)").Replace(Number, "([0-9]{1,9})").Replace(Ids, "((?:'[A-Za-z0-9_,-]+'(?:,(?='))?)*)") + @"\z", RegexOptions.CultureInvariant);
    }

    public static readonly TestCommand
        AddCurrency = new("CurFunc.curAddMulti(user, {<id>:<n>})"),
        AddItem = new("ItemFunc.itemAddMulti(user, {<id>: <n>})"),
        Switch = new("this.SwitchFunc.switchUnlockByReward(user, [<ids>])"),
        AddGameMs = new("this.getSvc('TimeService', '../game/time/time.service').addGameMs(user, <n>)"),
        AddPendingLodger = new("this.getSvc('LeaseService').addPendingLodger(user, '<id>')"),
        AddLodgerFamiliar = new("this.getSvc('LodgerService', '../game/lodger/lodger.service').addLodgerFamiliar(user, '<id>', <n>)"),
        SubLodgerFamiliar = new("this.getSvc('LodgerService', '../game/lodger/lodger.service').subLodgerFamiliar(user, '<id>', <n>)"),
        SubLodgerSatiety = new("this.getSvc('LodgerService', '../game/lodger/lodger.service').subLodgerSatiety(user, '<id>', <n>)"),
        AddFavour = new("SvcFunc.svcGetLodger().addLodgerFavourWithEachOther(user, '<id>', '<id>', <n>)"),
        AddStoryOccur = new("this.getSvc('StoryService', '../game/story/story.service').addStoryOccur(user, '<id>')"),
        AddClerkSp = new("this.getSvc('ClerkService', '../game/clerk/clerk.service').addClerkSp(user, '<id>', <n>)"),
        SubClerkSp = new("this.getSvc('ClerkService', '../game/clerk/clerk.service').subClerkSp(user, '<id>', <n>)"),
        LostClerk = new("this.getSvc('ClerkService', '../game/clerk/clerk.service').testLost(user)"),
        AddMischief = new("this.getSvc('NpcService', '../game/npc/npc.service').createNegNpc(user, '<id>', \"测试\")"),
        AddFacilityBanana = new("this.getSvc('BuildService', '../game/work/build/build.service').dropBanana(user)"),
        RefreshPickPoint = new("this.getSvc('PickSchedule', '../game/pick/pick.schedule').testRefreshReward(user, '<id>')"),
        CarBack = new("this.getSvc('AdvService', '../game/adv/adv.service').testAdvFinish(uid, '<id>')"),
        AddCar = new("this.AdvFunc.addCar(user, '<id>', '');"),
        QuickBuy = new("this.BMTest.testPayCb(user, '<id>');"),
        AddMail = new("MailFunc.mailAddByTemplate(user, uid, '<id>');"),
        FinishResearch = new("DataFunc.playGetOfflineGameData(user, '<id>').oms = Date.now();"),
        FinishOnlineResearch = new("DataFunc.playGetOnlineGameData(user, '<id>').oms = Date.now();");

    /// <summary>The text with these in its places, in their order; null when one of them is neither an id nor a number.</summary>
    public string? With(params object[] parts)
    {
        int next = 0;
        var filled = Places().Replace(text, place => parts[next++] switch
        {
            IEnumerable<string> ids => string.Join(',', ids.Select(id => $"'{id}'")),
            var part => Convert.ToString(part, CultureInfo.InvariantCulture)!,
        });
        return pattern.IsMatch(filled) ? filled : null;
    }

    /// <summary>What stands in the places of such a text; null for any other.</summary>
    public string[]? Read(string eval) => pattern.Match(eval) is { Success: true } found ? [.. found.Groups.Values.Skip(1).Select(g => g.Value)] : null;

    [GeneratedRegex("<(id|n|ids)>")]
    private static partial Regex Places();
}
