using Lamplight.Rules;
using Step = Lamplight.Game.WeddingData.Step;

namespace Lamplight.Game;

public sealed class WED_ITEM_ALL_Handler : HouseHandler<WED_ITEM_ALL_Data>
{
    protected override void Handle(WED_ITEM_ALL_Data d)
    {
        var game = GameManager.selfGame;
        var before = game.WeddingState;
        // Who is on his way out has moved out already.
        bool left = game._curWedding is { lodger1: not "" } wedding && new[] { wedding.lodger1, wedding.lodger2 }.Any(l => House.LodgerGet(l, true) == null);
        bool paid = game._curWedding is { ring: not "" };
        (game._curWedding ??= new()).Init(d);
        var now = game.WeddingState;
        if (now == Step.None) GameManager.storage.NoteWedding("", "");
        if (before != Step.None && now == Step.None && left) UIManager.ShowHint("有一位新人搬走了，" + (paid ? "婚礼的钱都退回来了" : "婚礼不办了"), 3);
        else if (before == Step.OnGoing && now != Step.OnGoing) UIManager.ShowHint("婚礼结束了", 3);
        House.ProceedWedding();
        EventController.Invoke(EnumEvent.OnWeddingChange);
        if (before == Step.Ring && now == Step.Propose) UIWishNew.Show(game._curWedding.Proposal.Key);
    }
}

public sealed class WED_COUPLE_ALL_Handler : NetworkHandler<WED_COUPLE_ALL_Data>
{
    protected override void Handle(WED_COUPLE_ALL_Data d)
    {
        GameManager.selfGame._weddings = d.couples;
        EventController.Invoke(EnumEvent.OnWeddingChange);
    }
}

public sealed class WED_COUPLE_ADD_Handler : NetworkHandler<WED_COUPLE_Data>
{
    protected override void Handle(WED_COUPLE_Data d)
    {
        GameManager.selfGame._weddings.Add(d);
        EventController.Invoke(EnumEvent.OnWeddingChange);
    }
}

partial class StorageData
{
    /// <summary>Who has been told of the preparations for the present wedding, and whose proposal has been shown.</summary>
    public string _wedPrepare = "", _wedPropose = "";

    internal void NoteWedding(string prepare, string propose)
    {
        if ((prepare, propose) == (_wedPrepare, _wedPropose)) return;
        (_wedPrepare, _wedPropose) = (prepare, propose);
        Save();
    }
}

partial class NetworkManager
{
    public void WedBegin(Action done) => Request("WED_BEGIN", done: done);
}
