using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The buttons of a message, and which of them was pressed.</summary>
public enum UIMessageBoxBtnStat { ok, ok_cancel }

/// <summary>A sentence with one button or two. The newest one stands on top; older ones come back when it has been answered.</summary>
public sealed class UIMessageBox : UIBaseFullRect
{
    public sealed record Message(string Content, UIMessageBoxBtnStat Stat, Action<UIMessageBoxBtnStat>? Callback, string Confirm);

    readonly Stack<Message> _msgList = [];
    readonly Label _content = new(size: Ink.Strong) { Wrap = true, Align = Place.Centre };
    Button _confirm = null!, _cancel = null!;
    Window _window = null!;

    protected override Element View() => _window = new Window("提示", 940, gap: 48)
    {
        _content,
        new Row(24, equal: true)
        {
            (_cancel = new Button("再想想", OnClickCancel)).Sized(0, 112),
            (_confirm = new Button("", OnClickConfirm, Kind.Main)).Sized(0, 112),
        },
    };

    protected override void OnCreated()
    {
        base.OnCreated();
        _window.OnClose = OnClickCancel;
    }

    public override void Open(params object[] args)
    {
        _msgList.Push((Message)args[0]);
        base.Open(args);
        Refresh();
    }

    public override void Refresh()
    {
        if (!_msgList.TryPeek(out var message)) return;
        _content.Text = message.Content;
        _confirm.Text = message.Confirm;
        _window.Closes = _cancel.Active = message.Stat == UIMessageBoxBtnStat.ok_cancel;
    }

    public void OnClickConfirm() => Answer(UIMessageBoxBtnStat.ok);
    public void OnClickCancel() => Answer(UIMessageBoxBtnStat.ok_cancel);

    void Answer(UIMessageBoxBtnStat answer)
    {
        if (!_msgList.TryPop(out var message)) return;
        if (_msgList.Count > 0) Refresh();
        else Close();
        message.Callback?.Invoke(answer);
    }

    /// <summary>A message that is taken back from outside needs no answer any more; the older ones do.</summary>
    public override void Hide()
    {
        _msgList.TryPop(out _);
        base.Hide();
        if (_msgList.Count == 0) return;
        Active = true;
        Refresh();
    }
}
