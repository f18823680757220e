using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Text;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Server;
using Lamplight.Tests.Engine;
using Lamplight.Tests.Server;

namespace Lamplight.Tests.Game;

/// <summary>One server by several addresses, several by one, and some that only say so.</summary>
public sealed class KnownServerTests : IDisposable
{
    const string Old = "ws://192.168.1.5:9100", New = "wss://lamp.example", SameServer = "是老地方", Other = "是新的地方", Warning = "钥匙别给错人";

    readonly string computer = Folders.Fresh();
    readonly ServerCore friend = new(Folders.Content), stranger = new(Folders.Content);

    public void Dispose()
    {
        friend.Dispose();
        stranger.Dispose();
    }

    /// <summary>Goes to an address and into the house there.</summary>
    /// <param name="proves">Who answers when the server is asked for a proof.</param>
    /// <param name="answer">What the player says when he is asked; null when nobody may ask him.</param>
    /// <param name="number">What the server says that it is; the friend's when left out.</param>
    /// <returns>The key that the server was shown.</returns>
    string Visit(string address, ServerCore server, ServerCore? proves = null, string? answer = null, string? number = null)
    {
        using var app = new App(new AppOptions(Folders.Content, computer));
        var (web, proof) = (server.Web(), (proves ?? server).Web());
        // Where he was before nobody answers, but when somebody only passes on what that one says.
        app.Web = call => new Uri(call.Url).Host != new Uri(address).Host ? proves == null ? (404, []) : proof(call) : new Uri(call.Url).AbsolutePath switch
        {
            "/house" => proof(call),
            // He says that he is the friend's server, too.
            "/patch" => (200, Encoding.UTF8.GetBytes(Json.Write(new HttpHotUpdateData { data = new() { server = number ?? friend.Number } }))),
            _ => web(call),
        };
        GameManager.Start(new GameOptions(address, server.Line(), Elsewhere: true));
        Run(1);
        var answers = app.Canvas(CanvasLayer.Network).All<Button>().Where(b => b.Text is SameServer or Other).ToList();
        Assert.Equal(answer != null, answers.Count > 0);
        Assert.Equal(proves != null, app.Canvas(CanvasLayer.Network).All<Element>().Any(e => e.Says == Warning));
        foreach (var (width, height) in answer == null ? [] : new[] { (1600, 900), (540, 960) })
        {
            app.Resize(width, height);
            Run(0.3f);
            using var picture = app.Picture(width, height);
            Artifact.Save($"login-moved-{(proves == null ? "" : "not-")}{width}", picture);
        }
        answers.Find(b => b.Text == answer)?.Tap();
        Run(1);
        Enter(Run);
        for (int i = 0; i < 300 && !GameManager.network.LoginDone; i++) Run(0.1f);
        Assert.True(GameManager.network.LoginDone);
        var key = LocalAccounts.Current.Key;
        GameManager.network.Close();
        return key;

        void Run(float seconds) { for (float t = 0; t < seconds; t += 0.05f) { app.Step(0.05f); server.Tick(server.Now + 50); } }
    }

    /// <summary>Through the door, and he agrees where he is asked.</summary>
    static void Enter(Action<float> run)
    {
        for (int i = 0; i < 2 && !GameManager.network.Locked; i++)
        {
            App.Current.Input.KeyDown(Key.Enter);
            run(1);
        }
    }

    [Fact]
    public void A_server_that_has_moved_is_found_again()
    {
        var key = Visit(Old, friend);
        Assert.Equal(key, Visit(New, friend, answer: SameServer));
        Assert.Equal(key, Visit(New, friend));
        // Somebody else has taken over the address where it was.
        Assert.NotEqual(key, Visit(Old, stranger, friend, Other));
        Assert.Equal(key, Visit(New, friend));
    }

    [Fact]
    public void A_server_with_two_addresses_is_asked_about_once()
    {
        var key = Visit(Old, friend);
        Assert.Equal(key, Visit(New, friend, friend, SameServer));
        Assert.Equal(key, Visit(Old, friend));
        Assert.Equal(key, Visit(New, friend));
    }

