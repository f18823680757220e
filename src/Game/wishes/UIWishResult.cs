using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody whom the player can't see at the moment has got what he wished for.</summary>
public sealed class UILodgerWishResult : PrizePanel<UILodgerWishResult, (string Lodger, string Words)>
{
    protected override Prize? PrizeFor((string Lodger, string Words) wish) => ConfigManager.Instance.GetCfgLodger(wish.Lodger) is { } lodger
        ? new Prize("心愿实现了", new UIAgentInfo().Show(AgentType.Lodger, lodger.id), lodger.Name, wish.Words, word: "真好", moment: Moment.Wish) : null;
}
