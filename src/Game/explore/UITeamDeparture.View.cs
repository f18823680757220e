using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

partial class UITeamDeparture
{
    const float Stage = 730, Foot = 1728;
    const int MostSlots = 12;

    readonly SceneView _scene = new SceneView { Touchable = false }.Fill(0, 0, 0, Engine.View.Height - Stage - 40);
    readonly AreaPlate _area = new AreaPlate().Box(140, 30, 670, 112);
    readonly Fact _seats = new("signs/clerks", "座位"), _boot = new("signs/bag", "行李"), _speed = new("signs/fight-speed", "速度"), _time = new("signs/clock", "路程");
    readonly UIProp[] _slots = [.. Enumerable.Range(0, MostSlots).Select(_ => new UIProp())];
    readonly Price _cost = new() { Due = true };
    readonly Cover _cover = new();
    readonly Empty _emptyItems = new("包里没有能带的了", "营地小店里有");
    CarFigure? _car;
    Round _lost = null!;
    Button _go = null!;
    Tabs _tabs = null!;
    ListView<CarRow> _cars = null!;
    ClerkList _clerks = null!;
    GridView<UIProp> _items = null!;
    List<PropData> _offered = [];

    protected override Element View()
    {
        var page = new Page("");
        page.Add(_scene);
        _scene.ToBack();
        page.Add(new Backdrop("explore/stage-camp") { Fit = Fit.Cover }.Fill(0, 0, 0, Engine.View.Height - 800));
        page.Children[^1].ToBack();
        _scene.Camera.HalfHeight = (Stage + 40) / 2 / World.Unit;
        page.Add(_area);
        page.Add(new Round("signs/store", OnShopClick) { Word = "营地小店" }.At(962, 34));
        page.Add((_lost = new Round("signs/search", () => UIExploreLost.Show()) { Word = "走丢的" }).At(962, 190));

        var slots = new Row(12);
        for (int i = 0; i < MostSlots; i++)
        {
            int slot = i;
            _slots[i].Tapped = () => RemoveItem(slot);
            slots.Add(_slots[i].Sized(84, 84));
        }
        var sheet = new Sheet(Stage, 20)
        {
            new Row(8, equal: true) { _seats, _boot, _speed, _time },
            slots.Sized(0, 84),
            (_tabs = new Tabs("车", "毛球", "装备", "道具") { OnSelect = _ => ShowPage() }),
        };
        _clerks = new ClerkList(OnClerkClick)
        {
            Offers = c => _selectCats.Contains(c.gID) || c._sp > 0 && c.IsFree,
            Chosen = c => _selectCats.Contains(c.gID),
        };
        sheet.Add(_cars = new ListView<CarRow> { OnFill = (row, i) => row.Show(_garage[i], _selectCar == _garage[i], Unused(_garage[i])), OnTap = row => OnCarClick(row.Car!) });
        foreach (var part in _clerks.Parts) sheet.Add(part);
        sheet.Add(_items = new GridView<UIProp>(5) { OnFill = (cell, i) => { cell.Show(_offered[i]); cell.Selected = _selectEqps.Contains(cell.Id); }, OnTap = cell => SelectItem(cell.Id) });
        sheet.Add(_emptyItems);
        sheet.Add(new Space().Sized(0, Engine.View.Height - Foot));
        page.Add(sheet);

        page.Add(new Counter
        {
            new Note("路费").At(46, 76),
            _cost.At(124, 70),
            (_go = new Button("", OnStartClick, Kind.Main, "signs/car")).Box(574, 40, 460, 112),
        }.Fill(0, Foot));
        page.Add(_cover);
        return page;
    }

    sealed class Counter : Part
    {
        protected override void Paint(SKCanvas c)
        {
            Ink.Fill(c, Rect, 0, Pal.Cream.Base);
            Ink.Stroke(c, $"M0 1H{Width}", Pal.Sand.Dark, 2);
        }
    }

    void ShowArea()
    {
        _area.Show(Area);
        var (currency, amount) = Area.outCurMap.FirstOrDefault(new KeyValuePair<string, int>(Coins.Bananas, 0));
        (_cost.Currency, _cost.Amount) = (currency, amount);
    }

    void ShowPage()
    {
        _cars.Active = _tabs.Selected == Garage;
        _clerks.Active = _tabs.Selected == Clerks;
        _items.Active = _tabs.Selected >= Equipment;
        ShowItems();
    }

    void ShowItems()
    {
        _offered = ItemsOf(_tabs.Selected);
        _items.Reload(_offered.Count);
        _emptyItems.Active = _items.Active && _offered.Count == 0;
        for (int i = 0; i < MostSlots; i++)
        {
            _slots[i].Active = i < Room;
            _slots[i].Show(new PropData(_selectEqps.ElementAtOrDefault(i) ?? "", 0));
        }
    }

    /// <summary>The car stands before the tent, and the chosen ones look out of it.</summary>
    void ShowCar()
    {
        if (_selectCar == null) { _car?.Active = false; }
        else
        {
            if (_car == null) _scene.Scene.Add(_car = new CarFigure(_selectCar).At(0, (Stage / 2 - 710) / World.Unit + 0.2f));
            else _car.Show(_selectCar);
            _car.Active = true;
            _car.Seat(_selectCats);
        }
        (_seats.Taken, _seats.Value) = Seats == 0 ? ("", "–") : ($"{_selectCats.Count}", $"/{Seats}");
        (_boot.Taken, _boot.Value) = Seats == 0 ? ("", "–") : ($"{_selectEqps.Count}", $"/{Room}");
        (_speed.Value, _time.Value, _time.What) = ("–", "–", "路程");
        if (_selectCar != null)
        {
            int seconds = Tables.TravelSeconds(Area, _selectCar, _selectEqps, Saved);
            (_speed.Value, _time.Value) = ($"{Tables.SpeedOf(_selectCar)}km/h", Lasts(seconds));
            // The car's speed alone does not always tell how long it takes.
            if (!Tables.Fits(_selectCar, Area.terrainId)) _time.What = "轮胎走不惯";
            else if (seconds < Tables.TravelSeconds(Area, _selectCar, [])) _time.What = "有帮手更快";
        }
        _cars.Refresh();
        ShowStart();
    }

