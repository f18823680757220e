using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The bowl of the clerks' house: how many portions are left, and what is cooked next.</summary>
public sealed class BowlDialog : Dialog
{
    readonly ThingCard _bowl = new();
    readonly Heading _head = new("今天吃什么");
    readonly Row _foods = new(16, equal: true);
    readonly Paragraph _words = new() { Align = Place.Centre };
    readonly Price _price = new() { Due = true };
    readonly Note _have = new();
    readonly Button _better, _fill;
    CfgCatBowl _row = new();
    string _lies = "";
    int _food = 1, _left;

    public BowlDialog() : this(new Button("换大碗"), new Button("添饭", kind: Kind.Main) { Costs = true }) { }

    BowlDialog(Button better, Button fill) : base("饭碗", better, fill)
    {
        (_better, _fill) = (better, fill);
        better.Tapped = () => OnBetter?.Invoke();
        fill.Tapped = () => { if (IsFull) Close(); else OnFill?.Invoke(Food, Missing); };
        foreach (var food in Tables._cfgCatFood) _foods.Add(new FoodPlate(food, () => { _food = food.id; Refresh(); }));
        Add(_bowl);
        Add(_head);
        Add(_foods);
        Add(_words);
        Add(new Row(24) { _price, _have }.Centred());
    }

    /// <summary>Told the food, and how many bananas are missing for it.</summary>
    public Action<CfgCatFood, int>? OnFill;
    public Action? OnBetter;

    static ConfigManager Tables => ConfigManager.Instance;
    bool IsFull => _left >= _row.cap;
    CfgCatFood Food => Tables.GetCfgCatFood(_food)!;
    int Missing => (int)Math.Max(0, _price.Amount - UIProp.Owned(_price.Currency));

    /// <param name="lies">The food that is in it.</param>
    /// <param name="left">Portions of it.</param>
    public void Show(int level, string lies, int left)
    {
        (_row, _lies, _left) = (Tables.GetCfgCatBowl(level)!, lies, left);
        Refresh();
    }

    void Refresh()
    {
        _bowl.Show($"{_row.res}-{(_left > 0 ? _lies : "0")}", _row.Text("name"), _row.Text("desc"), _left, _row.cap, "份");
        foreach (var plate in _foods.Children.OfType<FoodPlate>()) plate.Selected = plate.Food.id == _food;
        _words.Text = IsFull ? "碗是满的，先让它们吃。" : Food.Text("desc");
        var (currency, amount) = _row.PriceOf(Food).First();
        (_price.Currency, _price.Amount) = (currency, amount);
        // Two foods don't mix.
        _have.Text = _left == 0 || _lies == $"{_food}" ? $"添满 {_row.cap - _left} 份" : $"换上 {_row.cap} 份，剩的倒掉";
        _fill.Text = IsFull ? "知道了" : "添饭";
        _head.Active = _foods.Active = _price.Parent!.Active = !IsFull;
        _better.Active = Tables.GetCfgCatBowl(_row.level + 1) != null;
    }

    sealed class FoodPlate : Plate
    {
        public FoodPlate(CfgCatFood food, Action tapped) : base(tapped)
        {
            (Food, Body) = (food, Body.Flat);
            Add(new Picture($"pictures/catfood-{food.id}").Sized(118, 118).Pin(Place.Top, 0, 16));
            Add(new Label(food.Text("name"), Ink.Note, true) { Align = Place.Centre, Least = 24 }.Fill(8, 142, 8, 44));
            Add(new Label($"体力 +{food.sp}", Ink.Note) { Align = Place.Centre, Colour = Pal.Muted }.Fill(8, 182, 8, 8));
        }

        public CfgCatFood Food { get; }
        public override string Says => Food.Text("name");
        protected override System.Numerics.Vector2 Natural => new(0, 240);
    }
}

/// <summary>The litter box of the clerks' house.</summary>
public sealed class LitterDialog : Dialog
{
    readonly ThingCard _box = new();
    readonly Button _better, _clean;
    int _lies;

    public LitterDialog() : this(new Button("换个大的"), new Button("扫干净", kind: Kind.Main)) { }

    LitterDialog(Button better, Button clean) : base("沙盆", better, clean)
    {
        (_better, _clean) = (better, clean);
        better.Tapped = () => OnBetter?.Invoke();
        clean.Tapped = () => { if (_lies > 0) OnClean?.Invoke(); else Close(); };
        Add(_box);
    }

    public Action? OnClean, OnBetter;

    /// <param name="lies">So much waits to be swept up.</param>
    public void Show(int level, int lies)
    {
        var row = ConfigManager.Instance.GetCfgCatLitter(level)!;
        _box.Show(lies > 0 ? row.res + "-full" : row.res, row.Text("name"), lies >= row.cap ? "满了。它们开始在门口排队，谁也不看谁。" : row.Text("desc"), lies, row.cap, "坨", full: Pal.Brick);
        _clean.Text = (_lies = lies) > 0 ? "扫干净" : "知道了";
        _better.Active = ConfigManager.Instance.GetCfgCatLitter(level + 1) != null;
    }
}

/// <summary>A thing of the clerks' house from near: picture, name, words, and how full it is.</summary>
sealed class ThingCard : Element
{
    const float High = 300, Beside = 400;

    readonly Picture _picture = new Picture().Box(36, 40, 320, 220);
    readonly Strong _name = new();
    readonly Paragraph _desc = new() { Align = Place.TopLeft };
    readonly Bar _bar = new();
    readonly Label _count = new("", Ink.Note, true);

    public ThingCard()
    {
        SizeDelta = new(0, High);
        Add(new Podium(196, 150, 128).Fill());
        Add(_picture);
        Add(_name.At(Beside, 36));
        Add(_desc.Box(Beside, 92, 396, 96));
        Add(_bar.Box(Beside, 222, 264, 24));
        Add(_count.At(Beside + 284, 215));
    }

    /// <param name="full">The colour of its bar when nothing more fits in, if that is bad.</param>
    public void Show(string picture, string name, string desc, int has, int most, string unit, Tone? full = null)
    {
        (_picture.Source, _name.Text, _desc.Text) = (picture, name, desc);
        _bar.Set(has, most);
        _bar.Tone = full == null ? has * 4 < most ? Pal.Honey : Pal.Leaf : has >= most ? full : Pal.Honey;
        _count.Text = $"{Numbers.Part(has, most)} {unit}";
    }
}
