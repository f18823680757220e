using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A store that somebody carries with him.</summary>
public abstract class UIStoreCarried<TSelf> : UIStoreBase<TSelf> where TSelf : UIStoreCarried<TSelf>
{
    protected override string ShopId => UINPCStore.Groceries;
}

/// <summary>Groceries, and what helps against a cold, from somebody who carries them through the town.</summary>
public sealed class UINPCStore : UIStoreCarried<UINPCStore>
{
    internal const string Groceries = "S071";

    /// <summary>He has come with the first meal, and stays in the hall.</summary>
    internal static bool IsThere => GameManager.SelfSave && GameManager.game.IsTutorialDone(EnumTutorial.Food);

    protected override (string, string) Keeper => ("shops/head-pedlar", "扁担两头永远不平。\n路不平嘛。");
    protected override Element? Foot => new Button("旧货也收", () => UINPCRecycle.Show()).Sized(360, 84).Centred();
}

/// <summary>The same by night, under a lantern.</summary>
public sealed class UIStoreDrug : UIStoreCarried<UIStoreDrug>
{
    protected override string Called => "夜摊";
    protected override (string, string) Keeper => ("shops/head-night", "只收零钱，\n只说半句……");
}
