using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UIBagItemPuff
{
    readonly UIProp _prop = new();
    Stepper _num = null!;
    ListView<GoodsRow> _scroll = null!;
    Button _most = null!, _confirm = null!;
    Window _window = null!;

    protected override Element View() => _window = new Window("宝箱", height: 1270)
    {
        new Card { _prop.Sized(140, 140), new Paragraph("选一种绒毛带走。每打开一个宝箱，就能选一次。") },
        (_scroll = new ListView<GoodsRow> { OnFill = OnFill, OnTap = OnItemClick }),
        new Row(16)
        {
            new Button("1", () => ChangeNum(_num.Least)).Sized(88, 88), (_num = new Stepper { OnChange = ChangeNum }), (_most = new Button("最多", () => ChangeNum(_num.Most))).Sized(136, 88),
            new Space(), (_confirm = new Button("打开", OnConfirmClick, Kind.Main) { Costs = true }).Sized(240, 112),
        },
    };

    sealed class GoodsRow : Plate
    {
        readonly UIProp _prop = new();
        readonly Label _desc = new(size: Ink.Note) { Wrap = true, Align = Place.Left };

        public GoodsRow()
        {
            Add(_prop.Box(20, 20, 140, 140));
            Add(_desc.Box(184, 20, 660, 140));
        }

        protected override Vector2 Natural => new(0, 180);

        /// <param name="chests">How many are to be opened for it; 0 for what is not picked.</param>
        public void Show(CfgShopGoods goods, Fragments of, int chests)
        {
            if (goods.Rewards.items is [var first, ..]) _prop.Show(new PropData(first.itemType, first.itemNum * Math.Max(1, chests)));
            (_desc.Text, _prop.Stamp, Selected) = (of.Words, of.IsFull ? "已满" : "", chests > 0);
        }
    }
}
