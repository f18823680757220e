using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>
/// Finds what a lesson points at: "Reform.完成" a part of an open panel by its word, name, item or the method that it calls, "Reform.row#0" a row of its list,
/// "agent:L037" somebody, "agent:me" the player on a visit, "free-bed" the first in which nothing grows, and all else a thing or spot of the scene.
/// </summary>
static class LessonSight
{
    /// <summary>Round a mere spot of the scene.</summary>
    const float Spot = 100;
    /// <summary>So near to the sides of the view a thing can't be touched well.</summary>
    const float Edge = 120;

    public static Node? Find(string what)
    {
        what = LessonTouches.PlaceOf(what);
        var (name, index) = what.Split('#') is [var first, var number] ? (first, int.Parse(number)) : (what, 0);
        if (name == "agent:me") return GameRenderManager.Instance._characterController;
        if (name.StartsWith("agent:")) return People.All.FirstOrDefault(figure => IsMeant(figure._data, name[6..]));
        if (name.Split('.', 2) is [var panel, var part] && Enum.TryParse<UIType>(panel, out var type))
        {
            if (UIManager.GetActiveUI(type) is not { Leaves: false } open) return null;
            open.LookFor(part);
            return open.All<Pressable>().Where(p => Is(p, part)).ElementAtOrDefault(index) ?? open.Find(part, inactive: false);
        }
        var scene = GameRenderManager.Instance.CurrentArea;
        // He may have sown one of them before he left.
        if (name == "free-bed") return scene?.All<GardenGround>().FirstOrDefault(bed => bed.IsFree)?.Parent;
        return scene?.All<Element>().Where(e => e.Name == name || e.Says == name).ElementAtOrDefault(index)
            ?? scene?.Find(name, inactive: false);
    }

    static bool IsMeant(AgentData agent, string id) => agent.template == id || agent.UniqueID == id || agent is AgentClerkData clerk && clerk._work.ToString() == id;

    static bool Is(Pressable control, string part) =>
        part == "row" ? control.Parent?.Parent is Scroll || control.Parent?.Parent?.Parent is Scroll && control.Parent is not Pressable
        : control.Name == part || control.GetType().Name == part || control.Says == part || control.Tapped?.Method.Name == part
            || control is Cell { Id: var id } && id == part || control is StoreItem { Goods.goodsId: var goods } && goods == part
          || control.All<Element>().Any(e => e.Name == part || e.Says == part || e is Cell { Id: var inner } && inner == part);

    /// <summary>Where the player sees it.</summary>
    public static SKRect PlaceOf(Node thing)
    {
        if (thing is Element element) return WithBadges(element.ScreenRect, element);
        // What sails in or sways is pointed at where it is.
        if (thing is Fixture { Look: Figure { Player.Bounds: var seen } look })
            return Between(look.WorldPosition + new Vector2(seen.Left, -seen.Top) * look.Scale / World.Unit,
                look.WorldPosition + new Vector2(seen.Right, -seen.Bottom) * look.Scale / World.Unit);
        var touch = thing as TapArea ?? thing.First<TapArea>();
        if (touch == null) return SKRect.Inflate(InView.Of(thing), Spot, Spot);
        Vector2 middle = touch.WorldPosition + touch.Centre, half = touch.Size / 2;
        return WithBadges(Between(middle - half, middle + half), thing);
    }

    /// <summary>The frame round it does not cut through what hangs on it.</summary>
    static SKRect WithBadges(SKRect place, Node thing) => thing.All<Badge>().Aggregate(place, (all, badge) => SKRect.Union(all, badge.ScreenRect));

    static SKRect Between(Vector2 one, Vector2 other)
    {
        var camera = App.Current.World.Camera;
        Vector2 from = camera.ToScreen(one), to = camera.ToScreen(other);
        return new(Math.Min(from.X, to.X), Math.Min(from.Y, to.Y), Math.Max(from.X, to.X), Math.Max(from.Y, to.Y));
    }

    /// <summary>Does what a finger would do.</summary>
    public static void Touch(Node thing)
    {
        if (thing is Element element) element.Above<Pressable>()?.Tap();
        else (thing as TapArea ?? thing.First<TapArea>())?.Tap();
    }

    /// <summary>A touch would open what hangs at the edge.</summary>
    public static bool IsUnderWays(SKRect place) => place.MidX < View.Seen.Left + Edge || place.MidX > View.Seen.Right - Edge;

    /// <summary>Pulls the scene or the list to it.</summary>
    public static void BringIntoView(Node thing)
    {
        if (thing is Element element && element.Above<Canvas>() != null)
        {
            if (element.Above<Scroll>() is not { } list) return;
            var (own, all) = (element.ScreenRect, list.ScreenRect);
            if (own.MidY < all.Top || own.MidY > all.Bottom || own.MidX < all.Left || own.MidX > all.Right) list.Offset += new Vector2(own.MidX - all.MidX, own.MidY - all.MidY);
            return;
        }
        var at = PlaceOf(thing);
        bool aside = IsUnderWays(at) || at.Left < View.Seen.Left || at.Right > View.Seen.Right;
        // Somebody may walk on.
        if (thing is AgentRender { _data: var who }) GameRenderManager.Instance.GoAlong(who, aside ? thing.WorldPosition.X : App.Current.World.Camera.Position.X);
        else if (aside) GameRenderManager.Instance.ResetCamera(thing.WorldPosition.X);
    }
}
