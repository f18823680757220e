using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A bed or a pit for a tree, with its plant and what there is to know of it: ripe, how long it still grows, or what the ground costs.</summary>
public sealed class GardenGround : Node
{
    readonly Fixture bed;
    readonly Sprite plant = new();
    readonly Wish ripe;
    /// <summary>Over a bare tree that the player has touched.</summary>
    readonly Wish fell = new Wish("signs/fell", () => UIGardenShifei.Shown?.OnFellClick()) { Name = "fell", Active = false, Scale = new(0.84f) };
    /// <summary>A caterpillar or weeds; a touch takes them off.</summary>
    readonly Wish pest;
    readonly Countdown left = new() { Calm = true };
    readonly LockSign price = new();
    readonly Ring ring = new();
    readonly Tag name = new("", Pal.Mint) { Active = false };
    readonly Picture fed = new Picture("icons/SG002").Sized(48, 48);
    readonly Board over, below;
    /// <summary>What is ripe twinkles now and then.</summary>
    readonly Particles twinkle = new(new Spray("particles/spark")
    {
        Duration = 0.4f,
        Rate = 14,
        Box = new(110, 110),
        Speed = (5, 30),
        Life = (0.4f, 0.8f),
        Direction = (-120, -60),
        Size = (0.4f, 0.8f)
    })
    { Active = false, Depth = -5 };
    float until = GameManager.random.NextSingle();
    int stage = -1;
    string seen = "";

    public GardenGround(Fixture bed, string kind, int pos, Action<GardenGround> tapped)
    {
        (this.bed, Kind, Pos) = (bed, kind, pos);
        bool tree = kind == PlantData.Trees;
        if (bed.Thing.plant is [var x, var y]) plant.Position = new(x, y);
        plant.Scale = new(tree ? 0.8f : 0.72f);
        plant.Depth = -1;
        ripe = new Wish("", () => tapped(this)) { Scale = new(0.84f) };
        pest = new Wish("", Clean) { Name = "pest", Active = false, Scale = new(0.84f) };
        over = new Board { pest.Pin(Place.Bottom, 0, 16), ripe.Pin(Place.Bottom), name.Pin(Place.Bottom), fell.Pin(Place.Bottom, 0, -60) }.At(0, tree ? 2.6f : 1.2f);
        below = new Board { ring.Pin(Place.Centre, 0, tree ? -44 : -42), left.Pin(Place.Centre), price.Pin(Place.Centre), fed.Pin(Place.Centre, 84) }.At(0, 0.06f);
        (over.Depth, below.Depth) = (-4, -3);
        over.SetLayer(RenderLayer.NightVisible);
        below.SetLayer(RenderLayer.NightVisible);
        Add(plant);
        Add(over);
        Add(below);
        Add(twinkle.At(plant.Position.X, plant.Position.Y + (tree ? 1.1f : 0.5f)));
        left.TakesTouch = name.TakesTouch = ring.TakesTouch = ring.Active = false;
        bed.Add(this);
    }

    protected override void OnActivated() => EverySecond(StepAside, first: 0);

    /// <summary>A face is worth more than a sign.</summary>
    void StepAside()
    {
        foreach (var (sign, board) in new (Element, Board)[] { (ripe, over), (price, below) })
        {
            if (!sign.IsActive) continue;
            float wanted = People.All.Any(one => Covers(board.WorldPosition, one)) ? 0 : 1;
            if (sign.Alpha != wanted) sign.FadeTo(wanted, 0.25f);
        }
    }

    /// <summary>So far below the point over somebody's head lies the middle of his face, and so near it nothing else may be.</summary>
    const float Face = 0.6f, Wide = 0.95f, High = 0.75f;

    static bool Covers(Vector2 sign, AgentRender one)
    {
        var away = one.WorldPosition + one.PointOf("qipao") - new Vector2(0, Face) - sign;
        return MathF.Abs(away.X) < Wide && MathF.Abs(away.Y) < High;
    }

    public string Kind { get; }
    public int Pos { get; }
    public float Row => bed.Thing.y;
    public Plot? Plot => GameManager.game._plantData.Find(Kind, Pos);
    public bool IsFree => Plot is { sid: "" };

    /// <summary>Where a hand points at it.</summary>
    public Vector2 Soil => WorldPosition + new Vector2(0, 0.2f);
    /// <summary>The middle of its soil in the view.</summary>
    public Vector2 Middle => App.Current.World.Camera.ToScreen(WorldPosition + new Vector2(0, 0.45f));

    /// <summary>How far a point of the view is from its plant, from the soil to the top.</summary>
    public float Away(Vector2 point)
    {
        var soil = Middle;
        float top = App.Current.World.Camera.ToScreen(WorldPosition + new Vector2(0, Kind == PlantData.Trees ? 2.6f : 1.2f)).Y;
        return Vector2.Distance(point, new(soil.X, Math.Clamp(point.Y, top, soil.Y)));
    }

