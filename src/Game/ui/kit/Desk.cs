using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>
/// What lies round a full page or a small game, as far as the window goes: the desk, or the place that the page shows. In a wide window a page needs no desk.
/// It moves with its page, whose paper it is, and no touch goes past it.
/// </summary>
public sealed class Desk : Element
{
    const float Wide = 1924, Near = 1100;
    /// <summary>Above and below the page it goes so far to the right.</summary>
    const float Ends = 1425;
    static readonly SKColor wood = SKColor.Parse("CC9A6C"), byNight = SKColor.Parse("BD99A8");

    readonly SKPaint paint = new();
    readonly Element table = new();

    /// <param name="ground">What fills the page.</param>
    /// <param name="goesOn">There is no desk: the ground is repeated on all sides, or the page itself shows what lies round it.</param>
    public Desk(Picture? ground = null, bool goesOn = false)
    {
        this.Fill();
        TakesTouch = true;
        if (Beside(ground, goesOn) is { } beside) Add(beside);
        IsPlace = goesOn || Children.Count > 0;
        Add(table);
    }

    /// <summary>What lies there: the pictures "desk/(topic)-left" and "-right", on a cloth where there is a "desk/(topic)-cloth". The cat is always there.</summary>
    public string Topic { get; init; } = "";

    /// <summary>A place has what stands round it in its scene, other pictures their own "-left" and "-right" or "-beside".</summary>
    static Element? Beside(Picture? ground, bool goesOn)
    {
        if (ground is Backdrop place) return Outskirts.Of(place.Place);
        if (ground is not { Source: var name }) return null;
        var pictures = App.Current.Pictures;
        if (pictures.Has(name + "-right")) return new WidePicture(name, middle: false);
        if (pictures.Has(name + "-beside")) name += "-beside";
        else if (!goesOn) return null;
        return new Element { new Mirrored(() => new Picture(name), rows: 0), new Edges(name) }.Fill();
    }

    /// <summary>No desk: the place goes on.</summary>
    public bool IsPlace { get; }

    /// <summary>What lies on it has its own light at any hour, as a small game has.</summary>
    public bool IsLit { get; init; }

    protected override void OnActivated()
    {
        if (IsPlace) return;
        Lay();
        this.Listen(EnumEvent.OnDayNightChangeFinish, Lay);
    }

    /// <summary>By night the page lies in the light of a lamp.</summary>
    void Lay()
    {
        table.Refill();
        var pictures = App.Current.Pictures;
        bool night = !IsLit && GameManager.game._time.IsNight;
        var topic = "desk/" + (pictures.Has($"desk/{Topic}-left") ? Topic : "tea");
        var ground = pictures.Has(topic + "-cloth") ? topic + "-cloth" : "desk/wood";
        var colour = night ? byNight : SKColors.White;
        float middle = Ends - Wide;
        (bool Right, float X, float Y)[] sides = [(false, -Wide, 0), (true, View.Width, 0), (false, middle, -View.Height), (false, middle, View.Height)];
        foreach (var (right, x, y) in sides)
        {
            table.Add(new Picture(ground) { Colour = colour, Flip = right }.Box(x, y, Wide, View.Height));
            table.Add(new Picture(topic + (right ? "-right" : "-left")) { Colour = colour }.At(right ? x : x + Wide - Near, y));
        }
        table.Add(new Picture("desk/cat") { Colour = colour }.At(View.Width + 300, 250));
        if (!night) return;
        foreach (var (right, x, y) in sides) table.Add(new Picture("desk/lamp") { Flip = right }.Box(x, y, Wide, View.Height));
    }

    protected override float Spill => View.Seen.Width;

    /// <summary>Only touches end here: nothing of the desk is seen.</summary>
    public bool IsBare
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            table.Active = !value;
        }
    }

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        if (IsBare) return;
        paint.Color = wood.WithAlpha((byte)(255 * alpha));
        canvas.DrawRect(View.Seen, paint);
        paint.Color = Pal.Cream.Base.WithAlpha((byte)(255 * alpha));
        canvas.DrawRect(Rect, paint);
    }
}

/// <summary>Ground or sky that goes on to all sides of a picture that fills the view: the same again and again, each as in a mirror.</summary>
public sealed class Mirrored : Element
{
    readonly List<Picture> parts = [];

    /// <param name="columns">So often it stands at each side.</param>
    /// <param name="rows">So often it stands above and below.</param>
    public Mirrored(Func<Picture> make, int columns = 2, int rows = 1)
    {
        TakesTouch = false;
        this.Fill();
        for (int i = -columns; i <= columns; i++)
            if (i != 0) Put(i, 0);
        for (int i = -rows; i <= rows; i++)
            if (i != 0) Put(0, i);

        void Put(int column, int row)
        {
            var part = make();
            (part.Flip, part.Turn) = (column % 2 != 0 || row != 0, row == 0 ? 0 : 180);
            parts.Add(part.Around(Place.Centre).Box((column + 0.5f) * View.Width, (row + 0.5f) * View.Height, View.Width, View.Height));
            Add(part);
        }
    }

    public string Source { set => parts.ForEach(p => p.Source = value); }
}

/// <summary>In a tall window the first and the last line of a picture that fills the view go on above and below it: sky and ground, but nothing that stands on its head.</summary>
public sealed class Edges : Element
{
    /// <summary>Lines of one colour need few pixels.</summary>
    const float Small = 0.25f;

    readonly bool below;

    /// <param name="below">Below it, too, not only above.</param>
    public Edges(string name = "", bool below = true)
    {
        (Source, this.below) = (name, below);
        TakesTouch = false;
        this.Fill();
    }

    public string Source { get; set; }

    protected override float Spill => View.Seen.Height;

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        var pictures = App.Current.Pictures;
        if (View.Seen.Top >= 0 || pictures.Get(Source, Small) is not { } image) return;
        var paint = pictures.Brush(SKColors.White, alpha);
        canvas.DrawImage(image, SKRect.Create(0, 0, image.Width, 1), new SKRect(0, View.Seen.Top, Width, 1), Pictures.Smooth, paint);
        if (below) canvas.DrawImage(image, SKRect.Create(0, image.Height - 1, image.Width, 1), new SKRect(0, Height - 1, Width, View.Seen.Bottom), Pictures.Smooth, paint);
    }
}
