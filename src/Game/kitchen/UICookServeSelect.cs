using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Who is invited to a dish: one lodger or two. They sit down at its table at once.</summary>
public sealed class UICookServeSelect : Panel<UICookServeSelect, string>
{
    const int MostGuests = FOOD_MAKE_EAT_Data.MostGuests;
    const string Sits = "jichu/zuozi";

    readonly FigureView[] _seats = [new() { Flip = true }, new()];
    /// <summary>A plate for each.</summary>
    readonly Picture[] _dishes = [new(), new()];
    readonly (Element Behind, Element Table)
        _canteen = (new Element
        {
            new Backdrop("areas/serveroom", indoors: true).At(0, -560),
            new Picture("areas/serveroom-stool").Box(150, 420, 180, 126), new Picture("areas/serveroom-stool").Box(750, 420, 180, 126),
        }, new Picture("areas/serveroom-table").Box(330, 270, 420, 309)),
        _restaurant = (new Element
        {
            new Backdrop("areas/DatingHouse", indoors: true).At(0, -560),
            new Picture("areas/tea-chair").Box(155, 300, 170, 240), new Picture("areas/tea-chair") { Flip = true }.Box(755, 300, 170, 240),
        }, new Picture("areas/tea-table-bare").Box(330, 280, 420, 364));
    ListView<Guest> _lodgers = null!;
    Button _btnStart = null!;
    Heading _count = null!;
    Empty _empty = null!;
    List<AgentLodgerData> _lodgerData = [];
    readonly List<string> _selected = [];

    protected override Element View()
    {
        var table = new Element
        {
            _canteen.Behind, _restaurant.Behind,
            _seats[0].Box(110, 170, 260, 330), _seats[1].Box(710, 170, 260, 330),
            _canteen.Table, _restaurant.Table,
            _dishes[0].Box(365, 285, 130, 130), _dishes[1].Box(585, 285, 130, 130),
        };
        return new CookPage("请谁来吃", table, new Sheet(CookPage.Top)
        {
            (_count = new Heading("")),
            (_lodgers = new ListView<Guest>(4) { OnFill = OnFill, OnTap = OnLodgerSelect }),
            (_empty = new Empty("没有人来得了", "等楼里住了人，再请吧")),
            new Row(equal: true) { (_btnStart = new Button("开饭", OnStartClick, Kind.Main) { Costs = true }).Sized(0, 112) },
        });
    }

    protected override void Begin()
    {
        _selected.Clear();
        _lodgers.ScrollTo(0);
        _restaurant.Behind.Active = _restaurant.Table.Active = Where == EnumArea.DatingHouse;
        _canteen.Behind.Active = _canteen.Table.Active = !_restaurant.Table.Active;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnLodgerAttributeChange, EnumEvent.OnLodgerStatusStateChange);
        // Who was busy may have time now.
        EverySecond(_lodgers.Refresh);
    }

    public override void Refresh()
    {
        _lodgerData = [.. GameManager.game.Apartment.GetAllLiveInLodgers().Where(l => l.CanBeAsked).OrderBy(l => l.templateID)];
        _lodgers.Reload(_lodgerData.Count);
        _empty.Active = _lodgerData.Count == 0;
        var dish = ConfigManager.Instance.GetCfgProp(What);
        (_count.Text, _count.Note) = (dish?.Name ?? "", $"已邀请 {_selected.Count}/{MostGuests}");
        _btnStart.Why = _selected.Count > 0 ? null : "先选一位住客吧";
        for (int i = 0; i < MostGuests; i++)
        {
            _dishes[i].Source = dish?.iconRes ?? "";
            _seats[i].Active = i < _selected.Count;
            if (_seats[i].Active) LodgerPicture.Dress(_seats[i], ConfigManager.Instance.GetCfgLodger(_selected[i])!, Sits);
        }
    }

    void OnFill(Guest card, int index) => card.Show(_lodgerData[index], _selected.Contains(_lodgerData[index].template));

    void OnLodgerSelect(Guest card)
    {
        var lodger = _lodgerData[_lodgers.IndexOf(card)].template;
        if (!_selected.Remove(lodger))
        {
            if (_selected.Count >= MostGuests) { UIManager.ShowHint("最多选择两个住客哦", 3); return; }
            _selected.Add(lodger);
        }
        Refresh();
    }

    internal void Invite(string lodger)
    {
        if (!_selected.Contains(lodger)) _selected.Add(lodger);
        Refresh();
    }

    void OnStartClick()
    {
        // The dish stays hot for others.
        if (_selected.Find(id => GameManager.game.Apartment.LodgerGet(id, true) is not { CanCome: true }) is { } away)
        {
            UIManager.ShowHint($"{ConfigManager.Instance.GetCfgLodger(away)!.Name}现在来不了", 3);
            _selected.Remove(away);
            Refresh();
            return;
        }
        Close();
        Serve(What, [.. _selected]);
    }

    /// <summary>Whoever is invited from a restaurant eats there.</summary>
    static EnumArea Where => GameRenderManager.Instance.CurrentArea is AreaServeRoom here ? here.Area : EnumArea.ServeRoom;

    internal static void Serve(string food, List<string> guests)
    {
        var area = Where;
        GameRenderManager.Instance.ShowArea(area);
        GameManager.game.Apartment.StartCookServe(ConfigManager.Instance.GetCfgFood(food)!.recipeId, guests, area);
    }

    sealed class Guest : Plate
    {
        readonly LodgerPicture portrait = new LodgerPicture().Fill(14, 14, 14, 92);
        readonly Label name = new("", Ink.Body, true) { Align = Place.Centre };
        readonly Note how = new() { Align = Place.Centre };
        readonly Picture state = new Picture().Sized(60, 60).Pin(Place.TopRight, -20, 20);

        public Guest()
        {
            Add(portrait);
            Add(state);
            Add(name.Fill(10, 216, 10, 46));
            Add(how.Fill(10, 258, 10, 14));
        }

        public override string Says => name.Text;
        protected override Vector2 Natural => new(235, 310);

        public void Show(AgentLodgerData lodger, bool invited)
        {
            portrait.Follow(lodger);
            string? busy = lodger.BusyWith;
            (name.Text, how.Text, state.Source) = (lodger.Name, busy ?? $"饱食度 {lodger.Satiety}", lodger.GetHintBuff?.rsrc ?? "");
            (Selected, Why, portrait.Alpha) = (invited, invited ? null : busy, busy == null ? 1 : 0.4f);
        }
    }
}
