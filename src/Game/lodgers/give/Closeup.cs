using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>
/// The view moves up to somebody until he is large enough to be given something, and what acts on him rises from below.
/// Panels behind make room meanwhile. Closing it moves the view back to where it was.
/// </summary>
sealed class Closeup : Element, IEntrance
{
    const float Zoom = 1.9f, Seconds = 0.35f;
    /// <summary>Where his middle comes to stand, and how much of the view the paper below always covers. He leaves room for what he says.</summary>
    const float Left = 400, Middle = 820, Covered = 330;
    const float FarHalf = View.Height / 2 / World.Unit, Ahead = (View.Width / 2 - Left) / World.Unit / Zoom;

    readonly Element sheet;
    readonly Calm calm = new();
    readonly List<Board> signs = [];
    HomeWall? home;
    AgentRender? figure;
    /// <summary>All who are there; he may have left them.</summary>
    Node? people;
    float near;
    bool leaves, aside;
    Action? done;

    /// <param name="sheet">The paper that rises.</param>
    public Closeup(Element sheet)
    {
        this.sheet = sheet;
        this.Fill();
        TakesTouch = true;
        Add(sheet);
    }

    static Camera Camera => App.Current.World.Camera;
    static GameRenderManager Scene => GameRenderManager.Instance;

    /// <summary>Also what lies beside the panel in wide windows.</summary>
    protected override bool Covers(Vector2 point) => true;

    /// <summary>Where the paper begins, from the upper edge of the view.</summary>
    public float Top { get; set { if (field != value) { field = value; Slide(0.2f); } } }

    /// <summary>The paper makes room for somebody who carries something over it.</summary>
    public bool Aside { get => aside; set { aside = value; Slide(0.25f); } }

    void Slide(float seconds)
    {
        sheet.KillTweens();
        sheet.MoveToY(aside ? View.Seen.Bottom - Covered : Top, Motion.Less ? 0 : seconds, Ease.OutCubic);
    }

    /// <summary>He has been in sight and has gone. Told of anew after a broken line, he may be somewhere else, and has not gone by himself: the view goes there.</summary>
    public bool HasLost(AgentLodgerData? lodger) => figure is { Exists: false } && (figure._data == lodger || lodger?.Locate() != true);

    /// <summary>Until there is somebody the view stays as it is.</summary>
    public void Follow(AgentRender who)
    {
        if (figure == who) return;
        if (figure != null) LeaveAlone();
        (figure = who).IsForemost = true;
        people = who.Parent!;
        if (who.IsAtRest || who._data is not AgentLodgerData lodger)
        {
            calm.MoveTo(people);
            signs.AddRange(people.Parent!.All<Board>().Where(sign => sign.Above<AgentRender>() == null));
        }
        else PutAtHome(lodger);
    }

    /// <summary>How large his room is depends on the window.</summary>
    void PutAtHome(AgentLodgerData lodger)
    {
        home?.Destroy();
        people!.Add(home = new HomeWall(lodger, View.Seen.Width / World.Unit / Zoom, Ahead));
    }

    void FurnishAnew() { if (home != null && figure is { Exists: true, _data: AgentLodgerData lodger }) PutAtHome(lodger); }

    protected override void OnWindowChange()
    {
        FurnishAnew();
        if (!leaves) Slide(0);
    }

    /// <summary>Nobody else is there while he is given something. Who stands has his own wall behind him, who sits keeps his seat.</summary>
    void HideOthers(bool hidden)
    {
        if (people is not { Exists: true, Parent: { } place }) return;
        for (int i = 0; i < people.Children.Count; i++)
            if (people.Children[i] is AgentRender other && other != figure) other.Hidden = hidden;
        foreach (var sign in signs) sign.Hidden = hidden;
        if (home == null) return;
        for (int i = 0; i < place.Children.Count; i++)
            if (place.Children[i] != people) place.Children[i].Hidden = hidden;
    }

    void LeaveAlone()
    {
        HideOthers(false);
        figure!.IsForemost = false;
        (figure, people) = (null, null);
        signs.Clear();
        home?.Destroy();
        home = null;
        calm.MoveTo(null);
    }

    // ---- what is carried to him -------------------------------------------------------------------

    bool over;

    public bool IsOver(Vector2 at) => figure is { Exists: true } && figure.IsUnder(at);

