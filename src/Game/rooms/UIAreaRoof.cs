using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The hatch of the roof: down into the hall, or into one of the rooms below.</summary>
public sealed class UIAreaRoof : Panel<UIAreaRoof>
{
    GridView<RoomTile> _rooms = null!;
    List<ApartmentRoomData> _data = [];

    protected override Element View() => new Window("下楼", height: 1280)
    {
        new Note("点两下门牌，就进那间屋"),
        (_rooms = new GridView<RoomTile>(4) { OnFill = (tile, i) => tile.Show(_data[i].id) }),
        new Foot("roof-wishes"),
        new Row(equal: true) { new Button("回大厅", OnHallClick, Kind.Main).Sized(0, 112) },
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnLodgerAdd, Refresh);
    }

    public override void Refresh()
    {
        _data = [.. GameManager.game.Apartment._rooms.OrderBy(r => r.id)];
        _rooms.Reload(_data.Count);
    }

    void OnHallClick()
    {
        Close();
        GameRenderManager.Instance.ShowArea(Rules.EnumArea.Hall);
    }
}

/// <summary>A room by its number and who lives there. Two quick taps lead into it.</summary>
public sealed class RoomTile : Plate
{
    const int CLICK_TIMES_TO_OPEN = 2;
    const float CLICK_DELTA_TIME = 0.5f;

    readonly Avatar face = new Avatar { TakesTouch = false }.Pin(Place.Top, 0, 20).Sized(100, 100);
    readonly Strong number = new Strong { Align = Place.Centre }.Pin(Place.Bottom, 0, -16);
    int clicks;
    float timer;

    public RoomTile()
    {
        Add(face);
        Add(number);
        (Tapped, Hasty) = (ClickRoom, true);
    }

    public int Room { get; private set; } = -1;
    public override string Says => number.Text;
    protected override System.Numerics.Vector2 Natural => new(214, 190);

    public void Show(int index)
    {
        if (GameManager.game.Apartment.GetRoomData(index) is not { } room) { Log.Error($"Cannot find room data : {index}"); return; }
        (Room, clicks, timer, number.Text) = (index, 0, 0, $"{room.Number}");
        var lodger = GameManager.game.Apartment.LodgerGet(room.Lodger);
        face.Face = lodger == null ? new Picture("signs/lease") : lodger.Face;
    }

    void ClickRoom()
    {
        timer = CLICK_DELTA_TIME;
        if (++clicks < CLICK_TIMES_TO_OPEN) return;
        Above<UIBase>()?.Close();
        if (GameManager.game.Apartment.GetRoomData(Room) is { } room) GameRenderManager.Instance.ShowRoom(room);
    }

    protected override void Tick()
    {
        if (timer > 0 && (timer -= App.Current.Clock.Delta) <= 0) clicks = 0;
    }
}
