using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Makes what stands in the common rooms.</summary>
public sealed class UIComposeFacility : UIComposeBase<UIComposeFacility>
{
    /// <summary>What lodgers do something with.</summary>
    const string Activity = "4";

    static ConfigManager Tables => ConfigManager.Instance;
    static CfgFacilityBase Made(CfgRecipe recipe) => Tables.GetCfgFacilityBase(recipe.rewardId)!;

    readonly List<(string Id, string Name)> _tagIds =
        [.. Tables._cfgFacilityBase.Select(f => f.actTag).Where(t => t != "").Distinct().Order().Select(t => (t, Tables.GetCfgLodgerTag(t)?.Name ?? t))];
    Chips _lodgerTag = null!;

    protected override string Title => "设施台";
    protected override int RecipeType => 3;
    protected override IReadOnlyList<(string, string)> Kinds { get; } =
        [.. Tables._cfgConstant.facilityPageOrder.Select(tag => ($"{tag}", Tables._cfgFacilityBase.Find(f => f.tag == tag)!.tagName))];

    protected override Element Filter() => _lodgerTag = new Chips(["全部", .. _tagIds.Select(t => t.Name)]) { LetsGo = true, OnSelect = OnLodgerTagClick };

    void OnLodgerTagClick(int tag)
    {
        if (_lodgerTag.Selected < 0) ShowAll();
        Refresh();
    }

    protected override bool IsOf(CfgRecipe recipe, string kind) => $"{Made(recipe).tag}" == kind;
    protected override bool Fits(CfgRecipe recipe) => _lodgerTag.Selected <= 0 || _tagIds[_lodgerTag.Selected - 1].Id == Made(recipe).actTag;
    protected override void ShowAll() => _lodgerTag.Selected = 0;
    protected override (int, string) GainOf(CfgRecipe recipe) => (Made(recipe).Banana, $"{(IsOf(recipe, Activity) ? "住客使用设施" : "公区设施产出")}:{Made(recipe).Banana}/次");
    protected override string TagOf(CfgRecipe recipe) => Made(recipe).actTag is { Length: > 0 } tag ? _tagIds.Find(t => t.Id == tag).Name : "";
    protected override string SignOf(CfgRecipe recipe) => Tables.GetCfgLodgerTag(Made(recipe).actTag)?.res ?? "";

    protected override void Begin()
    {
        if (UIManager.IsTutorial(EnumTutorial.Facility)) What = int.Parse(Activity);
        ShowAll();
        base.Begin();
    }

    protected override void OnTabClick(int tab)
    {
        ShowAll();
        base.OnTabClick(tab);
    }

    public override void Refresh()
    {
        _lodgerTag.Active = Kind == Activity;
        base.Refresh();
    }
}
