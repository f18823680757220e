using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Asks before one plot of the garden is dug: small, for this happens often.</summary>
public sealed class PlotDialog : Window
{
    readonly Picture _before = new Picture().Box(40, 66, 230, 130), _after = new Picture().Box(354, 66, 230, 130);
    readonly Paragraph _words = new() { Align = Place.Centre };
    readonly Price _price = new() { Due = true };
    readonly Note _lacks = new();
    readonly Button _dig;

    public PlotDialog() : base("", width: 740)
    {
        Add(new Ground { _before, new Picture("signs/arrow-right").Box(284, 100, 56, 56), _after }.Sized(0, 240));
        Add(_words);
        Add(new Row(20) { _price, _lacks, new Space(), (_dig = new Button("开垦", () => OnDig?.Invoke(), Kind.Main) { Costs = true }).Sized(280, 112) });
    }

    public Action? OnDig;

    /// <param name="plot">Its row for the first level.</param>
    /// <param name="tree">It is a pit for a tree.</param>
    public void Show(CfgPlant plot, int number, bool tree)
    {
        Title = tree ? $"第 {number} 个树坑" : $"第 {number} 块地";
        (_before.Source, _after.Source) = tree ? ("garden/tree-weeds", "garden/tree-pit") : ("garden/soil-weeds", "garden/soil-bed");
        _words.Text = tree ? "石头搬开，能再种一棵树。" : "草拔掉，能再种一样菜。";
        var (currency, amount) = plot.costCurMap.First();
        (_price.Currency, _price.Amount) = (currency, amount);
        bool grown = GameManager.game.AptLv >= plot.aptLevel;
        _lacks.Text = grown ? _price.TooDear ? $"还差 {Numbers.Of(amount - UIProp.Owned(currency))}" : "" : $"公寓{plot.aptLevel}级";
        _dig.Why = grown ? null : $"需要公寓等级{plot.aptLevel}";
    }

    sealed class Ground : Part { protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 28, Pal.Mint.Light); }
}
