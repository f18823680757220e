using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using SkiaSharp;

namespace Lamplight.Tests.Play;

public sealed class GiveTests
{
    static ApartmentData House => GameManager.game.Apartment;

    /// <summary>Touches a lodger and what the menu over his head offers.</summary>
    internal static AgentLodgerData Choose(Player player, string id, string word)
    {
        var lodger = House.LodgerGet(id)!;
        Assert.True(lodger.Locate());
        player.Wait(0.3f);
        player.Touch(lodger);
        player.Wait(0.4f);
        player.Tap(word);
        return lodger;
    }

    static SKRect PlaceOf(Player player, string thing) => player.App.Canvas(CanvasLayer.Top).All<UIProp>().First(c => c.Id == thing).ScreenRect;

    static void Touch(Player player, string thing)
    {
        player.TapAt(new(PlaceOf(player, thing).MidX, PlaceOf(player, thing).MidY));
        player.Wait(0.4f);
    }

    /// <summary>Carries a thing from the paper to him.</summary>
    static void Carry(Player player, AgentLodgerData lodger, string thing)
    {
        var cell = PlaceOf(player, thing);
        var him = App.Current.World.Camera.ToScreen(People.Find(lodger)!.Position + Vector2.UnitY);
        player.Drag(new(cell.MidX, cell.MidY), him + new Vector2(0, 70));
    }

    [Fact]
    public void Who_is_cured_after_a_login_stays_where_the_player_sees_him()
    {
        using var player = new Player(developer: true);
        var ids = House.GetAllLiveInLodgers().Where(l => l.Room != null).Select(l => l.template).ToList();
        player.Own(me => me.Get<Bag>().Add("F2002", ids.Count));
        foreach (var id in ids) GameManager.network.TestEval(TestCommand.SetLodgerBuff, id, "BF301");
        player.Wait(0.5f);
        player.Again();
        Assert.All(ids, id =>
        {
            var ill = House.LodgerGet(id)!;
            Assert.Equal((AgentData.State.SickBed, ill.Room!.Area), (ill.state, ill._areaCurrent));
            ill.Locate();
            player.Wait(0.3f);
            player.Touch(ill);
            player.Wait(0.4f);
            // The first time the player is told what helps.
            player.Tap(id == ids[0] ? "送点药" : "送礼");
            Carry(player, ill, "F2002");
            player.Until(() => ill.state != AgentData.State.SickBed, 3, "his recovery");
            Assert.Equal((AgentData.State.Normal, ill.Room.Area), (ill.state, ill._areaCurrent));
            player.Tap("back");
        });
        player.NoErrors();
    }

    [Fact]
    public void Against_a_mood_the_way_leads_to_a_meal()
    {
        using var player = new Player();
        House.LodgerGet("L004")!.ResetStatusState(new() { ["BF202"] = new() { id = "BF202" } });
        Choose(player, "L004", "送礼");
        player.SeeNot("去买药");
        player.Tap("去请客");
        player.See("对罗大碗有用的菜");
        player.NoErrors();
    }

    [Fact]
    public void Nothing_hangs_in_the_air_over_whoever_is_hidden_meanwhile()
    {
        using var player = new Player();
        Choose(player, "L004", "送礼");
        player.Wait(1);
        UIManager.ShowCloser(People.All.First(other => other.Hidden), 2);
        player.Wait(0.2f);
        player.SeeNot("好感+2");
        // Nor what somebody gave in return just as the player went.
        UISendBox.Shown!.CatchReward([new("M1", 5), new("M2", 7)], "");
        player.Press(Key.Escape);
        player.Wait(1);
        Choose(player, "L004", "送礼");
        player.SeeNot("+7");
        player.NoErrors();
    }

