using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>All that was in the cans: the best of it large, the rest below.</summary>
sealed class CanResults : Element
{
    const int Best = 5, Across = 4;

    readonly Ribbon title = new("");
    readonly FigureView clerk = new FigureView().Box(250, 230, 580, 580);
    readonly UIProp thing = new UIProp().Box(370, 330, 340, 340);
    readonly Label name = new Label("", Ink.Big, true).Pin(Place.Top, 0, 820), note = new Label("", Ink.Body) { Colour = Pal.Muted }.Pin(Place.Bottom, 0, -210);
    readonly Element rest = new Element().Box(0, 930, View.Width, 700);

    public CanResults(Action one, Action ten)
    {
        TakesTouch = true;
        Add(new Ground().Fill());
        Add(new Rays(Pal.Honey.Light.WithAlpha(120)).Sized(2400, 2400).At(View.Width / 2, 520).Around(Place.Centre));
        Add(title.Pin(Place.Top, 0, 120).Around(Place.Centre));
        foreach (var part in new Element[] { clerk, thing, name, rest, note }) Add(part);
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
        foreach (var old in rest.Children.ToArray()) old.DestroyNow();
        int i = 0;
        foreach (var prize in prizes.Where(p => p != best))
        {
            Element cell;
            if (prize.prop != null) { var prop = new UIProp(); prop.Show(prize.prop); cell = prop; }
            else cell = new Plate { new FigureView("clerk", prize.clerk).Fill(8, 8, 8, 8) };
            rest.Add(cell.Box(78 + i % Across * 240, i / Across * 240, 204, 204));
            i++;
        }
        Active = true;
        Motion.FadeIn(this, 0.2f);
    }

    static string NameOf(DrawData prize) => (prize.clerk != "" ? ConfigManager.Instance.GetCfgClerk(prize.clerk)?.Name : ConfigManager.Instance.GetCfgProp(prize.prop!.itemType)?.Name) ?? "";

    sealed class Ground : Part { protected override void Paint(SkiaSharp.SKCanvas c) => Ink.Fill(c, Rect, 0, Pal.Cream.Base); }
}
