using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class PLAY_FLY_START_Handler : NetworkHandler<PLAY_FLY_START_Data>
{
    protected override void Handle(PLAY_FLY_START_Data d) => (GameManager.StartMatch(CfgSmallGameMulti.AeroplaneChess, d.infos.Select(p => p.info), d.friends) as SGFlightChess)?.InitBattle(d);
}

/// <summary>What comes in a match, as long as it is on the screen.</summary>
public abstract class FlightHandler<T> : NetworkHandler<T> where T : class, new()
{
    protected static SGFlightChess? Game => GameManager.Instance._smallGame as SGFlightChess;
}

public sealed class PLAY_FLY_DICE_Handler : FlightHandler<PLAY_FLY_DICE_Data> { protected override void Handle(PLAY_FLY_DICE_Data d) => Game?.OnlineSetDice(d.dice); }
public sealed class PLAY_FLY_MOVE_Handler : FlightHandler<FlyMoveData> { protected override void Handle(FlyMoveData d) => Game?.ProceedMove(d.actions); }
public sealed class PLAY_FLY_ROUND_Handler : FlightHandler<PLAY_FLY_ROUND_Data> { protected override void Handle(PLAY_FLY_ROUND_Data d) => Game?.ProceedRound(d); }
public sealed class PLAY_FLY_RANK_Handler : FlightHandler<PLAY_FLY_RANK_Data> { protected override void Handle(PLAY_FLY_RANK_Data d) => Game?.SettleOnlineResult(d.uids); }

partial class NetworkManager
{
    public void PlayFlyDice() => Request("PLAY_FLY_DICE");
    public void PlayFlyMove(int index) => Request("PLAY_FLY_MOVE", new PLAY_FLY_MOVE_Data { index = index });
}
