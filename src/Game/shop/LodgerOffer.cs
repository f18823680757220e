using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody in a shop who can be had as a lodger: two of them fill a row.</summary>
public sealed class LodgerOffer : Plate
{
    const float Wide = 482, High = 572;

    readonly LodgerPicture _who = new LodgerPicture(24, stage: true).Box(12, 12, Wide - 24, 386);
    readonly Tag _brings = new("", Pal.Honey);
    readonly Strong _name = new();
    readonly Note _job = new() { Cuts = true };
    readonly Price _price = new();
    readonly Stamp _taken = new("已入住");

    public LodgerOffer()
    {
        Body = Body.Flat;
        this.Sized(Wide, High);
        Add(_who);
        Add(_brings.At(28, 28));
        Add(_name.At(28, 412));
        Add(_job.Box(28, 458, Wide - 56, 40));
        Add(_price.Pin(Place.BottomRight, -28, -24));
        Add(_taken.Pin(Place.Top, 0, 170));
    }

    public string Lodger { get; private set; } = "";
    public override string Says => _name.Text;

    /// <param name="things">So many things come along.</param>
    public void Show(string lodger, int things, string currency, int amount)
    {
        var row = ConfigManager.Instance.GetCfgLodger(Lodger = lodger)!;
        bool lives = GameManager.game.Apartment.LodgerGet(lodger, true) != null;
        _who.Show(row);
        _who.Alpha = lives ? 0.5f : 1;
        (_taken.Active, _price.Active) = (lives, !lives);
        (_name.Text, _job.Text, _brings.Text) = (row.Name, row.Job, $"行李 {things} 件");
        (_price.Currency, _price.Amount, _price.TooDear) = (currency, amount, UIProp.Owned(currency) < amount);
    }
}

/// <summary>Who comes, and all that he brings along, a line each. It asks before he is invited.</summary>
public sealed class LodgerOfferDialog : Dialog
{
    const float Stage = 360, High = 560;

    readonly LodgerPicture _who = new LodgerPicture(28, stage: true).Sized(Stage, High);
    readonly Column _luggage = new(14);
    readonly Price _price = new();
    readonly Note _have = new();
    readonly Button _take;

    public LodgerOfferDialog() : this(new Button("再想想"), new Button("请来住", kind: Kind.Main)) { }

    LodgerOfferDialog(Button no, Button take) : base("", no, take)
    {
        no.Tapped = Close;
        (_take = take).Tapped = () => OnTake?.Invoke();
        Add(new Row(28) { _who, _luggage });
        Add(new Row(24) { _price, _have }.Centred());
    }

    public Action? OnTake;

    /// <param name="things">Each with its picture, its name and what it is.</param>
    public void Show(string lodger, IEnumerable<(string Picture, string Name, string What)> things, string currency, int amount)
    {
        var row = ConfigManager.Instance.GetCfgLodger(lodger)!;
        Title = row.Name;
        _who.Show(row, "jichu/zhaohu");
        _luggage.Refill(things.Select(t => new Line(t.Picture, t.Name, t.What)));
        int have = UIProp.Owned(currency);
        (_price.Currency, _price.Amount, _price.TooDear, _have.Text) = (currency, amount, have < amount, $"手上有 {Numbers.Of(have)}");
        _take.Why = GameManager.game.Apartment.LodgerGet(lodger, true) != null ? $"{row.Name}已经住在楼里了" : have < amount ? $"{ConfigManager.Instance.GetCfgProp(currency)?.Name}不足" : null;
    }

    sealed class Line : Card
    {
        public Line(string picture, string name, string what) : base(gap: 18, padding: 14)
        {
            Add(new Picture(picture).Sized(72, 72));
            Add(new Column(2) { new Label(name, Ink.Body, true) { Cuts = true }, new Note(what) });
            Add(new Space());
        }
    }
}
