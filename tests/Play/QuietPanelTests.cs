using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

/// <summary>Panels to which no button leads yet.</summary>
public sealed class QuietPanelTests
{
    [Fact]
    public void They_open_by_their_type_and_work()
    {
        using var player = new Player();
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M1", 90000));
        player.Wait(0.5f);
        foreach (var type in new[] { UIType.ComposeReward, UIType.FurniturePreview })
        {
            UIManager.Show(type, CanvasLayer.Top, "RF201202");
            player.Wait(0.8f);
            player.See("小船床");
            player.Picture($"quiet-{type}");
            UIManager.Hide(type);
        }

        var sofa = GameManager.selfGame.Apartment.GetFacilities(EnumArea.Hall).First(f => f.config?.tag == 3);
        int whole = sofa.hp;
        sofa.hp = 0;
        UIReformFix.Show(new(sofa.area, sofa.pos, Clean: true));
        player.Wait(0.6f);
        player.Picture("quiet-ruin");
        player.SeeNot("修好");
        player.Tap("知道了");
        sofa.hp = whole;

        var room = GameManager.selfGame.Apartment._rooms.First(r => r.lv == 1 && !RoomUpgrades.IsSomebodyIn(r) && r.Lodger <= 0);
        UIRoomUpgrade.Show(room);
        player.Wait(0.6f);
        player.Picture("quiet-room");
        player.See("每次交租多");
        player.Tap("升级");
        player.Wait(1);
        Assert.Equal(2, room.lv);

        GameRenderManager.Instance.ShowArea(EnumArea.WorldMap);
        player.Wait(0.5f);
        player.Tap("harbour");
        player.Tap(AdManager.Word);
        player.Picture("quiet-boat");
        player.See("早到");
        player.NoErrors();
    }

    [Fact]
    public void The_cat_boat_sails_when_it_has_been_stroked_enough()
    {
        using var player = new Player();
        BoatTests.CallBoat(player);
        player.Wait(0.5f);
        player.Tap("上船");
        player.Until(() => UICatBoat.Shown != null, 2, "the deck");
        player.Wait(0.6f);
        for (int left = GameManager.selfGame.catBoat._collectTimes; left > 0; left--)
        {
            Assert.NotNull(UICatBoat.Shown);
            player.Tap("boat");
        }
        player.Wait(5);
        player.Picture("boat-sails");
        player.Until(() => UICatBoat.Shown == null, 5, "the end of the visit");
        player.NoErrors();
    }
}