    [Fact]
    public void An_address_that_an_older_game_has_noted_needs_no_question()
    {
        var key = Visit(Old, friend);
        var settings = new Settings(Path.Combine(computer, "settings.json"));
        settings.Set("servers", $$"""[{"Number":"{{friend.Number}}","Address":"{{Old}}","Place":"at-192.168.1.5_9100/","Others":["{{New}}"]}]""");
        settings.Save();
        Assert.Equal(key, Visit(New, friend));
    }

    /// <summary>Somebody takes over a friend's server, or has been on his own by an address, and then plays at home with its accounts.</summary>
    [Fact]
    public void At_home_the_player_has_the_house_that_belongs_to_the_accounts_there()
    {
        var own = PlayAtHome(stranger);
        var key = Visit(Old, friend);
        Assert.Equal(key, PlayAtHome(friend));
        Assert.Equal(own, PlayAtHome(stranger));
        // By an address of this computer it is his home without a question.
        var here = NetworkInterface.GetAllNetworkInterfaces().SelectMany(card => card.GetIPProperties().UnicastAddresses).Select(a => a.Address).Last(a => a.AddressFamily == AddressFamily.InterNetwork);
        foreach (var address in new[] { "ws://localhost:9100", $"ws://{here}:9100" }) Assert.Equal(own, Visit(address, stranger, number: stranger.Number));

        string PlayAtHome(ServerCore server)
        {
            using var app = new App(new AppOptions(Folders.Content, computer));
            app.Web = server.Web();
            GameManager.Start(new GameOptions(Dial: server.Line()));
            app.Step(0.05f);
            GameManager.login.ComeHome(server.Number);
            GameManager.login.TryLogin();
            for (int i = 0; i < 300 && !GameManager.network.LoginDone; i++) { app.Step(0.05f); server.Tick(server.Now + 50); }
            Assert.True(GameManager.network.LoginDone);
            GameManager.network.Close();
            return LocalAccounts.Current.Key;
        }
    }

    [Fact]
    public void The_way_to_a_friend_begins_at_the_door()
    {
        Visit(Old, friend);
        using var app = new App(new AppOptions(Folders.Content, computer));
        app.Web = friend.Web();
        var gone = new List<string>();
        GameManager.Start(new GameOptions(Dial: friend.Line(), Travel: gone.Add, Doors: () => "192.168.1.7:9100"));
        Run(1);
        Tap("去朋友的镇上");
        foreach (var (width, height) in new[] { (1600, 900), (540, 960) })
        {
            app.Resize(width, height);
            Run(0.3f);
            using var picture = app.Picture(width, height);
            Artifact.Save($"login-town-{width}", picture);
        }
        var field = app.Canvas(CanvasLayer.Top).All<Field>().Single();
        field.Text = "a friend's";
        Tap("出发");
        Assert.Empty(gone);
        field.Text = " lamp.example：9100/ ";
        Tap("出发");
        Tap("去朋友的镇上");
        Tap(Old[5..]);
        // His own server has not come up: somebody else had his files. Now perhaps no more.
        GameManager.login.NobodyHome = true;
        UIStart.Shown!.OnTapClick();
        Assert.Equal(["ws://lamp.example:9100", Old, ""], gone);

        void Run(float seconds) { for (float t = 0; t < seconds; t += 0.05f) app.Step(0.05f); }
        void Tap(string what)
        {
            Enum.GetValues<CanvasLayer>().SelectMany(layer => app.Canvas(layer).All<Control>()).Last(e => e.Says == what).Tap();
            Run(0.5f);
        }
    }

    [Fact]
    public void Escape_turns_back_on_the_way_to_a_friend()
    {
        using var app = new App(new AppOptions(Folders.Content, computer));
        app.Web = friend.Web();
        var gone = new List<string>();
        GameManager.Start(new GameOptions(Old, friend.Line(), Elsewhere: true, Travel: gone.Add));
        app.Input.KeyDown(Key.Escape);
        app.Step(0.05f);
        Assert.Equal([""], gone);
    }

