using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class SceneWalkTests
{
    static GameRenderManager Scene => GameRenderManager.Instance;

    /// <summary>Through a door or a button.</summary>
    static void Go(Player player, float x, string what, EnumArea to)
    {
        Scene.ResetCamera(x);
        player.Wait(0.1f);
        if (Scene.CurrentArea![what] is { } door) player.Touch(door);
        else player.Tap(what);
        player.Wait(0.6f);
        Assert.Equal(to, Scene.CurrentAreaType);
        player.Picture("scene-" + to);
    }

    [Fact]
    public void Doors_lead_through_the_house_and_back()
    {
        using var player = new Player();
        Go(player, 22, "dining", EnumArea.ServeRoom);
        Go(player, 0, "大厅", EnumArea.Hall);
        Go(player, 47, "garden", EnumArea.Garden);
        Go(player, 0, "大厅", EnumArea.Hall);
        Go(player, 30, "出门", EnumArea.WorldMap);
        Go(player, 5, "house", EnumArea.Hall);
        Go(player, 26, "lift", EnumArea.Floor);
        Go(player, 4, "door", EnumArea.Room2);
        player.NoErrors();
    }

    /// <summary>What moves in a place by itself, beside people and animals.</summary>
    static List<string> Moving(Player player, EnumArea area)
    {
        Scene.ShowArea(area);
        player.Wait(1);
        var things = Scene.All<Sprite>().Where(s => s.Above<AgentRender>() == null).Select(s => (Thing: s, Was: Place(s))).ToList();
        player.Wait(0.3f);
        return [.. things.Where(t => t.Thing.Exists && Place(t.Thing) != t.Was).Select(t => $"{area}: {t.Thing.Picture}")];

        static (Vector2, float, Vector2) Place(Sprite thing) => (thing.WorldPosition, thing.Turn, thing.Scale);
    }

    [Fact]
    public void With_less_movement_all_scenery_stands_still()
    {
        using var player = new Player();
        Assert.NotEmpty(Moving(player, EnumArea.Garden));
        NoticeHint.Show(ConfigManager.Instance._cfgLodgers[0], "{0}许下了新的心愿");
        player.Tap("设置");
        var still = UISetting.Shown!.First<Toggle>()!.ScreenRect;
        player.TapAt(new(still.MidX, still.MidY));
        player.CloseAll();
        var news = UIApartment.Shown!.First<NewsTicker>()!.First<Label>()!;
        float read = news.Position.X;
        player.Wait(2);
        Assert.Equal(read, news.Position.X);
        Assert.Empty(Enum.GetValues<EnumArea>().Where(area => area != EnumArea.VisitLoad && AreaScene.Read(area) != null).SelectMany(area => Moving(player, area)));
        player.NoErrors();
    }

    [Fact]
    public void The_key_for_going_back_leads_home_from_everywhere()
    {
        using var player = new Player();
        void Back(EnumArea to)
        {
            player.Press(Lamplight.Engine.Key.Escape);
            Assert.Equal(to, Scene.CurrentAreaType);
        }
        Go(player, 26, "lift", EnumArea.Floor);
        Go(player, 4, "door", EnumArea.Room2);
        Back(EnumArea.Floor);
        Back(EnumArea.Hall);
        Go(player, 30, "出门", EnumArea.WorldMap);
        Back(EnumArea.Hall);
        Go(player, 30, "出门", EnumArea.WorldMap);
        Go(player, 5, "回家", EnumArea.Hall);
        player.Tap("地图");
        Go(player, 30, "客房", EnumArea.Floor);
        player.See("攒下的房租");
        player.NoErrors();
    }

    [Fact]
    public void The_view_follows_the_finger_glides_on_and_stops_at_closed_parts()
    {
        using var player = new Player();
        var camera = player.App.World.Camera;
        float start = camera.Position.X;
        player.Drag(new(800, 1000), new(500, 1000));
        float dragged = camera.Position.X;
        Assert.True(dragged > start + 2);
        player.Wait(1);
        Assert.True(camera.Position.X > dragged);
        for (int i = 0; i < 12; i++) player.Drag(new(900, 1000), new(100, 1000), 0.1f);
        player.Wait(1);
        Assert.Equal(55.7f, camera.Position.X, 0.01f);
        player.NoErrors();
    }

    [Fact]
    public void Pulling_at_the_end_of_a_room_leads_into_the_next()
    {
        using var player = new Player();
        var rooms = GameManager.game.Apartment._rooms;
        Scene.ShowRoom(rooms[1]);
        player.Wait(0.5f);
        for (int i = 0; i < 3 && Scene.CurrentRoom == rooms[1]; i++)
        {
            player.Drag(new(900, 1000), new(100, 1000));
            player.Wait(0.8f);
        }
        Assert.Same(rooms[2], Scene.CurrentRoom);
        player.Drag(new(100, 1000), new(900, 1000));
        player.Wait(0.8f);
        Assert.Same(rooms[1], Scene.CurrentRoom);
        player.NoErrors();
    }

    [Fact]
    public void A_hand_points_at_what_a_task_is_about()
    {
        using var player = new Player();
        foreach (int way in new[] { 1, 2, 3, 4, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 20, 21, 22, 24, 25, 26, 205, 206, 221, 226 })
        {
            StaticData.DoJump(way);
            player.Step();
            Assert.True(player.App.World.First<Hand>() != null, $"way {way} ends nowhere");
        }
        player.Tap("地图");
        Assert.Null(player.App.World.First<Hand>());
        player.NoErrors();
    }

    [Fact]
    public void What_is_built_or_taken_away_changes_before_the_players_eyes()
    {
        using var player = new Player();
        var house = GameManager.game.Apartment;
        var before = Scene.CurrentArea!.Facilities.ToList();
        house.RemoveFacility(before[0].Data);
        house.SetFacility(EnumArea.Hall, "AF4006", "60,20,1,3");
        EventController.Invoke(EnumEvent.OnAreaModuleChange, (int)EnumArea.Hall);
        var after = Scene.CurrentArea.Facilities;
        Assert.Equal("60,20,1,3", Assert.Single(after, f => !before.Contains(f)).Pos);
        // What has not changed is not made anew.
        Assert.Equal([before[0]], before.Except(after));
        player.NoErrors();
    }
}
