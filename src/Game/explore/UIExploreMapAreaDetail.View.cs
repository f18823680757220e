using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

partial class UIExploreMapAreaDetail
{
    const float Side = 1000, Left = 40, Top = 168, Zoom = Side / 900, Paper = 1440;
    const int MostPoints = 8, MostCars = 5;
    /// <summary>Tiles from one footprint to the next.</summary>
    const int Stride = 5;

    /// <summary>The map with all that is on it.</summary>
    readonly Element _areaRect = new Element().Fill();
    readonly Picture _map = new Picture().Box(Left, Top, Side, Side);
    /// <summary>That of the place that the player leaves.</summary>
    readonly Picture _mapBefore = new Picture { TakesTouch = false, Active = false }.Box(Left, Top, Side, Side);
    readonly Picture _resting = new Picture("foot/teams").Box(60, 1608, 960, 300), _home = new Picture("foot/camp").Box(220, 1720, 640, 200), _lock = new Picture("signs/lock").Box(Left + Side / 2 - 80, Top + Side / 2 - 80, 160, 160);
    readonly Point[] _points = [.. Enumerable.Range(0, MostPoints).Select(_ => new Point())];
    readonly CarPin[] _pins = [.. Enumerable.Range(0, MostCars).Select(_ => new CarPin())];
    /// <summary>Footprints on the part of the way that lies behind the chosen car.</summary>
    readonly Element _tracks = new Element { Touchable = false }.Fill();
    /// <summary>What the chosen team has met and the player has not looked at.</summary>
    readonly Element _found = new Element().Fill();
    ListView<CarCard> _cards = null!;
    readonly Label _title = new("", Ink.Title, true), _left = new("", Ink.Big, true), _team = new("", Ink.Strong, true);
    readonly Note _sub = new(""), _where = new(""), _tickets = new("");
    readonly Element _mine = new Element().Fill(), _nobody = new Element().Fill();
    readonly Paragraph _why = new Paragraph { Align = Place.Top }.Box(100, Paper + 70, 880, 120);
    Round _before = null!, _next = null!, _story = null!;
    Button _back = null!, _bag = null!, _events = null!, _send = null!;
    Element _quick = null!, _clock = null!;
    List<Vector2> _route = [];

    protected override Element View()
    {
        var page = new Page("");
        page.Add(_title.Pin(Place.Top, 0, 56).Around(Place.Centre));
        page.Add(_sub.Pin(Place.Top, 0, 106).Around(Place.Centre));
        page.Head.Add(new Round("signs/handbook", () => UIExploreMapDetail.Show((Tables.GetCfgExploreMapByArea(What)!.id, 0))) { Word = "图鉴" });
        page.Head.Add(_story = new Round("signs/storybook", () => UIExploreMapStoryDetail.Show((What, Story!))) { Word = "故事" });
        // In a wide window the table beside the page stays free.
        var maps = new Element { Clips = true }.Fill();
        maps.Add(_mapBefore);
        maps.Add(_areaRect);
        page.Add(maps);
        _areaRect.Add(_map);
        _areaRect.Add(_tracks);
        var way = new Element().Fill();
        foreach (var point in _points) way.Add(point);
        way.Add(_found);
        foreach (var pin in _pins) way.Add(pin);
        foreach (var point in _points) way.Add(point.Sign);
        _areaRect.Add(way);
        _areaRect.Add(_lock);
        page.Add((_before = new Round(Sign.Back, () => Leaf(-1)) { Name = "areaLeft", Sound = "page" }).At(20, 520));
        page.Add((_next = new Round(Sign.Next, () => Leaf(1)) { Name = "areaRight", Sound = "page" }).At(976, 520));
        page.Add((_cards = new ListView<CarCard>(sideways: true)
        {
            Gap = 23,
            Padding = 28,
            OnFill = (card, i) => card.Show(_cars.ElementAtOrDefault(i), _car),
            OnTap = card => OnCarClick(card.Car)
        }).Box(0, 1176, Engine.View.Width, 252));
        page.Add(new Sheet(Paper));
        _mine.Add(_team.At(46, Paper + 44));
        _mine.Add(_where.At(46, Paper + 96));
        _mine.Add(_clock = new Row(16) { new Picture("signs/countdown").Sized(56, 62), _left }.Pin(Place.TopRight, -60, Paper + 44));
        _mine.Add(new Row(20, equal: true)
        {
            (_back = new Button("召回", OnBackClick, icon: "signs/undo")).Sized(0, 112),
            (_bag = new Button("战利品", OnBagClick, icon: "signs/chest")).Sized(0, 112),
            (_events = new Button("看见闻", OnEventClick, Kind.Main, "signs/report")).Sized(0, 112),
        }.Box(46, Paper + 166, 988, 112));
        _mine.Add(_quick = new Card(Pal.Sand)
        {
            new Picture("icons/M8").Sized(64, 64), new Column(4) { new Strong("不想等这么久"), _tickets }, new Space(), new Button("马上回来", OnBackClick).Sized(190, 68),
        }.Box(46, Paper + 310, 988, 112));
        _mine.Add(_home);
        _nobody.Add(_why);
        _nobody.Add(_resting);
        _nobody.Add(_send = new Button("派一辆车", () => OnCarClick(""), Kind.Main, "signs/car").Box(300, Paper + 220, 480, 112));
        page.Add(_mine);
        page.Add(_nobody);
        return page;
    }

