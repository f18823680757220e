using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The buttons of the lift, two storeys each. Those that are closed carry a padlock and can be touched all the same.</summary>
sealed class Storeys : Element
{
    readonly List<Storey> all = [];

    public Storeys(params string[] names)
    {
        Add(new Paper { Radius = 30 }.Fill());
        foreach (var name in names)
        {
            var storey = new Storey(name) { Sound = "" };
            storey.Tapped = () => { if (!storey.On) OnSelect?.Invoke(all.IndexOf(storey)); };
            all.Add(storey);
            Add(storey);
        }
    }

    public Action<int>? OnSelect;

    public int Count => all.Count;
    /// <summary>Nobody has opened these storeys yet.</summary>
    public void Close(int pair, bool closed) => all[pair].Closed = closed;

    public int Selected { set { for (int i = 0; i < all.Count; i++) all[i].On = i == value; } }

    public override Vector2 Size
    {
        get => base.Size;
        set
        {
            base.Size = value;
            float wide = (value.X - 28 - 8 * (all.Count - 1)) / all.Count;
            for (int i = 0; i < all.Count; i++) all[i].Box(14 + i * (wide + 8), 14, wide, value.Y - 28);
        }
    }

    sealed class Storey(string name) : Control
    {
        public bool On { get; set => Show(ref field, value); }
        public bool Closed { get; set => Show(ref field, value); }

        public override string Says => name;

        protected override void Paint(SKCanvas c)
        {
            var r = Rect;
            Ink.Fill(c, r, 22, On ? Pal.Ink : Pal.Mix(Closed ? Pal.Sand.Light : Pal.Cream.Light, Pal.Sand.Base, Sunk));
            if (!On) Ink.Rim(c, r, 22, Closed ? Pal.Sand.Dark : Pal.Ink);
            if (Closed) Ink.Padlock(c, r.Left + 26, r.MidY, Pal.Sand.Dark, 0.7f);
            Ink.Text(c, name, r.MidX + (Closed ? 16 : 0), r.MidY, 28, On ? Pal.Cream.Light : Closed ? Pal.Muted : Pal.Ink, true, SKTextAlign.Center);
        }
    }
}
