using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UIPostal
{
    static readonly List<Quality> grades = [Quality.UR, Quality.SSR, Quality.SR, Quality.R, Quality.N];

    readonly Picture _nobody = new("signs/address-book");
    readonly Avatar _friendFace = new();
    readonly Note _count = new();
    Window _page = null!;
    ListRow _friend = null!;
    ParcelBox _box = null!;
    Chips _grades = null!;
    GridView<Cell> _items = null!;
    Empty _empty = null!;
    Row _choice = null!, _ways = null!;
    PostWay _btnSlow = null!, _btnFast = null!;

    protected override Element View()
    {
        return _page = new Window("寄包裹")
        {
            (_friend = new ListRow(_nobody, "", "", OnFriendClick) { new Picture("post/stamp").Sized(70, 90) }),
            (_box = new ParcelBox(OnClickToReturnBag)),
            (_choice = new Row { (_grades = new Chips([.. grades.Select(g => $"{g}")]) { OnSelect = _ => OnGradeClick() }), new Space(), _count }),
            (_items = new GridView<Cell>(5) { OnFill = Fill, OnTap = OnClickToSelectItem }),
            (_empty = new Empty("这一格是空的", "换个等级看看，探险路上和花园里都能捡到", "post/empty")),
            new Foot("letters"),
            (_ways = new Row(24, equal: true)
            {
                (_btnSlow = new PostWay("隔日达", "post/way-slow", () => OnClickToSend(fast: false))),
                (_btnFast = new PostWay("立即达", "post/way-fast", () => OnClickToSend(fast: true))),
            }),
        };
    }

    /// <summary>A way to send it, and what that costs.</summary>
    sealed class PostWay : Plate
    {
        const float Foot = 70;

        readonly Print picture;
        readonly Label name;
        readonly Cost price = new();

        public PostWay(string name, string picture, Action tapped) : base(tapped)
        {
            Add(this.picture = new Print(picture));
            Add(this.name = new Label(name, Ink.Strong, true));
            Add(price);
        }

        public override string Says => name.Text;
        protected override Vector2 Natural => new(0, 236);

        public void Show(OrderedDictionary<string, int> cost)
        {
            price.Show(cost);
            Why = Own.MoneyCheck(cost) ? null : "货币不足";
        }

        protected override void Follow()
        {
            base.Follow();
            picture?.Box(12, 12, Width - 24, Height - Foot - 20);
            name?.At(28, Height - Foot - 2);
            price?.At(Width - price.Width - 28, Height - Foot + 2);
        }
    }
}
