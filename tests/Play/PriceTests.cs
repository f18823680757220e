using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Server;
using Purse = Lamplight.Server.Purse;

namespace Lamplight.Tests.Play;

public sealed class PriceTests
{
    [Fact]
    public void What_is_too_dear_follows_the_purse_while_a_panel_is_open()
    {
        using var player = new Player();
        string[] coins = [.. ConfigManager.Instance._cfgProps.Keys.Where(id => ConfigManager.Instance.GetCurrencyProp(id) != "" && id is not (Coins.Experience or Coins.AdTickets))];
        var faults = new List<string>();
        int dear = 0;
        foreach (var (type, what) in HasteTests.Panels().Concat(SecondWayTests.More()).ToList())
        {
            var place = HasteTests.PlaceOf(type);
            if (GameRenderManager.Instance.CurrentAreaType != place) GameRenderManager.Instance.ShowArea(place);
            Have(500_000);
            if (Prices() is not { Length: > 0 } rich) continue;
            Have(0);
            var poor = Prices();
            UIManager.Hide(type);
            player.Wait(0.4f);
            if (!(Prices() ?? []).SequenceEqual(poor ?? [])) faults.Add($"{type}, when all was spent: {string.Join(" ", poor ?? [])}");
            Have(500_000);
            if (!(Prices() ?? []).SequenceEqual(rich)) faults.Add($"{type}, when there was enough again: {string.Join(" ", Prices() ?? [])}");
            if (!rich.SequenceEqual(poor ?? [])) dear++;
            foreach (var open in UIManager.GetAllActiveUI().Where(p => p.GetCanvas != CanvasLayer.Normal).ToList()) UIManager.Hide(open._type);
            player.Wait(0.4f);

            string[]? Prices()
            {
                if (UIManager.GetActiveUI(type) == null) { UIManager.Show(type, CanvasLayer.Top, what); player.Wait(0.4f); }
                return UIManager.GetActiveUI(type)?.All<Price>().Where(p => p.IsActive).Select(p => $"{p.Says}{(p.TooDear ? "!" : "")}").ToArray();
            }
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
        Assert.True(dear > 20, $"only {dear} panels have a price");
        player.NoErrors();

        void Have(int each)
        {
            player.Own(me =>
            {
                var purse = me.Get<Purse>();
                foreach (var coin in coins) if (purse[coin] > each) purse.Pay(coin, purse[coin] - each); else purse.Add(coin, each - purse[coin]);
            });
            player.Wait(0.1f);
        }
    }

    /// <summary>He had enough when he was asked.</summary>
    [Theory]
    [InlineData(UIType.ExpressReceive, "全部取出")]
    [InlineData(UIType.JxwArea, "解锁")]
    [InlineData(UIType.ExploreLost, " 找回")]
    public void Whoever_is_robbed_before_he_agrees_hears_that_he_has_too_few_bananas(UIType type, string button)
    {
        using var player = new Player(developer: true);
        player.Own(me =>
        {
            me.Get<Purse>().Add(Coins.Bananas, 50_000);
            me.Get<Parcels>().Keep(new() { user = "门口的雨伞", things = new() { ["MT201"] = 1 } });
        });
        GameManager.network.TestEval(TestCommand.LostClerk);
        player.Wait(0.3f);
        UIManager.Show(type, CanvasLayer.Top);
        player.Wait(0.5f);
        player.Tap(player.Texts().Last(text => text.EndsWith(button, StringComparison.Ordinal)));
        player.Own(me => me.Get<Purse>().Pay(Coins.Bananas, me.Get<Purse>()[Coins.Bananas]));
        player.Tap("yes");
        Assert.Contains(player.Texts(), text => text is "香蕉不足" or "没有足够的香蕉付快递费啦~");
        player.NoErrors();
    }
}
