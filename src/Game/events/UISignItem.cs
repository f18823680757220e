using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A day of a calendar and what it brings.</summary>
public sealed class UISignItem : Control
{
    const float Head = 52, Side = 108;
    /// <summary>Beside its number, over the button.</summary>
    const float Small = 84, Gap = 8;

    readonly Picture picture = new();
    bool taken, special;
    int count;

    public UISignItem(Action<UISignItem> tapped) : base(shrinks: true)
    {
        Stage.Add(picture);
        Tapped = () =>
        {
            if (!Waits && !taken) UIManager.ShowHint($"第{Day}次来的时候领");
            tapped(this);
        };
    }

    public int Day { get; private set; }
    public bool Waits { get; private set; }
    public override string Says => $"第{Day}天";
    protected override bool Leads => Waits;
    protected override Vector2 Natural => new(0, 232);
    protected override float Reach => 9;

    public void Show(CfgSign row, bool waits, bool taken)
    {
        var gift = ConfigManager.Instance.GetReward(row.reward).items.FirstOrDefault();
        (Day, Waits, this.taken, special, count) = (row.day, waits, taken, row.effectTag == 1 && !taken, gift?.itemNum ?? 0);
        var thing = ConfigManager.Instance.GetCfgProp(gift?.itemType ?? "");
        (picture.Source, Tip) = (thing?.iconRes ?? "", thing == null ? null : (thing.Name, thing.Desc));
        picture.Alpha = taken ? 0.4f : 1;
        if (waits) picture.Pin(Place.Top, -(Gap + Ink.Width(Numbers.Of(count), Ink.Strong, true)) / 2, Head + 12).Sized(Small, Small);
        else picture.Pin(Place.Top, 0, Head + 16).Sized(Side, Side);
        Changed();
    }

    protected override void Paint(SKCanvas c)
    {
        var r = Rect;
        if (Waits) Ink.Ring(c, r, 28);
        Ink.Fill(c, r, 28, Waits || special ? Pal.Honey.Base : Pal.Sand.Base);
        Ink.Fill(c, new(r.Left, r.Top + Head, r.Right, r.Bottom), 24, taken ? Pal.Sand.Light : special ? Pal.Honey.Light : Pal.Cream.Light);
        Ink.Text(c, Says, r.MidX, r.Top + Head / 2, Ink.Body, taken ? Pal.Muted : Pal.Ink, true, SKTextAlign.Center);
        if (taken) Ink.Tick(c, r.MidX, r.Top + Head + 70);
        if (!Waits) { Ink.Text(c, Numbers.Of(count), r.MidX, r.Bottom - 32, Ink.Strong, taken ? Pal.Muted : Pal.Ink, true, SKTextAlign.Center); return; }
        Ink.Text(c, Numbers.Of(count), r.MidX + (Small + Gap) / 2, r.Top + Head + 12 + Small / 2, Ink.Strong, Pal.Ink, true, SKTextAlign.Center);
        var button = Ink.Around(r.MidX, r.Bottom - 42, 160, 60);
        Ink.Plate(c, button, 22, Pal.Honey, Sunk);
        Ink.Text(c, "领取", button.MidX, button.MidY - 3 + 3 * Sunk, Ink.Body, Pal.Ink, true, SKTextAlign.Center);
    }
}
