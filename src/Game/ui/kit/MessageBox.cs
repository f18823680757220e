using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game.Ui;

/// <summary>
/// A question or message of one sentence; the button names what happens.
/// <code>
/// MessageBox.Ask("真的退租吗？", "温小满会在明天早上搬走。", "退租", OnMoveOut, Kind.Danger);
/// MessageBox.Tell("补货了", "小店的货架满了，去看看吧。");
/// </code>
/// It stands over everything else. Of several the newest is to be seen; the others come back one after the other.
/// </summary>
public sealed class MessageBox : Overlay
{
    const float Side = 56;

    readonly float width;
    readonly Frame frame;
    readonly Label title = new("", 40, true), text = new("", Ink.Body) { Wrap = true, Align = Place.Top };
    readonly Space air = new(14);
    readonly Space above = new(24);
    readonly Owned purse = new();
    readonly Button act = new("") { Name = "yes" }, cancel = new("");
    readonly Row actions;

    public MessageBox(float width = 760)
    {
        this.width = width;
        actions = new Row(24, equal: true) { cancel, act }.Centred();
        Add(frame = new Frame(new Column(0) { title.Centred(), air, text, above, purse.Centred(), new Space(46), actions }, width) { Above = 47, Below = 60, Side = Side, OverPage = true });
        (act.Tapped, cancel.Tapped) = (() => Done?.Invoke(), () => Cancelled?.Invoke());
        // Escape is the way out, or the only answer.
        OnClose = () => (cancel.Active ? cancel : act).Tap();
    }

    public Action? Done, Cancelled;
    protected override Element Front => frame;

    /// <param name="title">Empty where the sentence says it all.</param>
    /// <param name="no">The way out; without it there is one button.</param>
    public MessageBox Show(string title, string text, string yes, string? no = null, Kind kind = Kind.Main, PropData? cost = null)
    {
        ShowCost(cost);
        (this.title.Text, this.text.Text, act.Text, act.Kind, cancel.Text) = (title, text, yes, kind, no ?? "");
        this.title.Active = air.Active = title != "";
        this.text.FontSize = title == "" ? Ink.Strong : Ink.Body;
        // A question is there to be read.
        cancel.Active = act.Costs = no != null;
        actions.SizeDelta = new(no == null ? (width - 2 * Side - 24) / 2 : 0, 0);
        if (IsActive) ComeAgain();
        return this;
    }

    /// <summary>The sentence tells the price; below it the player sees what he has.</summary>
    public void ShowCost(PropData? cost)
    {
        above.Active = purse.Active = cost != null;
        if (cost != null) purse.Show(cost.itemType, cost.itemNum);
    }

    /// <param name="cancelled">The player took the way out.</param>
    /// <param name="cost">What a yes costs. It is only done when he can pay that.</param>
    /// <param name="lacks">Otherwise he is told what is missing, or this follows.</param>
    public static UIMessageBox.Message Ask(string title, string text, string yes, Action done, Kind kind = Kind.Main, string no = "再想想",
        Action? cancelled = null, CanvasLayer canvas = CanvasLayer.Message, PropData? cost = null, Action? lacks = null) => Show(new(title, text, yes, no, kind, done, cancelled, canvas, cost, lacks));

    public static UIMessageBox.Message Tell(string title, string text, Action? done = null, string yes = "好的", CanvasLayer canvas = CanvasLayer.Message) =>
        Show(new(title, text, yes, null, Kind.Main, done, null, canvas));

    static UIMessageBox.Message Show(UIMessageBox.Message message)
    {
        UIMessageBox.Show(message, message.Canvas);
        return message;
    }
}
