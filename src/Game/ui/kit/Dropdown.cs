using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>One of a few options: <c>new Dropdown("按品质", "按数量") { OnSelect = OnSort }</c>. Open it lists them below, or above where there is no room.</summary>
public sealed class Dropdown : Control
{
    readonly string[] options;
    List? list;

    public Dropdown(params string[] options) => (this.options, Tapped) = (options, Open);

    /// <summary>Setting it calls nobody.</summary>
    public int Selected { get; set => Show(ref field, value); }
    public Action<int>? OnSelect;
    public IReadOnlyList<string> Options => options;
    /// <summary>Pictures before the options.</summary>
    public IReadOnlyList<string> Icons { get; init; } = [];

    public override string Says => Selected >= 0 && Selected < options.Length ? options[Selected] : "";
    bool IsOpen => list is { Exists: true };

    protected override Vector2 Natural => new(options.Length == 0 ? 300 : options.Max(o => Ink.Width(o, Ink.Body, true)) + 110, 84);

    protected override void Paint(SKCanvas c)
    {
        var r = Lift(c, 22);
        if (Usable) Ink.Plate(c, r, 22, Pal.Cream, Sunk);
        else Ink.Dead(c, r, 22);
        float cy = Height / 2 + Shift, x = Width - 40, tip = IsOpen ? -8 : 8;
        Ink.Fitted(c, Says, 26, cy, Ink.Body, Width - 100, Usable ? Pal.Ink : Pal.Muted, true);
        Ink.Stroke(c, $"M{x - 13} {cy - tip}L{x} {cy + tip}L{x + 13} {cy - tip}", Pal.Ink, 6);
    }

    public void Open()
    {
        if (IsOpen) { Close(); return; }
        list = new List(this);
        // Over everything of its layer, wherever the control itself is cut off.
        (Above<Canvas>() ?? (Element)this).Add(list);
        Changed();
    }

    public void Close()
    {
        // Off at once: the touch that comes next is meant for what lies below.
        list?.Active = false;
        list?.Destroy();
        list = null;
        Changed();
    }

    void Choose(int option)
    {
        Close();
        if (option == Selected) return;
        this.Rewind();
        Selected = option;
        OnSelect?.Invoke(option);
    }

    protected override void OnDeactivated()
    {
        if (IsOpen) Close();
        base.OnDeactivated();
    }

    /// <summary>Covers the view, so that a touch beside the options closes them.</summary>
    sealed class List : Element
    {
        const float Line = 72;
        readonly Dropdown of;

        public List(Dropdown of)
        {
            this.of = of;
            this.Fill().TakesTouch = true;
            var at = of.ScreenRect;
            float all = of.options.Length * Line, below = View.Height - 32 - at.Bottom, above = at.Top - 32;
            float high = Math.Min(all + 16, Math.Max(below, above)), wide = at.Width - 16;
            var paper = new Sheet().Box(at.Left, high <= below ? at.Bottom + 8 : at.Top - 8 - high, at.Width, high);
            var lines = new Scroll().Box(8, 8, wide, high - 16);
            lines.Content.Size = new(wide, all);
            for (int i = 0; i < of.options.Length; i++) lines.Add(new Option(of, i).Box(0, i * Line, wide, Line));
            lines.Offset = new(0, (of.Selected + 0.5f) * Line - lines.Height / 2);
            paper.Add(lines);
            paper.Add(new ScrollBar(lines).Box(at.Width - 16, 16, 8, high - 32));
            Add(paper);
            Motion.FadeIn(paper, 0.1f);
        }

        protected override void OnTouchClick(Touch touch) => of.Close();
        protected override bool TakesSecond(bool both) => false;
        protected override void OnActivated() => OnBack(of.Close, enter: true);
        /// <summary>The page of the control goes to the side, and the options would stay behind.</summary>
        protected override void OnWindowChange() => of.Close();
    }

    sealed class Sheet : Part
    {
        protected override float Spill => Ink.Reach(10);

        protected override void Paint(SKCanvas c)
        {
            Ink.Shadow(c, Rect, 22, 10);
            Ink.Fill(c, Rect, 22, Pal.Cream.Light);
            Ink.Rim(c, Rect, 22, Pal.Ink);
        }
    }

    sealed class Option : Control
    {
        readonly Dropdown of;
        readonly int index;

        public Option(Dropdown of, int index)
        {
            (this.of, this.index, Tapped) = (of, index, () => of.Choose(index));
            if (index < of.Icons.Count) Add(new Picture(Ink.Icon(of.Icons[index])).Pin(Place.Left, 14).Sized(48, 48));
        }

        public override string Says => of.options[index];

        protected override void Paint(SKCanvas c)
        {
            bool on = of.Selected == index;
            if (on || Risen > 0) Ink.Fill(c, Rect, 16, on ? Pal.Honey.Light : Pal.Sand.Light.WithAlpha((byte)(255 * Risen)));
            float x = index < of.Icons.Count ? 74 : 18;
            Ink.Fitted(c, Says, x, Height / 2, Ink.Body, Width - x - 18, Pal.Ink, on);
        }
    }
}
