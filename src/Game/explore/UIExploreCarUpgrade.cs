using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The garage: a car on its lift, and what can be bettered about it.</summary>
public sealed class UIExploreCarUpgrade : Panel<UIExploreCarUpgrade, string?>
{
    const float Stage = 900;

    readonly SceneView _scene = new SceneView { Touchable = false }.Fill(0, 0, 0, Engine.View.Height - Stage);
    readonly Plaque _name = new("");
    readonly Note _facts = new("") { Align = Place.Centre };
    /// <summary>The kinds of ground. Those for which the tyres are not made yet are pale.</summary>
    readonly (CfgTerrain Kind, Picture Sign)[] _grounds = [.. Tables._cfgTerrains.Select(t => (t, new Picture(t.res).Sized(96, 96)))];
    readonly UpgradeRow[] _upgrades;
    CarFigure? _car;
    Round _left = null!, _right = null!;

    static ConfigManager Tables => ConfigManager.Instance;
    static List<ADVCarData> Cars => GameManager.selfGame._exploreData._allCars;

    public UIExploreCarUpgrade() => _upgrades =
    [
        new("地形", "signs/car", car => car.terLv, row => Tables.GetCfgTerrain(row.terrain)?.Name ?? "", row => row.trrCost, GameManager.network.AdvCarUpgradeTerrain, OnUpgraded),
        new("速度", "signs/fight-speed", car => car.spdLv, row => $"{row.speed}km/h", row => row.spdCost, GameManager.network.AdvCarUpgradeSpeed, OnUpgraded),
        new("道具格", "signs/bag", car => car.icapLv, row => $"{row.prop} 件", row => row.prpCost, GameManager.network.AdvCarUpgradeItemCap, OnUpgraded),
    ];

    protected override Element View()
    {
        var page = new Page("");
        page.Add(_scene);
        _scene.ToBack();
        page.Add(new Picture("explore/stage-garage") { Fit = Fit.Cover }.Fill(0, 0, 0, Engine.View.Height - Stage));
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
        page.Add(sheet);
        return page;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnCurrencyChange, EnumEvent.OnExploreLocateChange);
    }

    protected override void Begin() => What = Cars.Exists(c => c.cid == What) ? What : Cars.FirstOrDefault()?.cid;

    void Leaf(int step)
    {
        What = Cars[(Cars.FindIndex(c => c.cid == What) + step + Cars.Count) % Cars.Count].cid;
        Refresh();
    }

    public override void Refresh()
    {
        if (Cars.Find(c => c.cid == What) is not { } car) { Gone(); return; }
        var row = Tables.GetCfgCarrier(car.cid)!;
        if (_car == null) _scene.Scene.Add(_car = new CarFigure(car).At(0, (Stage / 2 - 800) / World.Unit));
        else _car.Show(car);
        (_name.Text, _facts.Text) = (row.Name, $"{row.cap} 个座位");
        _left.Active = _right.Active = Cars.Count > 1;
        foreach (var (kind, sign) in _grounds) (sign.Grey, sign.Alpha) = Tables.Fits(car, kind.id) ? (false, 1) : (true, 0.5f);
        foreach (var upgrade in _upgrades) upgrade.Show(car);
    }

    void OnUpgraded()
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Explore_Car_Upgrade);
        Refresh();
        _car?.Play("gaizao", loop: false, done: () => _car.Play("daiji"));
        var spark = new FigureView("car-upgrade").Box(390, 350, 300, 300);
        if (spark.Player?.Play(0, "daiji", loop: false) is not { } track) return;
        Add(spark);
        track.Completed = spark.Destroy;
    }

    /// <summary>What a part is worth now and at its next level, and the price.</summary>
    sealed class UpgradeRow : Card
    {
        readonly Func<ADVCarData, int> level;
        readonly Func<CfgCarrierUpgrade, string> value;
        readonly Func<CfgCarrierUpgrade, OrderedDictionary<string, int>> cost;
        readonly Note words = new("");
        readonly Price price = new();
        readonly Button better;
        ADVCarData? car;

        public UpgradeRow(string name, string sign, Func<ADVCarData, int> level, Func<CfgCarrierUpgrade, string> value, Func<CfgCarrierUpgrade, OrderedDictionary<string, int>> cost,
            Action<string, int, Action?> ask, Action done) : base(Pal.Sand)
        {
            (this.level, this.value, this.cost) = (level, value, cost);
            Add(new Picture(sign).Sized(72, 72));
            Add(new Column(4) { new Strong(name), words });
            Add(new Space());
            Add(price);
            Add((better = new Button("改造", () => ask(car!.cid, level(car) + 1, better!.Offered + done), Kind.Main)).Sized(180, 84));
            this.Sized(0, 190);
        }

        public void Show(ADVCarData shown)
        {
            car = shown;
            var (now, next) = (Tables.GetCfgCarrierUpgrade(car.cid, level(car)), Tables.GetCfgCarrierUpgrade(car.cid, level(car) + 1));
            // Without a price the next level has nothing better.
            if (now == null || cost(now).Count == 0) next = null;
            words.Text = now == null ? "" : next == null ? $"{value(now)} · 已满级" : $"{value(now)} → {value(next)}";
            (price.Active, better.Active) = (next != null, next != null);
            if (now == null || next == null) return;
            var (currency, amount) = cost(now).First();
            (price.Currency, price.Amount, price.TooDear) = (currency, amount, !GameManager.selfGame.MoneyCheck(currency, amount));
            var trip = GameManager.selfGame._exploreData.GetCarByID(car.cid);
            better.Text = trip == null ? "改造" : trip.IsOver ? "已返回" : "探险中";
            better.Why = trip != null ? trip.IsOver ? "卸了货再改" : "等它回来再改" : price.TooDear ? "还差一点钱" : null;
        }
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
        this.Listen(EnumEvent.OnExploreLocateChange, Refresh);
    }

    public override void Refresh() => _cars.Reload(_data.Count);

    void OnCarClick(CarRow row)
    {
        Close();
        if (Explore.IsCarUnlocked(row.Car!.cid)) UIExploreCarUpgrade.Show(row.Car.cid);
        else UIExploreStore.Show();
    }
}
