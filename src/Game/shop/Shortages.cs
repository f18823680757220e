using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Says that there are too few bananas. The panel that wanted them stays where it is.</summary>
public sealed class UIBananaShortage : UIBase
{
    protected override Element View() => new Element();

    /// <param name="args">How many are missing.</param>
    public override void Open(params object[] args)
    {
        Active = false;
        UIManager.ShowHint(args is [int missing] ? $"香蕉不足，还差{Numbers.Of(missing)}" : "香蕉不足");
    }
}

/// <summary>Too few diamonds: the mall has some.</summary>
public sealed class UIDiamondShortage : UIBaseFullRect
{
    readonly Paragraph _words = new() { Align = Place.Top };
    Button _mall = null!;
    Action? _callback;

    protected override Element View() => new Dialog("钻石不够了", new Button("再想想", Close), _mall = new Button("去商城", JumpToHall, Kind.Main))
    {
        new Picture("shops/diamonds-2").Sized(240, 240).Centred(),
        _words,
    };

    /// <param name="args">What to do after the way to the mall, if anything.</param>
    public override void Open(params object[] args)
    {
        base.Open(args);
        _mall.Active = GameManager.game.IsBaseTutorialDone;
        _words.Text = _mall.Active ? "商城里还有，每天的任务和升级也会送。" : "每天的任务和升级都会送一些。";
        _callback = args is [Action then] ? then : null;
    }

    void JumpToHall()
    {
        Close();
        UIMall.Show(UIMall.Catergry.Diamond);
        _callback?.Invoke();
    }
}
