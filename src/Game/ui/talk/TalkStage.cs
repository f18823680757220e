using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The hall, or a place on the way, as a stage for two: who speaks stands in the light, the other one steps back.</summary>
sealed class TalkStage : Element
{
    const float Middle = 540, Left = 330, Right = 750, Tall = 640, Broad = 560;
    const string Speaks = "jichu/liaotian";

    /// <summary>In the order of their entrances.</summary>
    readonly List<Actor> cast = [];
    readonly SKPaint dusk = new() { Color = Pal.Plum.Base.WithAlpha(70), BlendMode = SKBlendMode.Multiply };
    readonly Glow light = new Glow().Sized(920, 920).Around(Place.Centre);
    readonly Picture place = new();
    readonly Element floor = new Element().Fill();

    public TalkStage()
    {
        Clips = true;
        Add(place);
        Add(new Shade(this).Fill());
        Add(light);
        Add(floor);
    }

    /// <param name="land">The countryside in which they meet; empty for the hall.</param>
    public void Clear(string land = "")
    {
        foreach (var figure in cast) figure.Destroy();
        cast.Clear();
        light.Alpha = 0;
        if (land == "") place.Box(-560, -260, 3185, 2227).Source = Sky.Now(GameManager.game).Indoors.Over("areas/hall-middle");
        else place.Box(-418, 0, 1916, 976).Source = Sky.Outdoors(land);
    }

    /// <summary>Lets somebody step forward; null for whoever speaks from in front of the stage. True when he stands on the right.</summary>
    public bool LightUp(Portrait? who)
    {
        var speaker = who == null ? null : cast.Find(f => f.Figure.Who!.Name == who.Name);
        if (who != null && speaker == null) speaker = Enter(who);
        foreach (var figure in cast)
        {
            bool speaks = figure == speaker;
            figure.Pale = !speaks && speaker != null;
            figure.ScaleTo((speaks ? 1 : 0.94f) * (IsNarrow ? 0.75f : 1), 0.2f);
        }
        if (speaker == null) return true;
        speaker.ToFront();
        if (who!.Figure == "lodger") speaker.Figure.PlaySkel(Speaks);
        light.FadeTo(1, 0.2f);
        light.MoveTo(PlaceOf(speaker), 460, 0.2f);
        return cast.IndexOf(speaker) == 1;
    }

    /// <summary>All has been said.</summary>
    public void Rest()
    {
        foreach (var figure in cast.Select(f => f.Figure))
            if (figure.View.Player?.Current(0)?.Name == Speaks) figure.PlaySkel(figure.Who!.Idle);
    }

    Actor Enter(Portrait who)
    {
        if (cast.Count == 2)
        {
            cast[1].Destroy();
            cast.RemoveAt(1);
        }
        // Those stand among the lodgers no higher than a chair.
        bool tiny = who.Figure == "mascot";
        var figure = new Actor(who).Sized(Broad, tiny ? Tall * 0.6f : Tall).Around(Place.Bottom);
        cast.Add(figure);
        floor.Add(figure);
        figure.At(PlaceOf(figure), tiny ? 730 : 800);
        // They look at each other, or at the player.
        cast[0].Figure.View.Flip = cast.Count == 2;
        if (cast.Count == 2) cast[0].MoveToX(PlaceOf(cast[0]), 0.25f);
        figure.Alpha = 0;
        figure.FadeTo(1, 0.2f);
        return figure;
    }

    /// <summary>Two who are seen from near would not fit beside each other.</summary>
    bool IsNarrow => Scale.X > 1 && cast.Count == 2;
    float PlaceOf(Actor figure) => cast.Count < 2 ? Middle : (figure == cast[0] ? Left : Right) is var place && IsNarrow ? Middle + (place - Middle) * 0.85f : place;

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
        bool layered;

        public Actor(Portrait who) => Add(Figure.Show(who));

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            layered = Pale;
            if (layered) canvas.SaveLayer(pale);
        }

        protected override void DrawOver(SKCanvas canvas, float alpha) { if (layered) canvas.Restore(); }
    }

    sealed class Shade(TalkStage of) : Element
    {
        protected override void Draw(SKCanvas canvas, float alpha) { if (GameManager.game._time.IsNight) canvas.DrawRect(Rect, of.dusk); }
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
