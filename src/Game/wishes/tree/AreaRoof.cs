using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The roof with the wishing tree. It has the colours of the season and grows with its places.</summary>
public sealed class AreaRoof : AreaScene
{
    static readonly string[] seasons = ["chun", "xia", "qiu", "dong"];

    const int MostRibbons = 6;
    /// <summary>Where ribbons are tied to the small tree and to the larger ones.</summary>
    static readonly string[][] knots = [.. Enumerable.Range(1, 2).Select(size => Enumerable.Range(0, MostRibbons).Select(i => $"ribbon-{size}-{i}").ToArray())];
    /// <summary>From its knot to the middle of a ribbon.</summary>
    static readonly Vector2 hangs = new(0, -0.32f);
    /// <summary>The wind moves them less than that. A light that went along would have the whole night mixed anew in every frame.</summary>
    const float Swing = 0.08f;

    readonly List<WishBud> buds = [];
    /// <summary>Ribbons with old wishes glow by night.</summary>
    readonly Lamp[] ribbons = [.. Enumerable.Range(0, MostRibbons).Select(_ => new Lamp("lights/soft") { Scale = new(0.16f), Radius = 120 })];
    readonly Wish up;
    readonly LockSign price = new();

    public AreaRoof() : base(EnumArea.Roof)
    {
        for (int pos = 1; pos <= File.slots[^1].Length; pos++)
        {
            buds.Add(new WishBud(pos));
            Add(buds[^1]);
        }
        foreach (var ribbon in ribbons) Add(ribbon);
        up = new Wish("signs/arrow-up", OnTreeUpgradeClick) { Name = "tree-up" };
        var sign = this["sign"]!;
        var board = new Board { up.Pin(Place.Bottom) }.At(sign.Position.X, sign.Position.Y + 1.45f);
        board.Depth = -4;
        board.SetLayer(RenderLayer.NightVisible);
        Add(board);
        Add(LockSign.Stand(sign.Position.X, sign.Position.Y + 1.75f, price, OnTreeClick));
    }

    static GameData Game => GameManager.game;
    static string Season => seasons[Game._time.Month % seasons.Length];
    /// <summary>What opens the tree.</summary>
    static CfgShopGoods? Goods => ConfigManager.Instance.GetCfgShopGoodsByReward("S1,M0007");

    /// <summary>From 0; each level has more places than the one before.</summary>
    int Level => Math.Max(0, File.slots.FindLastIndex(places => places.Length <= Game._wishTreePos.Count));
    int Places => File.slots[Level].Length;

    public string Count => $"{Game._wishTreeData.Count}/{Places}";
    public IEnumerable<WishBud> Buds => buds.Take(Places);
    internal void HideSign(bool hidden) => this["sign"]!.Hidden = up.Above<Board>()!.Hidden = hidden;
    /// <summary>The middle of the tree.</summary>
    public Vector2 Tree => this["tree"]!.Position + new Vector2(0, 3);
    /// <param name="at">A point of the scene.</param>
    internal bool IsOnTree(Vector2 at) => this["tree"]!.Touch is { } tree && Vector2.Abs(at - tree.WorldPosition - tree.Centre) is var way && way.X <= tree.Size.X / 2 && way.Y <= tree.Size.Y / 2;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnWishTreeRefresh, RefreshTree);
        this.Listen(EnumEvent.OnWishTreeUnlock, Grow);
        this.Listen(EnumEvent.OnCurrencyChange, RefreshTreeUpgrade);
    }

    public override void Refresh()
    {
        base.Refresh();
        // Who works in the house does not lie here at the same time.
        Windows.First(w => w.Thing.name == "nap").Hidden = Game.Apartment.ClerkOfKind("C103") != null;
        RefreshTree();
    }

    public override void Light(float strength)
    {
        base.Light(strength);
        foreach (var bud in buds) bud.Shine(strength);
        var tree = this["tree"]!;
        var figure = strength > 0 && Game.IsWishTreeOpen ? tree.Look as Figure : null;
        for (int i = 0; i < ribbons.Length; i++)
        {
            var knot = figure?.Mark(knots[Math.Min(Level, knots.Length - 1)][i]);
            ribbons[i].Shine(knot == null ? 0 : strength);
            if (knot is { } at && tree.Position + at + hangs is var place && Vector2.Distance(ribbons[i].Position, place) > Swing) ribbons[i].Position = place;
        }
    }

    void RefreshTree()
    {
        bool open = Game.IsWishTreeOpen;
        this["tree"]!.State = open ? $"{Season}{Level + 1}" : "default";
        bool forSale = price.Above<Board>()!.Active = !open && GameManager.SelfSave;
        if (forSale) price.Show(Goods);
        this["sign"]!.Write(open ? $"心愿树:{Count}" : "心愿树", Pal.Ink);
        for (int i = 0; i < buds.Count; i++)
        {
            buds[i].Active = open && i < Places;
            if (!buds[i].Active) continue;
            buds[i].Position = new(File.slots[Level][i][0], File.slots[Level][i][1]);
            buds[i].Refresh();
        }
        RefreshTreeUpgrade();
    }

    // ---- growing ----------------------------------------------------------------------------------

    void RefreshTreeUpgrade()
    {
        up.Active = GameManager.SelfSave && Game.IsWishTreeOpen && Next != null;
        if (up.Active) up.Icon = Next!.Sign;
    }

    /// <summary>How many wishes hang on it at most, now and a level later.</summary>
    internal (int Now, int Then) Room => (Places, File.slots[Math.Min(Level + 1, File.slots.Count - 1)].Length);

    /// <summary>All places that the next level has more.</summary>
    internal Upgrade? Next
    {
        get
        {
            if (Level + 1 >= File.slots.Count) return null;
            int places = File.slots[Level + 1].Length;
            var rows = ConfigManager.Instance._cfgTree.FindAll(t => t.slot <= places && !Game._wishTreePos.Contains(t.slot));
            return rows.Count == 0 ? null : new("心愿树升级", "", done =>
            {
                foreach (var row in rows) GameManager.network.WishTreeUnlock(row.slot, row == rows[^1] ? done : null);
            })
            {
                Figure = ("wishtree", $"{Season}{Level + 2}"),
                Act = "浇灌",
                Desc = rows[^1].Text("descLv"),
                AptLevel = rows.Max(t => t.aptLevel),
                Cost = rows.SelectMany(t => t.costCurMap).GroupBy(c => c.Key, (id, costs) => KeyValuePair.Create(id, costs.Sum(c => c.Value))),
            };
        }
    }

    void OnTreeUpgradeClick() { if (Next is { } upgrade) UIUnlock.Show(upgrade); }

    /// <summary>With the last place of a level the tree shoots up.</summary>
    void Grow()
    {
        if (Places != Game._wishTreePos.Count || this["tree"]!.Look is not Figure { Player: { } tree }) { RefreshTree(); return; }
        tree.Event += e => { if (e == "swap") RefreshTree(); };
        tree.Play(0, "shengji", loop: false);
    }

    // ---- touches ----------------------------------------------------------------------------------

    protected override bool IsOfHost(Fixture thing) => thing.Thing.call == nameof(OnTreeClick);

    public void OnTreeClick()
    {
        if (!GameManager.SelfSave) UIManager.ShowHint("这是别人家的心愿树，看看就好");
        else if (Game.IsWishTreeOpen) UIWishingTree.Show();
        else Unlocks.Ask(Goods);
    }
}
