using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>All messages that wait for an answer. The newest one is to be seen; the older ones come back when it has been answered.</summary>
public sealed class UIMessageBox : Panel<UIMessageBox, UIMessageBox.Message>
{
    /// <param name="No">Null where there is only one answer.</param>
    /// <param name="Cost">What a yes costs. Who has too few bananas is offered a way to earn them.</param>
    /// <param name="Lacks">Follows in place of <paramref name="Done"/> when he has too little by then; without it he is told what is missing.</param>
    public sealed record Message(string Title, string Text, string Yes, string? No, Kind Kind, Action? Done, Action? Cancelled, CanvasLayer Canvas, PropData? Cost = null, Action? Lacks = null)
    {
        /// <summary>What was asked has settled itself.</summary>
        public void TakeBack() => UIMessageBox.Shown?.Remove(this);
    }

    readonly List<Message> _msgList = [];
    readonly MessageBox _box = new();

    protected override Element View()
    {
        (_box.Done, _box.Cancelled) = (OnClickConfirm, OnClickCancel);
        return _box;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnCurrencyChange, _ => { if (_msgList is [.., var message]) _box.ShowCost(message.Cost); });
    }

    protected override void Begin()
    {
        var message = What;
        _msgList.Add(message);
        Asks(message.TakeBack);
        if (What.Cost is { itemType: Coins.Bananas } bananas) ShowBananaBanner(bananas.itemNum - GameManager.game.Money);
    }

    public override void Refresh()
    {
        if (_msgList is not [.., var (title, text, yes, no, kind, _, _, _, cost, _)]) return;
        _box.Show(title, text, yes, no, kind, cost);
        // One that lies over the waiting for the server must not be buried under it by a later one.
        var canvas = _msgList.Max(m => m.Canvas);
        if (canvas != GetCanvas) SetCanvas(canvas);
    }

    public void OnClickConfirm() => Answer(m => m.Cost is { } cost && UIProp.Owned(cost.itemType) < cost.itemNum
        ? m.Lacks ?? (() => UIManager.ShowHint($"{ConfigManager.Instance.GetCfgProp(cost.itemType)?.Name}不足")) : m.Done);
    void OnClickCancel() => Answer(m => m.Cancelled);

    void Answer(Func<Message, Action?> answer)
    {
        if (_msgList is not [.., var message]) return;
        Remove(message);
        answer(message)?.Invoke();
    }

    void Remove(Message message)
    {
        // Answered and taken back at the same time it is gone already.
        int at = _msgList.LastIndexOf(message);
        if (at < 0) return;
        bool seen = at == _msgList.Count - 1;
        _msgList.RemoveAt(at);
        if (_msgList.Count == 0) Close();
        else if (seen) Refresh();
    }

    /// <summary>Taken back from outside the newest needs no answer any more; the older ones do.</summary>
    public override void Hide()
    {
        if (_msgList.Count > 0) _msgList.RemoveAt(_msgList.Count - 1);
        base.Hide();
        if (_msgList.Count == 0) return;
        Refresh();
        Active = true;
    }
}
