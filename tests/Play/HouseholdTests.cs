using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class HouseholdTests
{
    static ApartmentData House => GameManager.game.Apartment;
    static NetworkManager Network => GameManager.network;

    /// <summary>All that the client knows of the house.</summary>
    static List<string> Books() =>
    [
        .. ConfigManager.Instance._cfgCurrency.Select(c => $"{c.currency} {GameManager.game.GetCurrency(c.currency)}"),
        .. ConfigManager.Instance._cfgProps.Keys.Select(id => $"{id} {GameManager.game._bag.GetPropAmount(id)}"),
        .. House._buildedFacilities.SelectMany(a => a.Value.Select(f => $"{a.Key} {f.pos} {f.id} hp {f.hp}, {f.drop} lie there")).Order(),
        .. House._rooms.Select(r => $"room {r.id} of {r.LodgerID}, level {r.lv}: {Join(r.furs)}; hangs {string.Join(' ', r.clos.Order())}; to eat {Join(r.food)}; wardrobe {Join(r.wrLv)}"),
        .. House.GetAllLiveInLodgers().Select(l => $"{l.template} fed {l.Satiety}, feels {l.Satisfaction}, {string.Join(' ', l.StatusState)}").Order(),
        $"rent {House._roomRent}, {GameManager.game._work._collect} collected, waiting {string.Join(' ', House._lodgerPending)}",
    ];

    static string Join<T>(IEnumerable<KeyValuePair<string, T>> all) => string.Join(' ', all.OrderBy(a => a.Key, StringComparer.Ordinal).Select(a => $"{a.Key}={a.Value}"));

    /// <summary>What the server has told bit by bit must come to the same as the whole that it tells at a login.</summary>
    [Fact]
    public void After_an_hour_of_housekeeping_both_ends_know_the_same()
    {
        using var player = new Player();
        var refused = new List<string>();
        player.Server.Logged += refused.Add;
        player.Server.Random = new Random(3);

        // Nobody else picks up what lies there.
        player.Own(me => me.Get<Lamplight.Server.Posts>().Gather(int.MaxValue));
        player.WaitHours(0.25f);
        Assert.Contains(House.AllFacilities, f => f.config?.tag == 4 && f.drop > 0);
        // Whoever gets up from a seat leaves some more.
        foreach (var lodger in House.GetAllLiveInLodgers()) lodger.SetState(AgentData.State.Emotion);
        player.Step();
        int money = GameManager.game.Money, lies = House.AllFacilities.Sum(f => f.drop), rent = House._roomRent;
        foreach (var facility in House.AllFacilities.Where(f => f.drop > 0).ToList()) Network.BuildPickBanana(facility.area, facility.pos);
        Network.RoomGetRent();
        player.Step();
        Assert.True(rent > 0);
        Assert.Equal((money + lies + rent, 0), (GameManager.game.Money, House._roomRent));
        foreach (var lodger in House.GetAllLiveInLodgers()) lodger.SetState(AgentData.State.Normal);

        Network.LeaseGetAllInfo();
        player.Step();
        int room = House.GetLockRoomIndex(), rooms = House._rooms.Count;
        Network.RoomBuild(room);
        player.Step();
        Assert.Equal(rooms + 1, House._rooms.Count);
        var guest = House._lodgerGeneralInfo![0];
        Network.LeaseInviteLodger(guest);
        player.Wait(5);
        House.CheckIn(House._lodgers.Values.Single(l => l.template == guest));
        player.Wait(5);
        room = House.GetLodgerRoom(guest)!.id;

        Network.RoomAddFood("F1003", room);
        Network.RoomAddFurniture(room, [new FacilityPos { itemType = "RF200105", pos = "22,18,1,3" }]);
        Network.RoomSetFurnitureTheme(0, "ST2001");
        Network.BuildReturnFacility(EnumArea.Hall, House.GetFacilities(EnumArea.Hall)[0].pos);
        Network.LodgerGiveFood(guest, "F1002");
        Network.WorkUpgrade(WorkType.collect);
        player.WaitHours(0.75f);

        Assert.Equal("RF200105", House.GetRoomData(room)!.furs["22,18,1,3"]);
        Assert.Equal(3, GameManager.game._work.GetWorkLevel(WorkType.collect));
        Assert.Empty(refused);

        // A boar would go on biting; every ten minutes some bananas come, and every fifteen somebody gets hungry.
        for (int i = 0; GameManager.game._agents.Exists(a => a is AgentMischiefData) || GameManager.game._time.Minute % 30 != 5; i++)
        {
            Assert.True(i < 3000);
            player.WaitHours(3 / 3600f);
        }
        // At each full minute some rent falls into the bank.
        player.Wait(5);
        List<string>? after = null;
        Network.LoginFinished += _ => after ??= Books();
        var before = Books();
        player.CutLine();
        player.Until(() => after != null, 10, "the whole");
        Assert.Equal(before, after);
        player.NoErrors();
    }
}
