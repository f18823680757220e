using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class KitchenTests
{
    static ApartmentData House => GameManager.game.Apartment;

    /// <summary>Goes there, and touches a thing.</summary>
    internal static void GoTo(Player player, EnumArea area, string thing)
    {
        var scene = GameRenderManager.Instance.ShowArea(area);
        GameRenderManager.Instance.ResetCamera(scene[thing]!.Position.X);
        player.Wait(0.5f);
        player.Tap(thing);
    }

    [Fact]
    public void A_full_fridge_feeds_its_lodger()
    {
        using var player = new Player();
        var room = House.LodgerGet("L004")!.Room!;
        GameRenderManager.Instance.ShowRoom(room);
        player.Wait(1);
        player.Picture("kitchen-room");
        GameRenderManager.Instance.ResetCamera(12);
        player.Wait(0.3f);
        player.Tap("fridge");
        player.Picture("kitchen-fridge");
        // A snack may be dropped on the fridge itself.
        int served = room.foodCount;
        var snack = player.App.Canvas(CanvasLayer.Top).All<Carry>().First().Above<UIProp>()!;
        player.Drag(InView.MiddleOf(snack), new(760, 640));
        player.Wait(0.4f);
        Assert.Equal(served + 1, room.foodCount);
        int before = room.foodCount, there = GameManager.game._bag.GetTypeProps(PropType.LodgerSnack).Sum(p => p.itemNum);
        player.Tap("一键放满");
        player.Picture("kitchen-fridge-full");
        int stored = Math.Min(StaticData.ROOM_FRIDGE_LIMIT - before, there);
        Assert.True(stored > 0);
        Assert.Equal(before + stored, room.foodCount);
        Assert.Equal(there - stored, GameManager.game._bag.GetTypeProps(PropType.LodgerSnack).Sum(p => p.itemNum));
        // What was put in too many is taken out as quickly.
        var first = InView.MiddleOf(UIFridge.Shown!.All<UIProp>().First(cell => cell.Says != "" && cell.Above<GridView<UIProp>>() != null));
        for (int i = 0; i < 3; i++) player.TapAt(first);
        Assert.Equal(before + stored - 3, room.foodCount);
        player.Tap("一键放满");
        Assert.Equal(before + stored, room.foodCount);
        foreach (var food in GameManager.game._bag.GetTypeProps(PropType.LodgerSnack).ToList()) GameManager.game._bag.UpdateBagItemNumByTemplate(food.itemType, 0);
        player.Wait(0.3f);
        player.Picture("kitchen-fridge-empty");
        player.Tap("看看别人");
        player.Picture("kitchen-fridge-people");
        player.Own(me => me.Get<Lamplight.Server.Lodgers>().Find("L004")!.sat = 10);
        player.WaitHours(0.3f);
        Assert.True(room.foodCount < before + stored);
        player.NoErrors();
    }

    [Fact]
    public void Snacks_are_cooked_from_what_the_bag_holds()
    {
        using var player = new Player();
        var refused = new List<string>();
        player.Server.Logged += refused.Add;
        var bag = GameManager.game._bag;
        GoTo(player, EnumArea.Hall, "food");
        player.Picture("kitchen-cookbook");
        int snacks = bag.GetPropAmount("F1003"), honey = bag.GetPropAmount("MT304");
        player.Tap("谁爱吃");
        player.Tap("下锅");
        player.Picture("kitchen-cookbook-pan");
        player.Tap("开火");
        player.Picture("kitchen-cookbook-fire");
        player.Wait(1.4f);
        player.Picture("kitchen-cookbook-done");
        Assert.Equal((snacks + 1, honey - 1), (bag.GetPropAmount("F1003"), bag.GetPropAmount("MT304")));
        player.NoErrors();

        // A forged order of something unknown, of nothing or of less than nothing changes nothing.
        foreach (var order in new OrderedDictionary<string, int>[] { new() { ["F1004"] = 1 }, [], new() { ["F1003"] = -3 }, new() { ["F1003"] = 1, ["F1002"] = 900 } })
        {
            refused.Clear();
            GameManager.network.FoodMake(order);
            player.Wait(0.2f);
            Assert.NotEmpty(refused);
            Assert.Equal((snacks + 1, honey - 1), (bag.GetPropAmount("F1003"), bag.GetPropAmount("MT304")));
        }
    }

    [Fact]
    public void One_touch_cooks_all_and_another_fills_every_fridge()
    {
        using var player = new Player();
        GoTo(player, EnumArea.Hall, "food");
        var rooms = GameManager.game.Apartment._rooms.FindAll(r => r.Lodger != 0);
        int Stored() => rooms.Sum(r => r.foodCount);
        int stored = Stored(), snacks = GameManager.game._bag.GetTypeProps(PropType.LodgerSnack).Sum(p => p.itemNum);
        player.Tap("最多");
        player.See("材料不够");
        // He takes some out as quickly as he can, and puts them back.
        var pan = UICookBook.Shown!.All<UIProp>().First(food => food.Says != "");
        int portions = int.Parse(pan.Amount);
        for (int i = 0; i < 3; i++) player.TapAt(player.Middle("less"));
        Assert.Equal(portions - 3, int.Parse(pan.Amount));
        player.Tap("最多");
        player.Tap("开火");
        player.Wait(3);
        player.Tap("收下");
        player.Wait(1);
        player.Picture("kitchen-fill");
        player.Tap("放满全楼冰箱");
        player.Picture("kitchen-filled");
        Assert.Equal(Math.Min(rooms.Count * StaticData.ROOM_FRIDGE_LIMIT, stored + snacks + 24), Stored());
        // Whoever eats makes room for more.
        player.Own(me => me.Get<Lamplight.Server.Bag>().Add("F1003", 200));
        player.Tap("放满全楼冰箱");
        int full = Stored();
        player.Until(() => Stored() < full, 300, "somebody eats");
        player.Tap("放满全楼冰箱");
        Assert.Equal(full, Stored());
        player.NoErrors();
    }

    [Fact]
    public void What_is_sold_meanwhile_is_not_cooked()
    {
        using var player = new Player();
        GoTo(player, EnumArea.Hall, "food");
        var bag = GameManager.game._bag;
        int snacks = bag.GetPropAmount("F1003"), honey = bag.GetPropAmount("MT304");
        player.Tap("最多");
        player.Own(me => me.Get<Lamplight.Server.Bag>().Take("MT304", honey / 2));
        player.Wait(0.3f);
        player.Tap("开火");
        player.Wait(2);
        Assert.Equal((snacks + honey - honey / 2, 0), (bag.GetPropAmount("F1003"), bag.GetPropAmount("MT304")));
        player.NoErrors();
    }

    [Fact]
    public void Who_starves_is_offered_food_and_smiles_as_soon_as_he_eats_at_home()
    {
        using var player = new Player(developer: true);
        var cook = GameManager.game.Apartment.LodgerGet("L004")!;
        foreach (var place in cook.Room!.food.Keys.ToList()) GameManager.network.RoomDelFood(cook.Room.id, place);
        GameManager.network.TestEval(TestCommand.SubLodgerSatiety, "L004", "100");
        player.Step();
        Assert.True(cook.IsSick);
        GiveTests.Choose(player, "L004", "送吃的");
        player.Picture("kitchen-hungry");
        player.See("小吃");
        player.Press(Key.Escape);
        GameRenderManager.Instance.ShowRoom(cook.Room);
        GameRenderManager.Instance.ResetCamera(12);
        player.Wait(0.5f);
        player.Tap("fridge");
        player.Tap("一键放满");
        player.Until(() => !cook.IsSick, 90, "a smile");
        player.NoErrors();
    }

    [Fact]
    public void The_task_for_snacks_counts_what_is_cooked()
    {
        using var player = new Player();
        TaskWayTests.Follow(player, 202);
        player.Wait(0.8f);
        player.Picture("kitchen-task");
        Assert.Single(UICookBook.Shown!.All<Hand>());
        for (int i = 0; i < 3; i++) player.Tap("下锅");
        Assert.Empty(UICookBook.Shown!.All<Hand>());
        player.Tap("开火");
        player.Wait(4);
        player.CloseAll();
        // Of the tasks of a day, which are drawn by lot, it need not be one; of the season's it always is.
        player.Tap("神灯");
        player.Picture("kitchen-task-done");
        Assert.Equal(3, GameManager.selfGame._achive.GetAchiveStat("S1201_PW", AchiveType.LampTask));
        player.NoErrors();
    }

    [Fact]
    public void The_counter_of_the_hall_buys_snacks()
    {
        using var player = new Player();
        TaskWayTests.Follow(player, 1);
        player.Wait(1);
        player.Picture("kitchen-hall");
        // Touches what the hand points at.
        player.TapAt(App.Current.World.Camera.ToScreen(GameRenderManager.Instance.CurrentArea!.First<Hand>()!.Above<Board>()!.WorldPosition));
        player.Wait(0.6f);
        var cell = player.App.Canvas(CanvasLayer.Top).All<UIProp>().First(c => c.Id == "F1003").ScreenRect;
        int money = GameManager.game.Money, snacks = GameManager.game._bag.GetPropAmount("F1003");
        player.TapAt(new(cell.MidX, cell.MidY));
        player.Wait(1.8f);
        player.Picture("kitchen-sell");
        Assert.Equal(snacks - 1, GameManager.game._bag.GetPropAmount("F1003"));
        Assert.True(GameManager.game.Money > money);
        var purse = UIFoodSell.Shown!.All<Purse>().Single();
        Assert.Equal(money, purse.Amount);
        player.Tap($"+{GameManager.game.Money - money}");
        // He leaves and comes again while it flies.
        player.Press(Key.Escape);
        UIFoodSell.Show();
        player.Wait(1.5f);
        Assert.Equal(GameManager.game.Money, purse.Amount);
        // A button that is held down may ask for more than there is before the server has answered.
        player.Own(me => me.Get<Lamplight.Server.Bag>().Take("F1003", snacks - 2));
        player.Wait(0.5f);
        for (int taps = 0; taps < 2; taps++)
        {
            player.Fingers.Down(new(cell.MidX, cell.MidY));
            player.Fingers.Slip(new(cell.MidX, cell.MidY));
        }
        player.Wait(0.5f);
        player.SeeNot("这件事没有办成");
        Assert.Equal(0, GameManager.game._bag.GetPropAmount("F1003"));
        // Nor do quick touches sell what comes to its place.
        var next = player.App.Canvas(CanvasLayer.Top).All<UIProp>().First(c => c.ScreenRect == cell).Id;
        player.Own(me => me.Get<Lamplight.Server.Bag>().Take(next, GameManager.game._bag.GetPropAmount(next) - 2));
        player.Wait(0.5f);
        snacks = Snacks();
        for (int i = 0; i < 4; i++) player.TapAt(new(cell.MidX, cell.MidY));
        player.Wait(0.5f);
        Assert.Equal(snacks - 2, Snacks());
        player.NoErrors();

        static int Snacks() => GameManager.game._bag.GetTypeProps(PropType.LodgerSnack).Sum(p => p.itemNum);
    }

    [Fact]
    public void Who_wishes_to_eat_with_somebody_is_invited_with_him()
    {
        using var player = new Player();
        GameManager.storage.RecordChatRecipe(4, "DH00407");
        var (dish, other) = (ConfigManager.Instance.GetCfgFoodByRecipe("F2001")!, House.LodgerGet("L037")!);
        GameManager.game._wishTasks.Add(new() { lid = "L004", tid = other.template, wid = "TW2001", rid = dish.recipeId });
        GoTo(player, EnumArea.ServeRoom, "kitchen");
        player.Tap("笔记");
        player.Picture("kitchen-notes");
        player.See("聊起过");
        player.Press(Key.Escape);
        House.LodgerGet("L010")!.ResetStatusState(new() { ["BF202"] = new() });
        player.Tap("谁来吃");
        player.Picture("kitchen-guests-wish");
        player.Tap("不舒服");
        player.Picture("kitchen-guests-ill");
        player.Tap(House.LodgerGet("L010")!.Name);
        player.See($"对{House.LodgerGet("L010")!.Name}有用的菜");
        player.Picture("kitchen-serve-ill");
        player.Tap("谁来吃");
        player.Tap($"{House.LodgerGet("L004")!.Name}和{other.Name}");
        player.Picture("kitchen-serve-wish");
        player.See($"想和{other.LodgerConfig.Name}一起吃");
        player.Tap("开火");
        player.CutLine();
        player.Wait(3.5f);
        player.Tap("去邀请");
        player.Wait(10);
        Assert.Equal(AgentData.State.TreatOther, House.LodgerGet(other.template)!.state);
        player.NoErrors();
    }

    [Fact]
    public void A_wish_for_a_meal_is_granted_as_soon_as_the_table_is_free()
    {
        using var player = new Player();
        var dish = ConfigManager.Instance.GetCfgFoodByRecipe("F2001")!;
        player.Own(me => { foreach (var (material, each) in dish.needItems) me.Get<Lamplight.Server.Bag>().Add(material, 2 * each); });
        GameManager.game._wishTasks.Add(new() { lid = "L004", tid = "L037", wid = "TW2001", rid = dish.recipeId, bms = 1 });
        House.StartCookServe(dish.recipeId, ["L010"]);
        player.Tap("心愿");
        player.Tap(ConfigManager.Instance.GetCfgProp(dish.foodId)!.Name);
        player.Tap("请他们吃");
        player.See("食堂里还有人在吃饭");
        player.Until(() => !House.IsServeAvaliable, 90, "the end of the meal");
        player.Tap("请他们吃");
        Assert.Equal(["L004", "L037"], House._lodgerServeId);
        player.NoErrors();
    }

    [Fact]
    public void Soup_is_drunk_at_the_table()
    {
        using var player = new Player();
        var dish = ConfigManager.Instance.GetCfgFoodByRecipe("F2002")!;
        player.Own(me =>
        {
            me.Get<Lamplight.Server.Switches>().Unlock((Opens.Dish, dish.recipeId));
            foreach (var (material, each) in dish.needItems) me.Get<Lamplight.Server.Bag>().Add(material, each);
        });
        GameRenderManager.Instance.ShowArea(EnumArea.ServeRoom);
        House.StartCookServe(dish.recipeId, ["L004"]);
        player.Wait(6);
        player.Picture("kitchen-soup");
        Assert.Equal("jichu/he", People.Find(House.LodgerGet("L004")!)!.First<Figure>()!.Player!.Current(0)!.Name);
        player.NoErrors();
    }

    [Fact]
    public void A_room_has_one_fridge()
    {
        using var player = new Player(empty: true);
        var room = House.LodgerGet("L037")!.Room!;
        GameRenderManager.Instance.ShowRoom(room);
        player.Wait(1);
        player.Picture("kitchen-own-fridge");
        var scene = GameRenderManager.Instance.CurrentArea!;
        Assert.False(scene["fridge"]!.Active);
        player.Touch(scene.Facilities.First(piece => piece.Id == FacilityView.Fridge));
        player.See("温小满的冰箱");
    }

    [Fact]
    public void A_dish_for_guests_can_be_learnt_before_its_pond_is_found()
    {
        using var player = new Player();
        GoTo(player, EnumArea.ServeRoom, "kitchen");
        player.Tap("治不舒服");
        player.Picture("kitchen-serve-locked");
        player.Tap("learn-F2006");
        player.See("解锁\n慢鳗蛋塔?");
        player.Picture("kitchen-serve-learn");
        player.Tap("解锁");
        player.Wait(0.5f);
        player.See("学会了");
        Assert.True(GameManager.selfGame._switchData.IsTargetSwitchUnlocked("F2006"));
        player.Own(me => me.Get<Lamplight.Server.Purse>().Pay(Coins.Bananas, GameManager.game.Money));
        Assert.All(UICookServe.Shown!.All<Price>(), price => Assert.True(price.TooDear));
        player.NoErrors();
    }

    [Fact]
    public void Whatever_a_dish_takes_can_be_touched_however_much_there_is_of_it()
    {
        using var player = new Player();
        var row = new UICookBookItem(_ => { }, _ => { }, null, "开火", _ => { }).Box(46, 400, 988, 316);
        player.App.Canvas(CanvasLayer.Top).Add(row);
        foreach (var dish in player.Server.Tables._cfgFoods)
        {
            row.Show(dish, false, _ => 123_456_789);
            player.Step();
            Assert.Equal(dish.needItems.Count, row.All<UICookBookMat>().Count(thing => player.App.HitTest(InView.MiddleOf(thing)) == thing));
        }
    }

    [Fact]
    public void Guests_eat_in_the_serve_room()
    {
        using var player = new Player();
        GoTo(player, EnumArea.ServeRoom, "kitchen");
        player.Picture("kitchen-serve");
        player.Tap("开火");
        player.Wait(3.5f);
        player.Picture("kitchen-serve-ready");
        player.Tap("去邀请");
        var guest = House.LodgerGet("L004")!;
        int hunger = guest.Satiety;
        player.Tap(guest.Name);
        player.Tap(House.LodgerGet("L037")!.Name);
        player.Picture("kitchen-serve-select");
        player.Tap("开饭");
        player.Wait(10);
        player.Picture("kitchen-serve-eats");
        Assert.Equal((AgentData.State.Treat, EnumArea.ServeRoom), (guest.state, guest._areaCurrent));
        // They go on eating while the line is down.
        player.CutLine();
        player.Wait(3);
        guest = House.LodgerGet("L004")!;
        Assert.Equal((true, AgentData.State.Treat), (House.IsServeAvaliable, guest.state));
        player.Until(() => !House.IsServeAvaliable, 90, "the meal is over");
        Assert.True(guest.Satiety > hunger);
        Assert.NotEqual(AgentData.State.Treat, guest.state);
        // They have left something on the table.
        player.Picture("kitchen-tips");
        int money = GameManager.game.Money;
        player.Tap("tips");
        Assert.True(GameManager.game.Money > money);
        Assert.Equal("none", GameRenderManager.Instance.CurrentArea!["tips"]!.State);
        // A task of the season asks for such meals.
        player.Tap("神灯");
        Assert.Equal(1, GameManager.selfGame._achive.GetAchiveStat("S1202_PW", AchiveType.LampTask));
        player.NoErrors();
    }

    [Fact]
    public void Who_is_invited_from_the_restaurant_eats_there()
    {
        using var player = new Player();
        GoTo(player, EnumArea.DatingHouse, "order");
        player.Tap("开火");
        player.Wait(3.5f);
        player.Tap("去邀请");
        string[] guests = ["L004", "L037"];
        foreach (var guest in guests) player.Tap(House.LodgerGet(guest)!.Name);
        player.Picture("kitchen-guests-for-two");
        player.Tap("开饭");
        player.Until(() => player.Texts().Exists(words => words.Contains("菜单拿反啦")), 15, "a laugh at the table");
        player.Picture("kitchen-restaurant");
        Assert.All(guests, l => Assert.Equal((EnumArea.DatingHouse, true), (House.LodgerGet(l)!._areaCurrent, House.LodgerGet(l)!.Arriving)));
        player.CutLine();
        player.Wait(3);
        Assert.All(guests, l => Assert.Equal(EnumArea.DatingHouse, House.LodgerGet(l)!._areaCurrent));
        player.Until(() => !House.IsServeAvaliable, 90, "the meal is over");
        player.NoErrors();
    }

    [Fact]
    public void Nobody_cooks_before_the_canteen_is_open()
    {
        using var player = new Player(empty: true);
        GameRenderManager.Instance.ShowRoom(GameManager.game.Apartment.GetRoomData(0)!);
        player.Wait(1);
        player.Touch(GameRenderManager.Instance.CurrentArea!.Facilities.First(piece => piece.Id == FacilityView.Fridge));
        player.Tap("去做小吃");
        player.See("1/3");
        player.SeeNot("食谱");
    }

    [Fact]
    public void When_the_guest_has_moved_out_before_the_dish_was_ready_others_are_asked()
    {
        using var player = new Player();
        GoTo(player, EnumArea.ServeRoom, "kitchen");
        House.LodgerGet("L004")!.ResetStatusState(new() { ["BF201"] = new() });
        foreach (var button in new[] { "谁来吃", "不舒服", House.LodgerGet("L004")!.Name, "开火" }) player.Tap(button);
        player.Wait(1);
        GameManager.network.LeaseLeaveFromRoom("L004");
        player.Wait(3);
        player.Tap("去邀请");
        player.See("已邀请 0/2");
        // So may the one who is chosen now.
        var guest = House.LodgerGet("L010")!.Name;
        player.Tap(guest);
        GameManager.network.LeaseLeaveFromRoom("L010");
        player.Wait(0.5f);
        player.Tap("开饭");
        player.See($"{guest}现在来不了");
        player.See("已邀请 0/2");
        player.NoErrors();
    }

    /// <summary>Lodgers dress anew by themselves, and the panel is kept.</summary>
    [Fact]
    public void Guests_are_shown_in_what_they_wear_by_now()
    {
        using var player = new Player();
        var guest = House.LodgerGet("L004")!;
        var before = Portrait();
        House.Dress(guest.template, []);
        Assert.NotSame(before, Portrait());

        FigurePlayer Portrait()
        {
            GoTo(player, EnumArea.ServeRoom, "bell");
            player.Tap("开火");
            player.Wait(3.5f);
            player.Tap("去邀请");
            var shown = UICookServeSelect.Shown!.All<Plate>().First(card => card.Says == guest.Name).First<FigureView>()!.Player!;
            player.CloseAll();
            return shown;
        }
    }
}
