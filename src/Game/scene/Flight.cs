using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Things that fly from the scene to the purse, and numbers that rise where they lay.</summary>
public static class Flight
{
    const float Time = 0.55f, Size = 76;

    static readonly string[] purses = ["M1", "M2", "M3"];

    /// <summary>Shows that so many have been collected at a point of the world.</summary>
    public static void Collect(string currency, Vector2 from, int amount)
    {
        ToPurse(currency, from, amount < 200 ? 1 : Math.Min(10, amount / 200));
        Say(from, amount);
    }

    /// <param name="from">A point of the world.</param>
    public static void ToPurse(string currency, Vector2 from, int number)
    {
        var start = App.Current.World.Camera.ToScreen(from);
        int purse = Math.Max(0, Array.IndexOf(purses, currency));
        var goal = new Vector2(58 + purse * 349, 184);
        for (int i = 0; i < number; i++)
        {
            var coin = new Picture("icons/" + currency) { TakesTouch = false }.Sized(Size, Size);
            var scatter = number == 1 ? default : new Vector2(MathF.Cos(i * 2.4f), MathF.Sin(i * 2.4f)) * (40 + i * 9);
            coin.Position = start - new Vector2(Size / 2);
            App.Current.Canvas(CanvasLayer.Message).Add(coin);
            coin.MoveTo(coin.Position + scatter, 0.16f, Ease.OutQuad)
                .Then(() => coin.MoveTo(goal - new Vector2(Size / 2), Time, Ease.InQuad).Then(coin.Destroy));
            coin.ScaleTo(0.7f, Time, Ease.InQuad).After(0.16f);
        }
    }

    public static void Say(Vector2 at, int amount)
    {
        var text = new Label($"+{Numbers.Of(amount)}", 44, bold: true) { Colour = Pal.Honey.Light, Rim = Pal.Ink, TakesTouch = false }.Pin(Place.Centre);
        var board = new Board { text }.At(at.X, at.Y + 1);
        board.SetLayer(RenderLayer.NightVisible);
        board.Depth = -40;
        App.Current.World.Add(board);
        board.MoveToY(at.Y + 2.2f, 0.9f, Ease.OutQuad);
        board.FadeTo(0, 0.3f).After(0.6f).Then(board.Destroy);
    }
}
