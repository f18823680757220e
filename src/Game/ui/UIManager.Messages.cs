using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UIManager
{
    /// <summary>A short word that goes away by itself. Names in braces are filled in.</summary>
    public static void ShowHint(string hint) => Toast.Show(GameTexts.GetPatternText(hint));

    /// <summary>What the player has just got, for him to take with a touch.</summary>
    public static void ShowReward(IEnumerable<PropData> gifts, Action? taken = null) =>
        Reward.Show("获得", [.. gifts.Where(g => !g.IsLeaseInfo && ConfigManager.Instance.GetCfgProp(g.itemType) != null).Select(g => Gift.Of(g.itemType, g.itemNum))], taken);

    /// <summary>Something that the player has to answer before he goes on.</summary>
    /// <param name="confirm">What the acting button says: the result, where there is one.</param>
    public static void ShowMessage(string content, UIMessageBoxBtnStat stat = UIMessageBoxBtnStat.ok, Action<UIMessageBoxBtnStat>? callback = null,
        CanvasLayer canvas = CanvasLayer.Message, string confirm = "确定") =>
        Show(UIType.MessageBox, canvas, new UIMessageBox.Message(content, stat, callback, confirm));
}
