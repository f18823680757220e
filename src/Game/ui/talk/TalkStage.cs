using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The place where they meet, as a stage: who speaks stands in the light, the others step back.</summary>
sealed class TalkStage : Element
{
    public const float High = 1480;
    const float Middle = 540, Tall = 860, Broad = 640, Ground = 1400;
    /// <summary>How large they are beside each other, how far apart, and how far from the edge of the window.</summary>
    const float Beside = 0.8f, Apart = 480, Edge = 180;
    /// <summary>How high a face is over the ground, and so much of it and below it is to be seen.</summary>
    const float TallFace = 670, LowFace = 340, Below = 230;
    const string Speaks = "jichu/liaotian";

    public static bool IsWide => View.Seen.Width > View.Seen.Height;

    /// <summary>In the order of their entrances.</summary>
    readonly List<Actor> cast = [];
    readonly Glow light = new Glow().Sized(920, 920).Around(Place.Centre);
    readonly TalkGround ground = new TalkGround().Fill();
    readonly Element floor = new Element().Fill();
    Actor? speaker;

    public TalkStage()
    {
        Add(ground);
        Add(light);
        Add(floor);
    }

    /// <param name="land">The countryside in which they meet; empty for where the player is.</param>
    public void Clear(string land = "")
    {
        foreach (var figure in cast) figure.Destroy();
        cast.Clear();
        (speaker, light.Alpha) = (null, 0);
        ground.Show(land);
    }

    /// <summary>Moves the stage up or down in the view.</summary>
    public void Stand(float at)
    {
        Position.Y = at;
        ground.Rise(-at);
    }

    protected override float Spill => View.Seen.Width + View.Seen.Height;

    /// <summary>How far it has to rise, so that paper from here on leaves the faces free.</summary>
    public float RiseFor(float paper) => cast.Count == 0 ? 0 : Math.Max(0, Ground - cast.Min(f => f.Face * f.Scale.Y) + Below - paper);

    /// <summary>These will speak: they stand there from the beginning.</summary>
    public void Gather(IEnumerable<Portrait> speakers)
    {
        foreach (var who in speakers)
            if (Find(who) == null) Enter(who);
    }

    Actor? Find(Portrait who) => cast.Find(f => f.Figure.Who!.Name == who.Name);

    /// <summary>Lets somebody step forward; null for whoever speaks from in front of the stage. His place among those who speak: the first one stands on the left.</summary>
    public int LightUp(Portrait? who)
    {
        speaker = who == null ? null : Find(who) ?? Enter(who);
        foreach (var figure in cast) figure.Pale = figure != speaker && speaker != null;
        StepBack();
        if (speaker == null) return 1;
        speaker.ToFront();
        if (who!.Figure == "lodger") speaker.Figure.PlaySkel(Speaks);
        light.FadeTo(1, 0.2f);
        return cast.IndexOf(speaker);
    }

    /// <summary>All who don't speak; how large they are depends on the window.</summary>
    void StepBack()
    {
        foreach (var figure in cast) figure.ScaleTo((figure == speaker ? 1 : 0.94f) * Large, 0.2f);
        if (speaker != null) light.MoveTo(PlaceOf(speaker), Ground - speaker.Face * Large, 0.2f);
    }

    protected override void OnWindowChange()
    {
        foreach (var figure in cast) figure.MoveToX(PlaceOf(figure), 0.25f);
        StepBack();
    }

    /// <summary>All has been said.</summary>
    public void Rest()
    {
        foreach (var figure in cast.Select(f => f.Figure))
            if (figure.View.Player?.Current(0)?.Name == Speaks) figure.PlaySkel(figure.Who!.Idle);
    }

    /// <summary>Their eyes go to a point below, from the left upper (-1, 0) to the right lower end (1, 1) of the answers; null for the player's own.</summary>
    public void LookAt(Vector2? answer, float part)
    {
        foreach (var view in cast.Select(f => f.Figure.View))
        {
            if (view.Player is not { } player) continue;
            var gaze = answer is { } at ? new Vector2(at.X * (view.Flip ? -4 : 4), 1 + 5.5f * at.Y) : default;
            player.Gaze = Vector2.Distance(player.Gaze, gaze) < 0.05f ? gaze : Vector2.Lerp(player.Gaze, gaze, part);
        }
    }

    Actor Enter(Portrait who)
    {
        // Those stand among the lodgers no higher than a chair.
        bool tiny = who.Figure == "mascot";
        var figure = new Actor(who).Sized(Broad, tiny ? Tall * 0.6f : Tall).Around(Place.Bottom);
        cast.Add(figure);
        floor.Add(figure);
        figure.At(PlaceOf(figure), tiny ? Ground - 60 : Ground);
        foreach (var other in cast)
        {
            // They look at each other, or at the player.
            other.Figure.View.Flip = PlaceOf(other) < Middle;
            if (other != figure) other.MoveToX(PlaceOf(other), 0.25f);
        }
        figure.Alpha = 0;
        figure.FadeTo(1, 0.2f);
        return figure;
    }

    /// <summary>From one to the next; in a narrow window many stand close.</summary>
    float Step => Math.Min(Apart, (Math.Max(View.Width, View.Seen.Width) - 2 * Edge) / Math.Max(1, cast.Count - 1));
    float Large => cast.Count < 2 ? 1 : Beside * MathF.Sqrt(Step / Apart);
    float PlaceOf(Actor figure) => Middle + (cast.IndexOf(figure) - (cast.Count - 1) / 2f) * Step;

    sealed class Actor : Element
    {
        /// <summary>A third of the colours, and all of them lighter.</summary>
        static readonly SKPaint pale = new()
        {
            ColorFilter = SKColorFilter.CreateColorMatrix([0.47f, 0.34f, 0.03f, 0, 0.12f, 0.12f, 0.67f, 0.03f, 0, 0.1f, 0.12f, 0.34f, 0.36f, 0, 0.14f, 0, 0, 0, 1, 0]),
        };

        public readonly UIAgentInfo Figure = new UIAgentInfo().Fill();
        /// <summary>Somebody else speaks.</summary>
        public bool Pale;
        public readonly float Face;
        bool layered;

        public Actor(Portrait who)
        {
            Face = who.Figure == "lodger" ? TallFace : LowFace;
            Add(Figure.Show(who));
        }

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            layered = Pale;
            if (layered) canvas.SaveLayer(pale);
        }

        protected override void DrawOver(SKCanvas canvas, float alpha) { if (layered) canvas.Restore(); }
    }

    /// <summary>A warm spot that fades to all sides.</summary>
    sealed class Glow : Part
    {
        protected override void Paint(SKCanvas c)
        {
            float r = Width / 2;
            using var glow = SKShader.CreateRadialGradient(new(r, r), r, [Pal.Honey.Light.WithAlpha(190), Pal.Honey.Light.WithAlpha(0)], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = glow };
            c.DrawRect(Rect, paint);
        }
    }
}