    [Fact]
    public void Nobody_is_shown_the_key_because_he_says_that_he_is_another()
    {
        var key = Visit(Old, friend);
        Assert.NotEqual(key, Visit(New, stranger));
        // Nor when he has taken over the address. It is he whom the player met before, so he is asked about that.
        Assert.NotEqual(key, Visit(Old, stranger, answer: SameServer));
        // Nor when he passes the question on and the player does not know him.
        Assert.NotEqual(key, Visit("ws://stranger.example", stranger, friend, Other));
        Assert.Equal(key, Visit(Old, friend));
    }

    [Fact]
    public void Who_comes_back_over_a_bad_line_is_not_sent_to_the_door()
    {
        Visit(Old, friend);
        using var app = new App(new AppOptions(Folders.Content, computer));
        int lost = 0;
        app.Web = call => call.Url.EndsWith("/house") && lost-- > 0 ? (503, []) : friend.Web()(call);
        GameManager.Start(new GameOptions(Old, friend.Line(), Elsewhere: true));
        Run(1);
        Enter(Run);
        Run(3);
        lost = 4;
        GameManager.network.CheatingReConnect(0);
        Run(3);
        Assert.NotNull(UINetworkWaiting.Shown);
        Run(4);
        Assert.True(GameManager.network.LoginDone);
        Assert.Null(UIMessageBox.Shown);

        void Run(float seconds) { for (float t = 0; t < seconds; t += 0.05f) { app.Step(0.05f); friend.Tick(friend.Now + 50); } }
    }

    [Fact]
    public void Who_comes_back_to_a_server_that_is_too_old_is_told_so()
    {
        Visit(Old, friend, number: "");
        using var app = new App(new AppOptions(Folders.Content, computer));
        app.Web = call => call.Url.EndsWith("/house") ? (404, []) : call.Url.EndsWith("/patch") ? (200, """{"data":{}}"""u8.ToArray()) : friend.Web()(call);
        GameManager.Start(new GameOptions(Old, friend.Line(), Elsewhere: true));
        Run(1);
        Enter(Run);
        Run(3);
        Assert.False(GameManager.network.LoginDone);
        Assert.Contains(app.Canvas(CanvasLayer.Network).All<Element>(), e => e.Says == "那里该更新了");

        void Run(float seconds) { for (float t = 0; t < seconds; t += 0.05f) { app.Step(0.05f); friend.Tick(friend.Now + 50); } }
    }

    /// <summary>Comes back to a server where his key is not known, as after a break of the line, or because he has come in by telephone on another computer.</summary>
    [Theory]
    [InlineData("", "不是原来的地方")]
    [InlineData("13800000000", "手机登录")]
    public void Who_does_not_know_the_house_is_not_shown_the_key(string phone, string asked)
    {
        Visit(Old, friend);
        using var app = new App(new AppOptions(Folders.Content, computer));
        var now = friend;
        var gone = new List<string>();
        app.Web = call => now.Web()(call);
        GameManager.Start(new GameOptions(Old, url => now.Line()(url), Elsewhere: true, Travel: gone.Add));
        Run(1);
        Enter(Run);
        Run(3);
        Assert.True(GameManager.network.LoginDone);
        LocalAccounts.Bind(phone);
        now = stranger;
        GameManager.network.CheatingReConnect(0);
        Run(3);
        Assert.False(GameManager.network.LoginDone);
        if (phone != "")
        {
            Tap("好的");
            GameManager.login.TryLogin();
            Run(1);
        }
        Assert.Contains(asked, Texts());
        if (phone == "") Tap("去看看");
        Assert.Equal(phone == "" ? [Old] : [], gone);

        IEnumerable<string> Texts() => Enum.GetValues<CanvasLayer>().SelectMany(layer => app.Canvas(layer).All<Element>()).Select(e => e.Says);
        void Run(float seconds) { for (float t = 0; t < seconds; t += 0.05f) { app.Step(0.05f); now.Tick(now.Now + 50); } }
        void Tap(string what)
        {
            Enum.GetValues<CanvasLayer>().SelectMany(layer => app.Canvas(layer).All<Control>()).Last(e => e.Says == what).Tap();
            Run(0.5f);
        }
    }
}
