using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A fund that pays diamonds for each level of the house: one storey of a small house for each.</summary>
public sealed class UIActivityFunds : Panel<UIActivityFunds>
{
    internal const string Goods = "G907001";
    const string Shop = "S923";

    readonly Note _totalAmount = new();
    ListView<Storey> _scroll = null!;
    /// <summary>What was paid lies below.</summary>
    List<CfgActivityFund> _data = [];
    Button _btnAll = null!, _buy = null!;

    static GameData Game => GameManager.selfGame;
    static List<CfgActivityFund> Steps => ConfigManager.Instance._cfgActivityFunds;
    static CfgShopGoods Row => ConfigManager.Instance.GetCfgShopGoods(Goods)!;
    static bool IsBought => Game._switchData.IsTargetSwitchUnlocked(Opens.Fund);
    static List<string> Due => [.. Steps.Where(IsDue).Select(s => s.id)];
    static bool IsDue(CfgActivityFund step) => IsBought && step.level <= Game.AptLv && !Game._fundData.ContainsKey(step.id);
    public static bool IsAnyDue => Steps.Exists(IsDue);

    protected override Element View() => new Window("公寓基金")
    {
        _totalAmount.Centred(),
        (_scroll = new ListView<Storey> { Gap = 0, Padding = 0, HeightOf = i => i == 0 ? Storey.Roof : Storey.High, OnFill = OnFill }),
        new Row(equal: true)
        {
            (_btnAll = new Button("全部领取", () => Claim(Due), Kind.Main, "signs/gift-box")).Sized(0, 112),
            (_buy = new Button("", () => GamePay.Buy(Row), Kind.Main) { Costs = true }).Sized(0, 112),
        },
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnShopRefresh, EnumEvent.OnSwitchUnlock, EnumEvent.OnRedChange);
    }

    protected override void Begin() => GameManager.network.GetShopGoodsList(Shop);

    public override void Refresh()
    {
        _totalAmount.Text = $"一共能拿回 {Row.curMap.Values.Sum() + Steps.Sum(s => s.diamond)} 颗钻石";
        (_btnAll.Active, _buy.Active) = (IsBought, !IsBought);
        _btnAll.Why = IsAnyDue ? null : Steps.Find(s => s.level > Game.AptLv) is { } next ? $"公寓到{next.level}级就有了" : "都领完了";
        (_buy.Text, _buy.Icon) = ($"{StoreItem.PriceOf(Row)} 购买", Row.IsRmd ? "" : Ink.Icon(Row.CurrencyID));
        _buy.Why = Game._shop.GetShopGoods(Shop, Goods)?.Avaliable == true ? null : "现在买不到";
        _data = [.. Steps.OrderBy(s => Game._fundData.ContainsKey(s.id))];
        // Between the roof and the door.
        _scroll.Reload(_data.Count + 2);
    }

    void OnFill(Storey storey, int i)
    {
        if (i == 0 || i > _data.Count) storey.Show(i == 0 ? "events/fund-roof" : "events/fund-base");
        else storey.Show(_data[i - 1], Game._fundData.ContainsKey(_data[i - 1].id), OnClick);
    }

    void OnClick(CfgActivityFund step)
    {
        if (!IsBought) UIManager.ShowHint("需要先购买基金！");
        else if (IsDue(step)) Claim([step.id]);
        else
        {
            Hide();
            UILevel.Show();
        }
    }

    void Claim(List<string> steps) => GameManager.network.LevelFundReward(steps, Refresh);

    sealed class Storey : Element
    {
        public const float Roof = 196, High = 150;

        readonly Picture wall = new Picture().Box(0, 0, 924, High);
        readonly Picture gem = new Picture("icons/M2").Box(300, 39, 72, 72);
        readonly Label amount = new Label("", Ink.Strong, true).At(388, 52), level = new Note().At(500, 56);
        readonly Button act = new Button("").Box(700, 41, 170, 68);
        readonly Tick taken = new Tick().At(760, 50);

        public Storey()
        {
            foreach (var part in new Element[] { wall, gem, amount, level, act, taken }) Add(part);
        }

        public override Vector2 Size { get => base.Size.Y > 0 ? base.Size : new(base.Size.X, High); set => base.Size = value; }

        public void Show(string picture)
        {
            (wall.Source, wall.Height) = (picture, picture.EndsWith("roof", StringComparison.Ordinal) ? 200 : High);
            gem.Active = amount.Active = level.Active = act.Active = taken.Active = false;
        }

        public void Show(CfgActivityFund step, bool paid, Action<CfgActivityFund> tapped)
        {
            bool reached = Game.AptLv >= step.level;
            (wall.Source, wall.Height) = ("events/fund-" + (paid ? "taken" : reached ? "ready" : "dark"), High);
            (amount.Text, level.Text) = ($"{step.diamond}", $"公寓 {Numbers.Part(Game.AptLv, step.level)} 级");
            gem.Active = amount.Active = level.Active = true;
            (act.Active, taken.Active) = (!paid, paid);
            (act.Text, act.Tapped, act.Name) = (reached ? "领取" : "去升级", () => tapped(step), step.id);
        }
    }
}

partial class GameData
{
    /// <summary>Steps of the fund that were paid out.</summary>
    public OrderedDictionary<string, int> _fundData = [];
}

public sealed class LEVEL_FUND_DATA_Handler : NetworkHandler<ReachData>
{
    protected override void Handle(ReachData d)
    {
        GameManager.selfGame._fundData = d.reach;
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}

partial class NetworkManager
{
    public void LevelFundReward(List<string> steps, Action? done = null) => Request("LEVEL_FUND_REWARD", new LEVEL_FUND_REWARD_Data { ids = steps }, done);
}
