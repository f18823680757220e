using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>A group begins: a coral bar, its name, and on the right a count or note.</summary>
public sealed class Heading(string text, string note = "") : Part
{
    public string Text { get; set => Show(ref field, value); } = text;
    public string Note { get; set => Show(ref field, value); } = note;

    public override string Says => Note == "" ? Text : $"{Text} {Note}";
    protected override Vector2 Natural => new(0, 48);

    protected override void Paint(SKCanvas c)
    {
        float cy = Height / 2;
        Ink.Fill(c, Ink.Box(0, cy - 16, 8, 32), 4, Pal.Coral.Base);
        Ink.Fitted(c, Text, 22, cy, Ink.Strong, Width - 40 - Ink.Width(Note, Ink.Note), Pal.Ink, true);
        Ink.Text(c, Note, Width, cy, Ink.Note, Pal.Muted, false, SKTextAlign.Right);
    }
}

/// <summary>A thin line between groups.</summary>
public sealed class Rule : Part
{
    protected override Vector2 Natural => new(0, 2);
    protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 0, Pal.Sand.Base);
}

/// <summary>
/// A sand card that holds what belongs together, side by side; it is only read. In a tone it stands out: honey for what can be claimed, mint for done.
/// </summary>
public class Card : Row
{
    readonly Sheet sheet;

    public Card(Tone? tone = null, float gap = 24, float padding = 24) : base(gap, padding: padding) => Add(sheet = new Sheet(tone ?? Pal.Sand).Fill());

    public Tone Tone { get => sheet.Tone; set => sheet.Tone = value; }
    protected override bool Wide => true;

    sealed class Sheet(Tone tone) : Part
    {
        public Tone Tone { get; set => Show(ref field, value); } = tone;
        protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 28, Tone.Light);
    }
}

/// <summary>What stands where a list has nothing: a sleeping clerk, a line, and what to do. It is seen when the server has told whatever the panel asked for on opening.</summary>
public sealed class Empty : Part
{
    const float Words = 136, Least = 60;

    readonly FigureView clerk = new("clerk", "C002", "face/sleep");
    readonly Picture? picture;

    /// <param name="picture">In place of the sleeping clerk, for a place that has one of its own.</param>
    public Empty(string text, string hint = "", string picture = "")
    {
        (Text, Hint) = (text, hint);
        clerk.Player?.Play(0, "zhengchang/shuijiao");
        Add(picture == "" ? clerk : this.picture = new Picture(picture));
    }

    public string Text { get; set => Show(ref field, value); }
    public string Hint { get; set => Show(ref field, value); }
    bool IsSure { get; set => Show(ref field, value); }

    public override string Says => IsSure ? Text : "";
    protected override float Spill => 30;

    protected override void OnActivated()
    {
        base.OnActivated();
        IsSure = false;
    }

    protected override void LateTick() => IsSure |= GameManager.network.Owed == 0;

    protected override void Paint(SKCanvas c)
    {
        // The group stands in the middle of its room, however high that is; in a low one there are only the words.
        float size = Math.Min(Height - Words, picture != null ? 360 : 230), x = Width / 2;
        clerk.Active = IsSure && size >= Least;
        picture?.Active = IsSure && size >= Least;
        if (!IsSure) return;
        if (size < Least) size = 0;
        float top = (Height - size - Words) / 2, y = top + size + (size > 0 ? 64 : 44);
        picture?.Box(x - size * 2 / 3, top - 10, size * 4 / 3, size);
        // The clerk fills about three quarters of its picture, and stands on nine tenths of its height.
        clerk.Box(x - size * 0.65f, top - size * 0.2f, size * 1.3f, size * 1.3f);
        if (picture == null && size > 140)
        {
            Ink.Text(c, "z", x + size * 0.46f, top + size * 0.2f, Ink.Strong, Pal.Muted, true);
            Ink.Text(c, "Z", x + size * 0.56f, top + size * 0.02f, Ink.Title, Pal.Muted, true);
        }
        Ink.Text(c, Text, x, y, Ink.Strong, Pal.Ink, true, SKTextAlign.Center);
        Ink.Text(c, Hint, x, y + 46, Ink.Note, Pal.Muted, false, SKTextAlign.Center);
    }
}
