using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>All that goes on in the town, with the ways there.</summary>
public sealed class UIActivityCenter : Panel<UIActivityCenter>
{
    const float Head = 384;

    List<CfgSocialActivity> _cfgs = [];
    ListView<Item> _scroll = null!;
    Empty _empty = null!;

    static List<CfgSocialActivity> Listed => [.. ConfigManager.Instance._cfgSocialActivity.Where(row => row.IsListed).OrderBy(row => row.index)];
    public static bool HasNews => Listed.Exists(row => row.Red);

    protected override Element View()
    {
        var page = new Page("");
        var square = new Picture("events/square").Pin(Place.Top).Sized(1080, 420);
        page.Add(square);
        square.ToBack();
        page.Add(new Plaque("活动").At(140, 34));
        page.Add(new Sheet(Head)
        {
            (_scroll = new ListView<Item> { OnFill = (item, i) => item.Show(_cfgs[i]), OnTap = OnActivityClick }),
            (_empty = new Empty("现在没有活动", "过几天再来看看吧")),
            new Foot("season"),
        });
        return page;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnRedChange, EnumEvent.OnAchiveFinish);
    }

    public override void Refresh()
    {
        _cfgs = Listed;
        (_scroll.Active, _empty.Active) = (_cfgs.Count > 0, _cfgs.Count == 0);
        _scroll.Reload(_cfgs.Count);
    }

    static void OnActivityClick(Item item) => OpenActivity(item.Row);

    public static void OpenActivity(CfgSocialActivity row)
    {
        if (row.IsListed) UIManager.Show(row.Page, CanvasLayer.Top, row.id);
    }

    sealed class Item : Plate
    {
        readonly Print picture = new Print().Box(20, 20, 360, 180);
        readonly Label name = new Label("", Ink.Strong, true).Box(412, 44, 480, 56);
        /// <summary>What goes on for longer has no end that anybody counts to.</summary>
        const double Longest = 100 * 24 * 60 * 60;

        readonly Countdown time = new Countdown { Calm = true, Word = "剩余" }.At(412, 116);

        public Item()
        {
            foreach (var part in new Element[] { picture, name, time }) Add(part);
        }

        public CfgSocialActivity Row { get; private set; } = null!;
        public override string Says => name.Text;
        protected override Vector2 Natural => new(0, 226);
        protected override Vector2 BadgeAt => new(-30, 30);

        public void Show(CfgSocialActivity row)
        {
            Row = row;
            (picture.Source, name.Text, Dot) = (row.banner, row.Name, row.Red);
            double left = GameManager.selfGame._operate.Left(row.id);
            time.Active = left is > 0 and < Longest && row.id != CfgOperateActivity.Stars;
            time.Left = left;
            name.Position.Y = time.Active ? 44 : 82;
        }
    }
}
