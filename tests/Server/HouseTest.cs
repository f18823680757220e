using System.Text.Json.Nodes;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

/// <summary>One player in a house, with the clock going.</summary>
public abstract class HouseTest : ServerTest
{
    protected RawClient Client { get; private set; }
    protected Lamplight.Server.Player Player => Client.Session.Player!;

    /// <param name="empty">Otherwise somebody lives there already.</param>
    protected HouseTest(bool empty = true) : base(empty: empty)
    {
        Core.Random = new Random(7);
        Client = new RawClient(Core).Login();
        Client.Ask("TUTO_SET_DATA", "\"data\":\"11111\",\"cver\":\"1.0\"");
    }

    /// <summary>Puts money ("M1") and things into the player's hands.</summary>
    protected void Give(params (string Id, int Count)[] things) => Assert.True(Core.Work("a gift", () =>
    {
        foreach (var (id, count) in things)
            if (Core.Tables.GetCurrencyProp(id) != "") Player.Get<Purse>().Add(id, count);
            else Player.Get<Bag>().Add(id, count);
    }));

    protected void ReachLevel(int level) => Give(("M17", Core.Tables.GetCfgApartmentLevel(level)!.expTotal - Player.Get<Purse>()["M17"]));

    /// <summary>Time passes while the player sits there.</summary>
    /// <param name="looks">He has the house before his eyes.</param>
    protected void Wait(double minutes, bool looks = false)
    {
        Client.Heard.Clear();
        // Nothing that takes an hour depends on seconds.
        int step = minutes < 60 ? 10_000 : 50_000;
        for (long end = Core.Now + (long)(minutes * 60_000); Core.Now < end;)
        {
            if (looks) Client.Say("NPC_ACTION_BEGIN", "\"gid\":\"\"");
            Core.Tick(Math.Min(end, Core.Now + step));
        }
    }

    /// <summary>Plays the game that a lodger wants, and wins.</summary>
    /// <param name="wish">Its key, as the client tells it.</param>
    protected string Win(string wish, double minutes = 2)
    {
        Ask("MISSION_OCCUR_SELECT", wish);
        Wait(minutes);
        return Ask("MISSION_OCCUR_ACCEPT", wish);
    }

    /// <summary>He goes, and comes back after some hours; the login tells him how all is.</summary>
    protected void Away(double hours = 0)
    {
        Client.Session.Close();
        Core.Tick(Core.Now + (long)(hours * 3_600_000));
        Client = new RawClient(Core).Login();
    }

    protected int Of(string id) => Core.Tables.GetCurrencyProp(id) != "" ? Player.Get<Purse>()[id] : Player.Get<Bag>()[id];

    /// <summary>Asks for something, and tells what the server said to it besides money, things and a plain no, in a word each.</summary>
    protected string Ask(string name, string data = "")
    {
        Client.Ask(name, data);
        Assert.True(int.TryParse(Client.Names.Last(), out _), $"{name} was not acknowledged");
        return string.Join(' ', Client.Names.SkipLast(1).Where(n => n is not ("CURRENCY_MULTI" or "CURRENCY_DAY" or "ITEM_NUM" or "ITEM_ALL" or "ERROR")));
    }

    protected JsonNode Last(string name) => Client.Last(name) ?? throw new InvalidOperationException($"{name} did not come, but {string.Join(' ', Client.Names)}");
}
