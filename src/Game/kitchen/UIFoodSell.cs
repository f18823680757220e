using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Snacks that nobody needs are sold at the hall's food counter, one with each touch, and more while it lasts. What they bring lies there until it is picked up.</summary>
public sealed class UIFoodSell : Panel<UIFoodSell>, IRewardCatcher
{
    const float Top = 980;
    /// <summary>What has been cooked in the lesson is sold in it.</summary>
    const string Lesson = "F1003";
    const string Glad = "shuohua";
    /// <summary>Where what is paid lies down: on the counter.</summary>
    static readonly SKRect _toRect = new(215, 515, 790, 530);
    static readonly Vector2 _flyPoint = new(500, 430);
    /// <summary>So many lie side by side; then they grow.</summary>
    const int Heaps = 7;

    readonly UIAgentInfo _skel = new UIAgentInfo().Show(AgentType.NPC, CfgNPC.Buyer);
    readonly Speech _words = new("多出来的小吃，都给我吧！");
    readonly Purse _banana = new(Coins.Bananas);
    readonly List<Coin> _frags = [];
    /// <summary>Paid for, but the cook is still tasting.</summary>
    readonly List<PropData> _dropData = [];
    /// <summary>On its way from the counter to the purse.</summary>
    readonly List<int> _flying = [];
    Element _counter = null!;
    GridView<Ware> _props = null!;
    Empty _empty = null!;
    List<PropData> _propData = [];

    protected override Element View()
    {
        _counter = new Element
        {
            new Backdrop("areas/hall-right-1", indoors: true).Box(0, -370, 1080, 2445),
            new Picture("hall/food-counter-back").Box(190, 300, 700, 471),
            _skel.Box(365, 372, 350, 400),
            new Picture("hall/food-counter").Box(190, 560, 700, 270),
            _words.Box(690, 400, 320, 0),
        };
        return new CookPage("卖小吃", _counter, new Sheet(Top)
        {
            new Heading("背包里的小吃", "点一下卖一份，按住一直卖"),
            (_props = new GridView<Ware>(4) { OnFill = (ware, i) => ware.Show(_propData[i]), OnTap = OnFoodClick }),
            (_empty = new Empty("没有小吃了", "去厨房做一些吧")),
            new Foot("kitchen"),
            new Row(equal: true) { new Button("去做小吃", OnEmptyClick, icon: "signs/kitchen").Sized(0, 112) },
        }, _banana);
    }

    protected override void Begin()
    {
        foreach (var coin in _frags) coin.Destroy();
        _frags.Clear();
        _dropData.Clear();
        _words.Active = true;
        _flying.Clear();
        ShowMoney();
    }

