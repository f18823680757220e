using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Tests.Play;
using Lamplight.Tests.Server;

namespace Lamplight.Tests.Game;

/// <summary>On a server of somebody else nobody hears of the player until he has agreed, whatever he presses and however long he waits.</summary>
public sealed class ConsentTests
{
    const string Agree = "同意并进门", Written = "13800000000";

    /// <param name="way">What he touches first. He writes where he can.</param>
    [Theory]
    [InlineData]
    [InlineData("door")]
    [InlineData("door", "用户协议和隐私协议")]
    [InlineData("settings")]
    [InlineData("settings", "切换账号")]
    [InlineData("settings", "切换账号", "手机登录")]
    [InlineData("settings", "切换账号", "新的公寓")]
    [InlineData("去朋友的镇上")]
    public void Before_he_agrees_nothing_of_him_leaves_the_computer(params string[] way)
    {
        using var player = new Player(enter: false, elsewhere: true, travel: _ => { });
        var app = player.App;
        var told = new List<string>();
        // How long he has seen the button.
        float read = 0;
        Wait(1);
        var (web, dial) = (app.Web!, GameManager.network.Dial!);
        GameManager.network.Dial = url => { told.Add("a line"); return dial(url); };
        app.Web = call =>
        {
            if (call.Url.Contains(Written) || call.Form?.Any(value => value is not ("res" or "ver", _)) == true) told.Add(call.Url);
            return web(call);
        };
        Key[][] all = [[Key.Enter, Key.Enter], [Key.Space, Key.Space], [Key.Tab, Key.Enter, Key.Enter], [Key.Tab, Key.Tab, Key.Tab, Key.Space, Key.Enter], [Key.Up, Key.Enter], [Key.Escape, Key.Enter]];
        foreach (var (seconds, waits) in new[] { (0.13f, false), (0.4f, false), (12, false), (12, true), (75, true) })
            foreach (var keys in seconds < 1 ? all : all[..1])
            {
                // He sees the first picture.
                while (Enum.GetValues<CanvasLayer>().Any(layer => app.Canvas(layer).All<IEntrance>().Any())) { app.Input.KeyDown(Key.Escape); Wait(0.6f); }
                foreach (var what in way) { player.Tap(what); Wait(0.6f); }
                if (Fields().LastOrDefault(f => app.HitTest(Middle(f)) == f) is { } field) player.TapAt(Middle(field));
                player.Type(Written);
                if (waits) UINetworkWaiting.Show(-1);
                Wait(0.6f);
                foreach (var key in keys)
                {
                    // Whoever has had the time to read agrees with the key as with a finger.
                    if (read < 0.5f || !CanAgree()) app.Input.KeyDown(key);
                    Wait(seconds);
                }
                UINetworkWaiting.Dismiss();
                Assert.True(told.Count == 0, $"after {string.Join(" ", keys)}, each for {seconds} s, the server knows {string.Join(", ", told)}");
            }
        Assert.False(GameManager.Instance.IsPlaying);
        player.NoErrors();

        IEnumerable<Button> Agreement() => app.Canvas(CanvasLayer.Top).All<Button>().Where(b => b.Text == Agree);
        bool CanAgree() => Agreement().Any(b => app.HitTest(Middle(b)) == b);
        IEnumerable<TextField> Fields() => app.Canvas(CanvasLayer.Top).All<TextField>();
        static Vector2 Middle(Element part) => new(part.ScreenRect.MidX, part.ScreenRect.MidY);

        void Wait(float seconds)
        {
            for (float left = seconds; left > 0.001f; left -= 0.1f)
            {
                float step = Math.Min(0.1f, left);
                player.Step(step);
                read = Agreement().Any() ? read + step : 0;
            }
        }
    }
}
