using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class MuseumTests
{
    /// <summary>A great achievement brings a piece; the house shows the way to it from its fourteenth level on.</summary>
    [Fact]
    public void Achievements_fill_the_museum()
    {
        using var player = new Player();
        var me = player.Server.Find(GameSaveLoad.UUID)!;
        player.Server.Work("a good year", () =>
        {
            me.Get<Purse>().Add("M17", 600);
            foreach (var reward in new[] { "RD20301", "RD20317" }) me.Get<Gifts>().Give(reward, RewardReason.NOT_POPUP);
        });
        player.Wait(1);
        player.Tap("收藏");
        player.Picture("handbook-ways");
        player.Tap("去博物馆");
        player.Wait(1);
        Assert.Equal(EnumArea.Museum, GameRenderManager.Instance.CurrentAreaType);
        player.Picture("museum-area");
        player.Tap("piece-0");
        player.Picture("museum");
        player.Tap("站不稳的站牌");
        player.Picture("museum-piece");
        player.Press(Lamplight.Engine.Key.Escape);
        player.Wait(0.5f);
        player.Tap("书");
        player.Picture("museum-books");
        player.Tap(ConfigManager.Instance._cfgMuseumType[0].Name);
        player.See("《一锅汤的耐心》");
        player.Tap("next");
        player.See("《一锅汤的耐心》");
        player.Picture("museum-book");
        player.CloseAll();
        // They stand there at the next visit, too.
        GameRenderManager.Instance.ShowArea(EnumArea.Hall);
        GameRenderManager.Instance.ShowArea(EnumArea.Museum);
        Assert.Equal("found", GameRenderManager.Instance.CurrentArea!["piece-0"]!.State);
        player.NoErrors();
    }

    [Fact]
    public void The_handbook_knows_the_people_of_the_town_and_what_clerks_can_become()
    {
        using var player = new Player();
        player.Tap("收藏");
        player.Tap("街坊");
        player.Picture("handbook-people");
        // He sits at the front desk from the first morning.
        player.See("族长");
        player.Tap("乐乐");
        player.Picture("handbook-person");
        for (int panels = 0; panels < 2; panels++) { player.Press(Lamplight.Engine.Key.Escape); player.Wait(0.5f); }
        player.Tap("毛球");
        player.Tap(ConfigManager.Instance._cfgClerks.Find(c => c.IsRare)!.Name);
        player.Tap("next");
        player.Picture("handbook-clerk-detail");
        player.NoErrors();
    }
}
