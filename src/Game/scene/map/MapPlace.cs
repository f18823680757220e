using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A place on the map: its name, and with a look the place itself as through a window.</summary>
public sealed class MapPlace : Control
{
    const float Sign = 48, Air = 14;

    readonly Front front;
    readonly Wish waits = new("");
    readonly bool looks;
    string sign = "";
    /// <summary>So far the sign makes room for its neighbour.</summary>
    float aside;

    public EnumArea Area { get; }
    public bool Locked { get; private set; }
    public bool IsHere { get; private set; }

    public MapPlace(EnumArea area, string name, Action<EnumArea> go, SceneView? look = null) : base(shrinks: true)
    {
        (Area, Text, looks, Tapped) = (area, name, look != null, () => go(area));
        if (look != null) Stage.Add(look.Fill());
        Stage.Add(front = new Front(this).Fill());
        // In the town the name of the place behind lies just over it.
        Add(waits.Pin(Place.TopRight, -14, looks ? -34 : 10));
    }

    public string Text { get; }
    public override string Says => Text;
    protected override void Paint(SKCanvas c) { }

    /// <param name="level">Of the house, from which on it can be opened; 0 where that is reached.</param>
    public void Show(bool locked, bool here, int level)
    {
        (Locked, IsHere) = (locked, here);
        sign = level > 0 ? $"{Text} {level}级" : Text;
        front.Repaint();
    }

    /// <summary>Where its name stands, from its own upper left.</summary>
    SKRect SignAt => Ink.Around(Width / 2 + aside, Height - (looks ? 34 : Sign / 2), Ink.Width(sign, Ink.Body, true) + (Locked ? 62 : 36), Sign);

    /// <summary>Names that would lie on each other move apart.</summary>
    public static void Spread(IReadOnlyList<MapPlace> places)
    {
        foreach (var place in places) place.aside = 0;
        foreach (var (i, one) in places.Index())
            foreach (var other in places.Skip(i + 1))
            {
                SKRect a = one.SignAt, b = other.SignAt;
                a.Offset(one.Position.X, one.Position.Y);
                b.Offset(other.Position.X, other.Position.Y);
                a.Inflate(Air, 0);
                if (SKRect.Intersect(a, b) is not { IsEmpty: false } common) continue;
                float way = common.Width / 2 * (a.MidX < b.MidX ? 1 : -1);
                (one.aside, other.aside) = (one.aside - way, other.aside + way);
            }
    }

    /// <summary>What waits there for the player, unless he is there already and sees it.</summary>
    public void Show(Call? call)
    {
        waits.Active = call != null && (!IsHere || call.Unseen);
        waits.Show(call);
        if (call != null) waits.Tapped = call.Go;
    }

    /// <summary>An area seen from afar. Nobody is at home in it.</summary>
    public static SceneView Look(EnumArea area, float height, float scale)
    {
        var view = new SceneView { Touchable = false };
        var scene = AreaScene.Of(area)!;
        view.Scene.Add(scene);
        // From so far away nobody can read the signs.
        view.Camera.Layers = [RenderLayer.Normal, RenderLayer.NightLight];
        scene.Refresh();
        foreach (var sign in scene.All<Fixture>().Where(f => f.Thing.picture.EndsWith("-board") || f.Thing.states?.Values.Any(look => look?.StartsWith("signs/") == true) == true)) sign.Active = false;
        (view.Camera.Position, view.Camera.HalfHeight) = (scene.File.map is { } part ? new(part.x, part.y) : new(scene.Start, 0), height / 2 / World.Unit / scale);
        return view;
    }

    sealed class Front(MapPlace of) : Painted
    {
        // The longest name of a small house.
        protected override float Spill => 110;

        protected override void Paint(SKCanvas c)
        {
            var r = Rect;
            if (of.looks) Frame(c, r, of.IsHere);
            var sign = of.SignAt;
            float cy = sign.MidY;
            Ink.Fill(c, sign, 16, of.Locked ? Pal.Sand.Base : Pal.Cream.Light);
            Ink.Rim(c, sign, 16, Pal.Ink);
            if (of.Locked) Ink.Padlock(c, sign.Left + 24, cy, Pal.Muted, 0.8f);
            Ink.Text(c, of.sign, of.Locked ? sign.Left + 44 : sign.Left + 18, cy, Ink.Body, of.Locked ? Pal.Muted : Pal.Ink, true);
            if (of.IsHere) Pin(c, r.MidX, of.looks ? r.Top + 70 : sign.Top - 40);
        }
    }

    /// <summary>Rounds the corners of what lies below, on cream paper.</summary>
    internal static void Frame(SKCanvas c, SKRect r, bool chosen = false)
    {
        // In a small window a pixel is wider than two units, and what lies below fills those at its edges whole.
        const float k = 28, edge = 3;
        string corners = $"M{r.Left - edge} {r.Top - edge}H{r.Right + edge}V{r.Bottom + edge}H{r.Left - edge}Z" +
            $"M{r.Left + k} {r.Top}A{k} {k} 0 0 0 {r.Left} {r.Top + k}V{r.Bottom - k}A{k} {k} 0 0 0 {r.Left + k} {r.Bottom}H{r.Right - k}A{k} {k} 0 0 0 {r.Right} {r.Bottom - k}V{r.Top + k}A{k} {k} 0 0 0 {r.Right - k} {r.Top}Z";
        Ink.Shape(c, corners, Pal.Cream.Base);
        if (chosen)
        {
            Ink.Rim(c, r.Grown(5), k + 5, Pal.Honey.Base, 10);
            Ink.Rim(c, r.Grown(9), k + 9, Pal.Ink);
        }
        Ink.Rim(c, r, k, Pal.Ink);
    }

    static void Pin(SKCanvas c, float cx, float tip)
    {
        string drop = $"M{cx} {tip}C{cx - 8} {tip - 20} {cx - 34} {tip - 34} {cx - 34} {tip - 60}A34 34 0 1 1 {cx + 34} {tip - 60}C{cx + 34} {tip - 34} {cx + 8} {tip - 20} {cx} {tip}Z";
        Ink.Shape(c, drop, Pal.Coral.Base);
        Ink.Stroke(c, drop, Pal.Ink, 4);
        Ink.Disc(c, cx, tip - 60, 15, Pal.Cream.Light);
    }
}
