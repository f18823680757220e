using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The last tram waits: the player is asked before he leaves.</summary>
public sealed class UIVisitGuestExit : Panel<UIVisitGuestExit>
{
    protected override Element View() => new Dialog("回家吗？", new Button("再逛逛", Close), new Button("坐车回家", OnConfirmClick, Kind.Main))
    {
        new Print("visit/going-home").Sized(828, 394),
        new Paragraph("电车在门口等你，喷嚏也不会把它吹走。") { Align = Place.Top },
    };

    public void OnConfirmClick()
    {
        Close();
        GoHome();
    }

    public static void GoHome() => GameManager.Instance.EndVisit(EnumArea.Visit);
}
