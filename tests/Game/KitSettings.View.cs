using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Tests.Game;

partial class KitSettings
{
    Toggle _music = null!;
    Field _code = null!;
    Label _number = null!;

    protected override Element View() => new Window("设置", width: 940, top: 230, gap: 32)
    {
        new Row(24) { new Picture("signs/music-on").Sized(64, 64), new Strong("音乐"), new Space(), (_music = new Toggle { OnChange = OnMusic }) },
        new Row(24) { new Picture("signs/sound-on").Sized(64, 64), new Strong("音效"), new Space(), new Toggle { OnChange = OnSound } },
        new Row(24) { new Picture("signs/language").Sized(64, 64), new Strong("语言"), new Space(), new Dropdown("简体中文", "繁體中文") { OnSelect = OnLanguage }.Sized(300, 0) },
        new Rule(),
        new Strong("兑换码"),
        new Row(24) { (_code = new Field("把兑换码写在这里")), new Button("兑换", OnRedeem, Kind.Main).Sized(208, 0) },
        new Row(24) { new Strong("玩家id"), (_number = new Label { Colour = Pal.Muted }), new Space(), new Button("复制", OnCopy, icon: "signs/copy").Sized(208, 68) },
        new Rule(),
        new Row(24, equal: true) { new Tile("signs/notice", "公告", OnNotice), new Tile("signs/friends", "玩家社区"), new Tile("signs/workshop", "修复资源") },
        new Row(24, equal: true) { new Tile("signs/info", "用户协议"), new Tile("signs/eye", "隐私协议"), new Tile("signs/log-out", "切换账号", OnAccount) },
    };
}
