using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Friends gather over the game that they are going to play.</summary>
public sealed class UISmallGameRoom : Window
{
    readonly CfgSmallGameMulti _config;
    readonly List<UISmallGameRoomSeat> _players = [];
    readonly Button _startBtn, _readyBtn, _exitBtn;
    readonly Note _hint = new();
    /// <summary>A question about somebody, and whether he was still awaited then: when he has come or gone it has settled itself.</summary>
    (string About, bool Awaited, UIMessageBox.Message Question)? _asked;

    static SocialData Social => GameManager.selfGame._social;
    internal static bool IsOwner => Social._playFid == GameSaveLoad.UUID;

    public UISmallGameRoom(CfgSmallGameMulti config) : base(config.Name, 940)
    {
        _config = config;
        OnClose = GameManager.network.PlayCancel;
        // A touch beside it sends nobody home.
        Veil.Tapped = null;
        // The game behind it has not been set up yet.
        var ground = new Picture(config.icon.Replace("/cover", "/back")).Fill();
        ground.MoveTo(this);
        ground.ToBack();
        var seats = new Row(24, equal: true);
        for (int i = 0; i < config.Seats; i++)
        {
            var seat = new UISmallGameRoomSeat();
            seat.Tapped = () => OnSeatClick(seat);
            _players.Add(seat);
            seats.Add(seat);
        }
        Add(new Print(config.icon).Sized(828, 300));
        Add(seats);
        Add(_hint.Centred());
        Add(new Row(24, equal: true)
        {
            (_exitBtn = new Button("", GameManager.network.PlayCancel)).Sized(0, 112),
            (_readyBtn = new Button("准备", GameManager.network.PlayReady, Kind.Main)).Sized(0, 112),
            (_startBtn = new Button("开始", GameManager.network.PlayStart, Kind.Main)).Sized(0, 112),
        });
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPlayRoomRefresh, RefreshView);
        AtEnd(TakeBack);
        RefreshView();
    }

    public void RefreshView()
    {
        var players = Social._onlineSgPlayers;
        if (_asked is var (about, awaited, _) && (Social.GetFriendPlay(about) is not { } there || there.ims > 0 != awaited)) TakeBack();
        for (int i = 0; i < _players.Count; i++) _players[i].Show(players.ElementAtOrDefault(i));
        var seated = players.FindAll(p => p.ims <= 0);
        bool ready = Social.GetFriendPlay(GameSaveLoad.UUID) is { rd: 1 };
        (_startBtn.Active, _readyBtn.Active, _exitBtn.Text) = (IsOwner, !IsOwner, IsOwner ? "散了吧" : "离开");
        // Its place stays empty: whoever touches it twice must not leave the room.
        (_readyBtn.Alpha, _readyBtn.Touchable) = (ready ? 0 : 1, !ready);
        _startBtn.Why = seated.Count < _config.range[0] ? "再等一位朋友吧" : seated.Exists(p => p.rd != 1) ? "还有人没准备好" : null;
        _hint.Text = IsOwner ? "点空位邀请朋友，点朋友可以请他离开" : "大家都准备好，房主就会开始";
    }

    void OnSeatClick(UISmallGameRoomSeat seat)
    {
        if (!IsOwner || seat.Data?.fid == GameSaveLoad.UUID) return;
        if (seat.Data is not { } who || seat.IsTooLate) UISmallGameInvite.Show(_config.id, CanvasLayer.Message);
        else if (who.ims < 1) _asked = (who.fid, false, MessageBox.Ask("", Texts.Format("确定要将{0:S}踢出房间？", UIFriendItem.NameOf(who)), "请他离开", () => GameManager.network.PlayKick(who.fid), Kind.Danger));
        else _asked = (who.fid, true, MessageBox.Ask("", Texts.Format("确定要取消邀请{0:S}？", UIFriendItem.NameOf(who)), "取消邀请", () =>
        {
            GameManager.network.PlayKick(who.fid);
            Social._onlineSgPlayers.RemoveAll(p => p.fid == who.fid);
            RefreshView();
        }));
    }

    void TakeBack()
    {
        _asked?.Question.TakeBack();
        _asked = null;
    }
}

/// <summary>A place in the room: free, taken, or kept for somebody who has been invited.</summary>
public sealed class UISmallGameRoomSeat : Plate
{
    readonly UIFriendSeat _player = new UIFriendSeat().Fill(0, 20, 0, 80);
    readonly Tag _state = new Tag("").Pin(Place.Bottom, 0, -22);

    public UISmallGameRoomSeat()
    {
        this.Sized(0, 276);
        Add(_player);
        Add(_state);
    }

    /// <summary>Null on a free place.</summary>
    public InfoFriendPlay? Data { get; private set; }
    public bool IsTooLate => Data is { ims: > 0 and var until } && GameManager.selfGame._serverTimestamp >= until;
    public override string Says => _player.Says;

    public void Show(InfoFriendPlay? data)
    {
        Data = data;
        RefreshInviteTime();
    }

    protected override void OnActivated() => EverySecond(RefreshInviteTime);

    void RefreshInviteTime()
    {
        // Only who can invite somebody is told to.
        bool owner = UISmallGameRoom.IsOwner, free = Data == null || IsTooLate;
        _player.Show(free ? null : Data, !free && Data!.ims > 0 ? "邀请中" : IsTooLate && owner ? "已超时" : "");
        _player.Active = _state.Active = owner || !free;
        (_state.Text, _state.Tone) = Data switch
        {
            null => ("邀请", Pal.Sand),
            _ when IsTooLate => ("重新添加", Pal.Sand),
            { ims: > 0 } => (Durations.SecondsToString((Data.ims - GameManager.selfGame._serverTimestamp) / 1000f), Pal.Sky),
            { ol: 0 } => ("离线", Pal.Sand),
            { rd: 1 } => ("准备好了", Pal.Leaf),
            _ => ("还没准备", Pal.Honey),
        };
    }
}
