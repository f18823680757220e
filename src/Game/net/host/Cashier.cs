using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Stands where a shop of telephones would take the player's money. Here nobody pays, and the panel says so.</summary>
sealed class Cashier : Dialog
{
    public Action Paid = () => { }, Cancelled = () => { };

    public Cashier(string goods, int price) : base("测试收银台")
    {
        Add(new Card(Pal.Honey) { new Paragraph("这是测试用的收银台，不会收真钱。") });
        Add(new Row { new Strong(goods), new Space(), new Label($"¥{price}", Ink.Title, bold: true) });
        Add(new Row(24, equal: true)
        {
            new Button("不买了", () => End(Cancelled)).Sized(0, 112),
            new Button("假装付款", () => End(Paid), Kind.Main).Sized(0, 112),
        });
        OnClose = () => End(Cancelled);
    }

    void End(Action then) => Leave(() => { Destroy(); then(); });
}
