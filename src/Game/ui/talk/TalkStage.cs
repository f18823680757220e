using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The hall as a stage for two: who speaks stands in the light, the other one steps back.</summary>
sealed class TalkStage : Element
{
    const float Middle = 540, Left = 330, Right = 750, Tall = 640, Broad = 560;
    const string Speaks = "jichu/liaotian";
    static readonly SKColor behind = new(224, 212, 228);

    /// <summary>In the order of their entrances.</summary>
    readonly List<UIAgentInfo> cast = [];
    readonly SKPaint dusk = new() { Color = Pal.Plum.Base.WithAlpha(70), BlendMode = SKBlendMode.Multiply };
    readonly Glow light = new Glow().Sized(920, 920).Around(Place.Centre);
    readonly Element floor = new Element().Fill();

    public TalkStage()
    {
        Clips = true;
        Add(new Picture("areas/hall-middle").Box(-560, -260, 3185, 2227));
        Add(new Shade(this).Fill());
        Add(light);
        Add(floor);
    }

    public void Clear()
    {
        foreach (var figure in cast) figure.Destroy();
        cast.Clear();
        light.Alpha = 0;
    }

    /// <summary>Lets somebody step forward; null for whoever speaks from in front of the stage. True when he stands on the right.</summary>
    public bool LightUp(Portrait? who)
    {
        var speaker = who == null ? null : cast.Find(f => f.Who!.Name == who.Name);
        if (who != null && speaker == null) speaker = Enter(who);
        foreach (var figure in cast)
        {
            bool speaks = figure == speaker;
            figure.View.Colour = speaks || speaker == null ? SKColors.White : behind;
            figure.ScaleTo(speaks ? 1 : 0.94f, 0.2f);
        }
        if (speaker == null) return true;
        speaker.ToFront();
        if (who!.Figure == "lodger") speaker.PlaySkel(Speaks);
        light.FadeTo(1, 0.2f);
        light.MoveTo(PlaceOf(speaker), 460, 0.2f);
        return cast.IndexOf(speaker) == 1;
    }

    /// <summary>All has been said.</summary>
    public void Rest()
    {
        foreach (var figure in cast)
            if (figure.View.Player?.Current(0)?.Name == Speaks) figure.PlaySkel(figure.Who!.Idle);
    }

    UIAgentInfo Enter(Portrait who)
    {
        if (cast.Count == 2)
        {
            cast[1].Destroy();
            cast.RemoveAt(1);
        }
        // Those stand among the lodgers no higher than a chair.
        bool tiny = who.Figure == "mascot";
        var figure = new UIAgentInfo().Show(who).Sized(Broad, tiny ? Tall * 0.6f : Tall).Around(Place.Bottom);
        cast.Add(figure);
        floor.Add(figure);
        figure.At(PlaceOf(figure), tiny ? 730 : 800);
        // They look at each other, or at the player.
        cast[0].View.Flip = cast.Count == 2;
        if (cast.Count == 2) cast[0].MoveToX(Left, 0.25f);
        figure.Alpha = 0;
        figure.FadeTo(1, 0.2f);
        return figure;
    }

    float PlaceOf(UIAgentInfo figure) => cast.Count < 2 ? Middle : figure == cast[0] ? Left : Right;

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