    [Fact]
    public void What_is_carried_to_a_lodger_is_his()
    {
        using var player = new Player();
        var bag = GameManager.game._bag;
        var cook = Choose(player, "L004", "送礼");
        player.Picture("give-food");
        int meals = bag.GetPropAmount("F1002"), liking = cook.Satisfaction;
        Carry(player, cook, "F1002");
        player.Wait(0.5f);
        player.Picture("give-food-eats");
        Assert.Equal(meals - 1, bag.GetPropAmount("F1002"));
        Assert.Equal(AgentData.State.Food, cook.state);
        Assert.True(cook.Satisfaction > liking);

        player.Tap("礼物");
        Carry(player, cook, "LG1011");
        player.Wait(0.3f);
        player.Picture("give-gift");
        Assert.Equal(1, bag.GetPropAmount("LG1011"));
        player.NoErrors();
    }

    [Fact]
    public void Who_is_on_his_way_to_bed_eats_what_he_is_given_before_he_goes_on()
    {
        using var player = new Player();
        player.Until(() => House.GetAllLiveInLodgers().Any(IsUp), 3600, "the evening");
        var lodger = Choose(player, House.GetAllLiveInLodgers().First(IsUp).template, "送礼");
        Carry(player, lodger, "F1002");
        player.Wait(0.5f);
        player.Picture("give-food-late");
        Assert.Equal(AgentData.State.Food, lodger.state);
        player.Tap("back");
        player.Wait(0.5f);
        Assert.Equal(AgentData.State.Sleep, lodger.state);
        player.NoErrors();

        static bool IsUp(AgentLodgerData lodger) => lodger is { state: AgentData.State.Sleep, IsSleep: false, Arriving: true };
    }

    [Fact]
    public void Who_lies_in_bed_gets_up_to_eat()
    {
        using var player = new Player();
        player.Own(me => me.Get<Bag>().Add("F2002", 1));
        var lodger = House.LodgerGet("L009")!;
        lodger.SetAction("AL009005");
        player.Until(() => lodger is { Arriving: true, Furniture.action: 1 }, 60, "the nap");
        Choose(player, "L009", "送礼");
        Carry(player, lodger, "F2002");
        player.Wait(0.5f);
        Assert.Equal((AgentData.State.Food, null), (lodger.state, lodger.Furniture));
        // Soup is drunk.
        Assert.Equal("jichu/hezhan", People.Find(lodger)!.First<Figure>()!.Player!.Current(0)!.Name);
        player.NoErrors();
    }

    [Fact]
    public void The_tray_of_presents_is_put_away_when_he_goes_elsewhere_or_has_to_learn_something()
    {
        using var player = new Player();
        player.Tap("礼物");
        player.See("送点什么");
        player.Tap("lift");
        player.Wait(0.5f);
        player.Tap("back");
        player.Wait(0.5f);
        player.SeeNot("送点什么");
        player.See("菜单");

        player.Tap("礼物");
        player.Tap("出门");
        player.Wait(0.5f);
        player.SeeNot("送点什么");
        player.See("菜单");

        player.Tap("礼物");
        GameManager.selfGame.ResetTutorial(new string('1', (int)EnumTutorial.Story - 1));
        GameManager.selfGame.StartTutorial(EnumTutorial.Story, 1);
        player.Wait(0.5f);
        Assert.True(UIManager.InTutorial);
        player.SeeNot("送点什么");
        player.NoErrors();
    }

    [Fact]
    public void He_gets_what_was_taken_up_for_him_whatever_lies_in_its_place_by_now()
    {
        using var player = new Player();
        var bag = GameManager.game._bag;
        var cook = Choose(player, "L004", "送礼");
        player.Tap("礼物");
        string[] liked = [.. cook.LodgerConfig.exSpecialItems.Concat(cook.LodgerConfig.exNormalItems).Where(gift => bag.GetPropAmount(gift) > 0)];
        int before = bag.GetPropAmount(liked[1]);
        Vector2 from = new(PlaceOf(player, liked[1]).MidX, PlaceOf(player, liked[1]).MidY), him = App.Current.World.Camera.ToScreen(People.Find(cook)!.Position + Vector2.UnitY) + new Vector2(0, 70);
        player.Fingers.Down(from);
        player.Step();
        player.Fingers.Move(from - new Vector2(0, 200));
        player.Step();
        player.Own(me => me.Get<Bag>().Take(liked[0], bag.GetPropAmount(liked[0])));
        player.Fingers.Move(him);
        player.Step();
        player.Fingers.Up(him);
        player.Wait(0.3f);
        Assert.Equal(before - 1, bag.GetPropAmount(liked[1]));
        player.NoErrors();
    }