    void ShowMap()
    {
        var map = Tables.GetCfgExploreMapByArea(What)!;
        int index = map.area.IndexOf(What);
        (_title.Text, _sub.Text, _map.Source) = (Area.Name, $"{map.Name} {index + 1}/{map.area.Count}", Area.res);
        _story.Active = Story != null;
        _before.Active = index > 0;
        _next.Active = index < map.area.Count - 1;
        bool open = Area.IsOpen;
        (_map.Grey, _lock.Active, _resting.Active, _cards.Active, _send.Active) = (!open, !open, !open, open, open);
        _why.Text = open ? "这里现在没有小队。派一辆车去看看，路上遇到什么都会记下来。" : GameTexts.ToColoredString(Area.LockDes);
        _route = open ? MapClient.RouteOf(What) : [];
        _tracks.Refill();
        for (int i = Stride; i < _route.Count; i += Stride)
        {
            var (at, way) = (new Vector2(Left, Top) + _route[i] * Zoom, _route[i] - _route[i - 2]);
            _tracks.Add(new Picture("explore/track") { Turn = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI }.Sized(48, 24).At(at.X, at.Y).Around(Place.Centre));
        }

        var points = open ? Tables.GetCfgAdvAreaPoint(What) : [];
        for (int i = 0; i < MostPoints; i++)
        {
            _points[i].Active = _points[i].Sign.Active = i < points.Count;
            if (i >= points.Count) continue;
            // Whoever bars the way to the next station stands at the last one that is open.
            var next = i + 1 < points.Count && points[i].IsOpen && !points[i + 1].IsOpen ? points[i + 1].boss : "";
            _points[i].Show(points[i], next);
            foreach (var part in new Element[] { _points[i], _points[i].Sign }) part.At(Left + points[i].posX * Zoom, Top + points[i].posY * Zoom).Around(Place.Centre);
        }
    }

    void ShowFound()
    {
        var waiting = Car?.Waiting.Where(row => Tables.GetCfgAdvPoint(row.pointId) != null).ToList() ?? [];
        // Those that are seen already stay where they are.
        if (waiting.Select(row => row.id).SequenceEqual(_found.Children.Select(pin => pin.Name))) return;
        _found.Refill();
        foreach (var row in waiting)
        {
            var point = Tables.GetCfgAdvPoint(row.pointId)!;
            // Several at one place stand side by side, towards the middle.
            var at = new Vector2(Left + point.posX * Zoom - 48, Top + point.posY * Zoom - 150);
            float next = at.X < Side / 2 ? 100 : -100;
            while (_found.Children.OfType<Element>().Any(other => Vector2.Distance(other.Position, at) < 60)) at.X += next;
            _found.Add(new Found(row, () => { if (Car is { } car) Discoveries.Open(car, row); }).Box(at.X, at.Y, 96, 118));
        }
    }

