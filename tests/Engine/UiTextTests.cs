using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Tests.Engine;

public sealed class UiTextTests : EngineTest
{
    [Theory]
    [InlineData("热<color=red>汤</color>好", "热汤好")]
    [InlineData("a<b>c", "ac")]
    [InlineData("2 < 3 > 1", "2 < 3 > 1")]
    [InlineData("<unknown>x</color>", "<unknown>x")]
    [InlineData("<color=#FF000080>x", "x")]
    [InlineData("<color=nothing><size=-3>x</size></color>y", "xy")]
    public void Tags_are_taken_out_and_the_rest_stays(string source, string text)
    {
        using var layout = new TextLayout(source, 30);
        Assert.Equal(text, layout.Text);
        Assert.True(layout.Width > 0);
    }

    [Fact]
    public void Half_a_character_spoils_only_itself()
    {
        using var layout = new TextLayout("灯\ud83d下😀\r\n好\ude00", 30);
        Assert.Equal("灯?下😀\n好?", layout.Text);
        Assert.Equal(2, layout.Lines);
    }

    static string Lines(string text, float width, SKSize room = default)
    {
        using var layout = new TextLayout(text, 30, width: width, room: room);
        var lines = new List<string>();
        for (int at = 0, line = 0; line < layout.Lines; line++)
        {
            var (start, end) = layout.LineAround(at);
            lines.Add(layout.Text[start..end].TrimEnd());
            at = end < layout.Text.Length && layout.Text[end] == '\n' ? end + 1 : end;
        }
        return string.Join('|', lines);
    }

    [Theory]
    [InlineData("一二三四五。六七八九十", 150, "一二三四|五。六七八|九十")]         // never before a full stop
    [InlineData("花了（三十）天", 91, "花了|（三|十）天")]                           // nor after an opening bracket
    [InlineData("体力加 30 点", 95, "体力|加 30|点")]
    [InlineData("go homeward", 100, "go|home|ward")]                                // too long for any line
    [InlineData("一二三四五六七八九十一", 300, "一二三四五六七|八九十一")]          // no lonely scrap
    [InlineData("一二三四五六七八九十\n小满", 300, "一二三四五六七八九十|小满")]    // what ends by itself is no scrap
    [InlineData("一二三四，五六七八九十", 180, "一二三四，|五六七八九十")]           // rather at a pause
    [InlineData("一二三四……五六七八九十", 245, "一二三四……|五六七八九十")]
    [InlineData("你看，有人弹，琴就掉香蕉。钢琴都这样。", 500, "你看，有人弹，琴就掉香蕉。|钢琴都这样。")]
    [InlineData("这里有一架钢琴", 125, "这里有|一架钢琴")]
    [InlineData("一二三四<color=red>五六七</color>八九十", 180, "一二三四|五六七八九十")]   // a name stays whole
    [InlineData("一\n\n二\n", 300, "一||二|")]
    [InlineData("一二三四❤️！六七八", 165, "一二三四|❤️！六七八")]                     // a heart has a second, unseen part
    public void Lines_break_where_a_reader_expects_it(string text, float width, string expected) => Assert.Equal(expected, Lines(text, width));

    [Fact]
    public void What_was_measured_is_drawn_so()
    {
        var label = new Label("夜里十点以后，请把音乐<b>关小</b>一点。Thank you 12") { Wrap = true };
        float free = label.Preferred.X, high = label.HeightFor(free);
        Assert.Equal(30 * TextLayout.Step, high, 0.01f);
        label.Sized(300, 0);
        Assert.Equal(new Vector2(300, label.HeightFor(300)), label.Size);
        Assert.True(label.Height > high);
        label.Sized(free, 0);
        Assert.Equal(high, label.Height);
    }

    [Fact]
    public void A_text_shrinks_to_its_box_then_is_cut_and_grows_again()
    {
        var label = new Label("这一行太长所以自己变小", 40) { Cuts = true }.Sized(310, 60);
        Assert.Equal(308, label.Preferred.X, 1f);
        label.Width = 200;
        Assert.InRange(label.Preferred.X, 170, 200);
        label.Width = 600;
        Assert.Equal(440, label.Preferred.X, 1f);
        Assert.Equal("一二三四五|六七八九", Lines("一二三四五六七八九十一二三四五", 150, new(150, 80)));
    }

    [Theory, InlineData(0.5f), InlineData(1)]
    public void A_line_that_is_cut_stays_in_its_box(float align)
    {
        using var layout = new TextLayout("一二三四五六七八九十", 30, align: align, room: new(100, 0));
        Assert.InRange(layout.PlaceOf(0).X, 0, 30);
    }

    /// <summary>Where there is ink, in columns of the size of a character.</summary>
    string Ink(Label label)
    {
        label.Parent?.Active = true;
        if (label.Parent == null) App.Canvas(CanvasLayer.Normal).Add(label.At(0, 0));
        using var picture = App.Picture(1080, 1920);
        using var pixels = picture.PeekPixels();
        return string.Concat(Enumerable.Range(0, 5).Select(i =>
        {
            for (int x = i * 100 + 4; x < i * 100 + 96; x++)
                for (int y = 0; y < 140; y++)
                    if (pixels.GetPixelColor(x, y) is { Red: > 200 } c) return c.Green > 200 ? 'w' : 'r';
            return '.';
        }));
    }

