using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

public enum UIOperate { Show, Hide }

// Nothing in the game asks for these now. Code patches may, so they go on working.
partial class UIManager
{
    public static UIBase? Command(UIOperate operate, UIType type, CanvasLayer canvas, params object[] args) =>
        operate == UIOperate.Show ? Show(type, canvas, args.FirstOrDefault()) : Hide(type);

    public static void RefreshTargetUI(UIType type) => GetActiveUI(type)?.Refresh();

    public static void ShowItemEffectWorld(string picture, bool toMoney, Vector2 worldPos, Action? callback = null, float burst = 90, float delay = 0) =>
        ShowItemEffect(picture, toMoney, App.Current.World.Camera.ToScreen(worldPos), callback, burst, delay);
}
