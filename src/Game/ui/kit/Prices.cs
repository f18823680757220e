using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>The coin before an amount. What is counted in another one has no number to run from.</summary>
sealed class CoinPicture(Running amount) : Picture
{
    public string Currency
    {
        get;
        set
        {
            if (field != value) amount.Forget();
            field = value;
            Source = Ink.Icon(value);
        }
    } = "";
}

/// <summary>
/// What a thing costs or brings: <c>new Price("M1", 126) { Due = true, Old = 180 }</c>.
/// </summary>
public sealed class Price : Part
{
    readonly CoinPicture coin;
    readonly Running amount;

    public Price(string currency = Coins.Bananas, long amount = 0)
    {
        Add(coin = new CoinPicture(this.amount = new(this, Changed)).Pin(Place.Left).Sized(44, 44));
        (Currency, Amount) = (currency, amount);
    }

    /// <summary>Id of the currency, or a picture.</summary>
    public string Currency
    {
        get => coin.Currency;
        set
        {
            coin.Currency = value;
            // The same amount may be too dear in another one.
            Repaint();
        }
    }

    public long Amount { get => (long)amount.Goal; set => amount.Goal = value; }
    /// <summary>What has this price, where it may become something else; be it set first.</summary>
    public object? Of
    {
        get;
        set
        {
            if (!Equals(field, value)) amount.Forget();
            field = value;
        }
    }

    /// <summary>The former price, struck through; 0 for none.</summary>
    public long Old { get; set => Show(ref field, value); }
    /// <summary>The player has to pay it: in brick while he has less.</summary>
    public bool Due { get; set => Show(ref field, value); }
    public bool TooDear => Due && UIProp.Owned(Currency) < Amount;
    /// <summary>What stands behind the amount: "/次".</summary>
    public string Unit { get; set => Show(ref field, value); } = "";
    /// <summary>It is not paid but got: "+6".</summary>
    public bool Gained { get; init; }

    protected override void OnActivated()
    {
        base.OnActivated();
        // The purse changes while it is seen.
        this.Listen(Repaint, EnumEvent.OnCurrencyChange, EnumEvent.OnPropChange);
    }

    string Now => Written((long)amount.Now);
    public override string Says => Written(Amount);
    string Written(long n) => (Gained ? "+" : "") + Numbers.Of(n) + Unit;
    protected override Vector2 Natural => new(52 + Ink.Width(Now, Ink.Strong, true) + (Old == 0 ? 0 : 21 + Ink.Width(Numbers.Of(Old), Ink.Note)), 48);

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        amount.Seen();
        base.Draw(canvas, alpha);
    }

    protected override void Paint(SKCanvas c)
    {
        float cy = Height / 2;
        Ink.Text(c, Now, 52, cy, Ink.Strong, TooDear ? Pal.Brick.Dark : Pal.Ink, true);
        if (Old != 0) OldPrice.Write(c, Old, 67 + Ink.Width(Now, Ink.Strong, true), cy);
    }
}

/// <summary>A former price by itself, struck through.</summary>
public sealed class OldPrice : Part
{
    public long Amount { get; set => Show(ref field, value); }

    public override string Says => Numbers.Of(Amount);
    protected override Vector2 Natural => new(6 + Ink.Width(Says, Ink.Note), 48);
    protected override void Paint(SKCanvas c) => Write(c, Amount, 0, Height / 2);

    internal static void Write(SKCanvas c, long amount, float x, float y)
    {
        Ink.Text(c, Numbers.Of(amount), x + 3, y + 2, Ink.Note, Pal.Muted);
        Ink.Stroke(c, $"M{x} {y + 3}H{x + 6 + Ink.Width(Numbers.Of(amount), Ink.Note)}", Pal.Brick.Dark);
    }
}

/// <summary>All that the player has to pay for something, in as many currencies as there are.</summary>
public sealed class Cost() : Row(24)
{
    public void Show(OrderedDictionary<string, int> price) =>
        this.Refill(price.Select(p => new Price(p.Key, p.Value) { Due = true }));
}

/// <summary>Below a question that tells its price: what the player has, in brick when it is too little.</summary>
public sealed class Owned() : Row(12)
{
    public void Show(string currency, int needed)
    {
        int owned = UIProp.Owned(currency);
        this.Refill([new Note("手上有"), new Row(8)
        {
            new Picture(Ink.Icon(currency)).Sized(44, 44),
            new Number(owned) { Colour = owned < needed ? Pal.Brick.Dark : Pal.Ink },
        }]);
    }
}

/// <summary>A number that leads, and runs to its new value: <c>new Number(741, Ink.Big)</c>.</summary>
public sealed class Number : Part
{
    readonly Running value;
    readonly float size;

    public Number(long value = 0, float size = Ink.Strong)
    {
        (this.size, this.value) = (size, new(this, Changed));
        Value = value;
    }

    public long Value { get => (long)value.Goal; set => this.value.Goal = value; }
    public SKColor Colour { get; set => Show(ref field, value); } = Pal.Ink;

