using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>All that was in the cans: the best of it large, the rest below.</summary>
sealed class CanResults : Element
{
    const int Best = 5, Across = 5;
    const float Side = 172, Gap = 16;

    readonly Ribbon title = new("");
    readonly FigureView clerk = new FigureView().Box(250, 230, 580, 580);
    readonly UIProp thing = new UIProp().Box(370, 330, 340, 340);
    readonly Label name = new Label("", Ink.Big, true).Pin(Place.Top, 0, 820), note = new Label("", Ink.Body) { Colour = Pal.Muted }.Pin(Place.Bottom, 0, -210);
    readonly Element stage = new Element().Box(0, 0, View.Width, 900), rest = new Element().Box(0, 960, View.Width, 700);

    public CanResults(Action one, Action ten)
    {
        TakesTouch = true;
        Add(new Ground().Fill());
        Add(stage);
        stage.Add(new Rays(Pal.Honey.Light.WithAlpha(120)).Sized(2400, 2400).At(View.Width / 2, 520).Around(Place.Centre));
        Add(title.Pin(Place.Top, 0, 120).Around(Place.Centre));
        foreach (var part in new Element[] { clerk, thing, name }) stage.Add(part);
        Add(rest);
        Add(note);
        Add(new Row(24, equal: true)
        {
            new Button("再开一个", one).Sized(0, 112), new Button("收下", () => Active = false, Kind.Main).Sized(0, 112), new Button("再开十个", ten).Sized(0, 112),
        }.Box(46, 1750, View.Width - 92, 112));
    }

    public void Show(List<DrawData> prizes)
    {
        var best = prizes.OrderByDescending(p => p.lv).ThenBy(p => p.full).ThenByDescending(p => p.clerk != "").First();
        title.Text = best.clerk == "" ? "收获" : best.full ? "老朋友来过" : best.lv == Best ? "来了位绝品" : "来了位新朋友";
        (clerk.Active, thing.Active) = (best.clerk != "", best.clerk == "");
        if (best.clerk != "")
        {
            clerk.Show("clerk", best.clerk);
            clerk.Player?.Play(0, "zhengchang/tiao");
        }
        else thing.Show(best.prop!);
        name.Text = NameOf(best);
        note.Text = prizes.Find(p => p.full) is { } known ? $"{NameOf(known)}已经在家，这次留下 {known.prop!.itemNum} 团绒毛" : "";
        rest.Refill();
        stage.At(0, prizes.Count == 1 ? 260 : 0);
        foreach (var (y, row) in prizes.Where(p => p != best).Chunk(Across).Index())
        {
            float left = (View.Width - row.Length * (Side + Gap) + Gap) / 2;
            foreach (var (x, prize) in row.Index()) rest.Add(CellOf(prize).Box(left + x * (Side + Gap), y * (Side + Gap), Side, Side));
        }
        Active = true;
        Motion.FadeIn(this, 0.2f);
    }

    static Element CellOf(DrawData prize)
    {
        if (prize.prop == null) return new Plate { new FigureView("clerk", prize.clerk).Fill(8, 8, 8, 8) };
        var cell = new UIProp();
        cell.Show(prize.prop);
        return cell;
    }

    static string NameOf(DrawData prize) => (prize.clerk != "" ? ConfigManager.Instance.GetCfgClerk(prize.clerk)?.Name : ConfigManager.Instance.GetCfgProp(prize.prop!.itemType)?.Name) ?? "";

    sealed class Ground : Part { protected override void Paint(SkiaSharp.SKCanvas c) => Ink.Fill(c, Rect, 0, Pal.Cream.Base); }
}
