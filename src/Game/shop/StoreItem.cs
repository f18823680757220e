using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Goods on a shelf: what it is, how many are left, what it costs.</summary>
public sealed class StoreItem : Plate
{
    readonly UIProp cell = new UIProp().Pin(Place.Top, 0, 22).Sized(156, 156);
    readonly Label name = new Label("", Ink.Body, true) { Align = Place.Centre, Least = 24 }.Pin(Place.Top, 0, 188), left = new Label("", Ink.Note) { Colour = Pal.Muted }.Pin(Place.Top, 0, 232);
    readonly Price price = new Price { Due = true }.Pin(Place.Top, 0, 272);
    readonly Label money = new Label("", Ink.Strong, true).Pin(Place.Top, 0, 272);
    readonly Picture shutter = new Picture("shops/slot-closed").Box(16, 14, 272, 272);
    readonly Rising up = new Rising().Pin(Place.Top, 0, 140).Sized(84, 84);
    /// <summary>The lodger who can be met with this token.</summary>
    readonly Avatar whose = new Avatar { TakesTouch = false }.Pin(Place.TopLeft, 8, 8).Sized(84, 84);
    readonly Tag next = new Tag("").Pin(Place.Top, 0, 274);
    readonly UIProp bonus = new UIProp().Pin(Place.Top).Sized(96, 96);
    readonly Flag extra = new Flag("").At(-6, 75);
    readonly Burst burst = new Burst().Pin(Place.TopRight, 14, -14);

    public const float High = 336, LargeHigh = 400;
    const double LastDays = 3 * 86400;
    bool large;
    string cut = "", owned = "";

    public StoreItem() : this(null) { }

    /// <summary>Two of them fill a row.</summary>
    public bool Large
    {
        set
        {
            large = value;
            cell.Sized(value ? 220 : 156, value ? 220 : 156);
            bonus.Position = value ? new(150, 124) : new(104, 66);
            Lay();
        }
    }

    /// <summary>What has nothing to say below its name has its price nearer to it.</summary>
    void Lay()
    {
        float below = large ? 64 : 0, air = left.Text == "" ? 18 : 0;
        name.Position.Y = 188 + below + air;
        left.Position.Y = 232 + below;
        price.Position.Y = money.Position.Y = 272 + below - air;
    }

    public StoreItem(Action<GoodsData>? tapped)
    {
        foreach (var part in new Element[] { cell, name, left, price, money, shutter, up, next, whose, bonus, burst }) Add(part);
        bonus.Add(extra);
        if (tapped != null) Tapped = () => { if (Goods != null) tapped(Goods); };
    }

    /// <summary>Whom clothes of each size fit.</summary>
    public string[] Cuts = ["", "娇小", "高挑", "壮硕"];

    /// <summary>How many the player has, said beside what stands there already.</summary>
    public int Owned { set { owned = $"已拥有:{Numbers.Of(value)}"; ShowLeft(); } }

    protected override void OnActivated()
    {
        EverySecond(ShowRest);
        EverySecond(ShowLeft);
    }

    public override string Says => name.Text;
    /// <summary>Null for a place that is still closed.</summary>
    public GoodsData? Goods { get; private set; }
    public bool Picked { get => cell.Picked; set => Selected = cell.Picked = value; }

    public void Show(GoodsData goods)
    {
        Goods = goods;
        var row = goods.Cfg!;
        // A name of its own does not say how many.
        cell.Show(new PropData(row.Rewards.items.FirstOrDefault()?.itemType ?? "", row.Name != "" && row.Count > 1 ? row.Count : 0));
        if (row.OwnPicture != "") cell.Picture = row.OwnPicture;
        (cell.Tip, cell.Flag) = (null, "");
        cell.Stamp = goods.Avaliable ? "" : row.aptLevel > GameManager.selfGame.AptLv ? $"{row.aptLevel}级" : "售罄";
        if (row.IsPastUse) cell.Stamp = "已找到";
        // What is made for one lodger fits him.
        string thing = row.Rewards.items.FirstOrDefault()?.itemType ?? "";
        (name.Text, cut, owned) = (row.Title, ConfigManager.Instance.GetCfgPropLodgerCloth(thing) is { lodgerBelong: "" } ? UIProp.SizeOf(thing, Cuts) : "", "");
        // A pack has no grade, and is more than the money in it.
        if (row.OwnPicture != "" && ConfigManager.Instance.GetCfgType(cell.Id) == PropType.Currency) cell.Quality = Quality.N;
        var lodger = row.Seeker;
        whose.Active = lodger != null;
        if (lodger != null) whose.Face = Portrait.Of(lodger).Face;
        var gift = row.Bonus;
        bonus.Active = gift != null;
        if (gift != null)
        {
            bonus.Show(gift);
            (bonus.Quality, bonus.Amount, extra.Text) = (Quality.N, "", $"送{gift.itemNum}");
        }
        burst.Show(row);
        cell.Active = name.Active = left.Active = true;
        shutter.Active = next.Active = up.Active = false;
        ShowPrice(row);
        ShowRest();
        ShowLeft();
        // A ticket goes at once.
        Costs = row.costAd > 0;
    }

