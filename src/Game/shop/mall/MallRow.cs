using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A shelf of the mall with one large offer or some small goods.</summary>
public sealed class MallRow : Element
{
    public const int Across = 3;
    const float OfferHeight = 270, GoodsHeight = 336, Gap = 24;

    readonly Offer offer;
    readonly Goods[] goods;

    public MallRow(Action<GoodsData> tapped)
    {
        Add(offer = new Offer(tapped).Fill());
        goods = [.. Enumerable.Range(0, Across).Select(i => new Goods(tapped).At(i * (GoodsWidth + Gap), 0).Sized(GoodsWidth, GoodsHeight))];
        foreach (var one in goods) Add(one);
    }

    static float GoodsWidth => (View.Width - 48 - (Across - 1) * Gap) / Across;
    static bool IsOffer(GoodsData goods) => goods.Cfg!.viewType is >= 4 and <= 7;

    public static float HeightOf(GoodsData[] row) => IsOffer(row[0]) ? OfferHeight : GoodsHeight;

    public void Show(GoodsData[] row)
    {
        offer.Active = IsOffer(row[0]);
        if (offer.Active) offer.Show(row[0]);
        for (int i = 0; i < Across; i++)
        {
            goods[i].Active = !offer.Active && i < row.Length;
            if (goods[i].Active) goods[i].Show(row[i]);
        }
    }

    /// <summary>What it costs: coins, real money, or nothing.</summary>
    internal static string PriceOf(CfgShopGoods row) => row.IsRmd ? $"¥{row.costMoney}" : row.CurrencyID == "" ? "免费" : Numbers.Of(row.CurrencyNum);

    sealed class Offer : Plate
    {
        readonly Picture picture = new Picture { Fit = Fit.Cover }.Box(10, 10, 380, 240);
        readonly Label name = new Label("", Ink.Strong, true).At(424, 36);
        readonly Label words = new Label("", Ink.Body) { Wrap = true, Align = Place.TopLeft, Colour = Pal.Muted }.Box(424, 88, 560, 70);
        readonly Button buy;
        GoodsData shown = null!;

        public Offer(Action<GoodsData> tapped)
        {
            Add(picture);
            Add(name);
            Add(words);
            Add(buy = new Button("", () => tapped(shown), Kind.Main).Pin(Place.BottomRight, -24, -28).Sized(240, 88));
            Tapped = () => tapped(shown);
        }

        public void Show(GoodsData goods)
        {
            shown = goods;
            var row = goods.Cfg!;
            (picture.Source, name.Text, words.Text, buy.Text) = (row.Picture, row.Title, row.Words, goods.Avaliable ? PriceOf(row) : "已拥有");
            buy.Icon = row.IsRmd || row.CurrencyID == "" ? "" : Ink.Icon(row.CurrencyID);
            buy.Why = goods.Avaliable ? null : "已经买过了";
        }
    }

    sealed class Goods : Plate
    {
        readonly UIProp cell = new UIProp().Pin(Place.Top, 0, 22).Sized(156, 156);
        readonly Label name = new Label("", Ink.Body, true).Pin(Place.Top, 0, 190), left = new Label("", Ink.Note) { Colour = Pal.Muted }.Pin(Place.Top, 0, 232);
        readonly Price price = new Price().Pin(Place.Top, 0, 272);
        readonly Label money = new Label("", Ink.Strong, true).Pin(Place.Top, 0, 272);
        GoodsData shown = null!;

        public Goods(Action<GoodsData> tapped)
        {
            foreach (var part in new Element[] { cell, name, left, price, money }) Add(part);
            Tapped = () => tapped(shown);
        }

        public void Show(GoodsData goods)
        {
            shown = goods;
            var row = goods.Cfg!;
            cell.Show(new PropData(row.Rewards.items.FirstOrDefault()?.itemType ?? "", row.Count));
            // Who pays wants to know exactly how much he gets.
            cell.Amount = row.Count > 0 ? $"{row.Count}" : "";
            if (row.rsrc != "") cell.Picture = row.rsrc;
            cell.Tip = null;
            cell.Stamp = goods.Avaliable ? "" : "售罄";
            (name.Text, left.Text) = (row.Title, row.Left(goods.num));
            price.Active = !row.IsRmd && row.CurrencyID != "";
            money.Active = !price.Active;
            money.Text = PriceOf(row);
            if (price.Active) (price.Currency, price.Amount, price.TooDear) = (row.CurrencyID, row.CurrencyNum, UIProp.Owned(row.CurrencyID) < row.CurrencyNum);
        }
    }
}
