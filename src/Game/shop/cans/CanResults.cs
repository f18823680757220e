using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>All that was in the cans: the best of it large in the light of its grade, the rest below, one after the other.</summary>
sealed class CanResults : Element
{
    const int Best = 5, Across = 3;
    const float High = 240, Gap = 16, Edge = 46, Foot = 1640;

    readonly Ribbon title = new("");
    /// <summary>However high he jumps, he stays below the title.</summary>
    readonly FigureView clerk = new FigureView().Box(325, 260, 430, 430);
    readonly UIProp thing = new UIProp().Box(390, 270, 300, 300);
    /// <summary>What he has left if he lives here already.</summary>
    readonly Cell left = new Cell().Box(770, 556, 140, 140);
    readonly Label note = new Label("", Ink.Body) { Colour = Pal.Muted }.Pin(Place.Bottom, 0, -212);
    readonly Element stage = new Element().Box(0, 0, View.Width, 860), rest = new Element().Box(0, 856, View.Width, 3 * (High + Gap));
    readonly Price one = new() { Due = true }, ten = new() { Due = true };
    readonly Button take;
    readonly Button[] more;
    readonly NamePlate name = new();
    readonly Badge fresh = new Badge("新").Box(700, 700, 52, 44);
    readonly Halo halo = new Halo().Box(240, 150, 600, 600);

    public CanResults(Action again, Action tenMore)
    {
        TakesTouch = true;
        Add(new Ground());
        Add(stage);
        stage.Add(new Rays(Pal.Coral.Light.WithAlpha(70)).Sized(2400, 2400).At(View.Width / 2, 450).Around(Place.Centre));
        stage.Add(halo);
        stage.Add(new Confetti().Box(0, -40, View.Width, 940));
        Add(title.Pin(Place.Top, 0, 110).Around(Place.Centre));
        foreach (var part in new Element[] { clerk, thing, left, name.Pin(Place.Top, 0, 712), fresh }) stage.Add(part);
        Add(rest);
        Add(new Sheet(Foot));
        Add(note);
        Add(one.Pin(Place.BottomLeft, 130, -24));
        Add(ten.Pin(Place.BottomRight, -130, -24));
        more = [new Button("再开一个", again) { Costs = true }, new Button("再开十个", tenMore) { Costs = true }];
        Add(new Row(24, equal: true)
        {
            more[0].Sized(0, 112), (take = new Button("收下", () => Active = false, Kind.Main)).Sized(0, 112), more[1].Sized(0, 112),
        }.Box(Edge, View.Height - 190, View.Width - 2 * Edge, 112));
    }

    // Behind it lies another honey button.
    protected override void OnActivated() => OnAgree(take.Tap);

    /// <summary>The player may have bought openers since.</summary>
    public void ShowPrices(CfgDrawPool pool)
    {
        foreach (var (price, cost) in new[] { (one, pool.costMap.First()), (ten, pool.tenCostMap.First()) })
            (price.Currency, price.Amount) = (cost.Key, cost.Value);
    }

    public void Show(List<DrawData> prizes, CfgDrawPool pool)
    {
        ShowPrices(pool);
        // The lesson goes on with what is there.
        foreach (var button in more) button.Why = UIManager.InTutorial ? "先收下这一个吧" : null;
        var best = prizes.OrderByDescending(p => p.lv).ThenBy(p => p.full).ThenByDescending(p => p.clerk != "").First();
        title.Text = best.clerk == "" ? "收获" : best.full ? "老朋友来过" : best.lv == Best ? "来了位绝品" : "来了位新朋友";
        (clerk.Active, thing.Active, left.Active) = (best.clerk != "", best.clerk == "", best.full);
        if (best.full) left.Show(best.prop!.itemType, best.prop.itemNum);
        if (best.clerk != "")
        {
            PrizeCard.Show(clerk, best);
            clerk.Player?.Play(0, "zhengchang/tiao");
        }
        else thing.Show(best.prop!);
        name.Show(best);
        fresh.Active = best is { clerk: not "", full: false };
        halo.Tone = Cell.ToneOf(best.Grade);
        note.Text = prizes.FindAll(p => p.full) is not [var known, .. var others] ? ""
            : others.Count > 0 ? "老朋友们各留下了一把绒毛"
            : $"{PrizeCard.NameOf(known)}已经在家，{(ConfigManager.Instance.GetCfgClerk(known.clerk)?.IsRare == false ? "没有空床，" : "这次")}留下 {known.prop!.itemNum} 团绒毛";
        rest.Refill();
        stage.At(0, prizes.Count == 1 ? 260 : 0);
        float wide = (View.Width - 2 * Edge - (Across - 1) * Gap) / Across;
        foreach (var (i, prize) in prizes.Where(p => !ReferenceEquals(p, best)).Index())
        {
            var card = new PrizeCard().Show(prize).Box(Edge + i % Across * (wide + Gap), i / Across * (High + Gap), wide, High);
            rest.Add(card);
            card.Alpha = 0;
            card.FadeTo(1, 0.12f, Ease.Linear).After(0.3f + Motion.InTurn(i, prizes.Count, 0.08f));
            if (Motion.Less) continue;
            card.Position.Y += 40;
            card.MoveBy(0, -40, 0.22f, Ease.OutCubic).After(0.3f + Motion.InTurn(i, prizes.Count, 0.08f));
        }
        Active = true;
        Motion.FadeIn(this, 0.2f);
    }

