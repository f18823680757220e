using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A page of the comic without the white below its picture.</summary>
sealed class ComicPage : Element
{
    /// <summary>So high is the picture with its frame.</summary>
    const float High = 1520;

    readonly Picture picture = new Picture().Sized(View.Width, View.Height);

    public ComicPage(int number = 0)
    {
        (Size, Clips) = (new(View.Width, High), true);
        Add(picture);
        Number = number;
    }

    public int Number { get; set { field = value; picture.Source = value > 0 ? $"pictures/comic-{value}" : ""; } }
}

/// <summary>What the comic is printed on.</summary>
sealed class ComicPaper : Part
{
    public ComicPaper() => this.Fill();
    protected override void Paint(SKCanvas c) => c.DrawColor(Pal.Cream.Base);
}