    /// <summary>He shines while something is held over him.</summary>
    public void Light(Vector2 at)
    {
        if (over == IsOver(at)) return;
        over = !over;
        if (over) figure?.ShowSelect(); else if (figure is { Exists: true }) figure.HideSelect();
    }

    protected override void OnActivated()
    {
        OnBack(() => Above<UIBase>()?.Close());
        (Touchable, leaves, aside, near) = (true, false, false, 0);
        sheet.Position.Y = View.Seen.Bottom;
        Slide(Seconds);
        // Through his window the day is seen.
        Sky.Follow(this, FurnishAnew);
    }

    protected override void OnDeactivated()
    {
        near = 0;
        Look();
        if (figure != null) LeaveAlone();
    }

    protected override void OnDestroyed() => calm.Destroy();

    public float MessageAt(float high) => 148;

    public void Leave(Action done)
    {
        (Touchable, leaves, this.done) = (false, true, done);
        sheet.KillTweens();
        sheet.MoveToY(View.Seen.Bottom, Seconds * 0.7f, Ease.InQuad);
    }

    protected override void LateTick()
    {
        float step = Motion.Less ? 1 : App.Current.Clock.Delta / Seconds;
        near = Vectors.Towards(near, leaves ? 0 : 1, leaves ? step * 1.4f : step);
        Look();
        if (!leaves || near > 0 || done is not { } left) return;
        done = null;
        left();
    }

    void Look()
    {
        float part = near * near * (3 - 2 * near);
        // Seeds or dishes may still lie below the scene. What ails him hangs beside him.
        var own = Above<UIBase>()!;
        foreach (var panel in App.Current.Canvas(CanvasLayer.Normal).Children.Concat(own.Parent!.Children.TakeWhile(p => p != own)).OfType<UIBase>())
            if (panel is not UILodgerBubble) panel.Alpha = 1 - part;
        if (figure == null) return;
        float zoom = 1 + (Zoom - 1) * part;
        Camera.HalfHeight = FarHalf / zoom;
        Camera.Position = figure.Exists ? Vector2.Lerp(Scene.Rest, Place(), part) : Scene.Rest;
        HideOthers(near > 0.5f);
        if (home != null)
        {
            // He ends the step that he has begun.
            (home.Position, home.Depth) = (figure.Feet, figure.Depth + 10);
            home.Show(part);
        }
        (calm.Position, calm.Depth, calm.Colour) = (Camera.Position, figure.Depth + 0.05f, Pal.Cream.Base.WithAlpha((byte)(150 * part)));
        calm.Seat = figure.Sits ? figure.Feet : null;
    }

    /// <summary>Before him, but never past the edge of the scene.</summary>
    Vector2 Place()
    {
        float gain = 1 - 1 / Zoom, aside = View.Reach.X * gain;
        var him = figure!.Feet + new Vector2(Ahead, 1.3f);
        if (home != null) return new(him.X, him.Y + (Middle - View.Height / 2) / World.Unit / Zoom);
        float x = Scene.Near(him.X);
        float up = FarHalf * gain, y = him.Y + (Middle - View.Height / 2) / World.Unit / Zoom;
        return new(x + Math.Clamp(him.X - x, -aside, aside), Math.Clamp(y, -up - Covered / World.Unit / Zoom, up));
    }

    /// <summary>Thin paper between him and everything else.</summary>
    sealed class Calm : Visual
    {
        const float Clear = 120, Around = 330;
        static readonly SKPaint paint = new();

        /// <summary>What he sits on stays in sight, or he would float.</summary>
        public Vector2? Seat;

        public override SKRect Bounds => new(-View.Seen.Width, -View.Seen.Height, View.Seen.Width, View.Seen.Height);

        protected override void Draw(SKCanvas canvas)
        {
            paint.Color = Colour;
            using var shader = Seat is { } seat
                ? SKShader.CreateRadialGradient(new((seat.X - Position.X) * World.Unit, (Position.Y - seat.Y) * World.Unit),
                    Around, [Colour.WithAlpha(0), Colour], [Clear / Around, 1], SKShaderTileMode.Clamp) : null;
            paint.Shader = shader;
            canvas.DrawRect(Bounds, paint);
            paint.Shader = null;
        }
    }
}
