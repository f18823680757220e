using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>
/// One line of a chat or story with the speaker's face: others on the left, oneself in honey on the right.
/// <code>new Saying(new Face("lodger", "L004"), "罗大碗", "快按快按！")</code>
/// </summary>
public sealed class Saying : Element
{
    const float Widest = 620, Side = 130;

    readonly Avatar avatar;
    readonly Bubble bubble;
    readonly Pill plate = new Pill().Hidden();
    readonly Note name = new() { Bold = true };
    readonly Paragraph words = new();
    /// <summary>Of the longest line.</summary>
    float wide;

    public Saying()
    {
        Add(avatar = new Avatar().Sized(100, 100));
        Add(bubble = new Bubble());
        Add(plate);
        Add(name);
        Add(words);
    }

    public Saying(Element face, string name, string text, bool mine = false, Tone? tone = null) : this() => Show(face, name, text, mine, tone);

    /// <summary>Colours of the name and of what it stands on, as the tables have them; 0 for none.</summary>
    public uint NameColour { init => name.Colour = value != 0 ? Pal.Of(value) : Pal.Muted; }
    public uint Plate { init => (plate.Colour, plate.Active) = (Pal.Of(value), value != 0); }

    /// <summary>The name stands on a colour of the talk, not on his own.</summary>
    public void Mark(SKColor colour) => (name.Colour, plate.Colour, plate.Active) = (Pal.Ink, colour, true);

    /// <summary>Written by a player: no tags.</summary>
    public bool Plain { get => words.Plain; init => words.Plain = value; }

    public void Show(Element face, string name, string text, bool mine = false, Tone? tone = null)
    {
        (avatar.Face, avatar.Tone, bubble.Mine) = (face, tone ?? Pal.Sky, mine);
        if (text != words.Text || wide == 0)
        {
            float all = Plain ? TextLayout.WidthOf(text, Ink.Body, false) : Ink.Width(text, Ink.Body);
            using var layout = new TextLayout(text, Ink.Body, width: Math.Min(Widest, all + 1), plain: Plain);
            wide = layout.Width + 1;
        }
        (this.name.Text, words.Text) = (name, text);
    }

    /// <summary>Only so many characters are said yet.</summary>
    public int Characters { set => words.Characters = value; }
    public int Length => words.Length;
    public Avatar Avatar => avatar;

    /// <summary>For lists, which ask before there is a cell.</summary>
    public static float HeightOf(string text, bool plain = false)
    {
        using var layout = new TextLayout(text, Ink.Body, width: Widest, plain: plain);
        return layout.Height + 78;
    }

    public override Vector2 Size
    {
        get { var given = base.Size; return given.Y > 0 ? given : new(given.X, HeightOf(words.Text, Plain)); }
        set => base.Size = value;
    }

    // The width comes from whoever lays the line out.
    protected override void Draw(SKCanvas canvas, float alpha)
    {
        float room = Math.Max(wide, name.Width) + 64, high = Height - 38, x = bubble.Mine ? Width - Side - room : Side;
        bubble.Box(x, 38, room, high);
        words.Box(x + 32, 58, wide, high - 40);
        name.At(bubble.Mine ? x + room - 16 - name.Width : x + 16, 0);
        plate.Box(name.Position.X - 14, 1, name.Width + 28, 36);
        avatar.At(bubble.Mine ? Width - 100 : 0, 24);
    }

    sealed class Pill : Part
    {
        public SKColor Colour { get; set => Show(ref field, value); }
        protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 18, Colour);
    }

    sealed class Bubble : Part
    {
        public bool Mine { get; set => Show(ref field, value); }

        protected override float Spill => 24;

        protected override void Paint(SKCanvas c)
        {
            var colour = Mine ? Pal.Honey.Light : Pal.Cream.Light;
            float x = Mine ? Width - 4 : 4, way = Mine ? 1 : -1;
            string tail = $"M{x - way * 10} 20L{x + way * 22} 34L{x - way * 10} 56Z";
            // On paper it would not be seen without a rim.
            Ink.Stroke(c, tail, Pal.Sand.Dark, 6);
            Ink.Fill(c, SKRect.Inflate(Rect, 3, 3), 33, Pal.Sand.Dark);
            Ink.Fill(c, Rect, 30, colour);
            Ink.Shape(c, tail, colour);
        }
    }
}

/// <summary>All has been said: a touch goes on.</summary>
public sealed class Onward : Part
{
    Vector2 rest;

    protected override void OnActivated()
    {
        rest = Position;
        if (!Motion.Less) this.MoveBy(0, -8, 0.4f, Ease.InOutSine).Loop(-1, LoopKind.BackAndForth);
    }

    protected override void OnDeactivated()
    {
        this.KillTweens();
        Position = rest;
    }

    protected override void Paint(SKCanvas c)
    {
        Ink.Disc(c, Width / 2, Height / 2, Width / 2, Pal.Honey.Light);
        Ink.Sign(c, Sign.Down.Path, Rect.Grown(-16), Pal.Ink);
    }
}
