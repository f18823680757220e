using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Who he is, and what makes him glad.</summary>
sealed class LodgerInfo : Column
{
    const float Side = 132;

    readonly Paragraph about = new();
    readonly Strong birth = new(), star = new();
    readonly Row foods = new(), gifts = new(), tags = new(12);

    public LodgerInfo() : base(20)
    {
        Add(about);
        Add(new Card(padding: 20, gap: 16) { new Note("生日"), birth, new Space(), new Note("星座"), star, new Space() });
        Add(new Heading("爱吃的"));
        Add(foods);
        Add(new Heading("收到会高兴的"));
        Add(gifts);
        Add(new Heading("有空就去做的"));
        Add(tags);
    }

    public void Show(CfgLodger row)
    {
        var tables = ConfigManager.Instance;
        (about.Text, birth.Text, star.Text) = (row.Description, row.BirthDay, tables.GetCfgStar(row.star)?.Name ?? "");
        Fill(foods, row.food);
        Fill(gifts, [.. row.exSpecialItems, .. row.exNormalItems]);
        tags.Refill();
        foreach (var tag in row.tag.Select(tables.GetCfgLodgerTag).OfType<CfgLodgerTag>())
        {
            if (tag.res != "") tags.Add(new Picture(tag.res).Sized(48, 48));
            tags.Add(new Strong(tag.Name));
            tags.Add(new Space(16));
        }
    }

    static void Fill(Row row, List<string> things)
    {
        row.Refill(things.Select(id =>
        {
            var cell = new UIProp().Sized(Side, Side);
            cell.Show(id);
            cell.Tapped = cell.ShowPropDetail;
            return cell;
        }));
    }
}

/// <summary>What he means to do in the four parts of the day, and the habits that the player has found out.</summary>
sealed class LodgerSchedule : Column
{
    readonly Paragraph[] parts = [new(), new(), new(), new()];
    readonly Heading found = new("特殊行为");
    readonly Column habits = new(12);

    public LodgerSchedule() : base(16)
    {
        Add(new Heading("一天的打算", "打算归打算"));
        foreach (var part in parts) Add(new Card(padding: 20) { part });
        Add(found);
        Add(habits);
    }

    public void Show(CfgLodger row)
    {
        for (int i = 0; i < parts.Length; i++) parts[i].Text = row.Schedule[i];
        var all = ConfigManager.Instance.GetCfgLodgerSpeicalActions(row.id);
        bool IsKnown(CfgLodgerSpeicalAction habit) => GameManager.game._switchData.IsTargetSwitchUnlocked(habit.id);
        found.Active = all.Count > 0;
        found.Note = $"见过 {all.Count(IsKnown)}/{all.Count}";
        habits.Refill();
        foreach (var habit in all.OrderBy(IsKnown))
            habits.Add(new Card(IsKnown(habit) ? Pal.Mint : Pal.Sand, padding: 20) { new Label(habit.Text("text")) { Colour = IsKnown(habit) ? Pal.Ink : Pal.Muted },
                new Space(), new Note(IsKnown(habit) ? "见过了" : "还没遇上") });
    }
}
