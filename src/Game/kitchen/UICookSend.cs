using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Dishes of the player, each to be carried to somebody who stands in line for one.</summary>
public sealed class UICookSend : Panel<UICookSend>
{
    const float Top = 1500, Near = 400;

    Shelf _items = null!;
    Empty _empty = null!;

    protected override Element View() => new Element
    {
        new Round(Sign.Back, Close) { Name = "back", Sound = "back" }.At(28, 34),
        new Sheet(Top)
        {
            new Strong("端给排队的人"),
            (_items = new Shelf { OnTap = _ => UIManager.ShowHint("拖到排队的人身上，他就吃上了"), OnDrop = Serve }),
            (_empty = new Empty("小吃都端完了", "去厨房再做几份吧")),
        },
    }.Fill();

    protected override void OnActivated()
    {
        base.OnActivated();
        UIApartment.Dismiss();
        OnBack(Close);
        this.Listen(EnumEvent.OnPropChange, Refresh);
        this.Listen(EnumEvent.OnAreaChange, Close);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        UIApartment.Show(CanvasLayer.Normal);
    }

    public override void Refresh()
    {
        var dishes = GameManager.game._bag.GetTypeProps(PropType.LodgerSnack);
        _items.Show(dishes, []);
        (_items.Active, _empty.Active) = (dishes.Count > 0, dishes.Count == 0);
    }

    /// <summary>Who else stands near wants nothing.</summary>
    static bool Serve(string dish, Vector2 at)
    {
        var waiting = People.All.Where(f => f._data.state == AgentData.State.FoodWait).Select(f => (Who: f._data.template, Far: Vector2.Distance(at, App.Current.World.Camera.ToScreen(f.Position)))).Where(f => f.Far <= Near).ToList();
        if (at.Y > Top || waiting.Count == 0) return false;
        GameManager.network.CookEat(waiting.MinBy(f => f.Far).Who, dish);
        return true;
    }
}
