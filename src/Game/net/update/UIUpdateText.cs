using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What is new in this version. After a login it leads on to what else the player should see.</summary>
public sealed class UIUpdateText : UIBaseFullRect
{
    readonly Reading _content = new(828);
    bool _popup;

    protected override Element View() => new Window("更新公告", 940, gap: 40)
    {
        _content,
        new Button("进去看看", Close, Kind.Main).Sized(320, 112).Centred(),
    };

    /// <summary>With any argument it stands in the row of panels after a login.</summary>
    public override void Open(params object[] args)
    {
        base.Open(args);
        _popup = args.Length > 0;
        if (ConfigManager.Instance._cfgUpdateText.LastOrDefault() is not { } news) return;
        App.Current.Settings.Set("update_text_id", news.id);
        _content.Show(news.content.Replace("\\n", "\n"));
    }

    public override void Hide()
    {
        base.Hide();
        if (_popup) GameManager.selfGame.ProceedPopup();
    }
}
