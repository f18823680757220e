using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Explains something with a text of the help table, and with pictures where there are some.</summary>
public sealed class UIDescription : Panel<UIDescription, string>
{
    readonly Picture _image = new();
    readonly Paragraph _content = new();
    readonly Round _btnLeft, _btnRight;
    readonly Window _window;
    readonly Row _others = new(16, wrap: true);
    List<string> _pictures = [];
    int _index;

    public UIDescription()
    {
        // Beside the picture: they turn it alone, not the text.
        var pictures = new Row(16) { (_btnLeft = new Round(Sign.Back, OnLeftClick)), _image, (_btnRight = new Round(Sign.Next, OnRightClick)) };
        _window = new Window("说明", 940) { pictures.Centred(), _content, _others };
    }

    protected override Element View() => _window;

    /// <summary>Opened by its type alone it tells how parcels are sent.</summary>
    protected override void Begin() => (_index, What) = (0, What ?? ConfigManager.Instance._cfgHelpTexts.Find(h => h.panels.Contains($"{UIType.Postal}"))?.id ?? "");

    public override void Refresh()
    {
        var help = ConfigManager.Instance.GetCfgHelpText(What);
        _window.Title = help?.title is { Length: > 0 } title ? title : "说明";
        _content.Text = GameTexts.ToColoredString(help?.Text("text") ?? "");
        _pictures = help?.image ?? [];
        // The same panel may have more to explain.
        var others = ConfigManager.Instance._cfgHelpTexts.Where(h => h != help && help?.panels.Intersect(h.panels).Any() == true).ToList();
        _others.Active = others.Count > 0;
        _others.Refill(others.Select(other => new Button(other.title, () => Explain(other.id)).Sized(0, 68)));
        ShowPage();
    }

    void Explain(string text)
    {
        (What, _index) = (text, 0);
        Refresh();
    }

    public void OnLeftClick() { if (_index > 0) _index--; ShowPage(); }
    public void OnRightClick() { if (_index < _pictures.Count - 1) _index++; ShowPage(); }

    void ShowPage()
    {
        _image.Active = _pictures.Count > 0;
        _btnLeft.Active = _btnRight.Active = _pictures.Count > 1;
        _image.Sized(_pictures.Count > 1 ? 620 : 800, _pictures.Count > 1 ? 388 : 500);
        if (_pictures.Count == 0) return;
        _image.Source = _pictures[_index];
        Offer(_btnLeft, _index > 0);
        Offer(_btnRight, _index < _pictures.Count - 1);
    }

    /// <summary>The picture stays where it is when one of them goes.</summary>
    static void Offer(Round way, bool there) => (way.Alpha, way.Touchable) = (there ? 1 : 0, there);
}
