using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The pond as it is seen: sky and water, the boat on it, the line and the fish below.</summary>
public sealed class FishingView : Element
{
    /// <summary>Where the water ends on the screen, and pixels for a unit.</summary>
    const float Edge = 540, Zoom = 65;
    const float BoatSize = 1.1f, FishSize = 0.8f;
    /// <summary>From the point of the boat, which lies below its rod, to the middle of its hull.</summary>
    const float Hull = 2;
    /// <summary>How far from the middle the boat must not turn its stern outwards.</summary>
    const float Turns = 2.5f;
    /// <summary>After so many pixels the waves stand as before; so many they drift in a second, and so high they rise and fall.</summary>
    const float Waves = 720, Drift = 6.5f, Swell = 5;

    readonly Shore back = new(1080, 800), under = new(2160, 1400, below: true), wave = new(2160, 120, waves: true);
    readonly Edges sky = new(below: false);
    readonly Picture sun = new(), moon = new("lights/moon");
    readonly SceneView scene = new SceneView { Touchable = false }.Fill();
    readonly Figure boat = new("fish-boat") { Shadow = 0, Scale = new(BoatSize) };
    /// <summary>Behind the boat, with its light in the water. The water's edge is the line in which the picture hangs.</summary>
    readonly Sprite lantern = new("fishing/lantern") { Pivot = new(0.5f, 0.3f), Depth = 1 };
    readonly Sprite hook = new("fishing/hook") { Pivot = new(0.5f, 0.12f), Scale = new(1.2f), Depth = -0.5f };
    readonly Dictionary<FishingGame.Fish, Swimmer> fishes = [];
    string move = "", pond = "";
    bool feels;

    public FishingView(FishingGame game)
    {
        Game = game;
        Add(sky.Box(0, Edge - 760, View.Width, 800));
        Add(back.At(0, Edge - 760));
        Add(sun.Box(650, 66, 100, 100));
        Add(moon.Box(440, -40, 400, 400));
        Add(under.At(-540, Edge - 26));
        Add(scene);
        Add(Pelican.Box(816, Edge - 301, 276, 322));
        Add(new Line(this).Fill());
        Add(wave.At(-1080, Edge - 24 + Swell));
        wave.MoveToX(Waves - 1080, Waves / Drift, Ease.Linear).Idle(LoopKind.Restart);
        wave.MoveToY(Edge - 24 - Swell, 3, Ease.InOutSine).Idle();
        (scene.Camera.HalfHeight, scene.Camera.Position) = (View.Height / 2 / Zoom, new(0, FishingGame.Surface - (View.Height / 2 - Edge) / Zoom));
        scene.Scene.Add(boat.At(0, FishingGame.Surface));
        scene.Scene.Add(lantern);
        scene.Scene.Add(hook);
    }

    public FishingGame Game { get; }
    /// <summary>Brings other fish.</summary>
    public Pelican Pelican { get; } = new();

    /// <summary>How high the rod reaches.</summary>
    public static float RodTip => FishingGame.Surface + (new Figure("fish-boat").Mark("gan")?.Y ?? 2) * BoatSize;

    public static Vector2 OnScreen(Vector2 at) => new(View.Width / 2 + at.X * Zoom, Edge + (FishingGame.Surface - at.Y) * Zoom);

    public void Show(string pond)
    {
        this.pond = pond;
        ShowHour();
        foreach (var old in fishes.Values) old.DestroyNow();
        fishes.Clear();
        foreach (var fish in Game.Fishes) scene.Scene.Add(fishes[fish] = new Swimmer(fish, () => PointOf("yulou")));
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        Sky.Follow(this, ShowHour);
    }

    void ShowHour()
    {
        if (pond == "") return;
        sky.Source = Sky.Outdoors($"fishing/{pond}-back");
        (back.Source, under.Source, wave.Source) = ($"fishing/{pond}-back", $"fishing/{pond}-under", $"fishing/{pond}-wave");
        sun.Source = Sky.Outdoors("fishing/sun");
        moon.Active = Sky.Now(GameManager.game).IsClear;
        lantern.Active = GameManager.game._time.IsNight;
    }

