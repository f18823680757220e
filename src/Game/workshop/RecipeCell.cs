using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A recipe on the list: what it makes, and below it what that brings, or what the recipe costs.</summary>
sealed class RecipeCell : Element
{
    const float Side = 172;

    readonly UIProp _prop = new UIProp().Box(0, 0, Side, Side);
    readonly Picture _coin = new Picture().Sized(36, 36);
    readonly Label _amount = new("", Ink.Body, true);
    readonly Row _foot;
    CfgRecipe _recipe = null!;

    public RecipeCell(Action<CfgRecipe> tapped)
    {
        SizeDelta = new(Side, Side + 48);
        _prop.Tapped = () => tapped(_recipe);
        Add(_prop);
        Add(_foot = new Row(6) { _coin, _amount }.Pin(Place.Bottom, 0, -2));
    }

    /// <param name="gain">Bananas that each piece brings; 0 for none.</param>
    public void Show(CfgRecipe recipe, int gain, bool selected)
    {
        _recipe = recipe;
        bool known = recipe.IsUnlocked;
        _prop.Show(recipe.rewardId);
        _prop.Count = UIProp.OwnedInAll(recipe.rewardId);
        (_prop.New, _prop.Locked, _prop.Selected) = (recipe.IsNew, !known, selected);
        bool lacks = known && !recipe.IsWithinReach;
        if (!known) _prop.Flag = "";
        else if (lacks) (_prop.Flag, _prop.FlagTone) = ("缺材料", Pal.Sand);
        var (coin, amount) = known ? (Coins.Bananas, gain) : recipe.costCurMap.FirstOrDefault() is var price ? (price.Key, price.Value) : default;
        _foot.Active = amount > 0;
        if (amount > 0) (_coin.Source, _amount.Text) = (Ink.Icon(coin), known ? $"{amount}/次" : $"{amount}");
    }
}
