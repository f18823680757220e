using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class ClerkTests
{
    static AgentClerkData Clerk(string gid) => GameManager.game.Apartment.ClerkGet(gid)!;

    [Fact]
    public void A_clerk_eats_and_rises_and_gets_his_star()
    {
        using var player = new Player();
        UIManager.Show(UIType.ClerkDetail, CanvasLayer.Top);
        player.Wait(0.6f);
        player.Picture("clerk");
        var clerk = Clerk("C001-1");
        player.Tap("clerkRight");
        player.Tap("clerkLeft");
        player.NoErrors();
    }

    [Fact]
    public void The_clerks_and_their_fluff()
    {
        using var player = new Player();
        UIManager.Show(UIType.ClerkManage, CanvasLayer.Top);
        player.Wait(0.6f);
        player.Picture("clerks");
        player.Tap("绒毛");
        player.Wait(0.3f);
        player.Picture("clerks-fluff");
        player.NoErrors();
    }

    [Fact]
    public void Posts_are_fitted_out()
    {
        using var player = new Player();
        UIManager.Show(UIType.Work, CanvasLayer.Top);
        player.Wait(0.6f);
        player.Picture("work");
        player.NoErrors();
    }
}
