using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Gifts for so many opened cans.</summary>
public sealed class UIStoreCanBonus : Panel<UIStoreCanBonus>
{
    const string poolId = CfgDrawPool.Cans;

    readonly Note curNumTxt = new();
    ListView<BonusRow> _scroll = null!;
    Button btnGet = null!;

    static List<CfgDrawBonus> Steps => ConfigManager.Instance._cfgDrawBonus.FindAll(b => b.id == poolId);
    static DRAW_POOL_INFO_Data State => GameManager.game._shop.GetDrawPool(poolId) ?? new();

    protected override Element View() => new Window("开罐有礼")
    {
        curNumTxt.Centred(),
        (_scroll = new ListView<BonusRow>(make: () => new BonusRow(lv => Take([lv]))) { HeightOf = _ => BonusRow.High, OnFill = (row, i) => row.Show(Steps[i], State) }),
        (btnGet = new Button("全部领取", OnAllClick, Kind.Main)).Sized(420, 112).Centred(),
    };

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        EventController.Invoke(EnumEvent.OnRedChange);
    }

    public override void Refresh()
    {
        curNumTxt.Text = $"当前已抽:{State.total}次";
        _scroll.Reload(Steps.Count);
        btnGet.Why = State.HaveLvRwd() ? null : "再多开几个罐头吧";
    }

    void OnAllClick() => Take([.. Steps.Select(step => step.lv).Where(lv => lv <= State.lv && !State.lvMap.ContainsKey($"{lv}"))]);

    void Take(List<int> steps) => GameManager.network.DrawGetLevelRewarDs(poolId, steps, () =>
    {
        Refresh();
        EventController.Invoke(EnumEvent.OnRedChange);
    });

    sealed class BonusRow : Element
    {
        public const float High = 150;
        const int Gifts = 3;

        readonly Picture gift = new Picture().Box(20, 11, 128, 128);
        readonly Label times = new Label("", Ink.Strong, true).At(170, 52);
        readonly UIProp[] things = [.. Enumerable.Range(0, Gifts).Select(i => new UIProp().Box(350 + i * 132, 15, 120, 120))];
        readonly Button take;
        readonly Stamp taken = new Stamp("已领");
        readonly Element body = new Element().Fill();
        int lv;

        public BonusRow(Action<int> tapped)
        {
            Add(new Card().Box(0, 0, 924, High));
            Add(body);
            body.Add(gift);
            body.Add(times);
            foreach (var thing in things) body.Add(thing);
            Add((take = new Button("领取", () => tapped(lv))).Box(764, 41, 140, 68));
            Add(taken.At(834, 75).Around(Place.Centre));
        }

        public void Show(CfgDrawBonus step, DRAW_POOL_INFO_Data state)
        {
            lv = step.lv;
            bool got = state.lvMap.ContainsKey($"{lv}");
            gift.Source = $"events/gift-{(lv + 3) / 2}{(got ? "-open" : "")}";
            times.Text = $"{step.drawTimes} 个";
            var gifts = ConfigManager.Instance.GetReward(step.reward).items;
            for (int i = 0; i < Gifts; i++)
            {
                things[i].Active = i < gifts.Count;
                if (things[i].Active) things[i].Show(gifts[i]);
            }
            body.Alpha = got ? 0.5f : 1;
            (take.Active, taken.Active) = (!got && state.lv >= lv, got);
        }
    }
}
