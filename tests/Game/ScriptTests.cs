using Lamplight.Engine;
using Lamplight.Game;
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
            ("修复工具", "修復工具"), ("公里", "公里"), ("住在公寓里", "住在公寓裡"), ("只會見面", "只會見面"), ("A1 / 30", "A1 / 30"),
        ];
        foreach (var (simplified, traditional) in texts) Assert.Equal(traditional, Fonts.Spell(simplified));

        player.App.Single<LocalizationManager>().ChangeLanguage("scn");
        Assert.Equal("设置", Fonts.Spell("设置"));
        (string, string)[] marks =
        [
            ("住得好吗?好,那就住下!", "住得好吗？好，那就住下！"), ("心情: 8:30, 还好...", "心情：8:30, 还好……"), ("...原来是“你”", "……原来是「你」"),
            ("A1: 3.5, <color=#fe5454>满!!</color>", "A1: 3.5, <color=#fe5454>满！！</color>"),
        ];
        foreach (var (typed, shown) in marks) Assert.Equal(shown, Fonts.Spell(typed));
        player.Tap("背包");
        player.NoErrors();
    }
}
