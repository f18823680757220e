using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The lobby, with the desk where lodgers ask for a room.</summary>
public sealed class AreaHall() : AreaScene(EnumArea.Hall)
{
    public override void Refresh()
    {
        base.Refresh();
        var game = GameManager.game;
        this["house-sign"]?.Write(game._nickName, Pal.Cream.Light);
        this["desk"]?.Write("前台", Pal.Ink);
        this["lease-board"]?.Write("招租中", Pal.Brick.Dark);
        this["tips"]?.State = game._lodgerTip switch { < 1 => "0", < 500 => "1", _ => "2" };
        this["fairy"]?.Active = GameManager.SelfSave && game.IsTutorialDone(EnumTutorial.Rest) && game.IsTutorialDone(EnumTutorial.Visit);
    }

    /// <summary>Who asks for a room, and what the front desk has heard.</summary>
    public void OnLeaseNpcClick()
    {
        if (GameManager.SelfSave && GameManager.game.IsTutorialDone(EnumTutorial.Lease)) UIManager.Show(UIType.LeaseInformation, CanvasLayer.Top);
    }
}
