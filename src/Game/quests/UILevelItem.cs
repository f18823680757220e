using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A level on the track, with the best thing that it brings. The line behind it is green as far as the player has come.</summary>
public sealed class UILevelItem : Control
{
    public const float Step = 174, High = 208;
    const float Middle = 100, Side = 104, Large = 132;

    readonly Picture gift = new();
    readonly Tick tick = new();
    bool reached, collected, faded, last;

    public UILevelItem()
    {
        Add(gift);
        Add(tick);
        this.Sized(Step, High);
    }

    public int Level { get; private set; }
    /// <summary>Its gifts are shown below.</summary>
    public bool Selected { get; set => Show(ref field, value); }

    public override string Says => $"{Level}级";

    /// <param name="faded">Further levels are not shown yet.</param>
    /// <param name="last">There is none above it.</param>
    public void Show(CfgApartmentLevel row, bool reached, bool collected, bool faded, bool last)
    {
        if (Level == row.lv && collected && !this.collected) gift.PunchScale(0.3f, 0.4f);
        (Level, this.reached, this.collected, this.faded, this.last) = (row.lv, reached, collected, faded, last);
        var tables = ConfigManager.Instance;
        var best = tables.GetReward(row.reward).items.LastOrDefault(i => tables.GetCfgType(i.itemType) != PropType.Currency || i.itemType is Coins.CanOpener or Coins.LargeCanOpener);
        gift.Source = best == null ? "icons/M1" : tables.GetCfgProp(best.itemType)?.iconRes ?? "";
        tick.Active = collected;
        Changed();
    }

    SKRect Place => Ink.Around(Width / 2, Middle, Selected ? Large : Side, Selected ? Large : Side);

    protected override void Paint(SKCanvas c)
    {
        var r = Place;
        float k = Selected ? 36 : 30;
        var line = reached ? Pal.Leaf.Base : Pal.Sand.Base;
        Ink.Fill(c, new(0, Middle - 6, Width / 2, Middle + 6), 0, line);
        if (!last) Ink.Fill(c, new(Width / 2, Middle - 6, Width, Middle + 6), 0, faded ? line.WithAlpha(66) : line);
        if (Selected)
        {
            Ink.Fill(c, r.Grown(8), 44, Pal.Ink);
            Ink.Fill(c, r.Grown(5), 42, Pal.Honey.Base);
        }
        Ink.Fill(c, r, k, Pal.Mix(collected ? Pal.Leaf.Light : Selected ? Pal.Cream.Light : Pal.Sand.Light, Pal.Sand.Base, Sunk));
        Ink.Rim(c, r, k, Pal.Ink);
        Ink.Text(c, $"{Level}级", Width / 2, Middle + (Selected ? 92 : 76), Ink.Note, Selected ? Pal.Ink : Pal.Muted, true, SKTextAlign.Center);
    }

    protected override void Follow()
    {
        var r = Place;
        float side = r.Width * 0.6f;
        gift.Box(r.MidX - side / 2, r.MidY - side / 2, side, side);
        gift.Alpha = collected ? 0.55f : 1;
        tick.At(r.Right - 33, r.Top - 17);
    }
}