    /// <summary>How many are left. A card that the player has says how long it still runs, and what is in its last days how long it is still sold.</summary>
    void ShowLeft()
    {
        if (Goods is not { Cfg: { } row } goods) return;
        double ends = (goods.ems - GameManager.game._serverTimestamp) / 1000.0;
        left.Text = UIMall.CardOf(goods) is { } card && GameManager.selfGame._vipData.Left(card) is > 0 and var runs ? $"剩余时间：{Durations.FormatTimeBySec(runs / 1000f)}"
            : !goods.Avaliable || ends is not (> 0 and < LastDays) ? string.Join(" · ", new[] { cut, row.Left(goods.num), owned }.Where(part => part != ""))
            : row.limitNum == 0 ? $"{Numbers.Left(ends)} 后收摊"
            // There is no room for the word that says how often it comes again.
            : $"限购:{row.Rest(goods.num)} · {Numbers.Left(ends)}";
        Lay();
    }

    void ShowPrice(CfgShopGoods row)
    {
        var (currency, amount) = row.costAd > 0 && AdManager.TakesTicket ? (AdManager.Ticket, 1) : (row.CurrencyID, row.CurrencyNum);
        price.Active = !row.IsRmd && currency != "";
        money.Active = !price.Active;
        money.Text = PriceOf(row);
        if (price.Active) (price.Of, price.Currency, price.Amount, price.Old) = (row, currency, amount, row.OldPrice);
    }

    /// <summary>Whoever has seen a film for goods waits a while for the next one.</summary>
    void ShowRest()
    {
        bool film = Goods?.Cfg is { costAd: > 0 };
        double rest = film ? UIStoreAd.Rest(Goods!) : 0;
        cell.Alpha = rest > 0 ? 0.5f : 1;
        Dot = film && rest <= 0 && UIStoreAd.IsNew(Goods!);
        if (!film) return;
        if (rest <= 0) { ShowPrice(Goods!.Cfg!); return; }
        (price.Active, money.Active, money.Text) = (false, true, Numbers.Left(rest));
    }

    /// <param name="opensNext">The next level of the shop opens it.</param>
    public void ShowClosed(bool opensNext)
    {
        Goods = null;
        cell.Active = name.Active = left.Active = price.Active = money.Active = whose.Active = bonus.Active = burst.Active = Picked = false;
        shutter.Active = next.Active = true;
        up.Active = opensNext;
        Dot = false;
        next.Text = opensNext ? "升级开放" : "以后开放";
    }

    /// <summary>What it costs: coins, real money, or nothing.</summary>
    internal static string PriceOf(CfgShopGoods row) => row.IsRmd ? $"￥{row.costMoney}" : row.costAd > 0 ? AdManager.Word : row.CurrencyID == "" ? "免费" : Numbers.Of(row.CurrencyNum);

    /// <summary>It hops as long as it is seen.</summary>
    sealed class Rising() : Picture("signs/arrow-up")
    {
        Vector2 rest;

        protected override void OnActivated()
        {
            rest = Position;
            if (!Motion.Less) this.MoveBy(0, -60, 0.5f, Ease.OutQuad).Loop(-1, LoopKind.BackAndForth);
        }

        protected override void OnDeactivated()
        {
            this.KillTweens();
            Position = rest;
        }
    }
}
