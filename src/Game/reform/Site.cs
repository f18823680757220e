using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A place that can be furnished: its grid, what stands there, and the requests that change it. Undoing a step asks the place where it was done.</summary>
public abstract record Site
{
    protected static GameData Game => GameManager.game;
    protected static NetworkManager Network => GameManager.network;

    public abstract GameMap? Map { get; }
    /// <summary>What stands on the grid.</summary>
    public abstract IEnumerable<ApartmentDataFacilityData> Standing { get; }
    /// <summary>Columns that the player may use.</summary>
    public virtual (int From, int End) Columns => (0, int.MaxValue);
    /// <summary>What a piece is; null for what does not belong here.</summary>
    public abstract CfgReform? RowOf(string id);

    public static int Owned(string id) => Game._bag.GetPropAmount(id);

    public ApartmentDataFacilityData? At(string pos) => Standing.FirstOrDefault(f => f.pos == pos);

    /// <summary>Nobody is lifted with his chair, and nothing pulled from under the boar: then the player is told to come again.</summary>
    public static bool MayLift(ApartmentDataFacilityData piece)
    {
        if (IsAttacked(piece)) return false;
        if (!piece._isUsing || !Game.Apartment.GetAllLiveInLodgers().Any(l => l._actionFacility == piece && l.Arriving)) return true;
        UIManager.ShowHint("先别打扰住客大人啦,等会再试吧");
        return false;
    }

    /// <summary>The boar has it; then the player is told.</summary>
    public static bool IsAttacked(ApartmentDataFacilityData piece)
    {
        if (BoarOn(piece) == null) return false;
        UIManager.ShowHint("设施正在遭受攻击", 3);
        return true;
    }

    public static AgentBoarData? BoarOn(ApartmentDataFacilityData piece) => Game.Apartment._mischief.OfType<AgentBoarData>().FirstOrDefault(boar => boar.IsHere && boar.target == piece);

    /// <summary>Nobody wrecks anything here; otherwise the player is told.</summary>
    public bool IsCalm => !Standing.Any(IsAttacked);

    /// <summary>Frees the squares of a piece, or puts it back on them. Who was coming to use it does something else.</summary>
    public void Lift(ApartmentDataFacilityData piece, bool free = true)
    {
        piece.IsLifted = free;
        if (free) foreach (var lodger in Game.Apartment._lodgers.Values.Where(l => l._actionFacility == piece).ToList()) lodger.SetState(AgentData.State.Normal);
        Stamp(piece, free);
    }

    protected abstract void Stamp(ApartmentDataFacilityData piece, bool free);

    public abstract void Place(IEnumerable<FacilityPos> pieces, Action? done = null, Action? ended = null);
    public void Place(string id, string pos, Action? done = null, Action? ended = null) => Place([new() { itemType = id, pos = pos }], done, ended);
    public abstract void Move(string from, string to, Action? done = null, Action? ended = null);
    public abstract void TakeBack(IEnumerable<string> places, Action? done = null, Action? ended = null);

    /// <summary>Puts pieces back where they have stood, as far as they are still in the bag. One that the tables don't know any more would cost all the others.</summary>
    public void Restore(IEnumerable<FacilityPos> pieces)
    {
        var there = pieces.Where(p => RowOf(p.itemType) != null).GroupBy(p => p.itemType).SelectMany(same => same.Take(Game._bag.GetPropAmount(same.Key))).ToList();
        if (there.Count > 0) Place(there);
    }

    /// <summary>Clears the place and puts these back.</summary>
    public void Exchange(List<FacilityPos> pieces)
    {
        string[] all = [.. Standing.Select(f => f.pos)];
        if (all.Length == 0) { Restore(pieces); return; }
        TakeBack(all[..^1]);
        TakeBack(all[^1..], () => Restore(pieces));
    }

    /// <summary>Clears the place and puts up what the player has of a suit.</summary>
    public abstract void PutUp(string suit, Action done);
}

/// <summary>The hall or the roof.</summary>
public sealed record AreaSite(EnumArea Area) : Site
{
    public override GameMap? Map => GameManager.map.GetMap(Area);
    public override IEnumerable<ApartmentDataFacilityData> Standing => Game.Apartment.GetFacilities(Area);
    public override (int From, int End) Columns => GameManager.map.GetOpenColumns(Area);
    public override CfgReform? RowOf(string id) => ConfigManager.Instance.GetCfgFacilityBase(id);

    protected override void Stamp(ApartmentDataFacilityData piece, bool free)
    {
        if (free) Game.Apartment.LiftFacility(piece);
        // After a broken line another stands for it.
        else if (At(piece.pos) == piece) Game.Apartment.ResetFacility(piece);
    }

    public override void Place(IEnumerable<FacilityPos> pieces, Action? done = null, Action? ended = null) => Network.BuildSetFacility(Area, pieces, done, ended);
    public override void Move(string from, string to, Action? done = null, Action? ended = null) => Network.BuildFacilityChangePos(Area, from, to, done, ended);

    public override void TakeBack(IEnumerable<string> places, Action? done = null, Action? ended = null)
    {
        string[] all = [.. places];
        // The server answers in order: with the last one all are back.
        foreach (var pos in all) Network.BuildReturnFacility(Area, pos, pos == all[^1] ? done : null, pos == all[^1] ? ended : null);
        if (all.Length > 0) return;
        done?.Invoke();
        ended?.Invoke();
    }

    public override void PutUp(string suit, Action done) { if (IsCalm) Network.BuildSetFacilityTheme(suit, done); }
}

/// <summary>A lodger's room. Its wallpaper and its air have names in place of a position.</summary>
public sealed record RoomSite(int Id) : Site
{
    public ApartmentRoomData Room => Game.Apartment.GetRoomData(Id)!;

    public override GameMap? Map => GameManager.map.GetMap(Room);
    public override IEnumerable<ApartmentDataFacilityData> Standing => Room.furnitures.Values.Where(f => f.pos.Contains(','));
    public override CfgReform? RowOf(string piece) => ConfigManager.Instance.GetCfgPropRoomFURN(piece);

    protected override void Stamp(ApartmentDataFacilityData piece, bool free)
    {
        // Put back on its squares alone, it would open ways through its neighbours.
        if (!free)
        {
            GameManager.map.UpdateRoom(Id);
            // After the game there is no room any more.
            if (Game.Apartment.GetRoomData(Id) is { } room) Game.Apartment.MakeWay(room.Area);
        }
        else if (ConfigManager.Instance.GetCfgAreaFacility(piece.id) is { } kind && Map is { } map) kind.ApplyTile(map.Tiles, piece.posY, piece.posX, kind.tileType, kind.tag, free);
    }

    public override void Place(IEnumerable<FacilityPos> pieces, Action? done = null, Action? ended = null) => Network.RoomAddFurniture(Id, pieces, done, ended);
    public override void Move(string from, string to, Action? done = null, Action? ended = null)
    {
        Forget(from);
        Network.RoomMoveFurniture(Id, from, to, done, ended);
    }

    public override void TakeBack(IEnumerable<string> places, Action? done = null, Action? ended = null)
    {
        string[] all = [.. places];
        foreach (var pos in all) Forget(pos);
        Network.RoomDelFurniture([new() { roomId = Id, pos = [.. all] }], done, ended);
    }

    /// <summary>The next lamp there is lit.</summary>
    void Forget(string pos) => App.Current.Settings.Delete(AreaRoom.LightKey(Room, pos));

    public override void PutUp(string suit, Action done) => Network.RoomSetFurnitureTheme(Id, suit, done);
}
