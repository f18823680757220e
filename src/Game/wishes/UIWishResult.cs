using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody whom the player can't see at the moment has got what he wished for.</summary>
public sealed class UILodgerWishResult : PrizePanel
{
    protected override Prize? PrizeFor(object? what) => what is WishTaskData wish && ConfigManager.Instance.GetCfgLodger(wish.lid) is { } lodger
        ? new Prize("心愿实现了", new UIAgentInfo().Show(AgentType.Lodger, wish.lid), lodger.Name, wish.Row.Finish, word: "真好") : null;
}
