using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A shelf of the mall with one large offer or some small goods.</summary>
public sealed class MallRow : Element
{
    public const int Across = 3;
    const float OfferHeight = 270, Gap = 24;

    readonly Offer offer;
    readonly StoreItem[] goods;

    public MallRow(Action<GoodsData> tapped)
    {
        Add(offer = new Offer(tapped).Fill());
        goods = [.. Enumerable.Range(0, Across).Select(_ => new StoreItem(tapped))];
        foreach (var one in goods) Add(one);
    }

    /// <summary>What costs real money stands on large cards, two in a row.</summary>
    public static int AcrossOf(GoodsData goods) => goods.Cfg!.IsRmd ? 2 : Across;

    public static float HeightOf(GoodsData[] row) => row[0].Cfg!.IsOffer ? OfferHeight : AcrossOf(row[0]) < Across ? StoreItem.LargeHigh : StoreItem.High;

    public void Show(GoodsData[] row)
    {
        offer.Active = row[0].Cfg!.IsOffer;
        if (offer.Active) offer.Show(row[0]);
        int across = AcrossOf(row[0]);
        float wide = (View.Width - 48 - (across - 1) * Gap) / across;
        for (int i = 0; i < Across; i++)
        {
            goods[i].Active = !offer.Active && i < row.Length;
            if (!goods[i].Active) continue;
            goods[i].Large = across < Across;
            goods[i].Box(i * (wide + Gap), 0, wide, HeightOf(row));
            goods[i].Show(row[i]);
        }
    }

    sealed class Offer : Plate
    {
        readonly Picture picture = new Picture { Fit = Fit.Cover }.Box(10, 10, 380, 240);
        readonly Label name = new Label("", Ink.Strong, true).At(424, 36);
        readonly Label words = new Label("", Ink.Body) { Wrap = true, Align = Place.TopLeft, Colour = Pal.Muted }.Box(424, 88, 560, 70);
        readonly Burst burst = new Burst().At(-16, -16);
        readonly OldPrice old = new OldPrice().Pin(Place.BottomRight, -284, -48);
        readonly Button buy;
        GoodsData shown = null!;

        public Offer(Action<GoodsData> tapped)
        {
            Add(picture);
            Add(burst);
            Add(name);
            Add(words);
            Add(old);
            Add(buy = new Button("", () => tapped(shown), Kind.Main).Pin(Place.BottomRight, -24, -28).Sized(240, 88));
            Tapped = () => tapped(shown);
        }

        public void Show(GoodsData goods)
        {
            shown = goods;
            var row = goods.Cfg!;
            burst.Show(row);
            (old.Amount, old.Active) = (row.OldPrice, row.OldPrice > 0 && goods.Avaliable);
            (picture.Source, name.Text, words.Text, buy.Text) = (row.Picture, row.Title, row.Words, goods.Avaliable ? StoreItem.PriceOf(row) : row.ComesAgain ? "领过了" : "已拥有");
            buy.TooDear = goods.Avaliable && !row.IsRmd && row.CurrencyID != "" && UIProp.Owned(row.CurrencyID) < row.CurrencyNum;
            buy.Kind = buy.TooDear ? Kind.Plain : Kind.Main;
            buy.Icon = row.IsRmd || row.CurrencyID == "" ? "" : Ink.Icon(row.CurrencyID);
            buy.Why = goods.Avaliable ? null : row.ComesAgain && row.CurrencyID == "" ? "这次的领过了，下次再来" : row.SoldOut;
            if (UIMall.CardOf(goods) is not { } card || GameManager.selfGame._vipData.Left(card) is not (> 0 and var left)) return;
            // Whole days; a new card has lost none yet.
            (buy.Text, buy.Kind) = ($"还有 {Math.Max(1, (left + 3_600_000) / 86_400_000)} 天", Kind.Plain);
        }
    }
}
