using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Tests.Engine;

public sealed class FigureTests : EngineTest
{
    static readonly SKColor paper = SKColor.Parse("F3E3C6");

    public static IEnumerable<TheoryDataRow<string>> Names() =>
        Directory.GetFiles(Path.Combine(Folders.Content, "art", "figures"), "*.json").Order().Select(f => new TheoryDataRow<string>(Path.GetFileNameWithoutExtension(f)));

    /// <summary>Everybody who can be made of a figure, dressed: its people, then one of them in each of the other skins.</summary>
    static List<string[]> Everybody(FigureData data)
    {
        string[] Dressed(string person) => [person, .. Enumerable.Range(1, 4).Select(slot => $"LD{person[1..]}0{slot}").Where(data.HasSkin)];
        var people = data.Skins.Where(s => s.Length == 4 && s[0] == 'L' || s[0] == 'C' || !s.Contains('/') && data.Name is not ("lodger" or "clerk")).Select(Dressed).ToList();
        if (people.Count == 0) people.Add(["default"]);
        return [.. people, .. data.Skins.Where(s => people.All(p => p[0] != s)).Select((s, i) => (string[])[.. people[i % people.Count], s])];
    }

    /// <summary>Turned, cut off by the window, tinted, half transparent.</summary>
    [Theory]
    [InlineData("lodger", 0, 100, "FFFFFF", 1)]
    [InlineData("lodger", 25, 20, "FFFFFF", 1)]
    [InlineData("clerk", -70, 185, "C0A0FF", 0.5f)]
    public void A_screen_without_a_card_shows_the_same_figure(string name, float degrees, float x, string colour, float alpha)
    {
        var info = new SKImageInfo(200, 200);
        var player = new FigurePlayer(App.Figures.Get(name)!) { Colour = SKColor.Parse(colour) };
        using SKSurface card = SKSurface.Create(info), plain = SKSurface.Create(info);
        Draw(card.Canvas);
        using var press = App.Figures.Press = new();
        using var recorder = new SKPictureRecorder();
        Draw(press.Follow(recorder.BeginRecording(info.Rect)));
        Assert.Equal(1, press.Count);
        press.Fill(0);
        using (var frame = recorder.EndRecording()) plain.Canvas.DrawPicture(frame);

        using SKPixmap right = card.PeekPixels(), mine = plain.PeekPixels();
        int drawn = 0, wrong = 0;
        for (int i = 0; i < info.Width * info.Height; i++)
        {
            var (a, b) = (right.GetPixelColor(i % 200, i / 200), mine.GetPixelColor(i % 200, i / 200));
            if (a != paper) drawn++;
            if (Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue) > 12) wrong++;
        }
        Assert.True(drawn > 2000 && wrong < drawn / 100, $"{wrong} of {drawn} dots differ");

