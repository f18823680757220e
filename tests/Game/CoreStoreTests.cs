using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Game;

public sealed class CoreStoreTests : EngineTest
{
    public CoreStoreTests()
    {
        ConfigManager.Init(Folders.Content);
        GameSaveLoad.UUID = "1000a1";
    }

    string Folder => Path.Combine(App.Options.Data, "GameSaveData");

    [Fact]
    public void What_is_remembered_comes_back_and_belongs_to_one_account()
    {
        var store = GameSaveLoad.Load();
        store.AddSeenRecipe("PR1");
        store.RecordLodgerCollection("L001,PC001");
        for (int i = 0; i < 120; i++) store.AddChat("7", new ChatMsgData { fid = "7", nm = "邻居", msg = "喵" + i }, "C1", unread: true);
        App.Step(0.1f);
        GameSaveLoad.UUID = "2";
        Assert.True(GameSaveLoad.Load().RecipeNew("PR1"));
        GameSaveLoad.UUID = "1000a1";
        store = GameSaveLoad.Load();
        Assert.False(store.RecipeNew("PR1"));
        Assert.True(store.IsLodgerCollectionItemOccored("L001,PC001"));
        var chat = store.GetChat("7")!;
        Assert.Equal((100, 120, "喵20"), (chat.msg.Count, chat.unread, chat.msg[0].msg));
    }

    [Fact]
    public void What_came_while_a_clock_was_ahead_keeps_nothing_away_until_then_and_stands_above_what_comes_now()
    {
        const long Now = 1_800_000_000_000, Day = 24 * 3_600_000;
        var store = GameSaveLoad.Load();
        store.RecordTriggerGoods("G1", Now + 400 * Day);
        store.AddChat("7", new() { fid = "7", ms = Now + 400 * Day, msg = "明年见" }, ChatMsgData.Private, unread: true);
        store.AddChat("7", new() { fid = "7", ms = Now + 400 * Day - 1, msg = "早点睡" }, ChatMsgData.Private, unread: true);
        // The server may tell it twice.
        Assert.False(store.AddChat("7", new() { fid = "7", ms = Now - 1, msg = "早点睡" }, ChatMsgData.Private, unread: true));
        store.TakeBack(Now, (int)(Now / Day));
        store.AddChat("7", new() { fid = "7", ms = Now + 1, msg = "早" }, ChatMsgData.Private, unread: true);
        Assert.InRange(store.GetTriggerRecordMs("G1"), Now, Now + Day);
        Assert.Equal("早", store.GetChat("7")!.msg[^1].msg);
    }

    [Fact]
    public void An_unreadable_file_is_kept_aside()
    {
        Directory.CreateDirectory(Folder);
        File.WriteAllText(GameSaveLoad.SaveFile("1000a1"), "{ half a sto");
        var store = GameSaveLoad.Load();
        store.AddSeenRecipe("PR1");
        App.Step(0.1f);
        Assert.False(GameSaveLoad.Load().RecipeNew("PR1"));
        Assert.Equal("{ half a sto", File.ReadAllText(Directory.GetFiles(Folder, "*.broken").Single()));
    }

    [Fact]
    public void A_file_of_an_older_game_is_still_read()
    {
        Directory.CreateDirectory(Folder);
        File.WriteAllText(GameSaveLoad.SaveFile("1000a1"), "{\"_recipesSeen\":[\"PR1\"]}");
        Assert.False(GameSaveLoad.Load().RecipeNew("PR1"));
    }

    [Theory]
    [InlineData("../../settings.json"), InlineData("/etc/passwd"), InlineData(""), InlineData("CON"), InlineData("a\\b")]
    public void No_number_leads_out_of_the_folder(string uid) => Assert.Matches("^other-[0-9a-f]+$", Path.GetRelativePath(Folder, GameSaveLoad.SaveFile(uid)));

    [Fact]
    public void Credentials_are_readable_by_the_player_alone()
    {
        GameSaveLoad.Session = "secret";
        Assert.Equal("secret", GameSaveLoad.Session);
        if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(App.Options.Data, "credentials.json")));
    }

    [Fact]
    public void A_disk_that_takes_nothing_stops_nobody()
    {
        foreach (var file in new[] { "credentials.json", "settings.json", "GameSaveData/1000a1" }) Directory.CreateDirectory(Path.Combine(App.Options.Data, file));
        GameSaveLoad.Session = "secret";
        var store = GameSaveLoad.Load();
        store.AddSeenRecipe("PR1");
        App.Quit();
        Assert.Equal(("secret", false), (GameSaveLoad.Session, store.RecipeNew("PR1")));
    }

    [Fact]
    public void Lodgers_actions_are_counted_for_one_day_of_the_house()
    {
        var store = GameSaveLoad.Load();
        store.AddLodgerActTime("AL037001");
        store.AddLodgerActTime("AL037001");
        Assert.Equal(2, store.GetLodgerActTime("AL037001"));
        GameManager.game._time.AddMonth(1);
        Assert.Equal(0, store.GetLodgerActTime("AL037001"));
    }
}
