using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>A match of two who move by turns.</summary>
public abstract class Duel(ServerCore server, string game, IEnumerable<InfoFriend> players, bool friends) : Match(server, game, players, friends)
{
    protected const int Nobody = 2;
    const int MostMissed = 2;

    readonly int[] missed = new int[2];
    PLAY_ONLINE_END_Data end = new();

    /// <summary>The turn goes on without a move.</summary>
    protected abstract void Pass();

    protected void HasMoved(int seat) => missed[seat] = 0;

    /// <summary>His time is over. Who is away or sleeps has lost.</summary>
    protected void Miss(int seat)
    {
        if (++missed[seat] >= MostMissed || !IsHere(seat)) EndWith(1 - seat, slept: true);
        else Pass();
    }

    protected void EndWith(int winner, bool slept = false)
    {
        Tell("PLAY_ONLINE_END", end = new() { gameId = Game.id, index = winner, slept = slept });
        End(seat => seat == winner ? 0 : 1);
    }

    protected override void ShowEnd(Player player) => player.Send("PLAY_ONLINE_END", end);

    protected override void Left(int seat)
    {
        Tell("PLAY_ONLINE_QUIT", new PLAY_ONLINE_QUIT_Data { fid = Who(seat).fid, gameId = Game.id });
        end = new() { gameId = Game.id, index = 1 - seat };
        End(other => other == seat ? 1 : 0);
    }
}
