using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The ponds: some wait to be found on a journey, some to be paid for.</summary>
public sealed class UIFishArea : Panel<UIFishArea>
{
    readonly List<PondRow> _items = [];

    public static bool HasRod => GameManager.selfGame._switchData.IsTargetSwitchUnlocked(Opens.Feature, Opens.Fishing);
    public static CfgShopGoods? RodGoods => ConfigManager.Instance.GetCfgShopGoodsByReward("S1," + Opens.Fishing);

    protected override Element View()
    {
        var window = new Window("去钓鱼", height: 1340);
        foreach (var row in ConfigManager.Instance._cfgFishAreas)
        {
            var item = new PondRow(row, () => OnClick(row));
            _items.Add(item);
            window.Add(item);
        }
        return window;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnSwitchChange, Refresh);
        // The server's midnight may come a moment later.
        this.Listen(EnumEvent.OnRealDateChange, () => Call(Begin, 2));
    }

    /// <summary>Without a rod there is nothing to choose from.</summary>
    protected override void Appear() { if (HasRod) base.Appear(); else Unlocks.Ask(RodGoods); }

    /// <summary>Before the id of a fish that somebody looks for.</summary>
    internal const string Fish = "fish_";

    protected override void OnTutorialQuestHint(string hint) =>
        PointAt(!hint.StartsWith(Fish) ? null : _items.Where(i => i.Row.allFishes.Contains(hint[Fish.Length..])).OrderByDescending(i => i.Row.IsUnlocked).ThenByDescending(i => i.Row.IsFound).FirstOrDefault());

    protected override void Begin() => GameManager.network.FishGetAreaList([.. ConfigManager.Instance._cfgFishAreas.Select(a => a.id)], Refresh);

    public override void Refresh() { foreach (var item in _items) item.Refresh(); }

    void OnClick(CfgFishArea row)
    {
        if (row.IsUnlocked)
        {
            Close();
            UIFish.Show(row.id);
            return;
        }
        if (!row.IsFound) { UIManager.ShowHint("需要探险解锁"); return; }
        int price = row.unlockCurMap.GetValueOrDefault(Coins.Bananas);
        MessageBox.Ask("", $"是否花费{price}香蕉解锁新鱼塘?", "开放", () => GameManager.network.FishAreaUnlock(row.id, () => GameManager.network.FishGetAreaList([row.id], Refresh)), cost: new(Coins.Bananas, price));
    }

    sealed class PondRow : Plate
    {
        internal CfgFishArea Row => row;
        readonly CfgFishArea row;
        readonly Picture picture, padlock = new Picture("signs/lock").Box(420, 100, 96, 96);
        readonly Note words = new("");
        readonly Round reward;

        public PondRow(CfgFishArea row, Action tapped) : base(tapped)
        {
            this.row = row;
            Body = Body.Flat;
            Add(picture = new Picture(row.res) { Fit = Fit.Cover }.Fill(12, 12, 12, 92));
            Add(padlock);
            Add(reward = new Round("signs/handbook", () => UIFishAreaRewards.Show(row.id)) { Word = "鱼谱" }.Pin(Place.TopRight, -36, 32));
            Add(new Strong(row.Name).Pin(Place.BottomLeft, 28, -26));
            Add(words.Pin(Place.BottomRight, -28, -30));
            this.Sized(0, 380);
        }

        public override string Says => row.Name;
        protected override void OnActivated() => EverySecond(Refresh);

        public void Refresh()
        {
            picture.Grey = padlock.Active = !row.IsUnlocked;
            reward.Active = row.IsUnlocked;
            int price = row.unlockCurMap.GetValueOrDefault(Coins.Bananas);
            var pond = GameManager.selfGame.Pond(row.id);
            words.Text = !row.IsUnlocked ? row.IsFound ? $"{price} 香蕉开放" : "需要探险解锁"
                : pond == null ? "" : pond.Stock("条鱼");
        }
    }
}

/// <summary>The fish that live in a pond, and how many of each the player has.</summary>
public sealed class UIFishAreaRewards : Panel<UIFishAreaRewards, string>
{
    readonly GridView<UIProp> _fishes;
    List<string> _data = [];

    public UIFishAreaRewards() => _fishes = new(4) { OnFill = (cell, i) => cell.Show(_data[i]), OnTap = cell => cell.ShowPropDetail() };

    protected override Element View() => new Window("鱼谱", height: 900) { _fishes };

    public override void Refresh()
    {
        _data = ConfigManager.Instance.GetCfgFishArea(What)?.allFishes ?? [];
        _fishes.Reload(_data.Count);
    }
}

/// <summary>How to fish, in four pictures.</summary>
public sealed class UIFishHelp : Panel<UIFishHelp>
{
    static readonly string[] steps = ["划到鱼多的地方，抛竿", "点一点，让钩子停在它面前", "它一拉，就把拉力留在绿色里", "力气用完，收进鱼篓"];

    protected override Element View()
    {
        var grid = new Row(20, wrap: true);
        for (int i = 0; i < steps.Length; i++)
            grid.Add(new Column(8) { new Picture($"fishing/help-{i + 1}").Sized(452, 322), new Paragraph(steps[i]) { Align = Place.Top }.Sized(452, 96) });
        return new Window("怎么钓鱼", height: 1200) { grid, new Space(), new Button("知道了", Close, Kind.Main).Sized(420, 112).Centred() };
    }
}
