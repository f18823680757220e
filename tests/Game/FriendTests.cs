using Lamplight.Game;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class FriendTests
{
    [Fact]
    public void The_player_visits_a_neighbour_and_comes_home_again()
    {
        using var player = new Player();
        player.Tap("好友");
        player.Wait(1);
        player.Picture("friends");
        player.See("不急的老梁");
        player.Tap("拜访");
        player.Wait(2);
        player.Picture("visit");
        Assert.False(GameManager.SelfSave);
        Assert.NotEmpty(GameManager.game.Apartment.GetAllLiveInLodgers());
        GameRenderManager.Instance.ShowStorey(0);
        player.Wait(1);
        player.Picture("visit-storey");
        GameRenderManager.Instance.ShowRoom(GameManager.game.Apartment._rooms[0]);
        player.Wait(1);
        player.Picture("visit-room");
        player.Tap("回家");
        player.Wait(1);
        player.Picture("visit-home");
        Assert.True(GameManager.SelfSave);
        Assert.NotNull(UIManager.GetActiveUI(UIType.Apartment));
        Assert.Null(UIManager.GetActiveUI(UIType.VisitGuest));
        player.NoErrors();
    }
}
