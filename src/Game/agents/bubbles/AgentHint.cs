using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>What hangs over somebody's head: a sign that asks for a touch, or how much of something he has left.</summary>
sealed class AgentHint(AgentRender figure) : Node
{
    /// <summary>An ailment shows itself now and then, not always.</summary>
    const float AilmentShows = 5, AilmentHides = 60;
    /// <summary>Who lies has his head where other signs begin.</summary>
    const float OverBed = 46;

    static readonly Dictionary<HintType, string> signs = new()
    {
        [HintType.LeaseWait] = "news",
        [HintType.ClerkTired] = "tired",
        [HintType.PlantHavest] = "harvest",
        [HintType.Chat] = "chat",
        [HintType.CheckIn] = "move-in",
        [HintType.Story] = "dots",
        [HintType.CheckOut] = "move-out",
        [HintType.Renewal] = "move-out",
        [HintType.LoveQuestions] = "love",
        [HintType.ProposePrepare] = "dots",
        [HintType.Propose] = "dots",
        [HintType.SickBed] = "ill",
        [HintType.LodgerQuest] = "dots",
        [HintType.MonkeyFull] = "banana",
        [HintType.Eat] = "hungry",
        [HintType.Emotion_Angry] = "anger",
    };

    HintType shown;
    /// <summary>The ailment or the wish that the sign tells of.</summary>
    string? told;
    Board? board;
    Bar? bar;
    Label? strength;
    Picture? health;
    double since;
    /// <summary>Seconds that a moving sign takes for one turn.</summary>
    float moves;

    /// <summary>The player sees something that he can answer.</summary>
    public bool IsShown => board is { Active: true };

    protected override void LateTick()
    {
        var hint = figure._data.IsHint;
        var about = hint switch { HintType.Sick => Ailment?.id, HintType.Purpose => Wanted?.id, _ => null };
        if (hint != shown || about != told) Show(hint, about);
        if (board == null) return;
        Position = figure.PointOf("qipao");
        // Words take its place.
        board.Active = !figure.IsSpeaking && hint switch
        {
            // The menu round him goes on telling it while he is given something.
            HintType.SickProgress => UILodgerBubble.Shown == null,
            // Seen from near he is spoken to in other ways.
            _ when figure.IsForemost => false,
            HintType.Purpose when IsOver() => false,
            HintType.Sick => (App.Current.Clock.Now - since) % (AilmentShows + AilmentHides) < AilmentShows,
            _ => true,
        };
        if (!board.Active || bar == null) return;
        bar.Value = Left(hint);
        if (hint == HintType.SickProgress) (bar.Tone, health!.Source) = bar.Value < 0.5 ? (Pal.Coral, "signs/hint-ill") : (Pal.Leaf, "signs/heart-full");
        strength?.Text = figure._data switch
        {
            AgentClerkData clerk => $"{clerk._sp}/{clerk._spMax}",
            AgentMischiefData intruder => $"{intruder.Hp}/{intruder.Bar}{(intruder.hpBars > 0 ? $" ×{intruder.hpBars + 1}" : "")}",
            _ => "",
        };
    }

    void Show(HintType hint, string? about)
    {
        (shown, told, since) = (hint, about, App.Current.Clock.Now);
        board?.Destroy();
        board = null;
        if (Make(hint) is not { } part) return;
        bar = part as Bar;
        Add(board = new Board { part.Around(Place.Bottom) }.Covering(160, 160));
        Motion.PopIn(part, 0.25f, 0.6f);
    }

    Element? Make(HintType hint) => hint switch
    {
        HintType.Sick => Ailment is { } ailment ? Sign(ailment.rsrc) : null,
        HintType.Purpose => ConfigManager.Instance.GetCfgPurposeBubble(Wanted?.bubble ?? "") switch
        {
            { skelPath: not "" } moving => Moving(moving),
            { image: not "" } still => new Wish($"{still.imagePath}/{still.image}", () => AgentTaps.Tap(figure)) { Ground = still.Ground },
            _ => Sign("signs/hint-dots"),
        },
        // A face of its own, that nobody takes for words.
        HintType.Emotion_Fear => new Wish("", () => AgentTaps.Tap(figure)) { Ground = "signs/hint-fright" },
        HintType.WorkActivity => new Wish("signs/outing", () => AgentTaps.Tap(figure)) { Name = "organiser" },
        HintType.SickProgress => new Bar(0, Pal.Leaf) { (health = new Picture().Box(-46, -13, 48, 48)) }.Box(0, -OverBed, 130, 22),
        HintType.NPCHPBar => new Health { (strength = new Label("", Ink.Note, true) { Align = Place.Centre }.Fill(40, 0, 0, 0)) }.Sized(220, 56),
        HintType.LowSp => new Bar(0, Pal.Sky) { (strength = new Label("", Ink.Note, true) { Align = Place.Centre }.Box(0, 0, 150, 35)) }.Sized(150, 36),
        _ => signs.TryGetValue(hint, out var sign) ? Sign("signs/hint-" + sign) : null,
    };

    Wish Sign(string picture) => new(picture, () => AgentTaps.Tap(figure));

    CfgStateBuff? Ailment => (figure._data as AgentLodgerData)?.GetHintBuff;
    CfgLodgerPurpose? Wanted => (figure._data as AgentLodgerData)?.lodgerPurpose;

    Wish Moving(CfgPurposeBubble bubble)
    {
        var picture = new FigureView(bubble.skelPath) { Crop = Crop.Drawn };
        moves = picture.Player?.Play(0, bubble.skelAnim)?.Length ?? 0;
        return new("", () => AgentTaps.Tap(figure)) { Ground = bubble.Ground, Figure = picture };
    }

    /// <summary>Some wishes show themselves a few times and then no more until he comes back to them, the shy ones only while they are looked at.</summary>
    bool IsOver()
    {
        if (Wanted is not { bubbleNum: > 0 } wish || moves <= 0) return false;
        if (wish.find == 1 && !figure.IsInSight) since = App.Current.Clock.Now;
        return App.Current.Clock.Now - since >= moves * wish.bubbleNum;
    }

    /// <summary>What a bar shows: strength, or how far somebody is on the way to be well.</summary>
    double Left(HintType hint) => figure._data switch
    {
        AgentMischiefData intruder => intruder.HpPercent,
        AgentClerkData clerk when hint == HintType.LowSp => clerk._spMax > 0 ? clerk._sp / (double)clerk._spMax : 0,
        AgentLodgerData { GetSickBed: { duration: > 0 } illness } lodger =>
            1 - Math.Clamp((lodger.GetStatusTime(illness.id) - lodger.game._serverTimestamp) / 60_000.0 / illness.duration, 0, 1),
        _ => 0,
    };
}

static class Boards
{
    /// <summary>For elements that stand on the node, so many pixels to both sides and up.</summary>
    public static Board Covering(this Board board, float side, float up)
    {
        board.Area = new SKRect(-side, -up, side, 20);
        board.Layer = RenderLayer.NightVisible;
        // Nobody who walks by hides what is to be read.
        board.Order = 1;
        return board;
    }
}
