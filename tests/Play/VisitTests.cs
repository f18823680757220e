using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using Lamplight.Tests.Server;
using InView = Lamplight.Game.Ui.InView;
using Motion = Lamplight.Game.Ui.Motion;

namespace Lamplight.Tests.Play;

public sealed class VisitTests
{
    static GameRenderManager Scene => GameRenderManager.Instance;
    static CharacterController Traveller => Scene._characterController!;

    static void Arrive(Player player)
    {
        player.Until(() => GameManager.Instance._visitMode, 8, "the friend's house");
        player.Wait(1);
    }

    /// <summary>To a friend by his card.</summary>
    internal static void Go(Player player, string friend)
    {
        player.Tap("好友");
        player.Tap(friend);
        player.Tap("拜访");
    }

    /// <summary>Where a talk asks something, the last answer lies there.</summary>
    static void Listen(Player player)
    {
        while (UIDialog.Shown != null) player.TapAt(new(540, 1833));
        player.Wait(0.2f);
    }

    /// <summary>Sends the traveller there and waits for him.</summary>
    static void Walk(Player player, Vector2 to)
    {
        player.TapAt(player.App.World.Camera.ToScreen(to));
        player.Until(() => !Traveller.IsWalking, 30, "the end of the way");
    }

    /// <summary>However far it is, over ground where nobody stands: people would only say hello.</summary>
    internal static void WalkFar(Player player, Vector2 to)
    {
        for (int ways = 0; !Traveller.IsNear(to); ways++)
        {
            Assert.True(ways < 40, $"he has come to {Traveller.Position} only");
            var aim = Vector2.Clamp(player.App.World.Camera.ToScreen(to), new(100, 300), new(980, 1600));
            var around = from x in Enumerable.Range(-8, 17) from y in Enumerable.Range(-8, 17) orderby x * x + y * y select aim + 40 * new Vector2(x, y);
            player.TapAt(around.First(at => player.App.World.TapAt(at) == null && player.App.HitTest(at) == null));
            player.Until(() => !Traveller.IsWalking, 30, "the end of the way");
        }
        player.Wait(0.3f);
    }

    /// <summary>The line has broken on his way, and he is quicker than the server, which has to be told anew where he goes.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Whoever_has_arrived_is_on_his_way_no_longer(bool fromFriend)
    {
        using var player = new Player();
        Motion.Less = player.IsFar = true;
        if (fromFriend)
        {
            GameManager.network.VisitGetData("N0001");
            Arrive(player);
        }
        GameManager.network.VisitGetData("N0002");
        player.Wait(1);
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Step();
        player.TapAt(new(540, 960));
        player.Wait(1);
        Assert.Equal(("N0002", null), (GameManager.Instance._visitGame?._uuid, GameManager.Instance._visitNext));
        player.SeeNot("先送你回家");
        player.NoErrors();
    }

    /// <summary>It has broken once more before the server has answered where he goes.</summary>
    [Fact]
    public void Whoever_is_taken_home_is_on_his_way_no_longer()
    {
        using var player = new Player();
        Motion.Less = player.IsFar = true;
        GameManager.network.VisitGetData("N0002");
        player.Wait(1);
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Step();
        player.CutLine();
        player.TapAt(new(540, 960));
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Wait(1);
        player.See("先送你回家");
        Assert.Null(GameManager.Instance._visitNext);
        player.NoErrors();
    }

    [Fact]
    public void The_shortest_tap_sends_the_traveller_on_his_way()
    {
        using var player = new Player();
        SampleHouse.Visit();
        Arrive(player);
        Listen(player);
        var from = Traveller.Position;
        // Another finger rests on the screen.
        player.Fingers.Down(new(1000, 60), 1);
        player.Step();
        player.Fingers.Down(new(300, 1500));
        player.Fingers.Up(new(300, 1500));
        player.Wait(1);
        Assert.True(Vector2.Distance(from, Traveller.Position) > 0.5f);
    }

    sealed class Comes(Action how) : Node { protected override void Tick() => how(); }