    /// <summary>A mark of the boat, which sways.</summary>
    Vector2 PointOf(string mark) => boat.Position + (boat.Mark(mark) ?? default) * BoatSize;

    public void ShowBait(string bait) => hook.Picture = "fishing/hook-" + bait;

    protected override void LateTick()
    {
        boat.Position = boat.Position with { X = Game.BoatX };
        // Near the edges it always turns its stern to the middle, or it would leave the picture.
        if (Math.Abs(Game.BoatX) > Turns) boat.Flip = Game.BoatX > 0;
        else if (Game.Rowing != 0) boat.Flip = Game.Rowing > 0;
        float side = boat.Flip ? -1 : 1;
        (lantern.Position, lantern.Scale) = (boat.Position + new Vector2(side * Hull, 0), new(side, 1));
        var now = Game.State switch
        {
            BoatState.Throw => "paogan",
            BoatState.Catch or BoatState.Back => "shougan2",
            _ => Game.Rowing != 0 ? "huachuan" : "daiji",
        };
        if (now != move && (!feels || now != "daiji")) boat.Player?.Play(0, now, loop: now != "paogan");
        (move, feels) = (now, feels && now == "daiji");
        hook.Active = Game.State is not (BoatState.Idle or BoatState.Throw);
        hook.Position = Game.Hook;
    }

    /// <summary>Glad or sad for a moment.</summary>
    public void Feel(bool glad)
    {
        boat.Player?.Play(0, glad ? "shangyu" : "taopao", loop: false);
        boat.Player?.Queue(0, "daiji");
        feels = true;
        Splash();
    }

    public void Splash()
    {
        var splash = new Figure("splash") { Shadow = 0, Depth = -1 }.At(Game.Hook.X, FishingGame.Surface);
        if (splash.Player?.Play(0, "daiji", loop: false) is not { } track) return;
        scene.Scene.Add(splash);
        track.Completed = splash.Destroy;
    }

    /// <summary>A part of the picture. What goes on at both sides has its own things, "-beside"; each side shows another end of it, as in a mirror.</summary>
    sealed class Shore : Element
    {
        const float Beside = 2160;
        readonly Picture middle = new();
        readonly List<Picture> beside = [];

        /// <param name="below">Its ground goes on below it, too.</param>
        /// <param name="waves">They go on as they are, and may drift.</param>
        public Shore(float width, float height, bool below = false, bool waves = false)
        {
            TakesTouch = false;
            for (int row = 0; row <= (below ? 1 : 0); row++)
                foreach (float x in new[] { -Beside, 0, width })
                    if (x != 0 || row > 0) beside.Add(new Picture { Flip = !waves, Scale = new(1, row == 0 ? 1 : -1) }.Around(Place.Centre).Box(x + Beside / 2, (row + 0.5f) * height, Beside, height));
            foreach (var part in beside) Add(part);
            Add(middle.Box(0, 0, width, height));
        }

        public string Source
        {
            set
            {
                middle.Source = Sky.Outdoors(value);
                var round = Sky.Outdoors(App.Current.Pictures.Has(value + "-beside") ? value + "-beside" : value);
                beside.ForEach(p => p.Source = round);
            }
        }
    }

    /// <summary>It moves all the time: an image of its own would be made anew for each frame.</summary>
    sealed class Line(FishingView view) : Element
    {
        protected override void Draw(SKCanvas c, float alpha)
        {
            if (view.Game.State is BoatState.Idle or BoatState.Throw) return;
            var (tip, end) = (OnScreen(view.PointOf("gan")), OnScreen(view.Game.Hook));
            Ink.Stroke(c, $"M{tip.X} {tip.Y}Q{(tip.X + end.X) / 2 + 18} {(tip.Y + end.Y) / 2} {end.X} {end.Y}", Pal.Cream.Light.WithAlpha((byte)(255 * alpha)), 4);
        }
    }

