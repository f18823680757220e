using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Furnishes a lodger's room. Wallpaper and air belong to the whole room and change with one touch.</summary>
public sealed class UIReformFurniture : Furnishing<UIReformFurniture, (int Room, string? Piece)>
{
    const int Wallpapers = 6, Airs = 7;
    const string Plain = "RF200101";
    /// <summary>Lies in the bag, but not in the drawer.</summary>
    internal const string Bare = "RF200100";

    readonly Strong _furTxt = new();
    readonly Price _bananaTxt = new() { Unit = "/次" };

    static ApartmentData House => GameManager.game.Apartment;
    ApartmentRoomData Room => House.GetRoomData(What.Room)!;

    protected override EnumEvent Change => EnumEvent.OnRoomFurnitureChange;
    protected override UIType Covered => UIType.LivingRoomBack;
    protected override bool IsThere => Scene.CurrentRoom?.id == What.Room;
    protected override string TakenWords => "当前位置已被占用，无法摆放";
    protected override string ClearQuestion => "是否清空当前房间所有家具？";
    protected override IEnumerable<FacilityPos> Everything => Room.furs.Select(f => new FacilityPos { itemType = f.Value, pos = f.Key });

    protected override SuitShelf NewShelf() => new RoomSuitShelf { Saved = OnSuitSaveClick, Left = EndSuits };
    protected override string? SuitObstacle => RoomUpgrades.IsSomebodyIn(Room) ? "住客还在房间里，等TA离开再装修房间吧~" : null;

    protected override void Uncover()
    {
        if (Scene.CurrentRoom is { } room) UILivingRoomBack.Show(room.id, CanvasLayer.Normal);
    }

    /// <param name="piece">The position of a piece that the player wants to move.</param>
    public static void Show(int room, string? piece = null)
    {
        if (GameManager.SelfSave) Show((room, piece));
        else UIManager.ShowHint("别人家的粉刷可不能乱动呢");
    }

    protected override void Begin() => Furnish(new RoomSite(What.Room), What.Piece);

    // ---- the drawer ---------------------------------------------------------------------------------

    protected override IReadOnlyList<(int Tag, string Name)> Kinds { get; } =
        [.. ConfigManager.Instance._cfgPropRoomFURNs.GroupBy(f => f.cat).OrderBy(g => g.Key).Select(g => (g.Key, g.First().catName))];

    protected override string EmptyWords => Unlocks.IsClosed(EnumArea.Workshop) ? "这一类还没有。做任务、升级会送" : "这一类还没有。去工坊敲一件吧";

    protected override void Equip(Sheet drawer) => drawer.Add(new Row(16)
    {
        new Note("家具"), _furTxt, new Space(16), new Note("房租"), _bananaTxt,
    }.Box(32, 128, 700, 60));

    protected override string WorkshopWord => "去工坊做家具";

    protected override List<string> PiecesOf(int kind)
    {
        var pieces = ConfigManager.Instance._cfgPropRoomFURNs
            .Where(f => f.cat == kind && f.Id is not (Bare or Plain) && GameManager.game._bag.GetPropAmount(f.Id) > 0)
            .OrderByDescending(f => IsNew(f.Id)).ThenByDescending(f => f.quality).Select(f => f.Id).ToList();
        // What floats here already can be taken off again.
        if (kind == Airs && Room.ThemeParticle is { Length: > 0 } air)
        {
            pieces.Remove(air);
            pieces.Insert(0, air);
        }
        // The plain wall is always there, and worth some rent to who owns one.
        if (kind == Wallpapers && (Room.ThemeBg != "" || OwnsPlain)) pieces.Insert(0, Plain);
        return pieces;
    }

    protected override void Fill(Cell cell, int index)
    {
        base.Fill(cell, index);
        cell.Flag = Kind == Airs && Pieces[index] == Room.ThemeParticle && index == 0 ? "取下" : "";
    }

    protected override void ShowActions()
    {
        base.ShowActions();
        _furTxt.Text = $"{Room.furs.Count}";
        _bananaTxt.Amount = House.GetUnitRent(Room);
    }

    protected override bool IsNew(string piece) => piece != Plain && base.IsNew(piece);

    protected override void OnPieceClick(string id)
    {
        if (Kind is not (Wallpapers or Airs)) { base.OnPieceClick(id); return; }
        GameManager.storage.AddFurnitureRecipe(id);
        // It would be taken off and put up again.
        if (Kind == Airs && IsDouble(id)) return;
        Decorate(Kind == Airs ? ApartmentRoomData.Particle : ApartmentRoomData.Background, id);
    }

    /// <summary>Wallpaper and air need no place of their own.</summary>
    protected override void OnPiecePulled(string id, Touch touch) { if (Kind is Wallpapers or Airs) OnPieceClick(id); else base.OnPiecePulled(id, touch); }

    static bool OwnsPlain => GameManager.game._bag.GetPropAmount(Plain) > 0;

    /// <summary>The plain wall is what is there when nothing else is. His own can go back to where it was cleared away, in any room.</summary>
    void Decorate(string what, string id)
    {
        var (site, before) = (Site, Room.furs.GetValueOrDefault(what));
        if (Room.lv < 2 && (id != Plain || before != null)) { UIManager.ShowHint($"房间升级后解锁{(what == ApartmentRoomData.Particle ? "氛围" : "壁纸")}布置"); return; }
        if (id == before && what == ApartmentRoomData.Background) return;
        AudioManager.PlayAudioEffect(AudioNameEnum.Baifang);
        Put(id == Plain && !OwnsPlain || what == ApartmentRoomData.Particle && id == before ? null : id);
        Remember(() => Put(before));

        void Put(string? piece)
        {
            if (piece == null) site.TakeBack([what]);
            else site.Place(piece, what);
        }
    }

    /// <summary>What the room earns more by it.</summary>
    protected override void OnPlaced(string id, Vector2 foot)
    {
        if (ConfigManager.Instance.GetCfgPropRoomFURN(id) is not { rentAdd: > 0 and var more }) return;
        var board = new Board { new Toast($"+{more}", Coins.Bananas).Pin(Place.Centre) }.At(foot.X, foot.Y + 2);
        board.Order = 3;
        board.SetLayer(RenderLayer.NightVisible);
        Scene.CurrentArea!.Add(board);
        board.FadeTo(0, 1).After(1).Then(board.Destroy);
    }
}
