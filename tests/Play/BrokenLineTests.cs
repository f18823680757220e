using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using static Lamplight.Game.AgentData;
using Hand = Lamplight.Game.Ui.Hand;

namespace Lamplight.Tests.Play;

/// <summary>The line breaks for a moment. The player has done nothing, and his house goes on as if nothing had happened.</summary>
public sealed class BrokenLineTests : IDisposable
{
    readonly Player player = new();

    static ApartmentData House => GameManager.selfGame.Apartment;

    public void Dispose() => player.Dispose();

    void IsBack()
    {
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Step();
    }

    /// <summary>Touches a piece of what he furnishes.</summary>
    void Choose(string pos)
    {
        var piece = GameRenderManager.Instance.CurrentArea!.Facilities.First(view => view.Pos == pos);
        player.TapAt(player.App.World.Camera.ToScreen(piece.WorldPosition + new System.Numerics.Vector2(0, 0.6f)));
        player.Wait(0.3f);
    }

    /// <summary>Where everybody is, and what he does there.</summary>
    static Dictionary<string, (EnumArea Area, Square At, State State, string? Does, object? Uses)> Everybody() => GameManager.selfGame._agents.ToDictionary(a => $"{a.agentType} {a.UniqueID}",
        a => (a._areaCurrent, a._positionCurrent, a.state, (a as AgentLodgerData)?.lodgerActionAnim, (object?)a._actionFacility?.pos ?? a._actionPoint?.data));

    [Fact]
    public void Everybody_goes_on_where_he_was()
    {
        var house = GameManager.selfGame;
        for (int i = 0; i < 4; i++)
        {
            Live(100);
            var was = Everybody();
            if (i == 1) player.Picture("line-before");
            player.CutLine();
            IsBack();
            if (i == 1) player.Picture("line-after");
            Assert.NotSame(house, house = GameManager.selfGame);
            var now = Everybody();
            Assert.Equal(was.Keys.Order(), now.Keys.Order());
            foreach (var (who, before) in was)
            {
                var after = now[who];
                // He may have taken a step meanwhile.
                Assert.True(Math.Abs(before.At.Row - after.At.Row) + Math.Abs(before.At.Column - after.At.Column) <= 3 && before.Equals(after with { At = before.At }), $"{who} was {before} and is {after}");
            }
            var held = GameManager.selfGame._agents.Select(a => a._actionPoint).OfType<ActionPoint>().Where(p => !p.IsShared).ToList();
            Assert.All(held, point => Assert.True(point.IsUsing));
            Assert.Distinct(held);
        }
        player.NoErrors();
    }

    /// <summary>Time passes, and whoever comes to another place has gone there.</summary>
    void Live(float seconds)
    {
        Dictionary<AgentData, PathPosition> were = [];
        for (float t = 0; t < seconds; t += 0.1f)
        {
            player.Step(0.1f);
            foreach (var who in GameManager.selfGame._agents)
            {
                Assert.True(who.Way.Length > 0 || were.GetValueOrDefault(who, who.Here) == who.Here, $"{who.Name} was suddenly elsewhere");
                were[who] = who.Here;
            }
        }
    }

    [Fact]
    public void The_hall_looks_as_before_in_every_frame()
    {
        House._left.Add(new("", new(EnumArea.Hall), new(28, -5.6f), new object(), "left/umbrella"));
        House.Garbage.Add((12, 60));
        player.Wait(1);
        player.IsFar = true;
        var before = Things();
        Assert.Contains("left/umbrella", before);
        Assert.Contains("left/scrap", before);
        player.CutLine();
        long time = GameManager.Now;
        for (int frame = 0, after = 0; after < 30; frame++, after += GameManager.network.LoginDone ? 1 : 0)
        {
            Assert.True(frame < 300, "no login");
            // It breaks once more while the server tells.
            if (frame == 10)
            {
                Assert.True(GameManager.network is { Connected: true, LoginDone: false });
                player.CutLine();
            }
            Assert.Equal(before, Things());
            Assert.True(GameManager.Now >= time - 200, "the clock was set back");
            time = GameManager.Now;
            player.Step();
        }
        player.NoErrors();

        static List<string> Things() => [.. GameRenderManager.Instance.CurrentArea!.All<Sprite>().Where(s => s.Parent is FacilityView or LeftView or AreaScene || s.Name == "garbage").Select(s => s.Picture).Order()];
    }

