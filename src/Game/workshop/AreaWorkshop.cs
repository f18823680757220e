using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Where facilities, furniture and clothes are made, each at its own bench.</summary>
public sealed class AreaWorkshop : AreaScene
{
    /// <summary>A bench, and what hangs over it: its lock, or the news that something can be made that the player has not seen.</summary>
    sealed record Bench(Fixture Table, int RecipeType, LockSign Lock, Board LockStand, Board News);

    readonly List<Bench> benches = [];

    public AreaWorkshop() : base(EnumArea.Workshop)
    {
        foreach (var (name, type) in new[] { ("facilities", 3), ("furniture", 2), ("clothes", 1) })
        {
            var table = this[name]!;
            float high = table.Thing.tap![1];
            var sign = new LockSign();
            var bench = new Bench(table, type, sign, LockSign.Stand(0, high * 0.45f, sign), LockSign.Stand(0, high, new Badge("新配方")));
            table.Add(bench.LockStand);
            table.Add(bench.News);
            benches.Add(bench);
        }
    }

    static IEnumerable<CfgRecipe> Recipes(Bench bench) => ConfigManager.Instance._cfgRecipes.Where(r => r.recipeType == bench.RecipeType);
    static string PartOf(Bench bench) => Recipes(bench).First().Bench;
    static CfgShopGoods? GoodsOf(Bench bench) => ConfigManager.Instance.GetCfgShopGoodsByReward("S2," + PartOf(bench));
    static bool IsBenchOpen(Bench bench) => GameManager.game._switchData.IsTargetSwitchUnlocked(PartOf(bench));

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(RefreshNewTips, EnumEvent.OnPropChange, EnumEvent.OnSwitchChange, EnumEvent.OnUIHide);
        this.Listen(EnumEvent.OnWeddingChange, RefreshWedding);
        this.Listen<string>(EnumEvent.OnTutorialAreaUnlockSkel, OnBenchOpened);
    }

    public override void Refresh()
    {
        base.Refresh();
        RefreshNewTips();
        RefreshWedding();
    }

    public override void RefreshLocks()
    {
        base.RefreshLocks();
        foreach (var bench in benches)
            if (bench.LockStand.Active = !IsBenchOpen(bench)) bench.Lock.Show(GoodsOf(bench));
    }

    void OnBenchOpened(string part)
    {
        if (benches.Find(b => PartOf(b) == part) is not { } bench) return;
        Sparkle(bench.Table.Name);
        AudioManager.PlayCustomAudioEffect("meishu/yinxiao/tongyong/JieSuoGongZuoTai");
    }

    void RefreshNewTips()
    {
        if (GameManager.SelfSave) GameManager.game._switchData.CheckRecipe([Opens.ClothesRecipe, Opens.FurnitureRecipe, Opens.FacilityRecipe], RefreshNewTips);
        foreach (var bench in benches)
            bench.News.Active = GameManager.SelfSave && IsBenchOpen(bench) && (bench.RecipeType != 1 || GameManager.game.IsTutorialDone(EnumTutorial.Cloth)) && Recipes(bench).Any(r => r.IsNew);
    }

    /// <summary>He waits here while a couple needs its rings.</summary>
    void RefreshWedding() =>
        this["jeweller"]?.State = GameManager.game.WeddingState == WeddingData.Step.Ring && !GameManager.game.Apartment.SellsRings ? "ring" : "none";

    public void OnBenchClick(Fixture table)
    {
        var bench = benches.Find(b => b.Table == table)!;
        if (IsBenchOpen(bench)) UIManager.Show(Enum.Parse<UIType>(table.Thing.panel), CanvasLayer.Top);
        else Unlocks.Ask(GoodsOf(bench));
    }

    /// <summary>Pulled out towards whoever looks on.</summary>
    public void OnDrawerClick(Fixture drawer)
    {
        // Whoever follows the hand means the bench.
        if (IsPointedAt("workshop_facility")) OnBenchClick(this["facilities"]!);
        const float Shut = 0.4f;
        var tray = (Sprite)drawer.Look!;
        if (drawer.State == "open")
        {
            Pull(tray, Shut, 0.1f).Then(() => (drawer.State, tray.Scale) = ("closed", Vector2.One));
            return;
        }
        drawer.State = "open";
        tray.Scale = new(1, Shut);
        Pull(tray, 1, 0.3f);

        static Tween Pull(Sprite tray, float to, float seconds)
        {
            tray.FinishTweens();
            (tray.Pivot, tray.Position.Y) = (Place.Top, tray.FullSize.Y / World.Unit);
            return tray.ScaleToY(to, seconds, Ease.OutQuad);
        }
    }
}
