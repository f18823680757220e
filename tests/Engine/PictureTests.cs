using System.Collections.Concurrent;
using System.Text;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Tests.Engine;

public sealed class PictureTests : EngineTest
{
    [Fact]
    public void Every_picture_of_the_game_draws()
    {
        var art = Path.Combine(Folders.Content, "art");
        // A file with bones beside it is a figure, whose pieces may all be hidden.
        var names = Directory.EnumerateFiles(art, "*.svg", SearchOption.AllDirectories).Where(f => !File.Exists(Path.ChangeExtension(f, "json")))
            .Select(f => Path.GetRelativePath(art, f)[..^4].Replace('\\', '/')).ToArray();
        var bad = new ConcurrentBag<string>();
        Parallel.ForEach(names.Chunk(40), some =>
        {
            using var pictures = new Pictures(art, live: false);
            foreach (var name in some)
                if (pictures.Get(name, 0.1f) is not { } image || IsBlank(image)) bad.Add(name);
        });
        Assert.NotEmpty(names);
        Assert.Empty(bad.Order());
    }

    static bool IsBlank(SKImage image)
    {
        using var pixels = image.PeekPixels();
        return !pixels.GetPixelSpan().ContainsAnyExcept((byte)0);
    }

    [Fact]
    public void Pictures_have_their_size_at_once_and_their_image_in_the_size_shown()
    {
        var pictures = App.Pictures;
        pictures.Put("test/box", Svg(100, 40));
        Assert.Equal(new(100, 40), pictures.SizeOf("test/box"));
        App.Resize(540, 960);
        Assert.Equal(new(50, 20), Measure(pictures.Get("test/box")));
        Assert.Equal(new(25, 10), Measure(pictures.Get("test/box", 0.5f)));
        Assert.Equal(SKSize.Empty, pictures.SizeOf("test/nothing"));
        Assert.Null(pictures.Get("test/nothing"));
    }

    [Fact]
    public void A_part_cut_out_of_a_drawing_lies_in_the_same_light()
    {
        App.Pictures.Put("test/cut", Encoding.UTF8.GetBytes("""<svg xmlns="http://www.w3.org/2000/svg" width="20" height="20" viewBox="900 0 20 20"><path d="M0 0H1000V20H0Z" fill="#FFFFFF"/></svg>"""));
        App.Pictures.Dye("dark", [SKColors.Black, SKColors.Black]);
        using var pixels = App.Pictures.Get("test/cut~dark")!.PeekPixels();
        Assert.Equal(SKColors.Black, pixels.GetPixelColor(10, 10));
    }

    [Fact]
    public void Nothing_shines_through_where_two_shapes_meet_between_pixels()
    {
        App.Pictures.Put("test/wall", Encoding.UTF8.GetBytes("""<svg xmlns="http://www.w3.org/2000/svg" width="20" height="400" viewBox="0 0 20 400"><path d="M0 0H20V200.5H0Z" fill="#FFFFFF"/><path d="M0 200.5H20V400H0Z" fill="#FFFFFF"/></svg>"""));
        using var pixels = App.Pictures.Get("test/wall")!.PeekPixels();
        Assert.Equal(SKColors.White, pixels.GetPixelColor(10, 200));
    }

    [Fact]
    public void A_photo_in_a_small_frame_loses_none_of_its_lines()
    {
        using var photo = new SKBitmap(320, 320);
        for (int i = 0; i < 320 * 320; i++) photo.SetPixel(i % 320, i / 320, i % 320 % 8 == 0 ? SKColors.Black : SKColors.White);
        using var image = SKImage.FromBitmap(photo);
        var small = new Picture { Image = image }.Sized(40, 40);
        // From the second time on it is kept.
        for (int i = 0; i < 2; i++)
        {
            using var shown = App.Picture(small);
            using var pixels = shown.PeekPixels();
            Assert.All(Enumerable.Range(1, 38), x => Assert.InRange(pixels.GetPixelColor(x, 20).Red, 200, 240));
        }
    }