    /// <summary>What lies on the counter is not in the purse yet.</summary>
    void ShowMoney() => _banana.Amount = GameManager.game.Money - _flying.Sum() - _frags.Sum(coin => coin.Worth) - _dropData.Sum(drop => drop.itemNum);

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, Refresh);
        // What is paid is told a moment after the money.
        this.Listen(EnumEvent.OnMoneyChange, () => Call(ShowMoney, 0));
    }

    public bool Catches(RewardReason why) => why == RewardReason.ITEM_SELL_GULU;
    public void CatchReward(List<PropData> gifts, string about) => _dropData.AddRange(gifts);

    public override void Refresh()
    {
        _propData = [.. GameManager.game._bag.GetTypeProps(PropType.LodgerSnack).Where(p => p.itemNum > 0).OrderBy(p => !(UIManager.InTutorial && p.itemType == Lesson))];
        _props.Reload(_propData.Count);
        (_props.Active, _empty.Active) = (_propData.Count > 0, _propData.Count == 0);
    }

    void OnFoodClick(Ware ware)
    {
        // A hand that stays is quicker than the server, which may have sold the last one just now.
        if (!ware.IsMeant || GameManager.network.IsOnItsWay("ITEM_SELL")) return;
        var (food, from) = (ware.Food.Id, InView.MiddleOf(ware.Food));
        GameManager.network.ItemSell(food, 1, () =>
        {
            _words.Active = false;
            UIManager.ShowItemEffectCustom(food, from, InView.MiddleOf(_skel), Taste, burst: 0, spins: true);
        });
    }

    void Taste()
    {
        _words.Active = true;
        _skel.PlaySkelOnce(Glad);
        _skel.FinishTweens();
        _skel.PunchScale(0.06f, 0.4f);
        foreach (var drop in _dropData)
        {
            if (_frags.Count == Heaps) { _frags.MinBy(heap => heap.Worth)!.Worth += drop.itemNum; continue; }
            var coin = new Coin(drop, OnDropClick).At(_flyPoint.X, _flyPoint.Y);
            // From the middle outwards.
            int place = Heaps / 2 + (_frags.Count + 1) / 2 * (_frags.Count % 2 == 0 ? 1 : -1);
            _counter.Add(coin);
            _frags.Add(coin);
            coin.MoveTo(_toRect.Left + place * _toRect.Width / (Heaps - 1), _toRect.Top + Random.Shared.NextSingle() * _toRect.Height, 0.4f, Ease.OutBounce);
        }
        _dropData.Clear();
    }

    /// <summary>Whoever picks one up takes them all.</summary>
    void OnDropClick()
    {
        foreach (var coin in _frags)
        {
            int count = coin.Worth;
            _flying.Add(count);
            UIManager.ShowMoneyEffect(true, InView.MiddleOf(coin), () => { _flying.Remove(count); ShowMoney(); }, 1, 0);
            coin.Touchable = false;
            coin.KillTweens();
            coin.MoveBy(0, -300, 1.5f);
            coin.FadeTo(0, 0.5f).After(1).Then(coin.Destroy);
        }
        _frags.Clear();
        AudioManager.PlayAudioEffect(AudioNameEnum.FoodSellCollect);
    }

    void OnEmptyClick()
    {
        Close();
        UICookBook.Show();
    }

    /// <summary>A snack and what is paid for one.</summary>
    sealed class Ware : Plate
    {
        public readonly UIProp Food = new UIProp { Touchable = false }.Sized(148, 148).Pin(Place.Top, 0, 20);
        readonly Price price = new Price().Pin(Place.Bottom, 0, -20);

        /// <summary>When all of a snack is sold the next one takes its place, under the same finger.</summary>
        public bool IsMeant { get; private set; } = true;
        string sold = "";

        public Ware()
        {
            Repeats = true;
            WentDown = () => IsMeant = true;
            Add(Food);
            Add(price);
        }

        public override string Says => Food.Says;
        protected override Vector2 Natural => new(235, 244);

        protected override bool TakesSecond(bool both) => Food.Id == sold && base.TakesSecond(both);

        protected override void OnTap()
        {
            sold = Food.Id;
            base.OnTap();
        }

        public void Show(PropData snack)
        {
            IsMeant &= State != PressState.Pressed || snack.itemType == Food.Id;
            Food.Show(snack);
            if (ConfigManager.Instance.GetCfgFoodDetail(snack.itemType) is { } food) (price.Of, price.Currency, price.Amount) = (food, food.sellCur, food.sellNum.FirstOrDefault());
        }
    }

    sealed class Coin : Pressable
    {
        readonly Label sum = new("", Ink.Note, true) { Colour = Pal.Cream.Light, Rim = Pal.Ink, Align = Place.Centre };

        public int Worth { get; set { field = value; sum.Text = $"+{value}"; } }

        public Coin(PropData drop, Action taken)
        {
            (Worth, Tapped, Size, Name) = (drop.itemNum, taken, new(84, 84), "coin");
            Add(new Picture(Ink.Icon(drop.itemType)).Fill());
            Add(sum.Fill(-20, 56, -20, -20));
        }

        public override string Says => sum.Text;
    }
}
