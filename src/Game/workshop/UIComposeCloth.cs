using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Makes clothes for lodgers: single pieces, or what is missing of a suit.</summary>
public sealed class UIComposeCloth : UIComposeBase<UIComposeCloth>
{
    const string Suits = "0";

    static ConfigManager Tables => ConfigManager.Instance;
    static CfgPropLodgerCloth Made(CfgRecipe recipe) => Tables.GetCfgPropLodgerCloth(recipe.rewardId)!;

    Chips _sizeTabs = null!;
    ListView<ClothSuit> _suitList = null!;
    List<CfgTheme> _suits = [];

    protected override string Title => "服装台";
    protected override int RecipeType => 1;
    protected override IReadOnlyList<(string, string)> Kinds { get; } = [(Clothing.All, "全部"), .. Clothing.Parts, (Suits, "套装")];

    protected override Element Filter() => _sizeTabs = new Chips(["全部", .. UIProp.Sizes[1..]]) { OnSelect = _ => Refresh() };

    protected override Element View()
    {
        var window = (Window)base.View();
        window.Add(_suitList = new ListView<ClothSuit> { OnFill = (row, i) => row.Show(_suits[i]) });
        return window;
    }

    protected override bool IsOf(CfgRecipe recipe, string kind) => kind == Clothing.All || Made(recipe).slot == kind;
    protected override bool Fits(CfgRecipe recipe) => _sizeTabs.Selected == 0 || Made(recipe).size == _sizeTabs.Selected;
    protected override void ShowAll() => _sizeTabs.Selected = 0;
    protected override int GradeOf(CfgRecipe recipe) => Made(recipe).quality;
    protected override string TagOf(CfgRecipe recipe) => $"{UIProp.Sizes[Made(recipe).size]} {Tables.GetCfgTheme(Made(recipe).theme)?.Name}".Trim();

    protected override void Begin()
    {
        base.Begin();
        GameManager.game.StartTutorial(EnumTutorial.Cloth, 1);
    }

    public override void Refresh()
    {
        base.Refresh();
        _suitList.Active = Kind == Suits;
        _sizeTabs.Active = !_suitList.Active;
        if (!_suitList.Active) return;
        // Only suits of which every piece can be made; those that are whole come first.
        _suits = [.. Tables._cfgRecipes.Where(r => r.recipeType == RecipeType && Made(r).theme != "").GroupBy(r => Made(r).theme).Where(suit => suit.All(r => r.IsUnlocked))
            .Select(suit => Tables.GetCfgTheme(suit.Key)).OfType<CfgTheme>().OrderByDescending(suit => Tables.IsLodgerClothSuitAvaliable(suit.id))];
        _suitList.Reload(_suits.Count);
        ShowEmpty(_suits.Count == 0, "还没有成套的配方", "一套里的每一件都学会了，就会挂在这里");
    }

    protected override void RefreshScroll()
    {
        base.RefreshScroll();
        _suitList.Refresh();
    }
}

/// <summary>The pieces of a suit, and how many of each there are. A touch on a piece makes more of it, one on the name shows all of the suit.</summary>
sealed class ClothSuit : Plate
{
    const int MostPieces = 4;
    const float Side = 140;

    readonly Strong _name = new();
    readonly Note _missing = new();
    readonly UIProp[] _items = [.. Enumerable.Range(0, MostPieces).Select(_ => new UIProp().Sized(Side, Side))];

    public ClothSuit()
    {
        var row = new Row(12) { new Column(8) { _name, _missing }, new Space() }.Fill(24, 24, 24, 24);
        foreach (var item in _items)
        {
            item.Tapped = () => UIComposeClothDetail.Show(item.Id);
            row.Add(item);
        }
        Add(row);
    }

    public override string Says => _name.Text;
    protected override System.Numerics.Vector2 Natural => new(0, Side + 48);

    public void Show(CfgTheme suit)
    {
        var pieces = ConfigManager.Instance.GetCfgPropLodgerClothSuit(suit.id).GroupBy(c => c.slot).ToList();
        int missing = 0;
        for (int i = 0; i < _items.Length; i++)
        {
            if (!(_items[i].Active = i < pieces.Count)) continue;
            int owned = pieces[i].Sum(c => GameManager.game._bag.GetPropAmount(c.Id));
            _items[i].Show(new PropData(pieces[i].First().Id, owned));
            _items[i].Flag = "";
            _items[i].Alpha = owned > 0 ? 1 : 0.5f;
            if (owned == 0) missing++;
        }
        Tapped = () => UIComposeClothSuitDetail.Show(suit.id);
        (_name.Text, _missing.Text) = (suit.Name, missing == 0 ? "齐了" : $"还差 {missing} 件");
    }
}