    void ShowCars()
    {
        // The last is the place for another one.
        _cards.Reload(_cars.Count + 1);
        if (_seen != _car) _cards.ScrollTo(Math.Max(0, _cars.FindIndex(c => c.carId == _car)));
        _seen = _car;
        var car = Car;
        (_mine.Active, _nobody.Active) = (car != null, car == null);
        if (car == null) return;
        (_back.Active, _quick.Active, _clock.Active) = (car.status == ADV_OUT_Data.Out, !car.IsOver, !car.IsOver);
        _home.Active = car.IsOver;
        _events.Sized(_back.Active ? 412 : 668, 112);
        _events.Text = car.IsOver ? "收获" : "看见闻";
        _bag.Dot = car is { IsOver: false, HasFinds: true };
        _events.Badge = car.Waiting.Any() ? $"{car.Waiting.Count()}" : null;
        (_team.Text, _tickets.Text) = (car.Name, $"还有 {Numbers.Of(GameManager.selfGame.GetCurrency(Coins.JourneyTickets))} 张探险加速券");
    }

    /// <summary>The cars move on along the way.</summary>
    void ShowWay()
    {
        for (int i = 0; i < MostCars; i++)
        {
            var car = _cars.ElementAtOrDefault(i);
            _pins[i].Show(_route.Count > 0 ? car : null);
            if (car == null || _route.Count == 0) continue;
            // Seen from the camp: who is home stands at the first station.
            float way = _route.Count * (car.IsOver ? 0 : car.mapInfo.Share);
            int tile = Math.Min((int)way, _route.Count - 1);
            var at = Vector2.Lerp(_route[tile], _route[Math.Min(tile + 1, _route.Count - 1)], way - tile);
            _pins[i].Position = new Vector2(Left, Top) + at * Zoom - new Vector2(56, 128);
        }
        for (int i = 0; i < _cards.Count; i++) _cards.CellOf(i)?.ShowTime();
        float gone = Car is { IsOver: false } away ? away.mapInfo.Share : 0;
        for (int i = 0; i < _tracks.Children.Count; i++) _tracks.Children[i].Active = (i + 1) * Stride < _route.Count * gone;
        if (Car is not { } mine) return;
        _left.Text = Numbers.Left(mine.mapInfo.Timer);
        _where.Text = mine.IsOver ? "回到营地了，等着卸货" : mine.status == ADV_OUT_Data.Recalled ? "正在往回走" : $"正在{Area.Name}的路上";
    }

    /// <summary>A station: open with its name, or locked. The one who bars the next stretch stands on it.</summary>
    sealed class Point : Control
    {
        readonly Picture picture = new Picture().Box(108, 58, 84, 84);
        readonly UIAgentInfo boss = new UIAgentInfo().Box(170, -60, 190, 170);
        CfgAdvPoint? point;
        string enemy = "";

        public Point()
        {
            Add(picture);
            Add(boss);
            Tapped = OnStationClick;
        }

        public override string Says => point?.Name ?? "";
        protected override Vector2 Natural => new(300, 200);
        /// <summary>Its name, which no car and no find hides.</summary>
        public NameSign Sign { get; } = new();

        public void Show(CfgAdvPoint row, string bars)
        {
            (point, enemy, picture.Source) = (row, bars, row.IsOpen ? row.rsrc : "explore/point-closed");
            boss.Show(bars == "" ? null : Portrait.Of(AgentType.Enemy, bars));
            Sign.Text = row.IsOpen ? row.Name : "";
            Changed();
        }

