using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class OutingTests
{
    /// <summary>The organiser is given his post, and stands before the player.</summary>
    static void Meet(Player player)
    {
        player.Own(me => me.Get<Purse>().Add("M1", 9000));
        if (GameManager.selfGame._work.GetWorkLevel(WorkType.scheme) == 0)
        {
            foreach (var button in new[] { "岗位", StaticData.GetWorkNameStr(WorkType.scheme), "解锁" }) player.Tap(button);
            player.CloseAll();
        }
        var organiser = GameManager.selfGame._work.GetWorkData(WorkType.scheme)!;
        player.Until(() => organiser is { state: AgentData.State.Work, Arriving: true }, 120, "the organiser");
        GameRenderManager.Instance.ResetCamera(GameMap.GetMapPosition(ConfigManager.Instance.GetAreaMapData(EnumArea.Hall)!, organiser._positionCurrent).X);
        player.Wait(0.8f);
    }

    [Fact]
    public void Neighbours_go_out_together_and_come_back_closer()
    {
        using var player = new Player();
        Meet(player);
        player.Picture("outing-organiser");
        player.Tap("organiser");
        player.Picture("outing-choose");
        player.Tap("出发");
        player.Wait(1.2f);
        player.Picture("outing-car");
        Assert.True(GameManager.selfGame.Apartment.IsOutingOn);
        player.Wait(3);
        player.Picture("outing-hall");
        player.Tap("outing");
        player.Picture("outing-time");
        player.Tap("去看看");
        player.Wait(2);
        player.Picture("outing-meadow");
        for (int i = 0; i < 25 * 60 && UIActivityEffect.Shown == null; i++) player.Step(1);
        player.Wait(1.2f);
        player.Picture("outing-home");
        player.CutLine();
        player.Wait(2.5f);
        player.Wait(0.6f);
        player.Picture("outing-result");
        player.See("大家走得比去的时候近一点");
        player.NoErrors();
    }

    [Fact]
    public void Whoever_learns_something_when_they_come_back_reads_afterwards_how_it_was()
    {
        using var player = new Player();
        var own = GameManager.selfGame;
        own.ResetTutorial(own.GetTutorialStr().Remove((int)EnumTutorial.Postal - 1, 1).Insert((int)EnumTutorial.Postal - 1, "0"));
        own.StartTutorial(EnumTutorial.Postal, 1);
        player.Own(me => me.Send("SCHEME_RESULT", new SCHEME_RESULT_Data { actId = "HD01", ret = new() { ["L001"] = new() { ["L004"] = 4 } } }));
        player.Wait(2);
        Assert.True(UIManager.InTutorial);
        player.SeeNot("玩得开心吗");
        UITutorial.Dismiss();
        player.Until(() => UIActivityResult.Shown != null, 5, "the result");
        player.NoErrors();
    }

    [Fact]
    public void Table_tennis_clears_a_corner_of_the_hall()
    {
        using var player = new Player();
        Meet(player);
        var house = GameManager.selfGame.Apartment;
        var sofa = house.GetFacilities(EnumArea.Hall).First(f => ConfigManager.Instance.IsCovered("HD03", f.area, f.posX, f.posY));
        player.Tap("organiser");
        player.Wait(0.8f);
        player.Tap("乒乓夜");
        player.Tap("出发");
        player.Wait(10);
        player.Picture("outing-indoors");
        Assert.True(house.IsCovered(sofa));
        Assert.DoesNotContain(sofa, GameRenderManager.Instance.CurrentArea!.Facilities.Select(f => f.Data));
        Assert.Equal(4, GameRenderManager.Instance.CurrentArea!.Facilities.Count(f => house.IsPutUp(f.Data)));
        Assert.All(house.Outing.lids, l => Assert.Equal((EnumArea.Hall, AgentData.State.Activity), (house.LodgerGet(l, true)!._areaTo, house.LodgerGet(l, true)!.state)));
        Assert.Equal(AgentData.State.Out, GameManager.selfGame._work.GetWorkData(WorkType.scheme)!.state);

        player.Tap("装修");
        player.See("请活动结束后再调整设施");
        player.Tap("确定");
        player.See("背包");

        foreach (var button in new[] { "outing", "就到这里吧", "散场" }) player.Tap(button);
        player.Wait(1.5f);
        Assert.Contains(sofa, GameRenderManager.Instance.CurrentArea.Facilities.Select(f => f.Data));
        Assert.DoesNotContain(GameRenderManager.Instance.CurrentArea.Facilities, f => house.IsPutUp(f.Data));
        Assert.Equal(AgentData.State.Work, GameManager.selfGame._work.GetWorkData(WorkType.scheme)!.state);
        GameManager.network.CustomMessageHandle("""{"event":"SCHEME_RESULT","data":{"actId":"HD03","ret":{"L001":{"L002":0,"L004":4}}}}""");
        player.Wait(0.5f);
        player.Picture("outing-result-indoors");
        player.See("还是那么好");
        player.CloseAll();

        // Whoever plays meanwhile sees the car afterwards, and who leaves before it is there still reads how it was.
        player.Game<SGFlipCardManager>();
        player.Own(me => me.Send("SCHEME_RESULT", new SCHEME_RESULT_Data { actId = "HD01", ret = new() { ["L001"] = new() { ["L004"] = 4 } } }));
        player.Wait(2);
        Assert.Null(UIActivityEffect.Shown);
        player.Press(Lamplight.Engine.Key.Escape);
        player.Tap("确定");
        player.Until(() => UIActivityEffect.Shown != null, 5, "the car");
        player.TapAt(player.Middle("背包"));
        Assert.Null(UIBag.Shown);
        player.Touch(GameRenderManager.Instance.CurrentArea!["lift"]!);
        player.Wait(0.5f);
        player.See("大家走得比去的时候近一点");
        player.NoErrors();
    }
}