    [Fact]
    public void Whoever_has_lost_his_seat_looks_for_another_one_from_there()
    {
        AgentLodgerData? sits = null;
        player.Until(() => (sits = House.GetAllLiveInLodgers().FirstOrDefault(l => l is { Arriving: true, _actionFacility.area: EnumArea.Hall })) != null, 300, "somebody on a seat");
        var (seat, at) = (sits!._actionFacility!, sits._positionCurrent);
        player.LoseAnswer(() => GameManager.network.BuildReturnFacility(seat.area, seat.pos));
        IsBack();
        Assert.Null(House.GetFacilityData(seat.area, seat.pos));
        var now = House.LodgerGet(sits.template)!;
        Assert.True(now._areaCurrent == EnumArea.Hall && Math.Abs(now._positionCurrent.Row - at.Row) + Math.Abs(now._positionCurrent.Column - at.Column) <= 3);
        Assert.NotEqual(seat.pos, now._actionFacility?.pos);
        player.NoErrors();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_menu_over_somebody_stays_open(bool atHome)
    {
        AgentLodgerData? lodger = null;
        player.Until(() => (lodger = House.GetAllLiveInLodgers().FirstOrDefault(l => l is { state: State.Normal, Arriving: true }
            && (atHome ? StaticData.IsRoom(l._areaCurrent) : l._areaCurrent == EnumArea.Hall && People.Find(l) != null))) != null, 600, "somebody");
        if (atHome) GameRenderManager.Instance.ShowRoom(House.GetRoomData(lodger!.RoomCurrent)!);
        player.Wait(0.5f);
        player.Touch(lodger!);
        player.Wait(0.5f);
        player.CutLine();
        IsBack();
        player.Wait(0.5f);
        player.Tap("档案");
        player.See(lodger!.Name);
        player.NoErrors();
    }

    [Fact]
    public void Whatever_lies_open_stays_and_no_list_in_it_moves()
    {
        player.Own(me =>
        {
            foreach (var kind in player.Server.Tables._cfgClerks) me.Get<Clerks>().Join(kind);
            foreach (var letter in player.Server.Tables._cfgMails) me.Get<Mails>().Bring(letter.id);
        });
        foreach (var (type, what) in HasteTests.Panels())
        {
            UIManager.Show(type, CanvasLayer.Top, what);
            player.Step();
        }
        // Nobody marries now, some festivals are far, and some pictures come to their end.
        foreach (var news in new[] { EnumEvent.OnWeddingChange, EnumEvent.OnRedChange }) EventController.Invoke(news);
        player.WaitHours(0.002f);
        foreach (var list in UIManager.GetAllActiveUI().SelectMany(panel => panel.All<Scroll>())) list.Offset = list.Content.Size / 3;
        var before = Look();
        Assert.True(before.Count > 100, $"only {before.Count} panels are open");
        player.CutLine();
        IsBack();
        player.Step();
        player.CutLine();
        IsBack();
        Assert.Equal(before, Look());
        // He has just bought something.
        player.CutLine(() => GameManager.network.ShopBuyGoodS("G031001", 1));
        IsBack();
        Assert.Empty(before.Except(Look()));
        player.NoErrors();

        List<string> Look()
        {
            for (int i = 0; i < 10; i++) player.Step(0.1f);
            return [.. UIManager.GetAllActiveUI().Select(panel => $"{panel._type} {string.Join(" ", panel.All<Scroll>().Select(list => $"{list.Offset:0}"))}")];
        }
    }

    /// <summary>A letter without a gift belongs further down when it has been read.</summary>
    [Fact]
    public void Whoever_has_read_a_letter_far_down_stays_there()
    {
        player.Own(me => { foreach (var letter in player.Server.Tables._cfgMails) me.Get<Mails>().Bring(letter.id); });
        player.Tap("信箱");
        var list = UIMail.Shown!.All<Scroll>().First(s => s.Height > 500);
        list.Offset = list.Content.Size;
        player.Wait(0.3f);
        var before = list.Offset;
        player.Tap(UIMail.Shown!.All<UIMailItem>().First(item => !item.Mail.HaveReward() && item.ScreenRect.MidY is > 500 and < 1300).Says);
        player.CutLine();
        IsBack();
        player.Wait(0.5f);
        Assert.Equal(before, list.Offset);
        player.See("扔掉");
        player.NoErrors();
    }

    [Fact]
    public void Whoever_reads_what_a_team_has_met_goes_on_reading()
    {
        JourneyTests.SendOut(player, JourneyTests.Rested.Take(2));
        var (car, trip) = GameManager.selfGame._exploreData._carrierMap.First();
        for (int seconds = 0; !trip.events.Exists(e => e.Row?.eventType == TripEvent.Plain); seconds++)
        {
            Assert.True(seconds < 3600, "nothing happens");
            player.Step(1);
        }
        player.CloseAll();
        UIExploreReport.Show(car);
        player.Wait(1);
        var log = UIExploreReport.Shown!.All<Scroll>().First(list => list.Content.Size.Y > 0);
        float high = log.Content.Size.Y;
        player.IsFar = true;
        player.CutLine();
        IsBack();
        // The panel knows of the new model, and not of the car's events yet.
        float now = 0;
        EventController.Register(EnumEvent.OnNetworkReconnectDone, () => now = log.Content.Size.Y);
        player.Wait(1);
        Assert.Equal(high, now);
        player.NoErrors();
    }

    [Fact]
    public void Whoever_furnishes_a_room_goes_on_with_it()
    {
        var room = House._rooms.First(r => r.Standing.Count() > 1);
        GameRenderManager.Instance.ShowRoom(room);
        player.Wait(0.5f);
        player.Tap("布置房间");
        player.CutLine();
        IsBack();
        player.Wait(0.5f);
        var piece = House.GetRoomData(room.id)!.Standing.First();
        Choose(piece.pos);
        player.Tap("收回");
        Assert.DoesNotContain(GameRenderManager.Instance.CurrentArea!.Facilities, view => view.Pos == piece.pos);
        player.NoErrors();
    }

    [Fact]
    public void Whoever_sleeps_stays_under_his_blanket_and_the_bed_next_door_looks_empty()
    {
        AgentLodgerData? sleeper = null;
        for (int seconds = 0; sleeper == null; seconds++)
        {
            Assert.True(seconds < 3600, "nobody goes to bed");
            player.Step(1);
            sleeper = House.GetAllLiveInLodgers().FirstOrDefault(l => l is { state: State.Sleep, Arriving: true, Furniture.action: 1 });
        }
        GameRenderManager.Instance.ShowRoom(sleeper.Room!);
        player.Wait(0.5f);
        player.IsFar = true;
        player.CutLine();
        for (int frame = 0, after = 0; after < 30; frame++, after += GameManager.network.LoginDone ? 1 : 0)
        {
            Assert.True(frame < 300, "no login");
            var blanket = Assert.Single(player.App.World.All<Sprite>(), s => s.Picture.EndsWith("-cover", StringComparison.Ordinal));
            Assert.IsType<AreaRoom>(blanket.Parent!.Parent!.Parent);
            player.Step();
        }
        player.NoErrors();
    }

    [Fact]
    public void The_hand_that_shows_the_way_stays()
    {
        foreach (var kind in new[] { AchiveType.DailyTask, AchiveType.Achive }) GameManager.network.AchvGetInfo(kind);
        player.Wait(0.5f);
        Lessons.SetOut(player, ConfigManager.Instance._cfgAchives.First(t => t.Type == AchiveType.Tutorial && t.Counted.Deed == Deed.Tips));
        player.Wait(1);
        Assert.NotNull(player.App.World.First<Hand>());
        player.CutLine();
        IsBack();
        player.Wait(2);
        Assert.NotNull(player.App.World.First<Hand>());
        player.NoErrors();
    }

    [Fact]
    public void The_news_of_the_day_wait_until_the_player_has_finished_his_game()
    {
        player.Game<SGDollManager>();
        player.App.Settings.Set(GameSaveLoad.Own("popup_minute"), 0);
        player.CutLine();
        IsBack();
        player.Wait(2);
        Assert.Null(UILoginPopup.Shown);
        player.Tap("exit");
        player.Tap("确定");
        player.CloseAll();
        player.Until(() => UILoginPopup.Shown != null, 3, "the news");
        player.NoErrors();
    }

    [Fact]
    public void What_was_written_while_the_disk_was_full_is_still_there()
    {
        var file = GameSaveLoad.SaveFile(GameSaveLoad.UUID);
        File.Delete(file);
        // Nothing can be written here.
        Directory.CreateDirectory(Path.Combine(file, "full"));
        player.Own(me => me.Send("CHAT_MSG", new ChatMsgData { c = ChatMsgData.Private, fid = "N0002", ms = player.Server.Now, msg = "汤好了" }));
        player.Wait(0.5f);
        player.CutLine();
        IsBack();
        Assert.Equal("汤好了", GameManager.storage.GetChat("N0002")?.msg[0].msg);
    }

    [Fact]
    public void What_the_server_has_done_meanwhile_counts()
    {
        player.WaitHours(0.03f);
        string[] some = [.. House.GetAllLiveInLodgers().Where(l => l.state == State.Normal).Select(l => l.template).Take(3)];
        var (leaves, travels, ill) = (some[0], some[1], some[2]);
        player.LoseAnswer(() =>
        {
            GameManager.network.LeaseLeaveFromRoom(leaves);
            player.Own(me =>
            {
                var state = player.Server.Tables._cfgStateBuff.First(s => s.type == 3).id;
                me.Get<Lodgers>().Find(travels)!.ts = (int)TravelStateEnum.TRAVEL;
                me.Get<Lodgers>().Find(ill)!.sts[state] = new() { id = state, maxVal = 60, e = long.MaxValue };
            });
        });
        IsBack();
        player.Wait(2);
        Assert.Null(House.LodgerGet(leaves));
        Assert.Equal((State.Travel, EnumArea.Outside), (House.LodgerGet(travels)!.state, House.LodgerGet(travels)!._areaTo));
        Assert.Equal((State.SickBed, true), (House.LodgerGet(ill)!.state, StaticData.IsRoom(House.LodgerGet(ill)!._areaTo)));

        // And what it has ended is over.
        player.LoseAnswer(() => player.Own(me =>
        {
            me.Get<Lodgers>().Find(travels)!.ts = 0;
            me.Get<Lodgers>().Find(ill)!.sts.Clear();
        }));
        IsBack();
        player.Wait(2);
        Assert.All([travels, ill], who => Assert.Equal(State.Normal, House.LodgerGet(who)!.state));
        player.NoErrors();
    }
}
