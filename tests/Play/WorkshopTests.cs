using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class WorkshopTests
{
    static int Of(string item) => GameManager.game._bag.GetPropAmount(item);

    static Player AtWork(string bench)
    {
        var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Workshop);
        player.Wait(1);
        player.Tap(bench);
        player.Wait(0.6f);
        return player;
    }

    [Fact]
    public void What_is_made_at_a_bench_lies_in_the_bag()
    {
        using var player = AtWork("facilities");
        player.Picture("workshop-facilities");
        int made = Of("AF4001"), wood = Of("MT101");
        var plus = UIManager.GetActiveUI(UIType.ComposeFacility)!.First<Stepper>()!.ScreenRect;
        player.TapAt(new(plus.Right - 40, plus.MidY));
        player.Tap("制作");
        player.Wait(0.6f);
        player.Picture("workshop-made");
        Assert.Equal((made + 2, wood - 8), (Of("AF4001"), Of("MT101")));
        player.Tap("收下");
        player.Wait(2);
        player.Press(Key.Escape);
        player.Wait(0.6f);
        player.Picture("workshop-after");
        player.NoErrors();
    }

    [Fact]
    public void A_recipe_is_learned_for_flowers()
    {
        using var player = AtWork("furniture");
        var name = ConfigManager.Instance.GetCfgProp("RF201302")!.Name;
        int flowers = GameManager.game.GetCurrency("M13");
        player.Picture("workshop-furniture");
        player.Tap(name);
        player.Wait(0.3f);
        player.Picture("workshop-locked");
        player.Tap("解锁");
        player.Wait(0.6f);
        player.Picture("workshop-ask");
        player.Tap("解锁");
        player.Wait(0.6f);
        player.Picture("workshop-learned");
        player.See("制作");
        Assert.Equal(flowers - 4, GameManager.game.GetCurrency("M13"));
        player.NoErrors();
    }

    [Fact]
    public void Clothes()
    {
        using var player = AtWork("clothes");
        foreach (var part in new[] { "PR1101411", "PR1101421", "PR1101431" }) GameManager.network.RecipeBuy(part, () => { });
        player.Wait(0.3f);
        player.Tap("套装");
        player.Wait(0.3f);
        player.Picture("workshop-suits");
        player.Tap("毛绒拖鞋");
        player.Wait(0.6f);
        player.Picture("workshop-piece");
        player.NoErrors();
    }

    [Fact]
    public void Merge()
    {
        using var player = AtWork("facilities");
        GameManager.game._bag.UpdateBagItemNumByTemplate("MT501", 0);
        UIManager.Show(UIType.ComposeFacilityDetail, CanvasLayer.Top, "AF4006");
        player.Wait(0.6f);
        player.Picture("workshop-merge");
        player.Tap("木板");
        player.Wait(0.6f);
        player.Picture("workshop-merge2");
        player.Tap("制作");
        player.Wait(0.6f);
        player.Picture("workshop-merge3");
        player.NoErrors();
    }

    [Fact]
    public void Closed()
    {
        using var player = new Player(empty: true);
        GameRenderManager.Instance.ShowArea(EnumArea.Workshop);
        player.Tap("就叫这个");
        player.Wait(0.6f);
        player.Picture("workshop-closed");
        player.Tap("furniture");
        player.Wait(0.6f);
        player.Picture("workshop-closed2");
        player.NoErrors();
    }
}
