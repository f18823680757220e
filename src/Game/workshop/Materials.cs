using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What a recipe takes, and how much of it is there. A touch on something that is short makes it, where that can be done.</summary>
sealed class Materials : Row
{
    const int MostKinds = 4;

    readonly PriceCell[] cells = [.. Enumerable.Range(0, MostKinds).Select(_ => new PriceCell())];

    public Materials() : base(12)
    {
        foreach (var cell in cells)
        {
            cell.Prop.Tapped = () => OnMaterialClick(cell.Prop);
            Add(cell);
        }
    }

    /// <param name="num">How many pieces are to be made.</param>
    public void Show(CfgRecipe? recipe, int num)
    {
        var needs = recipe?.itemMap.ToList() ?? [];
        for (int i = 0; i < cells.Length; i++)
        {
            if (!(cells[i].Active = i < needs.Count)) continue;
            cells[i].Show(needs[i].Key, needs[i].Value * num);
            cells[i].Prop.Flag = Craft.CanMerge(needs[i].Key, needs[i].Value * num) ? "可合成" : "";
        }
    }

    static void OnMaterialClick(UIProp material)
    {
        if (material.Flag == "") material.ShowPropDetail();
        else App.Current.Canvas(CanvasLayer.Top).Add(new MakeDialog { Item = material.Id });
    }
}
