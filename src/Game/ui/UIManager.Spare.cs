using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

public enum UIOperate { Show, Hide }

/// <summary>The buttons of a message, and which of them was pressed.</summary>
public enum UIMessageBoxBtnStat { ok, ok_cancel }

// Nothing in the game asks for these now. Code patches may, so they go on working.
partial class UIManager
{
    public static UIBase? Command(UIOperate operate, UIType type, CanvasLayer canvas, params object[] args) =>
        operate == UIOperate.Show ? Show(type, canvas, args.FirstOrDefault()) : Hide(type);

    public static void RefreshTargetUI(UIType type) => GetActiveUI(type)?.Refresh();

    public static void ShowItemEffectWorld(string picture, bool toMoney, Vector2 worldPos, Action? callback = null, float burst = 90, float delay = 0) =>
        ShowItemEffect(picture, toMoney, App.Current.World.Camera.ToScreen(worldPos), callback, burst, delay);

    public static void ShowMessage(string content, UIMessageBoxBtnStat stat = UIMessageBoxBtnStat.ok, Action<UIMessageBoxBtnStat>? callback = null,
        CanvasLayer canvas = CanvasLayer.Message, string confirm = "确定")
    {
        if (stat == UIMessageBoxBtnStat.ok) MessageBox.Tell("", content, () => callback?.Invoke(UIMessageBoxBtnStat.ok), confirm, canvas);
        else MessageBox.Ask("", content, confirm, () => callback?.Invoke(UIMessageBoxBtnStat.ok), cancelled: () => callback?.Invoke(UIMessageBoxBtnStat.ok_cancel), canvas: canvas);
    }

    public static void ShowMessageCost(string content, UIMessageBoxBtnStat stat, Action<UIMessageBoxBtnStat>? callback, int costNum, string cost, string confirm = "确定") =>
        MessageBox.Ask("", content, confirm, () => callback?.Invoke(UIMessageBoxBtnStat.ok), cancelled: () => callback?.Invoke(UIMessageBoxBtnStat.ok_cancel), cost: new(cost, costNum));
}
