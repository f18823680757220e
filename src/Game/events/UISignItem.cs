using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A day of a calendar and what it brings.</summary>
public sealed class UISignItem : Control
{
    const float Head = 52;

    readonly Picture picture = new();
    bool taken, special;
    int count;

    public UISignItem(Action<UISignItem> tapped) : base(shrinks: true)
    {
        Stage.Add(picture.Pin(Place.Top, 0, Head + 16).Sized(108, 108));
        Tapped = () =>
        {
            if (!Waits && !taken) UIManager.ShowHint($"第{Day}次来的时候领");
            tapped(this);
        };
    }

    public int Day { get; private set; }
    public bool Waits { get; private set; }
    public override string Says => $"第{Day}天";
    protected override Vector2 Natural => new(0, 232);
    protected override float Reach => 9;

    public void Show(CfgSign row, bool waits, bool taken)
    {
        var gift = ConfigManager.Instance.GetReward(row.reward).items.FirstOrDefault();
        (Day, Waits, this.taken, special, count) = (row.day, waits, taken, row.effectTag == 1 && !taken, gift?.itemNum ?? 0);
        picture.Source = ConfigManager.Instance.GetCfgProp(gift?.itemType ?? "")?.iconRes ?? "";
        picture.Alpha = taken ? 0.4f : 1;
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
        Ink.Text(c, Waits ? "领取" : Numbers.Of(count), r.MidX, r.Bottom - 32, Ink.Strong, taken ? Pal.Muted : Pal.Ink, true, SKTextAlign.Center);
    }
}
