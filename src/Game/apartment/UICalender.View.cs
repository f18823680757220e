using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UICalender
{
    readonly Picture _season = new Picture().Fill(24, 24, 24, 24), _weatherIcon = new Picture().Sized(88, 88), _starImage = new Picture().Sized(104, 104);
    readonly Card _page = new Card().Sized(200, 200);
    readonly Label _month = new(size: Ink.Strong), _day = new(size: Ink.Big, bold: true), _star = new(size: Ink.Body);
    readonly Row _fate = new(12, wrap: true);
    readonly Column _birth = new();
    readonly Paragraph _snow = new("雪是「雪往上飘的夜」提前借来的，节过完就还。", Ink.Note) { Colour = Pal.Muted };

    protected override Element View() => new Window("日历", 940, gap: 32)
    {
        new Row(32)
        {
            _page.With(_season),
            new Column(8) { _month, new Row(16) { _day, _weatherIcon } },
            new Space(),
            new Column(8) { _starImage.Centred(), _star.Centred() },
        },
        _snow,
        _fate,
        _birth,
    };

    /// <summary>What is good today is green, what is better left alone is red.</summary>
    static Tag FateTag(CfgFate fate) => new(fate.name, fate.name.StartsWith('忌') ? Pal.Coral : Pal.Leaf);

    static ListRow BirthdayRow(CfgLodger lodger) =>
        new(new Avatar(new Face("lodger", Portrait.Of(lodger).Skins)), lodger.Name, "今天过生日") { Arrow = false };
}