    /// <summary>A fish; one on the hook hangs from it by its mouth.</summary>
    sealed class Swimmer : Node
    {
        readonly FishingGame.Fish fish;
        readonly Func<Vector2> basket;
        readonly Figure figure;
        readonly Board sign = new() { new Picture("signs/hint-exclamation").Sized(64, 64) };
        FishState shown = (FishState)(-1);
        /// <summary>Where it lies in the basket, once it has come down.</summary>
        Vector2? lies;

        /// <param name="basket">Where it ends when it has been caught.</param>
        public Swimmer(FishingGame.Fish fish, Func<Vector2> basket)
        {
            (this.fish, this.basket) = (fish, basket);
            Add(figure = new Figure(fish.Row.data) { Shadow = 0, Scale = new(FishSize) });
            Add(sign.At(0, 0.9f));
        }

        protected override void LateTick()
        {
            if (fish.State == FishState.Over)
            {
                if (shown != FishState.Over) Leap();
                if (lies is { } place) Position = basket() + place;
                return;
            }
            Position = fish.At;
            sign.Active = fish.Looks;
            bool hangs = fish.State is FishState.Bite or FishState.Catch or FishState.Caught;
            figure.Flip = fish.Way > 0 && !hangs;
            figure.Turn = hangs ? 90 : -fish.Way * fish.Climb;
            if (shown == fish.State) return;
            shown = fish.State;
            if (shown == FishState.Escape) AudioManager.PlayAudioEffect(AudioNameEnum.Fish_Escape);
            figure.Player?.Play(0, shown switch
            {
                FishState.Attempt => "yaogou",
                FishState.Bite or FishState.Catch => "zhengzha",
                FishState.Escape => "taozou",
                FishState.Caught => "zhuadao",
                _ => "daiji",
            });
        }

        /// <summary>Up in the air, over and over, and into the basket, where it is seen until there are new fish.</summary>
        void Leap()
        {
            (shown, sign.Active) = (FishState.Over, false);
            var place = new Vector2((float)GameManager.random.NextDouble() - 0.5f, (float)GameManager.random.NextDouble() * 0.3f) * 0.6f;
            var end = basket() + place;
            this.ScaleTo(0.5f, 1);
            this.SpinTo(-1170, 1);
            this.MoveTo(new Vector2((Position.X + end.X) / 2, end.Y + 1.6f), 0.6f, Ease.OutQuad).Then(() => this.MoveTo(end, 0.4f, Ease.InQuad).Then(() => (lies, Depth) = (place, 0.5f)));
        }
    }
}

/// <summary>A pelican on the water with new fish in its bill; a touch lets it empty it. When it has brought all for today it sleeps.</summary>
public sealed class Pelican : Pressable
{
    readonly FigureView figure = new FigureView("pelican").Fill();
    readonly Tag words = new("") { Touchable = false };
    bool full = true;

    public Pelican()
    {
        Name = "pelican";
        Add(figure);
        Add(words.Pin(Place.Bottom, 0, -26));
    }

    /// <param name="word">What it asks for its fish.</param>
    public void Show(bool brings, string word)
    {
        words.Text = word;
        // What it pours falls first.
        if (brings == full || figure.Player?.Current(0) is { Loop: false }) return;
        full = brings;
        figure.Show("pelican", brings ? "man" : "kong");
        figure.Player?.Play(0, "daiji");
    }

    /// <summary>Lets the fish fall into the pond.</summary>
    public void Pour(Action fallen)
    {
        if (figure.Player?.Play(0, "songyu", loop: false) is not { } track) { fallen(); return; }
        track.Event = _ => fallen();
        figure.Player.Queue(0, "daiji");
    }
}
