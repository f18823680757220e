using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Some servers may only let players in whose age they know.</summary>
public sealed class UINetworkAAS : Panel<UINetworkAAS>
{
    const int IdLength = 18;

    readonly Field _ipName = new("身份证上的名字");
    Field _ipId = null!;

    protected override Element View() => new Dialog("实名认证", new Button("不了", Close), new Button("认证", OnConfirmClick, Kind.Main))
    {
        new Paragraph("这个服务器要先知道你的年龄。名字和号码只用来核对，那里只记下你的生日。"),
        _ipName,
        (_ipId = new Field("18 位身份证号", IdLength) { IsCode = true, OnEnter = () => Control.PressMain(this) }),
        new Space(8),
    };

    public void OnConfirmClick()
    {
        if (_ipName.Text == "") Toast.Show("名字不能为空");
        else if (_ipId.Text == "") Toast.Show("身份证号不能为空");
        else if (_ipId.Text.Length != IdLength) Toast.Show("身份证号错误");
        else WebPages.Post("/aas/aas_auth", OnAnswer, ("name", _ipName.Text), ("idNum", _ipId.Text), ("uid", GameSaveLoad.UUID));
    }

    sealed class Answer { public int status = int.MinValue; }

    void OnAnswer(HttpCall call)
    {
        if (WebPages.Read<Answer>(call) is not { } answer) return;
        Toast.Show(answer.status switch
        {
            0 or 1 => "认证成功",
            2 => "认证失败",
            -1 => "服务器忙，请稍后重试",
            -2 => "未知错误",
            // Without a number the answer is meant to be read.
            int.MinValue => call.Text,
            _ => "",
        });
        if (answer.status is not (0 or 1)) return;
        Close();
        GameManager.login.TryLogin();
    }
}
