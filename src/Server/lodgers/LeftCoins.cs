using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Lodgers forget some bananas where they sat. They are the player's, so many times a day.</summary>
public sealed class LeftCoins : Topic
{
    const int MostADay = 30, Most = 3;
    /// <summary>A favour in a young house, where it is just so many.</summary>
    const int LeastFavour = 150;

    sealed class Day { public int times; }
    Day Found => Today<Day>("leftCoins");

    [Request("LODGER_COINS_PICK")]
    void Pick()
    {
        Demand(Found.times < MostADay, "nothing is left today");
        Demand(Get<Lodgers>().Count > 0, "nobody lives here");
        Found.times++;
        int found = Server.Random.Next(1, Most + 1) * ConfigManager.FavourAt(Get<Level>().Reached) / LeastFavour;
        Get<Purse>().Add(Purse.Bananas, found);
        Tell(found);
    }

    [Login(LoginStage.Rest, Daily = true)]
    void Tell() => Tell(0);

    void Tell(int found) => Send("LODGER_COINS", new LODGER_COINS_Data { left = MostADay - Found.times, found = found });
}
