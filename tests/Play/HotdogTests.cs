using Lamplight.Game;

namespace Lamplight.Tests.Play;

public sealed class HotdogTests
{
    [Fact]
    public void Orders_are_stacked_dragged_over_and_paid_with_time()
    {
        using var player = new Player();
        var game = player.Game<SGHotdogManager>();
        player.Wait(6);
        player.Picture("hotdog-order");
        int served = 0;
        for (; served < 6; served++)
        {
            Serve(player, game, served == 5 ? "hotdog" : "");
            player.Wait(1.5f);
        }
        player.Picture("hotdog-next");
        player.Tap($"{game.Order!.Elements[0]}");
        player.Drag(new(500, 1000), new(440, 660));
        player.Picture("hotdog-wrong");
        player.Wait(90);
        player.Picture("hotdog-over");
        player.NoErrors();
    }

    /// <summary>Makes what is ordered, and drags the plate over to who waits.</summary>
    internal static void Serve(Player player, SGHotdogManager game, string picture = "")
    {
        var order = game.Order!;
        foreach (int element in order.Elements)
        {
            player.Tap($"{element}");
            // Some people tap everything twice.
            player.TapAt(player.Middle($"{element}"));
        }
        if (order.Drink > 0) player.Drag(player.Middle($"drink-{order.Drink}"), new(500, 1000));
        player.Wait(0.3f);
        if (picture != "") player.Picture(picture);
        player.Drag(new(500, 1000), new(440, 660));
        Assert.NotSame(order, game.Order);
    }

    [Theory]
    [InlineData(new[] { 11, 21, 12 }, 0, 0)]
    [InlineData(new[] { 21, 11, 12 }, 0, 2)]
    [InlineData(new[] { 11 }, 0, 3)]
    [InlineData(new[] { 11, 21, 12, 51 }, 0, -1)]
    [InlineData(new[] { 11, 21, 12 }, 2, 1)]
    [InlineData(new[] { 21, 11, 12 }, 2, 2)]
    public void Mistakes_count_by_place_and_by_what_is_missing(int[] given, int drink, int mistakes) =>
        Assert.Equal(mistakes, new HotdogOrder([11, 21, 12], 0).GetMistakes(drink, [.. given]));
}
