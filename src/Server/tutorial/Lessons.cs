using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>How far the lessons are: one digit for each chapter, 1 when it is done.</summary>
public sealed class Lessons : Topic
{
    static readonly int last = (int)Enum.GetValues<EnumTutorial>().Max();

    const int FirstTrip = 200;
    const string FirstDish = "F1003";

    public sealed class Progress { public string data = "", cver = ""; public List<int> given = []; public long finished; }

    Progress Mine => State<Progress>("lessons");

    /// <summary>The seed shop opens with the visit of its owner.</summary>
    [Counts(Deed.Guests)]
    internal int Received(string guest) => guest == CfgNPC.Seeds && IsDone(EnumTutorial.SeedStore) ? 1 : 0;

    public bool IsDone(EnumTutorial lesson) => IsDone((int)lesson);
    public bool IsDone(int chapter) => Mine.data.ElementAtOrDefault(chapter - 1) == '1';

    /// <summary>When the last of the first lessons was done; null before. Nobody unlearns them, or his first week would begin again. Older accounts have not noted it.</summary>
    internal long? Finished => Mine.finished > 0 ? Mine.finished : IsDone(EnumTutorial.BaseFinish) ? Player.Made : null;

    /// <summary>What a lesson hands to the player lies ready as soon as its place is open.</summary>
    protected internal override void Tick()
    {
        // Who has spent his last banana on the camp still needs a page, a sail and the fare.
        Give(EnumTutorial.Explore, Opens.Place, Opens.Camp, () => Get<Purse>().Add(Purse.Bananas, Math.Max(0, FirstTrip - Get<Purse>()[Purse.Bananas])));
        Give(EnumTutorial.Food, Opens.Place, Opens.Kitchen, () => { foreach (var (ingredient, count) in Server.Tables.GetCfgFood(FirstDish)!.needIngredItem) Get<Bag>().Add(ingredient, count); });
        Give(EnumTutorial.Fish, Opens.Feature, Opens.Fishing, () => Get<Bag>().Add("FB001", 5));
        // For a gramophone, a wardrobe and a letter box.
        Give(EnumTutorial.Furniture, Opens.Place, Opens.Workshop, () => { foreach (var (material, count) in new[] { ("MT101", 15), ("MT103", 7), ("MT104", 2) }) Get<Bag>().Add(material, count); });
        // For a pair of slippers.
        Give(EnumTutorial.Cloth, Opens.Place, Opens.ClothesBench, () => Get<Bag>().Add("MT104", 3));
        Give(EnumTutorial.Tree, Opens.Feature, Opens.Orchard, () => Get<Bag>().Add("SD3005", 1));
        // When the first lodger has moved out, nobody has a room for it to lie in.
        Give(EnumTutorial.WishRoom, Opens.Feature, Opens.WishTree, () => { if (Get<Rooms>().Of("L037").Room != null) Get<Rooms>().Drop("L037", "W0001"); else Get<Bag>().Add("W0001", 1); });
    }

    /// <summary>What a lesson has the player try is free for once.</summary>
    internal bool Treats(EnumTutorial lesson)
    {
        if (IsDone(lesson) || Mine.given.Contains((int)lesson)) return false;
        Mine.given.Add((int)lesson);
        return true;
    }

    void Give(EnumTutorial lesson, string kind, string opened, Action give)
    {
        if (Get<Switches>().IsOpen(kind, opened) && Treats(lesson)) give();
    }

    [Request("TUTO_SET_DATA")]
    void Set(TUTO_DATA_Data d)
    {
        Demand(d.data.Length <= last && d.data.All(c => c is '0' or '1') && d.cver.Length is > 0 and < 20, "no progress of lessons");
        long? finished = Finished;
        (Mine.data, Mine.cver) = (d.data, d.cver);
        Mine.finished = finished ?? (IsDone(EnumTutorial.BaseFinish) ? Now : 0);
        Get<GameClock>().ChapterDone(d.data.LastIndexOf('1') + 1);
    }

    /// <summary>A new player has none: the client would take progress without a version for a very old one.</summary>
    [Login(LoginStage.Rest)]
    void SendProgress()
    {
        if (Mine.cver != "") Send("TUTO_DATA", new TUTO_DATA_Data { data = Mine.data, cver = Mine.cver });
    }
}
