using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The cabinet at the station, in which parcels wait that nobody took.</summary>
public sealed class ExpressData
{
    readonly ExpressPackage?[] packages = new ExpressPackage?[StaticData.ExpressPlaces];

    public bool ExsitsPackage => packages.Any(p => p != null);
    /// <summary>A friend has sent it, and it only has to be fetched.</summary>
    public bool WaitsForPlayer => packages.Any(p => p?.payed == true);
    /// <summary>Those for which nobody has paid yet.</summary>
    public int Strays => packages.Count(p => p?.payed == false);
    public ExpressPackage? GetPackage(int place) => packages.ElementAtOrDefault(place);

    internal void Put(int place, ExpressPackage? package)
    {
        if (place >= 0 && place < packages.Length) packages[place] = package;
    }

    internal void Put(List<ExpressPackage?> all) { for (int i = 0; i < packages.Length; i++) packages[i] = all.ElementAtOrDefault(i); }
}

partial class GameData
{
    public ExpressData _expressData { get; } = new();
}

public sealed class EXPRESS_ALL_Handler : NetworkHandler<EXPRESS_ALL_Data>
{
    protected override void Handle(EXPRESS_ALL_Data d)
    {
        GameManager.selfGame._expressData.Put(d.all);
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}

public sealed class EXPRESS_ADD_Handler : NetworkHandler<EXPRESS_ADD_Data>
{
    protected override void Handle(EXPRESS_ADD_Data d)
    {
        GameManager.selfGame._expressData.Put(d.index, d.package);
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}

public sealed class EXPRESS_DEL_Handler : NetworkHandler<EXPRESS_DEL_Data>
{
    protected override void Handle(EXPRESS_DEL_Data d)
    {
        GameManager.selfGame._expressData.Put(d.index, null);
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}

public sealed class EXPRESS_RET_Handler : NetworkHandler<EXPRESS_RET_Data>
{
    protected override void Handle(EXPRESS_RET_Data d) => EventController.Invoke(EnumEvent.OnPostalListenResult, (int)d.ret);
}

partial class NetworkManager
{
    public void ExpressItems(bool fast, string fid, List<string> items, string words, Action? done = null, Action? ended = null) =>
        Request(fast ? "EXPRESS_ITEMS_FAST" : "EXPRESS_ITEMS_SLOW", new EXPRESS_ITEMS_Data { fid = fid, items = items, msg = words }, done, ended);

    public void ExpressPay(int place, Action? done = null) => Request("EXPRESS_PAY", new EXPRESS_DEL_Data { index = place }, done);
    public void ExpressTake(int place) => Request("EXPRESS_TAKE", new EXPRESS_DEL_Data { index = place });
    public void ExpressDrop(int place) => Request("EXPRESS_DROP", new EXPRESS_DEL_Data { index = place });
    public void ExpressTakeAll() => Request("EXPRESS_TAKE_ALL");
}
