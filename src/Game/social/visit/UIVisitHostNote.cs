using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The guest book: who was here, and the eggs that were left, to be opened one after the other.</summary>
public sealed class UIVisitHostNote : Panel<UIVisitHostNote>
{
    const int Log = 0;

    sealed record Egg(string Fid, string Id, string Giver, string Words, int Place);

    readonly Picture _head = new Picture().Sized(924, 260);
    readonly Note _left = new();
    readonly Foot _foot = new();
    Tabs _tabs = null!;
    ListView<GuestLine> _scrollMsg = null!;
    GridView<EggCell> _scrollEgg = null!;
    Empty _noGuests = null!, _noEggs = null!;
    List<VisitLogData> _msgData = [];
    List<Egg> _eggData = [];
    Opening? _opening;

    static GameData Own => GameManager.selfGame;

    protected override Element View() => new Window("留言簿")
    {
        (_tabs = new Tabs("谁来过", "收到的蛋") { OnSelect = _ => ShowTab() }),
        _head,
        _left,
        (_scrollMsg = new ListView<GuestLine> { OnFill = (line, i) => line.Show(_msgData[i]), Gap = 16 }),
        (_scrollEgg = new GridView<EggCell>(3) { OnFill = (cell, i) => cell.Show(_eggData[i].Id, _eggData[i].Giver, _eggData[i].Words), OnTap = OnEggClick }),
        (_noGuests = new Empty("还没有人来过", "邻居得空了，就会来坐坐", "visit/empty-guests")),
        (_noEggs = new Empty("窝里还没有蛋", "客人有时会留下一个", "visit/empty-eggs")),
        _foot,
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnVisitGiftChange, EnumEvent.OnSocialFriendAdd, EnumEvent.OnSocialFriendDel);
    }

    protected override void Begin()
    {
        _opening?.Destroy();
        _tabs.Selected = Log;
        foreach (var guest in GameManager.storage.GetChannelChat(ChatMsgData.Note)) GameManager.storage.ClearUnread(guest.fid, ChatMsgData.Note);
        EventController.Invoke(EnumEvent.OnChatNoteChange);
        GameManager.network.VisitLogSet();
    }

    void ShowTab()
    {
        if (_tabs.Selected == Log) GameManager.network.VisitLogSet();
        Refresh();
    }

    public override void Refresh()
    {
        bool log = _tabs.Selected == Log;
        _msgData = [.. Own._visitLog.OrderByDescending(l => l.ms)];
        _eggData = [.. from gift in Own._visitGifts from kind in gift.gift from egg in kind.Value.Select((words, i) => (words, i)) select new Egg(gift.fid, kind.Key, gift.nm, egg.words, egg.i)];
        int count = log ? _msgData.Count : _eggData.Count;
        _tabs[1].Dot = _eggData.Count > 0;
        _head.Source = log ? "visit/head-guests" : "visit/head-eggs";
        _foot.Topic = log ? "guests" : "eggs";
        _left.Text = log ? "" : Own._visitGiftOpenNum > 0 ? $"点一个蛋打开，剩余次数:{Own._visitGiftOpenNum}" : "今天的蛋开完了，剩下的明天再开";
        _left.Active = !log && count > 0;
        (_scrollMsg.Active, _noGuests.Active, _scrollEgg.Active, _noEggs.Active) = (log && count > 0, log && count == 0, !log && count > 0, !log && count == 0);
        if (log) _scrollMsg.Reload(count);
        else _scrollEgg.Reload(count);
    }

    // ---- eggs -------------------------------------------------------------------------------------

    void OnEggClick(EggCell cell)
    {
        int i = _scrollEgg.IndexOf(cell);
        if (i < 0 || i >= _eggData.Count) return;
        Add(_opening = new Opening(_eggData[i].Id, _eggData[i].Giver, _eggData[i].Words, OpenEgg(_eggData[i])));
    }

    /// <summary>Cracks the egg; null when the player may only read what came with it.</summary>
    static Action<Action>? OpenEgg(Egg egg) => Own._visitGiftOpenNum < 1 ? null : ended => GameManager.network.VisitGiftOpen(egg.Fid, egg.Id, egg.Place, ended);
}
