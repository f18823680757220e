using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class PhotoTests() : ServerTest(empty: false)
{
    const string Back = """{"pt":"PPT04","id":"ZP001","pos":"0.00,0.00,0.00"}""", Place = "-180.00,-157.00,0.00_1.00,1.00";

    static string Person(string id, string more = "") => $$"""{"pt":"PPT01","id":"{{id}}","pos":"{{Place}}"{{more}}}""";
    static string Thing(string id, string pos = Place) => $$"""{"pt":"PPT04","id":"{{id}}","pos":"{{pos}}"}""";

    [Fact]
    public void A_photo_shows_who_lives_here_and_what_was_bought()
    {
        var me = new RawClient(Core).Login();
        var player = me.Session.Player!;
        string[] people = [.. Core.Tables._cfgLodgers.Select(l => l.id).Where(id => player.Get<Lodgers>().Find(id) != null).Take(3)];
        var (one, two, three) = (Person(people[0]), Person(people[1]), Person(people[2]));
        Shoot(Back, one);
        Assert.Null(me.Last("PHOTO_ADD"));
        Core.Work("test", () => player.Get<Switches>().Unlock(("S1", "M0012")));

        // Bought once, at its price.
        int money = player.Get<Purse>()["M1"];
        foreach (var id in new[] { "ZP103", "ZP103", "ZP001", "ZP999" }) me.Ask("PHOTO_BUY", $"\"pcid\":\"{id}\"");
        Assert.Equal(money - 400, player.Get<Purse>()["M1"]);

        string[][] refused =
        [
            [Back], [one], [Back, Back, one], [Back, one, one], [Back, one, two, three], [Thing("ZP002"), one], [Back, one, Thing("ZP104")], [Back, Person("L999")],
            [Back, one, .. Enumerable.Repeat(Thing("ZP103"), 6)], [Back, one, Thing("ZP103", "5000,0,0_1,1")], [Back, one, Thing("ZP103", "1,1")], [Back, one, Thing("ZP103", "1,1,0_0,1")],
            [Back, one, Thing("ZP103", "NaN,1,0_1,1")], [Back, Person(people[0], ",\"act\":\"nonsense\"")], [Back, one, """{"pt":"PPT03","id":"NPC0006","pos":"0,0,0"}"""],
        ];
        foreach (var parts in refused)
        {
            Shoot(parts);
            Assert.Null(me.Last("PHOTO_ADD"));
        }

        Shoot(Back, Thing("ZP103"), Thing("ZP103"), one, Person(people[1], ",\"act\":\"jichu/zhaohu\",\"clo\":[\"anything\"]"));
        var photo = Json.Read<PhotoAddData>(me.Last("PHOTO_ADD")!.ToJsonString());
        Assert.Equal((1, 5, "jichu/zhaohu"), (photo.pno, photo.parts.Count, photo.parts[^1].act));
        // What somebody wears is known here.
        Assert.Equal(player.Get<Lodgers>().Find(people[1])!.slo.Values, photo.parts[^1].clo);

        me.Ask("PHOTO_DEL", "\"pno\":7");
        me.Ask("PHOTO_GET");
        Assert.Single(me.Last("PHOTO_ALL")!["all"]!.AsArray());
        me.Ask("PHOTO_DEL", "\"pno\":1");
        Assert.Empty(me.Last("PHOTO_ALL")!["all"]!.AsArray());

        void Shoot(params string[] parts) => me.Ask("PHOTO_ADD", $"\"parts\":[{string.Join(",", parts)}]");
    }

    [Theory]
    [InlineData(12.5f, -30, -1, 1, "12.50,-30.00,0.00_-1.00,1.00")]
    [InlineData(-0.001f, 0, 1, 1, "0.00,0.00,0.00_1.00,1.00")]
    public void A_place_is_written_as_it_is_read(float x, float y, float wide, float high, string text)
    {
        Assert.Equal(text, new PhotoPlace(x, y, wide, high).ToString());
        Assert.Equal(text, PhotoPlace.Read(text).ToString());
    }
}
