using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>
/// What is said in the scene: over somebody's head or over a thing. A new word takes the place of the one before, also of those close by:
/// nobody reads two at a time. All of it goes with the area.
/// </summary>
public static class UIAgentBubblePool
{
    const float LineEvery = 2, LineStays = 1.9f;
    /// <summary>In units of the world.</summary>
    const float Hearing = 6;

    /// <summary>False when nobody sees him; then nothing is said.</summary>
    /// <param name="flip">The side of him on which the bubble lies: 1 left, -1 right, 0 where there is room.</param>
    public static bool ShowBubble(AgentData? agent, string text, float time, int flip = 0, Action? tapped = null)
    {
        if (agent == null || People.Find(agent) is not { } figure) return false;
        // A friend's people are polite to everybody. An intruder is not one of them.
        if (!GameManager.SelfSave && agent is not AgentMischiefData)
        {
            var host = GameTexts.Plain(GameManager.game.PlayerName);
            text = $"欢迎来参观{host}{(host.EndsWith("公寓") ? "" : "的公寓")}~~~";
        }
        if (text == "") return false;
        Say(figure, () => figure.PointOf("qipao"), text, time, flip, tapped);
        return true;
    }

    /// <summary>Over a thing of the scene.</summary>
    /// <param name="above">From its point on the ground to the tip of the bubble.</param>
    public static void ShowBubble(Node thing, Vector2 above, string text, float time, int flip = 0) => Say(thing, () => above, text, time, flip, null);

    /// <summary>Two talk, line after line.</summary>
    public static void BubbleDialog(AgentData one, AgentData other, IReadOnlyList<CfgDialog> lines)
    {
        for (int i = 0; i < lines.Count; i++)
        {
            var (speaker, words) = (lines[i].role == 1 ? one : other, GameTexts.GetPatternText(lines[i].Text("text"), one.template));
            GameManager.Instance.Call(() => ShowBubble(speaker, words, LineStays), i * LineEvery);
        }
    }

    /// <summary>Somebody near is speaking; who has nothing special to say waits.</summary>
    public static bool IsInterrupting(Node speaker) => Near(speaker).Any();

    sealed class Spoken : List<Saying>;

    static IEnumerable<Saying> Near(Node speaker) =>
        App.Current.Single<Spoken>().Where(other => other.Exists && MathF.Abs(other.WorldPosition.X - speaker.WorldPosition.X) < Hearing);

    static void Say(Node over, Func<Vector2> at, string text, float time, int flip, Action? tapped)
    {
        var spoken = App.Current.Single<Spoken>();
        foreach (var other in Near(over).ToList()) other.DestroyNow();
        spoken.RemoveAll(other => !other.Exists);
        var saying = new Saying(at, GameTexts.ToColoredString(text), time, flip, tapped);
        spoken.Add(saying);
        over.Add(saying);
        if (over is AgentRender figure) figure.Words = saying;
    }

    /// <summary>Keeps a bubble over somebody's head and inside the screen, for as long as it is to be read.</summary>
    sealed class Saying : Node
    {
        const float Edge = 16, Sideways = 90;
        /// <summary>So far down from the upper corners of the window reach the rails of the main screen, and so far up from the lower right one its menu.</summary>
        const float LeftRail = 1320, UpperRail = 610, Menu = 890, Rail = 170;
        /// <summary>Room round a face, half the width of one, and how far words may rise over it.</summary>
        const float Free = 16, Head = 62, Face = 120, Highest = 260;

        readonly Func<Vector2> at;
        readonly HeadBubble bubble;
        readonly int flip;
        float lean;

        public Saying(Func<Vector2> at, string text, float time, int flip, Action? tapped)
        {
            (this.at, this.flip) = (at, flip);
            bubble = new HeadBubble(text, tapped).Around(Place.Bottom);
            float reach = bubble.Width + 60;
            Add(new Board { bubble }.Covering(reach, bubble.Height + 80));
            Call(Leave, time);
        }

