using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A letter, and what lies in it.</summary>
public sealed class UIMailDetail : Panel<UIMailDetail, string>
{
    const float Wide = 800, CellSide = 172, CellGap = 16, Edge = 32;

    readonly LetterPaper _paper = new();
    readonly Row _things = new(CellGap);
    readonly Note _left = new();
    Column _words = null!;
    Card _goRewardContent = null!;
    Button _btnGetReward = null!, _btnDelet = null!, _btnThank = null!;
    MailData _data = new();

    protected override Element View()
    {
        _paper.Add((_goRewardContent = new Card(gap: 40, padding: Edge) { _things, (_words = new Column(10) { new Strong("信里夹着"), _left }) }).Box(86, 926, Wide, 224));
        _paper.Add((_btnDelet = new Button("扔掉", OnDeleteMail)).Box(86, 1174, 260, 112));
        _paper.Add((_btnThank = new Button("去道谢", OnThankClick, icon: "signs/friends")).Box(370, 1174, 516, 112));
        _paper.Add((_btnGetReward = new Button("收下", OnGetReward, Kind.Main)).Box(228, 1174, 516, 112));
        return _paper;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnMailRefresh, Refresh);
    }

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
        if (gift) ShowThings(_data.Things(), waits);
    }

    /// <summary>Its time has come while the player reads it.</summary>
    void Expire()
    {
        if (Leaves) return;
        Close();
        if (_data.IsRewardPending()) UIManager.ShowHint(_data.rid == "" ? "信到期了，包裹先放进了快递柜" : "信到期了，夹着的东西已经替你收好", 4);
    }

    void ShowThings(List<PropData> things, bool waits)
    {
        _things.Refill();
        // Up to three leave room for the words beside them.
        _words.Active = things.Count <= 3;
        float side = Math.Min(CellSide, (Wide - 2 * Edge + CellGap) / Math.Max(1, things.Count) - CellGap);
        foreach (var thing in things)
        {
            var cell = Ui.Cell.Of(thing.itemType, thing.itemNum).Sized(side, side);
            cell.Alpha = waits ? 1 : 0.5f;
            _things.Add(cell);
        }
        _things.Arrange();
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
