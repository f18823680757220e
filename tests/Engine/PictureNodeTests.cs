using System.Numerics;
using System.Text;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Tests.Engine;

public sealed class PictureNodeTests : EngineTest
{
    // Red on the left, blue on the right, so that a mirrored or moved picture shows.
    public PictureNodeTests() => App.Pictures.Put("flag", Encoding.UTF8.GetBytes(
        """<svg xmlns="http://www.w3.org/2000/svg" width="200" height="100"><path d="M0 0H100V100H0Z" fill="#FF0000"/><path d="M100 0H200V100H100Z" fill="#0000FF"/></svg>"""));

    T Show<T>(T element) where T : Element { App.Canvas(CanvasLayer.Normal).Add(element); return element; }

    /// <summary>The colours at some points of the view: r, b or . for the background; capitals for those that are full.</summary>
    string Look(params (float X, float Y)[] points)
    {
        using var picture = App.Picture(1080, 1920);
        using var pixels = picture.PeekPixels();
        return string.Concat(points.Select(p =>
        {
            var c = pixels.GetPixelColor((int)p.X, (int)p.Y);
            return c.Red > c.Blue + 60 ? (c.Red == 255 ? 'R' : 'r') : c.Blue > c.Red + 60 ? (c.Blue == 255 ? 'B' : 'b') : '.';
        }));
    }

    [Theory]
    [InlineData(Fit.Inside, ".RB.")]
    [InlineData(Fit.Stretch, "RRBB")]
    [InlineData(Fit.Cover, "RRBB")]
    [InlineData(Fit.Own, ".RB.")]
    public void A_picture_fits_into_its_box(Fit fit, string expected)
    {
        Show(new Picture("flag") { Fit = fit }.Box(100, 100, 200, 300));
        // Upper left corner, left and right of the middle, lower right corner.
        Assert.Equal(expected, Look((105, 105), (190, 250), (210, 250), (295, 395)));
    }

    [Theory]
    [InlineData(FillFrom.Left, false, "RR..")]
    [InlineData(FillFrom.Right, false, "..BB")]
    [InlineData(FillFrom.Top, false, "R.B.")]
    [InlineData(FillFrom.Bottom, false, ".R.B")]
    [InlineData(FillFrom.RingTop, false, "..BB")]
    [InlineData(FillFrom.RingTop, true, "RR..")]
    [InlineData(FillFrom.RingLeft, false, "R.B.")]
    [InlineData(FillFrom.RingRight, true, "R.B.")]
    public void Half_a_picture_fills_from_its_side(FillFrom from, bool anticlockwise, string expected)
    {
        Show(new Picture("flag") { Filled = 0.5f, From = from, Anticlockwise = anticlockwise }.At(0, 0));
        Assert.Equal(expected, Look((40, 20), (40, 80), (160, 20), (160, 80)));
    }

    [Fact]
    public void Touches_go_through_a_picture_unless_it_is_told_to_take_them()
    {
        var picture = Show(new Picture("flag").At(0, 0));
        Assert.Null(App.HitTest(new(50, 50)));
        picture.TakesTouch = true;
        picture.Alpha = 0;
        Assert.Same(picture, App.HitTest(new(50, 50)));
    }

    [Fact]
    public void Sprites_stand_on_their_foot_mirrored_masked_and_tinted()
    {
        // The middle of the view is 540, 960.
        var sprite = new Sprite("flag");
        App.World.Add(sprite);
        Assert.Equal("RB..", Look((445, 865), (635, 955), (445, 965), (435, 900)));
        sprite.Flip = true;
        Assert.Equal("BR", Look((445, 900), (635, 900)));
        sprite.Mask = new(-100, -100, 0, 0);
        Assert.Equal("B.", Look((445, 900), (635, 900)));
        (sprite.Mask, sprite.Colour, sprite.Tint) = (null, new(200, 200, 200), new(200, 200, 200));
        using var picture = App.Picture(1080, 1920);
        using var pixels = picture.PeekPixels();
        Assert.InRange(pixels.GetPixelColor(635, 900).Red, 154, 158);
    }

    [Fact]
    public void Corners_of_a_sliced_picture_keep_their_size()
    {
        Show(new Picture("flag") { Border = new(20, 0, 150, 0) }.Box(0, 0, 600, 100));
        // Only the 30 pixels between the borders stretch: red to 450, then 50 red and 100 blue.
        Assert.Equal("RRB", Look((300, 50), (495, 50), (505, 50)));
    }

    [Fact]
    public void Frames_change_on_time_end_once_and_start_again_when_shown()
    {
        var sprite = new Sprite();
        var frames = new Frames { ["wink"] = new(0.5f, "a", "b", "c") { Loops = false }, ["swim"] = new(0.5f, "d", "e") };
        frames.HidesAtEnd = true;
        int ended = 0;
        frames.Ended = _ => ended++;
        sprite.Add(frames);
        App.World.Add(sprite);
        var seen = new List<string>();
        for (int i = 0; i < 5; i++) { seen.Add(sprite.Picture); Run(0.5f); }
        Assert.Equal("a b c c c", string.Join(' ', seen));
        Assert.Equal((1, false), (ended, sprite.Active));

        sprite.Active = true;
        Assert.Equal("a", sprite.Picture);
        frames.Play("swim");
        Run(1.5f);
        Assert.Equal(("e", 1), (sprite.Picture, ended));
    }

    [Fact]
    public void Particles_come_at_their_rate_live_their_time_and_start_afresh_when_shown()
    {
        var rain = new Particles(new Spray("flag") { Rate = 60, Life = 0.5f, Most = 100 }) { Position = new Vector2(1, 1) };
        App.World.Add(rain);
        Run(2);
        Assert.InRange(rain.Count, 29, 31);
        Assert.NotEqual("....", Look((640, 850), (660, 850), (640, 840), (660, 840)));
        rain.Stop();
        Run(0.6f);
        Assert.Equal(0, rain.Count);
        rain.Emit(1000);
        Assert.Equal(100, rain.Count);
        rain.Active = false;
        rain.Active = true;
        Assert.Equal((0, true), (rain.Count, rain.IsPlaying));
    }
}
