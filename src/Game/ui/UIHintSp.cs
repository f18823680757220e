using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Announcements that slide through the screen, one after another.</summary>
public sealed class UIHintSp : Element
{
    readonly Queue<string> _msgs = [];
    Toast? _panel;

    public UIHintSp() => TakesTouch = false;

    public void AddMsg(string msg)
    {
        _msgs.Enqueue(msg);
        if (_panel == null) Show();
    }

    void Show()
    {
        var panel = new Toast(_msgs.Dequeue());
        _panel = panel;
        Add(panel.At(View.Seen.Right, 420));
        panel.MoveToX((View.Width - panel.Width) / 2, 0.3f, Ease.OutBack).Then(() =>
        {
            AudioManager.PlayAudioEffect(AudioNameEnum.Xinzhuke);
            panel.MoveToX(View.Seen.Left - panel.Width, 0.2f).After(1.25f).Then(() =>
            {
                panel.Destroy();
                _panel = null;
                if (_msgs.Count > 0) Show();
            });
        });
    }
}
