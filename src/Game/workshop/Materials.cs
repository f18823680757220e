using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What a recipe takes, and how much of it is there. A touch on something that is short makes it, where that can be done.</summary>
sealed class Materials : Row
{
    const int MostKinds = 4;

    readonly PriceCell[] cells = [.. Enumerable.Range(0, MostKinds).Select(_ => new PriceCell())];
    /// <summary>How many of each have to be made first.</summary>
    readonly int[] merges = new int[MostKinds];

    public Materials() : base(12)
    {
        for (int i = 0; i < cells.Length; i++)
        {
            int material = i;
            cells[i].Prop.Tapped = () => OnMaterialClick(material);
            Add(cells[i]);
        }
    }

    /// <param name="num">How many pieces are to be made.</param>
    public void Show(CfgRecipe? recipe, int num)
    {
        var materials = recipe?.itemMap.ToList() ?? [];
        for (int i = 0; i < cells.Length; i++)
        {
            if (!(cells[i].Active = i < materials.Count)) continue;
            var (material, need) = (materials[i].Key, materials[i].Value * num);
            cells[i].Show(material, need);
            merges[i] = Craft.CanMerge(material, need) ? need - UIProp.Owned(material) : 0;
            cells[i].Prop.Flag = merges[i] > 0 ? "可合成" : "";
        }
    }

    /// <summary>The first one of which there is too little.</summary>
    public Element? Missing(CfgRecipe recipe) => cells.FirstOrDefault(cell => cell.Active && UIProp.Owned(cell.Prop.Id) < recipe.itemMap.GetValueOrDefault(cell.Prop.Id));

    void OnMaterialClick(int material)
    {
        if (merges[material] == 0) cells[material].Prop.ShowPropDetail();
        else App.Current.Canvas(CanvasLayer.Top).Add(new MakeDialog().Show(cells[material].Prop.Id, merges[material]));
    }
}
