using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The game's own pages of text: "agreement" and "privacy". Pages of the web open in the browser.</summary>
public sealed class UIWebView : Panel<UIWebView, string>
{
    static readonly string[] pages = ["agreement", "privacy"];

    readonly Reading _text = new(936, 1560, left: 48);
    Tabs _tabs = null!;

    protected override Element View() => new Page("说明") { (_tabs = new Tabs("用户协议", "隐私协议") { OnSelect = Read }), _text, new Foot("papers") };

    public static void Show(string page)
    {
        if (pages.Contains(page)) Show(page, CanvasLayer.Top);
        else Host.OpenBrowser(page.StartsWith("http", StringComparison.Ordinal) ? page : "https://" + page);
    }

    protected override void Begin() => _tabs.Selected = Math.Max(0, Array.IndexOf(pages, What));
    public override void Refresh() => Read(_tabs.Selected);

    void Read(int page) => _text.Show(File.ReadAllText(ContentFiles.Find($"texts/{pages[page]}.txt")));
}
