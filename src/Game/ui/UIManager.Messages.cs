using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UIManager
{
    /// <summary>A short word that goes away by itself. Names in braces are filled in.</summary>
    public static void ShowHint(string hint) => Toast.Show(GameTexts.GetPatternText(hint));

    /// <summary>Something that the player has to answer before he goes on.</summary>
    /// <param name="confirm">What the acting button says: the result, where there is one.</param>
    public static void ShowMessage(string content, UIMessageBoxBtnStat stat = UIMessageBoxBtnStat.ok, Action<UIMessageBoxBtnStat>? callback = null,
        CanvasLayer canvas = CanvasLayer.Message, string confirm = "确定") =>
        Show(UIType.MessageBox, canvas, new UIMessageBox.Message(content, stat, callback, confirm));
}
