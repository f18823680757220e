using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Tests.Engine;

public sealed class FigureTrackTests : EngineTest
{
    /// <summary>A ball on one bone that jumps (half a second, "hit" after 0.2) and rolls (0.3 seconds).</summary>
    static FigurePlayer Ball(string keys = "[0,0]")
    {
        var folder = Folders.Fresh();
        File.WriteAllText(Path.Combine(folder, "ball.svg"), """<svg xmlns="http://www.w3.org/2000/svg"><g id="ball" data-bone="ball"><circle cx="50" cy="50" r="40" fill="#F28B6C"/></g></svg>""");
        File.WriteAllText(Path.Combine(folder, "ball.json"), $$"""
            {
              "size": [100, 100], "ground": 100, "bones": { "ball": { "parent": "root", "at": [50, 100] } }, "skins": { "default": {} },
              "animations": {
                "jump": { "length": 0.5, "events": [[0.2, "hit"]] },
                "roll": { "length": 0.3 },
                "hide": { "length": 1, "bones": { "ball": { "grow": [[0,0,0]] } } },
                "test": { "length": 4, "bones": { "ball": { "move": [{{keys}}] } } }
              }
            }
            """);
        using var figures = new Figures(folder, live: false);
        return new(figures.Get("ball")!);
    }

    [Theory]
    [InlineData("[0,0], [1,8]", "0=0 0.25=1.25 0.5=4 0.75=6.75 1=8 3=8")]                 // comes to rest at both ends
    [InlineData("[0,0,'even'], [1,8]", "0.25=2 0.5=4 0.75=6")]
    [InlineData("[0,3,'hold'], [1,8]", "0=3 0.99=3 1=8")]
    [InlineData("[0,0], [1,8], [2,16]", "0.5=3 1=8 1.5=13")]                              // runs through the key between
    [InlineData("[0,0], [1,8], [2,0]", "0.5=4 1=8 1.5=4")]                                // and rests where it turns round
    [InlineData("[0,0], [1,8], [3,-8], [4,0]", "0=0 0.5=5 1=8 2=0 3=-8 3.5=-5 4=0")]      // a loop doesn't stop at its seam
    [InlineData("[2,5], [3,9]", "0=5 2=5 3=9")]
    public void Keys_are_joined_smoothly(string keys, string expected)
    {
        var player = Ball(keys.Replace('\'', '"'));
        var track = player.Play(0, "test")!;
        foreach (var pair in expected.Split(' ').Select(p => p.Split('=').Select(float.Parse).ToArray()))
        {
            track.Time = pair[0];
            Assert.Equal(pair[1], player.Bone("ball")!.Value.X, 0.01f);
        }
    }

    [Theory]
    [InlineData("loop jump, wait 1.3", "jump hit end jump hit end jump hit")]
    [InlineData("once jump, wait 1.3", "jump hit end jump")]
    [InlineData("once jump, wait 0.3, once roll, wait 1", "jump hit roll end roll")]                       // a replaced play never ends
    [InlineData("loop jump, wait 0.3, clear, wait 1", "jump hit")]
    [InlineData("loop jump, wait 0.1, then roll, then jump, wait 2", "jump hit end jump roll end roll jump hit end jump")]
    [InlineData("loop jump, then roll, loop roll, wait 0.4", "jump roll end roll")]                        // nor does what waited behind it begin
    [InlineData("once jump, wait 1, then roll, wait 1", "jump hit end jump roll end roll")]
    [InlineData("loop jump, speed 0, wait 9, speed 3, wait 0.2", "jump hit end jump")]
    [InlineData("once jump, wait 1, time 0.1, wait 1", "jump hit end jump hit end jump")]
    [InlineData("once swim, wait 1", "")]
    public void Whoever_listens_hears_every_pass(string script, string expected)
    {
        // In small steps and in one leap the same things happen in the same order.
        foreach (float step in new[] { 1 / 60f, 10 })
        {
            var player = Ball();
            var heard = new List<string>();
            player.Started += t => heard.Add(t.Name);
            player.Completed += t => heard.Add("end " + t.Name);
            player.Event += heard.Add;
            foreach (var order in script.Split(", ").Select(o => o.Split(' ')))
                switch (order[0])
                {
                    case "loop": player.Play(0, order[1]); break;
                    case "once": Assert.Equal(order[1] != "swim", player.Play(0, order[1], loop: false) != null); break;
                    case "then": player.Queue(0, order[1], loop: false); break;
                    case "clear": player.Clear(0); break;
                    case "speed": player.Speed = float.Parse(order[1]); break;
                    case "time": player.Current(0)!.Time = float.Parse(order[1]); break;
                    case "wait":
                        for (float left = float.Parse(order[1]); left > 0.0001f; left -= step) player.Advance(Math.Min(left, step));
                        break;
                }
            Assert.Equal(expected, string.Join(' ', heard));
        }
    }

