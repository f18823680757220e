using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Outings that the organiser has thought of: one is chosen, and those who want to come go along.</summary>
public sealed class UIActivitySelect : Panel<UIActivitySelect>
{
    readonly OutingCard _preview = new();
    readonly Row _lodgers = new(12);
    readonly Heading _progressText = new("");
    ListView<Offer> _items = null!;
    Button _btnStart = null!;
    string _selected = "";

    static ApartmentData House => GameManager.selfGame.Apartment;
    static List<SchemeData> Offers => House.schemeData;
    static CfgActivity Row(string id) => ConfigManager.Instance.GetCfgActivity(id)!;

    protected override Element View() => new Window("一起出门", height: 1720)
    {
        _preview,
        _progressText,
        _lodgers,
        (_items = new ListView<Offer> { OnFill = Fill, OnTap = row => Choose(row.Name) }),
        new Foot("friends"),
        (_btnStart = new Button("出发", OnStartClick, Kind.Main, "signs/outing") { Costs = true }).Sized(520, 112).Centred(),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnActivityDetailChange, Refresh);
        this.Listen(EnumEvent.OnCurrencyChange, ShowWhy);
    }

    protected override void Begin()
    {
        _selected = "";
        AudioManager.PlayCustomAudioEffect("chirp");
        GameManager.network.SchemeGetActList();
    }

    void Choose(string outing)
    {
        _selected = outing;
        Refresh();
    }

    void Fill(Offer row, int i)
    {
        var outing = Row(Offers[i].actId);
        (row.Name, row.Text, row.Note, row.Chosen) = (outing.id, outing.Name, $"{outing.needLodgerNum} 人 · {Numbers.Span(outing.activityMins * 60)}", outing.id == _selected);
        row.Face = new Avatar(outing.res);
    }

    public override void Refresh()
    {
        _btnStart.Why = "还没有想好去哪儿";
        if (Offers.Count == 0) return;
        var offer = Offers.Find(o => o.actId == _selected) ?? Offers[0];
        _selected = offer.actId;
        _preview.Show(Row(_selected));
        _items.Reload(Offers.Count);
        _lodgers.Refill();
        foreach (var lodger in offer.lodgers)
            if (Portrait.Of(AgentType.Lodger, lodger) is { } who) _lodgers.Add(new Avatar(new Face(who.Figure, who.Skins)).Sized(104, 104));
        _lodgers.Add(new Note(Row(_selected).CondTxt));
        _progressText.Text = $"报名人数(<color=#EF7859>{offer.lodgers.Count}/{Row(_selected).needLodgerNum}</color>)";
        ShowWhy();
    }

    void ShowWhy()
    {
        if (Offers.Find(o => o.actId == _selected) is not { } offer) return;
        _btnStart.Why = House.IsOutingOn ? "大家还在外面呢" : offer.status != 1 ? "想去的人还不够" : GameManager.selfGame.MoneyCheck(Row(_selected).needCurrency) ? null : "香蕉不足";
    }

    public void OnStartClick()
    {
        if (_btnStart.Why != null) return;
        GameManager.network.SchemeStartActivity(_selected, () =>
        {
            Close();
            if (House.OutingRow is { InDoor: true }) UIActivityTime.Visit();
            else UIActivityEffect.Show(House.Outing.lids);
        });
    }

    sealed class Offer : ListRow
    {
        readonly Tick chosen = new();

        public Offer()
        {
            Arrow = false;
            Add(chosen);
        }

        public bool Chosen { set => chosen.Active = value; }
    }
}

/// <summary>An outing with its picture and what it takes and brings.</summary>
sealed class OutingCard : Plate
{
    readonly Picture picture = new Picture { Fit = Fit.Cover }.Fill(12, 12, 12, 196);
    readonly OutingCar car = new OutingCar().Box(150, 58, 600, 307).Hidden();
    readonly Strong name = new Strong("").Pin(Place.BottomLeft, 28, -134);
    readonly Note desc = new Note("").Pin(Place.BottomLeft, 28, -80), about = new Note("").Pin(Place.BottomLeft, 28, -30);
    readonly Price cost = new Price { Due = true }.Pin(Place.BottomRight, -28, -128).Hidden();

    public OutingCard()
    {
        (Body, Touchable) = (Body.Flat, false);
        foreach (var part in new Element[] { picture, car, name, desc, about, cost }) Add(part);
        this.Sized(0, 568);
    }

    /// <param name="along">Who is already out.</param>
    public void Show(CfgActivity row, IReadOnlyList<string>? along = null)
    {
        car.Active = along != null && !row.InDoor;
        if (car.Active) car.Seat(along!, drives: true);
        (picture.Source, name.Text, desc.Text) = (car.Active ? "pictures/outing-out" : row.res, row.Name, row.Desc);
        about.Text = $"{(row.InDoor ? "室内活动" : "室外活动")} · {Numbers.Span(row.activityMins * 60)} · 好感 +{row.addFavourRange[0]}-{row.addFavourRange[1]}";
        (cost.Currency, cost.Amount) = row.needCurrency.FirstOrDefault(new KeyValuePair<string, int>(Coins.Bananas, 0)) is var (id, amount) ? (id, amount) : default;
        cost.Active = along == null;
    }
}
