using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Aeroplane chess for four. The server throws the dice, moves the planes, and waits until all have seen it.</summary>
[Judges(CfgSmallGameMulti.AeroplaneChess)]
public sealed class FlightMatch : Match
{
    /// <summary>How long a client shows things, in milliseconds.</summary>
    const int Step = 250, Jump = 500, Start = 300, Look = 700, Failed = 1500, Waking = 3000;
    const int MostMissed = 2;

    enum Phase { Roll, Choose, Watch }

    readonly int[] missed = new int[FlightBoard.Colors];
    /// <summary>For whom the server has played last, because he was away.</summary>
    readonly bool[] served = new bool[FlightBoard.Colors];
    Phase phase;
    int round, dice;
    long until, next;
    PLAY_FLY_RANK_Data rank = new();

    public FlightMatch(ServerCore server, IEnumerable<InfoFriend> players, bool friends = false) : base(server, CfgSmallGameMulti.AeroplaneChess, players, friends)
    {
        Board = new(server.Tables);
        Await(Phase.Roll);
        until = Now + Game.limitTm * 1000;
    }

    public FlightBoard Board { get; }
    int Turn => round % FlightBoard.Colors;
    /// <summary>The server plays for those who sleep, until they wake up.</summary>
    protected override bool IsAway(int seat) => IsServed(seat) || !IsHere(seat) || missed[seat] >= MostMissed;

    void Await(Phase what, int milliseconds = 600) => (phase, next) = (what, Now + milliseconds);

    SGFlyChessData Of(int plane) => new() { color = $"{FlightBoard.ColorOf(plane)}", index = plane, slot = Board.PlaceOf(plane) };

    protected override void ShowBoard(Player player)
    {
        if (SeatOf(player.Uid) is >= 0 and var own) missed[own] = 0;
        player.Send("PLAY_FLY_START", new PLAY_FLY_START_Data
        {
            infos = [.. Enumerable.Range(0, Count).Select(seat => new PLAY_FLY_START_Data.PlayerData
            {
                info = Who(seat),
                color = $"{(FlightColor)seat}",
                kill = new(Enumerable.Range(0, FlightBoard.Colors).Select(of => KeyValuePair.Create($"{(FlightColor)of}", Board.Captures(seat, of)))),
                win = Board.HomeOf(seat),
            })],
            planes = [.. Enumerable.Range(0, FlightBoard.Planes).Where(p => !Board.IsHome(p)).Select(Of)],
            round = round,
            roundMs = until,
            friends = IsOfFriends,
        });
        if (IsOver) return;
        ShowAway(player);
        if (phase != Phase.Roll) player.Send("PLAY_FLY_DICE", new PLAY_FLY_DICE_Data { dice = dice });
        // The others still watch what has come of it: until they have, nobody throws again.
        if (phase == Phase.Watch) player.Send("PLAY_FLY_MOVE", new FlyMoveData());
    }

    public void Roll(int seat)
    {
        // It was done for him while his line was broken.
        if (seat == Turn ? phase != Phase.Roll : served[seat]) return;
        Topic.Demand(seat == Turn && phase == Phase.Roll && Now < until + OnTheWay, "the dice are not there");
        (missed[seat], served[seat]) = (0, false);
        Throw();
    }

    void Throw()
    {
        dice = Server.Random.Next(1, 7);
        Tell("PLAY_FLY_DICE", new PLAY_FLY_DICE_Data { dice = dice });
        if (Board.Movable(Turn, dice).Count > 0) Await(Phase.Choose);
        else Await(Phase.Watch, Failed);
    }

    public void Move(int seat, int plane)
    {
        bool can = seat == Turn && phase == Phase.Choose && Now < until + OnTheWay && Board.Movable(seat, dice).Contains(plane);
        if (!can && served[seat]) return;
        Topic.Demand(can, $"plane {plane} cannot move");
        (missed[seat], served[seat]) = (0, false);
        Fly(plane);
    }

    void Fly(int plane)
    {
        var steps = Board.Move(plane, dice);
        Tell("PLAY_FLY_MOVE", new FlyMoveData { actions = steps });
        Await(Phase.Watch, Look + steps.Sum(s => s.action switch { FlyAction.Walk => dice * Step, FlyAction.Jump or FlyAction.Home or FlyAction.Captured => Jump, _ => Start }));
        if (!Board.HasWon(Turn)) return;
        var ranking = Board.Ranking();
        Tell("PLAY_FLY_RANK", rank = new() { uids = [.. ranking.Select(seat => Who(seat).fid)] });
        End(ranking.IndexOf);
    }

    protected override void ShowEnd(Player player) => player.Send("PLAY_FLY_RANK", rank);

    void Pass(bool again)
    {
        round += again ? FlightBoard.Colors : 1;
        Await(Phase.Roll);
        until = Now + Game.limitTm * 1000;
        Tell("PLAY_FLY_ROUND", new PLAY_FLY_ROUND_Data { round = round, roundMs = until });
    }

    public override void Tick()
    {
        if (phase == Phase.Watch) { if (Now >= next) Pass(again: dice == FlightBoard.Bonus); }
        else if (IsAway(Turn))
        {
            // Somebody who is there can still take the dice back.
            if (Now < next + (IsHere(Turn) ? Waking : 0)) return;
            served[Turn] = true;
            if (phase == Phase.Roll) Throw();
            else Fly(Board.Choose(Turn, dice, Server.Random));
        }
        else if (Now >= until + OnTheWay)
        {
            missed[Turn]++;
            // What has been thrown is not lost.
            if (phase == Phase.Choose) Fly(Board.Choose(Turn, dice, Server.Random));
            else Pass(again: false);
        }
    }

    protected override void Left(int seat) { }
}
