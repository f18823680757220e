using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Hangs before what is still closed: the level that it takes, or the price.</summary>
public sealed class LockSign : Part
{
    readonly Picture coin = new Picture().Pin(Place.Left, 18).Sized(44, 44);
    string text = "";
    bool near;

    public LockSign()
    {
        TakesTouch = false;
        Add(coin);
    }

    // Whoever furnishes needs the place for his buttons.
    protected override void OnActivated()
    {
        this.Listen(EnumEvent.ReformOn, () => Alpha = 0);
        this.Listen(EnumEvent.ReformOff, () => Alpha = 1);
    }

    public void Show(CfgShopGoods? goods)
    {
        // A guest has nothing to buy.
        if (!GameManager.SelfSave) Show("", 0, 0);
        else if (goods != null && Unlocks.IsWithinReach(goods)) Show(goods.CurrencyID, goods.CurrencyNum, goods.aptLevel);
        else Show("", 0, goods?.aptLevel ?? 0);
    }

    /// <param name="currency">Empty while nobody sells it.</param>
    public void Show(string currency, int price, int aptLevel)
    {
        bool low = GameManager.game.AptLv < aptLevel;
        near = !low && currency != "";
        coin.Source = near ? "icons/" + currency : "signs/lock";
        text = near ? Numbers.Of(price) : low ? $"{aptLevel}级" : "未开放";
        Changed();
    }

    public override string Says => text;
    protected override Vector2 Natural => new(Ink.Width(text, Ink.Body, true) + 92, 68);
    protected override float Spill => Ink.Reach(6);

    protected override void Paint(SKCanvas c)
    {
        Ink.Shadow(c, Rect, Height / 2, 6);
        Ink.Fill(c, Rect, Height / 2, near ? Pal.Honey.Light : Pal.Cream.Base);
        Ink.Rim(c, Rect, Height / 2, Pal.Ink);
        Ink.Text(c, text, 70, Height / 2, Ink.Body, Pal.Ink, true);
    }

    /// <summary>A sign that stands in the scene with its middle on a point, bright also at night.</summary>
    /// <param name="tapped">For a sign that lies beside what it stands for, not on it.</param>
    public static Board Stand(float x, float y, Element sign, Action? tapped = null)
    {
        var board = new Board { sign.Pin(Place.Centre) }.At(x, y);
        if (tapped != null) board.Add(new TapArea { Size = new(1.5f, 0.8f), Once = true, ComesFirst = true, Tapped = tapped });
        board.Depth = -22;
        board.SetLayer(RenderLayer.NightVisible);
        return board;
    }
}
