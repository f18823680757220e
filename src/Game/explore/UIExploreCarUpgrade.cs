using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The garage: a car on its lift, and what can be bettered about it, one part at a time.</summary>
public sealed class UIExploreCarUpgrade : Panel<UIExploreCarUpgrade, string?>
{
    const float Stage = 900;

    readonly SceneView _scene = new SceneView { Touchable = false }.Fill(0, 0, 0, Engine.View.Height - Stage);
    readonly Plaque _name = new("");
    readonly Note _facts = new("") { Align = Place.Centre };
    /// <summary>The kinds of ground. Those for which the tyres are not made yet are pale.</summary>
    readonly (CfgTerrain Kind, Picture Sign)[] _grounds = [.. Tables._cfgTerrains.Select(t => (t, new Picture(t.res).Sized(96, 96)))];
    readonly UpgradeRow[] _upgrades;
    readonly Label _txtCost = new("", Ink.Body);
    UpgradeRow _select;
    CarFigure? _car;
    Round _left = null!, _right = null!;
    Button _btnUpgrade = null!;

    static ConfigManager Tables => ConfigManager.Instance;
    static List<ADVCarData> Cars => GameManager.selfGame._exploreData._allCars;

    public UIExploreCarUpgrade()
    {
        _upgrades =
        [
            new("地形", "signs/car", car => car.terLv, row => Tables.GetCfgTerrain(row.terrain)?.Name ?? "", row => row.trrCost, GameManager.network.AdvCarUpgradeTerrain),
            new("速度", "signs/fight-speed", car => car.spdLv, row => $"{row.speed}km/h", row => row.spdCost, GameManager.network.AdvCarUpgradeSpeed),
            new("道具格", "signs/bag", car => car.icapLv, row => $"{row.prop} 件", row => row.prpCost, GameManager.network.AdvCarUpgradeItemCap),
        ];
        foreach (var row in _upgrades) row.Tapped = () => Choose(row);
        _select = _upgrades[0];
    }

