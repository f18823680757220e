using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

partial class UIVisitStart
{
    Field _filter = null!;
    GridView<UIFriendSeat> _scroll = null!;
    Tram _tram = null!;
    Round _eggs = null!;

    protected override Element View()
    {
        var page = new Page("串门电车", new Backdrop("areas/Visit"))
        {
            (_filter = new Field("找名字或玩家id") { OnChange = _ => Search() }),
            (_tram = new Tram(_scroll = new GridView<UIFriendSeat>(Columns, () => new UIFriendSeat("visit/seat")) { OnFill = Fill, OnTap = OnItemClick })).At(0, 1),
            new Button("出发", OnGoClick, Kind.Main, "signs/visit").Sized(480, 112).Pin(Place.Bottom, 0, -90),
        };
        _filter.Add(new Picture("signs/search").Sized(56, 56));
        page.Head.Add(new Round("signs/wardrobe", () => UIStoreVisitSkin.Show()) { Name = "traveller" });
        page.Head.Add(_eggs = new Round("icons/VG001", () => UIStoreVisitEgg.Show()) { Name = "eggs" });
        return page;
    }

    /// <summary>Its windows are the seats. It stands on the rails, and is as high as it has to be.</summary>
    sealed class Tram : Element
    {
        const float Long = 960, Roof = 200, Wheels = 170, Seat = 286, Rails = 1556, Highest = 250;
        readonly SKPaint side = new() { Color = Pal.Coral.Base }, edge = new() { Color = Pal.Ink };

        public Tram(Element seats)
        {
            Add(new Picture("visit/tram-roof").Pin(Place.Top).Sized(Long, Roof));
            Add(new Picture("visit/tram-wheels").Pin(Place.Bottom).Sized(Long, Wheels));
            Add(seats.Fill(36, Roof, 36, Wheels - 10));
        }

        public int Rows
        {
            get;
            set
            {
                field = value;
                float high = Math.Min(Rails - Highest, Roof + Wheels + value * Seat);
                this.Box((Engine.View.Width - Long) / 2, Rails - high, Long, high);
            }
        }

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            canvas.DrawRect(14, Roof - 2, Long - 28, Height - Roof - Wheels + 4, edge);
            canvas.DrawRect(18, Roof - 2, Long - 36, Height - Roof - Wheels + 4, side);
        }
    }
}
