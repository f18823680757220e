using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Tests.Engine;

public sealed class LettersTests
{
    /// <summary>Knows 国, １ and ％ alone, as boxes on a square of 100.</summary>
    const string Font =
        "AAEAAAAHAEAAAgAwY21hcAAAAAAAAAB8AAAAPGdseWYAAAAAAAAAuAAAAGxoZWFkAAAAAAAAASQAAAA2aGhlYQAAAAAAAAFcAAAAJGhtdHgAAAAAAAABgAAAABBsb2NhAAAAAAAAAZAAAAAUbWF4cA" +
        "AAAAAAAAGkAAAAIAAAAAEAAwABAAAADAAEADAAAAAIAAQAAgAEVv3/Bf8R//8AAFb9/wX/Ef//qQQA/gDxAAEAAAAAAAAAAAABAAUAAABfAEYAAwAAAQEBAQAFAAAAWgAAAAAARgAA/7oAAAABACgA" +
        "AAA8AEYAAwAAAQEBAQAoAAAAFAAAAAAARgAA/7oAAAABAAoAAABaAEYAAwAAAQEBAQAKAAAAUAAAAAAARgAA/7oAAAABAAAAAQAAAAAAAF8PPPUAAABkAAAAAAAAAAAAAAAAAAAAAAAAAAAAZABkAA" +
        "AACAACAAEAAAAAAAEAAABa//YAAABkAAAAAABkAAEAAAAAAAAAAAAAAAAAAAAEAGQAAABkAAUAZAAoAGQACgAAAAAAAAAAAAAAJAAAAEgAAABsAAEAAAAEAAQAAQAAAAAAAQAAAAAAAAAAAAAAAAAA" +
        "AAA=";

    [Fact]
    public void Wide_forms_stand_for_digits_and_marks_that_a_font_lacks()
    {
        using var face = SKTypeface.FromStream(new MemoryStream(Convert.FromBase64String(Font)));
        var letters = new Letters(new SKFont(face, 100));
        float[] widths = letters.Widths("国1%国");
        Assert.Equal([100, 56, 90, 100], widths);
        Assert.Equal(widths.Sum(), letters.Width("国1%国"));

        using var bitmap = new SKBitmap(400, 100);
        using (var canvas = new SKCanvas(bitmap))
        using (var paint = new SKPaint())
            letters.Draw(canvas, "国1%国", 400, 90, SKTextAlign.Right, paint);
        bool[] ink = [.. new[] { 56, 60, 140, 160, 182, 200, 218, 290, 302, 390 }.Select(x => bitmap.GetPixel(x, 60).Alpha > 0)];
        Assert.Equal([false, true, true, false, true, false, true, true, false, true], ink);
    }

    [Fact]
    public void What_the_font_lacks_comes_from_another_and_joiners_are_not_seen()
    {
        var file = Convert.FromBase64String(Font);
        using var face = SKTypeface.FromStream(new MemoryStream(file));
        // The same font with ❤ instead of 国.
        using var hearts = SKTypeface.FromStream(new MemoryStream(Convert.FromHexString(Convert.ToHexString(file).Replace("56FD", "2764").Replace("A904", "D89D"))));
        var letters = new Letters(new SKFont(face, 100), new([hearts]));
        Assert.Equal([100, 100, 0, 100], letters.Widths("国❤\uFE0F国"));

        using var bitmap = new SKBitmap(300, 100);
        using (var canvas = new SKCanvas(bitmap))
        using (var paint = new SKPaint())
            letters.Draw(canvas, "国❤\uFE0F国", 0, 90, SKTextAlign.Left, paint);
        Assert.All([50, 150, 250], x => Assert.True(bitmap.GetPixel(x, 60).Alpha > 0));
    }
}