    [Fact]
    public void A_listener_may_replace_what_it_hears_of_or_fail()
    {
        var player = Ball();
        var heard = new List<string>();
        player.Completed += t => heard.Add("end " + t.Name);
        var jump = player.Play(0, "jump")!;
        jump.Event += _ => throw new InvalidOperationException("on purpose");
        jump.Event += _ => player.Play(0, "roll", loop: false)!.Completed += () => player.Play(1, "jump", loop: false);
        for (int i = 0; i < 100; i++) player.Advance(0.02f);
        Assert.Equal(["end roll", "end jump"], heard);
    }

    /// <summary>A laughing face takes the place of the usual one, which must not grow again out of nothing.</summary>
    [Fact]
    public void What_an_animation_has_hidden_is_there_at_once_in_the_next_one()
    {
        var player = Ball();
        player.Play(0, "hide");
        player.Advance(0.5f);
        Assert.Equal(0, Inked(player));
        player.Play(0, "roll");
        player.Advance(0.02f);
        Assert.Equal(80, player.Bounds.Width, 0.1f);
    }

    [Fact]
    public void Passes_do_not_drift()
    {
        var player = Ball();
        int passes = 0;
        player.Play(0, "roll")!.Completed += () => passes++;
        for (int i = 0; i < 18 * 50; i++) player.Advance(1 / 60f);
        Assert.Equal(50, passes);
    }

    [Fact]
    public void Out_of_sight_figures_go_on_and_their_marks_go_along()
    {
        var figure = new Figure("lodger", "L004") { Position = new(500, 0) };
        Vector2 Head() => figure.Mark("qipao")!.Value;
        int steps = 0;
        figure.Player!.Play(0, "jichu/xingzou")!.Completed += () => steps++;
        App.World.Add(figure);
        Run(1.7f);
        Assert.Equal(2, steps);
        Assert.InRange(Head().Y, 2.7f, 3.2f);

        figure.Player.Play(0, "jichu/shuijiao");
        Run(0.5f);
        float left = Head().X;
        figure.Flip = true;
        Run(0.02f);
        Assert.True(MathF.Abs(left) > 0.5f, "who sleeps lies on his side");
        Assert.Equal(-left, Head().X, 0.05f);

        figure.Active = false;
        Run(3);
        Assert.Equal(2, steps);
    }

    [Fact]
    public void Who_takes_off_all_skins_wears_his_usual_ones()
    {
        var player = new FigurePlayer(App.Figures.Get("thief")!);
        var usual = Drawn(player);
        player.SetSkins();
        Assert.Equal(usual, Drawn(player));
    }

    [Fact]
    public void Nobody_vanishes_while_new_images_are_painted()
    {
        using var app = new App(new AppOptions(Folders.Content, Folders.Fresh(), Live: true));
        var player = new FigurePlayer(app.Figures.Get("lodger")!, "L004");
        Assert.True(SpinWait.SpinUntil(() => Inked(player) > 0, 20_000));
        int before = Inked(player);
        player.SetSkins("L004", "LD00401", "face/happy");
        player.Play(0, "jichu/chi");
        Assert.InRange(Inked(player), before / 2, before * 2);
    }

    [Fact]
    public void A_photo_shows_nobody_enlarged()
    {
        using var app = new App(new AppOptions(Folders.Content, Folders.Fresh(), Live: true));
        using var window = SKSurface.Create(new SKImageInfo(270, 480));
        app.Resize(270, 480);
        app.World.Add(new Figure("lodger", "L004"));
        app.Draw(window.Canvas);
        IsPainted();
        var enlarged = Photo();
        app.Draw(window.Canvas);
        app.Prepare(View.Rect, 1);
        IsPainted();
        Assert.NotEqual(enlarged, Photo());

        void IsPainted() => Assert.True(SpinWait.SpinUntil(() => app.Figures.Pending == 0, 20_000));

        byte[] Photo()
        {
            using var image = app.Picture(View.Rect, 1);
            using var pixels = image.PeekPixels();
            return pixels.GetPixelSpan().ToArray();
        }
    }

    static int Inked(FigurePlayer player) => Drawn(player).Count(b => b != 0);

    static byte[] Drawn(FigurePlayer player)
    {
        using var surface = SKSurface.Create(new SKImageInfo(200, 200));
        surface.Canvas.Translate(100, 190);
        surface.Canvas.Scale(0.5f);
        player.Draw(surface.Canvas);
        using var pixels = surface.PeekPixels();
        return pixels.GetPixelSpan().ToArray();
    }
}