        void OnStationClick()
        {
            if (point == null) return;
            if (!point.IsOpen) UIManager.ShowHint("战胜前一地点盘踞的生灵可以解锁");
            else if (ConfigManager.Instance.GetCfgEnemy(enemy) is { } who) UIManager.ShowHint(GameTexts.ToColoredString($"[{who.Name}]正盘踞在[{point.Name}]"), 3);
            else UIManager.ShowHint(GameTexts.ToColoredString($"[{point.Name}]，路已经通了"));
        }

        protected override void Paint(SKCanvas c) { }
    }

    sealed class NameSign : Part
    {
        public string Text { get; set => Show(ref field, value); } = "";

        public NameSign() => (Size, TakesTouch) = (new(300, 200), false);

        protected override void Paint(SKCanvas c)
        {
            if (Text == "") return;
            var sign = Ink.Around(Width / 2, 172, Ink.Width(Text, Ink.Note, true) + 32, 44);
            Ink.Fill(c, sign, 22, Pal.Cream.Light.WithAlpha(235));
            Ink.Text(c, Text, Width / 2, 172, Ink.Note, Pal.Ink, true, SKTextAlign.Center);
        }
    }

    /// <summary>A pin where something waits to be looked at.</summary>
    sealed class Found : Control
    {
        public Found(CfgExploreEvent row, Action tapped) : base(shrinks: true)
        {
            (Tapped, Name) = (tapped, row.id);
            Stage.Add(new Picture(row.Pin).Fill());
            if (row.Somebody is { } who) Stage.Add(new Avatar(who.Face) { Touchable = false }.Box(16, 15, 64, 64));
        }

        protected override void OnActivated() => Motion.PopIn(this);
        protected override void Paint(SKCanvas c) { }
    }

    /// <summary>A car with its team and its time, or the place for another one.</summary>
    sealed class CarCard : Plate
    {
        const int MostFaces = 3;

        readonly Picture picture = new Picture().Box(18, 20, 120, 96);
        readonly UIAgentInfo[] team = [.. Enumerable.Range(0, MostFaces).Select(i => new UIAgentInfo().Box(130 + i * 46, 32, 84, 84))];
        readonly Label name = new Label("", Ink.Note, true) { Cuts = true }.Box(18, 132, 160, 44);
        readonly Label time = new Label("", Ink.Note, true) { Colour = Pal.Muted, Align = Place.Right }.Box(180, 132, 128, 44);
        CarrierInfo? car;

        public CarCard()
        {
            Body = Body.Flat;
            foreach (var part in new Element[] { picture, name, time }) Add(part);
            foreach (var clerk in team) Add(clerk);
        }

        public string Car => car?.carId ?? "";
        protected override Vector2 Natural => new(326, 196);
        public override string Says => car == null ? "派一辆车" : name.Text;

        public void Show(CarrierInfo? shown, string chosen)
        {
            car = shown;
            Selected = shown != null && shown.carId == chosen;
            picture.Source = shown == null ? "signs/plus" : ConfigManager.Instance.GetCfgCarrier(shown.carId)!.res;
            picture.Box(shown == null ? 124 : 18, shown == null ? 34 : 20, shown == null ? 78 : 120, shown == null ? 78 : 96);
            for (int i = 0; i < MostFaces; i++) team[i].Show(shown?.clerks.ElementAtOrDefault(i) is { } clerk ? Portrait.Of(AgentType.Clerk, clerk) : null);
            Dot = shown?.HasNews == true;
            var trips = GameManager.selfGame._exploreData;
            name.Text = shown?.Name ?? (trips._allCars.Exists(c => !trips.IsCarExploring(c.cid)) ? "派一辆车" : trips.Awaited == null ? "有车等着卸货" : "车都出门了");
            name.Box(18, 132, shown == null ? 290 : 160, 44);
            name.Align = shown == null ? Place.Centre : Place.Left;
            ShowTime();
        }

        public void ShowTime() => time.Text = car == null ? "" : car.IsOver ? "到家了" : Numbers.Left(car.mapInfo.Timer);
    }
}
