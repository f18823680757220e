using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Makes furniture for the rooms.</summary>
public sealed class UIComposeFurniture : UIComposeBase<UIComposeFurniture>
{
    static ConfigManager Tables => ConfigManager.Instance;
    static CfgPropRoomFURN Made(CfgRecipe recipe) => Tables.GetCfgPropRoomFURN(recipe.rewardId)!;

    readonly Row _dropdown = new();
    List<CfgTheme> _suits = [];
    string _suit = "";

    protected override string Title => "家具台";
    protected override int RecipeType => 2;
    /// <summary>What floats in the air of a room is made by nobody.</summary>
    protected override IReadOnlyList<(string, string)> Kinds { get; } =
        [.. Tables._cfgConstant.furniturePageOrder.Select(cat => Tables._cfgPropRoomFURNs.Find(f => f.cat == cat && Tables.GetCfgRecipeByReward(f.Id) != null)).OfType<CfgPropRoomFURN>().Select(f => ($"{f.cat}", f.catName))];

    protected override Element Filter() => _dropdown;

    protected override bool IsOf(CfgRecipe recipe, string kind) => $"{Made(recipe).cat}" == kind;
    protected override bool Fits(CfgRecipe recipe) => _suit == "" || Made(recipe).suit == _suit;
    protected override void ShowAll() => _suit = "";
    protected override (int, string) GainOf(CfgRecipe recipe) => (Made(recipe).rentAdd, $"房租 {Made(recipe).rentAdd}/次");
    protected override string TagOf(CfgRecipe recipe) => Tables.GetCfgTheme(Made(recipe).suit)?.Name ?? "";

    protected override void Begin()
    {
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
        base.Refresh();
        var suits = Listed.Select(r => Tables.GetCfgTheme(Made(r).suit)).OfType<CfgTheme>().Distinct().OrderByDescending(t => t.quality).ToList();
        if (_dropdown.First<Dropdown>() is not { } shown || !suits.SequenceEqual(_suits)) shown = ListSuits(suits);
        shown.Selected = _suits.FindIndex(t => t.id == _suit) + 1;
        _dropdown.Active = _suits.Count > 0;
    }

    Dropdown ListSuits(List<CfgTheme> suits)
    {
        _suits = suits;
        var list = new Dropdown(["全部套装", .. suits.Select(t => t.Name)]) { OnSelect = OnDropItemClick }.Sized(0, 68);
        _dropdown.Refill(list);
        return list;
    }

    void OnDropItemClick(int item)
    {
        _suit = item == 0 ? "" : _suits[item - 1].id;
        Refresh();
    }
}