    /// <summary>A drawing in itself, one that has itself twice at every step, and a small file with a photograph of 30,000 x 30,000 points.</summary>
    [Theory]
    [InlineData("<g id='a'><use href='#a'/></g>")]
    [InlineData("<g id='a'/><g id='b'><use href='#a'/><use href='#a'/></g>", 40)]
    [InlineData("")]
    public void What_has_no_end_is_not_drawn(string drawing, int more = 0)
    {
        for (int i = 0; i < more; i++) drawing += $"<g id='{(char)('c' + i)}'><use href='#{(char)('b' + i)}'/><use href='#{(char)('b' + i)}'/></g>";
        var said = "";
        App.Logged += e => said += e.Message;
        App.Pictures.Put("test/endless", drawing == ""
            ? Convert.FromHexString("89504E470D0A1A0A0000000D49484452000075300000753001000000004E5CC5170000000949444154789C630000000100015EFF7DF9")
            : Encoding.UTF8.GetBytes($"<svg xmlns='http://www.w3.org/2000/svg' width=\"20\" height=\"20\">{drawing}</svg>"));
        Assert.NotEqual(0, App.Pictures.SizeOf("test/endless").Width);
        Assert.Null(App.Pictures.Get("test/endless", 0.001f));
        Assert.Matches("without end|too many", said);
    }

    [Fact]
    public void What_was_unseen_for_longest_makes_room_and_what_is_seen_stays()
    {
        var pictures = App.Pictures;
        for (int i = 0; i < 4; i++) pictures.Put("test/" + i, Svg(100, 100));
        pictures.Limit = 3 * 100 * 100 * 4;
        for (int i = 0; i < 3; i++) { pictures.Get("test/" + i); App.Step(0.1f); }
        var first = pictures.Get("test/0");
        for (int i = 0; i < 70; i++) { pictures.Get("test/0"); App.Step(0.1f); }
        pictures.Get("test/3");
        App.Step(0.1f);
        Assert.Equal(pictures.Limit, pictures.Used);
        Assert.Same(first, pictures.Get("test/0"));

        // All four were drawn just now: nothing may go, although they are too many.
        for (int i = 0; i < 4; i++) pictures.Get("test/" + i);
        for (int i = 0; i < 40; i++) App.Step(0.1f);
        Assert.Equal(4 * 100 * 100 * 4, pictures.Used);
    }

    [Fact]
    public void Workers_make_first_what_is_being_looked_at()
    {
        using var pictures = new Pictures(Path.Combine(Folders.Content, "art"), live: true);
        for (int i = 0; i < 1500; i++) { pictures.Put("later/" + i, Svg(600, 600)); pictures.Prepare("later/" + i); }
        pictures.Put("now", Svg(600, 600));
        var left = 0;
        Assert.True(SpinWait.SpinUntil(() => { pictures.Update(); left = pictures.Pending; return pictures.Get("now") != null; }, 10_000));
        Assert.InRange(left, 100, 1501);
    }

    [Fact]
    public void A_picture_that_grows_before_it_is_there_is_made_once()
    {
        using var pictures = new Pictures(Path.Combine(Folders.Content, "art"), live: true);
        pictures.Put("grows", Svg(3000, 3000));
        for (int i = 0; i < 40; i++)
        {
            pictures.Update();
            pictures.Get("grows", 1 + i / 100f);
            Assert.InRange(pictures.Pending, 0, 1);
        }
    }

    /// <summary>It is written large and always shown small, or grows, unfolds and turns round.</summary>
    [Theory]
    [InlineData("lights/moon", 0.02f, 0.02f, null)]
    [InlineData("icons/M1", 0.02f, 0.02f, 1f)]
    [InlineData("icons/M1", 1, 0.02f, 1f)]
    [InlineData("icons/M1", 0.02f, 1, 1f)]
    public void A_picture_is_made_as_large_as_it_will_be(string name, float x, float y, float? grows)
    {
        using var app = new App(new AppOptions(Folders.Content, Folders.Fresh(), Live: true));
        var sprite = new Sprite(name) { Scale = new(x, y) };
        app.World.Add(new Node { sprite });
        if (grows is { } to) sprite.ScaleTo(to, 1000);
        using var surface = SKSurface.Create(new SKImageInfo(1080, 1920));
        app.Resize(1080, 1920);
        Assert.True(SpinWait.SpinUntil(() => { app.Step(1 / 60f); app.Draw(surface.Canvas); return app.Pictures.Used > 0; }, 30_000));
        var size = sprite.FullSize * (grows ?? x);
        Assert.InRange(app.Pictures.Used, size.X * size.Y * 2, (size.X + 1) * (size.Y + 1) * 4);
    }

