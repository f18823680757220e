using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A recipe: the dish, what it is worth, what it takes, who loves it, and a button to cook or learn it.</summary>
public sealed class UICookBookItem : Part
{
    const float Low = 176, High = 216, Unfolded = 316;
    const int MostMaterials = 4;

    readonly UIProp dish = new();
    readonly Strong name = new();
    readonly Note word = new(), helps = new(), left = new() { Bold = true };
    readonly Picture worth = new Picture().Sized(40, 40), state = new Picture().Sized(44, 44);
    readonly Label value = new("", Ink.Note, true);
    readonly UICookBookMat[] materials = [.. Enumerable.Range(0, MostMaterials).Select(_ => new UICookBookMat())];
    readonly Row needs = new(26);
    readonly Price price = new() { Due = true };
    readonly Button make, unlock;
    readonly Button? most;
    readonly Unfold unfold;
    readonly Fans fans = new();
    CfgFood row = new();
    bool locked;

    /// <param name="cookMost">Cooks as much as there is for it; then the other button goes on while it is held down.</param>
    public UICookBookItem(Action<CfgFood> cook, Action<CfgFood> learn, Action<CfgFood>? expand, string verb, Action<CfgFood>? cookMost = null)
    {
        dish.Tapped = () => { if (dish.Locked) learn(row); else dish.ShowPropDetail(); };
        Add(dish.Box(20, 18, 140, 140));
        Add(new Row(10) { name, new Space(6), word, worth, value, new Space(6), state, helps }.At(186, 22));
        foreach (var material in materials) needs.Add(material);
        Add(needs.Around(Place.Left).At(180, 116));
        Add(price.Pin(Place.TopRight, -30, 16));
        Add(left.Pin(Place.TopRight, -28, 24));
        Add((make = new Button(verb, () => cook(row)) { Repeats = cookMost != null }).Box(764, 70, 200, 88));
        if (cookMost != null) Add((most = new Button("最多", () => cookMost(row))).Box(636, 80, 112, 68));
        Add((unlock = new Button("学会", () => learn(row))).Box(764, 74, 200, 84));
        Add((unfold = new Unfold(() => expand?.Invoke(row))).Box(20, 160, 260, 48));
        Add(fans.Box(20, 206, 948, 92));
    }

    public static float HeightOf(CfgFood row, bool locked, bool expanded) => locked || row.foodType != CfgFood.Snack ? Low : expanded ? Unfolded : High;

    public override string Says => name.Text;
    protected override System.Numerics.Vector2 Natural => new(0, High);
    protected override float Spill => 4;

    /// <param name="have">How much of a material there is for it.</param>
    public void Show(CfgFood row, bool locked, Func<string, int> have, bool expanded = false)
    {
        int portions = row.needItems.Min(m => have(m.Key) / m.Value);
        (this.row, this.locked) = (row, locked);
        var tables = ConfigManager.Instance;
        var food = tables.GetCfgFoodDetail(row.foodId);
        bool snack = row.foodType == CfgFood.Snack;
        // What guests get stays a surprise until it is learnt.
        dish.Locked = locked && !snack;
        dish.Show(dish.Locked ? "" : row.foodId);
        (make.Name, unlock.Name) = ("make-" + row.foodId, "learn-" + row.foodId);
        (dish.Amount, dish.Alpha) = ("", locked && snack ? 0.6f : 1);
        name.Text = tables.GetCfgProp(row.foodId)?.Name ?? row.name;
        (word.Text, worth.Source, value.Text) = snack ? ("卖", Ink.Icon(food?.sellCur ?? ""), $"{food?.sellNum.FirstOrDefault()}") : ("", "signs/heart-full", $"+{food?.addFavour}");
        var helped = snack ? null : tables.GetCfgStateBuff(food?.debuff ?? "");
        (state.Source, helps.Text, state.Active, helps.Active, word.Active) = (helped?.rsrc ?? "", helped == null ? "" : $"对{helped.Name}有用", helped != null && !locked, helped != null, snack);
        for (int i = 0; i < MostMaterials; i++)
        {
            materials[i].Active = i < row.needItems.Count;
            if (materials[i].Active) materials[i].Show(row.needItems.GetAt(i).Key, row.needItems.GetAt(i).Value, have);
        }
        (make.Active, left.Active, unlock.Active, price.Active) = (!locked, !locked, locked, locked);
        (unfold.Active, unfold.Open, fans.Active) = (!locked && snack, expanded, !locked && snack && expanded);
        if (fans.Active) fans.Show(row.foodId);
        (left.Text, left.Colour) = portions > 0 ? ($"还能做 {Numbers.Of(portions)}", Pal.Muted) : ("材料不够", Pal.Brick.Dark);
        make.Why = portions > 0 ? null : "材料不足，无法制作";
        most?.Active = !locked && portions > 1;
        // Where there is much of everything it would reach under the buttons.
        needs.Arrange();
        needs.Scale = new(Math.Min(1, ((most is { Active: true } ? 636 : 764) - 196) / needs.Width));
        price.Of = row;
        if (locked) (price.Currency, price.Amount) = row.costCurMap.FirstOrDefault() is { Key: { } currency, Value: var amount } ? (currency, amount) : (Coins.Bananas, 0);
        Changed();
    }

