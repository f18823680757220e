using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

// Steps for diamonds.
partial class UIGodZhanling
{
    static List<CfgZL> StepsLeft => ConfigManager.Instance.GetCfgZLSeason(Data._id).FindAll(z => z.lv > Reached);

    void OnBuyClick()
    {
        if (StepsLeft.Count == 0) { Toast.Show("已满级"); return; }

        Dialog box = null!;
        var goal = new Strong().Centred();
        var price = new Price(Coins.Diamonds) { Due = true };
        var have = new Note();
        var steps = new Stepper().Centred();
        var buy = new Button("购买", kind: Kind.Main) { Costs = true };
        box = new Dialog("买等级", new Button("再想想", () => box.Close()), buy) { goal, steps, new Row(24) { price, have }.Centred() };
        steps.OnChange = _ => Count();
        buy.Tapped = Buy;
        Count();
        App.Current.Canvas(CanvasLayer.Top).Add(box);
        box.EverySecond(Count);

        // A new season may begin meanwhile, or a task lead on.
        void Count()
        {
            var left = StepsLeft;
            steps.Most = left.Count;
            goal.Text = $"当前等级<color=red>{Reached}</color>级,可升至<color=red>{Reached + steps.Value}</color>级";
            price.Amount = left.Take(steps.Value).Sum(z => z.costDiamond);
            have.Text = $"手上有 {Numbers.Of(GameManager.selfGame.GetCurrency(Coins.Diamonds))}";
            if (left.Count == 0) box.Close();
        }

        void Buy()
        {
            long seen = price.Amount;
            Count();
            if (price.Amount != seen) return;
            if (price.TooDear) { UIDiamondShortage.Show(null); return; }
            box.Close();
            GameManager.network.AchvZlUpgrade(Reached + steps.Value, () =>
            {
                Toast.Show($"神灯宝藏提升为{Reached}级");
                Red();
                if (!IsActive) return;
                _tabs.Selected = Rewards;
                OnTabClick(Rewards);
            });
        }
    }
}
