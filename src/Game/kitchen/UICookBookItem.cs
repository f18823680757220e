using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A recipe: the dish, what it does, what it takes, and a button to cook or learn it.</summary>
public sealed class UICookBookItem : Card
{
    const int MostMaterials = 4;

    readonly UIProp dish = new();
    readonly Strong name = new("");
    readonly Note effect = new();
    readonly UIProp[] materials = [.. Enumerable.Range(0, MostMaterials).Select(_ => new UIProp())];
    readonly Note[] amounts = [.. Enumerable.Range(0, MostMaterials).Select(_ => new Note())];
    readonly Price price = new();
    readonly Button make, unlock;
    CfgFood row = new();

    public UICookBookItem(Action<CfgFood> cook, Action<CfgFood> learn, string verb = "做一份")
    {
        dish.Tapped = dish.ShowPropDetail;
        Add(dish.Sized(168, 168));
        var needs = new Row(12);
        foreach (var (material, amount) in materials.Zip(amounts))
        {
            material.Tapped = material.ShowPropDetail;
            needs.Add(material.Sized(80, 80));
            needs.Add(amount);
        }
        needs.Add(price);
        Add(new Column(8) { name, effect, needs });
        Add(new Space());
        Add((make = new Button(verb, () => cook(row))).Sized(190, 88));
        Add((unlock = new Button("解锁", () => learn(row))).Sized(190, 88));
    }

    public void Show(CfgFood row, bool locked, bool enough)
    {
        this.row = row;
        var tables = ConfigManager.Instance;
        dish.Show(row.foodId);
        dish.Locked = locked;
        name.Text = tables.GetCfgProp(row.foodId)?.Name ?? row.name;
        effect.Text = tables.GetCfgFoodDetail(row.foodId) is { } food ? $"饱食+{food.addSatiety}　值{food.sellNum.FirstOrDefault()}香蕉" : "";
        for (int i = 0; i < MostMaterials; i++)
        {
            materials[i].Active = amounts[i].Active = !locked && i < row.needItems.Count;
            if (!materials[i].Active) continue;
            var (material, need) = row.needItems.GetAt(i);
            materials[i].Show(material);
            materials[i].Amount = "";
            amounts[i].Text = $"{UIProp.Owned(material)}/{need}";
        }
        (make.Active, unlock.Active, price.Active) = (!locked, locked, locked);
        make.Why = enough ? null : "材料不足，无法制作";
        if (!locked) return;
        (price.Currency, price.Amount) = row.costCurMap.FirstOrDefault() is { Key: { } currency, Value: var amount } ? (currency, amount) : ("M1", 0);
        price.TooDear = price.Amount > UIProp.Owned(price.Currency);
    }
}
