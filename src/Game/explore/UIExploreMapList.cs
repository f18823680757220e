using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The sea with its islands, a map each.</summary>
public sealed class UIExploreMapList : Panel<UIExploreMapList>
{
    static readonly Vector2[] islands = [new(270, 1640), new(800, 1470), new(290, 1250), new(790, 1020), new(280, 790), new(800, 560), new(310, 330)];

    readonly List<Island> _items = [];
    readonly RaftBerth _raft = new();
    Round _teams = null!, _book = null!;

    protected override Element View()
    {
        var page = new Page("探险地图", "explore/world");
        foreach (var (map, at) in ConfigManager.Instance._cfgExploreMapsAvaliable.Zip(islands))
        {
            var island = new Island(map);
            _items.Add(island);
            page.Add(island.At(at.X, at.Y).Around(Place.Centre));
        }
        page.Add(_raft.At(560, 1712).Around(Place.Centre));
        page.Head.Add(_book = new Round("signs/handbook", () => UIExploreMapDetail.Show(null)) { Word = "图鉴" });
        page.Head.Add(_teams = new Round("signs/clerks", () => UIExploreTeams.Show()) { Word = "小队" });
        return page;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnExploreLocateChange, EnumEvent.OnStationCarDelete);
        Refresh();
        EverySecond(Refresh);
    }

    public override void Refresh()
    {
        foreach (var island in _items) island.Refresh();
        _raft.Refresh();
        _book.Dot = ConfigManager.Instance._cfgExploreMapsAvaliable.Exists(m => m.HasNews);
        _teams.Dot = GameManager.selfGame._exploreData._carrierMap.Values.Any(car => car.Calls);
    }

    /// <summary>Opens the map of the island at this place, if there is one.</summary>
    internal bool Touch(Vector2 at)
    {
        if (_items.Find(i => i.ScreenRect.Contains(at.X, at.Y)) is not { } island) return false;
        island.Tapped!();
        return true;
    }

    /// <summary>The raft waits at the shore, or is away.</summary>
    sealed class RaftBerth : Control
    {
        readonly Picture raft = new Picture("icons/Raft").Box(16, 0, 120, 120);
        string words = "";

        public RaftBerth() : base(shrinks: true)
        {
            Stage.Add(raft);
            Tapped = () => { if (Trip == null) UISingleDeparture.Show(); else UIExploreReport.Show(ADV_OUT_Data.Raft); };
        }

        static CarrierInfo? Trip => GameManager.selfGame._exploreData.GetCarByID(ADV_OUT_Data.Raft);
        public override string Says => words;
        protected override Vector2 Natural => new(152, 170);

        public void Refresh()
        {
            Dot = Trip?.Calls == true;
            raft.Alpha = Trip is { IsOver: false } ? 0.45f : 1;
            var now = Trip == null ? "木筏" : Trip.IsOver ? "回来了" : Numbers.Left(Trip.mapInfo.Timer);
            if (now == words) return;
            words = now;
            Changed();
        }

        protected override void Paint(SKCanvas c) => Ink.Board(c, words, Width / 2, 140, Ink.Body, Pal.Cream.Light);
    }

    /// <summary>A map on its island: how much of it is open, and the car that is out there.</summary>
    sealed class Island : Control
    {
        readonly CfgExploreMap map;
        readonly Picture emblem;
        readonly CarPin car = new CarPin { Touchable = true, TakesTouch = true }.At(196, -40);
        /// <summary>Somebody bars the way of the team, and the little dog has come along with it.</summary>
        readonly Picture battle = new Picture("explore/pin-fight").Box(22, -24, 88, 108), chest = new Picture("explore/pin-treasure").Box(-54, 10, 88, 108);
        string words = "";

        public Island(CfgExploreMap map) : base(shrinks: true)
        {
            (this.map, Tapped) = (map, OnMapClick);
            Stage.Add(emblem = new Picture("explore/" + map.id).Box(86, 0, 128, 128));
            foreach (var pin in new Element[] { chest, battle, car }) Stage.Add(pin);
        }

        void OnMapClick()
        {
            // Past a quiet car another one can be sent.
            if (GameManager.selfGame._exploreData.GetCarByMap(map.id) is { Calls: true } trip) UIExploreReport.Show(trip.carId);
            else if (map.IsOpen) UIExploreMap.Show(map.id);
            else
            {
                var way = map.LockDes == "" ? "先把前一张地图走完" : GameTexts.ToColoredString(map.LockDes);
                // Beside the page of a map the chart is drawn further left than it lies.
                if (UIExploreMap.Shown == null) Tooltip.Show(this, "", way); else UIManager.ShowHint(way);
            }
        }

        public override string Says => map.Name;
        protected override Vector2 Natural => new(300, 210);

        public void Refresh()
        {
            var trip = GameManager.selfGame._exploreData.GetCarByMap(map.id);
            emblem.Grey = !map.IsOpen;
            car.Show(trip);
            (battle.Active, chest.Active) = (trip?.bosses.Count > 0, trip != null && UIAdExploreChest.Opens(trip));
            Dot = trip?.Calls == true || map.HasNews;
            var now = $"{map.area.Count(GameManager.selfGame._switchData.IsTargetExploreAreaUnlocked)}/{map.area.Count}"
                + (trip == null ? "" : trip.IsOver ? "  回来了" : "  " + Numbers.Left(trip.mapInfo.Timer));
            if (now == words) return;
            words = now;
            Changed();
        }

        protected override void Paint(SKCanvas c)
        {
            float from = map.IsOpen ? 20 : 52, wide = Ink.Width(map.Name, Ink.Body, true) + Ink.Width(words, Ink.Note) + from + 40;
            var sign = Ink.Around(Width / 2, 164, wide, 56);
            Ink.Fill(c, sign, 20, map.IsOpen ? Pal.Cream.Light : Pal.Sand.Base);
            Ink.Rim(c, sign, 20, Pal.Ink);
            if (!map.IsOpen) Ink.Padlock(c, sign.Left + 30, 162, Pal.Muted, 0.8f);
            Ink.Text(c, map.Name, sign.Left + from, 164, Ink.Body, map.IsOpen ? Pal.Ink : Pal.Muted, true);
            Ink.Text(c, words, sign.Right - 20, 165, Ink.Note, Pal.Muted, false, SKTextAlign.Right);
        }
    }
}

