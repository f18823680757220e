using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A prize on a card in the colour of its grade: a thing or a clerk, his name and how many.</summary>
sealed class PrizeCard : Part
{
    const float Foot = 68, Fluff = 44;

    readonly Picture thing = new() { Fit = Fit.Inside };
    /// <summary>What somebody has left who lives here already.</summary>
    readonly Picture left = new Picture().Sized(Fluff, Fluff);
    readonly FigureView clerk = new();
    readonly Badge fresh = new("新");
    Quality quality;
    string name = "", count = "";

    public PrizeCard()
    {
        Add(thing.Fill(50, 26, 50, Foot + 12));
        Add(clerk.Fill(20, 14, 20, Foot + 4));
        Add(left);
        Add(fresh.Pin(Place.TopRight, -14, 14).Around(Place.Centre));
    }

    public override string Says => name;

    public PrizeCard Show(DrawData prize)
    {
        var item = prize.clerk == "" || prize.full ? prize.prop : null;
        quality = prize.Grade;
        name = NameOf(prize);
        count = item is { itemNum: > 1 } ? Numbers.InCell(item.itemNum) : "";
        (thing.Active, clerk.Active, fresh.Active, left.Active) = (prize.clerk == "", prize.clerk != "", prize.clerk != "" && !prize.full, prize.full);
        if (prize.clerk != "") Show(clerk, prize);
        if (item != null) (prize.full ? left : thing).Source = ConfigManager.Instance.GetCfgProp(item.itemType)?.iconRes ?? "";
        left.Pin(Place.BottomRight, -30 - Ink.Width(count, Ink.Body, true), -11);
        Repaint();
        return this;
    }

    /// <summary>A newcomer in his own fur.</summary>
    public static void Show(FigureView figure, DrawData prize)
    {
        if (Portrait.Of(AgentType.Clerk, prize.Joins != "" ? prize.Joins : prize.clerk) is { } who) figure.Show(who.Figure, who.Skins);
    }

    public static string NameOf(DrawData prize) => prize.Newcomer is { } newcomer ? ClerkNames.Introduce(newcomer) :
        (prize.clerk != "" ? ConfigManager.Instance.GetCfgClerk(prize.clerk)?.Name : ConfigManager.Instance.GetCfgProp(prize.prop!.itemType)?.Name) ?? "";

    protected override float Spill => 3;

    protected override void Paint(SKCanvas c)
    {
        var tone = Cell.ToneOf(quality);
        Ink.Fill(c, Rect, 30, Pal.Cream.Light);
        Ink.Fill(c, new(9, 9, Width - 9, Height - Foot), 22, quality == Quality.N ? Pal.Sand.Light : tone.Light);
        Ink.Rim(c, Rect, 30, Pal.Ink);
        if (quality != Quality.N) Cell.Grade(c, quality);
        float room = Width - 48 - (count == "" ? 0 : Ink.Width(count, Ink.Body, true) + 12) - (left.Active ? Fluff : 0);
        var (text, size) = Ink.Fit(name, Ink.Note, room, true);
        Ink.Text(c, text, 24, Height - Foot / 2 + 1, size, Pal.Ink, true);
        if (count != "") Ink.Text(c, count, Width - 22, Height - Foot / 2 + 1, Ink.Body, Pal.Ink, true, SKTextAlign.Right);
    }
}
