using Lamplight.Engine;

namespace Lamplight.Game;

public enum UIOperate { Show, Hide }

partial class UIManager
{
    public static UIBase? Command(UIOperate operate, UIType type, CanvasLayer canvas, params object[] args) =>
        operate == UIOperate.Show ? Show(type, canvas, args.FirstOrDefault()) : Hide(type);

    public static void RefreshTargetUI(UIType type) => GetActiveUI(type)?.Refresh();
}
