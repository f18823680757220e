using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>A match of two who move by turns.</summary>
public abstract class Duel(ServerCore server, string game, IEnumerable<InfoFriend> players, bool friends) : Match(server, game, players, friends)
{
    protected const int Nobody = 2;
    const int MostMissed = 2;

    readonly int[] missed = new int[2];
    /// <summary>What has told the players how it has ended.</summary>
    (string Name, object Data) end;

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
        end = ("PLAY_ONLINE_END", new PLAY_ONLINE_END_Data { gameId = Game.id, index = winner, slept = slept });
        End(winner);
    }

    protected override void Left(int seat)
    {
        end = ("PLAY_ONLINE_QUIT", new PLAY_ONLINE_QUIT_Data { fid = Who(seat).fid, gameId = Game.id });
        End(winner: 1 - seat);
    }

    void End(int winner)
    {
        Tell(end.Name, end.Data);
        End(seat => seat == winner ? 0 : 1);
    }

    protected override void ShowEnd(Player player) => player.Send(end.Name, end.Data);
}
