using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

// Steps for diamonds.
partial class UIGodZhanling
{
    void OnBuyClick()
    {
        int reached = Reached;
        var left = ConfigManager.Instance.GetCfgZLSeason(Data._id).FindAll(z => z.lv > reached);
        if (left.Count == 0) { Toast.Show("已满级"); return; }

        Dialog box = null!;
        var goal = new Strong().Centred();
        var price = new Price(Coins.Diamonds).Centred();
        var steps = new Stepper(1, left.Count).Centred();
        var buy = new Button("购买", kind: Kind.Main);
        box = new Dialog("买等级", new Button("再想想", () => box.Close()), buy) { goal, steps, price };
        steps.OnChange = _ => Count();
        buy.Tapped = Buy;
        Count();
        App.Current.Canvas(CanvasLayer.Top).Add(box);

        void Count()
        {
            goal.Text = $"当前等级<color=red>{reached}</color>级,可升至<color=red>{reached + steps.Value}</color>级";
            price.Amount = left.Take(steps.Value).Sum(z => z.costDiamond);
            price.TooDear = GameManager.selfGame.GetCurrency(Coins.Diamonds) < price.Amount;
        }

        void Buy()
        {
            box.Close();
            // A new season has begun, or a task has led on: those steps cost something else.
            if (Reached != reached) { OnBuyClick(); return; }
            if (price.TooDear) { UIDiamondShortage.Show(null); return; }
            GameManager.network.AchvZlUpgrade(reached + steps.Value, () => { Toast.Show($"神灯宝藏提升为{Reached}级"); Red(); });
        }
    }
}
