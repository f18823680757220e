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

    /// <summary>Claims to cover all, but paints nothing: so it is seen what is drawn behind it.</summary>
    sealed class Ground : Element { protected override bool Opaque => true; }

    [Theory]
    [InlineData(0, 1, 0, "..B")]
    [InlineData(1, 1, 0, "RBB")]
    [InlineData(0, 0.9f, 0, "RBB")]
    [InlineData(0, 1, 1, "RBB")]
    public void What_a_panel_hides_is_not_drawn_unless_it_moves_fades_or_leaves_an_edge(float x, float alpha, float margin, string expected)
    {
        App.World.Add(new Sprite("flag"));
        Show(new Picture("flag").At(0, 0));
        var panel = Show(new Element().Fill());
        (panel.Position.X, panel.Alpha) = (x, alpha);
        panel.Add(new Ground().Fill(margin));
        App.Canvas(CanvasLayer.Top).Add(new Picture("flag").At(0, 300));
        Run(0.1f);
        Assert.Equal(expected, Look((445, 900), (150, 50), (150, 350)));
    }

    sealed class Broken : Element
    {
        protected override void Draw(SKCanvas canvas, float alpha)
        {
            canvas.Save();
            canvas.Scale(0.5f);
            throw new InvalidOperationException("on purpose");
        }
    }

    [Fact]
    public void What_fails_while_it_is_drawn_moves_nothing_else()
    {
        App.World.Add(new Board { new Broken() });
        App.World.Add(new Sprite("flag"));
        Show(new Broken().Fill());
        Show(new Picture("flag").At(0, 0));
        using var surface = SKSurface.Create(new SKImageInfo(1080, 1920));
        int whole = surface.Canvas.SaveCount;
        App.Draw(surface.Canvas);
        Assert.Equal(whole, surface.Canvas.SaveCount);
        Assert.Equal("RB", Look((50, 50), (150, 50)));
    }

    [Fact]
    public void Panels_of_a_layer_that_is_faded_out_are_not_seen()
    {
        Show(new Picture("flag").At(0, 0)).Above<Canvas>()!.Alpha = 0;
        Run(0.1f);
        Assert.Equal(".", Look((150, 50)));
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
    public void Sprites_stand_on_their_foot_mirrored_and_tinted()
    {
        // The middle of the view is 540, 960.
        var sprite = new Sprite("flag");
        App.World.Add(sprite);
        Assert.Equal("RB..", Look((445, 865), (635, 955), (445, 965), (435, 900)));
        sprite.Flip = true;
        Assert.Equal("BR", Look((445, 900), (635, 900)));
        (sprite.Colour, sprite.Tint) = (new(200, 200, 200), new(200, 200, 200));
        using var picture = App.Picture(1080, 1920);
        using var pixels = picture.PeekPixels();
        Assert.InRange(pixels.GetPixelColor(635, 900).Red, 154, 158);
    }

    [Fact]
    public void Particles_come_at_their_rate_live_their_time_and_start_afresh_when_shown()
    {
        var rain = new Particles(new Spray("flag") { Rate = 60, Life = 0.5f, Most = 100 }) { Position = new Vector2(1, 1) };
        App.World.Add(rain);
        Run(2);
        Assert.InRange(rain.Count, 29, 31);
        Assert.NotEqual("....", Look((640, 850), (660, 850), (640, 840), (660, 840)));
        rain.Active = false;
        rain.Active = true;
        Assert.Equal(0, rain.Count);
    }

    [Fact]
    public void A_picture_swims_for_a_while()
    {
        App.World.Add(new Sprite("icons/M1") { Scale = new(6) });
        Run(0.3f);
        var effect = new TimeWrapPostEffect();
        App.World.Add(effect);
        App.World.Camera.Effect = effect;
        string before = Look();
        effect.StartEffect();
        Run(0.5f);
        Assert.NotEqual(before, Look());
        Run(0.6f);
        Assert.Equal((before, 0f), (Look(), effect.distortFactor));

        string Look()
        {
            using var image = App.Picture(270, 480);
            using var pixels = image.PeekPixels();
            return Convert.ToHexString(System.Security.Cryptography.MD5.HashData(pixels.GetPixelSpan()));
        }
    }
}
