using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Rules;

public sealed class TextTests : IDisposable
{
    readonly string content = Folders.Fresh();
    readonly App app;

    public TextTests()
    {
        Write("i18n/scn", """{"a": {"content": "毛球"}, "b": {"content": "香蕉"}}""");
        Write("i18n/tcn", """{"a": {"content": "毛球貓"}, "b": {"content": "香蕉"}}""");
        Write("i18nPatch/scn", """{"b": {"content": "大香蕉"}, "c": {"content": "新来的"}}""");
        app = new App(new AppOptions(content, Folders.Fresh()));
    }

    void Write(string table, string text)
    {
        var file = Path.Combine(content, "Json", table + ".json");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    [Fact]
    public void A_row_speaks_the_language_of_the_player()
    {
        var row = new CfgProp { i18n = new() { ["name"] = "a", ["descProp"] = "b", ["more"] = "c", ["lost"] = "d" } };
        Assert.Equal(["毛球", "大香蕉", "新来的", "d", ""], [row.Name, row.Desc, row.Text("more"), row.Text("lost"), row.Text("none")]);
        Assert.Equal("", new CfgProp().Name);

        string? heard = null;
        EventController.Register(EnumEvent.OnLocalizationChange, () => heard = row.Name);
        App.Current.Single<LocalizationManager>().ChangeLanguage("tcn");
        Assert.Equal("毛球貓", heard);
        Assert.Equal("c", row.Text("more"));
    }

    [Fact]
    public void The_chosen_language_is_kept_and_a_broken_table_stops_nothing()
    {
        app.Settings.Set("Language", "en");
        Write("i18n/en", "{broken");
        Assert.Equal("a", new LocalizationManager().GetStringByKey("a"));
        Write("i18nPatch/scn", """{"a": null}""");
        app.Settings.Set("Language", "tcn");
        Assert.Equal("毛球貓", new LocalizationManager().GetStringByKey("a"));
    }

    public void Dispose() => app.Dispose();
}
