using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The small games of the fair: thinking them out, rounds for one, and the coins that all of them pay, so many a day.</summary>
[Tells(Deed.Games, Deed.GamesWon)]
public sealed class Fair : Topic
{
    public sealed class Hall
    {
        /// <summary>When each game is thought out, or was.</summary>
        public OrderedDictionary<string, long> ready = [];
        /// <summary>When the last round for one was over, also one that was too short.</summary>
        public long played;
    }

    public sealed class Rounds
    {
        public int free;
        /// <summary>One round of this game is on the house: empty once it has been played, null as long as no game was ready.</summary>
        public string? house;
        public OrderedDictionary<string, int> coins = [];
    }

    /// <summary>From one round's end to the next: a look at the result, the countdown, and the first seconds.</summary>
    const long Shortest = 20_000;

    Hall Mine => State<Hall>("fair");
    Rounds Day => Today<Rounds>("rounds");

    /// <summary>There is a fair, and it has this game.</summary>
    public bool IsReady(string game) => IsOpen && (IsAlwaysThere(game) || Mine.ready.TryGetValue(game, out long from) && from <= Now);

    internal bool IsOpen => Get<Switches>().IsOpen(Opens.Place, Opens.Fair);

    /// <summary>Nobody has to think out what whole tables play.</summary>
    bool IsAlwaysThere(string game) => Server.Tables.GetCfgSmallGame(game) is CfgSmallGameMulti { type: 2 };

    // ---- what the client knows --------------------------------------------------------------------

    [Request("PLAY_ALL", Again = true)]
    void SendAll()
    {
        SendTimes();
        var all = Server.Tables._cfgSgMulti.Where(g => IsAlwaysThere(g.id)).Select(g => g.id).Concat(Mine.ready.Keys).Select(Of).ToLookup(g => IsForOne(g.gameId));
        Send("PLAY_ALL", new PLAY_ALL_Data { offs = [.. all[true]], ols = [.. all[false]] });
    }

    [Login(LoginStage.Rest, Daily = true)]
    void SendDay()
    {
        Invite();
        SendAll();
        SendCoins();
        if (Day.house is { Length: > 0 } house) Send("PLAY_OFFLINE_BEGIN", new PLAY_OFFLINE_BEGIN_Data { gameId = house, endMs = EndOfDay });
    }

    long EndOfDay => Get<Cycles>().EndOf(Cycles.Day);

    /// <summary>Once a day the fair asks the player to one of the games that it has ready.</summary>
    void Invite()
    {
        string[] games = [.. Mine.ready.Keys.Where(g => IsForOne(g) && IsReady(g))];
        if (games.Length > 0) Day.house ??= Server.Random.Pick(games);
    }

    SgOffliineData Of(string game) => new() { gameId = game, oms = Mine.ready.GetValueOrDefault(game), ems = game == Day.house ? EndOfDay : 0 };
    bool IsForOne(string game) => Server.Tables.GetCfgSmallGame(game) is CfgSgSingle;
    void SendTimes() => Send("PLAY_TIMES", new PLAY_TIMES_Data { fn = Day.free, rms = EndOfDay });
    void SendCoins() => Send("CURRENCY_DAY", new CURRENCY_MULTI_Data { multi = new(Server.Tables._cfgConstant.playDayLimit.Select(l => KeyValuePair.Create(l.Key, Day.coins.GetValueOrDefault(l.Key)))) });

    // ---- thinking out -----------------------------------------------------------------------------

    [Request("PLAY_OFFLINE_DEV")]
    void DevelopForOne(PlayGameData d) => Develop(d.gameId, forOne: true);

    [Request("PLAY_ONLINE_DEV")]
    void DevelopForMore(PlayGameData d) => Develop(d.gameId, forOne: false);

    void Develop(string id, bool forOne)
    {
        var game = Server.Tables.GetCfgSmallGame(id);
        Demand(IsOpen && game != null && IsForOne(id) == forOne && !IsAlwaysThere(id) && !Mine.ready.ContainsKey(id), $"{id} cannot be thought out");
        // The first one is a present: whoever has just opened the fair wants to play.
        bool first = Mine.ready.Count == 0;
        if (!first) Get<Purse>().Pay(game.devCostMap);
        Bring(id, first ? 0 : game.devCostDur);
    }

    /// <summary>The game comes to the fair.</summary>
    public void Bring(string id, double minutes = 0)
    {
        Mine.ready[id] = Now + (long)(minutes * 60_000);
        Get<Switches>().Unlock((Opens.Game, id));
        Send(IsForOne(id) ? "PLAY_OFFLINE_GAME" : "PLAY_ONLINE_GAME", Of(id));
    }

    // ---- rounds -----------------------------------------------------------------------------------

    /// <summary>A round for one is over. It is charged only now, since nobody tells of its beginning.</summary>
    [Request("PLAY_OFFLINE_END")]
    void End(PLAY_OFFLINE_END_Data d)
    {
        Demand(Server.Tables.GetCfgSmallGame(d.gameId) is CfgSgSingle && IsReady(d.gameId), $"{d.gameId} is not played here");
        var game = (CfgSgSingle)Server.Tables.GetCfgSmallGame(d.gameId)!;
        long since = Now - Math.Max(Mine.played, Mine.ready[d.gameId]);
        // Who fails so soon after the round before has not really played: it costs nothing, however often he does.
        if (d.score == 0 && since < Shortest)
        {
            Mine.played = Now;
            return;
        }
        // No client is believed more than anybody can reach.
        Demand(d.score >= 0 && d.score <= game.most && d.score * game.takes * 1000 <= since, $"nobody reaches {d.score} in {d.gameId} so soon");
        Mine.played = Now;
        if (Day.house == game.id) Day.house = "";
        else Charge(game);
        Reward(game, game.coins[game.GradeOf(d.score)], best: game.GradeOf(d.score) == 2);
        Send("PLAY_OFFLINE_END", new PlayGameData { gameId = d.gameId });
    }

    /// <summary>The first rounds of a day are free.</summary>
    /// <returns>What was paid.</returns>
    internal OrderedDictionary<string, int> Charge(CfgSmallGame game)
    {
        if (Day.free >= Server.Tables._cfgConstant.freePlayNum)
        {
            Get<Purse>().Pay(game.currencyMap);
            return game.currencyMap;
        }
        Day.free++;
        SendTimes();
        return [];
    }

    /// <summary>The round was never played.</summary>
    internal void PayBack(OrderedDictionary<string, int> paid)
    {
        foreach (var (currency, amount) in paid) Get<Purse>().Add(currency, amount);
        if (paid.Count > 0 || Day.free == 0) return;
        Day.free--;
        SendTimes();
    }

    /// <summary>A game is over: coins up to what the fair gives on one day.</summary>
    /// <returns>What was given.</returns>
    internal OrderedDictionary<string, int> Reward(CfgSmallGame game, OrderedDictionary<string, int> coins, bool best)
    {
        Get<Tasks>().Count(Deed.Games, 1, game.id);
        if (best) Get<Tasks>().Count(Deed.GamesWon, 1, game.id);
        OrderedDictionary<string, int> all = [];
        foreach (var (coin, amount) in coins)
        {
            int had = Day.coins.GetValueOrDefault(coin), most = Server.Tables._cfgConstant.GetSmallGameDayLimit(coin);
            int given = most == 0 ? amount : Math.Clamp(most - had, 0, amount);
            Day.coins[coin] = had + given;
            Get<Purse>().Add(coin, all[coin] = given);
        }
        SendCoins();
        return all;
    }
}