    [Fact]
    public void Who_comes_under_the_finger_at_the_last_moment_does_not_keep_the_traveller()
    {
        using var player = new Player();
        SampleHouse.Visit();
        Arrive(player);
        Listen(player);
        var free = Enumerable.Range(0, 8).Select(i => new Vector2(200, 1300 + 40 * i)).First(at => player.App.World.TapAt(at) == null);
        player.App.Root.Add(new Comes(() => People.All.First().Add(new TapArea { Size = new(100, 100) })));
        player.TapAt(free);
        Assert.True(Traveller.IsWalking);
        player.NoErrors();
    }

    [Fact]
    public void No_touch_sends_the_traveller_through_a_wall()
    {
        using var player = new Player();
        SampleHouse.Visit();
        Arrive(player);
        Listen(player);
        player.Resize(1280, 720);
        player.Tap("去哪儿");
        player.Tap("1楼");
        player.Tap("through");
        player.Wait(1);
        var room = Scene.CurrentArea!.File;
        foreach (float x in new[] { View.Seen.Right - 60, View.Seen.Left + 60 })
        {
            player.TapAt(new(x, 1200));
            Assert.True(Traveller.IsWalking);
            player.Until(() => !Traveller.IsWalking, 30, "the end of the way");
            // All of him stays in the picture.
            Assert.InRange(Traveller.Position.X, room.left + 0.8f, room.right - 0.8f);
        }
        player.NoErrors();
    }

    [Fact]
    public void The_kitten_that_knows_about_thieves_talks_to_nobody_but_the_owner()
    {
        using var player = new Player();
        var own = GameManager.selfGame;
        own.ResetTutorial(own.GetTutorialStr().Remove((int)EnumTutorial.Patrol - 1, 1).Insert((int)EnumTutorial.Patrol - 1, "0"));
        own._history.ApartmentStealCount_History = 2;
        own._work.Init(new() { [nameof(WorkType.patrol)] = 0 }, 0);
        SampleHouse.Visit();
        Arrive(player);
        Listen(player);
        var kitten = AgentNPCData.Find(GameManager.game, "NPC0149")!;
        player.Until(() => kitten.Arriving, 30, "the kitten");
        player.Wait(0.5f);
        player.Picture("visit-kitten");
        player.Touch(kitten);
        player.See("我只跟公寓主人说话哦");
        player.NoErrors();
    }

    [Fact]
    public void What_was_written_at_a_friends_outlasts_a_broken_line()
    {
        using var player = new Player();
        SampleHouse.Visit();
        Arrive(player);
        Listen(player);
        player.Own(me => me.Send("CHAT_MSG", new ChatMsgData { c = ChatMsgData.Private, fid = "N0002", ms = player.Server.Now, msg = "汤好了" }));
        player.Wait(1);
        player.Tap("回复");
        player.Tap("写点什么");
        player.Type("这就来");
        player.Press(Key.Enter);
        player.Wait(0.5f);
        player.CutLine();
        player.Until(() => !GameManager.Instance._visitMode, 20, "the way home");
        Assert.Equal(["汤好了", "这就来"], GameManager.storage.GetChat("N0002")!.msg.Select(m => m.msg).Take(2));
    }

    [Fact]
    public void It_is_as_late_at_a_friends_as_at_home_when_the_window_comes_back()
    {
        using var player = new Player();
        SampleHouse.Visit();
        Arrive(player);
        player.App.SetFocus(false);
        player.WaitHours(0.7f);
        player.App.SetFocus(true);
        player.Wait(0.5f);
        Assert.True(GameManager.game._time.IsNight);
        player.NoErrors();
    }

    [Fact]
    public void What_happens_at_home_is_told_there()
    {
        using var player = new Player();
        SampleHouse.Visit();
        Arrive(player);
        Listen(player);
        player.Own(me => me.Send("SCHEME_RESULT", new SCHEME_RESULT_Data { actId = "HD01" }));
        player.Wait(0.5f);
        Assert.Null(UIActivityResult.Shown);
        player.Tap("回家");
        player.Wait(0.5f);
        player.See("玩得开心吗");
        player.NoErrors();
    }

