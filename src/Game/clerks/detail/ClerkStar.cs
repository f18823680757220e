using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The page on which a clerk who has come to the end of his levels gets his next star.</summary>
public sealed class ClerkStar : Element
{
    const int MostNeeds = 6;

    readonly Rating stars = new Rating(size: 76).Pin(Place.Top, 0, 70);
    readonly Note text = new Note { Align = Place.Centre }.Box(0, 160, 988, 44);
    readonly Row needs = new Row(24).Pin(Place.Top, 0, 236);
    readonly PriceCell[] items = [.. Enumerable.Range(0, MostNeeds).Select(_ => new PriceCell())];
    readonly Button act;

    AgentClerkData clerk = null!;

    public ClerkStar()
    {
        Add(new Heading("升星").Box(0, 0, 988, 48));
        foreach (var part in new Element[] { stars, text, needs }) Add(part);
        foreach (var item in items) needs.Add(item);
        Add(act = new Button("升星", StarUp, Kind.Main) { Costs = true }.Box(264, 476, 460, 112));
    }

    public void Show(AgentClerkData clerk)
    {
        this.clerk = clerk;
        Refresh();
    }

    protected override void OnActivated()
    {
        this.Listen(Refresh, EnumEvent.OnPropChange, EnumEvent.OnCurrencyChange);
    }

    void Refresh()
    {
        if (clerk?.ClerkConfig is not { } row) return;
        stars.Value = clerk._starLv;
        var next = clerk._starLv < row.maxStarLv ? ConfigManager.Instance.GetCfgClerkStar(clerk._starLv + 1) : null;
        List<(string Id, int Count)> cost = [];
        if (next != null)
        {
            cost.AddRange(next.itemMap.Select(i => (i.Key, i.Value)));
            if (next.extraNum > 0) cost.Add((row.needItem, next.extraNum));
            cost.AddRange(next.curMap.Select(c => (c.Key, c.Value)));
        }
        for (int i = 0; i < items.Length; i++)
            if (items[i].Active = i < cost.Count) Show(items[i], cost[i].Id, cost[i].Count);
        text.Text = next == null ? "它已经是最亮的那一只了" : $"再添一颗星，就能升到{next.maxLv}级";
        stars.Beckons = next != null;
        act.Text = next == null ? "已满星" : "升星";
        act.Why = next == null ? "已满星" : cost.Exists(c => UIProp.Owned(c.Id) < c.Count) ? "升星的材料还不够" : null;
    }

    /// <summary>What can be made leads to where it is made.</summary>
    static void Show(PriceCell item, string id, int count)
    {
        item.Show(id, count);
        item.Prop.Tapped = ConfigManager.Instance.GetCfgRecipeByReward(id) == null ? item.Prop.ShowPropDetail : () => UIClerkTrainCompose.Show(id);
    }

    void StarUp() => GameManager.network.ClerkAddStarLv(clerk.gID, () =>
    {
        UIManager.ShowHint("毛球星级提升了");
        AudioManager.PlayCustomAudioEffect("clerk-star");
    });
}
