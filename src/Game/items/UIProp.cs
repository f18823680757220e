using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>An item wherever one is shown: with its grade, how many there are, and what sets it apart.</summary>
public sealed class UIProp : Cell
{
    const int OfClothes = 1;

    /// <summary>Clothes come in three sizes, from 1.</summary>
    public static readonly string[] Sizes = ["", "短款", "长款", "宽松款"];
    static readonly Ui.Tone[] sizeTones = [Ui.Pal.Leaf, Ui.Pal.Honey, Ui.Pal.Sky, Ui.Pal.Leaf];

    /// <summary>What of the player's it counts, and the number that it wrote: somebody may have put another word there.</summary>
    (string Id, string Told) owned;

    /// <summary>Shows an item, currency or style of furniture and how much of it the player has, also when that changes.</summary>
    public void Show(string id, bool isRecipe = false)
    {
        Show(id, Owned(id), isRecipe);
        owned = (id, Amount);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnPropSpecificChange, CountAnew);
        this.Listen<string>(EnumEvent.OnCurrencyChange, CountAnew);
    }

    void CountAnew(string changed)
    {
        if (changed != owned.Id || Amount != owned.Told) return;
        Tell(Owned(changed));
        owned.Told = Amount;
    }

    /// <param name="among">Other kinds may lie beside it: what it is for is told by a mark.</param>
    public void Show(PropData prop, bool among = true)
    {
        Show(prop.itemType, prop.itemNum, prop.recipe);
        Mark = !among || prop.recipe ? "" : ConfigManager.Instance.GetCfgType(prop.itemType) switch
        {
            PropType.Fragment => "signs/yarn",
            PropType.Material when ConfigManager.Instance._cfgFoods.Exists(dish => dish.needItems.ContainsKey(prop.itemType)) => "signs/kitchen",
            PropType.Material => "signs/workshop",
            PropType.ExploreItem => "signs/exploration",
            _ => "",
        };
    }

    void Show(string id, int count, bool isRecipe)
    {
        owned = default;
        var tables = ConfigManager.Instance;
        if (tables.GetCfgProp(id) == null && tables.GetCurrencyProp(id) is { Length: > 0 } coin) base.Show(coin, count);
        else base.Show(id, count);
        if (tables.GetCfgProp(id) == null && tables.GetCfgTheme(id) is { } theme) (Picture, Tip) = (theme.res, (theme.Name, theme.Desc));
        int size = isRecipe ? 0 : SizeIn(id);
        FlagTone = sizeTones.ElementAtOrDefault(size) ?? Ui.Pal.Leaf;
        string word = isRecipe ? RecipeOf(id) : SizeOf(id);
        // A small cell has room for two characters.
        Flag = Width >= 140 || word.Length < 3 ? word : isRecipe ? "配方" : word[..2];
    }

    /// <summary>What the recipe that makes it is for.</summary>
    static string RecipeOf(string id) => ConfigManager.Instance.GetCfgRecipeByReward(id)?.recipeType switch { 1 => "服装配方", 2 => "家具配方", 3 => "设施配方", _ => "配方" };

    /// <summary>The size of a piece of clothing or of a suit; empty for all else.</summary>
    public static string SizeOf(string id, string[]? words = null) => (words ?? Sizes).ElementAtOrDefault(SizeIn(id)) ?? "";

    static int SizeIn(string id) => ConfigManager.Instance.GetCfgPropLodgerCloth(id)?.size ?? (ConfigManager.Instance.GetCfgTheme(id) is { type: OfClothes } suit ? suit.size : 0);

    public static int Owned(string id)
    {
        var game = GameManager.game;
        return ConfigManager.Instance.GetCfgType(id) == PropType.Currency ? game.GetCurrency(id) : game._bag.GetPropAmount(id);
    }

    /// <summary>With what stands in the house, in its rooms, and hangs in the wardrobes.</summary>
    public static int OwnedInAll(string id) => Owned(id) + GameManager.game._bag.GetUsedNum(id) + GameManager.game.Apartment.AllFacilities.Count(f => f.id == id) + GameManager.game.Apartment._rooms.Count(r => r.clos.Contains(id));

    /// <summary>A piece of furniture that the player has never had before him, and of which none stands anywhere.</summary>
    public static bool IsNewPiece(string id) => GameManager.storage.FurnitureNew(id) && OwnedInAll(id) == Owned(id);

    /// <summary>Opens what there is to say about the item.</summary>
    public void ShowPropDetail()
    {
        // A chest that is still to come can only be looked at.
        if (ConfigManager.Instance.GetCfgType(Id) == PropType.Chest && Owned(Id) > 0) UIBagItemPuff.Show(Id);
        else UIBagItem.Show(Id);
    }
}
