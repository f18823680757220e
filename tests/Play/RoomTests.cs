using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class RoomTests
{
    static ApartmentData House => GameManager.game.Apartment;

    static void TakeTheLift(Player player)
    {
        GameRenderManager.Instance.ResetCamera(25.5f);
        player.Step();
        // Above the heads of those who wait for it.
        player.TapAt(player.App.World.Camera.ToScreen(new(25.5f, 4.9f)));
        player.Wait(0.5f);
    }

    [Fact]
    public void The_lift_leads_to_the_doors_and_a_door_into_the_room()
    {
        using var player = new Player();
        TakeTheLift(player);
        player.Picture("rooms-floor");
        player.Tap("door");
        player.Wait(0.5f);
        player.See("布置房间");
        player.Picture("rooms-room");
        player.Tap("help");
        player.See("房租怎么算");
        player.Tap("back");
        player.Wait(0.5f);
        player.Tap("明细");
        player.Wait(0.5f);
        player.See(House.LodgerGet(House.GetRoomData(0)!.Lodger)!.Name);
        player.Picture("rooms-rent");
        player.Tap("close");
        player.Wait(0.3f);
        player.Tap("back");
        player.Wait(0.5f);
        player.See("装修");
        player.NoErrors();
    }

    [Fact]
    public void The_piggy_bank_is_emptied_into_the_purse()
    {
        using var player = new Player();
        TakeTheLift(player);
        player.WaitHours(0.5f);
        // It is counted before his eyes.
        Assert.Contains($"{House._roomRent}", player.Texts());
        int rent = House._roomRent, money = GameManager.game.Money;
        Assert.True(rent > 0);
        player.Tap("收房租");
        player.Wait(0.4f);
        player.Picture("rooms-coins");
        player.Wait(2);
        Assert.InRange(GameManager.game.Money, money + rent, money + rent + 99);
        player.NoErrors();
    }

    [Fact]
    public void A_plain_room_becomes_a_loft_for_its_price()
    {
        using var player = new Player();
        TakeTheLift(player);
        var room = House._rooms.Find(r => r.lv == 1)!;
        GameRenderManager.Instance.ShowRoom(room);
        player.Wait(0.5f);
        player.Picture("rooms-plain");
        player.Tap("升级");
        player.Wait(0.5f);
        player.See("房间升级");
        player.Picture("rooms-raise");
        int money = GameManager.game.Money, price = RoomUpgrades.Raise(room)!.Cost.Single().Value;
        player.Tap("升级");
        player.Wait(0.5f);
        Assert.Equal((2, money - price), (room.lv, GameManager.game.Money));
        Assert.Equal(EnumArea.Room2, GameRenderManager.Instance.CurrentAreaType);
        player.SeeNot("升级");
        player.NoErrors();
    }

    [Fact]
    public void The_next_room_is_cleaned_for_its_price()
    {
        using var player = new Player();
        TakeTheLift(player);
        player.Tap("三四楼");
        player.Wait(0.5f);
        player.Picture("rooms-closed");
        int next = House.GetLockRoomIndex();
        Clean();
        Assert.NotNull(House.GetRoomData(next));
        player.Picture("rooms-built");

        // The one after that takes a higher level.
        Clean();
        player.See("需要公寓等级14");
        Assert.Null(House.GetRoomData(next + 1));
        player.NoErrors();

        void Clean()
        {
            GameRenderManager.Instance.ResetCamera(AreaFloor.DoorOf(House.GetLockRoomIndex()));
            player.Step();
            player.Tap("待打扫");
            player.Wait(0.5f);
            player.Picture("rooms-build");
            player.Tap("打扫");
            player.Wait(0.5f);
        }
    }

    [Fact]
    public void The_lift_sells_the_storeys_that_are_still_closed()
    {
        using var player = new Player();
        TakeTheLift(player);
        player.Tap("五六楼");
        player.See("公寓等级17以后再来看看");
        player.Server.Work("some weeks", () =>
        {
            var purse = player.Server.Find(GameSaveLoad.UUID)!.Get<Lamplight.Server.Purse>();
            purse.Add("M17", player.Server.Tables.GetCfgApartmentLevel(17)!.expTotal);
            purse.Add("M1", 25000);
        });
        player.Wait(6);
        player.Tap("五六楼");
        player.Wait(0.5f);
        player.Picture("rooms-storeys");
        player.Tap("开放");
        player.Wait(1);
        Assert.Equal(2, GameRenderManager.Instance.CurrentFloor);
        player.Picture("rooms-storeys-open");
        player.NoErrors();
    }

    [Fact]
    public void A_room_is_furnished_and_its_wallpaper_changed()
    {
        using var player = new Player();
        TakeTheLift(player);
        var room = House.GetRoomData(0)!;
        GameRenderManager.Instance.ShowRoom(room);
        player.Wait(0.3f);
        player.Tap("布置房间");
        player.Wait(0.3f);
        player.Tap("桌椅");
        player.Picture("furnish-list");
        int pieces = room.furnitures.Count, rent = House.GetUnitRent(room);
        player.Tap(GameManager.game._bag.GetPropByTemplate("RF200104") != null ? ConfigManager.Instance.GetCfgProp("RF200104")!.Name : "");
        player.Wait(0.5f);
        player.Picture("furnish-hand");
        player.Tap("放好");
        player.Wait(0.3f);
        player.Picture("furnish-placed");
        Assert.Equal(pieces + 1, room.furnitures.Count);
        Assert.True(House.GetUnitRent(room) > rent);
        player.Tap("撤销");
        player.Wait(0.3f);
        Assert.Equal(pieces, room.furnitures.Count);

        var paper = room.ThemeBg;
        player.Tap("墙纸");
        player.Wait(0.3f);
        player.Picture("furnish-walls");
        player.TapAt(new(110, 1680));
        player.Wait(0.3f);
        Assert.NotEqual(paper, room.ThemeBg);
        player.Picture("furnish-papered");
        player.Tap("撤销");
        player.Wait(0.3f);
        Assert.Equal(paper, room.ThemeBg);
        player.Tap("完成");
        player.Wait(0.3f);
        player.See("布置房间");
        player.NoErrors();
    }

    [Fact]
    public void A_suit_is_tried_on_completed_from_other_rooms_put_up_and_undone()
    {
        using var player = new Player();
        // Two rooms with the same suit, of which the bag has nothing.
        var all = House._rooms.Where(r => r.ThemeBg == "RF201301").ToList();
        var (room, other) = (House._rooms.First(r => r.ThemeBg == "RF201801"), all[0]);
        player.Server.Work("an empty bag", () =>
        {
            var bag = player.Server.Find(GameSaveLoad.UUID)!.Get<Lamplight.Server.Bag>();
            foreach (var piece in player.Server.Tables.GetCfgFurnitureBySuit("ST2013")) bag.Take(piece.Id, bag[piece.Id]);
        });
        player.Until(() => !RoomUpgrades.IsSomebodyIn(room), 600, "an empty room");
        string before = Furniture(room), theirs = Furniture(other);
        GameRenderManager.Instance.ShowRoom(room);
        player.Wait(0.3f);
        player.Tap("布置房间");
        player.Wait(0.3f);
        player.Tap("套装");
        player.Wait(0.5f);
        player.Picture("suits");
        player.Tap("香蕉仓库");
        player.Wait(0.5f);
        player.Tap("换上");
        player.See("先一键补齐吧");
        player.Tap("一键补齐");
        player.Wait(0.3f);
        player.Tap("补齐");
        player.Wait(0.5f);
        player.Picture("suit-tried");
        player.Tap("换上");
        player.Wait(0.3f);
        player.Tap("更换");
        player.Wait(0.5f);
        player.Picture("suit-up");
        Assert.Equal(("RF201301", 8), (room.ThemeBg, room.furs.Count));
        Assert.NotEqual(theirs, Furniture(other));
        player.Tap("撤销");
        player.Wait(0.5f);
        Assert.Equal((before, theirs), (Furniture(room), Furniture(other)));

        // What belongs to a suit, and how it looks, is told from here; afterwards he furnishes on.
        player.Tap("套装");
        player.Wait(0.5f);
        player.Tap("番茄厨房");
        player.Wait(0.5f);
        player.Tap(player.Texts().Find(t => t.StartsWith("详情"))!);
        player.Wait(0.5f);
        player.Picture("suit-detail");
        player.Tap("摆出来看看");
        player.Wait(1);
        player.Picture("suit-detail-preview");
        player.SeeNot("完成");
        player.Tap("看好了");
        player.Wait(0.5f);
        player.Tap("close");
        player.Wait(0.5f);
        player.Picture("suit-detail-back");
        player.Tap("完成");
        player.Wait(0.5f);
        player.See("布置房间");
        Assert.Equal(room, GameRenderManager.Instance.CurrentRoom);
        player.NoErrors();

        static string Furniture(ApartmentRoomData room) => string.Join(' ', room.furs.Select(f => f.Key + f.Value).Order());
    }

    [Fact]
    public void A_suit_is_looked_at_in_a_sample_room_and_everything_is_as_before()
    {
        using var player = new Player();
        player.Tap("收藏");
        player.Wait(0.5f);
        player.Tap("家具");
        player.Wait(0.5f);
        player.Tap("R");
        player.Wait(0.3f);
        player.Tap("香蕉仓库");
        player.Wait(0.3f);
        player.Picture("handbook-suit");
        player.Tap("摆出来看看");
        player.Wait(1);
        player.Picture("suit-preview");
        Assert.True(GameRenderManager.Instance.CurrentRoom!.id < 0);
        player.Tap("看好了");
        player.Wait(0.5f);
        player.See("香蕉仓库");
        Assert.Equal(EnumArea.Hall, GameRenderManager.Instance.CurrentAreaType);
        player.Tap("close");
        player.Wait(0.4f);
        player.Tap("close");
        player.Wait(0.4f);
        player.See("背包");

        // Whoever sells it shows it, too.
        UIStoreConfirm.Show("G924001");
        player.Wait(0.5f);
        player.Picture("store-suit");
        player.Tap("摆出来看看");
        player.Wait(0.5f);
        player.Press(Key.Escape);
        player.Wait(0.5f);
        player.See("买下");
        player.NoErrors();
    }

    [Fact]
    public void From_the_roof_two_quick_taps_lead_into_a_room()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Roof);
        GameRenderManager.Instance.ResetCamera(-5);
        player.Wait(0.5f);
        player.Tap("hatch");
        player.Wait(0.5f);
        player.Picture("roof-hatch");
        player.Tap("102");
        player.Wait(0.6f);
        player.Tap("102");
        player.Wait(0.6f);
        Assert.Null(GameRenderManager.Instance.CurrentRoom);
        player.Tap("102");
        player.Tap("102");
        player.Wait(0.3f);
        Assert.Equal(1, GameRenderManager.Instance.CurrentRoom?.id);
        player.NoErrors();
    }

    /// <summary>Between two who talk at a door, the one who cannot be seen is read beside it.</summary>
    [Fact]
    public void Words_go_through_the_door()
    {
        using var player = new Player();
        var host = House._lodgers.Values.First(l => l.Room?.id == 0);
        var guest = House._lodgers.Values.First(l => l.Room?.id == 1);
        guest.visitParam = host.templateID;
        GameRenderManager.Instance.ShowStorey(0);
        player.Wait(0.3f);
        EventController.Invoke(EnumEvent.OnActionMultiTalkDoor, new AgentData.CustomBubble(host, "门没锁", 3, EnumEvent.None, 0));
        player.Wait(0.5f);
        player.Picture("door-outside");
        player.See("门没锁");
        GameRenderManager.Instance.ShowRoom(host.Room!);
        player.Wait(0.3f);
        EventController.Invoke(EnumEvent.OnActionMultiTalkDoorIn, new AgentData.CustomBubble(guest, "借点盐", 3, EnumEvent.None, 0));
        player.Wait(0.5f);
        player.Picture("door-inside");
        player.See("借点盐");
        player.NoErrors();
    }

    [Fact]
    public void A_new_house_goes_on_after_ten_rooms()
    {
        using var player = new Player(empty: true);
        player.Server.Work("some weeks", () =>
        {
            var purse = player.Server.Find(GameSaveLoad.UUID)!.Get<Lamplight.Server.Purse>();
            purse.Add("M17", player.Server.Tables.GetCfgApartmentLevel(10)!.expTotal);
            purse.Add("M1", 100000);
        });
        player.Wait(0.2f);
        for (int room = 1; room < 10; room++)
        {
            GameManager.network.RoomBuild(room);
            player.Wait(0.1f);
        }
        Assert.Equal(10, House.GetLockRoomIndex());
        Assert.Equal("三四楼", RoomUpgrades.Build(10)!.Title);
        RoomUpgrades.Build(10)!.Ask(() => { });
        player.Wait(0.2f);
        Assert.Equal("打扫新房间", RoomUpgrades.Build(10)!.Title);
        RoomUpgrades.Build(10)!.Ask(() => { });
        player.Wait(0.2f);
        Assert.Equal(301, House.GetRoomData(10)?.Number);
        player.NoErrors();
    }

    [Fact]
    public void A_letter_lies_in_a_room_and_is_read()
    {
        using var player = new Player();
        var room = House._rooms.First(r => !r.IsEmpty);
        player.Server.Work("a letter", () => player.Server.Find(GameSaveLoad.UUID)!.Get<Lamplight.Server.Rooms>().Post(room.LodgerID));
        player.Wait(0.2f);
        GameRenderManager.Instance.ShowRoom(room);
        player.Wait(0.5f);
        player.Picture("letter-in-room");
        player.Tap(room.drop.col.Single());
        player.Wait(0.8f);
        player.Picture("letter-found");
        player.Tap("拆开看看");
        player.Wait(0.8f);
        player.Picture("letter-read");
        player.See("收到过 1/8 封");
        Assert.Empty(room.drop.col);
        player.NoErrors();
    }

    [Fact]
    public void Who_moves_out_leaves_an_empty_room()
    {
        using var player = new Player();
        var room = House._rooms.First(r => !r.IsEmpty);
        int lodger = room.Lodger;
        GameRenderManager.Instance.ShowRoom(room);
        player.Wait(1);
        player.Tap("退租");
        player.Wait(0.5f);
        player.Tap("退租");
        player.Wait(0.5f);
        player.SeeNot("退租");
        player.Picture("room-empty");
        Assert.Same(House.GetRoomData(room.id), GameRenderManager.Instance.CurrentRoom);
        player.Until(() => House.LodgerGet(lodger) == null, 120, "the end of the way out");
        player.NoErrors();
    }
}