    /// <summary>In whole minutes: 112分钟.</summary>
    static string Lasts(int seconds) => seconds < 60 ? $"{seconds}秒" : $"{(seconds + 59) / 60}分钟";

    /// <summary>Whoever has no car to send out sees when there is one.</summary>
    void ShowStart() => (_go.Text, _go.Why) = (_selectCar, Explore.FirstHome) switch
    {
        (not null, _) => ("出发", _selectCats.Count > 0 ? null : "需要派遣毛球上车"),
        (_, null) => ("出发", "需要选择探险车"),
        (_, { IsOver: true }) => ("去卸货", null),
        (_, var away) => ($"{Numbers.Left(away.mapInfo.Timer)} 后有车", $"车都出门了，{Tables.GetCfgCarrier(away.carId)!.Name}最先回来"),
    };

    /// <summary>Sign, value, and what it is.</summary>
    sealed class Fact : Part
    {
        public Fact(string sign, string name)
        {
            What = name;
            Add(new Picture(sign).Box(0, 10, 56, 56));
        }

        public string What { get; set => Show(ref field, value); }
        public string Value { get; set => Show(ref field, value); } = "";
        /// <summary>Stands out before how much there is room for.</summary>
        public string Taken { get; set => Show(ref field, value); } = "";
        public override string Says => Taken + Value;
        protected override System.Numerics.Vector2 Natural => new(0, 76);

        protected override void Paint(SKCanvas c)
        {
            Ink.Text(c, Taken, 66, 22, Ink.Body, new(0xF8, 0x86, 0x58), true);
            float from = 66 + Ink.Width(Taken, Ink.Body, true);
            Ink.Fitted(c, Value, from, 22, Ink.Body, Width - from, Pal.Ink, true);
            Ink.Text(c, What, 66, 58, Ink.Note, Pal.Muted);
        }
    }
}

/// <summary>A car of the player in a list.</summary>
public sealed class CarRow : Plate
{
    readonly Picture picture = new Picture().Box(24, 20, 190, 150), padlock = new Picture("signs/lock").Box(158, 114, 56, 56);
    readonly Strong name = new Strong("").At(240, 24);
    readonly Note facts = new Note("").At(240, 82), state = new Note("").At(240, 122);

    public CarRow()
    {
        Body = Body.Flat;
        foreach (var part in new Element[] { picture, padlock, name, facts, state }) Add(part);
    }

    public ADVCarData? Car { get; private set; }
    public override string Says => name.Text;
    protected override System.Numerics.Vector2 Natural => new(0, 190);

    /// <param name="slow">The ground that slows it down.</param>
    public void Show(ADVCarData car, bool chosen, string slow = "")
    {
        var tables = ConfigManager.Instance;
        var row = tables.GetCfgCarrier(car.cid)!;
        (Car, Selected, picture.Source, name.Text) = (car, chosen, row.res, row.Name);
        facts.Text = $"{row.cap} 座 · 行李 {tables.RoomOf(car)} · {tables.SpeedOf(car)}km/h";
        var explore = GameManager.selfGame._exploreData;
        var trip = explore.GetCarByID(car.cid);
        bool owned = explore.IsCarUnlocked(car.cid);
        state.Text = !owned ? "营地小店里有" : trip == null ? "在营地待命" + (slow == "" ? "" : $"，走{slow}会慢一些") : trip.IsOver ? "已返回，等着卸货" : $"行驶中，还有 {Numbers.Left(trip.mapInfo.Timer)}";
        state.Colour = !owned ? Pal.Muted : trip == null ? Pal.Good : Pal.Brick.Dark;
        Dot = trip?.IsOver == true;
        (picture.Alpha, padlock.Active) = (owned ? 1 : 0.45f, !owned);
    }
}

/// <summary>Where a team is going: its picture, its map, how far it is and how strong whoever waits there.</summary>
public sealed class AreaPlate : Part
{
    readonly Picture picture = new Picture { Fit = Fit.Cover }.Box(12, 12, 88, 88);
    CfgExploreArea? area;

    public AreaPlate() => Add(picture);

    public override string Says => area?.Name ?? "";

    public void Show(CfgExploreArea row)
    {
        (area, picture.Source) = (row, row.res);
        Repaint();
    }

    protected override float Spill => Ink.Reach(6);

    protected override void Paint(SKCanvas c)
    {
        Ink.Shadow(c, Rect, 28, 6);
        Ink.Fill(c, Rect, 28, Pal.Cream.Base);
        if (area == null) return;
        var tables = ConfigManager.Instance;
        Ink.Text(c, area.Name, 120, 36, Ink.Strong, Pal.Ink, true);
        Ink.Text(c, tables.GetCfgExploreMapByArea(area.id)?.Name ?? "", 136 + Ink.Width(area.Name, Ink.Strong, true), 38, Ink.Note, Pal.Muted);
        int power = tables.GetCfgEnemy(area.boss.LastOrDefault() ?? "")?.Power ?? 0;
        Ink.Text(c, $"{area.distance} 公里 · {tables.GetCfgTerrain(area.terrainId)?.Name} · 对手战斗力:{power}", 120, 80, Ink.Note, Pal.Muted);
    }
}
