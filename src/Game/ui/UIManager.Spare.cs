using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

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
        MessageBox.Ask("", content, confirm, () => callback?.Invoke(UIMessageBoxBtnStat.ok), cancelled: () => callback?.Invoke(UIMessageBoxBtnStat.ok_cancel), cost: new(cost, costNum),
            lacks: () => callback?.Invoke(UIMessageBoxBtnStat.ok));

    public static void ShowNumAni(Node target, string text) => App.Current.Canvas(CanvasLayer.Normal).Add(new UINumAni(() => Over(target), text));
    public static void ShowCurrencyReward(string currency, int num, Action? taken = null) => ShowReward(ConfigManager.Instance.GetCurrencyProp(currency), num, taken);
    public static void ResetWorld() { foreach (var panel in Panels.Values.ToArray()) panel.ResetWorld(); }

    /// <summary>For a moment all is black, then the world comes back.</summary>
    public static void ShowBlackEffect()
    {
        var black = new Darkness().Fill();
        App.Current.Canvas(CanvasLayer.Message).Add(black);
        AudioManager.PlayAudioEffect(AudioNameEnum.Voice_Soul);
        black.FadeTo(0, 1).After(0.5f).Then(black.Destroy);
    }

    sealed class Darkness : Part { protected override void Paint(SkiaSharp.SKCanvas c) => Ink.Fill(c, Rect, 0, SkiaSharp.SKColors.Black); }

    /// <summary>An announcement that slides through the screen; the next one waits.</summary>
    public static void ShowHintSp(string msg)
    {
        var canvas = App.Current.Canvas(CanvasLayer.Network);
        if (canvas.First<UIHintSp>() is not { } hints) canvas.Add(hints = new UIHintSp().Fill());
        hints.AddMsg(msg);
    }

    /// <summary>A word at a thing of the scene or of a panel, which goes along with it.</summary>
    /// <param name="single">All others go.</param>
    public static void ShowBubble(Node target, string content, bool single = true, float time = 2)
    {
        if (single) Tooltip.HideAll();
        Tooltip.Follow(target, content, time);
    }
}
