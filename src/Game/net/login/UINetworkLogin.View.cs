using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UINetworkLogin
{
    const int LongestPhone = 15;

    Field _ipZone = null!, _ipUser = null!, _ipPss = null!;
    Button _btnCode = null!;

    protected override Element View() => new Dialog("手机登录", new Button("不了", Close), new Button("进门", OnConfirmClick, Kind.Main))
    {
        new Strong("手机号"),
        new Row { (_ipZone = new Field("86", 4) { IsCode = true }).Sized(140, 0), (_ipUser = new Field("手机号码", LongestPhone) { IsCode = true }) },
        new Strong("验证码"),
        new Row { (_ipPss = new Field("问服务器主人要") { IsCode = true, OnEnter = () => Control.PressMain(this) }), (_btnCode = new Button("发送", OnCodeClick)).Sized(240, 0) },
        new Space(8),
    };
}
