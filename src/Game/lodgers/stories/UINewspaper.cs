using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The paper of the town: a story that a lodger has lived, printed; without one, what the postman has with him.</summary>
public sealed class UINewspaper : Panel<UINewspaper, string?>
{
    const float Wide = 940, Side = 74, HeadHigh = Wide * 300 / 1080, TextAt = 946;

    readonly Newsprint _sheet = new();
    readonly Label _paperTitle = new("", 60, true) { Align = Place.Centre };
    readonly Note _date = new();
    readonly Picture _img = new();
    readonly Paragraph _content = new("", 34);

    protected override Element View()
    {
        _sheet.Add(new Picture("pictures/newspaper-head").Box(0, 16, Wide, HeadHigh));
        _sheet.Add(new Label("小镇日报", 64, true) { Align = Place.Centre }.Box(0, 16, Wide, HeadHigh));
        _sheet.Add(_date.Pin(Place.Top, 0, 300));
        _sheet.Add(_paperTitle.Box(Side, 350, Wide - 2 * Side, 90));
        _sheet.Add(new Ground().Box(Side, 470, Wide - 2 * Side, 430));
        _sheet.Add(_img.Box(Wide / 2 - 170, 515, 340, 340));
        _sheet.Add(_content);
        _sheet.Add(new Round(Sign.Close, Close, Pal.Coral) { Name = "close", Sound = "back" }.Pin(Place.TopRight, -16, 16).Around(Place.Centre));
        return _sheet;
    }

    static ConfigManager Tables => ConfigManager.Instance;

    protected override void Begin() => What ??= GameManager.selfGame.Apartment.Post.FirstOrDefault(s => Tables.GetCfgLodgerStoryDetail(s.sid)!.type == CfgLodgerStory.Newspaper)?.sid;

    public override void Refresh()
    {
        if (What == null || Tables.GetCfgLodgerStoryDetail(What) is not { } row) { Gone(); return; }
        (_paperTitle.Text, _content.Text, _img.Source) = (row.PaperTitle, GameTexts.GetPatternText(row.Context, ""), row.paperImg);
        _date.Text = $"{StaticData.GetGameTimeStr(GameManager.game._time)}　{(GameManager.game.Sky switch { "0" => "风和日丽", "1" or "2" => "有雨", _ => "有雪" })}";
        float high = _content.HeightFor(Wide - 2 * Side);
        _content.Box(Side, TextAt, Wide - 2 * Side, high);
        _sheet.High = TextAt + high + 80;
    }

    public override void Close()
    {
        base.Close();
        Stories.HaveRead(What!);
    }

    /// <summary>A sheet on the veil, as long as what is printed on it.</summary>
    sealed class Newsprint : Overlay
    {
        readonly Element sheet = new Element { TakesTouch = true }.Sized(Wide, 0).Pin(Place.Centre);

        public Newsprint()
        {
            Veil.Tapped = Close;
            base.Add(sheet);
            sheet.Add(new Print().Fill());
        }

        public float High { set => sheet.Height = value; }
        public new void Add(Node part) => sheet.Add(part);
        protected override Element Front => sheet;
    }

    sealed class Print : Part
    {
        protected override float Spill => Ink.Reach(10);

        protected override void Paint(SKCanvas c)
        {
            Ink.Shadow(c, Rect, 12, 10);
            Ink.Fill(c, Rect, 12, Pal.Cream.Base);
        }
    }

    sealed class Ground : Part
    {
        protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 8, Pal.Sand.Light);
    }
}