    [Fact]
    public void The_player_takes_the_tram_to_a_friend_walks_about_and_comes_home()
    {
        using var player = new Player();
        player.Tap("地图");
        player.Tap(ConfigManager.Instance.GetCfgArea(EnumArea.Visit)!.Name);
        player.Wait(2);
        player.Picture("station");
        player.Tap("nest");
        player.Wait(1);
        player.Picture("station-egg");
        player.Tap("收下");
        player.Tap("door");
        player.Wait(1);
        player.Picture("visit-start");
        player.Tap("不急的老梁");
        player.Tap("出发");
        player.Wait(1);
        player.Picture("visit-door");
        player.Wait(1.2f);
        player.Picture("visit-curtain");
        player.Wait(1);
        player.Picture("visit-ride");
        Arrive(player);
        player.See("鞋不用换，天不用赶，汤不用抢。");
        player.Picture("visit-greeting");
        Listen(player);
        player.Picture("visit-hall");
        var from = Traveller.Position;
        // People would only say hello.
        player.TapAt(Enumerable.Range(0, 8).Select(i => new Vector2(200, 1300 + 40 * i)).First(at => player.App.World.TapAt(at) == null && player.App.HitTest(at) == null));
        player.Wait(0.7f);
        player.Picture("visit-walk");
        player.Wait(4);
        Assert.True(Traveller.Position.X < from.X);
        player.Tap("去哪儿");
        player.Picture("visit-menu");
        player.Tap("2楼");
        player.Wait(1);
        player.Picture("visit-floor");
        // Beside the wall there is only the shaft of the lift to stand on.
        float ground = Traveller.Position.Y;
        Walk(player, new(1.25f, ground + 3));
        Assert.Equal(ground, Traveller.Position.Y, 0.1f);
        player.Tap("去哪儿");
        var storey = UIVisitGuest.Shown!.All<Pressable>().Single(part => part.Says == "2楼").ScreenRect;
        Assert.InRange(UIVisitGuest.Shown!.All<Picture>().Single(mark => mark.Source == "visit/here").ScreenRect.Bottom, storey.Top, storey.Bottom);
        player.Tap("天台");
        player.Wait(1);
        player.Picture("visit-roof");
        // Down the stairs he comes out on the lowest corridor, not between two of them.
        player.Tap("through");
        player.Wait(0.5f);
        Assert.Equal(AreaFloor.DoorAt(0).Y, Traveller.Position.Y, 0.3f);
        player.Tap("去哪儿");
        player.Tap("天台");
        player.Tap("送蛋");
        player.Picture("visit-gift");
        player.Tap("nest");
        player.Tap("装修得不错嘛~");
        player.Tap("放下");
        player.Picture("visit-given");
        player.Press(Key.Escape);
        player.Picture("visit-leave");
        player.Tap("坐车回家");
        player.Wait(1);
        Assert.True(GameManager.SelfSave);
        Assert.Equal(EnumArea.Visit, Scene.CurrentAreaType);
        player.Picture("visit-back");
        player.NoErrors();
    }

    [Fact]
    public void A_chest_opens_when_the_needle_stands_right_and_is_gone_when_it_does_not()
    {
        using var player = new Player();
        Go(player, "收门铃的阿铃");
        Arrive(player);
        Listen(player);
        // One touch leads there and opens it.
        player.Tap("chest");
        player.Until(() => UIOpenChestGame.Shown != null, 30, "the end of the way");
        player.Wait(0.5f);
        player.Picture("chest-game");
        player.TapAt(new(540, 1850));
        player.Wait(0.5f);
        Assert.Null(UIOpenChestGame.Shown);
        player.Tap("open");
        player.Tap("开始");
        var game = UIOpenChestGame.Shown!;
        // Whoever taps twice does not stop it at once.
        player.TapAt(new(540, 1636));
        player.Wait(0.5f);
        player.Picture("chest-swing");
        player.Until(() => MathF.Abs(game.Angle) < 4, 5, "the needle in the middle");
        player.TapAt(new(540, 1500));
        player.Wait(0.5f);
        player.Picture("chest-opens");
        // Whoever leaves now has had his try, but nobody hears of the prize before the chest is open.
        Assert.Equal(1, GameManager.game._visitChestNum);
        player.SeeNot("收下");
        player.Wait(1);
        player.Picture("chest-won");
        player.Wait(1.8f);
        player.Picture("chest-gift");
        player.Tap("收下");
        player.Picture("chest-glad");
        // The next friend calls, and he rides straight on: on the tram he is nobody's guest.
        player.Own(me => me.Send("CHAT_MSG", new ChatMsgData { c = ChatMsgData.Private, fid = "N0002", ms = player.Server.Now, msg = "汤好了" }));
        player.Wait(1);
        player.Tap("回复");
        player.TapAt(InView.MiddleOf(UIChat.Shown!.All<UIChatItem>().Last().First<Lamplight.Game.Ui.Avatar>()!));
        player.Tap("拜访");
        player.Until(() => Scene.CurrentAreaType == EnumArea.VisitLoad, 5, "the tram");
        player.Wait(1);
        player.Picture("visit-ride-on");
        player.SeeNot("送蛋");
        player.NoErrors();
    }