    /// <summary>The name of the best on paper, after its grade.</summary>
    sealed class NamePlate : Part
    {
        string text = "";
        Quality quality;

        public void Show(DrawData prize)
        {
            text = PrizeCard.NameOf(prize);
            quality = prize.Grade;
            Changed();
        }

        public override string Says => text;
        protected override System.Numerics.Vector2 Natural => new(Math.Max(360, Ink.Width(text, 46, true) + 220), 104);
        protected override float Spill => Ink.Reach(6);

        protected override void Paint(SKCanvas c)
        {
            Ink.Shadow(c, Rect, 34, 6);
            Ink.Fill(c, Rect, 34, Pal.Cream.Light);
            var tone = Cell.ToneOf(quality);
            var tag = SKRect.Create(24, 30, 80, 44);
            Ink.Fill(c, tag, 16, tone.Base);
            Ink.Rim(c, tag, 16, Pal.Ink);
            Ink.Text(c, $"{quality}", tag.MidX, tag.MidY, Ink.Note, quality == Quality.SR ? Pal.Cream.Light : Pal.Ink, true, SKTextAlign.Center);
            Ink.Text(c, text, Width / 2 + 30, Height / 2, 46, Pal.Ink, true, SKTextAlign.Center);
        }
    }

    sealed class Ground : FullWindow
    {
        readonly SKPaint paint = new();

        public Ground() => TakesTouch = true;

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            paint.Color = Pal.Mix(Pal.Cream.Base, Pal.Honey.Light, 0.4f).WithAlpha((byte)(255 * alpha));
            canvas.DrawRect(Rect, paint);
        }
    }

    /// <summary>Two rings of light, and the shadow of whoever stands in them.</summary>
    sealed class Halo : Part
    {
        public Tone Tone { get; set => Show(ref field, value); } = Pal.Honey;

        protected override void Paint(SKCanvas c)
        {
            float r = Width / 2;
            Ink.Disc(c, r, r, r, Pal.Mix(Tone.Light, Tone.Base, 0.3f).WithAlpha(150));
            Ink.Disc(c, r, r, r * 0.78f, Pal.Mix(Tone.Light, Pal.Cream.Light, 0.5f));
            LodgerPicture.Shade(c, r, 526, 150);
        }
    }

    /// <summary>Bits of paper that keep falling.</summary>
    sealed class Confetti : Element
    {
        const int Bits = 34;
        static readonly Tone[] tones = [Pal.Honey, Pal.Coral, Pal.Leaf, Pal.Sky, Pal.Plum];

        readonly SKPaint paint = new() { IsAntialias = true };
        float time;

        protected override void Animate(float seconds) { if (!Motion.Less) time += seconds; }

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            for (int i = 0; i < Bits; i++)
            {
                // Scattered without a pattern that could be seen, each with a pace of its own.
                float x = i * 0.7549f % 1 * Width, y = (i * 0.5698f + time * (0.04f + i % 5 * 0.01f)) % 1;
                paint.Color = tones[i % tones.Length].Base.WithAlpha((byte)(255 * alpha * Math.Min(1, 5 * Math.Min(y, 1 - y))));
                canvas.Save();
                canvas.Translate(x, y * Height);
                canvas.RotateDegrees(i * 47 + time * (40 + i % 7 * 9));
                canvas.DrawRoundRect(-11, -6, 22, 12, 4, 4, paint);
                canvas.Restore();
            }
        }
    }
}
