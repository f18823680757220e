using System.Numerics;
using System.Text.RegularExpressions;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Tests.Server;

namespace Lamplight.Tests.Play;

/// <summary>What refuses a finger refuses a key: whatever one changes at the server, a button has done it that a finger could have pressed just then.</summary>
public sealed partial class SecondWayTests : IDisposable
{
    enum Over { List, Question, Page, Waiting, Nothing }

    /// <summary>Seconds until late answers come.</summary>
    const float Late = 2;

    readonly List<string> faults = [];
    /// <summary>What the keys that are being pressed have changed at the server, and the button that did it.</summary>
    readonly List<(string Request, Element? By)> changes = [];
    /// <summary>What he has of each coin.</summary>
    int[] purse = [];
    Player player = new();
    LocalConnection? line;
    float delay, answersIn;
    bool pressing;

    public void Dispose() => player.Dispose();

    /// <param name="slow">Answers come late, or not at all.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_key_changes_only_what_a_finger_could(bool slow)
    {
        Connect();
        int opened = 0;
        foreach (var (type, what) in HasteTests.Panels().Concat(More()).ToList())
        {
            // At last what is to be had there may be taken.
            if ((slow ? [Over.Nothing] : Enum.GetValues<Over>()).All(over => Try(type, what, over, slow))) opened++;
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
        Assert.True(opened > 150, $"only {opened} panels have opened");
    }

    /// <returns>False when the panel has nothing to show just now.</returns>
    bool Try(UIType type, object? what, Over over, bool slow)
    {
        var random = new Random((int)type);
        Key[] tabs = [.. Enumerable.Repeat(Key.Tab, 1 + random.Next(6))], quiet = [Key.Left, Key.Up, Key.Right, Key.Down, Key.Space];
        Key[][] ways = slow ? [[Key.Enter], [.. tabs, Key.Enter]] : over != Over.Nothing ? [quiet, [Key.Enter]] : [quiet, [Key.Enter], [.. tabs, Key.Enter], [Key.Escape]];
        string? open = null;
        foreach (var keys in ways)
        {
            if (open != InFront())
            {
                if (!Open(type, what, over, tabs)) return false;
                open = InFront();
            }
            delay = !slow ? 0 : keys.Length > 1 ? float.MaxValue : Late;
            float pause = random.Next(2) == 0 ? 0.13f : 0.4f;
            Press($"{type}, {over} over it, {string.Join(" ", keys)}", keys, slow ? [pause, 0.6f, Late - pause - 0.5f, 0.2f] : [pause, 0.2f]);
            delay = answersIn = 0;
        }
        return true;
    }

    // ---- the keys -----------------------------------------------------------------------------

    /// <summary>Presses the last of the keys again after each pause. Before the fourth time late answers have just come.</summary>
    void Press(string what, Key[] keys, float[] pauses)
    {
        HashSet<Element> known = [];
        Element? first = null;
        for (int i = 0; i < pauses.Length; i++)
        {
            var free = Pressables().Where(IsFree).ToHashSet();
            changes.Clear();
            Step(1 / 30f, i == 0 ? keys : keys[^1..]);
            foreach (var (request, by) in changes.ToArray())
            {
                // Whoever speaks is touched anywhere.
                bool could = by == null ? free.Any(e => e is TalkPage) : free.Contains(by) && i switch { 1 => by == first && TakesTwo(by), 3 => known.Contains(by), _ => true };
                if (!could) faults.Add($"{what}, time {i + 1}: {by?.Says ?? "no button"} did {request}");
                first ??= by;
            }
            if (i == 2) known = [.. Pressables()];
            Wait(pauses[i]);
        }
    }

    IEnumerable<Element> Pressables() => Enum.GetValues<CanvasLayer>().SelectMany(layer => player.App.Canvas(layer).All<Element>()).Where(e => e is Pressable { Usable: true } or TalkPage);

    /// <summary>It can be seen, and a finger would meet it.</summary>
    bool IsFree(Element part) =>
        Middle(part) is var at && View.Seen.Contains(at.X, at.Y) && player.App.HitTest(at) is { } hit && (hit == part || hit.Above<Pressable>() == part) && HasteTests.AlphaOf(part) > 0.1f;

    static Vector2 Middle(Element part) => new(part.ScreenRect.MidX, part.ScreenRect.MidY);

    /// <summary>A finger that taps it twice does it twice, too.</summary>
    bool TakesTwo(Element button)
    {
        changes.Clear();
        for (int i = 0; i < 2; i++)
        {
            // The answer to the last one.
            Step(0.1f);
            pressing = true;
            player.TapAt(Middle(button));
            pressing = false;
        }
        return changes.Count(change => change.By == button) == 2;
    }

    void Step(float seconds, params Key[] keys)
    {
        if ((answersIn -= seconds) <= 0) line?.Pass(int.MaxValue);
        if (pressing = keys.Length > 0) player.App.Root.Add(new Mark(() => pressing = false));
        foreach (var key in keys) player.App.Input.KeyDown(key);
        player.Step(seconds);
    }

    void Wait(float seconds) { for (float left = seconds; left > 0.001f; left -= 0.1f) Step(Math.Min(0.1f, left)); }

    /// <summary>Starts when the keys of a frame have been heard, and before the house goes on: that asks the server for things, too.</summary>
    sealed class Mark(Action come) : Node
    {
        protected override void OnStarted() { come(); Destroy(); }
    }

    // ---- the line -----------------------------------------------------------------------------

    void Connect()
    {
        GameManager.network.Dial = url =>
        {
            var mine = line = (LocalConnection)player.Server.Line()(url);
            mine.Slow = true;
            // After the server.
            mine.Opened += () => mine.Sent += Hear;
            return mine;
        };
        player.CutLine();
        while (!GameManager.network.LoginDone) Step(0.1f);
        // What a finger does twice takes two of a kind, beside those that the keys have sold.
        player.Own(me => me.Get<Lamplight.Server.Bag>().Add("F1001", 9));
    }

    void Hear(string request)
    {
        if (answersIn <= 0) answersIn = delay;
        if (HasPaid() && pressing && player.App.Input.Acting is { Costs: false } button) faults.Add($"{button.Says} does not say that it costs something: {request}");
        // A lodger may get up just then.
        if (request.Contains("BUILD_ACTION_END")) return;
        if (pressing && Number().Match(request) is { Success: true } number && player.Server.Find(GameSaveLoad.UUID)!.IsDone(int.Parse(number.Value)))
            changes.Add((request, player.App.Input.Acting));
    }

    /// <summary>Since the last request some coins have gone.</summary>
    bool HasPaid()
    {
        var (before, tables, own) = (purse, ConfigManager.Instance, player.Server.Find(GameSaveLoad.UUID)!.Get<Lamplight.Server.Purse>());
        purse = [.. tables._cfgProps.Keys.Where(id => tables.GetCurrencyProp(id) != "").Select(id => own[id])];
        return before.Zip(purse).Any(coin => coin.Second < coin.First);
    }

    [GeneratedRegex("""(?<="_s":)\d+""")]
    private static partial Regex Number();

    // ---- the panels ---------------------------------------------------------------------------

    /// <summary>Those that have to be told something, beside the ones that other tests open.</summary>
    internal static IEnumerable<(UIType, object?)> More()
    {
        var lodger = GameManager.selfGame.Apartment._lodgers.Values.First().template;
        return
        [
            .. new[] { UIType.ComposeFurniture, UIType.ComposeFacility, UIType.ComposeCloth, UIType.Guide, UIType.Mall, UIType.ExploreMapDetail, UIType.OpComic, UIType.GuideManHua }.Select(type => (type, (object?)null)),
            .. new[] { UIType.SickConfirm, UIType.LodgerRelationAll, UIType.LodgerDetailNew, UIType.LodgerCollection, UIType.NewLodger }.Select(type => (type, (object?)lodger)),
            (UIType.StoreConfirm, "G031001"), (UIType.BagItem, "MT301"), (UIType.NPCRecycleConfirm, "MT105"), (UIType.ComposeClothDetail, "LA101441"), (UIType.ComposeFacilityDetail, "AF4001"),
            (UIType.SendBox, new UISendBox.Errand(lodger)), (UIType.Postal, "N0001"), (UIType.UserInfo, "N0001"), (UIType.Chat, "N0001"), (UIType.ExploreCarUpgrade, "Car101"),
            (UIType.Garden, (PlantData.Beds, (int?)null)), (UIType.GardenHarvest, (PlantData.Beds, (int?)null)), (UIType.GroundUnlock, PlantData.Beds), (UIType.NewbieTask, "OA0007"),
            (UIType.TeamDepartureConfirm, new Departure(ConfigManager.Instance._cfgExploreAreas[0], "Car101", [.. GameManager.selfGame.Apartment._clerks.Keys.Take(1)], [], () => { })),
            (UIType.SetUserName, false), (UIType.ClerkTrainCompose, "CS0208"), (UIType.LodgerMaterialView, "MT101"), (UIType.WishLetter, "LL00101"), (UIType.AdBananaShortage, (5000, UIType.Bag)),
            (UIType.StoryDialog, new UIDialog.Talk("", [new(AgentType.Lodger, "L004", "要扭一个吗？")], () => GameManager.network.ShopBuyGoodS("G941003", 1))),
        ];
    }

    bool Open(UIType type, object? what, Over over, Key[] tabs)
    {
        for (int i = 0; i < 5 && InFront() != ""; i++)
        {
            foreach (var open in UIManager.GetAllActiveUI().Where(p => p.GetCanvas != CanvasLayer.Normal)) UIManager.Hide(open._type);
            Wait(0.3f);
        }
        // A button may have led to a friend, into a game or out of the door.
        if (!GameManager.Instance.IsPlaying || !GameManager.SelfSave || Enum.GetValues<CanvasLayer>().Any(layer => player.App.Canvas(layer).First<SGGame>() != null))
        {
            player.Dispose();
            player = new();
            Connect();
        }
        var place = HasteTests.PlaceOf(type);
        if (GameRenderManager.Instance.CurrentAreaType != place) GameRenderManager.Instance.ShowArea(place);
        UIManager.Show(type, CanvasLayer.Top, what);
        // He reads what it costs.
        Wait(1);
        if (UIManager.GetActiveUI(type) is not { } panel) return false;
        if (over == Over.Nothing) return true;
        // What he has chosen before stays chosen.
        Step(1 / 30f, tabs);
        if (over == Over.List)
        {
            var list = new Dropdown("a", "b", "c").Box(400, 100, 300, 84);
            panel.Add(list);
            list.Open();
        }
        else if (over == Over.Question) MessageBox.Ask("", "?", "!", () => { });
        else if (over == Over.Page) UIWebView.Show("privacy");
        else UINetworkWaiting.Show(-1);
        Wait(0.5f);
        return true;
    }

    static string InFront() => string.Join(" ", UIManager.GetAllActiveUI().Where(p => p.GetCanvas != CanvasLayer.Normal).Select(p => $"{p._type}"))
        + (App.Current.Canvas(CanvasLayer.Top).Children.Any(c => c is { Active: true } and not UIBase) ? " list" : "");
}
