using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Purse = Lamplight.Server.Purse;

namespace Lamplight.Tests.Play;

/// <summary>Plays the lessons as somebody who does what he is shown.</summary>
public abstract partial class Lessons
{
    private protected static UITutorial? Panel => UITutorial.Shown;
    private protected static ApartmentData House => GameManager.selfGame.Apartment;
    private protected static (int Chapter, int Id) Step => (GameManager.selfGame.tutorialStep, GameManager.selfGame.tutorialID);

    /// <summary>Everything that came with the last lesson is out of the way.</summary>
    private protected static void Tidy(Player player)
    {
        player.Wait(2);
        player.App.Settings.Set(GameSaveLoad.Own("LessonOver"), 0);
        if (Panel == null) player.CloseAll();
        player.Wait(0.5f);
    }

    /// <summary>The player has done so much that a place can be opened.</summary>
    static CfgShopGoods Earn(Player player, string goods)
    {
        var row = ConfigManager.Instance.GetCfgShopGoods(goods)!;
        player.Own(me =>
        {
            foreach (var (currency, amount) in row.needCurrencyMap) me.Get<Purse>().Add(currency, amount);
            me.Get<Purse>().Add("M17", Math.Max(0, ConfigManager.Instance.GetCfgApartmentLevel(row.aptLevel)!.expTotal - me.Get<Purse>()["M17"]));
        });
        return row;
    }

    /// <summary>He opens it on the map, or at its door as long as he has none: that begins its lesson.</summary>
    private protected static void Open(Player player, string goods)
    {
        var row = Earn(player, goods);
        Tidy(player);
        if (Panel != null) return;
        if (player.Texts().Contains("地图")) foreach (var what in new[] { "地图", "开放新地方", row.Name }) player.Tap(what);
        else
        {
            var place = $"{ConfigManager.Instance.GetCfgAreaEnum(row.rewardId.Split(',')[1])}";
            var from = place == nameof(EnumArea.Station) ? EnumArea.WorldMap : EnumArea.Hall;
            var door = AreaScene.Read(from)!.fixtures.Find(thing => thing.area == place)!;
            GameRenderManager.Instance.ShowArea(from);
            GameRenderManager.Instance.ResetCamera(door.x);
            player.Wait(0.5f);
            player.Tap(door.name);
        }
        player.Tap("开放");
        // This bench explains itself when it is touched.
        if (goods == "G999015") player.Tap("clothes");
    }

    /// <summary>Who belongs to a new post explains it.</summary>
    private protected static void Post(Player player, WorkType post, EnumTutorial lesson)
    {
        foreach (var what in new[] { "岗位", StaticData.GetWorkNameStr(post), "解锁" }) player.Tap(what);
        player.CloseAll();
        Begin(lesson);
    }

    private protected static void Begin(EnumTutorial lesson, EnumArea at = EnumArea.Hall)
    {
        GameRenderManager.Instance.ShowArea(at);
        GameManager.selfGame.StartTutorial(lesson, 1);
    }

    /// <summary>The lessons in the order of a game, and what begins them.</summary>
    private protected static readonly (string Lessons, string[] Places, Action<Player>[] Begin)[] parts =
    [
        ("Begin Facility Lease Rest", [], []),
        ("Explore Can", ["G999001"], []),
        ("Food Plant Mission SeedStore Gift", ["G999002", "G999003"], [_ => Begin(EnumTutorial.SeedStore), _ => Begin(EnumTutorial.Gift)]),
        ("Furniture CatHouse CatBoat Fish", ["G999004", "G999005", "G999006", "G999007", "G999009", "G999010"], []),
        ("Playground WishTree WishRoom Wish Cloth Visit Tree", ["G999011", "G999012", "G999013", "G999015", "G999017", "G999018"], []),
        ("WorkCollect Patrol WorkPlant Activity Story Purpose Postal BaseFinish", [],
        [
            p => Post(p, WorkType.collect, EnumTutorial.WorkCollect), p => Post(p, WorkType.patrol, EnumTutorial.Patrol),
            p => Post(p, WorkType.plant, EnumTutorial.WorkPlant), p => Post(p, WorkType.scheme, EnumTutorial.Activity),
            _ => Begin(EnumTutorial.Story), _ => Begin(EnumTutorial.Purpose), _ => Begin(EnumTutorial.Postal), _ => Begin(EnumTutorial.BaseFinish),
        ]),
    ];

