using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Tells somebody who comes back what the house has earned meanwhile. It waits where it fell.</summary>
public sealed class UIOfflineReward : UIBaseFullRect
{
    readonly Picture _pig = new Picture().Sized(260, 260);
    readonly Price _num = new("M1", 0);

    protected override Element View() => new Dialog("欢迎回来", new Button("去收房租", OnRentClick, Kind.Main))
    {
        _pig.Centred(),
        new Paragraph("你不在的时候，公寓攒下了") { Align = Place.Top },
        _num.Centred(),
        new Note("房租在存钱罐里，别的落在设施旁边").Centred(),
        new Space(8),
    };

    public override void Open(params object[] args)
    {
        var game = GameManager.selfGame;
        _pig.Source = ConfigManager.Instance.GetCfgApartmentLevel(game.AptLv)?.pigRes ?? "";
        (_num.Amount, game._offlineBanana) = (game._offlineBanana, 0);
        if (!UIManager.InTutorial) base.Open(args);
    }

    void OnRentClick()
    {
        Close();
        GameRenderManager.Instance.ShowStorey(0);
    }
}