    /// <summary>On the map a place is small. Whoever goes there must not see that for long; while the view comes closer nothing is made for each step.</summary>
    [Theory, InlineData(3, 1), InlineData(1.3f, 0)]
    public void A_picture_that_would_be_a_smear_is_made_anew_at_once(float larger, int pending)
    {
        using var pictures = new Pictures(Path.Combine(Folders.Content, "art"), live: true);
        pictures.Put("place", Svg(3000, 3000));
        Assert.True(SpinWait.SpinUntil(() => { pictures.Update(); return pictures.Get("place", 0.1f) != null; }, 30_000));
        pictures.Get("place", 0.1f * larger);
        Assert.Equal(pending, pictures.Pending);
    }

    /// <summary>A page and what lies beside it: one takes longer to paint, and a third part can't be painted at all.</summary>
    [Fact]
    public void Dusk_comes_over_all_parts_of_a_place_in_the_same_frame()
    {
        using var app = new App(new AppOptions(Folders.Content, Folders.Fresh(), Live: true));
        app.Pictures.Dye("evening", "F28B6C", "0000FF");
        string sheet = """<rect width="100" height="100" fill="#F28B6C"/>""";
        string[] parts = [sheet, string.Concat(Enumerable.Repeat(sheet, 20_000)), sheet + "<text>"];
        var shown = parts.Select((part, i) =>
        {
            app.Pictures.Put($"part-{i}", Encoding.UTF8.GetBytes($"""<svg xmlns="http://www.w3.org/2000/svg" width="100" height="100">{part}</svg>"""));
            return new Picture($"part-{i}").At(i * 100, 0);
        }).ToList();
        foreach (var picture in shown) app.Canvas(CanvasLayer.Normal).Add(picture);
        app.Resize(1080, 1920);
        Assert.True(SpinWait.SpinUntil(() => Look() == "daydaynothing", 30_000));
        foreach (var picture in shown) picture.Source += "~evening";
        Assert.True(SpinWait.SpinUntil(() => Look() != "daydaynothing", 30_000));
        Assert.Equal("eveningeveningnothing", Look());

        string Look()
        {
            app.Step(1 / 60f);
            using var image = app.Picture(1080, 1920);
            using var pixels = image.PeekPixels();
            return string.Concat(shown.Select((_, i) => pixels.GetPixelColor(i * 100 + 50, 50) switch { { Red: 0xF2 } => "day", { Blue: 0xFF } => "evening", _ => "nothing" }));
        }
    }

    /// <summary>A worker may finish it in the middle of a frame.</summary>
    [Fact]
    public void A_picture_comes_between_two_frames_and_is_counted_from_then_on()
    {
        using var pictures = new Pictures(Path.Combine(Folders.Content, "art"), live: true);
        pictures.Put("box", Svg(100, 100));
        Assert.False(SpinWait.SpinUntil(() => pictures.Get("box") != null, 200));
        pictures.Put("box", null);
        Assert.True(SpinWait.SpinUntil(() => { pictures.Update(); return pictures.Pending == 0; }, 30_000));
        Assert.Equal(0, pictures.Used);
    }

    static byte[] Svg(int width, int height) => Encoding.UTF8.GetBytes(
        $"""<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}"><circle cx="20" cy="20" r="60" fill="#F28B6C"/></svg>""");

    static SKSize Measure(SKImage? image) => image == null ? SKSize.Empty : new(image.Width, image.Height);
}
