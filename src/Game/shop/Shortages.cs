using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Says that there are too few bananas. The panel that wanted them stays where it is.</summary>
public sealed class UIBananaShortage : Panel<UIBananaShortage>
{
    protected override Element View() => new Element();

    protected override void Appear() => UIManager.ShowHint("香蕉不足");
}

/// <summary>Too few diamonds: the mall has some. It may be told what to do after the way there.</summary>
public sealed class UIDiamondShortage : Panel<UIDiamondShortage, Action?>
{
    readonly Paragraph _words = new() { Align = Place.Top };
    Button _mall = null!;

    protected override Element View() => new Dialog("钻石不够了", new Button("再想想", Close), _mall = new Button("去商城", JumpToHall, Kind.Main))
    {
        new Picture("shops/diamonds-2").Sized(240, 240).Centred(),
        _words,
    };

    public override void Refresh()
    {
        _mall.Active = GameManager.game.IsBaseTutorialDone && UIMall.TakesMoney;
        _words.Text = _mall.Active ? "商城里还有，每天的任务和升级也会送。" : "每天的任务和升级都会送一些。";
    }

    void JumpToHall()
    {
        Close();
        UIMall.Show(UIMall.Catergry.Diamond);
        What?.Invoke();
    }
}
