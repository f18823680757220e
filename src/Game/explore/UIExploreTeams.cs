using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>All teams that are away or wait to be unloaded; those with the most to tell come first.</summary>
public sealed class UIExploreTeams : Panel<UIExploreTeams>
{
    ListView<UIExploreTeamItem> _scroll = null!;
    readonly Empty _empty = new("没有小队在外面", "挑一个地方，派一辆车去看看");
    List<CarrierInfo> _data = [];

    protected override Element View() => new Window("在外面的小队", height: 1500)
    {
        (_scroll = new ListView<UIExploreTeamItem> { Gap = 18, OnFill = (item, i) => item.Show(_data[i]), OnTap = item => OnTeamDetailClick(item.Car!) }),
        _empty,
        new Foot("teams"),
        new Button("再派一队", OnAddClick, Kind.Main, "signs/car").Sized(420, 112).Centred(),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnExploreEventCome, EnumEvent.OnExploreLocateChange, EnumEvent.OnExploreIAEventChange, EnumEvent.OnStationCarDelete);
        EverySecond(() => _scroll.Refresh());
    }

    public override void Refresh()
    {
        _data = [.. GameManager.selfGame._exploreData._carrierMap.Values.OrderByDescending(car => car.Waiting.Count(UIExploreTeamItem.Counts))];
        _scroll.Reload(_data.Count);
        _empty.Active = _data.Count == 0;
    }

    static void OnTeamDetailClick(CarrierInfo car)
    {
        if (car.IsOver || car.Waiting.Any()) OnTeamClerkClick(car);
        else UIExploreMapAreaDetail.Show(car.carId);
    }

    /// <summary>Whoever asks for the clerks hears what they have met; behind it lies the place.</summary>
    internal static void OnTeamClerkClick(CarrierInfo car)
    {
        UIExploreMapAreaDetail.Show(car.carId);
        UIExploreReport.Show(car.carId);
    }

    void OnAddClick()
    {
        Close();
        if (UIExploreMapList.Shown == null) UIExploreMapList.Show();
    }
}

/// <summary>A team: where it is, who belongs to it, how long it needs, and what waits there.</summary>
public sealed class UIExploreTeamItem : Plate
{
    const int MostClerks = 5;

    readonly Picture area = new Picture { Fit = Fit.Cover, Clips = true }.Box(20, 20, 190, 190), car = new Picture().Box(120, 130, 104, 84);
    readonly Strong name = new Strong("").At(240, 24);
    readonly Note where = new Note("").At(240, 78);
    readonly Label left = new Label("", Ink.Strong, true) { Align = Place.Right }.Pin(Place.TopRight, -28, 26);
    readonly UIAgentInfo[] clerks = [.. Enumerable.Range(0, MostClerks).Select(i => new UIAgentInfo().Box(232 + i * 88, 112, 96, 100))];
    readonly Count battles = new("signs/fight-attack"), quests = new("signs/hint-exclamation"), stories = new("signs/storybook");

    public UIExploreTeamItem()
    {
        Body = Body.Flat;
        foreach (var part in new Element[] { area, car, name, where, left }) Add(part);
        foreach (var clerk in clerks) Add(clerk);
        Add(new Pressable { Name = "team", Tapped = () => UIExploreTeams.OnTeamClerkClick(Car!) }.Box(232, 112, 448, 100));
        Add(new Row(14) { battles, quests, stories }.Pin(Place.BottomRight, -24, -24));
    }

    public CarrierInfo? Car { get; private set; }
    public override string Says => name.Text;
    protected override Vector2 Natural => new(0, 230);

    public void Show(CarrierInfo team)
    {
        var tables = ConfigManager.Instance;
        var place = tables.GetCfgExploreArea(team.mapInfo.areaId)!;
        for (int i = 0; i < MostClerks; i++)
            if (Car?.clerks != team.clerks) clerks[i].Show(team.clerks.ElementAtOrDefault(i) is { } clerk ? Portrait.Of(AgentType.Clerk, clerk) : null);
        Car = team;
        (area.Source, car.Source, name.Text) = (place.res, tables.GetCfgCarrier(team.carId)!.res, team.Name);
        (where.Text, left.Text) = ($"{tables.GetCfgExploreMap(team.mapInfo.mapId)?.Name} · {place.Name}", team.IsOver ? "回来了" : Numbers.Left(team.mapInfo.Timer));
        var waiting = team.Waiting.ToList();
        battles.Value = waiting.Count(e => e.IsFight);
        quests.Value = waiting.Count(e => e.IsErrand);
        stories.Value = waiting.Count(e => e.Reading != null);
        Dot = team.Calls;
    }

    /// <summary>A fight, somebody with a question, or a story: what the card tells in numbers.</summary>
    public static bool Counts(CfgExploreEvent e) => e.IsFight || e.IsErrand || e.Reading != null;

    /// <summary>A sign and how many; none is not shown.</summary>
    sealed class Count : Row
    {
        readonly Label number = new("", Ink.Body, true);

        public Count(string sign) : base(6)
        {
            Add(new Picture(sign).Sized(44, 44));
            Add(number);
        }

        public int Value { get; set { field = value; (Active, number.Text) = (value > 0, $"{value}"); } }
    }
}
