using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class WeddingTests() : HouseTest(empty: false)
{
    const string He = "L002", She = "L037";

    LodgerData Lodger(string lodger) => Player.Get<Lodgers>().Find(lodger)!;
    string Buy(string goods, int num = 1) => Ask("SHOP_BUY_GOODS", $"\"goodsId\":\"{goods}\",\"buyNum\":{num}");

    void Meet(string one, string other, int by, bool inLove = false) => Assert.True(Core.Work("they meet", () =>
    {
        Player.Get<Lodgers>().GetCloser(Lodger(one), Lodger(other), by, inLove);
    }));

    [Fact]
    public void Each_pair_goes_its_own_way()
    {
        (string One, string Other, bool InLove, int Feels, int Bananas, int Diamonds)[] cases =
        [
            (He, "L004", false, 300, 0, 5), (She, "L031", false, 300, 0, 5),
            (He, She, false, 69, 200, 0), (He, She, true, 99, 0, 10),
            // Whoever is in love, finds nobody else.
            (He, "L031", true, 69, 200, 0), ("L004", She, true, 69, 200, 0),
        ];
        foreach (var (one, other, inLove, feels, bananas, diamonds) in cases)
        {
            Meet(one, other, 0);
            var before = (Of("M1"), Of("M2"));
            Meet(one, other, 500, inLove);
            Assert.Equal((feels, feels), (Lodger(one).rel[other], Lodger(other).rel[one]));
            Assert.Equal((before.Item1 + bananas, before.Item2 + diamonds), (Of("M1"), Of("M2")));
        }
    }

    [Fact]
    public void Who_has_forgotten_a_friend_is_not_paid_for_him_again()
    {
        Meet(He, "L004", 500);
        int diamonds = Of("M2");
        Core.Work("both move out and in again", () => { Lodger(He).rel.Remove("L004"); Lodger("L004").rel.Remove(He); });
        Meet(He, "L004", 500);
        Assert.Equal((300, diamonds), (Lodger(He).rel["L004"], Of("M2")));
    }

    void FallInLove()
    {
        Core.Work("the roof", () => Player.Get<Switches>().Unlock(("S2", "A115")));
        Meet(He, She, 500, inLove: true);
        Wait(0.5);
        Assert.Equal(1, (int)Last("WED_ITEM_ALL")["st"]!);
        Give(("M1", 50_000));
    }

    [Fact]
    public void Two_marry_when_all_is_there()
    {
        FallInLove();
        // One thing after the other, and each once.
        foreach (var (goods, num, sold) in new[] { ("G932001", 1, false), ("G931001", 2, false), ("G931001", 1, true), ("G931001", 1, false), ("G933001", 1, false), ("G932001", 1, true) })
        {
            int before = Of("M1");
            Buy(goods, num);
            Assert.Equal(sold, Of("M1") < before);
        }
        Assert.Equal("", Ask("WED_BEGIN"));
        Buy("G933001");
        Away();
        Assert.Equal(3, Last("WED_ITEM_ALL")["item"]!.AsObject().Count);
        // Not without the bride.
        Core.Work("a cold", () => Lodger(She).sts["BF301"] = new() { id = "BF301" });
        Assert.Equal("", Ask("WED_BEGIN"));
        Core.Work("better", () => Lodger(She).sts.Remove("BF301"));
        Core.Work("an appetite for a picnic", () => Lodger(She).fam = 100);
        Ask("SCHEME_START_ACTIVITY", "\"activity\":\"HD01\"");
        Assert.Contains(She, Last("SCHEME_DETAIL")["lids"]!.AsArray().Select(l => (string)l!));
        Assert.Equal("", Ask("WED_BEGIN"));
        Ask("SCHEME_CANCEL_ACTIVITY");
        Assert.Equal("WED_ITEM_ALL", Ask("WED_BEGIN"));
        Assert.Equal("", Ask("WED_BEGIN"));
        Ask("SCHEME_GET_ACT_LIST", "\"sts\":{}");
        Assert.DoesNotContain(He, Last("SCHEME_ACT_LIST").ToJsonString());
        int diamonds = Of("M2");
        Away(hours: 0.1);
        Assert.Equal((0, 1, diamonds + 30), ((int)Last("WED_ITEM_ALL")["st"]!, Last("WED_COUPLE_ALL")["couples"]!.AsArray().Count, Of("M2")));
        Assert.Equal(100, Lodger(He).rel[She]);
        Wait(1);
        Assert.Null(Client.Last("WED_ITEM_ALL"));
    }

    void Leave(string lodger) => Ask("LEASE_LEAVE_FROM_ROOM", $"\"lodgerId\":\"{lodger}\"");

    void ComeBack(string lodger)
    {
        Wait(7);
        Ask("LEASE_INVITE_LODGER", $"\"lodgerId\":\"{lodger}\"");
        Ask("LEASE_MOVE_INTO_ROOM", $"\"lodgerId\":\"{lodger}\"");
    }

    [Fact]
    public void Who_marries_again_has_one_spouse_when_the_first_comes_back()
    {
        const string Second = "L031";
        Meet(He, She, 500, inLove: true);
        Core.Work("they marry", () => Lodger(He).rel[She] = Lodger(She).rel[He] = 100);
        Leave(She);
        Meet(He, Second, 500, inLove: true);
        ComeBack(She);
        Assert.Equal((69, 69, 99), (Lodger(He).rel[She], Lodger(She).rel[He], Lodger(He).rel[Second]));
    }

    [Fact]
    public void Friends_who_come_back_are_friends_and_not_paid_for_again()
    {
        Meet(He, She, 500, inLove: true);
        int diamonds = Of("M2");
        Leave(He);
        Leave(She);
        ComeBack(He);
        ComeBack(She);
        Assert.Equal((99, 99), (Lodger(He).rel[She], Lodger(She).rel[He]));
        Meet(He, She, 500, inLove: true);
        Assert.Equal(diamonds, Of("M2"));
    }

    [Fact]
    public void Nobody_pays_for_a_wedding_that_does_not_come()
    {
        FallInLove();
        var before = (Of("M1"), Of("WD001"));
        Buy("G931001");
        Buy("G932001");
        Assert.Equal((before.Item1 - 11_000, before.Item2 + 1), (Of("M1"), Of("WD001")));
        Leave(She);
        Wait(0.5);
        Assert.Equal((before, 0), ((Of("M1"), Of("WD001")), (int)Last("WED_ITEM_ALL")["st"]!));
    }
}
