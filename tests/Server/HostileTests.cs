using System.Collections;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

/// <summary>A player with a client of his own. He asks for everything, with numbers and names that he has heard, read or made up.</summary>
public sealed class HostileTests : ServerTest
{
    const int Requests = 4000, Again = 12;

    static readonly (string Name, Type? Record)[] requests = [..
        from type in typeof(ServerCore).Assembly.GetTypes()
        where type.IsSubclassOf(typeof(Topic))
        from method in type.GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public | BindingFlags.DeclaredOnly)
        from mark in method.GetCustomAttributes<RequestAttribute>()
        orderby mark.Name
        select (mark.Name, method.GetParameters().SingleOrDefault()?.ParameterType)];

    /// <summary>Whoever asks for these pays with something, so they may bring something each time.</summary>
    static readonly HashSet<string> paid = ["CLERK_FREE", "DRAW_ONE", "DRAW_TEN", "FOOD_MAKE", "ITEM_SELL", "LODGER_EX_ITEM", "LODGER_GIVE_FOOD", "RECIPE_MAKE", "SHOP_BUY_GOODS", "SHOP_BUY_GOODS_LIST"];

    static readonly JsonNode[] numbers = [0, 1, 1, 1, 1, 2, 2, 3, 4, 5, 6, 20, 999, -1, int.MaxValue, int.MinValue, 4294967297, 1e300, "7", "x"];

    /// <summary>What goes by several names.</summary>
    static readonly Dictionary<string, string> same = new() { ["lid"] = "lodgerId", ["unread"] = "mid", ["sid"] = "storyId", ["t"] = "itemType", ["facilities"] = "pos", ["furs"] = "pos", ["food"] = "key" };

    readonly Random random = new(5);
    readonly List<string> all = ["", "0", "-1", "\0", "{\"_c\":1}", "5,5", "1,2,3,4,5", new('x', 5000)];
    readonly Dictionary<string, List<string>> known = [];

    public HostileTests() : base(empty: false)
    {
        Core.Random = new Random(3);
        var t = Core.Tables;
        foreach (var (name, ids) in new (string, IEnumerable<string>)[]
        {
            ("achvIds", t._cfgAchives.Select(a => a.Id)), ("adid", t._cfgAd.Select(a => a.id)), ("aid", t._cfgActions.Where(a => a.mission != "").Select(a => a.id)),
            ("buyMap", t._cfgShopGoods.Select(g => g.goodsId)), ("cid", t._cfgClerks.Select(c => c.id)), ("exMap", t._cfgLodgers.SelectMany(l => l.exNormalItems)),
            ("goodsId", t._cfgShopGoods.Select(g => g.goodsId)), ("itemMap", t._cfgClerkFrag.Select(f => f.id)), ("itemType", t._cfgProps.Keys), ("lids", t._cfgLodgers.Select(l => l.id)),
            ("lodgerId", t._cfgLodgers.Select(l => l.id)), ("map", t._cfgProps.Keys), ("pack", t._cfgQuestGroups.Select(g => g.id)), ("pool", t._cfgDrawPool.Select(p => p.id)),
            ("recipeId", t._cfgRecipes.Select(r => r.recipeId)), ("rid", t._cfgFoods.Select(f => f.recipeId)), ("theme", t._cfgThemes.Select(s => s.id)), ("work", t._cfgWorks.Select(w => w.work)),
        })
            foreach (var id in ids) Learn(name, id);
    }

    void Learn(string name, JsonNode? told)
    {
        if (told is JsonObject members)
            foreach (var (key, value) in members)
            {
                if (value is JsonObject || same.ContainsKey(name)) Learn(name, key);
                Learn(key, value);
            }
        else if (told is JsonArray parts) foreach (var part in parts) Learn(name, part);
        else if (told?.GetValueKind() == JsonValueKind.String) Learn(name, (string)told!);
    }

    void Learn(string name, string text)
    {
        name = same.GetValueOrDefault(name, name);
        if (!known.TryGetValue(name, out var texts)) known[name] = texts = [];
        if (texts.Contains(text)) return;
        texts.Add(text);
        all.Add(text);
    }

    string Text(string name) => random.Pick(known.TryGetValue(name, out var texts) && random.Next(4) > 0 ? texts : all);

    JsonNode? Make(Type type, string name)
    {
        if (type == typeof(string)) return random.Next(50) == 0 ? null : Text(name);
        if (type.IsPrimitive || type.IsEnum) return random.Pick(numbers).DeepClone();
        var some = Enumerable.Range(0, random.Next(4));
        if (typeof(IDictionary).IsAssignableFrom(type)) return new JsonObject(some.Select(_ => Text(name)).Distinct().Select(key => KeyValuePair.Create(key, Make(type.GetGenericArguments()[1], name))));
        if (typeof(IList).IsAssignableFrom(type)) return new JsonArray([.. some.Select(_ => Make(type.GetGenericArguments()[0], name))]);
        return new JsonObject(type.GetFields().Where(f => !f.IsStatic).Select(f => KeyValuePair.Create(f.Name, Make(f.FieldType, f.Name))));
    }

    [Fact]
    public void Nobody_gains_or_breaks_anything_with_a_client_of_his_own()
    {
        var client = new RawClient(Core).Login();
        string[] burst = [.. client.Names.Distinct()];
        foreach (var text in client.Heard.Where(text => text.StartsWith('{'))) Learn("", JsonNode.Parse(text)!["data"]);
        Assert.True(Core.Work("riches", () =>
        {
            foreach (var row in Core.Tables._cfgCurrency) client.Session.Player!.Get<Purse>().Add(row.currency, 100_000);
            foreach (var id in Core.Tables._cfgProps.Keys) client.Session.Player!.Get<Bag>().Add(id, 30);
        }));

        var fruitful = new List<(string Name, string Data)>();
        for (int i = 0; i < Requests; i++)
        {
            var (name, record) = random.Pick(requests);
            var data = record == null ? "" : Make(record, "")!.ToJsonString()[1..^1];
            if (i % 20 == 0) Core.Tick(Core.Now + 10_000);
            client.Ask(name, data);
            Assert.Equal($"{i + 2}", client.Names.Last());
            foreach (var text in client.Heard.Where(text => text.StartsWith('{'))) Learn("", JsonNode.Parse(text)!["data"]);
            if (client.Names.Contains("REWARD_INFO") && !paid.Contains(name)) fruitful.Add((name, data));
        }

        // Sooner or later there is an end to all that costs nothing.
        Assert.True(fruitful.Count > 10);
        for (int i = 0; i <= Again; i++)
            foreach (var (name, data) in fruitful)
            {
                client.Ask(name, data);
                if (i == Again) Assert.False(client.Names.Contains("REWARD_INFO"), $"{name} {data} brings something again and again");
            }

        client.Session.Close();
        Core.Tick(Core.Now + 31 * 86_400_000L);
        client = new RawClient(Core).Login();
        Assert.Empty(burst.Except(client.Names));
        Assert.All(client.Last("ITEM_ALL")!["items"]!.AsObject(), item => Assert.InRange((int)item.Value!, 1, int.MaxValue));
        Assert.All(client.Last("CURRENCY_MULTI")!["multi"]!.AsObject(), money => Assert.InRange((int)money.Value!, 0, int.MaxValue));
        Assert.DoesNotContain(Log, text => text.Contains(" failed: "));
    }
}
