using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Server;
using Purse = Lamplight.Server.Purse;

namespace Lamplight.Tests.Play;

/// <summary>The line breaks just when the player has touched something: before the server hears of it, or before he hears what has come of it.</summary>
public sealed class LostTouchTests : IDisposable
{
    readonly Player player = new();

    static ApartmentData House => GameManager.selfGame.Apartment;
    static NetworkManager Network => GameManager.network;

    public void Dispose() => player.Dispose();

    void Lose(bool answer, Action touch)
    {
        if (answer) player.LoseAnswer(touch); else player.CutLine(touch);
        player.Until(() => Network.LoginDone, 5, "the server");
        player.Wait(1);
    }

    void Tap(params string[] all) { foreach (var what in all) player.Tap(what); }
    void Tap(Element part) => player.TapAt(new(part.ScreenRect.MidX, part.ScreenRect.MidY));

    /// <summary>Takes what lies before him.</summary>
    void Take(string thing)
    {
        var button = new[] { CanvasLayer.Top, CanvasLayer.Message }.SelectMany(layer => player.App.Canvas(layer).All<Button>()).Last(b => b.Text == "收下");
        Assert.Contains(button.Above<UIBase>()!.All<Element>(), e => e.Says.Contains(thing));
        player.Tap("收下");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_he_has_won_is_shown_when_the_line_is_back(bool answer)
    {
        int bananas = GameManager.game.Money;
        GameRenderManager.Instance.ShowArea(EnumArea.Supermarket);
        Tap("seed-counter", "番茄种子 ×5", "购买");
        Lose(answer, () => player.Tap("购买"));
        Take("番茄种子");
        Assert.Equal(bananas - 50, GameManager.game.Money);
        player.CloseAll();

        player.Own(me => me.Get<Bag>().Add("CF001", 10));
        Tap("毛球", "绒毛");
        Tap(UIClerkDetail.Shown!.All<Cell>().Last(cell => cell.Id == "CF001"));
        Lose(answer, () => player.Tap("合成"));
        Take(House._clerks.Values.Last(c => c.template == "C001").Name);
        player.CloseAll();

        Tap("罐头");
        Lose(answer, () => player.Tap("开一个"));
        player.See("点一下，打开它");
        player.CloseAll();

        Tap("签到");
        Lose(answer, () => Tap(UISign.Shown!.All<UISignItem>().First(day => day.Waits)));
        Take("香蕉");
        player.CloseAll();

        player.Own(me => me.Get<Bag>().Add("XL004", 1));
        Tap("毛球", "训练", "厚坐垫");
        Lose(answer, () => player.Tap("开始训练"));
        player.See("防御属性提升了5");
        player.CloseAll();

        Tap("商城", "钻石", "￥3");
        Lose(answer, () => player.Tap("￥3"));
        player.See("过家家收银台");
        // The cashier is not at the other end of this line.
        Lose(answer, () => player.Tap("假装付 ￥3"));
        player.Tap("收下");
        player.Wait(1);
        player.SeeNot("收下");
        player.NoErrors();
    }

    [Fact]
    public void What_he_has_seen_before_the_answer_was_whole_is_not_shown_again()
    {
        GameRenderManager.Instance.ShowArea(EnumArea.Supermarket);
        Tap("seed-counter", "番茄种子 ×5", "购买");
        player.LoseAnswer(() => player.Tap("购买"), but: "REWARD_INFO");
        player.Until(() => Network.LoginDone, 5, "the server");
        player.Wait(1);
        Take("番茄种子");
        player.Wait(1);
        player.SeeNot("收下");
        player.NoErrors();
    }

    [Fact]
    public void Who_goes_out_before_he_has_read_how_an_outing_was_reads_it_when_he_is_back()
    {
        player.Own(me => me.Get<Purse>().Add("M1", 9000));
        Network.SchemeStartActivity("HD01");
        player.Step();
        player.Step(25 * 60);
        player.Again();
        player.Until(() => UIActivityResult.Shown != null, 5, "the result");
        player.NoErrors();
    }

    /// <summary>He has asked for nothing, and no login tells of it.</summary>
    [Fact]
    public void How_an_outing_was_is_told_once_whatever_the_line_does()
    {
        const string result = "大家走得比去的时候近一点";
        player.Own(me => me.Get<Purse>().Add("M1", 9000));
        Network.SchemeStartActivity("HD01");
        player.Step();
        Assert.True(House.IsOutingOn);
        Lose(answer: true, () => player.Step(25 * 60));
        player.Until(() => player.Texts().Exists(t => t.Contains(result)), 10, "the result");
        // It breaks once more while he reads, and again when he has read it.
        Lose(answer: true, () => { });
        player.Tap("真好");
        player.Wait(2);
        Lose(answer: true, () => { });
        player.Wait(2);
        player.SeeNot(result);
        player.NoErrors();
    }

    [Fact]
    public void Two_who_fall_in_love_meanwhile_are_seen()
    {
        Lose(answer: true, () => player.Own(me =>
        {
            var lodgers = me.Get<Lodgers>();
            lodgers.GetCloser(lodgers.Find("L002")!, lodgers.Find("L037")!, 500, inLove: true);
        }));
        player.See("恋人");
        player.NoErrors();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_comes_of_a_wish_is_seen_when_the_line_is_back(bool answer)
    {
        player.Own(me =>
        {
            me.Get<Switches>().Unlock(("S2", "A115"), ("S1", "M0007"));
            foreach (var seed in new[] { "W0001", "W0002" }) me.Get<Bag>().Add(seed, 1);
        });
        Network.WishSeedAdd(1, "W0001");
        Network.WishSeedAdd(2, "W0002");
        player.Step(3601);
        player.CloseAll();
        void Look(WishTaskData wish)
        {
            player.CloseAll();
            Tap("心愿", "天台的");
            Tap(UIWish.Shown!.All<UIWishItem>().Single(item => item.Wish == wish).First<Cell>()!);
            player.Wait(0.5f);
        }
        WishTaskData Pick(int place)
        {
            player.CloseAll();
            GameRenderManager.Instance.ShowArea(EnumArea.Roof);
            player.Wait(0.5f);
            Lose(answer, () => Tap(GameRenderManager.Instance.CurrentArea!.All<WishBud>().ElementAt(place - 1).First<Control>()!));
            var wish = Assert.Single(GameManager.selfGame._wishTasks);
            player.See(wish.Words);
            player.Own(me => { foreach (var (thing, count) in wish.Row.require) me.Get<Bag>().Add(thing, count); });
            return wish;
        }
        var own = Pick(1);
        Look(own);
        Lose(answer, () => player.Tap("送给他"));
        player.See(own.Row.Finish);

        // He thanks for the present, and when the line breaks again meanwhile he brings it all the same.
        var forTwo = Pick(2);
        Look(forTwo);
        Lose(answer, () => player.Tap("送给他"));
        player.See("谢谢老板");
        player.CutLine();
        player.Until(() => Network.LoginDone, 5, "the server");
        player.CloseAll();
        Assert.Equal(AgentData.State.GiftSend, House.LodgerGet(forTwo.lid)!.state);

        // It arrives while nobody can tell.
        Lose(answer: true, () => player.Step(120));
        Assert.Empty(GameManager.selfGame._wishTasks);
        player.See(forTwo.Row.isBreak == 1 ? "关系更近了" : forTwo.Row.Finish);
        player.NoErrors();
    }

    [Fact]
    public void A_wish_for_a_meal_is_fulfilled_though_nobody_could_tell()
    {
        var dish = ConfigManager.Instance._cfgFoods.First(f => f.foodType == CfgFood.ForGuests && GameManager.selfGame._switchData.IsTargetSwitchUnlocked(f.recipeId));
        player.Own(me => { foreach (var (thing, count) in dish.needItems) me.Get<Bag>().Add(thing, count); });
        List<string> guests = [.. House.GetAllLiveInLodgers().Where(l => l.state == AgentData.State.Normal).Take(2).Select(l => l.template)];
        // The server has forgotten it by then.
        var wish = new WishTaskData { lid = guests[0], tid = guests[1], wid = "TW2101", rid = dish.recipeId, bms = 77 };
        GameManager.selfGame._wishTasks.Add(wish);
        House.StartCookServe(dish.recipeId, guests);
        player.Wait(3);
        Lose(answer: true, () => player.Step(60));
        player.Wait(1);
        player.See(wish.Row.Finish);
        player.NoErrors();
    }

    [Fact]
    public void Who_has_asked_for_a_game_when_the_line_broke_takes_no_for_an_answer()
    {
        const string asks = "L004";
        Network.MissionGetOptions(asks);
        player.Step();
        Network.MissionChooseOption(asks, GameManager.selfGame._lodgerMissionOption!.opts[0].group);
        player.Until(() => House.LodgerGet(asks)!.state == AgentData.State.Purpose, 5, "his wish");
        player.Until(() => House.LodgerGet(asks)!.IsHint == AgentData.HintType.Purpose, 60, "his question");
        House.LodgerGet(asks)!.Locate();
        player.Wait(0.5f);
        player.Touch(House.LodgerGet(asks)!);
        player.CutLine();
        player.Until(() => Network.LoginDone, 5, "the server");
        player.Answer("改天吧");
        Assert.NotEqual(AgentData.State.Purpose, House.LodgerGet(asks)!.state);
        player.NoErrors();
    }

    /// <summary>Everybody is told of anew after a break, so an answer must not go to those who were there before.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void His_people_do_what_he_has_asked_of_them(bool answer)
    {
        player.WaitHours(0.3f);
        Network.LeaseGetAllInfo();
        player.Step();
        Network.RoomBuild(House.GetLockRoomIndex());
        player.Step();
        var guest = House._lodgerGeneralInfo[0];
        Network.LeaseInviteLodger(guest);
        player.Until(() => House.WaitingLodger != null, 20, "the guest");
        player.Until(() => House.WaitingLodger!.Arriving, 60, "his turn");
        Lose(answer, () => player.Touch(House.WaitingLodger!));
        Assert.Equal((guest, null), (House.LodgerGet(guest, true)?.template, House.WaitingLodger));
        Tap("收下见面礼", "欢迎回家");

        var dish = ConfigManager.Instance._cfgFoods.First(f => f.foodType != CfgFood.Snack && GameManager.selfGame._switchData.IsTargetSwitchUnlocked(f.recipeId));
        player.Own(me => { foreach (var (thing, count) in dish.needItems) me.Get<Bag>().Add(thing, count); });
        UICookServeSelect.Show(dish.foodId);
        player.Wait(0.5f);
        Tap([.. House.GetAllLiveInLodgers().Where(l => l is { state: AgentData.State.Normal, BusyWith: null }).OrderBy(l => l.templateID).Take(2).Select(l => l.Name)]);
        Lose(answer, () => player.Tap("开饭"));
        Assert.Equal(2, House.GetAllLiveInLodgers().Count(l => l.state is AgentData.State.Treat or AgentData.State.TreatOther));

        var friend = House.GetAllLiveInLodgers().First(l => l.HasTime && l.Locate());
        player.Wait(0.5f);
        player.Touch(friend);
        player.Wait(0.5f);
        Lose(answer, () => player.Tap("聊天"));
        Assert.True(House.LodgerGet(friend.template)!.HasTalked);
        player.NoErrors();
    }
}
