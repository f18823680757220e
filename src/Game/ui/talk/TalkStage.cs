using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The place where they meet, as a stage for two: who speaks stands in the light, the other one steps back.</summary>
sealed class TalkStage : Element
{
    public const float High = 1480;
    const float Middle = 540, Left = 300, Right = 780, Tall = 860, Broad = 640, Ground = 1400;
    /// <summary>Two are smaller, so that they have room.</summary>
    const float Beside = 0.8f;
    /// <summary>How high a face is over the ground, and so much of it and below it is to be seen.</summary>
    const float TallFace = 670, LowFace = 340, Below = 230;
    /// <summary>How broad the pictures of the country are for their height.</summary>
    const float Country = 2160 / 1100f;
    const string Speaks = "jichu/liaotian";

    /// <summary>In the order of their entrances.</summary>
    readonly List<Actor> cast = [];
    readonly Glow light = new Glow().Sized(920, 920).Around(Place.Centre);
    /// <summary>The ground, and beside it the same again as in a mirror: so wide are some windows.</summary>
    readonly List<(Picture Picture, Picture View, Picture Lamps, int Column)> ground = [];
    readonly Element floor = new Element().Fill();

    public TalkStage()
    {
        for (int column = -2; column <= 2; column++)
        {
            Picture view = new(), part = new() { Fit = Fit.Cover }, lamps = new() { Fit = Fit.Cover };
            ground.Add((part, view, lamps, column));
            Add(view);
            Add(part);
            Add(lamps);
        }
        Add(light);
        Add(floor);
    }

    /// <param name="land">The countryside in which they meet; empty for where the player is.</param>
    public void Clear(string land = "")
    {
        foreach (var figure in cast) figure.Destroy();
        cast.Clear();
        light.Alpha = 0;
        var sky = Sky.Now(GameManager.game);
        if (land != "") Pave(Sky.Outdoors(land), High * Country, joins: true);
        else if (GameRenderManager.Instance.CurrentArea is AreaRoom { Room: { lv: > 1, ThemeBg: not "" } room } && ConfigManager.Instance.GetCfgPropRoomFURN(room.ThemeBg) is { } paper)
        {
            // Its window stands beside the head.
            Pave(sky.Indoors.Over(paper.iconRes), 1512, 2100, "room/window-" + sky.Window);
        }
        else
        {
            var (place, inside) = PlaceOf(GameRenderManager.Instance.CurrentArea?.Area ?? EnumArea.Hall);
            Pave(inside ? sky.Indoors.Over("talks/" + place) : Sky.Outdoors("talks/" + place));
        }
    }

    /// <summary>The ground ends where the paper begins. In a tall window it is larger.</summary>
    /// <param name="wide">What of it lies beyond the view goes on to the right.</param>
    /// <param name="outside">What is seen through a window of the room.</param>
    /// <param name="joins">Its right edge goes on at the left one; its middle is seen.</param>
    void Pave(string picture, float wide = 1080, float high = High, string outside = "", bool joins = false)
    {
        bool night = GameManager.game._time.IsNight;
        float above = View.Seen.Height - View.Height, scale = 1 + above / High, first = (View.Width - (joins ? wide : View.Width) * scale) / 2;
        foreach (var (part, view, lamps, column) in ground)
        {
            part.Flip = lamps.Flip = !joins && column % 2 != 0;
            part.Box(first + column * wide * scale, -above, wide * scale, high * scale).Source = column == 0 ? picture : Aside(picture);
            lamps.Box(part.Position.X, -above, wide * scale, high * scale).Source = night ? LampsOf(part.Source) : "";
            view.Box(part.Position.X + (wide - 448) / 2 * scale, 168 * scale - above, 448 * scale, 448 * scale).Source = outside;
        }
    }

    protected override float Spill => View.Seen.Width + View.Seen.Height;

    /// <summary>Beside the paper of a wide window the ground goes on.</summary>
    protected override void Draw(SKCanvas canvas, float alpha)
    {
        foreach (var (part, _, _, _) in ground)
            TravelStage.GoOn(canvas, part.Source, new(part.Position.X, part.Position.Y + part.Height - 2, part.Position.X + part.Width, View.Seen.Bottom - Position.Y), alpha);
    }

    /// <summary>There is one sun, one moon and one fire.</summary>
    static string Aside(string picture)
    {
        var (name, colours) = Split(picture);
        return App.Current.Pictures.Has(name + "-beside") ? $"{name}-beside{colours}" : picture;
    }

    /// <summary>What shines there by night, and its stars.</summary>
    static string LampsOf(string ground)
    {
        var lamps = Split(ground).Name + "-night";
        return App.Current.Pictures.Has(lamps) ? lamps : "";
    }

    static (string Name, string Colours) Split(string picture) => picture.IndexOf('~') is > 0 and var at ? (picture[..at], picture[at..]) : (picture, "");

    static (string Ground, bool Inside) PlaceOf(EnumArea area) => area switch
    {
        EnumArea.ServeRoom or EnumArea.Coffee => ("kitchen", true),
        EnumArea.Workshop => ("workshop", true),
        EnumArea.Museum => ("museum", true),
        EnumArea.Garden or EnumArea.CatHouse => ("garden", false),
        EnumArea.Roof or EnumArea.Wedding => ("roof", false),
        EnumArea.Supermarket or EnumArea.Playground or EnumArea.Express => ("market", false),
        EnumArea.Fish or EnumArea.CatBoat => ("harbour", false),
        EnumArea.CatTent or EnumArea.StationCar => ("camp", false),
        EnumArea.WorldMap or EnumArea.Outside or EnumArea.Station or EnumArea.Visit or EnumArea.GodStatue => ("street", false),
        _ => ("room", true),
    };

    /// <summary>How far it has to rise, so that paper from here on leaves the faces free.</summary>
    public float RiseFor(float paper) => cast.Count == 0 ? 0 : Math.Max(0, Ground - cast.Min(f => f.Face * f.Scale.Y) + Below - paper);

    /// <summary>Lets somebody step forward; null for whoever speaks from in front of the stage. True when he stands on the right.</summary>
    public bool LightUp(Portrait? who)
    {
        var speaker = who == null ? null : cast.Find(f => f.Figure.Who!.Name == who.Name);
        if (who != null && speaker == null) speaker = Enter(who);
        foreach (var figure in cast)
        {
            bool speaks = figure == speaker;
            figure.Pale = !speaks && speaker != null;
            figure.ScaleTo((speaks ? 1 : 0.94f) * (cast.Count == 2 ? Beside : 1), 0.2f);
        }
        if (speaker == null) return true;
        speaker.ToFront();
        if (who!.Figure == "lodger") speaker.Figure.PlaySkel(Speaks);
        light.FadeTo(1, 0.2f);
        light.MoveTo(PlaceOf(speaker), Ground - speaker.Face * (cast.Count == 2 ? Beside : 1), 0.2f);
        return cast.IndexOf(speaker) == 1;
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
        figure.At(PlaceOf(figure), tiny ? Ground - 60 : Ground);
        // They look at each other, or at the player.
        cast[0].Figure.View.Flip = cast.Count == 2;
        if (cast.Count == 2) cast[0].MoveToX(PlaceOf(cast[0]), 0.25f);
        figure.Alpha = 0;
        figure.FadeTo(1, 0.2f);
        return figure;
    }

    float PlaceOf(Actor figure) => cast.Count < 2 ? Middle : figure == cast[0] ? Left : Right;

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
