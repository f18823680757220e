using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>What all clerks of a kind have in common on the panels.</summary>
static class ClerkKinds
{
    public static readonly string[] Roles = ["进攻", "辅助", "恢复", "均衡"];
    static readonly string[] signs = ["signs/fight-attack", "signs/fight-speed", "signs/fight-life", "signs/fight-defence"];

    extension(CfgClerk row)
    {
        public Quality Quality => (Quality)Math.Clamp(row.rareLv - 1, 0, 4);
        public string RoleSign => signs.ElementAtOrDefault(row.tag - 1) ?? "";
    }

    public static Tone ToneOf(double stamina) => stamina < 0.2 ? Pal.Brick : stamina < 0.5 ? Pal.Honey : Pal.Leaf;
}

/// <summary>The ground on which a clerk or his fluff stands, in the colour of his grade.</summary>
sealed class ClerkGround : Part
{
    public Quality Quality { get; set => Show(ref field, value); }
    /// <summary>For fluff, which does not stand on a floor.</summary>
    public bool Floats { get; init; }

    protected override void Paint(SKCanvas c)
    {
        var tone = Cell.ToneOf(Quality);
        var r = Rect;
        Ink.Fill(c, r, 22, Pal.Mix(tone.Base, tone.Light, Quality switch { Quality.N => 0.4f, Quality.SR => 0.8f, _ => 0.7f }));
        Ink.Disc(c, r.MidX, r.Height * (Floats ? 0.52f : 0.58f), r.Height * 0.4f, Floats ? Pal.Cream.Light.WithAlpha(130) : tone.Light.WithAlpha(200));
        if (Floats) return;
        using var shape = new SKRoundRect(r, 22);
        c.ClipRoundRect(shape, SKClipOperation.Intersect, true);
        Ink.Fill(c, new(0, r.Height * 0.8f, r.Width, r.Height), 0, tone.Base.WithAlpha(110));
        LodgerPicture.Shade(c, r.MidX, r.Height * 0.935f, r.Width * 0.26f);
    }
}

/// <summary>Where one stands whom a panel is about. A thing without feet throws no shadow.</summary>
sealed class Podium(float x, float y, float size, float feet = 0) : Part
{
    protected override void Paint(SKCanvas c)
    {
        Ink.Fill(c, Rect, 28, Pal.Mint.Light);
        Ink.Disc(c, x, y, size, Pal.Cream.Light.WithAlpha(170));
        if (feet > 0) LodgerPicture.Shade(c, x, feet, size * 0.63f);
    }
}

/// <summary>The letters of a grade on its colour.</summary>
sealed class Grade : Part
{
    public Quality Quality { get; set => Show(ref field, value); }
    protected override Vector2 Natural => new(Ink.Width($"{Quality}", Ink.Note, true) + 24, 38);
    protected override float Spill => 4;
    protected override void Paint(SKCanvas c) => Cell.Grade(c, Quality);
}

/// <summary>A clerk in a list: who he is, how strong, how rested, and whether he is busy.</summary>
public sealed class ClerkCard : Plate
{
    readonly ClerkGround ground = new ClerkGround().Box(8, 8, 280, 252);
    readonly UIAgentInfo figure = new UIAgentInfo().Box(20, 8, 256, 240);
    readonly Picture role = new Picture().Box(243, 15, 38, 38);
    readonly Flag state = new Flag("").At(-6, 213);
    readonly Label name = new Label("", Ink.Body, true) { Cuts = true }.Box(18, 266, 170, 44);
    readonly Label level = new Label("", Ink.Note, true) { Colour = Pal.Muted, Align = Place.Right }.Box(178, 266, 100, 44);
    readonly Label power = new Label("", Ink.Note, true) { Align = Place.Right }.Box(178, 308, 100, 36);
    readonly Rating stars = new Rating(size: 26).At(12, 312);
    readonly Bar stamina = new Bar().Box(18, 356, 260, 14);
    readonly Tick chosen = new Tick { Active = false }.At(228, 204);
    readonly Front front = new Front().Fill();
    string word = "";

    public ClerkCard()
    {
        Body = Body.Flat;
        foreach (var part in new Element[] { ground, figure, front, role, state, name, level, power, stars, stamina, chosen }) Add(part);
    }

    public AgentClerkData? Clerk { get; private set; }

    /// <summary>One of those who are to go.</summary>
    public bool Chosen { set => Selected = chosen.Active = value; }

    public override string Says => Clerk?.Name ?? "";
    protected override Vector2 Natural => new(296, 390);

    /// <summary>He may be fed and trained, or come home, while the list lies below.</summary>
    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(() => { if (Clerk != null) Show(Clerk, word); }, EnumEvent.OnClerkAttributeChange, EnumEvent.OnClerkUpdate, EnumEvent.OnClerkStatusChange, EnumEvent.OnWorkChange);
    }

    /// <param name="word">In place of his power.</param>
    public void Show(AgentClerkData clerk, string word = "")
    {
        if (Clerk != clerk || figure.Who?.Idle != ClerkLook.StandOf(clerk)) figure.Show(AgentType.Clerk, clerk.gID);
        (Clerk, this.word) = (clerk, word);
        var row = clerk.ClerkConfig!;
        (ground.Quality, front.Quality, role.Source) = (row.Quality, row.Quality, row.RoleSign);
        (name.Text, level.Text, power.Text) = (clerk.Name, $"{clerk._level}级", word != "" ? word : Numbers.Of(clerk.Power));
        name.Width = 252 - Ink.Width(level.Text, Ink.Note, true);
        front.PowerWidth = word != "" ? 0 : Ink.Width(power.Text, Ink.Note, true);
        stars.Value = clerk._starLv;
        double rested = clerk._sp / (double)Math.Max(1, clerk._spMax);
        (stamina.Value, stamina.Tone) = (rested, ClerkKinds.ToneOf(rested));
        state.Text = clerk.BusyStr != "" ? clerk.BusyStr : GameManager.storage.ClerkNew(clerk.gID) ? "新来的" : "";
        state.Active = state.Text != "";
        state.Tone = clerk.BusyStr == "" ? Pal.Coral : clerk._specialStatus == ClerkSpecialStatusEnum.ADVT ? Pal.Sky : Pal.Honey;
    }

    /// <summary>What lies over the figure, but under words and numbers.</summary>
    sealed class Front : Part
    {
        readonly Picture training = new Picture("signs/training").Sized(32, 32);

        public Front() => Add(training);

        public Quality Quality { get; set => Show(ref field, value); }
        /// <summary>0 where something else stands there.</summary>
        public float PowerWidth { set { training.Active = value > 0; training.At(240 - value, 310); } }

        protected override float Spill => 4;

        protected override void Paint(SKCanvas c)
        {
            Cell.Grade(c, Quality);
            Ink.Disc(c, Width - 34, 34, 24, Pal.Cream.Light);
        }
    }
}
