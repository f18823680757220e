using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A page of the comic without the white below its picture.</summary>
sealed class ComicPage : Element
{
    /// <summary>So high is the picture with its frame.</summary>
    const float High = 1520;
    /// <summary>From here on the pictures are places that fill a wide window, and their frame is laid over them.</summary>
    const int Places = 5;
    /// <summary>The places of the story, where the pages before lie in a wide window.</summary>
    static readonly string[] grounds = ["opening/back-1", "opening/back-3", "opening/back-4", "opening/back-5"];

    readonly Picture picture = new Picture().Sized(View.Width, View.Height);
    readonly Frame frame = new();

    public ComicPage(int number = 0)
    {
        (Size, Clips) = (new(View.Width, High), true);
        Add(picture);
        Add(frame);
        Number = number;
    }

    public int Number { get; set { field = value; picture.Source = value > 0 ? NameOf(value) : ""; frame.Active = IsPlace(value); } }

    /// <summary>Its picture goes on as far as a wide window does.</summary>
    public static bool IsPlace(int number) => number >= Places;
    public static string PlaceOf(int number) => IsPlace(number) ? NameOf(number) : grounds[number - 1];
    static string NameOf(int number) => $"pictures/comic-{number}";

    sealed class Frame : Part
    {
        public Frame() => this.Fill();

        protected override void Paint(SKCanvas c)
        {
            using var hole = new SKRoundRect(new(36, 36, 1044, 1506), 40);
            c.Save();
            c.ClipRoundRect(hole, SKClipOperation.Difference, true);
            Ink.Fill(c, Rect, 0, Pal.Cream.Base);
            c.Restore();
            Ink.Rim(c, hole.Rect, 40, Pal.Ink, 5);
        }
    }
}

/// <summary>In a wide window the pictures of the comic are the place itself.</summary>
sealed class ComicScene : Element
{
    readonly SKPaint night = new() { Color = Pal.Cocoa.Dark };
    WidePicture? now;
    int number;

    public ComicScene() => this.Fill();

    public void Show(int picture)
    {
        if (picture == number) return;
        number = picture;
        var before = now;
        Add(now = new WidePicture(ComicPage.PlaceOf(picture)));
        Motion.FadeIn(now, 0.4f).Then(() => before?.Destroy());
    }

    protected override float Spill => View.Seen.Width;

    /// <summary>The house is not to be seen before its time.</summary>
    protected override void Draw(SKCanvas canvas, float alpha) => canvas.DrawRect(View.Seen.Grown(View.Width), night);
}

/// <summary>What the comic is printed on.</summary>
sealed class ComicPaper : Part
{
    public ComicPaper() => this.Fill();
    protected override void Paint(SKCanvas c) => c.DrawColor(Pal.Cream.Base);
}