    [Fact]
    public void The_host_reads_his_guest_book_opens_eggs_and_chooses_new_looks()
    {
        using var player = new Player();
        player.Own(me =>
        {
            me.Get<GuestBook>().Note("N0001", VisitActionEnum.VISIT, VisitResultEnum.SUCCESS, player.Server.Now - 7_200_000);
            me.Get<GuestBook>().Note("N0003", VisitActionEnum.TREASURE, VisitResultEnum.FAIL, player.Server.Now - 60_000);
            me.Get<GuestBook>().Take(new InfoFriend { fid = "N0001", nm = "赖床的阿柚" }, "VG002", "你家沙发比我家枕头还软，我躺着参观的。", player.Server.Now);
            me.Get<GuestBook>().Take(new InfoFriend { fid = "N0003", nm = "收门铃的阿铃" }, "VG001", "", player.Server.Now);
            me.Get<Switches>().Unlock(("S34", "XJL003"), ("S33", "WJXX002"));
        });
        player.Wait(0.5f);
        Scene.ResetCamera(36);
        player.Wait(0.5f);
        player.Picture("host-fairy");
        player.Tap("fairy");
        player.Picture("host-menu");
        player.Tap("留言簿");
        player.Tap("收到的蛋");
        player.Picture("guest-eggs");
        player.Tap("赖床的阿柚");
        player.Wait(1.5f);
        player.Picture("guest-egg");
        player.Tap("egg");
        player.Wait(1.2f);
        player.Picture("guest-egg-open");
        player.Wait(1.5f);
        player.Picture("guest-egg-gift");
        player.Tap("收下");
        player.Tap("谁来过");
        player.Picture("guest-log");
        // Somebody comes while he reads.
        player.SeeNot("不急的老梁");
        player.Own(me => me.Get<GuestBook>().Note("N0002", VisitActionEnum.VISIT, VisitResultEnum.SUCCESS, player.Server.Now));
        player.See("不急的老梁");
        player.Press(Key.Escape);
        player.Tap("欢迎语");
        player.Picture("host-welcome");
        player.TapAt(InView.MiddleOf(player.App.Canvas(CanvasLayer.Top).First<TextField>()!));
        player.App.Input.KeyDown(Key.A, KeyMods.Control);
        player.Type("进来坐坐");
        player.Tap("挂上");
        Assert.Contains(UIVisitHost.Shown!.All<Lamplight.Game.Ui.ListRow>(), row => row.Note == "进来坐坐");
        player.Tap("换小精灵");
        player.Picture("host-fairies");
        player.Tap("XJL003");
        player.Tap("就请它");
        player.Press(Key.Escape);
        player.Tap("旅人衣帽间");
        player.Tap("WJXX002");
        player.Tap("就穿这身");
        player.Picture("host-looks");
        Assert.Equal(("XJL003", "WJXX002"), (GameManager.selfGame._visitFairy, GameManager.selfGame._visitAgent));
        player.NoErrors();
    }