    private protected static IEnumerable<int> LessonsOf(IEnumerable<(string Lessons, string[], Action<Player>[])> some) => some.SelectMany(p => p.Lessons.Split(' ')).Select(name => (int)Enum.Parse<EnumTutorial>(name));

    /// <summary>Somebody who has all before this part behind him.</summary>
    private protected static Player At(int part)
    {
        var player = new Player(empty: true, lessons: part == 0);
        if (part == 0) return player;
        // The first lodger, whom the front desk had to be made ready for.
        GameManager.network.Request("ROOM_BUILD", new { roomId = 1 });
        GameManager.network.Request("BUILD_SET_FACILITY", new { areaId = "A11", fps = new[] { new { itemType = "AF4006", pos = "46,17,1,4" } } });
        GameManager.network.LeaseInviteLodger("L004");
        player.Step();
        House.CheckIn(House.LodgerGet("L004")!);
        foreach (var place in parts[..part].SelectMany(p => p.Places))
        {
            Earn(player, place);
            GameManager.network.ShopBuyGoodS(place, 1);
        }
        Tidy(player);
        var done = LessonsOf(parts[..part]).ToHashSet();
        GameManager.selfGame.ResetTutorial(string.Concat(Enumerable.Range(1, (int)EnumTutorial.Visit).Select(lesson => done.Contains(lesson) ? '1' : '0')));
        GameManager.network.TuToSeTDaTa(GameManager.selfGame.GetTutorialStr());
        return player;
    }

    /// <summary>A lesson that has to end early says so in the log.</summary>
    private protected static List<string> Lost(Player player)
    {
        var lost = new List<string>();
        player.App.Logged += e => { if (e.Message.StartsWith("lesson ") && e.Message.Contains(" ends ")) lost.Add(e.Message); };
        return lost;
    }

    protected static IEnumerable<TheoryDataRow<int, Trouble>> Each(params Trouble[] troubles) =>
        from part in Enumerable.Range(0, parts.Length) from trouble in troubles select new TheoryDataRow<int, Trouble>(part, trouble);

    protected void PlayAll(int part, Trouble trouble)
    {
        using var player = At(part);
        // The lessons point at other places there.
        if (trouble != Trouble.None) player.Resize(1600, 900);
        var lost = Lost(player);
        var steps = Play(player, trouble);
        foreach (var begin in parts[part].Places.Select(place => (Action<Player>)(p => Open(p, place))).Concat(parts[part].Begin))
        {
            player.Own(me =>
            {
                foreach (var thing in new[] { "MT101", "MT102", "MT103", "MT104", "MT201", "MT301", "MT302", "MT303", "MT501" }) me.Get<Lamplight.Server.Bag>().Add(thing, 20);
                me.Get<Purse>().Add("M1", 3000);
            });
            Tidy(player);
            begin(player);
            player.Wait(0.6f);
            steps.AddRange(Play(player, trouble));
            // Something more may wait at home.
            Tidy(player);
            GameRenderManager.Instance.ShowArea(EnumArea.Hall, reset: true);
            player.Wait(2.5f);
            steps.AddRange(Play(player, trouble));
        }
        Assert.Empty(lost);
        Assert.Empty(LessonsOf([parts[part]]).Except(steps.Select(s => s.Chapter)).Select(lesson => (EnumTutorial)lesson));
        player.NoErrors();
    }
}
