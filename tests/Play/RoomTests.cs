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
    public void A_room_tells_of_who_lives_there()
    {
        using var player = new Player();
        var room = House._rooms.First(r => House.LodgerGet(r.Lodger) is { NewLetter: false });
        GameRenderManager.Instance.ShowRoom(room);
        player.Wait(0.5f);
        player.Picture("rooms-things");
        player.Tap("mailbox");
        player.See("邮箱空空如也");
        // He comes to like it here while the player looks on.
        foreach (int feels in (int[])[20, 80])
            GameManager.network.CustomMessageHandle($$"""{"event":"LODGER_FAMILIAR","data":{"lodgerId":"{{room.LodgerID}}","familiar":{{feels}} } }""");
        player.Tap("pot");
        player.See($"开花了，{House.LodgerGet(room.Lodger)!.Name}把这儿当家了");
        player.Tap("frame");
        player.Wait(0.5f);
        Assert.NotNull(UILodgerRelation.Shown);
        player.CloseAll();
        // Nobody lives in the next one.
        var empty = House._rooms.First(r => r.Lodger == 0);
        GameRenderManager.Instance.ShowRoom(empty);
        player.Wait(0.5f);
        player.Tap("pot");
        player.See("花盆空着");
        player.Tap("frame");
        player.Wait(0.5f);
        Assert.False(UILodgerRelation.Shown is { IsActive: true });
        player.NoErrors();
    }

    /// <summary>Unless the system takes his finger back.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Whoever_pulls_at_the_end_of_a_room_comes_into_the_next_one(bool lost)
    {
        using var player = new Player();
        var room = House._rooms[0];
        GameRenderManager.Instance.ShowRoom(room);
        GameRenderManager.Instance.ResetCamera(GameRenderManager.Instance.CurrentArea!.File.right);
        player.Fingers.Down(new(900, 1100));
        player.Fingers.Move(new(880, 1100));
        player.Step();
        player.Fingers.Move(new(500, 1100));
        player.Step();
        if (lost) player.Fingers.Lose(); else player.Fingers.Up(new(500, 1100));
        player.Wait(0.5f);
        Assert.Equal(lost, GameRenderManager.Instance.CurrentRoom == room);
        player.NoErrors();
    }

    [Fact]
    public void The_number_above_a_door_opens_it_too()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowStorey(0);
        player.Wait(0.5f);
        player.Tap("101");
        Assert.True(StaticData.IsRoom(GameRenderManager.Instance.CurrentAreaType));
        player.NoErrors();
    }

    [Fact]
    public void Bananas_that_somebody_forgot_are_picked_up_once()
    {
        using var player = new Player();
        var lodger = House.GetAllLiveInLodgers().First();
        int before = GameManager.game.GetCurrency("M1"), left = House._coinsToFind;
        House._left.Clear();
        House._left.Add(new(lodger.Name, new(EnumArea.Hall), new(28, -5.6f), new object(), LeftThing.Coins));
        player.Wait(0.5f);
        var bananas = GameRenderManager.Instance.CurrentArea!.All<LeftView>().Single();
        player.Touch(bananas);
        player.Touch(bananas);
        player.Wait(0.5f);
        Assert.Equal(left - 1, House._coinsToFind);
        Assert.InRange(GameManager.game.GetCurrency("M1") - before, 1, 6);
        Assert.Empty(GameRenderManager.Instance.CurrentArea!.All<LeftView>());
        player.NoErrors();
    }

    [Fact]
    public void Lodgers_forget_no_more_bananas_than_can_be_found_and_leave_nothing_when_they_move_out()
    {
        using var player = new Player();
        AgentLodgerData? sits = null;
        player.Until(() => (sits = House.GetAllLiveInLodgers().FirstOrDefault(l => l is { Arriving: true, _actionFacility.area: EnumArea.Hall })) != null, 300, "somebody on a seat");
        House._left.Clear();
        House._left.Add(new("", new(EnumArea.Hall), new(28, -5.6f), new object(), LeftThing.Coins));
        House._coinsToFind = 1;
        var forgotten = new HashSet<string>();
        for (int i = 0; i < 200; i++)
        {
            House.LeaveThing(sits!);
            forgotten.UnionWith(House._left.Where(thing => thing.Whose == sits!.Name).Select(thing => thing.Picture));
        }
        Assert.NotEmpty(forgotten);
        Assert.DoesNotContain(LeftThing.Coins, forgotten);
        Assert.Contains(House._left, thing => thing.Whose == sits!.Name);
        House.LodgerOut(sits!.templateID);
        Assert.DoesNotContain(House._left, thing => thing.Whose == sits.Name);
        player.NoErrors();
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
        player.Wait(0.5f);
        player.Tap("help");
        player.SeeNot("房租怎么算");
        player.Tap("lodger");
        player.Wait(0.5f);
        player.Picture("rooms-file");
        player.See("点头之交");
        player.Tap("back");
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
        // With a new day a parcel may have come.
        player.CloseAll();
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

    /// <summary>The answer is late, and the bank still full for the game.</summary>
    [Fact]
    public void Rent_that_is_on_its_way_is_not_collected_again()
    {
        using var player = new Player();
        player.WaitHours(0.5f);
        player.CloseAll();
        GameRenderManager.Instance.ShowStorey(0);
        player.Wait(0.5f);
        player.CutLine(() =>
        {
            player.Tap("收房租");
            player.Wait(1.2f);
            player.Tap("收房租");
            Assert.Empty(Coins());
        });
        player.Wait(3);
        Assert.True(House._roomRent < 10);

        static IEnumerable<Picture> Coins() => UILivingRoom.Shown!.Children.OfType<Picture>();
    }

    [Fact]
    public void A_plain_room_becomes_a_loft_for_its_price()
    {
        using var player = new Player();
        TakeTheLift(player);
        var room = House._rooms.Find(r => r.lv == 1)!;
        player.Until(() => !RoomUpgrades.IsSomebodyIn(room), 600, "an empty room");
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
        Clean(player, "rooms-build");
        Assert.NotNull(House.GetRoomData(next));
        player.Picture("rooms-built");

        // The one after that takes a higher level.
        Clean(player);
        player.See("需要公寓等级14");
        Assert.Null(House.GetRoomData(next + 1));
        player.NoErrors();
    }

    /// <summary>At the door of the next room.</summary>
    static void Clean(Player player, string? picture = null)
    {
        GameRenderManager.Instance.ResetCamera(AreaFloor.DoorOf(House.GetLockRoomIndex()));
        player.Step();
        player.Tap("待打扫");
        if (picture != null) player.Picture(picture);
        player.Tap("打扫");
        player.Wait(0.5f);
    }

    [Fact]
    public void The_lift_sells_the_storeys_that_are_still_closed()
    {
        using var player = new Player();
        TakeTheLift(player);
        player.Tap("五六楼");
        player.See("12/20");
        player.Press(Key.Escape);
        player.Server.Work("some weeks", () =>
        {
            var purse = player.Server.Find(GameSaveLoad.UUID)!.Get<Lamplight.Server.Purse>();
            purse.Add("M17", player.Server.Tables.GetCfgApartmentLevel(20)!.expTotal);
            purse.Add("M1", 98000);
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
        float music = player.App.Sounds.MusicVolume;
        player.Tap("布置房间");
        player.Wait(0.3f);
        Assert.Equal(music, player.App.Sounds.MusicVolume);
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
        Assert.NotEqual("", room.ThemeParticle);
        player.Tap("氛围");
        player.TapAt(new(110, 1680));
        player.TapAt(new(110, 1680));
        player.Wait(0.3f);
        Assert.Equal("", room.ThemeParticle);
        player.Tap("挂饰");
        var fresh = ConfigManager.Instance._cfgPropRoomFURNs.FindAll(f => f.catName == "挂饰" && GameManager.game._bag.GetPropAmount(f.Id) > 0 && UIProp.IsNewPiece(f.Id));
        Assert.NotEmpty(fresh);
        player.Tap("完成");
        player.Wait(0.3f);
        player.See("布置房间");
        // He has had them before him.
        Assert.DoesNotContain(fresh, f => UIProp.IsNewPiece(f.Id));
        player.Tap("back");
        Assert.True(player.App.Sounds.MusicVolume > music);
        player.NoErrors();
    }

    [Fact]
    public void What_the_player_holds_stands_when_he_goes_on_to_the_workshop()
    {
        using var player = new Player();
        var room = House.GetRoomData(0)!;
        GameRenderManager.Instance.ShowRoom(room);
        player.Wait(0.5f);
        player.Tap("布置房间");
        player.Tap("桌椅");
        player.Tap("塑料凳");
        int pieces = room.furs.Count;
        player.Tap("去工坊做家具");
        player.Wait(0.5f);
        Assert.Equal((EnumArea.Workshop, pieces + 1), (GameRenderManager.Instance.CurrentAreaType, room.furs.Count));
        player.NoErrors();
    }

    [Fact]
    public void A_piece_that_is_put_back_bars_the_same_ways_as_before()
    {
        using var player = new Player();
        var room = House.GetRoomData(0)!;
        GameRenderManager.Instance.ShowRoom(room);
        var before = Ways();
        foreach (var pos in room.furnitures.Keys.Where(pos => pos.Contains(',')).ToList())
        {
            var piece = GameRenderManager.Instance.CurrentArea!.Facilities.Single(f => f.Pos == pos);
            GameRenderManager.Instance.ResetCamera(piece.Position.X);
            player.Step();
            var at = player.App.World.Camera.ToScreen(piece.First<TapArea>()!.WorldPosition + piece.First<TapArea>()!.Centre);
            player.Fingers.Down(at);
            player.Wait(0.7f);
            player.Fingers.Up(at);
            player.Wait(0.2f);
            Assert.NotEqual(before, Ways());
            for (int i = 0; i < 2; i++) player.Press(Key.Escape);
            Assert.Equal(before, Ways());
        }
        player.NoErrors();

        List<(bool, bool, bool, bool)> Ways() => [.. GameManager.map.GetMap(room).Tiles.Cast<GameMapTile>().Select(t => (t.passable, t.placeable, t.isWall, t.isGround))];
    }

    [Theory]
    [InlineData(60, 0)]
    [InlineData(5, 0)]
    [InlineData(5, 3)]
    public void A_piece_is_tapped_or_taken_up_alike_however_many_pictures_are_drawn_and_in_a_stutter(int pace, float stutter)
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowRoom(House.GetRoomData(0)!);
        var touch = GameRenderManager.Instance.CurrentArea!.Facilities.First().First<TapArea>()!;
        int taps = 0;
        touch.Tapped = () => taps++;
        GameRenderManager.Instance.ResetCamera(touch.WorldPosition.X);
        for (int i = 0; i < pace; i++) player.Step(1f / pace);
        var at = player.App.World.Camera.ToScreen(touch.WorldPosition + touch.Centre);

        player.Fingers.Down(at);
        player.Step(1f / pace + stutter);
        player.Fingers.Up(at);
        player.Step(1f / pace);
        Assert.Equal(1, taps);
        for (int i = 0; i < pace; i++) player.Step(1f / pace);

        player.Fingers.Down(at);
        player.Step(1f / pace + stutter);
        int frames = 0;
        while (UIManager.GetActiveUINum(CanvasLayer.Top) == 0 && frames < pace) { player.Step(1f / pace); frames++; }
        Assert.InRange(frames / (float)pace, 0.35f, 0.55f);
        Assert.Equal(1, taps);
        player.NoErrors();
    }

    /// <summary>A plain room may have no other wallpaper, but its own can be put up again.</summary>
    [Fact]
    public void A_cleared_room_gets_its_plain_wall_back()
    {
        using var player = new Player(empty: true);
        var room = House.GetRoomData(0)!;
        GameRenderManager.Instance.ShowRoom(room);
        player.Wait(0.5f);
        player.Tap("布置房间");
        for (int i = 0; i < 2; i++) player.Tap("清空");
        Assert.Equal((1, ""), (room.lv, room.ThemeBg));
        int rent = House.GetUnitRent(room);
        player.Tap("墙纸");
        player.TapAt(new(110, 1680));
        player.Wait(0.3f);
        Assert.Equal(rent + 2, House.GetUnitRent(room));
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
        for (int i = 0; i < 2; i++) player.TapAt(player.Middle("102"));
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
        player.Wait(1);
        player.CloseAll();
        GameRenderManager.Instance.ShowStorey(0);
        player.Wait(0.5f);
        for (int room = 1; room < 10; room++) Clean(player);
        Assert.Equal(10, House.GetLockRoomIndex());
        Assert.Equal("三四楼", RoomUpgrades.Build(10)!.Title);
        player.Tap("三四楼");
        player.Tap("开放");
        player.Wait(1);
        Assert.Equal("房间解锁", RoomUpgrades.Build(10)!.Title);
        Clean(player);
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
        player.See("1/8");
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

    [Fact]
    public void Who_lies_in_bed_has_its_blanket_over_him()
    {
        using var player = new Player();
        var lodger = House.GetAllLiveInLodgers().First();
        lodger.ResetStatusState(new() { ["BF301"] = new() { id = "BF301" } });
        lodger.ProceedFinal();
        GameRenderManager.Instance.ShowRoom(House.GetLodgerRoom(lodger.templateID)!);
        player.Wait(0.5f);
        Assert.True(IsCovered());
        lodger.ResetStatusState([]);
        player.Wait(0.5f);
        Assert.False(IsCovered());

        bool IsCovered() => player.App.World.All<Sprite>().Any(s => s.Picture.EndsWith("-cover", StringComparison.Ordinal));
    }

    [Fact]
    public void The_room_next_door_is_entered_by_a_touch()
    {
        using var player = new Player();
        player.Resize(1600, 900);
        GameRenderManager.Instance.ShowRoom(House.GetRoomData(0)!);
        player.Wait(1);
        player.TapAt(new(View.Seen.Right - 200, View.Height / 2));
        player.Wait(1);
        Assert.Same(House.GetRoomData(1), GameRenderManager.Instance.CurrentRoom);
        player.NoErrors();
    }

    [Fact]
    public void The_next_task_steps_back_in_a_room_once_it_has_been_read()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowRoom(GameManager.game.Apartment._rooms.First(r => r.Lodger > 0));
        player.Wait(1);
        player.See("前往");
        player.Wait(7);
        player.SeeNot("前往");
        player.Tap("next");
        player.See("前往");
        player.NoErrors();
    }
}
