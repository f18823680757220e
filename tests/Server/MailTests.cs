using System.Globalization;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class MailTests : HouseTest
{
    static readonly string[] occasions = ["ML008", "ML009", "ML012", "ML020"];

    List<string> All()
    {
        Ask("MAIL_GET_ALL");
        return [.. Last("MAIL_ALL")["all"]!.AsArray().Where(m => (string)m!["mt"]! == "MT1").Select(m => (string)m!["t"]!)];
    }

    /// <summary>Without what depends on the day of the year.</summary>
    List<string> Templates() => [.. All().Except(occasions)];

    [Fact]
    public void The_town_writes_on_festivals_birthdays_and_at_new_year()
    {
        Away(24);
        var today = Core.Time.DateTime;
        var festival = new DateTime(today.Year + 1, 12, 18, 12, 0, 0);
        Ask("INFO_SET_BIRTH", "\"bm\":12,\"bd\":20");
        Away((festival - today).TotalHours);
        Assert.Contains("ML008", All());
        Assert.Contains("ML020", All());
        Assert.DoesNotContain("ML012", All());
        Away(48);
        Away(24);
        Assert.Single(All(), "ML008");
        Assert.Single(All(), "ML012");
    }

    [Fact]
    public void Whoever_was_born_on_29_February_has_a_birthday_every_year()
    {
        Away(24);
        Ask("INFO_SET_BIRTH", "\"bm\":2,\"bd\":29");
        List<string> days = [];
        foreach (var day in new[] { "2027-02-28", "2027-03-01", "2028-02-28", "2028-02-29" })
        {
            Away((DateTime.Parse(day, CultureInfo.InvariantCulture).AddHours(12) - DateTime.UnixEpoch.AddMilliseconds(Core.Now)).TotalHours);
            if (All().Contains("ML012") && days.Count(d => d[..4] == day[..4]) == 0) days.Add(day);
        }
        Assert.Equal(["2027-02-28", "2028-02-29"], days);
    }

    [Fact]
    public void The_post_brings_what_the_level_gets_a_few_a_day_and_each_letter_once()
    {
        Assert.Equal(["ML001", "ML002", "ML004"], Templates());
        ReachLevel(5);
        Away(24);
        Assert.Equal(["ML001", "ML002", "ML004", "ML003", "ML005", "ML018"], Templates());
        Away(24);
        Assert.Equal(6, Templates().Count);
        Away(24 * 5);
        Assert.Contains("ML013", Templates());
    }

    [Fact]
    public void What_lies_in_a_letter_is_given_once()
    {
        var (money, openers) = (Of("M1"), Of("M9"));
        Assert.Equal("REWARD_INFO MAIL_STATUS", Ask("MAIL_GET_REWARD", "\"mid\":\"1\""));
        Ask("MAIL_GET_REWARD", "\"mid\":\"1\"");
        Ask("MAIL_GET_ALL_REWARD");
        Ask("MAIL_GET_ALL_REWARD");
        Assert.Equal((money + 300, openers + 1), (Of("M1"), Of("M9")));
    }

    [Fact]
    public void Of_several_presents_the_letter_shows_the_one_that_it_brings()
    {
        Core.Work("a letter", () => Player.Get<Mails>().Bring("ML006"));
        Ask("MAIL_GET_ALL");
        var letter = Last("MAIL_ALL")["all"]!.AsArray().Single(m => (string)m!["t"]! == "ML006")!;
        var present = Assert.Single(letter["rpd"]!["T2"]!.AsObject()).Key;
        int had = Of(present);
        Ask("MAIL_GET_REWARD", $"\"mid\":\"{letter["mid"]}\"");
        Assert.Equal(had + 1, Of(present));
    }

    [Fact]
    public void Coins_that_lie_among_the_things_can_be_spent()
    {
        int money = Of("M1");
        Core.Work("a letter", () => Player.Get<Gifts>().Give([Gifts.Thing("M1", 120)], RewardReason.MAIL));
        Assert.Equal(money + 120, Of("M1"));
    }

    [Fact]
    public void What_nobody_took_out_of_an_old_letter_is_not_lost()
    {
        int openers = Of("M9");
        Away(24 * 8);
        Assert.DoesNotContain("ML002", Templates());
        Assert.Equal(openers + 1, Of("M9"));
    }
}
