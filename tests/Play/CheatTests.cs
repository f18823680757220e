using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class CheatTests
{
    [Fact]
    public void Developers_choose_at_the_door_which_updates_they_get()
    {
        using var developer = new Player(developer: true, enter: false);
        developer.SeeNot("Desktop");
        developer.Tap("settings");
        Knock(developer);
        developer.Tap("close");
        developer.Tap("Desktop");
        developer.Tap("Trial");
        developer.Picture("cheat-door");
        Assert.Equal(nameof(UpdatePath.Trial), Updates.Channel);
        developer.Tap("door");
        developer.Until(() => GameManager.Instance.IsPlaying, 5, "the house");
        Assert.False(GameManager._cheatMode);
    }

    /// <summary>Ten taps under the title of the settings, and the tools lie in the menu.</summary>
    static void TakeOut(Player developer)
    {
        developer.Tap("设置");
        Knock(developer);
        developer.Tap("close");
        developer.Tap("金手指");
        developer.Tap("工具");
    }

    static void Knock(Player developer) { for (int i = 0; i < 10; i++) developer.Tap(i % 2 == 0 ? "cheat-left" : "cheat-right"); }

    static void Write(Player developer, int place, string text)
    {
        var field = developer.App.Canvas(CanvasLayer.Top).All<Lamplight.Game.Ui.Field>().ElementAt(place).ScreenRect;
        developer.TapAt(new(field.MidX, field.MidY));
        developer.App.Input.KeyDown(Key.A, KeyMods.Control);
        developer.Type(text);
    }

    [Fact]
    public void Developers_lose_the_line_and_enter_any_house()
    {
        using var developer = new Player(developer: true);
        TakeOut(developer);
        Write(developer, 2, "2");
        developer.Tap("断线重连");
        Assert.False(GameManager.network.LoginDone);
        developer.Wait(2.5f);
        Assert.Equal(("100001", true), (GameSaveLoad.UUID, GameManager.network.LoginDone));

        new Server.RawClient(developer.Server).Login("01234567").Session.Close();
        Write(developer, 1, "100002");
        developer.Tap("换账号");
        for (int i = 0; i < 2; i++)
        {
            developer.Until(() => GameManager.Instance.IsPlaying, 5, "the house");
            Assert.Equal("100002", GameSaveLoad.UUID);
            developer.Again();
        }
        developer.NoErrors();
    }

    [Fact]
    public void The_tools_stay_at_home_when_a_developer_visits_somebody()
    {
        using var developer = new Player(developer: true);
        TakeOut(developer);
        Write(developer, 0, GameManager.selfGame._social._friendList.First().fid);
        developer.Tap("去做客");
        developer.Until(() => GameManager.Instance._visitMode, 8, "the friend's house");
        developer.SeeNot("收起金手指");
        developer.NoErrors();
    }

    [Fact]
    public void The_tools_come_out_for_developers_alone()
    {
        using (var player = new Player())
        {
            player.Tap("设置");
            Assert.Throws<InvalidOperationException>(() => player.Tap("cheat-left"));
            player.SeeNot("金手指");
        }
        using var developer = new Player(developer: true);
        developer.Tap("设置");
        for (int i = 0; i < 9; i++) developer.Tap(i % 2 == 0 ? "cheat-left" : "cheat-right");
        developer.Tap("cheat-left");
        Assert.False(GameManager._cheatMode);
        Knock(developer);
        Assert.True(GameManager._cheatMode);
        developer.Tap("close");
        string? sent = null;
        developer.App.Logged += e => sent = e.Message;
        GameManager.network.GetGameTime();
        Assert.Contains("GET_GAME_TIME", sent);
        developer.Tap("金手指");
        developer.Picture("cheat");
        int before = GameManager.selfGame.GetCurrency("M1");
        developer.Tap("货币");
        developer.Wait(0.3f);
        Assert.Equal(before + 1000, GameManager.selfGame.GetCurrency("M1"));
        foreach (var page in new[] { "大家", "楼里", "出门", "工具" })
        {
            developer.Tap(page);
            developer.Picture("cheat-" + page);
        }
        developer.Tap("出门");
        developer.Tap("Banana");
        developer.Picture("cheat-games");
        developer.Tap("FlipCard");
        developer.App.Input.KeyDown(Key.D7);
        developer.Step();
        developer.Tap("小游戏");
        Assert.Equal(7, GameManager.Instance._smallGame!._wish!.Row.difficulty);
        developer.Wait(4);
        developer.Tap("exit");
        developer.Tap("确定");
        Assert.False(GameManager.Instance.smallGaming);
        developer.Tap("工具");
        developer.Tap("错误日志：关");
        Log.Error("a lamp burst");
        Log.Warning("a lamp hums");
        developer.Wait(0.2f);
        developer.Picture("cheat-errors");
        Assert.Contains("a lamp burst", string.Join('\n', developer.Texts()));
        Assert.DoesNotContain("a lamp hums", string.Join('\n', developer.Texts()));
        developer.Tap("错误日志：开");
        developer.Tap("调试台");
        developer.Wait(1.2f);
        developer.Tap("fps");
        Log.Warning("a lamp flickers");
        developer.Wait(0.2f);
        developer.Picture("cheat-console");
        developer.See("a lamp flickers");
        developer.Tap(developer.Texts().First(t => t.StartsWith("Warning [")));
        developer.SeeNot("a lamp flickers");
        developer.Tap("Memory");
        developer.Picture("cheat-memory");
        developer.Tap("System");
        developer.Picture("cheat-system");
        developer.Tap("Quality");
        developer.Tap("降低一级图形质量");
        developer.Tap("降低一级图形质量");
        developer.See("图形质量：省内存 [最低]");
        developer.Picture("cheat-quality");
        developer.Tap("提升一级图形质量");
        developer.Tap("提升一级图形质量");
        developer.Tap("fps");
        developer.Tap("寻路场");
        developer.TapAt(new(60, 320));
        developer.TapAt(new(60, 1280));
        developer.Picture("cheat-field");
        developer.Tap("墙面");
        var tile = developer.App.Canvas(CanvasLayer.Top).All<MapEditorTile>().First(t => t.ScreenRect is { Left: > 20, Top: > 480, Bottom: < 900 });
        var (colour, at) = (tile.Colour, new Vector2(tile.ScreenRect.MidX, tile.ScreenRect.MidY));
        developer.TapAt(at);
        Assert.NotEqual(colour, tile.Colour);
        developer.Wait(0.5f);
        developer.TapAt(at);
        Assert.Equal(colour, tile.Colour);
        developer.Drag(at, at + new Vector2(300, 0));
        developer.Picture("cheat-tiles");
        developer.Tap("back");
        developer.Tap("收起金手指");
        Assert.False(GameManager._cheatMode);

        TakeOut(developer);
        developer.Tap("重置账号");
        developer.Tap("重置");
        developer.Until(() => GameManager.Instance.IsPlaying, 5, "the house as it was at first");
        Assert.Equal(before, GameManager.selfGame.GetCurrency("M1"));
    }
}
