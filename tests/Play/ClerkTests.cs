using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class ClerkTests
{
    static AgentClerkData Clerk(string gid) => GameManager.game.Apartment.ClerkGet(gid)!;
    static int Owned(string id) => UIProp.Owned(id);

    static Player Rich(params (string Id, int Count)[] things)
    {
        var player = new Player();
        player.Own(me => { foreach (var (id, count) in things) me.Get<Bag>().Add(id, count); });
        player.Wait(0.2f);
        return player;
    }

    [Fact]
    public void However_many_drinks_there_are_a_clerk_rises_as_far_as_he_can()
    {
        using var player = Rich(("YL001", 900_000_000), ("YL002", 900_000_000));
        player.Tap("毛球");
        player.Tap("最多");
        player.See("已达上限");
        player.NoErrors();
    }

    [Fact]
    public void A_clerk_eats_rises_and_gets_his_star()
    {
        using var player = Rich(("YL002", 20), ("CF101", 10));
        player.Tap("毛球");
        var clerk = Clerk("C101-1");
        int power = clerk.Power, drinks = Owned("YL002"), stars = Owned("CS0208");
        player.See("15/20级");
        player.Tap("来回一拉");
        player.Picture("clerk-skill");
        player.Tap("close");
        player.Tap("冰镇麦茶");
        player.Picture("clerk");
        player.Tap("最多");
        player.See("已达上限");
        player.Picture("clerk-feeding");
        player.Tap("升级");
        Assert.Equal(20, clerk._level);
        Assert.True(clerk.Power > power && Owned("YL002") < drinks);

        player.See("再添一颗星，就能升到30级");
        player.Picture("clerk-star");
        player.Tap("升星");
        Assert.Equal((2, 30, 1), (clerk._starLv, clerk.MaxLevel, stars - Owned("CS0208")));
        player.Picture("clerk-risen");
        player.Tap("收下");
        player.See("20/30级");
        player.NoErrors();
    }

    [Fact]
    public void A_tired_clerk_droops_on_his_page_until_he_has_rested()
    {
        using var player = new Player(developer: true);
        GameManager.network.TestEval(TestCommand.SubClerkSp, "C101-1", 1000);
        player.Wait(0.2f);
        player.Tap("毛球");
        player.Picture("clerk-tired");
        Assert.Equal("pilao/zhanzi", Stands());
        GameManager.network.TestEval(TestCommand.AddClerkSp, "C101-1", 1000);
        player.Wait(0.2f);
        Assert.Equal("zhengchang/zhanzi", Stands());

        static string? Stands() => UIClerkDetail.Shown!.All<UIAgentInfo>().MaxBy(figure => figure.Width)!.View.Player!.Current(0)?.Name;
    }

    [Fact]
    public void A_skill_is_practised_also_when_the_line_broke_before()
    {
        using var player = Rich(("JS001", 2));
        player.Tap("毛球");
        player.Tap("来回一拉");
        player.CutLine();
        player.Wait(3);
        player.Tap("练习");
        player.See("3级 · 毛球等级达到18");
        Assert.Equal(1, Clerk("C101-1").GetSkillLevel("C101S1"));
        player.NoErrors();
    }

    [Fact]
    public void A_star_is_celebrated_also_when_the_line_broke_at_the_touch()
    {
        using var player = Rich(("YL002", 20), ("CF101", 10));
        player.Tap("毛球");
        player.Tap("最多");
        foreach (var button in new[] { "升级", "升星" })
        {
            player.LoseAnswer(() => player.Tap(button));
            player.Wait(3);
        }
        player.See("2星");
        player.Tap("收下");
        // What he has drunk is not picked for him again.
        Assert.Equal(0, UIClerkDetail.Shown!.First<Lamplight.Game.Ui.Stepper>()!.Value);
        player.NoErrors();
    }

    [Fact]
    public void What_a_star_takes_is_made_from_simpler_things()
    {
        using var player = Rich(("CS0207", 1), ("CS0206", 3), ("YL002", 20));
        player.Own(me => me.Get<Bag>().Take("CS0208", me.Get<Bag>()["CS0208"]));
        int middle = Owned("CS0207"), low = Owned("CS0206"), can = (middle * 3 + low) / 9;
        foreach (var button in new[] { "毛球", "最多", "升级" }) player.Tap(button);
        player.Tap(ConfigManager.Instance.GetCfgProp("CS0208")!.Name);
        player.Picture("clerk-star-item");
        player.See($"0/{can}");
        player.Tap("more");
        player.Tap("制作");
        Assert.Equal((1, middle * 3 + low - 9), (Owned("CS0208"), Owned("CS0207") * 3 + Owned("CS0206")));
        player.NoErrors();
    }

    [Fact]
    public void A_clerk_trains_up_to_the_limit_of_his_star()
    {
        using var player = Rich(("XL004", 20));
        player.Tap("毛球");
        var clerk = Clerk("C101-1");
        int defence = clerk.GetAbility("a4"), money = GameManager.game.Money;
        player.Tap("训练");
        player.Tap("厚坐垫");
        player.Picture("clerk-train");
        player.Tap("开始训练");
        Assert.Equal(defence + 5, clerk.GetAbility("a4"));
        Assert.True(GameManager.game.Money < money);
        for (int i = 0; i < 2; i++) player.Tap("开始训练");
        player.Wait(0.3f);
        player.See("已经达到星级能力上限");
        player.Picture("clerk-trained");
        int exp = clerk._exp;
        player.Tap("经验");
        player.Picture("clerk-train-food");
        player.Tap("开始训练");
        Assert.Equal(50, clerk._exp - exp);
        player.Tap("close");
        player.Tap("全部");
        player.Picture("clerk-picker");
        player.NoErrors();
    }

    /// <summary>From level 15 to 16 it takes 544, to 17 another 590. Small drinks bring 50, larger ones 250, and there are five of each.</summary>
    [Theory]
    [InlineData(1, "YL001 5 YL002 2")]
    [InlineData(2, "YL001 5 YL002 4")]
    [InlineData(0, "")]
    public void Levels_are_planned_with_drinks_alone_and_none_too_many(int levels, string picked)
    {
        using var player = new Player();
        var meal = new Meal(Clerk("C101-1"));
        meal.Plan(levels);
        Assert.Equal(picked, string.Join(' ', meal.Picked.Select(p => $"{p.Key} {p.Value}")));
        Assert.Equal((15 + levels, 2), (meal.Level, meal.MostLevels));
    }

    [Fact]
    public void A_drink_that_brings_two_levels_is_planned_whole_or_not_at_all()
    {
        using var player = Rich(("YL003", 1));
        player.Own(me => { foreach (var small in new[] { "YL001", "YL002" }) me.Get<Bag>().Take(small, me.Get<Bag>()[small]); });
        player.Tap("毛球");
        var steps = UIManager.GetActiveUI(UIType.ClerkDetail)!.First<Lamplight.Game.Ui.Stepper>()!;
        player.Tap("more");
        Assert.Equal(2, steps.Value);
        player.Tap("less");
        Assert.Equal(0, steps.Value);
        player.Tap("more");
        player.Tap("升级");
        player.See("17/20级");
    }

    [Fact]
    public void A_clerk_is_renamed_and_let_go()
    {
        using var player = new Player();
        player.Tap("毛球");
        player.Tap("clerkLeft");
        var last = GameManager.game.Apartment._clerks.Values.MinBy(c => c.Power)!;
        player.See(last.Name);
        player.Tap("clerkName");
        player.Press(Key.End);
        player.Type("花");
        player.Press(Key.Enter);
        Assert.EndsWith("花", last.Name);
        player.Tap("clerkName");
        player.Type("错");
        player.Press(Key.Escape);
        Assert.EndsWith("花", last.Name);
        player.Tap("解雇");
        player.Picture("clerk-fire");
        player.Tap("解雇");
        Assert.Null(GameManager.game.Apartment.ClerkGet(last.gID));
        player.See("5 只");
        player.NoErrors();
    }

    [Fact]
    public void Everybody_keeps_the_name_that_was_meant_for_him()
    {
        using var player = new Player();
        void Join(string kind) => player.Own(me => me.Get<Clerks>().Join(player.Server.Tables.GetCfgClerk(kind)!));
        var name = "";
        // The game names him, and the server never hears of it.
        player.CutLine(() =>
        {
            Join("C001");
            name = Clerk("C001-2").Name;
        });
        player.Wait(3);
        Assert.Equal(name, Clerk("C001-2").Name);
        player.CloseAll();

        player.Tap("毛球");
        var first = UIClerkDetail.Shown!.Clerk;
        player.Tap("clerkName");
        player.Press(Key.End);
        player.Type("雨");
        Join("C002");
        player.Wait(1);
        player.Press(Key.Escape);
        Assert.EndsWith("雨", Clerk(first).Name);
        Assert.DoesNotContain("雨", Clerk("C002-2").Name);
        player.NoErrors();
    }

    [Fact]
    public void Nobody_is_asked_to_play_who_has_been_let_go()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.CatHouse);
        player.Wait(0.5f);
        foreach (var button in new[] { "CH001", "玩耍", "详情", "解雇", "解雇" }) player.Tap(button);
        player.Wait(0.5f);
        Assert.Equal(5, GameManager.game.Apartment._clerks.Count);
        Assert.Null(UIClerkRest.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Who_may_not_go_stays_and_the_last_one_takes_his_page_along()
    {
        using var player = new Player();
        var clerks = GameManager.game.Apartment._clerks;
        foreach (var other in clerks.Keys.Skip(1).ToList()) GameManager.network.ClerkFree(other);
        player.Wait(0.5f);
        player.CloseAll();
        var last = Assert.Single(clerks).Key;
        player.Tap("毛球");
        player.Tap("解雇");
        // He has just set out, and nobody here knows it yet.
        player.Own(me => me.Get<Clerks>().Find(last)!.sst = 1);
        player.Tap("解雇");
        player.See("解雇失败");
        player.Own(me => me.Get<Clerks>().Find(last)!.sst = 0);
        player.Tap("解雇");
        player.Wait(0.5f);
        Assert.Empty(clerks);
        Assert.Equal((null, null), (UIClerkDetail.Shown, UIClerkCompose.Shown));
    }

    /// <summary>From a card of the list one comes to the clerk himself, and to the button that lets him go.</summary>
    [Fact]
    public void Who_is_let_go_leaves_the_teams_for_which_he_was_chosen()
    {
        using var player = new Player();
        player.Wait(1.5f);
        player.Own(me => me.Get<Roamers>().Come("EYG001"));
        var clerks = GameManager.game.Apartment._clerks.Values.Where(c => c.IsFree && c._sp > 0).OrderByDescending(c => c.Power).ToList();
        var stays = clerks[3];
        foreach (var (i, (area, way)) in new (EnumArea, string[])[]
        {
            (EnumArea.Station, ["maps", "打嗝谷", "竹哨坡", "派一辆车"]), (EnumArea.Station, ["maps", "打嗝谷", "穿雨衣的蘑菇"]), (EnumArea.CatHouse, ["slide"]),
        }.Index())
        {
            GameRenderManager.Instance.ShowArea(area);
            player.Wait(0.6f);
            foreach (var step in way) player.Tap(step);
            foreach (var clerk in new[] { clerks[i], stays }) player.Tap(clerk.Name);
            LetGo(player, clerks[i].Name);
            player.SeeNot(clerks[i].Name);
            if (i < 2) player.CloseAll();
        }
        player.Tap("开工");
        player.Tap("开工");
        Assert.Equal([stays.gID], GameManager.selfGame.DormBuild("slide")!.cids);
        player.NoErrors();
    }

    [Fact]
    public void Who_has_rested_can_go_on_the_raft_at_once()
    {
        using var player = new Player(developer: true);
        GameManager.network.TestEval(TestCommand.SubClerkSp, "C101-1", 1000);
        var name = GameManager.game.Apartment.ClerkGet("C101-1")!.Name;
        GameRenderManager.Instance.ShowArea(EnumArea.Station);
        player.Wait(0.6f);
        foreach (var step in new[] { "maps", "木筏" }) player.Tap(step);
        player.SeeNot(name);
        GameManager.network.TestEval(TestCommand.AddClerkSp, "C101-1", 1000);
        player.Wait(0.2f);
        player.Tap(name);
        player.Tap("出发");
        player.Wait(3);
        player.See("还没有动静");
        player.NoErrors();
    }

    /// <summary>Holds his card until he himself is there.</summary>
    internal static void LetGo(Player player, string name)
    {
        var card = player.Middle(name);
        player.Fingers.Down(card);
        player.Wait(0.7f);
        player.Fingers.Up(card);
        player.Wait(0.5f);
        player.See(name);
        for (int taps = 0; taps < 2; taps++) player.Tap("解雇");
        player.Wait(1);
        while (UIClerkDetail.Shown != null) { player.Press(Key.Escape); player.Wait(0.5f); }
    }

    [Fact]
    public void Fluff_is_rolled_into_a_clerk()
    {
        using var player = Rich(("CF012", 8), ("CF103", 8), ("CF501", 31), ("CF102", 4), ("YL003", 2));
        player.Tap("毛球");
        player.Tap("绒毛");
        player.See("7 种");
        player.Picture("clerk-fluff");
        player.Tap("全部");
        player.Picture("clerks");
        var fighter = Clerk("C012-1");
        player.See($"{fighter.Power}");
        player.Tap("恢复");
        player.SeeNot($"{fighter.Power}");
        player.Tap("绒毛");
        player.Picture("compose");
        player.Tap("合成");
        player.Picture("compose-ask");
        player.Tap("合成");
        player.Picture("clerk-new");
        Assert.Equal((7, 3), (GameManager.game.Apartment._clerks.Count, Owned("CF012")));
        player.NoErrors();
    }

    [Fact]
    public void A_post_is_fitted_out()
    {
        using var player = new Player();
        player.Tap("clerk");
        player.Tap("住了这里你就不想走~");
        player.See("收蕉岗");
        player.Tap("close");
        player.Tap("岗位");
        player.Tap("菜园岗");
        int money = GameManager.game.Money;
        player.Tap("升级");
        Assert.Equal((3, money - 2500), (GameManager.game._work.GetWorkLevel(WorkType.plant), GameManager.game.Money));
        player.Picture("work");
        player.Tap("升级");
        player.See("需要公寓等级达到13");
        player.NoErrors();
    }

    [Fact]
    public void The_first_clerks_have_names_and_no_posts_to_choose_from()
    {
        using var player = new Player(empty: true);
        Assert.All(GameManager.game.Apartment._clerks.Values, c => Assert.NotEqual("", c.Name));
        player.Wait(0.5f);
        player.Tap("岗位");
        player.See("公寓6级可解锁");
        player.Picture("work-first");
        player.Press(Key.Escape);
        player.Tap("毛球");
        player.Picture("clerk-first");
        player.See("里有它爱吃的");
        player.NoErrors();
    }

    [Fact]
    public void The_gardener_slips_away_at_noon()
    {
        using var player = new Player(developer: true);
        long now = 0;
        player.Own(me => now = me.Get<GameClock>().GameMs % 3_600_000);
        // Today's noon: in a night two lodgers may become friends, and their card would cover all.
        GameManager.network.TestEval(TestCommand.AddGameMs, 20 * 60_000 - now);
        player.Wait(1);
        player.CutLine();
        player.Until(() => Gardener is { state: AgentData.State.Lazy, Arriving: true }, 100, "his nap");
        GameRenderManager.Instance.ShowArea(EnumArea.CatHouse);
        player.Wait(0.6f);
        GameRenderManager.Instance.ResetCamera(People.Find(Gardener)!.Position.X);
        player.Wait(0.6f);
        player.Touch(Gardener);
        player.Wait(0.4f);
        player.Picture("clerk-naps");
        player.See("哎呀，被发现了呢");
        player.Until(() => Gardener.state == AgentData.State.Work, 180, "his work");
        player.NoErrors();
    }

    static AgentClerkData Gardener => GameManager.game._work.GetWorkData(WorkType.plant)!;
}