    [Fact]
    public void A_typewriter_shows_one_character_after_the_other_at_its_place()
    {
        var label = new Label("国国<color=#FF0000>国国</color>国", 100) { Colour = SKColors.White };
        Assert.Equal("wwrrw", Ink(label));
        var seen = new List<string>();
        for (int i = 0; i <= 5; i++) { label.Characters = i; seen.Add(Ink(label)); }
        Assert.Equal("..... w.... ww... wwr.. wwrr. wwrrw", string.Join(' ', seen));
    }

    [Fact]
    public void Texts_make_no_garbage_while_they_stand()
    {
        for (int i = 0; i < 40; i++)
            App.Canvas(CanvasLayer.Normal).Add(new Label("有<color=red>红字</color>的一行", 30) { Rim = SKColors.White, Characters = 4 }.At(10, i * 45));
        using var surface = SKSurface.Create(new SKImageInfo(540, 960));
        void Frames(int count) { for (int i = 0; i < count; i++) { App.Step(1 / 60f); App.Draw(surface.Canvas); } }
        Frames(5);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Frames(20);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 20_000);
    }

    /// <summary>Texts in all forms, to be looked at in artifacts/text.png.</summary>
    [Fact]
    public void Texts_in_all_forms()
    {
        var errors = new List<string>();
        App.Logged += e => errors.Add(e.Message);
        var canvas = App.Canvas(CanvasLayer.Normal);
        canvas.Add(new Paper(SKColor.Parse("FFF6E5")).Fill());
        canvas.Add(new Label("大标题 64", 64, bold: true).At(40, 30));
        canvas.Add(new Label("正文里有<color=red>红字</color>、<b>粗体</b>和<size=46>大字</size>，<color=#6A9F5A>绿的<b>又粗</b></color>，到了边上就换行，标点不会站在行首。", 30) { Wrap = true }.Box(40, 150, 600, 0));
        canvas.Add(new Label("「开门的时候，灯已经亮了。」\n（没有人说话。）\n¥126 一晚", 30) { Wrap = true }.Box(700, 150, 340, 0));

        canvas.Add(new Paper(SKColor.Parse("6D7FA8")).Box(0, 380, 1080, 240));
        canvas.Add(new Label("描边", 64, bold: true) { Rim = SKColor.Parse("FFFCF5") }.At(40, 400));
        canvas.Add(new Label("打字机正说到一半", 40) { Characters = 5, Colour = SKColors.White }.At(40, 520));

        Vector2[] points = [Place.TopLeft, Place.Top, Place.TopRight, Place.Left, Place.Centre, Place.Right, Place.BottomLeft, Place.Bottom, Place.BottomRight];
        for (int i = 0; i < 9; i++)
        {
            var box = new Paper(SKColor.Parse("F3E3C6")).Box(40 + i % 3 * 340, 650 + i / 3 * 150, 320, 134);
            canvas.Add(box);
            box.Add(new Label("两行文字\n短", 30) { Align = points[i] }.Fill());
        }
        string[] boxes = ["太长的一行会自己变小一些", "太长的一行先变小，还不够就切断", "很长的一段话会在格子里变小，实在放不下的时候，最后一行的末尾就用省略号表示后面还有很多很多没有写出来的话，想看的人可以点开。"];
        for (int i = 0; i < 3; i++)
        {
            var box = new Paper(SKColor.Parse("DCC49C")).Box(40 + i * 340, 1120, 320, i == 2 ? 120 : 60);
            canvas.Add(box);
            box.Add(new Label(boxes[i], 34) { Least = 26, Cuts = i > 0, Wrap = i == 2, Align = i == 2 ? Place.TopLeft : Place.Left }.Fill());
        }
        App.Picture(108, 192).Dispose();    // sets all texts so far
        Fonts.Traditional = true;
        canvas.Add(new Label("骨 返 直，（繁體）", 46).At(40, 1260));
        App.Picture(108, 192).Dispose();
        Fonts.Traditional = false;
        canvas.Add(new Label("骨 返 直，（简体）", 46).At(480, 1260));

        canvas.Add(new TextField { Hint = "给房客起昵称" }.Box(40, 1360, 400, 60));
        var field = new TextField { Lines = true, Text = "很多行的\n文字可以写在这里，到边上也会换行" }.Box(500, 1360, 300, 200);
        canvas.Add(field);
        field.Focus();
        App.Input.KeyDown(Key.A, KeyMods.Control);

        var board = new Board { Position = new(-2.5f, -7), Turn = 8 };
        board.Add(new Label("场景里的牌子", 46, bold: true) { Rim = SKColors.White }.Pin(Place.Centre));
        App.World.Add(board);
        canvas.All<Paper>().First().Fill(0, 0, 0, 330);
        App.Step(0);
        using var picture = App.Picture(1080, 1920);
        Artifact.Save("text", picture);
        Assert.Empty(errors);
    }

    sealed class Paper(SKColor colour) : Element
    {
        protected override void Draw(SKCanvas canvas, float alpha)
        {
            using var paint = new SKPaint { Color = colour };
            canvas.DrawRect(Rect, paint);
        }
    }
}
