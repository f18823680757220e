using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>There is no free room for somebody who would like to come: shall one more be built?</summary>
static class RoomOffer
{
    /// <param name="built">Runs when the room is there.</param>
    public static void Ask(Action built)
    {
        if (StaticData.GetRoomUnlockCost(out bool enough) is not { } cost) { UIManager.ShowHint("客房已经住满了"); return; }
        var house = GameManager.selfGame.Apartment;
        int room = house.GetLockRoomIndex();
        Dialog dialog = null!;
        var build = new Button("盖好它", () => dialog.Leave(() =>
        {
            dialog.Destroy();
            GameManager.network.RoomBuild(room, () => { if (house.GetRoomData(room) != null) built(); });
        }), Kind.Main)
        { Why = enough ? null : "材料还不够" };
        dialog = new Dialog("再盖一间房", new Button("再想想", () => dialog.Close()), build)
        {
            new Label("空房都住满了。再盖一间，新住客就有地方放箱子了。") { Wrap = true, Align = Place.Centre },
            new Row(24) { Prices(cost) }.Centred(),
        };
        App.Current.Canvas(CanvasLayer.Top).Add(dialog);
    }

    static Row Prices(CfgRoom cost)
    {
        var row = new Row(32);
        foreach (var (id, amount) in cost.needCurrency) row.Add(new Price(id, amount) { TooDear = GameManager.selfGame.GetCurrency(id) < amount });
        foreach (var (id, amount) in cost.needItemMap)
        {
            var cell = Ui.Cell.Of(id).Sized(132, 132);
            cell.Amount = Numbers.Part(GameManager.selfGame._bag.GetPropAmount(id), amount);
            row.Add(cell);
        }
        return row;
    }
}
