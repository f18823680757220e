using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UIManager
{
    const string Refused = "weijiesuo";

    /// <summary>A short word that goes away by itself. Names in braces are filled in.</summary>
    public static void ShowHint(string hint, float delayTime = Messages.Usual) => Toast.Show(GameTexts.PutNames(hint), stay: delayTime);

    /// <summary>Says why something cannot be used yet.</summary>
    public static void Refuse(string why)
    {
        AudioManager.PlayCustomAudioEffect(Refused);
        ShowHint(why);
    }

    /// <summary>The same, beside a thing of the scene.</summary>
    public static void ShowUnlockHint(Node target, string hint)
    {
        AudioManager.PlayCustomAudioEffect(Refused);
        Tooltip.Follow(target, hint);
    }

    public static void ShowUnbuilt() => ShowHint("这里还在布置，过些日子再来吧");

    /// <summary>What the player has just got, for him to take with a touch.</summary>
    public static void ShowReward(IEnumerable<PropData> props, Action? taken = null, string title = "获得", Element? crown = null, Prelude? prelude = null) =>
        UIReward.Show(new([.. props], taken, title, crown, prelude), CanvasLayer.Message);

    public static void ShowReward(string prop, int num, Action? taken = null) => ShowReward([new(prop, num)], taken);
}