    [Fact]
    public void Of_two_fingers_the_first_gives_what_it_has_taken_up()
    {
        using var player = new Player();
        var bag = GameManager.game._bag;
        var cook = Choose(player, "L004", "送礼");
        player.Wait(0.5f);
        string[] things = [.. player.App.Canvas(CanvasLayer.Top).All<UIProp>().Select(c => c.Id).Take(2)];
        int[] before = [.. things.Select(bag.GetPropAmount)];
        for (int finger = 0; finger < 2; finger++)
        {
            var cell = PlaceOf(player, things[finger]);
            player.Fingers.Down(new(cell.MidX, cell.MidY), finger + 1);
            player.Fingers.Move(new(cell.MidX, cell.MidY - 200), finger + 1);
            player.Step();
        }
        var him = App.Current.World.Camera.ToScreen(People.Find(cook)!.Position + Vector2.UnitY) + new Vector2(0, 70);
        for (int finger = 1; finger <= 2; finger++)
        {
            player.Fingers.Up(him, finger);
            player.Wait(0.3f);
        }
        Assert.Equal([before[0] - 1, before[1]], things.Select(bag.GetPropAmount));
        player.NoErrors();
    }

    [Fact]
    public void When_he_is_gone_all_others_are_seen_again()
    {
        using var player = new Player();
        player.Until(() => House.LodgerGet("L004") is { Arriving: true, _areaCurrent: EnumArea.Hall }, 300, "he stands among others");
        var cook = Choose(player, "L004", "送礼");
        player.Wait(1);
        Assert.Contains(People.All, f => f.Hidden);
        (cook._areaCurrent, cook._areaTo) = (EnumArea.Garden, EnumArea.Garden);
        player.Wait(2);
        Assert.Null(UISendBox.Shown);
        Assert.DoesNotContain(People.All, f => f.Hidden);
        Assert.DoesNotContain(GameRenderManager.Instance.CurrentArea!.Children, thing => thing.Hidden);
        player.NoErrors();
    }

    [Fact]
    public void Who_sits_eats_on_his_chair()
    {
        using var player = new Player();
        AgentLodgerData? seated() => House.GetAllLiveInLodgers().FirstOrDefault(l => l is { state: AgentData.State.Normal, Arriving: true, lodgerActionAnim: "jichu/zuozi", _actionPoint: not null });
        player.Until(() => seated() != null, 1200, "somebody who sits");
        var guest = seated()!;
        var (seat, height) = (guest._actionPoint, guest.OffsetY);
        Choose(player, guest.template, "送礼");
        Carry(player, guest, "F1002");
        player.Wait(0.5f);
        player.Picture("give-food-seated");
        Assert.Equal((AgentData.State.Food, "jichu/chi"), (guest.state, guest.lodgerActionAnim));
        Assert.Equal((seat, height, true), (guest._actionPoint, guest.OffsetY, seat!.IsUsing));
        player.NoErrors();
    }

    [Fact]
    public void Who_is_busy_at_a_large_thing_stands_in_the_middle_and_takes_what_he_is_given()
    {
        using var player = new Player();
        AgentLodgerData? busy() => House.GetAllLiveInLodgers().FirstOrDefault(l => l is { state: AgentData.State.Normal, Arriving: true } && MathF.Abs(l.OffsetX) > 1.5f);
        player.Until(() => busy() != null, 1200, "somebody beside his own place");
        var guest = Choose(player, busy()!.template, "送礼");
        player.Wait(1);
        var body = People.Find(guest)!.First<TapArea>()!;
        var him = App.Current.World.Camera.ToScreen(body.WorldPosition + body.Centre);
        Assert.InRange(him.X, 300, 600);
        int meals = GameManager.game._bag.GetPropAmount("F1002");
        var meal = PlaceOf(player, "F1002");
        player.Drag(new(meal.MidX, meal.MidY), him);
        player.Wait(0.5f);
        player.Picture("give-food-busy");
        Assert.Equal(meals - 1, GameManager.game._bag.GetPropAmount("F1002"));
        player.NoErrors();
    }