    [Fact]
    public void Whoever_looks_for_one_friend_rides_to_him_and_not_to_a_stranger()
    {
        using var player = new Player();
        player.Tap("地图");
        player.Tap(ConfigManager.Instance.GetCfgArea(EnumArea.Visit)!.Name);
        player.Wait(1);
        player.Tap("door");
        player.Tap("找名字或玩家id");
        player.Type("老梁");
        player.Tap("出发");
        Arrive(player);
        Assert.Equal("慢慢来大楼", GameManager.game._nickName);
    }

    [Fact]
    public void A_stranger_who_is_found_can_be_asked_to_be_a_friend()
    {
        using var player = new Player();
        var other = new RawClient(player.Server).Login("other");
        player.Tap("地图");
        player.Tap(ConfigManager.Instance.GetCfgArea(EnumArea.Visit)!.Name);
        player.Wait(1);
        player.Tap("door");
        EventController.Invoke(EnumEvent.OnRandomIdRecive, "");
        Arrive(player);
        player.See("样板公寓");
        Listen(player);
        player.Picture("visit-sample");
        player.Tap("送蛋");
        player.Picture("visit-sample-gift");
        player.Press(Key.Escape);
        player.Tap("回家");
        player.Wait(1);
        player.Tap("door");
        player.Tap("出发");
        Arrive(player);
        player.See("门没锁，灯亮着，请慢慢上楼。");
        Assert.Equal(("100002", 2), (GameManager.game._uuid, GameManager.selfGame._visitRandNum));
        player.TapAt(new(540, 1500));
        player.Wait(0.5f);
        player.Picture("visit-stranger");
        player.Tap("加个好友吧~");
        player.TapAt(new(540, 1500));
        player.Wait(0.5f);
        player.See("请求已发送");
        Assert.NotNull(other.Last("INFO_FRIEND_INVITE"));
        player.NoErrors();
    }

    [Fact]
    public void A_guest_goes_through_doors_and_talks_with_lodgers_but_touches_nothing()
    {
        using var player = new Player();
        var own = GameManager.selfGame;
        own.Apartment._missions = [new() { key = "one" }, new() { key = "two" }];
        Go(player, "不急的老梁");
        Arrive(player);
        Listen(player);

        // The player's own money and wishes go on.
        GameManager.network.CustomMessageHandle("""{"event":"CURRENCY_MULTI","data":{"multi":{"M1":77}}}""");
        GameManager.network.CustomMessageHandle("""{"event":"MISSION_ACCEPTED_DEL","data":{"key":"one","ret":1}}""");
        Assert.Equal(77, UIProp.Owned("M1"));
        Assert.Equal("two", Assert.Single(own.Apartment._missions).key);

        player.Tap("去哪儿");
        player.Tap("1楼");
        player.Tap("through");
        player.Wait(0.5f);
        player.Picture("visit-room");
        player.Tap("through");
        Assert.Equal(EnumArea.Floor, Scene.CurrentAreaType);
        player.Tap("through");
        Assert.Equal(0, Scene.CurrentRoom?.id);
        GameManager.game._dorms["CH001"] = new() { lv = 3 };
        GameManager.game.SetDormBuild(new() { bt = "tub", lv = 1 });
        foreach (var area in new[] { EnumArea.Workshop, EnumArea.Garden, EnumArea.CatHouse })
        {
            player.Tap("去哪儿");
            player.Tap("大厅");
            var (hall, door) = (GameManager.map.GetMap(EnumArea.Hall)!, GameManager.map.GetMap(EnumArea.Hall)!.GetTargetAccess(area)!);
            WalkFar(player, hall.GetPositionByMapTile((door.x, door.y)));
            player.Tap("through");
            player.Wait(0.7f);
            player.Picture($"visit-{area}".ToLowerInvariant());
            foreach (var thing in player.App.World.All<TapArea>().Where(t => t.Parent is Fixture).Take(6)) player.TapAt(player.App.World.Camera.ToScreen(thing.WorldPosition + thing.Centre));
            Assert.Equal(area, Scene.CurrentAreaType);
            Assert.Equal(0, UIManager.GetActiveUINum(CanvasLayer.Top));
            if (area == EnumArea.Garden) player.See("别人家");
        }
        // His clerks live as he has built for them.
        Assert.Equal(["3", "1"], new[] { "CH001", "tub" }.Select(thing => ((Fixture)player.App.World.Find(thing)!).State));
        // What they eat is the host's business.
        var bowl = player.App.World.Find("bowl")!.Position;
        WalkFar(player, bowl);
        player.TapAt(player.App.World.Camera.ToScreen(bowl + new Vector2(0, 0.3f)));
        player.Until(() => player.Texts().Any(t => t.Contains("还是让公寓主人来送吧~")), 5, "the word about the bowl");
        player.Tap("去哪儿");
        player.Tap("大厅");
        player.Wait(0.5f);
        AgentLodgerData? lodger = null;
        for (int ways = 0; lodger == null; ways++)
        {
            Assert.True(ways < 20);
            AgentRender? stays = null;
            player.Until(() => (stays = GameManager.game.Apartment.GetAllLiveInLodgers().Where(l => l is { Arriving: true, state: AgentData.State.Normal }).Select(People.Find).FirstOrDefault(l => l != null)) != null, 60, "somebody who stays");
            WalkFar(player, stays!.Position);
            lodger = GameManager.game.Apartment.GetAllLiveInLodgers().FirstOrDefault(l => l.IsHint == AgentData.HintType.Chat);
        }
        player.Picture("visit-met");
        player.Touch(lodger);
        player.Wait(0.5f);
        player.Picture("visit-talk");
        Listen(player);
        // An intruder of this house is not his business.
        var boar = GameManager.game.Apartment.AddNegativeNPC(new() { cid = "BN201", gid = "boar", hp = 100 })!;
        player.Until(() => People.Find(boar) != null, 5, "the boar");
        player.Touch(boar);
        player.Wait(0.3f);
        player.Picture("visit-boar");
        player.See("你打不到我 哼~");
        Assert.Equal(100, boar.Total);
        player.NoErrors();

        // At home there is nobody to whom he could give it.
        player.Tap("送蛋");
        player.CutLine();
        player.Until(() => GameManager.SelfSave, 5, "home");
        player.Wait(0.5f);
        player.See("连线断了");
        player.Wait(5);
        Assert.True(GameManager.SelfSave);
        Assert.Null(UIVisitGuestGift.Shown);
        Assert.Null(UICharacterBubble.Shown);
        Assert.NotNull(UIApartment.Shown);
    }