    protected override void Paint(SKCanvas c)
    {
        Ink.Fill(c, Rect, 30, locked ? Pal.Sand.Light : Pal.Cream.Light);
        Ink.Rim(c, Rect, 30, locked ? Pal.Sand.Dark : Pal.Ink);
    }

    sealed class Unfold(Action tapped) : Control
    {
        public bool Open { get; set => Show(ref field, value); }
        public override string Says => Open ? "收起" : "谁爱吃";

        protected override void OnCreated()
        {
            base.OnCreated();
            Tapped = tapped;
        }

        protected override void Paint(SKCanvas c)
        {
            Ink.Sign(c, (Open ? Sign.Up : Sign.Down).Path, Ink.Around(70, Height / 2, 30, 30), Pal.Muted, 13);
            Ink.Text(c, Says, 96, Height / 2, Ink.Note, Pal.Muted);
        }
    }

    /// <summary>The lodgers of the house who love a dish; of many only the faces.</summary>
    sealed class Fans : Card
    {
        const int Named = 3, Most = 8;

        readonly Label word = new("爱吃的人", Ink.Body, true);
        readonly Note nobody = new("住客里还没有");
        readonly Avatar[] faces = [.. Enumerable.Range(0, Most).Select(_ => new Avatar { Tone = Pal.Sky })];
        readonly Label[] names = [.. Enumerable.Range(0, Most).Select(_ => new Label("", Ink.Note, true))];
        readonly Row[] fans;

        public Fans() : base(padding: 8)
        {
            Add(new Space(1));
            Add(word);
            Add(nobody);
            fans = [.. faces.Zip(names, (face, name) => new Row(12) { face.Sized(76, 76), name })];
            foreach (var fan in fans) Add(fan);
        }

        public void Show(string food)
        {
            var lovers = GameManager.game.Apartment.GetAllLiveInLodgers().Where(l => l.LodgerConfig.food.Contains(food)).Take(Most).ToList();
            nobody.Active = lovers.Count == 0;
            for (int i = 0; i < Most; i++)
            {
                fans[i].Active = i < lovers.Count;
                names[i].Active = lovers.Count <= Named;
                if (i >= lovers.Count) continue;
                faces[i].Face = lovers[i].Face;
                names[i].Text = lovers[i].Name;
            }
        }
    }
}

/// <summary>A material: how much there is of what a portion needs. A touch tells where to get it.</summary>
public sealed class UICookBookMat : Control
{
    readonly Picture mat = new Picture().Box(0, 0, 60, 60);
    string id = "", need = "";
    int there;
    internal bool Enough { get; private set; }

    public UICookBookMat()
    {
        Add(mat);
        Tapped = () => UIBagItem.Show(id);
    }

    string There => Numbers.Brief(there);
    public override string Says => $"{There}/{need}";
    protected override System.Numerics.Vector2 Natural => new(68 + Ink.Width(There, Ink.Note, true) + Ink.Width("/" + need, Ink.Note), 60);

    public bool Show(string material, int need, Func<string, int> have)
    {
        (id, this.need, there) = (material, $"{need}", have(material));
        Enough = there >= need;
        mat.Source = Ink.Icon(material);
        Changed();
        return Enough;
    }

    protected override void Paint(SKCanvas c)
    {
        float x = 68 + Ink.Width(There, Ink.Note, true);
        Ink.Text(c, There, 68, Height / 2, Ink.Note, Enough ? Pal.Ink : Pal.Brick.Dark, true);
        Ink.Text(c, "/" + need, x, Height / 2, Ink.Note, Pal.Muted);
    }
}
