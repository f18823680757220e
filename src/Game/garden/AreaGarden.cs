using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class AreaGarden : AreaScene
{
    const string Orchard = "M0015";

    public List<GardenGround> Grounds { get; } = [];

    public AreaGarden() : base(EnumArea.Garden)
    {
        foreach (var (kind, name) in new[] { (PlantData.Beds, "ground"), (PlantData.Trees, "tree") })
            for (int i = 0; i < PlantData.SizeOf(kind); i++)
                if (this[$"{name}-{i}"] is { } bed) Grounds.Add(new(bed, kind, i + 1, Touch));
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPlantInit, RefreshLand);
        this.Listen(EnumEvent.OnPlantChange, RefreshLand);
        this.Listen<(string About, List<PropData> Gifts)>(EnumEvent.OnGardenHarvest, OnGardenHarvest);
    }

    public override void Refresh()
    {
        base.Refresh();
        RefreshLand();
    }

    static bool IsOrchardOpen => GameManager.game._switchData.IsTargetSwitchUnlocked(Orchard);

    void RefreshLand()
    {
        foreach (var ground in Grounds) ground.Refresh(ground.Kind == PlantData.Beds || IsOrchardOpen);
    }

    /// <summary>The ground of a kind under a point of the view.</summary>
    public GardenGround? At(Vector2 point, string kind, float within) =>
        Grounds.Where(g => g.Kind == kind && Vector2.Distance(g.Middle, point) <= within).MinBy(g => Vector2.Distance(g.Middle, point));

    public void OnGroundClick(Fixture bed) { if (bed.First<GardenGround>() is { } ground) Touch(ground); }

    void Touch(GardenGround ground)
    {
        bool own = GameManager.SelfSave;
        switch (ground.Plot)
        {
            case null when own: Dig(ground.Kind); break;
            case { sid: "" } when own: UIManager.Show(UIType.Garden, CanvasLayer.Top, ground.Kind); break;
            case { IsRipe: true } when own:
                Harvest(ground);
                // The others can be had in one go.
                if (Grounds.Exists(g => g != ground && g.Kind == ground.Kind && g.Plot?.IsRipe == true)) UIManager.Show(UIType.GardenHarvest, CanvasLayer.Top, ground.Kind);
                break;
            case { IsGrowing: true } when own: UIManager.Show(UIType.GardenShifei, CanvasLayer.Top, ground.Kind, ground); break;
            case { IsRipe: true }: UIManager.ShowHint("别人家种的不好随便采哦~", 3); break;
            default: UIManager.ShowHint("别人家的土地不好随便种哦~", 3); break;
        }
    }

    public static void Harvest(GardenGround ground)
    {
        AudioManager.PlayAudioEffect(ground.Kind == PlantData.Trees ? AudioNameEnum.Plant_Get_Tree : AudioNameEnum.Plant_Get);
        GameManager.network.PlantGetProduct(ground.Plot!);
    }

    /// <summary>The signs beside the beds and the trees lead to the next ground, too.</summary>
    public void OnGardenBrandClick(string kind)
    {
        if (kind == PlantData.Trees && !IsOrchardOpen) Unlocks.Ask(ConfigManager.Instance.GetCfgShopGoodsByReward("S1," + Orchard));
        else if (GameManager.SelfSave) Dig(kind);
    }

    static void Dig(string kind)
    {
        if (GameManager.game._plantData.NextUpgrade(kind) is { } upgrade) UIUnlock.Show(upgrade, () => AudioManager.PlayAudioEffect(AudioNameEnum.GroundAdd));
        else UIManager.ShowHint("每一块地都已经照料得很好了");
    }

    /// <summary>What a ground gave rises over it.</summary>
    void OnGardenHarvest((string About, List<PropData> Gifts) harvest)
    {
        foreach (var (kind, places) in Json.Read<Dictionary<string, List<int>>>(harvest.About))
            foreach (var ground in Grounds.Where(g => g.Kind == kind && places.Contains(g.Pos)))
                foreach (var gift in harvest.Gifts)
                    App.Current.Canvas(CanvasLayer.Normal).Add(new UINumAni(() => ground.Middle - new Vector2(0, 90), Numbers.Gain(gift.itemNum), icon: Ink.Icon(gift.itemType)));
    }
}
