using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>
/// Pages of a panel: <c>new Tabs("道具", "家具", "礼物") { OnSelect = OnTabClick }</c>. A single one is reached by its number:
/// <c>tabs[1].Dot = true; tabs[2].Why = "10级开放";</c>
/// </summary>
public sealed class Tabs : Part
{
    readonly Tab[] tabs;

    public Tabs(params string[] names)
    {
        tabs = [.. names.Select((name, i) => new Tab(this, i, name))];
        foreach (var tab in tabs) Add(tab);
    }

    /// <summary>Called when the player opens another tab.</summary>
    public Action<int>? OnSelect;
    public Tone Tone { get; init; } = Pal.Honey;

    /// <summary>Setting it calls nobody.</summary>
    public int Selected
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var tab in tabs) tab.Refresh();
        }
    }

    public Tab this[int i] => tabs[i];
    public int Count => tabs.Length;

    /// <summary>As if the player had touched it.</summary>
    public void Select(int tab)
    {
        if (tab == Selected) return;
        this.Rewind();
        Selected = tab;
        OnSelect?.Invoke(tab);
    }

    protected override Vector2 Natural => new(0, 94);
    protected override float Spill => 3;

    // The edge of the paper, which the open tab joins.
    protected override void Paint(SKCanvas c)
    {
        Ink.Fill(c, new(-2, Height - 12, Width + 2, Height - 2), 4, Tone.Base);
        Ink.Stroke(c, $"M0 {Height - 1}H{Width}", Pal.Ink);
    }
}

public sealed class Tab : Control
{
    const float Gap = 12;

    readonly Tabs of;
    readonly int index;

    internal Tab(Tabs of, int index, string name)
    {
        (this.of, this.index, Text) = (of, index, name);
        Tapped = () => of.Select(index);
        Sound = "page";
    }

    public string Text { get; set => Show(ref field, value); }
    /// <summary>Its time has not come yet. It can be looked into all the same.</summary>
    public bool Ahead { get; set => Show(ref field, value); }
    bool On => of.Selected == index;

    public override string Says => Text;
    internal void Refresh() => Changed();

    protected override void OnCreated()
    {
        float n = of.Count;
        (AnchorMin, AnchorMax) = (new(index / n, 0), new((index + 1) / n, 1));
        Position = new(index * Gap / n, 0);
        SizeDelta = new(-Gap * (n - 1) / n, -12);
    }

    protected override Vector2 BadgeAt => new(-10, 18);
    /// <summary>The padlock of an open one stands above its edge.</summary>
    protected override float Reach => Math.Max(base.Reach, 14);

    protected override void Paint(SKCanvas c)
    {
        float w = Width, h = Height, k = 24, top = On ? 0 : 10 - 4 * Risen;
        string shape = $"M0 {h}V{top + k}Q0 {top} {k} {top}H{w - k}Q{w} {top} {w} {top + k}V{h}";
        Ink.Shape(c, shape + "Z", On ? of.Tone.Base : Pal.Mix(Pal.Sand.Base, Pal.Sand.Dark, Sunk * 0.6f));
        Ink.Stroke(c, shape, Pal.Ink);
        float cy = (top + h) / 2, lockRoom = Usable ? 0 : 40;
        if (!Usable) Ink.Padlock(c, w / 2 - Math.Min(Ink.Width(Text, Ink.Strong, true), w - 70) / 2 - 10, cy, Pal.Sand.Dark, 0.8f);
        if (Ahead) Ink.Padlock(c, w - 14, top, Pal.Muted, 0.55f);
        Ink.Fitted(c, Text, w / 2 + lockRoom / 2, cy, Ink.Strong, w - 20 - lockRoom, On ? Pal.Ink : Pal.Muted, true, SKTextAlign.Center);
    }
}

/// <summary>
/// A choice among kinds: <c>new Chips("全部", "食物", "工具") { OnSelect = OnKind }</c>. With <c>several</c> they add up, and none means all.
/// </summary>
public sealed class Chips : Row
{
    readonly bool several;
    readonly Chip[] chips;

    public Chips(params string[] names) : this(false, names) { }

    public Chips(bool several, params string[] names)
    {
        this.several = several;
        chips = [.. names.Select((name, i) => new Chip(name) { On = i == 0 && !several, Tapped = () => Select(i) })];
        foreach (var chip in chips) Add(chip);
    }

    public Action<int>? OnSelect;
    /// <summary>Another touch takes the choice back: all kinds are seen again.</summary>
    public bool LetsGo { get; init; }

    public Chip this[int i] => chips[i];
    /// <summary>The first that is on, or -1.</summary>
    public int Selected { get => Array.FindIndex(chips, c => c.On); set { for (int i = 0; i < chips.Length; i++) chips[i].On = i == value; } }
    /// <summary>Whether a kind is to be seen.</summary>
    public bool Shows(int chip) => chips[chip].On || several && Selected < 0;

    public void Select(int chip)
    {
        if (!several && !LetsGo && chips[chip].On) return;
        this.Rewind();
        if (several || chips[chip].On) chips[chip].On = !chips[chip].On;
        else Selected = chip;
        OnSelect?.Invoke(chip);
    }
}

static class Choosing
{
    /// <summary>Other things will be seen: the lists of the panel begin at their top. They still show the old ones.</summary>
    public static void Rewind(this Element choice)
    {
        if (choice.Above<IEntrance>() is not Element panel) return;
        var around = choice.Above<Scroll>();
        foreach (var list in panel.All<Scroll>())
            if (list.Vertical && list != around) list.Offset = default;
    }
}

public sealed class Chip(string text) : Control
{
    public string Text { get; set => Show(ref field, value); } = text;
    public bool On { get; set => Show(ref field, value); }

    public override string Says => Text;
    protected override Vector2 Natural => new(Ink.Width(Text, 28, true) + 48, 60);
    protected override float TouchMargin => 7;

    protected override void Paint(SKCanvas c)
    {
        var r = Lift(c, 30);
        Ink.Fill(c, r, 30, On ? Pal.Ink : Pal.Mix(Pal.Cream.Light, Pal.Sand.Base, Sunk));
        Ink.Rim(c, r, 30, Pal.Ink);
        Ink.Text(c, Text, r.MidX, r.MidY, 28, On ? Pal.Cream.Light : Pal.Ink, true, SKTextAlign.Center);
    }
}
