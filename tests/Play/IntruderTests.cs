using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class IntruderTests : IDisposable
{
    readonly Player player = new();

    static ApartmentData House => GameManager.game.Apartment;
    static AgentMischiefData? Guest => House._mischief.FirstOrDefault();

    public void Dispose()
    {
        player.NoErrors();
        player.Dispose();
    }

    /// <summary>Somebody of a kind comes now.</summary>
    AgentMischiefData Comes(string kind)
    {
        player.Own(me => me.Get<Intruders>().Let(kind));
        player.Wait(0.2f);
        return House._mischief.First(m => m.template == kind);
    }

    void Beat(AgentMischiefData who)
    {
        for (int i = 0; i < 600 && !who.over; i++)
        {
            TapHim(who);
            player.Wait(0.1f);
        }
        Assert.True(who.over);
        player.Wait(0.7f);
        GoBack();
    }

    /// <summary>He was quicker, and what lay behind him has opened.</summary>
    void GoBack() { if (UIApartment.Shown == null || UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Top) > 0) player.Press(Key.Escape); }

    void TapHim(AgentMischiefData who)
    {
        GoBack();
        if (People.Find(who) == null) GameRenderManager.Instance.ShowArea(who._areaCurrent);
        var at = People.Find(who) is { } figure ? player.App.World.Camera.ToScreen(figure.Position + System.Numerics.Vector2.UnitY) : default;
        if (at.X is > 200 and < 880) player.TapAt(at); else player.Tap(who.template);
    }

    [Fact]
    public void The_first_of_a_kind_is_explained_once()
    {
        player.App.Settings.Set(GameSaveLoad.Own("MetBN201"), 0);
        Comes("BN201");
        player.Until(() => UIDialog.Shown != null, 8, "the explanation");
        player.Picture("intruder-first");
        player.TapAt(new(540, 700));
        player.TapAt(new(540, 700));
        player.Wait(2);
        Assert.Null(UIDialog.Shown);
    }

    [Fact]
    public void Every_touch_counts_however_quickly_they_come()
    {
        const int touches = 12, each = 6;
        var boar = Comes("BN201");
        player.Until(() => People.Find(boar) != null && boar.Arriving, 60, "the boar");
        player.Wait(0.5f);
        int before = boar.Total;
        var at = player.App.World.Camera.ToScreen(People.Find(boar)!.Position + System.Numerics.Vector2.UnitY);
        for (int i = 0; i < touches; i++)
        {
            player.Fingers.Down(at);
            player.Fingers.Slip(at);
            if (i % 4 == 3) player.Step();
        }
        Assert.Equal(before - touches * each, boar.Total);
        player.Wait(2);
        Assert.InRange(boar.Total, 0, before - touches * each);
    }

    [Fact]
    public void A_thief_is_found_chased_off_and_leaves_something()
    {
        var thief = Comes("BN101");
        player.See("溜进来了");
        player.Until(() => People.Find(thief) != null, 60, "the thief");
        player.Wait(4);
        player.Picture("thief");
        // While only the patrol is after him, touches go where they are meant to.
        thief.SetHp(thief.Total - 1);
        player.Step();
        Assert.True(player.App.World.Answers(player.App.World.All<TapArea>().First(tap => tap.Parent is Fixture)));
        player.Tap(thief.template);
        for (int i = 0; i < 6; i++) { TapHim(thief); player.Wait(0.1f); }
        player.Picture("thief-hit");
        Assert.True(thief.HpPercent < 1);
        // Whoever misses him opens nothing.
        for (int y = 700; y < 1500; y += 100) player.TapAt(new(y % 200 == 0 ? 250 : 800, y));
        Assert.Equal(0, UIManager.GetActiveUINum(CanvasLayer.Top));
        Beat(thief);
        player.Picture("thief-beaten");
        int money = GameManager.game.Money;
        Assert.Single(House._npcDrops);
        player.Tap(thief.template);
        player.Picture("thief-drop");
        Assert.Empty(House._npcDrops);
        Assert.True(GameManager.game.Money > money);
        player.Until(() => thief.dead, 60, "his leaving");
    }

    /// <summary>To what a hand points at, or to what lies where the thief is out of sight.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Whoever_turns_from_a_thief_to_his_garden_can_harvest_at_once(bool led)
    {
        // He has been in the garden for a while, before the beds or far from them.
        for (int i = 0; Guest is not { _areaCurrent: EnumArea.Garden, _positionCurrent.Column: var column } || (led ? column > 16 : column < 30); i++)
            GameManager.network.CustomMessageHandle($$$"""{"event":"NPC_ALL","data":{"npcs":[{"cid":"BN101","gid":"G{{{i}}}","hp":60}]}}""");
        player.Tap("BN101");
        player.Touch(Guest);
        Assert.True(Guest.Total < 60);
        if (led) TaskWayTests.Follow(player, ConfigManager.Instance._cfgAchives.First(task => task.Counted.Deed == Deed.Harvest));
        else for (int i = 0; i < 2; i++) player.Drag(new(200, 600), new(1000, 600));
        player.Wait(0.6f);
        player.Picture("thief-left-" + led);
        player.TapAt(((AreaGarden)GameRenderManager.Instance.CurrentArea!).Grounds.First(g => g.Plot?.IsRipe == true).Middle);
        player.Wait(0.3f);
        Assert.NotNull(UIGardenHarvest.Shown);
    }

    /// <summary>He is not just gone: whatever has become of him while the line was broken is still seen.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_is_driven_off_as_the_line_breaks_is_seen_going(bool beaten)
    {
        var thief = Comes("BN101");
        player.LoseAnswer(() =>
        {
            if (!beaten) { player.Own(me => me.Get<Intruders>().Let("BN201")); return; }
            while (thief.Alive) TapHim(thief);
            player.Wait(1.2f);
        });
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Step();
        var leaves = House.GetMischief(thief.gid)!;
        Assert.Equal((beaten, false, thief._areaCurrent), (leaves.over, leaves.IsHere, leaves._areaCurrent));
        player.Until(() => leaves.dead, 60, "his leaving");
    }

    /// <summary>Nor does the kitten come for it.</summary>
    [Fact]
    public void A_thief_takes_nothing_while_a_game_keeps_the_player_from_him()
    {
        player.Game<SGFlipCardManager>();
        Comes("BN101");
        int money = GameManager.game.Money;
        player.WaitHours(0.03f);
        Assert.Equal((money, 0), (GameManager.game.Money, GameManager.game._history.ApartmentStealCount_History));
    }

    /// <summary>He takes a hundredth of the purse, and no half bananas.</summary>
    [Theory]
    [InlineData(99, false)]
    [InlineData(9000, true)]
    public void A_rope_brings_only_what_it_has_caught(int bananas, bool brings)
    {
        player.Own(me => me.Get<Lamplight.Server.Purse>().Pay("M1", GameManager.game.Money - bananas));
        // The guard would meet him first.
        GameManager.selfGame._agents.OfType<AgentClerkData>().First(clerk => clerk._work == WorkType.patrol).SetWork(WorkType.lease);
        var thief = Comes("BN101");
        bool Throws() => player.App.World.Find("lasso", inactive: false) != null;
        for (int i = 0; i < 900 && !Throws(); i++)
        {
            if (People.Find(thief) == null) GameRenderManager.Instance.ShowArea(thief._areaCurrent);
            player.Step(0.1f);
        }
        bool flies = false;
        player.Until(() =>
        {
            flies |= player.App.Canvas(CanvasLayer.Message).All<Picture>().Any(p => p.Source == "icons/M1");
            return !Throws();
        }, 3, "the rope's return");
        Assert.Equal((brings, brings), (flies, GameManager.game.Money < bananas));
    }

    [Fact]
    public void What_the_player_spends_after_a_rope_that_caught_nothing_is_not_called_stolen()
    {
        void Spend(int bananas) => player.Own(me => me.Get<Lamplight.Server.Purse>().Pay("M1", bananas));
        EventController.Invoke(EnumEvent.ThiefEffect);
        player.Wait(4);
        Spend(37);
        player.See("-37");
        EventController.Invoke(EnumEvent.ThiefEffect);
        player.Wait(9);
        Spend(41);
        player.SeeNot("-41");
    }

    [Fact]
    public void Who_was_away_hears_what_a_thief_has_borrowed()
    {
        int money = GameManager.game.Money;
        player.Until(() =>
        {
            // The guard may have met him first.
            if (House._mischief.All(m => m.over)) Comes("BN101");
            return GameManager.game.Money < money;
        }, 900, "a rope");
        foreach (var button in new[] { "设置", "回到门口", "回去" }) player.Tap(button);
        player.WaitHours(0.1f);
        player.Tap("door");
        player.Until(() => GameManager.Instance.IsPlaying, 5, "the house");
        player.Wait(1);
        // He may first be told what the house has earned meanwhile.
        for (int i = 0; i < 3 && !player.Texts().Exists(t => t.Contains("欠条")); i++) { player.Press(Key.Escape); player.Wait(0.5f); }
        player.See("欠条");
        player.Picture("offline-report");
        // And what he has brought back.
        GameManager.selfGame._loans.Add(new() { cid = "BN101", money = 74 });
        player.Tap("知道了");
        player.SeeNot("欠条");
        player.Wait(0.5f);
        player.Picture("offline-report-back");
        player.Tap("收下");
    }

    [Fact]
    public void What_a_boar_has_sat_on_is_mended()
    {
        var boar = (AgentBoarData)Comes("BN201");
        player.Until(() => boar.target is { IsBroken: true }, 120, "damage");
        var seat = boar.target!;
        GameRenderManager.Instance.ShowArea(seat.area);
        player.Tap("BN201");
        player.Wait(1);
        player.Picture("boar");
        player.Tap("repair");
        player.See("还坐在上面");
        // It may also sit down while the player reads the price.
        boar.SetTarget(House.GetFacilities(seat.area).First(other => other != seat));
        player.Tap("repair");
        boar.SetTarget(seat);
        int money = GameManager.game.Money;
        player.Tap("修好");
        Assert.Equal((money, true), (GameManager.game.Money, seat.IsBroken));
        player.Press(Key.Escape);
        Beat(boar);
        player.Wait(1.5f);
        player.Picture("boar-beaten");
        player.Until(() => boar.dead, 30, "its leaving");
        player.Tap("repair");
        player.Picture("repair");
        player.Tap("修好");
        Assert.False(seat.IsBroken);
        Assert.Null(UIReformFix.Shown);
    }

    [Fact]
    public void A_ghost_jumps_away_each_time_it_loses_a_bar()
    {
        while (!GameManager.game._time.IsNight) player.WaitHours(0.05f);
        var ghost = (AgentGhostData)Comes("BN301");
        player.Until(() => People.Find(ghost) != null, 60, "the ghost");
        player.Wait(3);
        player.Touch(ghost);
        player.Wait(0.3f);
        player.Picture("ghost");
        Beat(ghost);
        player.Until(() => ghost.dead, 5, "its end");
    }

    [Theory]
    [InlineData(90, 30, 2)]
    [InlineData(61, 1, 2)]
    [InlineData(60, 30, 1)]
    [InlineData(30, 30, 0)]
    public void What_a_ghost_bears_fills_one_bar_after_the_other(int hp, int shown, int behind)
    {
        GameManager.network.CustomMessageHandle($"{{\"event\":\"NPC_ADD\",\"data\":{{\"cid\":\"BN301\",\"gid\":\"G\",\"hp\":{hp}}}}}");
        Assert.Equal((shown, behind), (Guest!.Hp, Guest.hpBars));
        // One touch takes 6, and the server has yet to hear of it.
        Guest.BeTouched();
        Assert.Equal(hp - 6, Guest.Total);
    }

    [Fact]
    public void A_repair_takes_most_of_what_there_is_most_of()
    {
        var row = new CfgFacilityBase { buildHp = 100, repairCurrency = new() { ["M1"] = 2 }, fixMaterials = new() { ["A"] = 5, ["B"] = 3 } };
        Assert.Equal("M1 120, A 4, B 1", string.Join(", ", row.RepairCost(40).Select(c => $"{c.Key} {c.Value}")));
        Assert.Empty(row.RepairCost(100));
    }

    [Fact]
    public void The_guard_is_seen_beside_the_boar_at_which_he_shoots()
    {
        var boar = Comes("BN201");
        var guard = GameManager.selfGame._agents.OfType<AgentClerkData>().First(clerk => clerk._work == WorkType.patrol);
        player.Until(() => boar is { Arriving: true } && guard is { Arriving: true } && guard._areaCurrent == boar._areaCurrent, 300, "the guard");
        player.Wait(3);
        Assert.True(Math.Abs(guard._positionCurrent.Column - boar._positionCurrent.Column) > 2, $"{guard._positionCurrent} {boar._positionCurrent}");
    }

    [Fact]
    public void The_guard_drives_a_thief_away_alone()
    {
        var thief = Comes("BN101");
        player.Until(() => player.App.World.Find("shot", inactive: false) != null, 90, "the guard");
        player.Picture("guard");
        player.Until(() => thief.over, 200, "victory");
    }
}