        protected override void OnStarted()
        {
            Motion.PopIn(bubble, 0.2f, 0.8f);
            Follow();
            // Whom the player deals with alone has nobody before him.
            var faces = Parent is AgentRender { IsForemost: true } ? [] : Faces().ToList();
            bubble.Stem = Rise(faces);
            if (bubble.Stem == 0) return;
            var tip = App.Current.World.Camera.ToScreen(WorldPosition);
            int crossed = faces.FindIndex(crown => MathF.Abs(crown.X - tip.X) < Head + Free && crown.Y < tip.Y && crown.Y > tip.Y - bubble.Stem);
            if (crossed < 0) return;
            // The stem goes round that face.
            float side = faces[crossed].X < tip.X ? 1 : -1;
            bubble.Bend = faces[crossed].X + side * (Head + Free) - tip.X;
            lean = side * Math.Max(0, side * bubble.Bend + HeadBubble.Root - bubble.Width / 2);
            Follow();
            bubble.Stem = Math.Max(bubble.Stem, Rise(faces));
        }

        protected override void LateTick()
        {
            Follow();
            // The buttons round what the player places keep the room.
            Hidden = GameRenderManager.Instance.CurrentArea?.Children.Any(thing => thing is Carried) == true;
        }

        void Follow()
        {
            Position = at();
            // Words stay as large when the view comes closer.
            Scale = new(App.Current.World.Camera.HalfHeight * 2 * World.Unit / View.Height);
            var tip = App.Current.World.Camera.ToScreen(WorldPosition);
            float middle = tip.X, high = tip.Y;
            float top = high - bubble.Height - View.Seen.Top, foot = View.Seen.Bottom - high + bubble.Height - bubble.Paper.Y;
            float half = bubble.Width / 2, left = top < LeftRail ? Rail : Edge, right = top < UpperRail || foot < Menu ? Rail : Edge;
            float aside = Math.Clamp(middle - flip * Sideways + lean, View.Seen.Left + left + half, View.Seen.Right - right - half) - middle;
            // The way out of a lesson would hide them.
            var paper = SKRect.Create(middle + aside - half, high - bubble.Height, bubble.Width + Edge, bubble.Paper.Y);
            if (UITutorial.Shown?.WayOut is { Left: > View.Width / 2 } button && button.IntersectsWith(paper)) aside = button.Left - Edge - half - middle;
            // Who is out of sight says it there.
            if (middle < View.Seen.Left - half || middle > View.Seen.Right + half) aside = 0;
            bubble.Position.X = aside;
            bubble.Aside = -aside;
        }

        /// <summary>Above the heads of all others on the screen, also of those who belong to the place. Who walks is gone soon.</summary>
        IEnumerable<Vector2> Faces()
        {
            var fixtures = from thing in GameRenderManager.Instance.CurrentArea?.All<Fixture>() ?? []
                           where thing != Parent && (thing.Look as Figure)?.Mark("qipao") != null
                           select thing.WorldPosition + ((Figure)thing.Look!).Mark("qipao")!.Value * thing.Thing.scale;
            return People.All.Where(f => f != Parent && !f.Walks).Select(f => f.TopViewPosition).Concat(fixtures).Select(App.Current.World.Camera.ToScreen);
        }

        /// <summary>So much higher the words hang that nobody's face lies behind them; 0 where that can't be.</summary>
        float Rise(List<Vector2> faces)
        {
            var tip = App.Current.World.Camera.ToScreen(WorldPosition);
            float left = tip.X - bubble.Aside - bubble.Width / 2 - Free - Head, right = left + bubble.Width + 2 * (Free + Head), rise = 0;
            foreach (var crown in faces.Where(at => at.X > left && at.X < right).OrderByDescending(at => at.Y))
                if (crown.Y - Free < tip.Y - rise && crown.Y + Face + Free > tip.Y - rise - bubble.Paper.Y) rise = tip.Y - crown.Y + Free;
            return rise <= Highest ? rise : 0;
        }

        void Leave() => Motion.FadeOut(bubble, 0.15f).Then(Destroy);
    }
}
