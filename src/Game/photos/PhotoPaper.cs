using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>A photo on its white paper, with the date below.</summary>
public sealed class PhotoPaper : Plate
{
    readonly float rim;
    readonly Label date = new("") { Colour = Pal.Muted, Align = Place.Centre };

    /// <param name="wide">Of the whole paper.</param>
    /// <param name="proportion">Height of the photo for its width.</param>
    public PhotoPaper(Element photo, float wide, float proportion = 1)
    {
        rim = wide * 0.05f;
        float high = (wide - 2 * rim) * proportion, foot = Math.Max(46, wide * 0.09f);
        (Body, Radius) = (Body.Floating, rim);
        this.Sized(wide, high + rim + foot);
        Add(photo.Box(rim, rim, wide - 2 * rim, high));
        Add(date.Box(0, high + rim, wide, foot));
    }

    public string Date { set => date.Text = value; }
}
