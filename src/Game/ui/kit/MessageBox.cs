using Lamplight.Engine;

namespace Lamplight.Game.Ui;

/// <summary>
/// A question or message of one sentence; the button names what happens.
/// <code>
/// MessageBox.Ask("真的退租吗？", "温小满会在明天早上搬走。", "退租", OnMoveOut, Kind.Danger);
/// MessageBox.Tell("补货了", "小店的货架满了，去看看吧。");
/// </code>
/// </summary>
public sealed class MessageBox : Overlay
{
    readonly Frame frame;
    readonly Button act;
    readonly Button? cancel;

    /// <param name="no">The way out; without it there is one button.</param>
    public MessageBox(string title, string text, string yes, string? no = null, Kind kind = Kind.Main, float width = 760)
    {
        act = new Button(yes, () => End(Done), kind);
        var actions = new Row(24, equal: true);
        if (no != null) actions.Add(cancel = new Button(no, () => End(Cancelled)));
        actions.Add(act);
        if (no == null) actions = (Row)actions.Sized((width - 136) / 2, 0).Centred();
        var body = new Column(0)
        {
            new Label(title, 40, true).Centred(),
            new Space(14),
            new Label(text, Ink.Body) { Wrap = true, Align = Place.Top },
            new Space(46),
            actions,
        };
        Add(frame = new Frame(body, width) { Above = 47, Below = 60, Side = 56 });
    }

    public Action? Done, Cancelled;
    protected override Element Front => frame;

    /// <summary>Asks over everything else.</summary>
    public static MessageBox Ask(string title, string text, string yes, Action done, Kind kind = Kind.Main, string no = "再想想") =>
        Show(new(title, text, yes, no, kind) { Done = done });

    public static MessageBox Tell(string title, string text, Action? done = null, string yes = "好的") =>
        Show(new(title, text, yes) { Done = done });

    static MessageBox Show(MessageBox box)
    {
        App.Current.Canvas(CanvasLayer.Message).Add(box);
        return box;
    }

    void End(Action? then) => Leave(() =>
    {
        Destroy();
        then?.Invoke();
    });

    protected override void OnActivated()
    {
        base.OnActivated();
        // Escape is the way out, or the only answer.
        OnClose = (cancel ?? act).Tap;
    }
}