    public override string Says => Numbers.Of(Value);
    protected override Vector2 Natural => new(Ink.Width(Numbers.Of((long)value.Now), size, true) + 1, size * 1.45f);

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        value.Seen();
        base.Draw(canvas, alpha);
    }

    protected override void Paint(SKCanvas c) => Ink.Text(c, Numbers.Of((long)value.Now), 0, Height / 2, size, Colour, true);
}

/// <summary>The time that is left; in the last hour in brick. It counts by itself: <c>new Countdown { Left = 5400, Over = Refresh }</c>.</summary>
public sealed class Countdown : Part
{
    long end;
    string text = Numbers.Left(0);

    public double Left { get => Math.Max(0, (end - GameManager.Now) / 1000.0); set { end = GameManager.Now + (long)(value * 1000); Read(); } }
    /// <summary>Told once when the time is over.</summary>
    public Action? Over;
    /// <summary>Its end is nothing to hurry for.</summary>
    public bool Calm { get; init; }
    /// <summary>For a ground as dark as its own paper.</summary>
    public bool Bright { get; init; }
    /// <summary>What ends then, before the time.</summary>
    public string Word { get; init; } = "";

    public override string Says => Word + text;
    protected override Vector2 Natural => new(Ink.Width(Says, Ink.Note, true) + 62, 48);

    // Who comes back after the end is told of it, too.
    protected override void Tick()
    {
        bool over = text == Numbers.Left(0);
        Read();
        if (!over && Left <= 0) Over?.Invoke();
    }

    void Read() => Show(ref text, Numbers.Left(Left));

    protected override void Paint(SKCanvas c)
    {
        bool last = !Calm && Numbers.IsLast(Left);
        var ink = last ? Pal.Brick.Dark : Pal.Ink;
        float cy = Height / 2;
        Ink.Fill(c, Rect, 24, last ? Pal.Rose.Light : Bright ? Pal.Cream.Light : Pal.Sand.Base);
        Ink.Rim(c, Ink.Around(25, cy, 24, 24), 12, ink, 3.5f);
        Ink.Stroke(c, $"M25 {cy - 6}V{cy + 1}H30", ink, 3.5f);
        Ink.Text(c, Says, 46, cy, Ink.Note, ink, true);
    }
}

/// <summary>A currency of the player; all of it is the button that leads to where there is more.</summary>
public sealed class Purse : Control
{
    readonly CoinPicture coin;
    readonly Running amount;
    readonly bool small;
    readonly Action? way;

    /// <param name="small">Without the button, for heads with many currencies.</param>
    public Purse(string currency, Action? tapped = null, bool small = false)
    {
        (this.small, way, Tapped) = (small, tapped, tapped);
        float side = small ? 36 : 50;
        Stage.Add(coin = new CoinPicture(amount = new(this, Changed)) { Currency = currency }.Pin(Place.Left, 9).Sized(side, side));
    }

    public string Currency { get => coin.Currency; set => coin.Currency = value; }

    public long Amount { get => (long)amount.Goal; set => amount.Goal = value; }

    /// <summary>It always shows what the player has.</summary>
    public bool Own { get; init; }

    /// <summary>The lesson after which there is a way to more.</summary>
    public EnumTutorial From { get; init; }

    void LookForWay()
    {
        Tapped = GameManager.selfGame.IsTutorialDone(From) ? way : null;
        Changed();
    }

    void OnCurrencyChange(string id) { if (id == Currency) Amount = GameManager.game.GetCurrency(id); }

    protected override void OnActivated()
    {
        base.OnActivated();
        if (From != 0)
        {
            LookForWay();
            this.Listen(EnumEvent.OnTutorialFinish, LookForWay);
        }
        if (!Own) return;
        OnCurrencyChange(Currency);
        this.Listen<string>(EnumEvent.OnCurrencyChange, OnCurrencyChange);
    }

    /// <summary>Where what is earned flies to.</summary>
    public Element Coin => coin;

    string Now => Numbers.Of((long)amount.Now);
    public override string Says => Numbers.Of(Amount);
    protected override float Reach => Ink.Reach(6);
    protected override float TouchMargin => 10;
    protected override Vector2 Natural => small ? new(Ink.Width(Now, Ink.Note, true) + 62, 52) : new(332, 64);

    protected override void Draw(SKCanvas canvas, float alpha) => amount.Seen();

    protected override void Paint(SKCanvas c)
    {
        var r = Rect;
        float cy = r.MidY;
        if (small)
        {
            Ink.Fill(c, r, cy, Pal.Cream.Base);
            Ink.Text(c, Now, 48, cy, Ink.Note, Pal.Ink, true);
            return;
        }
        Ink.Card(c, r, cy);
        Ink.Text(c, Now, Tapped == null ? r.MidX + 20 : r.MidX, cy, Ink.Body, Pal.Ink, true, SKTextAlign.Center);
        if (Tapped == null) return;
        Ink.Disc(c, r.Right - 32, cy, 24, Sunk > 0 ? Pal.Honey.Dark : Pal.Honey.Base);
        Ink.Sign(c, Sign.Plus.Path, Ink.Around(r.Right - 32, cy, 26, 26), Pal.Ink, 17);
    }
}
