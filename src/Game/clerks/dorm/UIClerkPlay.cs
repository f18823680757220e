using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Toys and small beds from the bag, to be put into the cats' house. Toys lie anywhere on the floor, beds have their places.</summary>
public sealed class UIClerkPlay() : ShelfPanel<UIClerkPlay>("包里没有这些", "猫船和游园会的奖品里找得到")
{
    /// <summary>Behind it stands the wall; further in front the sheet and the main panel lie.</summary>
    const float Wall = 0.9f, Edge = -5.2f;

    readonly Note _room = new("");
    Chips _tabs = null!;

    static DormData? Room => GameManager.selfGame._dorms.GetValueOrDefault(CfgDorm.Main);
    bool Beds => _tabs.Selected == 1;

    protected override Element Head => new Row { (_tabs = new Chips("玩具", "小床") { OnSelect = _ => Refresh() }), new Space(), _room };

    protected override void Appear()
    {
        if (Room == null) { UIManager.ShowHint("猫乐园还没有开放"); return; }
        if (GameRenderManager.Instance.CurrentArea is not AreaCatHouse) GameRenderManager.Instance.ShowArea(EnumArea.CatHouse);
        base.Appear();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnDormChange, Refresh);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        (GameRenderManager.Instance.CurrentArea as AreaCatHouse)?.ShowsPlaces = false;
    }

    public override void Refresh()
    {
        if (Room is not { } room) return;
        ShowThings(GameManager.game._bag.GetTypeProps(PropType.CatToy).FindAll(p => ConfigManager.Instance.GetCfgClerkItem(p.itemType)?.IsBed == Beds));
        (GameRenderManager.Instance.CurrentArea as AreaCatHouse)?.ShowsPlaces = Beds;
        _room.Text = $"乐园里 {Numbers.Part(room.items.Count, ConfigManager.Instance.GetCfgClerkRoom(room.lv)!.items)}";
    }

    protected override void Explain(string thing)
    {
        if (ConfigManager.Instance.GetCfgClerkItem(thing) is { } row) UIManager.ShowHint(row.IsBed ? $"拖到地上，毛球睡得更香，能用{row.totalValue}点体力" : $"拖到地上，毛球玩得更欢，能用{row.totalValue}点体力");
    }

    protected override bool Put(string thing, Vector2 at)
    {
        var (room, to) = (Room!, App.Current.World.Camera.ToWorld(at));
        if (room.items.Count >= ConfigManager.Instance.GetCfgClerkRoom(room.lv)!.items) { UIManager.ShowHint(ConfigManager.Instance.GetCfgClerkRoom(room.lv + 1) == null ? "乐园里放不下了，等旧的用完吧" : "乐园里放不下了，先加盖一层吧"); return false; }
        if (IsOnPaper(at) || to.Y > Wall + 1) return false;
        int pos = AreaCatHouse.PlaceFor(new(to.X, Math.Clamp(to.Y, Edge, Wall)), room);
        if (Beds)
        {
            pos = AreaCatHouse.BedPlaces.Where(p => !room.items.ContainsKey($"{p.Pos}")).OrderBy(p => Vector2.Distance(p.At, to)).FirstOrDefault().Pos;
            if (pos == 0) { UIManager.ShowHint("小床都摆满了"); return false; }
        }
        GameManager.network.DormAddSupply(thing, pos, () => AudioManager.PlayAudioEffect(AudioNameEnum.Compose));
        return true;
    }
}
