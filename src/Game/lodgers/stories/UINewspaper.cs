using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The paper of the town: something that a lodger has done, printed.</summary>
public sealed class UINewspaper : UIBaseFullRect
{
    const float Wide = 920, Side = 70;

    readonly Label _paperTitle = new("", 60, true) { Wrap = true, Align = Place.Top };
    readonly Note _date = new();
    readonly Picture _img = new();
    readonly Paragraph _content = new("", 34);
    string _story = "";

    protected override Element View() => new Newsprint
    {
        new Picture("pictures/newspaper-head") { Fit = Fit.Cover }.Box(0, 0, Wide, Wide * 300 / 1080),
        _date.Pin(Place.Top, 0, 286),
        _paperTitle.Box(Side, 350, Wide - 2 * Side, 90),
        new Frame().Box(Side, 470, Wide - 2 * Side, 420),
        _img.Box(Wide / 2 - 170, 510, 340, 340),
        _content.Box(Side, 936, Wide - 2 * Side, 420),
    };

    /// <param name="args">The story; without one, the newspaper that the postman has with him.</param>
    public override void Open(params object[] args)
    {
        _story = args.FirstOrDefault() as string ?? GameManager.selfGame.Apartment.Post.FirstOrDefault(s => ConfigManager.Instance.GetCfgLodgerStoryDetail(s.sid)!.type == "T4")?.sid ?? "";
        if (ConfigManager.Instance.GetCfgLodgerStoryDetail(_story) is not { } row) return;
        base.Open(args);
        var today = GameManager.game._time;
        (_paperTitle.Text, _content.Text, _img.Source) = (row.PaperTitle, GameTexts.GetPatternText(row.Context, ""), row.paperImg);
        _date.Text = $"{StaticData.GetGameTimeStr(today)}　风和日丽";
    }

    public override void Hide()
    {
        base.Hide();
        Stories.HaveRead(_story);
    }

    /// <summary>A sheet of newsprint on the veil.</summary>
    sealed class Newsprint : Overlay
    {
        readonly Element sheet = new Element { Turn = -1 }.Sized(Wide, 1420).Pin(Place.Centre);

        public Newsprint()
        {
            Veil.Tapped = Close;
            base.Add(sheet);
            sheet.Add(new Print().Fill());
        }

        public new void Add(Node part) => sheet.Add(part);
        protected override Element Front => sheet;
    }

    sealed class Print : Part
    {
        protected override float Spill => Ink.Reach(10);

        protected override void Paint(SKCanvas c)
        {
            Ink.Shadow(c, Rect, 6, 10);
            Ink.Fill(c, Rect, 6, Pal.Cream.Base);
        }
    }

    sealed class Frame : Part
    {
        protected override void Paint(SKCanvas c)
        {
            Ink.Fill(c, Rect, 4, Pal.Sand.Light);
            Ink.Rim(c, Rect, 4, Pal.Ink);
        }
    }
}
