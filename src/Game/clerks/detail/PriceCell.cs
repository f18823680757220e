using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>One thing that something takes, and how much of it is there. Of money only the price is told.</summary>
sealed class PriceCell : Element
{
    readonly Label amount = new Label("", Ink.Body, true) { Align = Place.Centre }.Box(0, 166, 160, 44);

    public UIProp Prop { get; } = new UIProp().Box(0, 0, 160, 160);

    public PriceCell()
    {
        SizeDelta = new(160, 212);
        Add(Prop);
        Add(amount);
        Prop.Tapped = Prop.ShowPropDetail;
    }

    /// <param name="spent">Tells first how many will be taken, and then how many there are.</param>
    public void Show(string id, int need, bool spent = false)
    {
        Prop.Show(id);
        Prop.Amount = "";
        int have = UIProp.Owned(id);
        bool lacks = have < need;
        amount.Text = ConfigManager.Instance.GetCfgType(id) == PropType.Currency ? Numbers.Of(need) : !spent ? Numbers.Part(have, need)
            : lacks ? $"<color=red>{Numbers.Of(need)}</color>/{Numbers.Of(have)}" : Numbers.Part(need, have);
        amount.Colour = lacks && !spent ? Pal.Brick.Dark : Pal.Ink;
    }
}
