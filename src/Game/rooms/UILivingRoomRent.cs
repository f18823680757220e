using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What each room brings.</summary>
public sealed class UILivingRoomRent : Panel<UILivingRoomRent>
{
    ListView<ListRow> _rows = null!;
    Price _sum = null!;
    List<ApartmentRoomData> _rooms = [];

    static ApartmentData House => GameManager.game.Apartment;

    protected override Element View() => new Window("房租明细", width: 940)
    {
        (_rows = new ListView<ListRow>(make: () => new RentRow()) { OnFill = OnFill, OnTap = OnRoomClick }),
        new Foot("lodgers"),
        new Row(16) { new Strong("所有房间"), new Space(), (_sum = new Price { Unit = "/次" }) },
        new Paragraph("每小时交一次，公寓里正好过完一天。空房间也有份，慢慢落进存钱罐。罐子满了就不再增加，记得常来收。", Ink.Note) { Colour = Pal.Muted },
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnLodgerAttributeChange, EnumEvent.OnRoomFurnitureChange);
    }

    public override void Refresh()
    {
        _rooms = [.. House._rooms.OrderBy(r => r.id)];
        _rows.Reload(_rooms.Count);
        _sum.Amount = _rooms.Sum(House.GetUnitRent);
    }

    void OnFill(ListRow row, int index)
    {
        var room = _rooms[index];
        int rent = House.GetUnitRent(room), plain = ConfigManager.Instance.GetCfgRoomLevel(room.lv)?.baseRent ?? 0;
        var lodger = House.LodgerGet(room.Lodger);
        row.Text = $"{room.Number} {lodger?.Name ?? "空房间"}";
        row.Note = $"房间 {plain}，{(lodger == null ? "布置" : "布置和交情")} {rent - plain}";
        ((RentRow)row).Show(lodger, rent);
    }

    void OnRoomClick(ListRow row)
    {
        var room = _rooms[_rows.IndexOf(row)];
        Close();
        GameRenderManager.Instance.ShowRoom(room);
    }

    sealed class RentRow : ListRow
    {
        readonly Price rent = new() { Unit = "/次" };
        readonly Avatar avatar = new();

        public RentRow()
        {
            Face = avatar;
            Add(rent);
        }

        public void Show(AgentLodgerData? lodger, int amount)
        {
            avatar.Face = lodger == null ? new Picture("signs/lease") : lodger.Face;
            rent.Amount = amount;
        }
    }
}
