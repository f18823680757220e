using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Dishes of the player, each to be carried to somebody who stands in line for one.</summary>
public sealed class UICookSend() : ShelfPanel<UICookSend>("小吃都端完了", "去厨房再做几份吧")
{
    const float Near = 400;

    protected override Element Head => new Strong("端给排队的人");

    public override void Refresh() => ShowThings(GameManager.game._bag.GetTypeProps(PropType.LodgerSnack));

    protected override void Explain(string dish) => UIManager.ShowHint("拖到排队的人身上，他就吃上了");

    /// <summary>Who else stands near wants nothing.</summary>
    protected override bool Put(string dish, Vector2 at)
    {
        var waiting = People.All.Where(f => f._data.state == AgentData.State.FoodWait)
            .Select(f => (Who: f._data.template, Far: Vector2.Distance(at, App.Current.World.Camera.ToScreen(f.Position)))).Where(f => f.Far <= Near).ToList();
        if (IsOnPaper(at) || waiting.Count == 0) return false;
        if (GameManager.game._cookMoney >= EAT_DROP_Data.Full)
        {
            UIManager.ShowHint("柜台上的香蕉堆满了，先收起来吧", 3);
            return false;
        }
        GameManager.network.CookEat(waiting.MinBy(f => f.Far).Who, dish);
        return true;
    }
}
