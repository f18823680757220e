using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The game's own pages of text: "agreement" and "privacy". Pages of the web open in the browser.</summary>
public sealed class UIWebView : UIBaseFullRect
{
    static readonly string[] pages = ["agreement", "privacy"];

    readonly Reading _text = new(936, 1560, left: 48);
    Tabs _tabs = null!;

    protected override Element View() => new Page("说明") { (_tabs = new Tabs("用户协议", "隐私协议") { OnSelect = Read }), _text };

    public override void Open(params object[] args)
    {
        var page = args is [string name, ..] ? name : "";
        int own = Array.IndexOf(pages, page);
        if (own < 0)
        {
            Host.OpenBrowser(page.StartsWith("http", StringComparison.Ordinal) ? page : "https://" + page);
            return;
        }
        base.Open(args);
        _tabs.Selected = own;
        Read(own);
    }

    void Read(int page) => _text.Show(File.ReadAllText(ContentFiles.Find($"texts/{pages[page]}.txt")));
}