    [Fact]
    public void The_telescope_shows_the_town_from_near()
    {
        using var player = new Player();
        Scene.ShowArea(EnumArea.Roof);
        Scene.ResetCamera(5);
        player.Wait(1);
        player.Picture("roof-telescope");
        player.Tap("telescope");
        player.Picture("telescope");
        var panel = UIWatching.Shown!;
        var town = panel.All<Picture>().First(p => p.Source.StartsWith("visit/view-town"));
        player.Fingers.Down(new(540, 800));
        player.Fingers.Move(new(700, 800));
        player.Step();
        player.Fingers.Move(new(1060, 900));
        player.Wait(2);
        Assert.InRange(town.Position.X, -540, -120);
        player.Fingers.Up(new(1060, 900));
        player.Step();
        float before = town.Position.X;
        player.Wait(0.5f);
        Assert.Equal(before, town.Position.X);
        player.Picture("telescope-right");

        // Wherever the glass has been carried, what lies under it comes nearer and nothing else.
        var glass = panel.All<Element>().First(e => e.Name == "glass");
        Vector2 Under() => (glass.Position - town.Position) / town.Scale;
        void Zoom(float by)
        {
            var slider = panel.All<Lamplight.Game.Ui.Slider>().First().ScreenRect;
            player.Drag(new(slider.MidX, slider.MidY), new(slider.MidX + by, slider.MidY));
        }
        player.Drag(new(glass.ScreenRect.MidX, 900), new(540, 900));
        Zoom(0);
        player.Drag(new(540, 900), new(380, 800));
        var seen = Under();
        Zoom(40);
        Assert.InRange(Vector2.Distance(seen, Under()), 0, 1);
        player.Picture("telescope-near");
        player.Press(Key.Escape);
        player.NoErrors();
    }
}