    [Fact]
    public void Clothes_go_into_the_wardrobe_as_long_as_they_fit_in()
    {
        using var player = new Player();
        var cook = Choose(player, "L004", "衣服");
        player.Picture("give-clothes");
        Carry(player, cook, "LA304121");
        player.Wait(0.3f);
        player.Picture("give-clothes-thanks");
        player.See("谢谢你送的衣服，我会试试看的~");
        Assert.Contains("LA304121", cook.Room!.clos);
        player.Tap("back");
        player.Wait(0.5f);
        player.Picture("give-after");
        Assert.False(cook._stateMachine.movePause);
        player.NoErrors();
    }

    [Fact]
    public void A_whole_suit_is_given_at_once()
    {
        using var player = new Player();
        player.Own(me =>
        {
            foreach (var piece in new[] { "LA101411", "LA101421", "LA101431", "LA101441" }) me.Get<Bag>().Add(piece, 1);
        });
        var cook = Choose(player, "L004", "衣服");
        player.Tap("套装");
        player.Wait(0.3f);
        player.Picture("give-suits");
        player.See("尺码不合");
        Carry(player, cook, "ST1014");
        player.Wait(0.3f);
        player.See("衣服的尺码不适合我欸...");
        int own = cook.Room!.clos.Count;
        Carry(player, cook, "ST1041");
        player.Wait(0.3f);
        Assert.Equal(["LA304111", "LA304121", "LA304131"], cook.Room!.clos.Skip(own).Order());
        player.NoErrors();
    }

    [Fact]
    public void A_lodger_wears_what_the_player_chooses_from_his_wardrobe()
    {
        using var player = new Player();
        var cook = House.LodgerGet("L004")!;
        GameRenderManager.Instance.ShowRoom(cook.Room!);
        player.Wait(0.5f);
        var before = Portrait();
        player.Tap("衣柜");
        player.Wait(0.6f);
        player.Picture("wardrobe");
        Touch(player, "LA304111");
        Assert.Contains("LA304111", cook.Room!.clos);
        Touch(player, "LA304111");
        player.Picture("wardrobe-dressed");
        Assert.Equal("LA304111", cook.clothes["1"]);

        // When the rest of the suit hangs there, too, he can put on all of it, whatever of his own he wears beside.
        player.Own(me => { foreach (var piece in new[] { "LA304121", "LA304131" }) me.Get<Bag>().Add(piece, 1); });
        foreach (var (part, piece) in new[] { ("上衣", "LA304121"), ("下装", "LA304131") })
        {
            player.Tap(part);
            Touch(player, piece);
        }
        player.Tap("帽子");
        player.Tap($"换上{ConfigManager.Instance.GetCfgTheme("ST1041")!.Name}套装");
        Assert.Equal(["LA304111", "LA304121", "LA304131"], new[] { "1", "2", "3" }.Select(slot => cook.clothes[slot]));
        player.SeeNot("套装");
        player.Tap("放回背包");
        Assert.DoesNotContain("LA304111", cook.clothes.Values);
        Assert.Equal(1, GameManager.game._bag.GetPropAmount("LA304111"));
        player.Tap("专属");
        player.Picture("wardrobe-special");
        Assert.NotSame(before, Portrait());
        player.NoErrors();

        static Element Portrait() => UILivingRoomBack.Shown!.All<Lamplight.Game.Ui.Avatar>().Single(a => a.Name == "lodger").Face;
    }

    [Fact]
    public void He_says_why_he_does_not_take_something()
    {
        using var player = new Player();
        var bag = GameManager.game._bag;
        var cook = Choose(player, "L004", "送礼");
        void Refuses(string thing, string words)
        {
            int before = bag.GetPropAmount(thing);
            Carry(player, cook, thing);
            player.Wait(0.3f);
            player.See(words);
            Assert.Equal(before, bag.GetPropAmount(thing));
        }

        cook._giveFoodCount = ConfigManager.Instance._cfgConstant.lodgerFoodLimit;
        Refuses("F1002", "我今天吃的太饱啦");
        player.Tap("药品");
        Refuses("YP001", "老板，我现在不需要这个");
        player.Tap("礼物");
        Refuses("LG1001", "这个礼物我不太喜欢…");
        player.NoErrors();
    }

