using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class PLAY_FIVE_START_Handler : NetworkHandler<PLAY_FIVE_START_Data>
{
    protected override void Handle(PLAY_FIVE_START_Data d) =>
        (GameManager.StartMatch(CfgSmallGameMulti.FiveInARow, d.infos.OrderBy(p => p.color).Select(p => p.info), d.friends) as SGFiveSon)?.InitBattle(d);
}

public sealed class PLAY_FIVE_ROUND_Handler : NetworkHandler<FiveRoundData>
{
    protected override void Handle(FiveRoundData d) => (GameManager.Instance._smallGame as SGFiveSon)?.ProceedRound(d);
}

partial class NetworkManager
{
    /// <param name="ended">Also when the server has refused the stone.</param>
    public void PlayFiveRound(int x, int y, Action ended) => Request("PLAY_FIVE_ROUND", new PLAY_FIVE_ROUND_Data { x = x, y = y }, ended: ended);
}
