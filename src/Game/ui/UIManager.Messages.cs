using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UIManager
{
    /// <summary>A short word that goes away by itself. Names in braces are filled in.</summary>
    public static void ShowHint(string hint, float delayTime = Messages.Usual) => Toast.Show(GameTexts.PutNames(hint), stay: delayTime);

    public static void ShowUnbuilt() => ShowHint("这里还在布置，过些日子再来吧");

    /// <summary>Says why a thing of the scene cannot be used yet.</summary>
    public static void ShowUnlockHint(Node target, string hint) => Tooltip.Follow(target, hint);

    /// <summary>What the player has just got, for him to take with a touch.</summary>
    public static void ShowReward(IEnumerable<PropData> props, Action? taken = null, string title = "获得", Element? crown = null, Prelude? prelude = null) =>
        UIReward.Show(new([.. props], taken, title, crown, prelude), CanvasLayer.Message);

    public static void ShowReward(string prop, int num, Action? taken = null) => ShowReward([new(prop, num)], taken);
}
