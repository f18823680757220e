using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;
using SkiaSharp;

namespace Lamplight.Tests.Game;

public sealed class SceneReachTests
{
    /// <summary>Rooms beside the place, of which a part is enough.</summary>
    const string NextDoor = "room-";

    /// <summary>Of everything that can be touched most comes out from under the buttons of the main panel when the view is moved.</summary>
    [Theory, InlineData(540, 960), InlineData(1024, 768), InlineData(1600, 900)]
    public void Nothing_stays_under_the_buttons(int width, int height)
    {
        using var player = new Player();
        player.Resize(width, height);
        var (scene, world) = (GameRenderManager.Instance, player.App.World);
        foreach (var area in new[] { EnumArea.Garden, EnumArea.Roof, EnumArea.Workshop, EnumArea.ServeRoom, EnumArea.Museum, EnumArea.WorldMap, EnumArea.GodStatue, EnumArea.Station, EnumArea.Photo, EnumArea.Playground })
        {
            scene.ShowArea(area);
            foreach (var person in People.All) person.Active = false;
            Dictionary<TapArea, float> free = [];
            for (float x = -5; x <= 20; x++)
            {
                scene.ResetCamera(x);
                player.Step();
                foreach (var tap in scene.CurrentArea!.All<TapArea>()) free[tap] = Math.Max(free.GetValueOrDefault(tap), Share(tap));
            }
            Assert.Equal([], free.Where(tap => tap.Value < 0.6f && !tap.Key.Parent!.Name.StartsWith(NextDoor)).Select(tap => $"{area}: {tap.Key.Parent!.Name}"));
        }

        float Share(TapArea tap)
        {
            const int Side = 5;
            var places = from i in Enumerable.Range(0, Side) from j in Enumerable.Range(0, Side) select world.Camera.ToScreen(tap.WorldPosition + tap.Centre + tap.Size * (new Vector2(i + 0.5f, j + 0.5f) / Side - new Vector2(0.5f)));
            return places.Count(at => View.Seen.Contains(at.X, at.Y) && player.App.HitTest(at) == null && world.TapAt(at) == tap) / (float)(Side * Side);
        }
    }

    /// <summary>Clerks are the smallest who come there.</summary>
    [Fact]
    public void Nobody_disappears_behind_the_snowman_on_the_roof()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Roof);
        player.Wait(0.5f);
        Assert.True(Sky.Now(GameManager.game).IsWinter);
        foreach (var person in People.All) person.Active = false;
        var map = GameManager.map.GetMap(EnumArea.Roof)!;
        var empty = Shot();
        var clerk = new Figure("clerk", "C002");
        GameRenderManager.Instance.CurrentArea!.Add(clerk);
        int whole = Seen((15, 10));
        Assert.Equal([], from row in Enumerable.Range(16, 4) from column in Enumerable.Range(7, 7) where map.CanStand((row, column)) && Seen((row, column)) < whole / 2 select (row, column));

        int Seen(Square at)
        {
            clerk.Position = map.GetPositionByMapTile(at);
            clerk.Depth = clerk.Position.Y;
            return Shot().Zip(empty).Count(pixel => pixel.First != pixel.Second);
        }

        SKColor[] Shot()
        {
            using var image = player.App.Picture(540, 960);
            using var bitmap = SKBitmap.FromImage(image);
            return bitmap.Pixels;
        }
    }
}
