using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Asks once more before a parcel goes, and tells what has become of it.</summary>
public sealed class UIPostalMessage : Panel<UIPostalMessage, (string Fid, List<string> Items, bool Fast)>
{
    static readonly Dictionary<ExpressRetEnum, string> refusals = new()
    {
        [ExpressRetEnum.EXPRESS_IS_FULL] = "快递站容量已满，明天再来吧",
        [ExpressRetEnum.NOT_FRIEND] = "对方不是你的好友",
        [ExpressRetEnum.ITEM_CANNOT_EXPRESS] = "该物品不可快递",
        [ExpressRetEnum.CURRENCY_NOT_ENOUGH] = "货币不足",
        [ExpressRetEnum.ITEM_NOT_ENOUGH] = "物品不足",
        [ExpressRetEnum.FRIEND_MAIL_CAP_NOT_ENOUGH] = "好友的邮件空间不足",
    };

    readonly Print _way = new();
    readonly Label _text = new("", Ink.Strong, true) { Align = Place.Centre };
    readonly Note _friend = new() { Align = Place.Centre };
    readonly Postcard _words = new();
    /// <summary>It has been sent, and nobody knows yet whether it was taken.</summary>
    bool _waitingRespond;
    internal bool Sends => _waitingRespond;
    /// <summary>For whom the words were written: whoever goes back for another thing finds them again.</summary>
    string _to = "";

    protected override Element View() => new Dialog("寄出去", new Button("再想想", Close), new Button("寄出", OnConfirmClick, Kind.Main) { Costs = true })
    {
        _way.Sized(440, 240).Centred(),
        _text.Centred(),
        _friend.Centred(),
        _words,
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<int>(EnumEvent.OnPostalListenResult, OnListenPostRet);
    }

    protected override void Begin()
    {
        _waitingRespond = false;
        if (_to != What.Fid) (_to, _words.Text) = (What.Fid, "");
    }

    public override void Refresh()
    {
        _way.Source = What.Fast ? "post/way-fast" : "post/way-slow";
        _text.Text = $"是否使用{(What.Fast ? "立即达" : "隔日达")}邮寄包裹?";
        _friend.Text = GameManager.selfGame._social.GetFriend(What.Fid) is { } friend ? $"{What.Items.Count} 件东西，{(What.Fast ? "现在就到" : "明天到")}{UIFriendItem.NameOf(friend)}手里" : "";
    }

    public override void Close() { if (!_waitingRespond) base.Close(); }

    void OnConfirmClick()
    {
        if (_waitingRespond) return;
        // Without any line nothing is sent, and nothing waits.
        _waitingRespond = !GameManager.network._failed;
        GameManager.network.ExpressItems(What.Fast, What.Fid, What.Items, _words.Text.Trim(),
            // A line that broke may have taken the answer along: only a parcel that was accepted is not answered again.
            done: () => { if (_waitingRespond) OnListenPostRet((int)ExpressRetEnum.SUCCESS); }, ended: () => _waitingRespond = false);
    }

    void OnListenPostRet(int ret)
    {
        _waitingRespond = false;
        if (refusals.TryGetValue((ExpressRetEnum)ret, out var why)) UIManager.ShowHint(why, 3);
        if (ret != (int)ExpressRetEnum.SUCCESS) return;
        _to = "";
        Close();
        EventController.Invoke(EnumEvent.OnPostalAfterSend);
    }
}