    /// <summary>Only the first ripe one of a row bears a sign; the others can be seen.</summary>
    public bool Leads { set => ripe.Active = value; }
    /// <summary>Called when the plant has grown, or is another one.</summary>
    public Action? Changed;

    /// <summary>Something in the player's hand fits here.</summary>
    public bool Wanted { set => ring.Active = value; }

    /// <summary>The plant that the player has touched tells its name.</summary>
    public bool Chosen
    {
        set
        {
            name.Active = value && left.Active;
            fell.Active = value && Plot?.IsBare == true;
            if (name.Active) name.Text = ConfigManager.Instance.GetCfgProp(Plot!.sid)?.Name ?? "";
            ShowPest();
        }
    }

    public void Refresh(bool open)
    {
        bool next = open && GameManager.SelfSave && GameManager.game._plantData.NextPos(Kind) == Pos;
        bed.State = Plot is { } plot ? $"{plot.lv}" : next ? "next" : "weeds";
        if (seen != "" && seen != bed.State && Plot != null) Shine();
        seen = bed.State;
        price.Active = next;
        if (next && ConfigManager.Instance.GetCfgPlant(Pos, Kind, 1) is { } row) price.Show(row.costCurMap.Keys.FirstOrDefault(Coins.Bananas), row.costCurMap.Values.FirstOrDefault(), row.aptLevel);
        stage = -1;
        Tick();
    }

    protected override void Tick()
    {
        int now = Plot is { } plot ? GameManager.game._plantData.StageOf(plot) : 0;
        if (now == stage) return;
        bool grew = stage > 0 && now > 0;
        stage = now;
        var seed = Plot?.Seed;
        // A plant is touched where it is seen, and not at its soil alone.
        float high = seed == null ? bed.Thing.tap![1] : Kind == PlantData.Trees ? 2.6f : 1.5f;
        (bed.Touch!.Size.Y, bed.Touch.Centre.Y) = (high, high / 2);
        plant.Picture = seed == null ? "" : $"{seed.seedRes}{now}";
        left.Active = Plot?.IsGrowing == true;
        if (seed != null) ripe.Icon = Ink.Icon(seed.product);
        fed.Active = left.Active && Plot!.su > 0;
        name.Active &= left.Active;
        fell.Active &= Plot?.IsBare == true;
        ShowPest();
        if (left.Active) left.Left = Plot!.RemainTime;
        Changed?.Invoke();
        if (grew) plant.PunchScale(0.12f, 0.4f);
    }

    protected override void Animate(float seconds)
    {
        if (Plot?.IsRipe != true || (until -= seconds) > 0) return;
        until = 2 + GameManager.random.NextSingle();
        twinkle.Active = false;
        twinkle.Active = true;
    }

    void ShowPest()
    {
        pest.Active = left.Active && !name.Active && Plot!.ill > 0 && GameManager.SelfSave;
        if (pest.Active) pest.Icon = Plot!.ill == Plot.Pests ? "signs/pest" : "signs/weeds";
    }

    void Clean()
    {
        bool weeds = Plot!.ill == Plot.Weeds;
        GameManager.network.PlantDisinfest(Pos, () =>
        {
            AudioManager.PlayAudioEffect(AudioNameEnum.Insecticidal);
            UIManager.ShowHint(weeds ? "草拔掉了，它松了一口气" : "除虫成功", 3);
            plant.PunchScale(0.15f, 0.8f);
        });
    }

    /// <summary>A can waters the plant.</summary>
    public void Feed()
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Gulugulu);
        var can = new Sprite("garden/water-can") { Pivot = Place.Centre, Depth = -6 }.At(0.55f, 1.6f);
        Add(can);
        can.TurnTo(28, 0.25f).Then(() => can.FadeTo(0, 0.4f).After(0.5f).Then(can.Destroy));
        plant.PunchScale(0.15f, 0.8f);
    }

    /// <summary>The ground has been dug.</summary>
    void Shine()
    {
        bed.Look?.PunchScale(0.12f, 0.5f);
        var sparks = new Particles(new Spray("particles/spark")
        {
            Duration = 0.6f,
            Rate = 40,
            Box = new(170, 60),
            Speed = (30, 110),
            Life = (0.5f, 1),
            Direction = (-120, -60),
            Size = (0.5f, 1)
        }).At(0, 0.5f);
        sparks.Depth = -5;
        Add(sparks);
    }

    /// <summary>The place where something can be put.</summary>
    sealed class Ring : Part
    {
        protected override Vector2 Natural => new(120, 50);
        protected override void Paint(SKCanvas c) => Ink.Stroke(c, "M4 25A56 21 0 0 1 116 25A56 21 0 0 1 4 25Z", Pal.Honey.Base, 6, 14, 9);
    }
}
