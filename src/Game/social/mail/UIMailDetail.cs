using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A letter, and what lies in it.</summary>
public sealed class UIMailDetail : Panel<UIMailDetail, string>
{
    const float Wide = 800, CellSide = 156, CellGap = 12, Rim = 6, Edge = 32;

    readonly LetterPaper _paper = new();
    readonly ListView<Cell> _things;
    readonly Note _left = new();
    Column _words = null!;
    Card _goRewardContent = null!;
    Button _btnGetReward = null!, _btnDelet = null!, _btnThank = null!;
    MailData _data = new();
    List<PropData> _rewards = [];

    public UIMailDetail() => _things = new(make: () => new Cell().Sized(CellSide, CellSide), sideways: true) { Gap = CellGap, Padding = Rim, OnFill = ShowThing };

    protected override Element View()
    {
        _paper.Add((_goRewardContent = new Card(gap: 40, padding: Edge) { _things, (_words = new Column(10) { new Strong("信里夹着"), _left }) }).Box(86, 926, Wide, 224));
        _paper.Add((_btnDelet = new Button("扔掉", OnDeleteMail) { Costs = true }).Box(86, 1174, 260, 112));
        _paper.Add((_btnThank = new Button("去道谢", OnThankClick, icon: "signs/friends")).Box(370, 1174, 516, 112));
        _paper.Add((_btnGetReward = new Button("收下", OnGetReward, Kind.Main)).Box(228, 1174, 516, 112));
        return _paper;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnMailRefresh, Refresh);
    }

    protected override void Begin() => _things.Offset = default;

    public override void Refresh()
    {
        var box = GameManager.selfGame._mails;
        // After a new login the box comes a little later.
        if (box.all.Find(m => m.mid == What) is { } letter) _data = letter;
        else if (box.mid != "") { Expire(); return; }
        bool gift = _data.HaveReward(), waits = _data.IsRewardPending();
        _paper.Write(_data.Title, _data.Text, $"{_data.Sender}  {_data.Came}", gift ? 6 : 9);
        _goRewardContent.Active = gift;
        _btnGetReward.Active = waits;
        // Whoever has unpacked a parcel has somebody to thank.
        bool thanks = gift && !waits && GameManager.selfGame._social.GetFriend(_data.sid) != null;
        _btnThank.Active = thanks;
        _btnGetReward.Why = _data.rms < GameManager.selfGame._serverTimestamp ? null : "信还在路上";
        _btnDelet.Active = !waits;
        _btnDelet.Box(thanks ? 86 : 356, 1174, 260, 112);
        _left.Text = waits ? _data.LeftText : "已经收下";
        if (gift) ShowThings();
    }

    /// <summary>Its time has come while the player reads it.</summary>
    void Expire()
    {
        if (Leaves) return;
        Close();
        if (_data.IsRewardPending()) UIManager.ShowHint(_data.rid == "" ? "信到期了，包裹先放进了快递柜" : "信到期了，夹着的东西已经替你收好", 4);
    }

    void ShowThings()
    {
        _rewards = _data.Things();
        // Up to three leave room for the words beside them; of more than four the fifth looks in from the side.
        _words.Active = _rewards.Count <= 3;
        _things.Sized(_words.Active ? _rewards.Count * (CellSide + CellGap) - CellGap + 2 * Rim : Wide - 2 * Edge, CellSide + 2 * Rim);
        _things.Reload(_rewards.Count);
    }

    void ShowThing(Cell cell, int index)
    {
        cell.Show(_rewards[index].itemType, _rewards[index].itemNum);
        cell.Alpha = _data.IsRewardPending() ? 1 : 0.5f;
    }

    void OnThankClick()
    {
        var friend = _data.sid;
        Close();
        UIChat.Show(friend);
    }

    void OnGetReward() => GameManager.network.MailGetReward(_data.mid, () => _paper.Thank(Close));

    void OnDeleteMail()
    {
        GameManager.network.MailDel(_data.mid);
        Close();
    }
}
