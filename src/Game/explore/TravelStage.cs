using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Countryside that passes by, with the team on foot before it. Out they walk to the right, home to the left.</summary>
public sealed class TravelStage : Element
{
    /// <summary>The part of the picture that lies above the feet.</summary>
    const float Above = 0.82f;
    const float Pace = 100, Apart = 210, Tall = 250, Length = 300;

    readonly List<(Picture Part, int Column)> land = [];
    readonly Edges sky = new(below: false);
    string country = "";
    readonly Element team = new();
    readonly FigureView cart = new();
    readonly float foot, wide, high;
    float passed;

    /// <param name="foot">Where the feet stand, from the upper edge.</param>
    /// <param name="goesOn">As far as the window goes, not only in its own rectangle.</param>
    public TravelStage(float foot, bool goesOn = false)
    {
        this.foot = foot;
        high = foot / Above;
        wide = high * 2160 / 1100;
        Clips = !goesOn;
        for (int column = goesOn ? -1 : 0; column <= 1; column++) land.Add((new Picture().Around(Place.Centre).Sized(wide, high), column));
        if (goesOn) Add(sky);
        foreach (var (part, _) in land) Add(part);
        Add(cart);
        Add(team.Fill());
    }

    /// <summary>1 to the right, -1 to the left, 0 while they stand.</summary>
    public int Way { get; set; } = 1;
    /// <summary>They are home, and sleep it off.</summary>
    public bool Rests { get; set; }
    public IReadOnlyList<UIAgentInfo> Team => [.. team.Children.OfType<UIAgentInfo>()];

    /// <param name="car">Rolls along behind them.</param>
    public void Show(string area, IReadOnlyList<string> clerks, ADVCarData? car = null)
    {
        cart.Active = car != null;
        if (car != null)
        {
            cart.Show(ConfigManager.Instance.GetCfgCarrier(car.cid)!.skelRes, CarFigure.SkinsOf(car));
            cart.Player?.Play(0, Way == 0 ? "daiji" : "xingshi");
            cart.Flip = Way > 0;
            float behind = (clerks.Count - 1) / 2f * Apart + Length * 0.7f;
            cart.Box(View.Width / 2 - (Way > 0 ? behind : -behind) - Length / 2, foot - Length * 0.8f - 16, Length, Length * 0.8f);
        }
        country = ConfigManager.Instance.GetCfgExploreArea(area)?.Land ?? "";
        ShowHour();
        team.Refill();
        for (int i = 0; i < clerks.Count; i++)
        {
            var clerk = new UIAgentInfo().Show(AgentType.Clerk, clerks[i]).Box(View.Width / 2 + (i - (clerks.Count - 1) / 2f) * Apart - Tall / 2, foot - Tall, Tall, Tall);
            (clerk.View.Flip, clerk.View.Shadow) = (Way > 0, true);
            var who = GameManager.selfGame.Apartment.ClerkGet(clerks[i]);
            bool tired = who != null && who._sp < who._spMax * 0.3;
            // Whoever can hardly walk any more shows it.
            if (who != null && who._sp <= who._spMax * 0.2)
                clerk.Add(new Bar(who._sp / (double)Math.Max(1, who._spMax), Pal.Brick).Pin(Place.Top, 0, -14).Sized(130, 18));
            if (Rests && clerk.Who is { } sleeper) clerk.View.Show(sleeper.Figure, [.. sleeper.Skins, "face/sleep"]);
            clerk.PlaySkel(Rests ? "zhengchang/shuijiao" : Way == 0 ? "zhengchang/zhanzi" : tired ? "pilao/xingzou" : "zhengchang/xingzou");
            team.Add(clerk);
        }
    }

    protected override void OnActivated() => Sky.Follow(this, ShowHour);

    void ShowHour()
    {
        sky.Source = Sky.Outdoors(country);
        foreach (var (part, _) in land) part.Source = sky.Source;
    }

    protected override void Animate(float seconds)
    {
        passed = (passed + Way * Pace * seconds + wide) % wide;
        foreach (var (part, column) in land) part.Position = new((column + 0.5f) * wide - passed, high / 2);
    }

    protected override float Spill => Clips ? 0 : View.Seen.Width + View.Seen.Height;

    /// <summary>Below the pictures their ground goes on, without what grows there.</summary>
    protected override void Draw(SKCanvas canvas, float alpha)
    {
        if (Clips) return;
        foreach (var (part, _) in land) GoOn(canvas, part.Shown, new SKRect(part.Position.X - wide / 2, high - 2, part.Position.X + wide / 2, View.Seen.Bottom), alpha);
    }

    /// <summary>Fills what lies below a picture with its lowest line.</summary>
    internal static void GoOn(SKCanvas canvas, string picture, SKRect below, float alpha)
    {
        var pictures = App.Current.Pictures;
        if (pictures.Get(picture, 0.25f) is { } image)
            canvas.DrawImage(image, SKRect.Create(0, image.Height - 1, image.Width, 1), below, Pictures.Smooth, pictures.Brush(SKColors.White, alpha));
    }
}
