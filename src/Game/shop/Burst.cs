using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Hangs over goods that cost less than usual, or bring twice as much.</summary>
public sealed class Burst : Picture
{
    const int Double = 2;

    readonly Label word = new Label("", Ink.Note, true) { Align = Place.Centre }.Fill();

    public Burst()
    {
        Size = new(108, 108);
        Add(word);
    }

    public void Show(CfgShopGoods row)
    {
        Active = row.off > 0 || row.ContainTag(Double);
        (Source, word.Text) = row.off > 0 ? ("shops/burst-sale", $"-{100 - row.off}%") : ("shops/burst-gift", "双倍");
    }
}
