using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The seeds of the player below the wishing tree. He hangs them on it.</summary>
public sealed class UIWishingTree() : ShelfPanel<UIWishingTree>("还没有心愿花籽", "常去住客的房间里看看吧", top: 1530)
{
    const float Small = 1.8f, Large = 1.6f;
    /// <summary>Where the middle of the tree comes to stand.</summary>
    const float Middle = 860;
    /// <summary>So near to a place a seed may be let go beside the tree, in units of the view.</summary>
    const float Near = 200;

    readonly Plaque _count = new("");
    Button _btnUpgrade = null!;

    static AreaRoof? Roof => GameRenderManager.Instance.CurrentArea as AreaRoof;

    protected override Element Head => new Row { new Strong("把种子拖到树上"), new Space(), (_btnUpgrade = new Button("让树长高", UIWishingTreeUpgrade.Offer, icon: "signs/arrow-up")).Sized(0, 68) };

    protected override Element View()
    {
        var view = base.View();
        _corners.Add(_count.At(140, 34));
        return view;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnWishTreeRefresh, EnumEvent.OnWishTreeUnlock);
        // After a broken line nobody tells of single places.
        this.Listen(OnGrown, EnumEvent.OnWishTreeRefresh, EnumEvent.OnWishTreeUnlock);
        // A finger beside a seed would push the tree out of sight.
        GameRenderManager.Instance._areaDrag = false;
    }

    /// <summary>It may have new places, and needs more room then.</summary>
    static void OnGrown()
    {
        Mark(true);
        if (Roof is { } roof) Look(roof.Tree.X, 1);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        GameRenderManager.Instance._areaDrag = true;
        Mark(false);
        Look(App.Current.World.Camera.Position.X, 0);
    }

    protected override void Begin()
    {
        if (Roof is not { } roof) { Close(); return; }
        float from = App.Current.World.Camera.Position.X;
        Tween.Number(this, 0, 1, Motion.Less ? 0 : 0.3f, part => Look(from + (roof.Tree.X - from) * part, part));
        Mark(true);
    }

    /// <summary>The nearer the view, the higher stands the tree.</summary>
    static void Look(float x, float part)
    {
        var camera = App.Current.World.Camera;
        float zoom = 1 + ((Roof?.Buds.Count() > 5 ? Large : Small) - 1) * part, half = Engine.View.Height / 2 / World.Unit;
        GameRenderManager.Instance.ResetCamera(x);
        camera.HalfHeight = half / zoom;
        // So near, the view may go further to the ends.
        if (part > 0) camera.Position.X = x;
        if (Roof is { } roof) camera.Position.Y = part * (roof.Tree.Y + (Middle - Engine.View.Height / 2) / World.Unit / zoom);
    }

    protected override void OnWindowChange() { if (Roof is { } roof) Look(roof.Tree.X, 1); }

    static void Mark(bool planting)
    {
        foreach (var bud in Roof?.Buds ?? []) bud.Planting = planting;
        // What it says stands above.
        Roof?.HideSign(planting);
    }

    public override void Refresh()
    {
        _count.Text = $"心愿树:{Roof?.Count}";
        _btnUpgrade.Active = Roof?.Next != null;
        // The last one is still in the hand.
        if (_shelf.Carried is { Length: > 0 } carried && GameManager.game._bag.GetPropAmount(carried) == 0) return;
        ShowThings(GameManager.game._bag.GetTypeProps(PropType.WishSeed));
    }

    protected override void Explain(string seed)
    {
        if (ConfigManager.Instance.GetCfgPropWishSeed(seed) is not { } row) return;
        string wish = row.wishType switch { 1 => "会有人想要一样东西", 2 => "会有人想和谁更熟一点", _ => "会有人想亲手做一件东西" };
        UIManager.ShowHint($"{row.plantSecs / 60}分钟后开花，{wish}");
    }

    /// <summary>It goes to the nearest place; where something hangs already, to the first free one.</summary>
    protected override bool Put(string seed, Vector2 at)
    {
        if (Roof is not { } roof) return false;
        var buds = roof.Buds.ToList();
        var nearest = buds.MinBy(DistanceOf)!;
        if ((nearest.IsFree ? nearest : buds.Find(b => b.IsFree)) is not { } free)
        {
            UIManager.ShowHint("心愿树挂满了", 3);
            return false;
        }
        if (DistanceOf(nearest) > Near && !roof.IsOnTree(App.Current.World.Camera.ToWorld(at))) return false;
        AudioManager.PlayAudioEffect(AudioNameEnum.WishStart);
        GameManager.network.WishSeedAdd(buds.IndexOf(free) + 1, seed);
        return true;

        float DistanceOf(WishBud bud) => Vector2.Distance(at, App.Current.World.Camera.ToScreen(bud.WorldPosition));
    }
}