    protected override Element View()
    {
        var page = new Page("");
        page.Add(_scene);
        _scene.ToBack();
        page.Add(new Backdrop("explore/stage-garage", indoors: true) { Fit = Fit.Cover }.Fill(0, 0, 0, Engine.View.Height - Stage));
        page.Children[^1].ToBack();
        _scene.Camera.HalfHeight = Stage / 2 / World.Unit;
        page.Add(_name.Pin(Place.Top, 0, 34));
        page.Head.Add(new Round("signs/car", () => UIExploreCarList.Show()) { Word = "全部" });
        page.Add((_left = new Round(Sign.Back, () => Leaf(-1)) { Name = "carLeft", Sound = "page" }).At(24, 430));
        page.Add((_right = new Round(Sign.Next, () => Leaf(1)) { Name = "carRight", Sound = "page" }).At(972, 430));
        var sheet = new Sheet(Stage - 20) { _facts.Centred() };
        var grounds = new Row(equal: true);
        foreach (var (kind, sign) in _grounds) grounds.Add(new Column(4) { sign.Centred(), new Note(kind.Name).Centred() });
        sheet.Add(grounds);
        foreach (var row in _upgrades) sheet.Add(row);
        sheet.Add(new Space());
        sheet.Add(_txtCost.Sized(0, 44).Centred());
        sheet.Add((_btnUpgrade = new Button("", OnUpgradeClick, Kind.Main) { Costs = true }).Sized(460, 112).Centred());
        page.Add(sheet);
        return page;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnCurrencyChange, EnumEvent.OnExploreLocateChange, EnumEvent.OnExploreCarAdd);
    }

    protected override void Begin() => (What, _select) = (Cars.Exists(c => c.cid == What) ? What : Cars.FirstOrDefault()?.cid, _upgrades[0]);

    void Leaf(int step)
    {
        What = Cars[(Cars.FindIndex(c => c.cid == What) + step + Cars.Count) % Cars.Count].cid;
        Choose(_upgrades[0]);
    }

    void Choose(UpgradeRow row)
    {
        _select = row;
        Refresh();
    }

    public override void Refresh()
    {
        if (Cars.Find(c => c.cid == What) is not { } car) { Gone(); return; }
        var row = Tables.GetCfgCarrier(car.cid)!;
        if (_car == null) _scene.Scene.Add(_car = new CarFigure(car).At(0, (Stage / 2 - 800) / World.Unit));
        else _car.Show(car);
        (_name.Text, _facts.Text) = (row.Name, $"{row.cap} 个座位");
        _left.Circle = _right.Circle = Cars.Count;
        foreach (var (kind, sign) in _grounds) (sign.Grey, sign.Alpha) = Tables.Fits(car, kind.id) ? (false, 1) : (true, 0.5f);
        foreach (var upgrade in _upgrades) upgrade.Show(car, upgrade == _select);
        var trip = GameManager.selfGame._exploreData.GetCarByID(car.cid);
        (_txtCost.Text, _btnUpgrade.Text, _btnUpgrade.Why) = (trip, _select.Cost) switch
        {
            ({ IsOver: true }, _) => ("", "已返回", "卸了货再改"),
            (not null, _) => ("", "探险中", "等它回来再改"),
            (_, null) => ("", "已满级", "这里已经改得最好了"),
            (_, var (currency, amount)) => ($"是否花费<color=#FE8B69>{StaticData.GetCurrencyText(currency, amount)}</color>进行车辆{_select.Says}改造", "改造",
                GameManager.selfGame.MoneyCheck(currency, amount) ? null : "还差一点钱"),
        };
    }

    void OnUpgradeClick() => _select.Ask(OnUpgraded);

    void OnUpgraded()
    {
        _btnUpgrade.Offered();
        AudioManager.PlayAudioEffect(AudioNameEnum.Explore_Car_Upgrade);
        Refresh();
        _car?.Play("gaizao", loop: false, done: () => _car.Play("daiji"));
        var spark = new FigureView("car-upgrade").Box(390, 350, 300, 300);
        if (spark.Player?.Play(0, "daiji", loop: false) is not { } track) return;
        First<Page>()!.Add(spark);
        track.Completed = spark.Destroy;
        spark.AtEnd(spark.Destroy);
    }

    /// <summary>What a part is worth now and at its next level, and the price.</summary>
    sealed class UpgradeRow : Plate
    {
        readonly string name;
        readonly Func<ADVCarData, int> level;
        readonly Func<CfgCarrierUpgrade, string> value;
        readonly Func<CfgCarrierUpgrade, OrderedDictionary<string, int>> cost;
        readonly Action<string, int, Action?> ask;
        readonly Note words = new("");
        readonly Price price = new() { Due = true };
        ADVCarData car = new();

        public UpgradeRow(string name, string sign, Func<ADVCarData, int> level, Func<CfgCarrierUpgrade, string> value, Func<CfgCarrierUpgrade, OrderedDictionary<string, int>> cost,
            Action<string, int, Action?> ask)
        {
            (this.name, this.level, this.value, this.cost, this.ask, Body) = (name, level, value, cost, ask, Body.Flat);
            Add(new Row(24) { new Picture(sign).Sized(72, 72), new Column(4) { new Strong(name), words }, new Space(), price }.Fill(32, 0, 32, 0));
            this.Sized(0, 140);
        }

        public override string Says => name;
        /// <summary>Of the next level; null at the last.</summary>
        public (string Currency, int Amount)? Cost { get; private set; }

        public void Show(ADVCarData shown, bool chosen)
        {
            (car, Selected) = (shown, chosen);
            var (now, next) = (Tables.GetCfgCarrierUpgrade(car.cid, level(car)), Tables.GetCfgCarrierUpgrade(car.cid, level(car) + 1));
            // Without a price the next level has nothing better.
            Cost = now != null && next != null && cost(now).Count > 0 ? (cost(now).First().Key, cost(now).First().Value) : null;
            words.Text = now == null ? "" : Cost == null ? value(now) : $"{value(now)} → {value(next!)}";
            price.Active = Cost != null;
            if (Cost is var (currency, amount)) (price.Currency, price.Amount) = (currency, amount);
        }

        public void Ask(Action done) => ask(car.cid, level(car) + 1, done);
    }
}

/// <summary>All cars there are, also those that are still for sale.</summary>
public sealed class UIExploreCarList : Panel<UIExploreCarList>
{
    readonly List<CfgCarrier> _data = ConfigManager.Instance._cfgCarriers.FindAll(c => ConfigManager.Instance.GetCfgCarrierUpgrade(c.id, 1) != null);
    ListView<CarRow> _cars = null!;

    static ExploreData Explore => GameManager.selfGame._exploreData;

    protected override Element View() => new Window("探险车", height: 1100)
    {
        (_cars = new ListView<CarRow> { Gap = 16, OnFill = (row, i) => row.Show(Explore.GetCarData(_data[i].id) ?? new() { cid = _data[i].id }, chosen: false), OnTap = OnCarClick }),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnExploreLocateChange, EnumEvent.OnExploreCarAdd, EnumEvent.OnExploreCarUpgrade);
    }

    public override void Refresh() => _cars.Reload(_data.Count);

    static void OnCarClick(CarRow row)
    {
        if (Explore.IsCarUnlocked(row.Car!.cid)) UIExploreCarUpgrade.Show(row.Car.cid);
        else UIExploreStore.Seek(row.Car.cid);
    }
}
