using System.Numerics;
using System.Text.Json;
using Lamplight.Rules;
using Json = Lamplight.Rules.Json;

namespace Lamplight.Server;

/// <summary>Flick football for two. The server plays each flick out for itself, and so knows the score; whoever has conceded a goal has the next flick.</summary>
[Judges(CfgSmallGameMulti.Football)]
public sealed class FootballMatch : Duel
{
    /// <summary>The countdown, and a moment after each flick in which all see that nothing moves any more.</summary>
    const long Opening = 3_000, Breath = 600, Cheers = 3_000;

    readonly Pitch pitch = new();
    readonly List<string> flicks = [];
    readonly int[] goals = new int[2];
    readonly long end;
    /// <summary>When the last flick has been played out everywhere, until when the next one may come, and when a neighbour has made up his mind.</summary>
    long still, until, thinks;

    public FootballMatch(ServerCore server, IEnumerable<InfoFriend> players, bool friends = false) : base(server, CfgSmallGameMulti.Football, players, friends)
    {
        end = Now + Opening + Football.MatchSeconds * 1000;
        NextTurn(Opening + Breath);
    }

    int Turn => flicks.Count % 2;
    int SecondsLeft => (int)Math.Max(0, (end - Now) / 1000);

    void NextTurn(long plays)
    {
        still = Now + plays;
        until = still + Football.TurnSeconds * 1000;
        thinks = still + Server.Random.Next(500, 2000);
    }

    /// <summary>Who comes back plays all flicks again, quickly.</summary>
    protected override void ShowBoard(Player player)
    {
        if (IsOfFriends) player.Send("PLAY_START", new PLAY_START_Data { gameId = CfgSmallGameMulti.Football, infos = [InfoFriendPlay.Of(Who(0)), InfoFriendPlay.Of(Who(1))] });
        else player.Send("PLAY_ONLINE_BEGIN", new PLAY_ONLINE_BEGIN_Data { gameId = CfgSmallGameMulti.Football, infos = [Who(0), Who(1)] });
        foreach (var (i, flick) in flicks.Index())
        {
            var (name, move) = MoveOf(i + 1, flick);
            player.Send(name, move);
        }
        if (end - Now >= Football.MatchSeconds * 1000) return;
        var (late, how) = MoveOf(flicks.Count, Json.Write(new FootballFlick { left = SecondsLeft, turn = (int)Math.Clamp((until - Now) / 1000, 0, Football.TurnSeconds) }));
        player.Send(late, how);
    }

    protected internal override void Round(int seat, string data)
    {
        // Two who are quick would play on for ever.
        if (Now >= end) return;
        // Who has just come back sees no flick roll out, and may be quick; but not before the match.
        Topic.Demand(seat == Turn && Now < until + OnTheWay && (flicks.Count > 0 || Now >= still - Breath), "it is the other's turn");
        var flick = Read(data);
        Vector2 way = new(flick?.x ?? 0, flick?.y ?? 0);
        Topic.Demand(flick?.player is >= 1 and <= Pitch.Team && way.Length() <= Football.Longest + 1, "nobody can flick like that");
        HasMoved(seat);
        Play(flick.player, way);
    }

    static FootballFlick? Read(string data)
    {
        try { return Json.Read<FootballFlick>(data); }
        catch (JsonException) { return null; }
    }

    void Play(int player, Vector2 way)
    {
        int team = Turn;
        pitch.Flick(team, player - 1, way);
        Say(new() { player = player, x = (int)way.X, y = (int)way.Y });
        var (scored, steps) = Football.PlayOut(pitch);
        NextTurn((long)(steps * Pitch.Step * 1000) + Breath + (scored < 0 ? 0 : Cheers));
        if (scored < 0) return;
        goals[scored]++;
        pitch.KickOff(Football.Formations[0], Football.Formations[0]);
        // An own goal: the other side has the ball, so the turn goes on at once.
        if (scored != team) Pass();
    }

    protected override void Pass()
    {
        Say(null);
        NextTurn(Math.Max(0, still - Now));
    }

    void Say(FootballFlick? flick)
    {
        flick?.left = SecondsLeft;
        flicks.Add(flick == null ? "" : Json.Write(flick));
        Relay(flicks[^1]);
    }

    public override void Tick()
    {
        if (Now < still) return;
        if (Now >= end) { EndWith(goals[0] == goals[1] ? Nobody : goals[0] > goals[1] ? 0 : 1); return; }
        int seat = Turn;
        if (IsServed(seat))
        {
            if (Now < thinks) return;
            var (disc, flick) = Football.Think(pitch, seat, goals[seat] - goals[1 - seat], Server.Random);
            Play(disc + 1, new((int)flick.X, (int)flick.Y));
        }
        else if (Now >= until + OnTheWay) Miss(seat);
    }
}
