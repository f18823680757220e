using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UISetting
{
    const float Right = 420;

    Slider _music = null!, _effects = null!;
    Dropdown _language = null!;
    Toggle _still = null!, _fullScreen = null!, _remind = null!;
    Field _codeInput = null!;
    Button _redeem = null!;
    Strong _name = null!, _uid = null!;
    Row _account = null!, _own = null!;
    Tile _letter = null!, _leave = null!;

    protected override Element View() => new Window("设置", width: 940, gap: 28)
    {
        new CheatTaps().Box(200, 30, 540, 70),
        Line("music-on", "音乐", (_music = new Slider { OnChange = ChangeMuiscVolume }).Sized(Right, 0)),
        Line("sound-on", "音效", (_effects = new Slider { OnChange = ChangeEffectVolume }).Sized(Right, 0)),
        Line("language", "语言", (_language = new Dropdown("繁體中文", "简体中文") { OnSelect = OnLanguageChange }).Sized(Right, 0)),
        Line("move", "少些动画", _still = new Toggle { OnChange = still => Motion.Less = still }),
        Line("zoom-in", "全屏", _fullScreen = new Toggle { OnChange = full => App.Current.FullScreen = full }),
        Line("bell", "最小化时提醒", _remind = new Toggle { OnChange = on => GameSaveLoad.PushEnable = on }),
        new Rule(),
        new Row(24) { (_codeInput = new Field("把兑换码写在这里", 64) { OnEnter = () => _redeem.Press() }), (_redeem = new Button("兑换", OnRedeemClick, Kind.Main)).Sized(208, 0) },
        (_own = new Row(24) { (_name = new Strong()), new Space(), new Button("改名", OnNameClick, icon: "signs/edit").Sized(208, 68) }),
        (_account = new Row(24) { (_uid = new Strong()), new Space(), new Button("复制", OnCopyClick, icon: "signs/copy").Sized(208, 68) }),
        new Rule(),
        new Row(24, equal: true) { new Tile("signs/notice", "公告", OnNoticeClick), (_letter = new Tile("signs/mail", "意见箱", OnLetterClick)), new Tile("signs/workshop", "修复资源", OnRepairClick) },
        new Row(24, equal: true) { new Tile("signs/info", "用户协议", OnAgreementClick), new Tile("signs/lock", "隐私协议", OnPrivacyClick), new Tile("signs/account", "切换账号", OnChangeClick), (_leave = new Tile("signs/log-out", "回到门口", OnLeaveClick)) },
    };

    static Row Line(string sign, string name, Element control) => new(24) { new Picture("signs/" + sign).Sized(64, 64), new Strong(name), new Space(), control };
}
