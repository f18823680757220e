using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Where the bean looks for seeds, and what grows there.</summary>
public sealed class UIJxwArea : Panel<UIJxwArea>
{
    readonly List<(CfgJxwArea Area, Button Act, Price Price)> _items = [];

    protected override Element View()
    {
        var window = new Window("去哪儿找种子");
        window.Add(new Note($"每{ConfigManager.Instance._cfgConstant.jxwInterval}分钟找到一颗，攒到{ConfigManager.Instance._cfgConstant.jxwMax}颗就等你来拿").Centred());
        foreach (var area in ConfigManager.Instance._cfgJxwAreas)
        {
            var seeds = new Row(12);
            foreach (var seed in ConfigManager.Instance.GetReward(area.drop).items) seeds.Add(Cell.Of(seed.itemType).Sized(98, 98));
            var act = new Button("", () => OnClick(area)).Sized(180, 88);
            var price = new Price(area.unlock.Keys.FirstOrDefault(Coins.Bananas), area.unlock.Values.FirstOrDefault()) { Due = true };
            _items.Add((area, act, price));
            window.Add(new Card
            {
                new Picture(area.icon).Sized(156, 156),
                new Column(14) { new Strong(area.name), seeds },
                new Space(),
                new Column(12) { price.Centred(), act },
            });
        }
        return window;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnJxwRefresh, EnumEvent.OnSwitchChange);
    }

    static bool IsOpen(CfgJxwArea area) => GameManager.game._switchData.IsTargetSwitchUnlocked(Opens.SeedField, area.id);

    public override void Refresh()
    {
        foreach (var (area, act, price) in _items)
        {
            bool open = IsOpen(area), chosen = GameManager.game._jxw.aid == area.id;
            (act.Text, act.Why) = (chosen ? "正在找" : open ? "去这里" : "解锁", chosen ? "它已经在那儿了" : null);
            price.Active = !open;
        }
    }

    static void OnClick(CfgJxwArea area)
    {
        if (IsOpen(area)) GameManager.network.JxwArea(area.id);
        else if (area.unlock.Any(c => UIProp.Owned(c.Key) < c.Value)) UIManager.ShowHint("香蕉不足", 3);
        else if (area.unlock.FirstOrDefault() is var (currency, price))
            MessageBox.Ask("", $"花{price}香蕉让豆子认识去{area.name}的路？", "带它去", () => GameManager.network.JxwUnlockArea(area.id, () => GameManager.network.JxwArea(area.id)), cost: new(currency, price));
    }
}
