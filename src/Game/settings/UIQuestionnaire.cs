using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>A letter to whoever runs the server. On the player's own computer it stays with him.</summary>
public sealed class UIQuestionnaire : Panel<UIQuestionnaire>
{
    const int Longest = 500;

    readonly Field _text = new("哪里好玩，哪里漏雨，都可以写", Longest, lines: true);

    protected override Element View() => new Dialog("意见箱", new Button("再想想", Close), new Button("寄出", OnSendClick, Kind.Main)) { _text.Sized(0, 420) };

    void OnSendClick()
    {
        if (_text.Text.Trim() == "") { Toast.Show("请输入内容"); return; }
        if (!GameManager.network.LoginDone) { Toast.Show("请登录后使用"); return; }
        GameManager.network.FeedbackPost(_text.Text, () =>
        {
            Toast.Show(GameManager.Instance.Elsewhere ? "您的问题反馈已提交" : "没有寄出去，和存档一起收在这台电脑里了");
            _text.Text = "";
            Close();
        });
    }
}