    [Theory, InlineData(false), InlineData(true)]
    public void What_ails_him_stays_in_sight_while_the_player_looks_for_help(bool learning)
    {
        using var player = new Player();
        // People fall ill before the last lesson, too.
        if (learning) GameManager.selfGame.ResetTutorial("111111111001");
        House.LodgerGet("L004")!.ResetStatusState(new() { ["BF201"] = new() { id = "BF201" } });
        var cook = Choose(player, "L004", "送礼");
        player.Picture("give-ill");
        player.See("对症的");
        player.See(ConfigManager.Instance.GetCfgStateBuff("BF201")!.Name);
        Assert.Equal(1, UILodgerBubble.Shown!.Alpha);
        player.Tap("back");
        Assert.Null(UILodgerBubble.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Some_things_are_done_undisturbed()
    {
        using var player = new Player();
        var cook = House.LodgerGet("L004")!;
        cook.lodgerAction = new CfgAction { id = "test", scenePos = ["A11"], animation = "jichu/kanshu", duration = [600], lockGift = 1 };
        cook.SetState(AgentData.State.Normal);
        player.Until(() => cook.Arriving, 60, "the cook at his book");
        Assert.True(cook.Locate());
        player.Wait(0.3f);
        player.Touch(cook);
        player.Wait(0.4f);
        player.See("档案");
        foreach (var word in new[] { "送礼", "衣服", "聊天" }) Assert.DoesNotContain(word, player.Texts());
        player.NoErrors();
    }

    [Fact]
    public void Going_back_closes_what_stands_round_a_lodger_not_the_game()
    {
        using var player = new Player();
        var cook = House.LodgerGet("L004")!;
        Assert.True(cook.Locate());
        player.Wait(0.3f);
        player.Touch(cook);
        player.Wait(0.4f);
        player.See("聊天");
        player.Press(Key.Escape);
        player.SeeNot("聊天");
        player.SeeNot("离开");
    }

    [Theory]
    [InlineData(540, 960)]
    [InlineData(1600, 900)]
    public void A_present_is_carried_over_the_house_to_whoever_likes_it(int width, int height)
    {
        using var player = new Player();
        player.Resize(width, height);
        player.Own(me => me.Get<Bag>().Add("LG1006", 1));
        var lodger = GameManager.game.Apartment.LodgerGet("L001")!;
        lodger._stateMachine.MovePause(30);
        lodger.Locate();
        player.Tap("礼物");
        player.Wait(0.6f);
        var gifts = player.App.Canvas(CanvasLayer.Normal).All<UIProp>().Where(c => c.IsActive).ToList();
        foreach (bool likes in new[] { false, true })
        {
            int before = lodger.Satisfaction;
            var gift = gifts.First(c => lodger.LodgerConfig.Likes(c.Id) == likes).ScreenRect;
            player.Drag(new(gift.MidX, gift.MidY), App.Current.World.Camera.ToScreen(People.Find(lodger)!.Position) + new Vector2(0, 40));
            player.Wait(0.7f);
            Assert.Equal(likes, lodger.Satisfaction > before);
        }
        player.Picture($"gift-tray-{width}");
        player.Tap("close");
        player.Wait(0.4f);
        player.See("背包");
        Assert.True(GameRenderManager.Instance._areaDrag);
        player.NoErrors();
    }

    /// <summary>After a break everybody may be somewhere else.</summary>
    [Fact]
    public void Who_is_given_something_stays_in_sight_when_the_line_breaks()
    {
        using var player = new Player();
        Choose(player, "L001", "送礼");
        for (int i = 0; i < 4; i++)
        {
            player.CutLine();
            player.Until(() => GameManager.network.LoginDone, 5, "the server");
            player.Wait(0.5f);
            Assert.NotNull(UISendBox.Shown?._agent);
        }
        player.NoErrors();
    }
}
