using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Game;

/// <summary>A panel as the game's panels are written: here what it does, in the other file how it is put together.</summary>
sealed partial class KitSettings : Panel<KitSettings>
{
    public readonly List<string> Done = [];

    public override void Refresh()
    {
        _music.On = true;
        _number.Text = "10086254";
    }

    void OnMusic(bool on) => Done.Add($"music {on}");
    void OnSound(bool on) => Done.Add($"sound {on}");
    void OnLanguage(int language) => Done.Add($"language {language}");
    void OnRedeem() => Done.Add("redeem " + _code.Text);
    void OnCopy() => Toast.Show("抄好了");
    void OnNotice() => Done.Add("notice");
    void OnAccount() => MessageBox.Ask("换个账号？", "这栋楼会留在原处等你。", "切换", () => Done.Add("account"));
}

public sealed class KitPanelTests : EngineTest
{
    readonly KitSettings panel = new();

    public KitPanelTests()
    {
        panel.SetCanvas(CanvasLayer.Normal);
        panel.Open(null);
        Run(0.5f);
    }

    void Tap(string text)
    {
        var found = Enum.GetValues<CanvasLayer>().SelectMany(l => App.Canvas(l).All<Element>()).Last(e => e.Says == text || e.Name == text).ScreenRect;
        Fingers.Down(new(found.MidX, found.MidY));
        App.Step(1 / 60f);
        Fingers.Up(new(found.MidX, found.MidY));
        Run(0.5f);
    }

    [Fact]
    public void A_panel_is_put_together_from_parts()
    {
        using var picture = App.Picture(1080, 1920);
        Artifact.Save("kit-settings", picture);
        Tap("简体中文");
        using var open = App.Picture(1080, 1920);
        Artifact.Save("kit-settings-open", open);
        Tap("繁體中文");
        Tap("把兑换码写在这里");
        App.Input.Write("慢半拍");
        Tap("兑换");
        Tap("公告");
        Tap("切换账号");
        using var asked = App.Picture(1080, 1920);
        Artifact.Save("kit-settings-asked", asked);
        Tap("切换");
        Assert.Equal("language 1, redeem 慢半拍, notice, account", string.Join(", ", panel.Done));
    }
}