        void Draw(SKCanvas canvas)
        {
            canvas.Clear(paper);
            canvas.Translate(x, 150);
            canvas.RotateDegrees(degrees);
            canvas.Scale(0.6f);
            player.Draw(canvas, alpha);
        }
    }

    [Fact]
    public void A_growing_figure_leaves_no_memory_behind()
    {
        using var press = App.Figures.Press = new();
        using var recorder = new SKPictureRecorder();
        var player = new FigurePlayer(App.Figures.Get("clerk")!);
        for (float scale = 1; scale < 5; scale += 0.05f)
        {
            press.Clear();
            var canvas = press.Follow(recorder.BeginRecording(new(0, 0, 2000, 2000)));
            canvas.Translate(1000, 1900);
            canvas.Scale(scale);
            player.Draw(canvas);
            using var frame = recorder.EndRecording();
        }
        Assert.InRange(press.Bytes, 2 << 20, 16 << 20);
    }

    /// <summary>Draws every figure in all its animations and skins to artifacts/figures-….png; nobody may be invisible.</summary>
    [Theory, MemberData(nameof(Names))]
    public void Every_figure_moves_in_every_skin(string name)
    {
        const int Side = 160, Columns = 8;
        var data = App.Figures.Get(name)!;
        var errors = new List<string>();
        App.Logged += e => errors.Add(e.Message);
        var everybody = Everybody(data);
        var moves = data.Animations.Values.ToArray();
        int rows = moves.Length + (everybody.Count + Columns - 1) / Columns;
        using var surface = SKSurface.Create(new SKImageInfo(Side * Columns, Side * rows));
        surface.Canvas.Clear(paper);

        bool Shows(int cell, FigurePlayer player)
        {
            var place = SKRectI.Create(cell % Columns * Side, cell / Columns * Side, Side, Side);
            surface.Canvas.Save();
            surface.Canvas.Translate(place.MidX, place.Top + Side * 0.94f);
            surface.Canvas.Scale(Side * 0.9f / data.Height);
            player.Draw(surface.Canvas);
            surface.Canvas.Restore();
            using var pixels = surface.PeekPixels();
            int inked = 0;
            for (int y = place.Top; y < place.Bottom; y += 4)
                for (int x = place.Left; x < place.Right; x += 4)
                    if (pixels.GetPixelColor(x, y) != paper) inked++;
            return inked > 40;
        }

        for (int row = 0; row < moves.Length; row++)
        {
            var player = new FigurePlayer(data, everybody[row % everybody.Count]);
            var track = player.Play(0, moves[row].Name)!;
            // Some come out of nowhere or go there.
            bool seen = false;
            for (int i = 0; i < Columns; i++)
            {
                track.Time = track.Length * i / Columns;
                seen |= Shows(row * Columns + i, player);
            }
            if (!seen) errors.Add($"{track.Name} draws nothing");
        }
        for (int i = 0; i < everybody.Count; i++)
        {
            var player = new FigurePlayer(data, everybody[i]);
            var move = moves[i % Math.Min(4, moves.Length)];
            player.Play(0, move.Name)!.Time = move.Length / 3;
            if (!Shows(moves.Length * Columns + i, player)) errors.Add($"{string.Join('+', everybody[i])} draws nothing");
        }
        using var image = surface.Snapshot();
        Artifact.Save("figures-" + name, image);
        Assert.Empty(errors);
    }

    /// <summary>Everybody whole, as a bust and as a face, to artifacts/figures-portraits-….png: faces must sit well in round frames.</summary>
    [Fact]
    public void Everybody_has_a_portrait()
    {
        const int Side = 120, Columns = 9, Rows = 16;
        var errors = new List<string>();
        App.Logged += e => errors.Add(e.Message);
        var everybody = App.Figures.Names.Order().Select(n => App.Figures.Get(n)!).SelectMany(d => Everybody(d).Take(27).Select(skins => (d.Name, skins))).ToArray();
        int page = 0;
        foreach (var some in everybody.Chunk(Columns / 3 * Rows))
        {
            var panel = new Element().Sized(View.Width, View.Height);
            App.Canvas(CanvasLayer.Normal).Add(panel);
            for (int i = 0; i < some.Length * 3; i++)
            {
                var view = new FigureView(some[i / 3].Name, some[i / 3].skins) { Crop = (Crop)(i % 3) };
                panel.Add(new Frame(i % 3 == 2) { view.Sized(Side - 10, Side - 10) }.At(i % Columns * Side + 5, i / Columns * Side + 5).Sized(Side - 10, Side - 10));
            }
            using var picture = App.Picture((int)View.Width, (int)View.Height);
            Artifact.Save($"figures-portraits-{++page}", picture);
            panel.DestroyNow();
        }
        Assert.Empty(errors);
    }

    sealed class Frame(bool round) : Element
    {
        protected override void Draw(SKCanvas canvas, float alpha)
        {
            using var paint = new SKPaint { Color = SKColor.Parse("BFE0C8"), IsAntialias = true };
            canvas.DrawRoundRect(Rect, round ? Width / 2 : 8, round ? Width / 2 : 8, paint);
        }
    }
}
