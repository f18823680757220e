using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The texts of the tables in the player's language; one for each game.</summary>
public sealed class LocalizationManager
{
    const string Simplified = "scn", Traditional = "tcn";
    /// <summary>Characters of the panels' own words that no table has, and some that have another form there.</summary>
    static readonly (string, string)[] onlyInCode =
    [
        ("娇壮硕馈触", "嬌壯碩饋觸"), ("摇杆", "搖桿"), ("漏斗", "漏斗"), ("天台", "天台"), ("补签", "補簽"), ("历来", "歷來"), ("猫舍", "貓舍"), ("列表", "列表"), ("总表", "總表"),
        ("配置表", "配置表"), ("只用来", "只用來"), ("只装得下", "只裝得下"), ("只撑一次", "只撐一次"), ("、只在", "、只在"), ("星签到", "星簽到"), ("小家伙", "小傢伙"), ("扣时间", "扣時間"), ("扣几秒", "扣幾秒"),
    ];

    sealed class Entry { public string content = ""; }

    readonly Dictionary<string, Entry> texts = [];

    /// <summary>Name of the language's file: "scn" or "tcn".</summary>
    public string Language { get; private set; } = "";
    /// <summary>While it is set, every text from the tables reads so: the others stand in the code.</summary>
    public string? TestKey;

    public LocalizationManager() => Load(App.Current.Settings.Get("Language") is { Length: > 0 } stored ? stored : Simplified);

    /// <summary>The text of a key, or the key itself when the language lacks it.</summary>
    public string GetStringByKey(string key) => TestKey ?? texts.GetValueOrDefault(key)?.content ?? key;

    public void ChangeLanguage(string language)
    {
        App.Current.Settings.Set("Language", language);
        Load(language);
        EventController.Invoke(EnumEvent.OnLocalizationChange);
    }

    void Load(string language)
    {
        Language = language;
        texts.Clear();
        Read(language, texts);
        Fonts.Traditional = language == Traditional;
        App.Current.Pictures.Language = Fonts.Traditional ? language : "";
        var script = Fonts.Traditional ? Learn() : null;
        Fonts.Spelling = text => script == null ? Marks.Write(text) : script.Write(Marks.Write(text));
    }

    Script Learn()
    {
        var simplified = new Dictionary<string, Entry>();
        Read(Simplified, simplified);
        return new([.. simplified.Where(t => texts.GetValueOrDefault(t.Key)?.content.Length == t.Value.content.Length).Select(t => (t.Value.content, texts[t.Key].content)), .. onlyInCode]);
    }

    static void Read(string language, Dictionary<string, Entry> texts)
    {
        Add(ContentFiles.Find($"Json/i18n/{language}.json"), texts);
        var patch = ContentFiles.Find($"Json/i18nPatch/{language}.json");
        if (File.Exists(patch)) Add(patch, texts);
    }

    static void Add(string file, Dictionary<string, Entry> texts)
    {
        try
        {
            foreach (var (key, entry) in Json.Read<Dictionary<string, Entry?>>(File.ReadAllBytes(file)))
                if (entry != null) texts[key] = entry;
        }
        catch (Exception e) when (e is IOException or System.Text.Json.JsonException) { Log.Error($"Fail to load {file}: {e.Message}"); }
    }
}
