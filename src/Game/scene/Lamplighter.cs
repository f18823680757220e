using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>At dusk a clerk with a pole walks through the place that is looked at, and lights one lamp after the other.</summary>
sealed class Lamplighter : Node
{
    /// <summary>Units in a second; when night falls he has to run.</summary>
    const float Hurry = 9;
    static float Pace => Math.Clamp(View.Reach.X / 5, 1.2f, 2.8f);
    /// <summary>So long he reaches up, to lamps that are so far apart; those between them he brushes by.</summary>
    const float Reach = 0.9f, Apart = 1.6f;
    /// <summary>His pole ends so far before him, and a lamp needs so long a way to come on.</summary>
    const float Ahead = 0.45f, Glow = 0.5f;
    const float Softly = 0.3f;
    const string Walks = "zhengchang/xingzou", Stands = "zhengchang/zhanzi";

    /// <summary>Windows are lit by those who come home.</summary>
    static readonly string[] others = ["window", "cottage", "town-", "hut-", "house", "entrance", "door", "tent", "beacon", "wheel", "tram", "mirror", "fire"];

    /// <summary>Where he has been, on which day.</summary>
    sealed class Round : Dictionary<EnumArea, int>;

    readonly AreaScene scene;
    readonly float[] stops;
    readonly Figure clerk = new("clerk", "default", "C103", "job/butler/1", "face/happy") { Flip = true, Active = false };
    readonly Sprite pole = new("hall/lamp-pole") { Pivot = new(0.5f, 0.86f), Depth = -0.01f };
    float at, rests;
    int next;

    Lamplighter(AreaScene scene, float[] stops)
    {
        (this.scene, this.stops) = (scene, stops);
        clerk.Add(pole);
        Add(clerk);
    }

    public static bool IsFor(SceneLamp lamp) => !NightSky.Has(lamp) && !others.Any(lamp.light[(lamp.light.LastIndexOf('/') + 1)..].StartsWith);

    /// <summary>Null where no lamp can be reached.</summary>
    public static Lamplighter? For(AreaScene scene)
    {
        var stops = new List<float>();
        foreach (float x in scene.File.lamps.Where(l => IsFor(l) && l.x > scene.File.left && l.x < scene.File.right).Select(l => l.x).Order())
            if (stops.Count == 0 || x - stops[^1] > Apart) stops.Add(x);
        // On piers he would walk into the water, over the town he would be a giant, and at a wedding he is not asked.
        return stops.Count == 0 || scene.Area is EnumArea.Fish or EnumArea.CatBoat or EnumArea.WorldMap or EnumArea.Wedding ? null : new(scene, [.. stops]);
    }

    protected override void Tick()
    {
        var time = GameManager.game._time;
        bool dusk = DayLight.Dusk(time) > 0 && !DayLight.IsGloomy(scene);
        if (dusk && App.Current.Single<Round>() is var round && round.GetValueOrDefault(scene.Area, -1) != time.TotalDays)
        {
            round[scene.Area] = time.TotalDays;
            Begin();
        }
        clerk.Active &= dusk || time.IsNight;
        if (clerk.Active) Walk(dusk ? Pace : Hurry);
        else scene.LitTo = dusk ? float.MaxValue : null;
    }

    /// <summary>He comes in where the view begins, and later in the dusk he has already got further; what lies behind him is lit.</summary>
    void Begin()
    {
        float from = Math.Max(App.Current.World.Camera.Position.X - View.Reach.X, scene.File.left) - 1;
        at = from + (App.Current.World.Camera.Position.X - from) * DayLight.Dusk(GameManager.game._time);
        next = Array.FindIndex(stops, x => x > at + Ahead);
        rests = 0;
        clerk.Active = true;
        scene.LitTo = at;
        Play(Walks);
    }

    void Walk(float pace)
    {
        float seconds = App.Current.Clock.Delta;
        if (rests > 0)
        {
            rests -= seconds;
            if (rests <= Reach / 2) scene.LitTo = Math.Max(scene.LitTo ?? at, at + Ahead + Glow * (1 - Math.Max(0, rests) / (Reach / 2)));
            if (rests > 0) return;
            Play(Walks);
            AudioManager.PlayCustomAudioEffect(FacilityView.LampOn, defaultVolume: Softly);
        }
        else
        {
            at += pace * seconds;
            scene.LitTo = Math.Max(scene.LitTo ?? at, at);
            if (next >= 0 && next < stops.Length && at >= stops[next] - Ahead)
            {
                next++;
                if (pace < Hurry)
                {
                    rests = Reach;
                    Play(Stands);
                }
            }
        }
        clerk.Position = new(at, scene.File.floor - 0.35f);
        clerk.Depth = clerk.Position.Y;
        pole.Position = (clerk.Mark("shou") ?? default) + new Vector2(0, rests > 0 ? 0.25f : 0);
        pole.Turn = rests > 0 ? 4 : 14;
        clerk.Active = at < Math.Min(scene.File.right + 1, App.Current.World.Camera.Position.X + 3 * View.Reach.X);
    }

    void Play(string animation) => clerk.Player?.Play(0, animation);
}
