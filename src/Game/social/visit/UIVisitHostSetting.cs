using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The board beside the door: what guests are greeted with.</summary>
public sealed class UIVisitHostSetting : Panel<UIVisitHostSetting>
{
    readonly TextField _input = new() { Hint = "欢迎来到我的公寓~", Longest = VISIT_GIFT_SEND_Data.Longest, Lines = true };

    static GameData Own => GameManager.selfGame;

    protected override Element View() => new Dialog("欢迎语", new Button("算了", Close), new Button("挂上", OnConfirmClick, Kind.Main))
    {
        new Element { new Print("visit/welcome").Fill(), _input.Box(160, 92, 508, 132) }.Sized(828, 414),
        new Paragraph($"客人一进门就会看到，最多{VISIT_GIFT_SEND_Data.Longest}个字。") { Align = Place.Top },
    };

    protected override void Begin()
    {
        _input.Text = Own.VisitStr;
        if (Own.VisitStr == "") GameManager.network.VisitWelcomeData(Refresh);
    }

    public override void Refresh() { if (_input.Text == "") _input.Text = Own.VisitStr; }

    void OnConfirmClick()
    {
        var words = _input.Text.Trim();
        if (words == "" || words == Own.VisitStr) { Close(); return; }
        GameManager.network.VisitWelcomeSet(words, () =>
        {
            Close();
            UIVisitHost.Shown?.Refresh();
            UIManager.ShowHint("修改成功", 3);
        });
    }
}
