using Lamplight.Engine;
using Lamplight.Game;

namespace Lamplight.Tests.Play;

public sealed class BookTests
{
    [Fact]
    public void The_file_tells_of_a_lodger_and_leads_to_the_next()
    {
        using var player = new Player();
        UIManager.Show(UIType.LodgerDetail, CanvasLayer.Top, 4);
        player.Wait(0.6f);
        player.Picture("book");
        player.See("面馆夜班学徒");
        player.Tap("关系");
        player.Wait(0.4f);
        player.Picture("book-relations");
        player.Tap("作息");
        player.Wait(0.4f);
        player.Picture("book-schedule");
        player.See("半夜，守着一锅最安静的汤");
        player.Tap("去找TA");
        player.Wait(0.6f);
        player.SeeNot("住客档案");
        Assert.NotNull(People.Find(GameManager.game.Apartment.LodgerGet("L004")!));
        player.NoErrors();
    }
}
