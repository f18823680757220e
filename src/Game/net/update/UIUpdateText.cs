using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What is new in this version. In the row of panels after a login it leads on to the next one.</summary>
public sealed class UIUpdateText : Panel<UIUpdateText, bool>
{
    readonly Reading _content = new(828);
    Button _read = null!;

    protected override Element View() => new Window("更新公告", 940, gap: 40)
    {
        _content,
        (_read = new Button("", Close, Kind.Main).Sized(320, 112)).Centred(),
    };

    public override void Refresh()
    {
        _read.Text = What ? "进去看看" : "知道了";
        if (ConfigManager.Instance._cfgUpdateText.LastOrDefault() is not { } news) return;
        App.Current.Settings.Set("update_text_id", news.id);
        _content.Show(news.content.Replace("\\n", "\n"));
    }

    public override void Hide()
    {
        base.Hide();
        if (What) GameManager.selfGame.ProceedPopup();
    }
}
