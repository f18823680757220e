using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class AreaGarden : AreaScene, IRewardCatcher
{
    const string AdType = "ADT009", AdId = CfgAd.Garden, Ripe = "plant_harvest";

    readonly Badge count = new();
    readonly Board found;
    readonly GardenBag bag = new();
    /// <summary>Over the signs beside beds and trees: all are there, and can be made better.</summary>
    readonly Dictionary<string, Wish> better = [];

    public List<GardenGround> Grounds { get; } = [];

    public AreaGarden() : base(EnumArea.Garden)
    {
        foreach (var (kind, name) in new[] { (PlantData.Beds, "ground"), (PlantData.Trees, "tree") })
            for (int i = 0; i < PlantData.SizeOf(kind); i++)
                if (this[$"{name}-{i}"] is { } bed) Grounds.Add(new(bed, kind, i + 1, Touch));
        foreach (var ground in Grounds) ground.Changed = ShowRipe;
        found = new Board { new Wish("signs/seeds", OnSeedsClick).Pin(Place.Bottom), count.Pin(Place.Bottom, 34, -60) }.At(0, 1);
        found.Depth = -4;
        found.SetLayer(RenderLayer.NightVisible);
        this["seeds"]!.Add(found);
        foreach (var (kind, sign) in new[] { (PlantData.Beds, "sign-beds"), (PlantData.Trees, "sign-trees") })
        {
            better[kind] = new Wish("", () => Dig(kind)) { Name = sign + "-up" };
            var board = new Board { better[kind].Pin(Place.Bottom) }.At(0, 1.5f);
            board.Depth = -4;
            board.SetLayer(RenderLayer.NightVisible);
            this[sign]!.Add(board);
        }
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        App.Current.Canvas(CanvasLayer.Normal).Add(bag);
        this.Listen(RefreshLand, EnumEvent.OnPlantInit, EnumEvent.OnPlantChange);
        this.Listen(EnumEvent.OnJxwRefresh, RefreshJxw);
        this.Listen(EnumEvent.OnAdAll, ShowPlantAdNpc);
        if (GameManager.game._adAll == null && GameManager.SelfSave) GameManager.network.Request("ADVERT_GET_ALL_INFO");
    }

    /// <summary>A hand shows where something can be sown, or dug up.</summary>
    protected override Vector2? SpotOf(string hint) => hint switch
    {
        // Where there is something to do: to harvest, to sow, or at least to feed.
        "plant" => (Bed(p => p.sid == "") ?? Bed(p => p.IsRipe))?.Soil,
        // Of a certain kind at best.
        _ when hint.StartsWith(Ripe) => (Bed(p => p.IsRipe && (hint == Ripe || p.Seed?.product == hint[Ripe.Length..])) ?? Bed(p => p.sid == "") ?? Bed(p => p.IsRipe) ?? Bed(p => p is { IsGrowing: true, su: 0 }))?.Soil,
        "plant_unlock" => Grounds.Find(g => g.Pos == GameManager.game._plantData.NextPos(g.Kind))?.Soil,
        _ => base.SpotOf(hint),
    };

    GardenGround? Bed(Predicate<Plot> which) => Grounds.Find(g => g.Kind == PlantData.Beds && g.Plot is { } plot && which(plot));

    public override void Refresh()
    {
        base.Refresh();
        RefreshLand();
        RefreshJxw();
        ShowPlantAdNpc();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        bag.Destroy();
    }

    static bool IsOrchardOpen => GameManager.game._switchData.IsTargetSwitchUnlocked(Opens.Orchard);

    void RefreshLand()
    {
        foreach (var ground in Grounds) ground.Refresh(ground.Kind == PlantData.Beds || IsOrchardOpen);
        var plants = GameManager.game._plantData;
        foreach (var (kind, mark) in better)
        {
            var upgrade = GameManager.SelfSave && plants.NextPos(kind) == 0 ? plants.NextUpgrade(kind) : null;
            mark.Active = upgrade != null;
            if (upgrade != null) mark.Icon = upgrade.Sign;
        }
    }

    void ShowRipe()
    {
        foreach (var row in Grounds.GroupBy(g => (g.Kind, g.Row)))
        {
            var first = row.FirstOrDefault(g => g.Plot?.IsRipe == true);
            foreach (var ground in row) ground.Leads = ground == first;
        }
    }

    /// <summary>The ground of a kind under a point of the view.</summary>
    public GardenGround? At(Vector2 point, string kind, float within) =>
        Grounds.Where(g => g.Kind == kind && Vector2.Distance(g.Middle, point) <= within).MinBy(g => Vector2.Distance(g.Middle, point));

    protected override bool IsOfHost(Fixture thing) => thing.First<GardenGround>() != null || base.IsOfHost(thing);

    public void OnGroundClick(Fixture bed) { if (bed.First<GardenGround>() is { } ground) Touch(ground); }

    internal void Touch(GardenGround ground)
    {
        // A wide window shows what lies behind the barrier.
        if (ground.Kind == PlantData.Trees && !IsOrchardOpen) { AskForOrchard(); return; }
        bool own = GameManager.SelfSave;
        switch (ground.Plot)
        {
            case null when own: Dig(ground.Kind); break;
            // The bag that is open stays at its page.
            case { sid: "" } when own && UIGarden.Shown is { Leaves: false } open && open.Kind == ground.Kind: break;
            case { sid: "" } when own: UIGarden.Show(ground.Kind); break;
            case { IsRipe: true } when own:
                Harvest(ground);
                // The others can be had in one go.
                if (Grounds.Exists(g => g != ground && g.Kind == ground.Kind && g.Plot?.IsRipe == true)) UIGardenHarvest.Show(ground.Kind);
                else UIGardenHarvest.Dismiss();
                break;
            case { IsGrowing: true } when own: UIGardenShifei.Show(ground.Kind, ground.Pos); break;
            case { IsRipe: true }: UIManager.ShowHint("别人家种的不好随便采哦~", 3); break;
            default: UIManager.ShowHint("别人家的土地不好随便种哦~", 3); break;
        }
    }

    public static void Harvest(GardenGround ground)
    {
        AudioManager.PlayAudioEffect(ground.Kind == PlantData.Trees ? AudioNameEnum.Plant_Get_Tree : AudioNameEnum.Plant_Get);
        GameManager.network.PlantGetProduct(ground.Kind, [ground.Pos]);
    }

    /// <summary>The signs beside the beds and the trees lead to the next ground, too.</summary>
    public void OnGardenBrandClick(string kind)
    {
        if (kind == PlantData.Trees && !IsOrchardOpen) AskForOrchard();
        else if (GameManager.SelfSave) Dig(kind);
    }

    static void AskForOrchard() => Unlocks.Ask(ConfigManager.Instance.GetCfgShopGoodsByReward("S1," + Opens.Orchard));

    static void Dig(string kind)
    {
        if (GameManager.game._plantData.NextPos(kind) > 0) UIGroundUnlock.Show(kind);
        else if (GameManager.game._plantData.NextUpgrade(kind) is { } upgrade) UIUnlock.Show(upgrade, () => AudioManager.PlayAudioEffect(AudioNameEnum.GroundAdd));
        else UIManager.ShowHint("每一块地都已经照料得很好了");
    }

    // ---- the bean ---------------------------------------------------------------------------------

    void RefreshJxw()
    {
        int seeds = GameManager.SelfSave ? GameManager.game._jxw.num : 0;
        this["mascot"]!.State = GameManager.game._jxw.jid;
        found.Active = seeds > 0;
        count.Count = seeds;
    }

    public void OnSeedsClick()
    {
        if (!GameManager.SelfSave) UIManager.ShowHint("这是别人家的，看看就好");
        else if (GameManager.game._jxw.num > 0) GameManager.network.JxwGetSeed();
        else UIJxwArea.Show();
    }

    // ---- an advert for all plants -----------------------------------------------------------------

    void ShowPlantAdNpc() => this["advert"]!.State = GameManager.SelfSave && GameManager.game.IsAdAvailable(AdType) ? "shown" : "none";

    public void OnAdvertClick()
    {
        // A lesson counts on what it has sown.
        if (this["advert"]!.State != "shown" || UIManager.InTutorial) return;
        var growing = Grounds.FindAll(g => g.Plot?.IsGrowing == true);
        if (growing.Count == 0) { UIManager.ShowHint(Grounds.Exists(g => g.Plot?.IsRipe == true) ? "都熟了，先收进篮子吧" : "先种点什么吧"); return; }
        var minutes = ConfigManager.Instance.GetCfgAd(AdType)!.minute;
        MessageBox.Ask("", $"{AdManager.Way}，作物快长 {minutes[0]}～{minutes[1]} 分钟？", "加速", () =>
        {
            // The first may ripen during the film.
            var last = growing.MaxBy(g => g.Plot!.rms)!;
            long ripe = last.Plot!.rms;
            AdManager.Instance.Ask(new() { adid = AdId }, Grown, "作物自己先熟了，这次机会还留着");

            void Grown()
            {
                foreach (var ground in growing) ground.Feed();
                UIManager.ShowHint($"所有作物加速生长{(ripe - last.Plot!.rms) / 60_000}分钟");
            }
        }, cost: AdManager.TakesTicket ? new(AdManager.Ticket, 1) : null);
    }

    // ---- harvest ----------------------------------------------------------------------------------

    public bool Catches(RewardReason why) => why == RewardReason.PLANT;

    /// <summary>What a ground gave rises over it.</summary>
    /// <param name="about">The grounds, by their kind.</param>
    public void CatchReward(List<PropData> gifts, string about)
    {
        foreach (var (kind, places) in about == "" ? [] : Json.Read<Dictionary<string, List<int>>>(about))
            foreach (var ground in Grounds.Where(g => g.Kind == kind && places.Contains(g.Pos)))
                foreach (var gift in gifts)
                {
                    App.Current.Canvas(CanvasLayer.Normal).Add(new UINumAni(() => ground.Middle - new Vector2(0, 90), $"x{gift.itemNum}", icon: Ink.Icon(gift.itemType)));
                    bag.Take(gift.itemType, gift.itemNum, ground.Middle);
                }
    }
}
