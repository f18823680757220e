using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What can be learnt from the creatures of a map: furniture by its suits, and clothes. What the player knows stands in front.</summary>
sealed class Blueprints
{
    readonly HashSet<CfgTheme> expanded = [];
    CfgExploreMap map = new();
    List<CfgTheme> data = [];
    List<CfgRecipe> clothes = [];

    public Blueprints(Action changed)
    {
        Kinds = new Chips("家具", "衣服") { OnSelect = _ => { Show(map); changed(); } };
        Suits = new ListView<UIExploreMapBPFurniture>
        {
            OnFill = (card, i) => card.Show(data[i], expanded.Contains(data[i])),
            OnTap = card => { if (!expanded.Remove(card.Theme)) expanded.Add(card.Theme); Suits!.Reload(data.Count); },
            HeightOf = i => UIExploreMapBPFurniture.HeightOf(data[i], expanded.Contains(data[i])),
        };
        Clothes = new GridView<CollectedCell>(CollectedCell.Across) { OnFill = (cell, i) => cell.Show(clothes[i].rewardId, IsKnown(clothes[i]), tip: WayTo(clothes[i])) };
    }

    public Chips Kinds { get; }
    public ListView<UIExploreMapBPFurniture> Suits { get; }
    public GridView<CollectedCell> Clothes { get; }
    public bool Active { set => (Kinds.Active, Suits.Active, Clothes.Active) = (value, value && Kinds.Selected == 0, value && Kinds.Selected == 1); }

    /// <summary>Of the kind that is shown.</summary>
    public int Known => data.Sum(theme => RecipesOf(theme).Count(IsKnown));
    public int All => data.Sum(theme => RecipesOf(theme).Count);

    /// <summary>As every panel shows them first.</summary>
    public void Fold() => expanded.Clear();

    public void Show(CfgExploreMap shown)
    {
        if (map != shown) expanded.Clear();
        map = shown;
        Active = true;
        data = [.. (Kinds.Selected == 0 ? map.furniture : map.cloth).Select(ConfigManager.Instance.GetCfgTheme).OfType<CfgTheme>()];
        Suits.Reload(data.Count);
        clothes = [.. data.SelectMany(RecipesOf).OrderByDescending(IsKnown)];
        Clothes.Reload(clothes.Count);
    }

    public static List<CfgRecipe> RecipesOf(CfgTheme theme) => ConfigManager.Instance._cfgRecipes.FindAll(r => r.theme == theme.id);
    public static bool IsKnown(CfgRecipe recipe) => GameManager.game._switchData.IsTargetSwitchUnlocked(recipe.SwitchType, recipe.recipeId);
    public static string WayTo(CfgRecipe recipe) => IsKnown(recipe) ? "已经学会了，工坊里能做" : "在探险中战胜各类生灵获得";
}

/// <summary>A suit; unfolded, with all that belongs to it.</summary>
sealed class UIExploreMapBPFurniture : FoldingSuit
{
    protected override void Preview(string suit) => UIRoomPreview.Show(suit);

    public static float HeightOf(CfgTheme theme, bool expand) => HeightOf(expand ? Blueprints.RecipesOf(theme).Count : 0);

    public void Show(CfgTheme theme, bool expand)
    {
        var recipes = Blueprints.RecipesOf(theme);
        Show(theme, recipes.Count(Blueprints.IsKnown), recipes.Count, known: true);
        Unfold(expand ? recipes.OrderByDescending(Blueprints.IsKnown).Select(r => (r.rewardId, Blueprints.IsKnown(r), "", Blueprints.WayTo(r))) : null);
    }
}

/// <summary>The blueprints of one map by themselves.</summary>
public sealed class UIExploreMapMaterial : Panel<UIExploreMapMaterial, string>
{
    readonly Note _num = new();
    Blueprints _view = null!;
    Window _window = null!;

    protected override Element View()
    {
        _view = new Blueprints(Count);
        return _window = new Window("", height: 1500) { _num, _view.Kinds, _view.Suits, _view.Clothes, new Foot("maps") };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnSwitchChange);
    }

    protected override void Begin() => _view.Fold();

    public override void Refresh()
    {
        var map = ConfigManager.Instance.GetCfgExploreMap(What)!;
        _window.Title = $"{map.Name}图纸";
        _view.Show(map);
        Count();
    }

    void Count() => _num.Text = $"头一回打赢那里的每个对手，都能学会一样。已学会 {_view.Known}/{_view.All}";
}
