using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The page on which a clerk eats and rises by levels.</summary>
public sealed class ClerkFeeding : Element
{
    const int PerPage = 8, Across = 4;

    readonly Label level = new Label("", Ink.Strong, true).Box(114, 0, 180, 48), exp = new Label("", Ink.Body, true) { Align = Place.Right }.Box(588, 0, 400, 48);
    readonly Tag gain = new Tag("", Pal.Leaf).At(284, 0);
    readonly GrowthBar bar = new GrowthBar().Box(0, 62, 988, 30);
    readonly Food[] items;
    readonly Stepper quick = new Stepper(0, 0).Box(28, 78, 272, 84);
    readonly Note empty = new Note("信箱和罐头里有它爱吃的，探险也会带回来") { Align = Place.Centre }.Box(0, 128, 624, 312);
    readonly Round left, right;
    readonly Button act;
    readonly Action<int> look;

    AgentClerkData clerk = null!;
    Meal meal = null!;
    int page;

    /// <param name="look">Told which level the food would bring.</param>
    public ClerkFeeding(Action<int> look)
    {
        this.look = look;
        Add(new Heading("升级").Box(0, 0, 110, 48));
        foreach (var part in new Element[] { level, exp, gain, bar, empty }) Add(part);
        items = [.. Enumerable.Range(0, PerPage).Select(slot => new Food(() => Pick(slot), () => Drop(slot)).Box(slot % Across * 160, 128 + slot / Across * 164, 144, 148))];
        foreach (var item in items) Add(item);
        quick.OnChange = Plan;
        Add(new Planner { new Label("一次升几级", Ink.Body) { Align = Place.Centre }.Box(0, 18, 328, 48), quick, new Button("最多", OnMaxClick).Box(74, 200, 180, 84) }.Box(660, 128, 328, 312));
        Add(act = new Button("升级", LevelUp, Kind.Main) { Costs = true }.Box(264, 476, 460, 112));
        Add(left = new Round(Sign.Back, () => Leaf(-1)) { Name = "foodLeft", Sound = "page" }.At(0, 490));
        Add(right = new Round(Sign.Next, () => Leaf(1)) { Name = "foodRight", Sound = "page" }.At(904, 490));
    }

    /// <summary>The number that rises.</summary>
    public Element Level => level;

    /// <summary>The panel opens anew. From one clerk to the next the page stays.</summary>
    public void Begin() => page = 0;

    public void Show(AgentClerkData clerk)
    {
        // After a broken line he is told anew, and what was picked for him is still there.
        bool anew = this.clerk != clerk && this.clerk?.gID == clerk.gID;
        this.clerk = clerk;
        meal = new Meal(clerk, anew ? meal : null);
        Recount();
    }

    protected override void OnActivated() => this.Listen(EnumEvent.OnPropChange, OnPropChange);
    /// <summary>What was picked goes with the page.</summary>
    protected override void OnDeactivated() => meal = null!;

    void OnPropChange()
    {
        if (clerk == null) return;
        meal = new Meal(clerk, meal);
        Recount();
    }

    void Leaf(int by) { page += by; Refresh(); }

    void Pick(int slot)
    {
        if (meal.Add(page * PerPage + slot))
        {
            AudioManager.PlayCustomAudioEffect("catfood");
            Recount();
        }
        else if (meal.IsEnough) UIManager.ShowHint("已达上限");
    }

    void Drop(int slot)
    {
        meal.Clear(page * PerPage + slot);
        Recount();
    }

    /// <summary>The planner counts what was picked by hand, too.</summary>
    void Recount()
    {
        quick.Most = Math.Max(meal.MostLevels, Gain);
        quick.Value = Gain;
        Refresh();
    }

    int Gain => meal.Level - clerk._level;

    /// <summary>One drink may bring several levels: then a step is as long.</summary>
    void Plan(int levels)
    {
        bool fewer = levels < Gain;
        meal.Plan(levels);
        while (fewer && Gain > levels) meal.Plan(--levels);
        Recount();
    }

    void OnMaxClick()
    {
        if (meal.MostLevels == 0) UIManager.ShowHint("现有饮料不够升级啦..");
        else Plan(meal.MostLevels);
    }

    void Refresh()
    {
        empty.Active = meal.Food.Count == 0;
        int pages = Math.Max(1, (meal.Food.Count + PerPage - 1) / PerPage);
        page = Math.Clamp(page, 0, pages - 1);
        for (int slot = 0; slot < PerPage; slot++)
        {
            int i = page * PerPage + slot;
            if (items[slot].Active = i < meal.Food.Count) items[slot].Show(meal.Food[i].itemType, meal[i], meal.Food[i].itemNum);
        }
        left.Active = right.Active = pages > 1;
        (left.Enabled, right.Enabled) = (page > 0, page < pages - 1);

        var tables = ConfigManager.Instance;
        int reached = meal.Level, now = clerk._exp, then = now + meal.Exp;
        float Share(int value, int of) => tables.GetCfgClerkLevel(of + 1) is { } next && tables.GetCfgClerkLevel(of) is { } last ? (value - last.expTotal) / (float)(next.expTotal - last.expTotal) : 1;
        // Past a level what he has of the next one lies over a full bar.
        if (reached == clerk._level) bar.Set(Share(now, reached), Share(then, reached), Pal.Honey);
        else bar.Set(meal.IsEnough ? 1 : Share(then, reached), 1, Pal.Leaf);
        level.Text = $"{clerk._level}/{clerk.MaxLevel}级";
        (gain.Active, gain.Text) = (reached > clerk._level, Numbers.Gain(reached - clerk._level));
        int start = tables.GetCfgClerkLevel(reached)?.expTotal ?? 0;
        exp.Text = meal.IsEnough || tables.GetCfgClerkLevel(reached + 1) is not { } goal ? "已达上限" : Numbers.Part(then - start, goal.expTotal - start);
        act.Text = meal.Exp > 0 && Gain == 0 ? "喂它" : "升级";
        act.Why = meal.Exp > 0 ? null : "先挑点吃的吧";
        look(reached);
    }

    public void LevelUp()
    {
        if (meal is not { Exp: > 0 }) return;
        var (who, before) = (clerk, clerk._level);
        GameManager.network.ClerkAddExp(who.gID, meal.Picked, () =>
        {
            int level = ((AgentClerkData)who.Present)._level;
            if (level == before) { AudioManager.PlayCustomAudioEffect("cateat"); return; }
            UIManager.ShowHint($"毛球等级升到了{level}");
            AudioManager.PlayCustomAudioEffect("clerk-level");
        });
    }

    /// <summary>A food and how many of it are picked. A touch adds one, the minus takes them back.</summary>
    sealed class Food : Element
    {
        readonly UIProp prop = new();
        readonly Round none;

        public Food(Action add, Action clear)
        {
            (prop.Name, prop.Tapped, prop.Repeats, prop.Sound) = ("food", add, true, "");
            Add(prop.Fill());
            Add(none = new Round(Sign.Minus, clear).Sized(48, 48).Pin(Place.TopRight, -6, 6));
        }

        public void Show(string id, int picked, int all)
        {
            prop.Show(id);
            prop.Amount = picked > 0 ? $"{picked}/{Numbers.InCell(all)}" : Numbers.InCell(all);
            prop.Selected = none.Active = picked > 0;
        }
    }

    sealed class Planner : Part { protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 28, Pal.Sand.Light); }
}
