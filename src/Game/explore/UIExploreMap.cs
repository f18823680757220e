using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>One map with its places.</summary>
public sealed class UIExploreMap : Panel<UIExploreMap, string>
{
    /// <summary>Where the places lie on the page of each map.</summary>
    static readonly Vector2[] slots = [new(285, 1600), new(795, 1340), new(300, 1000), new(830, 730)];

    readonly Picture _page = new Picture().Fill();
    readonly Plaque _mapName = new("");
    readonly Spot[] _areas = [.. slots.Select(_ => new Spot())];
    readonly Roamer _globalEvent = new();
    Round _left = null!, _right = null!, _shop = null!, _book = null!;

    static List<CfgExploreMap> Maps => ConfigManager.Instance._cfgExploreMapsAvaliable;
    internal IEnumerable<CfgExploreArea> Areas => Maps[Now].area.Select(id => ConfigManager.Instance.GetCfgExploreArea(id)!);
    int Now => Maps.FindIndex(m => m.id == What);

    protected override Element View()
    {
        // On the sea chart beside it another island can be touched.
        var page = new Page("") { Beside = at => UIExploreMapList.Shown?.Touch(at + new Vector2(Engine.View.Width / 2, 0)) == true };
        page.Add(_page);
        _page.ToBack();
        page.Add(_mapName.Pin(Place.Top, 0, 34));
        page.Add((_shop = new Round("signs/store", () => UIExploreStore.Show(Maps[Now].shopId)) { Word = "小店" }).At(28, 190));
        page.Add((_book = new Round("signs/handbook", () => UIExploreMapDetail.Show((What, 0))) { Word = "图鉴" }).At(28, 346));
        page.Add(new Round("signs/workshop", () => UIExploreMapMaterial.Show(What)) { Word = "图纸" }.At(28, 502));
        for (int i = 0; i < slots.Length; i++) page.Add(_areas[i].At(slots[i].X, slots[i].Y).Around(Place.Centre));
        page.Add(_globalEvent.Pin(Place.TopRight, -40, 330));
        page.Add((_left = new Round(Sign.Back, () => Leaf(-1)) { Name = "mapLeft", Sound = "page" }).Pin(Place.Left, 24));
        page.Add((_right = new Round(Sign.Next, () => Leaf(1)) { Name = "mapRight", Sound = "page" }).Pin(Place.Right, -24));
        return page;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnExploreLocateChange, EnumEvent.OnStationCarDelete, EnumEvent.OnStationCarLeave, EnumEvent.OnExploreGlobalEventChange, EnumEvent.OnStationRedRefresh, EnumEvent.OnSwitchChange, EnumEvent.OnCollectRedChange);
    }

    void Leaf(int step)
    {
        What = Maps[Now + step].id;
        Refresh();
    }

    public override void Refresh()
    {
        var map = Maps[Now];
        (_page.Source, _mapName.Text) = (map.icon, map.Name);
        for (int i = 0; i < slots.Length; i++)
        {
            _areas[i].Active = i < map.area.Count;
            if (i < map.area.Count) _areas[i].Show(ConfigManager.Instance.GetCfgExploreArea(map.area[i])!);
        }
        _globalEvent.Show(GameManager.selfGame._exploreData.GetGlobalEvent(What));
        _shop.Active = GameManager.selfGame._switchData.IsTargetSwitchUnlocked(Opens.Shop, map.shopId);
        _book.Dot = map.HasNews;
        _left.Active = Now > 0;
        _right.Active = Now < Maps.Count - 1 && Maps[Now + 1].IsOpen;
    }

    /// <summary>Somebody who roams about here today, or something that lies there to be taken.</summary>
    sealed class Roamer : Control
    {
        readonly UIAgentInfo agent = new UIAgentInfo().Box(20, 0, 200, 190);
        readonly Picture sign = new Picture().Box(20, 0, 200, 190);
        CfgExploreEvent? row;

        public Roamer() : base(shrinks: true)
        {
            Stage.Add(agent);
            Stage.Add(sign);
            Tapped = OnGlobalEventClick;
        }

        public override string Says => row is not { IsFight: false } find ? agent.Who?.Name ?? "" : find.Reading != null ? "一封信" : find.Found.Title;
        protected override Vector2 Natural => new(240, 250);

        public void Show(CfgExploreEvent? roams)
        {
            Active = roams != null;
            if (roams == null || roams == row) return;
            row = roams;
            agent.Show(roams.IsFight ? Portrait.Of(AgentType.Enemy, roams.bossId) : roams.Somebody);
            sign.Source = agent.Who != null ? "" : roams.Sign;
            Changed();
        }

        void OnGlobalEventClick()
        {
            if (row == null) return;
            if (row.IsFight) { UIExploreMapEnemy.Show(row.mapId); return; }
            // Whoever wants to move in tells the rest himself.
            if (row.Somebody != null) UIManager.ShowHint(GameTexts.ToColoredString(row.SuccessText), 4);
            GameManager.network.AdvOutInteract("", row.id, true);
        }

        protected override void Paint(SKCanvas c) => Ink.Board(c, Says, Width / 2, 216, Ink.Note, row?.IsFight == false ? Pal.Honey.Light : Pal.Coral.Light);
    }

    /// <summary>A place: its name, and the cars that are there.</summary>
    sealed class Spot : Control
    {
        readonly CarPin pin = new CarPin { Touchable = true, TakesTouch = true }.At(154, -20);
        CfgExploreArea? area;

        public Spot() : base(shrinks: true)
        {
            Stage.Add(pin);
            Tapped = () => { if (area != null) OnAreaClick(area); };
        }

        static void OnAreaClick(CfgExploreArea area)
        {
            if (area.IsOpen) UIExploreMapAreaDetail.Show(area.id);
            else UIManager.ShowHint(area.LockDes == "" ? "先打赢前一个地方的守门人" : GameTexts.ToColoredString(area.LockDes));
        }

        public override string Says => area?.Name ?? "";
        protected override Vector2 Natural => new(420, 360);

        public void Show(CfgExploreArea row)
        {
            area = row;
            var cars = GameManager.selfGame._exploreData.GetAreaCars(row.id);
            pin.Show(cars.Find(c => c.status == ADV_OUT_Data.Out) ?? cars.FirstOrDefault());
            Dot = cars.Exists(c => c.HasNews);
            Changed();
        }

        SKRect Sign => Ink.Around(Width / 2, 276, Ink.Width(Says, Ink.Strong, true) + (area?.IsOpen == true ? 48 : 92), 68);
        protected override Vector2 BadgeAt => new(Sign.Right - Width - 6, Sign.Top + 6);

        protected override void Paint(SKCanvas c)
        {
            if (area == null) return;
            bool open = area.IsOpen;
            var sign = Sign;
            Ink.Fill(c, sign, 24, open ? Pal.Cream.Light : Pal.Sand.Base);
            Ink.Rim(c, sign, 24, Pal.Ink);
            if (!open) Ink.Padlock(c, sign.Left + 36, 276, Pal.Muted, 0.9f);
            Ink.Text(c, area.Name, sign.Left + (open ? 24 : 64), 276, Ink.Strong, open ? Pal.Ink : Pal.Muted, true);
        }
    }
}
