using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

/// <summary>The line breaks just when the player has touched something: before the server hears of it, or before he hears what has come of it.</summary>
public sealed class LostTouchTests : IDisposable
{
    readonly Player player = new();

    static ApartmentData House => GameManager.selfGame.Apartment;
    static NetworkManager Network => GameManager.network;

    public void Dispose() => player.Dispose();

    void Lose(bool answer, Action touch)
    {
        if (answer) player.LoseAnswer(touch); else player.CutLine(touch);
        player.Until(() => Network.LoginDone, 5, "the server");
        player.Wait(1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_he_has_won_is_shown_when_the_line_is_back(bool answer)
    {
        int bananas = GameManager.game.Money;
        Lose(answer, () => Network.ShopBuyGoodS("G031001", 1));
        player.See("番茄种子");
        player.Tap("收下");
        Assert.Equal(bananas - 50, GameManager.game.Money);

        player.Own(me => me.Get<Bag>().Add("CF001", 10));
        Lose(answer, () => Network.ClerkAdd("C001"));
        var newcomer = House._clerks.Values.Last(c => c.template == "C001");
        player.See(newcomer.Name);
        player.Tap("收下");

        UIStoreCan.Show();
        player.Wait(0.5f);
        Lose(answer, () => player.Tap("开一个"));
        player.See("点一下，打开它");
        player.NoErrors();
    }
}