static class ExploreRows
{
    extension(CfgExploreMap map)
    {
        public bool IsOpen => map.area.Exists(GameManager.selfGame._switchData.IsTargetExploreAreaUnlocked);
        public string LockDes => map.Text("lockDes");
        /// <summary>A story from there that the player has not opened yet.</summary>
        public bool HasNews => map.area.Select(ConfigManager.Instance.GetCfgExploreArea).OfType<CfgExploreArea>().Any(a => a.HasNews);
    }

    extension(CfgExploreArea area)
    {
        public bool IsOpen => GameManager.selfGame._switchData.IsTargetExploreAreaUnlocked(area.id);
        public bool HasNews => area.story.Exists(GameManager.storage._exploreStories.Contains);
        public string LockDes => area.Text("lockDes");
        /// <summary>The countryside there; a few places look unlike the rest of their map.</summary>
        public string Land => area.bg != "" ? area.bg : ConfigManager.Instance.GetCfgExploreMapByArea(area.id)?.bg ?? "";
    }

    extension(CfgCarrier car)
    {
        /// <summary>What it can do when it is new.</summary>
        public string Facts => $"{car.cap} 座 · 行李 {car.prop} · {car.speed}km/h";
    }

    extension(CfgAdvPoint point)
    {
        public bool IsOpen => point.pointNo == 1 || point.boss == "" || GameManager.selfGame._switchData.IsTargetSwitchUnlocked(Opens.Landmark, point.id);
    }

    extension(CfgExploreEvent row) { public string SuccessText => row.Text("successText"); }

    extension(Portrait who) { public Face Face => new(who.Figure, who.Skins); }
}
