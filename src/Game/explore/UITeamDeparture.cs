using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Sends a team to a place: a car, clerks for its seats, things for its boot.</summary>
public sealed partial class UITeamDeparture : Panel<UITeamDeparture, string>
{
    const int Garage = 0, Clerks = 1, Equipment = 2;

    readonly List<string> _selectCats = [], _selectEqps = [];
    List<ADVCarData> _garage = [];
    string _selectCarId = "";

    static ExploreData Explore => GameManager.selfGame._exploreData;
    static ConfigManager Tables => ConfigManager.Instance;
    CfgExploreArea Area => Tables.GetCfgExploreArea(What)!;
    ADVCarData? _selectCar => Explore._allCars.Find(c => c.cid == _selectCarId);
    int Seats => _selectCar == null ? 0 : Tables.GetCfgCarrier(_selectCar.cid)!.cap;
    int Room => _selectCar == null ? 0 : Tables.RoomOf(_selectCar);
    /// <summary>Those that can leave stand first.</summary>
    static List<ADVCarData> Cars => [.. Explore._allCars.OrderBy(c => Explore.IsCarExploring(c.cid)).ThenBy(c => c.cid, StringComparer.Ordinal)];
    /// <summary>By how much the chosen clerks shorten the way, in percent.</summary>
    double Saved => _selectCats.Sum(id => Tables.SkillBonus(GameManager.selfGame.Apartment.ClerkGet(id)?.Skill ?? [], "trip"));

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, ShowItems);
        this.Listen(EnumEvent.OnExploreCarAdd, Refresh);
        this.Listen<string>(EnumEvent.OnStationCarDelete, OnUnloaded);
        this.Listen(_clerks.RefreshClerks, EnumEvent.OnClerkSpStatusChange, EnumEvent.OnClerkAttributeChange, EnumEvent.OnClerkLost);
        this.Listen<string>(EnumEvent.OnClerkDel, gone => { _selectCats.Remove(gone); Refresh(); });
        this.Listen(EnumEvent.OnClerkLost, ShowLost);
        this.Listen(EnumEvent.OnExploreLocateChange, ShowTimes);
        EverySecond(ShowTimes);
    }

    void ShowTimes()
    {
        if (_cover.Active) return;
        _cars.Refresh();
        ShowStart();
    }

    protected override void Begin()
    {
        _tabs.Selected = Garage;
        _tabs.Rewind();
        _clerks.Init();
        // Whoever has one car need not choose it.
        Choose(Explore._allCars.FindAll(c => !Explore.IsCarExploring(c.cid)) is [var only] ? only : null);
        if (_selectCar != null) _tabs.Selected = Clerks;
    }

    public override void Refresh()
    {
        if (_cover.Active) return;
        ShowArea();
        _garage = Cars;
        _cars.Reload(_garage.Count);
        _clerks.RefreshClerks();
        ShowItems();
        ShowPage();
        ShowCar();
        ShowLost();
    }

    void ShowLost()
    {
        int lost = UIExploreLost.Lost.Count;
        (_lost.Active, _lost.Badge) = (lost > 0, $"{lost}");
    }

    void Choose(ADVCarData? car)
    {
        _selectCarId = car?.cid ?? "";
        _selectCats.Clear();
        _selectEqps.Clear();
        // What somebody there misses lies in the boot already.
        if (car != null && !UIManager.InTutorial && Missed is { } thing) _selectEqps.Add(thing);
        if (car != null && Unused(car) is { Length: > 0 } ground) UIManager.ShowHint($"它的轮胎走不惯{ground}，路上会慢一些");
    }

    /// <summary>The ground there, if the car's wheels are not made for it.</summary>
    string Unused(ADVCarData car) => Tables.Fits(car, Area.terrainId) ? "" : Tables.GetCfgTerrain(Area.terrainId)?.Name ?? "";

    string? Missed => Tables._cfgExploreEvents.Find(e => e.areaId == What && Tables.GetCfgLodger(e.successReward) != null
        && !GameManager.selfGame.Apartment.LodgerExist(e.successReward) && GameManager.selfGame._bag.GetPropAmount(e.needItem) > 0)?.needItem;

    public void OnCarClick(ADVCarData car)
    {
        if (car == _selectCar) return;
        if (Explore.GetCarByID(car.cid) is { } trip)
        {
            // What it has brought home has to be fetched first.
            if (trip.IsOver) UIExploreReport.Show(car.cid); else UIManager.ShowHint("这辆车还在路上");
            return;
        }
        Choose(car);
        AudioManager.PlayCustomAudioEffect("meishu/yinxiao/tongyong/ZhuangBei");
        Refresh();
    }

    public void OnClerkClick(AgentClerkData clerk)
    {
        if (_selectCar == null) { UIManager.ShowHint("需要选择探险车"); return; }
        bool leaves = _selectCats.Remove(clerk.gID);
        if (!leaves)
        {
            if (_selectCats.Count >= Seats) { UIManager.ShowHint("没空座儿了呢"); return; }
            _selectCats.Add(clerk.gID);
        }
        AudioManager.PlayCustomAudioEffect(leaves ? "meishu/yinxiao/tongyong/XieXia" : "meishu/yinxiao/tongyong/ZhuangBei");
        _clerks.RefreshClerks();
        ShowCar();
    }

    public void SelectItem(string id)
    {
        int kind = Flag(id);
        if (_selectCar == null) UIManager.ShowHint("需要选择探险车");
        else if (kind == 2 && _selectEqps.Exists(e => Flag(e) == kind)) UIManager.ShowHint("加速类道具只能携带一个");
        else if (kind == 4 && _selectEqps.Exists(e => Flag(e) == kind)) UIManager.ShowHint("寻宝类道具只能携带一个");
        // A second one would only take up room.
        else if (_selectEqps.Contains(id)) UIManager.ShowHint("同样的带一件就够了");
        else if (_selectEqps.Count >= Room) UIManager.ShowHint("已达携带上限");
        else
        {
            _selectEqps.Add(id);
            AudioManager.PlayCustomAudioEffect("meishu/yinxiao/tongyong/ZhuangBei");
            ShowItems();
            ShowCar();
        }
    }

    void OnUnloaded(string car)
    {
        if (_selectCar == null) Choose(Explore._allCars.Find(c => c.cid == car));
        Refresh();
    }

    static int Flag(string item) => Tables.GetCfgExploreItem(item)?.advItemFlag ?? 0;

    /// <summary>An empty place leads to what could lie there.</summary>
    void RemoveItem(int slot)
    {
        if (slot >= _selectEqps.Count)
        {
            if (_tabs.Selected < Equipment) _tabs.Select(Equipment);
            return;
        }
        _selectEqps.RemoveAt(slot);
        AudioManager.PlayCustomAudioEffect("meishu/yinxiao/tongyong/XieXia");
        ShowItems();
        ShowCar();
    }

    /// <summary>What lies in the bag and not in the boot yet.</summary>
    List<PropData> ItemsOf(int tab) =>
    [
        .. from prop in GameManager.selfGame._bag.GetTypeProps(PropType.ExploreItem)
           let flag = Flag(prop.itemType)
           where flag > 0 && flag == 1 == (tab == Equipment)
           let left = prop.itemNum - _selectEqps.Count(e => e == prop.itemType)
           where left > 0
           select new PropData(prop.itemType, left),
    ];

    public void OnStartClick()
    {
        if (_selectCar == null) UIExploreReport.Show(Explore.FirstHome!.carId);
        else if (!GameManager.selfGame.MoneyCheck(Area.outCurMap)) UIManager.ShowHint("香蕉不足，无法发车");
        else UITeamDepartureConfirm.Show(new(Area, _selectCarId, [.. _selectCats], [.. _selectEqps], DoStart));
    }

    /// <summary>The car leaves when the server has let it go.</summary>
    void DoStart()
    {
        GameManager.network.AdvCarOut(What, _selectCarId, [.. _selectCats], [.. _selectEqps], () =>
        {
            GameManager.storage.RecordTutorialQuest(EnumTutorialQuest.ExploreStart);
            _cover.Active = true;
            AudioManager.PlayAudioEffect(AudioNameEnum.Explore_Car_Leave);
            _car?.Leave(Close);
        });
    }

    /// <summary>Whoever does not want to watch the car drive off is with the team at once, too.</summary>
    public override void Close()
    {
        if (!_cover.Active) { base.Close(); return; }
        Hide();
        UIExploreReport.Show(_selectCarId);
    }

    static void OnShopClick() => UIExploreStore.Show();
}
