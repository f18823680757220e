using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Engine;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class ScriptTests
{
    [Fact]
    public void Whoever_reads_traditional_Chinese_sees_no_other()
    {
        using var player = new Player();
        player.Tap("设置");
        player.Picture("script-simplified");
        player.App.Single<LocalizationManager>().ChangeLanguage("tcn");
        player.Wait(0.2f);
        player.Picture("script-traditional");
        (string, string)[] texts =
        [
            ("设置音乐", "設置音樂"), ("网络异常，请稍后再试", "網絡異常，請稍後再試"), ("一只猫，只有一只", "一隻貓，只有一隻"), ("面条在桌面上", "麵條在桌面上"),
            ("修复工具", "修復工具"), ("公里", "公里"), ("不急的老梁", "不急的老梁"), ("住在公寓里", "住在公寓裡"), ("可以在「意见箱」里给主人写一句", "可以在「意見箱」裡給主人寫一句"), ("只會見面", "只會見面"), ("A1 / 30", "A1 / 30"),
            ("漏斗和补签", "漏斗和補簽"), ("历来最高的日历", "歷來最高的日曆"), ("天台，只装得下一只", "天台，只裝得下一隻"), ("猫舍舍不得怀表", "貓舍捨不得懷錶"), ("情报列表", "情報列表"),
            ("会飞的、只在夜里亮的", "會飛的、只在夜裡亮的"), ("看星星签到", "看星星簽到"), ("顶筐的小家伙", "頂筐的小傢伙"),
        ];
        foreach (var (simplified, traditional) in texts) Assert.Equal(traditional, Fonts.Spell(simplified));

        // Words that bring a gift are told in letters, as the player will write them.
        string told = File.ReadAllText(Path.Combine(Folders.Content, "Json/i18n/tcn.json"));
        Assert.All(ConfigManager.Instance._cfgRedeems, code => Assert.Contains(Fonts.Spell(code.content), told));

        void SeeTips(string words)
        {
            UITips.Show();
            player.Wait(0.3f);
            player.See(words);
            UITips.Dismiss();
            player.Wait(0.3f);
        }
        SeeTips("冰箱裡放幾份小吃");
        NoticeHint.Show(ConfigManager.Instance._cfgLodgers.Find(l => l.Name == "席擁擁")!, "{0}许下了新的心愿");
        GameRenderManager.Instance.ShowArea(EnumArea.WorldMap);
        player.See("大市場");
        player.App.Single<LocalizationManager>().ChangeLanguage("scn");
        player.See("大市场");
        Assert.Equal("设置", Fonts.Spell("设置"));
        SeeTips("冰箱里放几份小吃");
        UINotice.Show();
        player.Wait(0.3f);
        player.See("席拥拥许下了新的心愿");
        UINotice.Dismiss();
        (string, string)[] marks =
        [
            ("住得好吗?好,那就住下!", "住得好吗？好，那就住下！"), ("心情: 8:30, 还好...", "心情：8:30, 还好……"), ("...原来是“你”", "……原来是「你」"), ("一天后......", "一天后……"),
            ("晚安:)明天见:(", "晚安:)明天见:("), ("价格:(每份)", "价格：(每份)"), ("A1: 3.5, <color=#fe5454>满!!</color>", "A1: 3.5, <color=#fe5454>满！！</color>"),
        ];
        foreach (var (typed, shown) in marks) Assert.Equal(shown, Fonts.Spell(typed));
        player.Tap("背包");
        player.NoErrors();
    }

    /// <summary>Big5 has the characters that readers of traditional Chinese know, and no simplified ones.</summary>
    [Fact]
    public void No_text_of_the_code_stays_half_simplified()
    {
        using var player = new Player(enter: false);
        player.App.Single<LocalizationManager>().ChangeLanguage("tcn");
        var known = CodePagesEncodingProvider.Instance.GetEncoding(950, EncoderFallback.ReplacementFallback, DecoderFallback.ReplacementFallback)!;
        var foreign = from text in Texts()
                      let shown = Fonts.Spell(text)
                      from c in shown
                      where c is >= '\u4e00' and <= '\u9fff' && known.GetString(known.GetBytes([c])) != c.ToString()
                      select $"{c} in {shown}";
        Assert.Equal("", string.Join('\n', foreign));
    }

    static IEnumerable<string> Texts()
    {
        using var file = new PEReader(File.OpenRead(typeof(GameManager).Assembly.Location));
        var reader = file.GetMetadataReader();
        for (var text = MetadataTokens.UserStringHandle(0); ;)
        {
            text = reader.GetNextHandle(text);
            if (text.IsNil) yield break;
            yield return reader.GetUserString(text);
        }
    }
}
