using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The letter boxes of all friends: one of them gets the parcel.</summary>
public sealed class UIPostalToFriend : Panel<UIPostalToFriend, string>
{
    /// <summary>Whoever has few friends sees where others could have their boxes.</summary>
    const int Posts = 6, Across = 3;
    const float RowHeight = 388;

    GridView<LetterBox> _friendContainer = null!;
    Empty _goEmptyFriend = null!;
    Button _goBtnConfirm = null!;
    List<InfoFriend> _friends = [];
    string _curSelectedFriendId = "";

    protected override Element View() => new Window("通讯录")
    {
        (_friendContainer = new GridView<LetterBox>(Across) { OnFill = Fill, OnTap = OnSelectedFriend }),
        (_goEmptyFriend = new Empty("还没有好友", "在「好友」里找找看吧", "chat/empty")),
        new Foot("letters"),
        (_goBtnConfirm = new Button("寄到这里", OnClickConfirm, Kind.Main).Sized(460, 112).Centred()),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnSocialFriendAdd, EnumEvent.OnSocialFriendDel);
    }

    protected override void Begin()
    {
        _curSelectedFriendId = What;
        GameManager.network.InfoGetFriendList(Refresh);
        Call(() => Motion.ComeIn(_friendContainer, apart: 0.1f, seconds: 0.15f), 0);
    }

    public override void Refresh()
    {
        _friends = GameManager.selfGame._social.FriendsCalled("");
        if (!_friends.Exists(f => f.fid == _curSelectedFriendId)) _curSelectedFriendId = "";
        int places = _friends.Count == 0 ? 0 : Math.Max(Posts, _friends.Count);
        _friendContainer.Reload(places);
        PaveLane((places + Across - 1) / Across);
        (_goEmptyFriend.Active, _goBtnConfirm.Active) = (_friends.Count == 0, _friends.Count > 0);
        _goBtnConfirm.Why = _curSelectedFriendId == "" ? "先选一位好友" : null;
    }

    /// <summary>Hedge and path run behind every row.</summary>
    void PaveLane(int rows)
    {
        foreach (var old in _friendContainer.Content.Children.OfType<Picture>().ToList()) old.Destroy();
        for (int i = 0; i < rows; i++)
        {
            var row = new Picture("post/lane").At(8, 8 + i * RowHeight);
            _friendContainer.Add(row);
            row.ToBack();
        }
    }

    void Fill(LetterBox box, int i)
    {
        if (i < _friends.Count) box.Show(_friends[i], _friends[i].fid == _curSelectedFriendId); else box.ShowFree();
    }

    /// <summary>A second touch takes it back.</summary>
    void OnSelectedFriend(LetterBox box)
    {
        _curSelectedFriendId = box.Who == _curSelectedFriendId ? "" : box.Who;
        Refresh();
    }

    void OnClickConfirm()
    {
        Close();
        EventController.Invoke(EnumEvent.OnPostalSelectedFriend, _curSelectedFriendId);
    }

    sealed class LetterBox : Control
    {
        readonly Picture box = new Picture("post/letterbox").Box(0, 0, 300, 360);
        readonly Avatar face = new Avatar().Box(80, 56, 140, 140);
        string name = "";

        public LetterBox() : base(shrinks: true)
        {
            Stage.Add(box);
            Stage.Add(face);
            Stage.Add(new Sign(this).Fill());
        }

        public string Who { get; private set; } = "";
        public override string Says => name;
        protected override Vector2 Natural => new(300, 372);

        public void Show(InfoFriend friend, bool chosen)
        {
            (Who, name, box.Source) = (friend.fid, UIFriendItem.NameOf(friend), chosen ? "post/letterbox-chosen" : "post/letterbox");
            face.Show(friend.ava, friend.avf);
            Touchable = face.Active = true;
            Changed();
        }

        /// <summary>Somebody may hang his box here one day.</summary>
        public void ShowFree()
        {
            (Who, name, box.Source) = ("", "", "post/letterpost");
            Touchable = face.Active = false;
            Changed();
        }

        protected override void Paint(SKCanvas c) { }
        protected override void Follow() { foreach (var sign in Stage.Children.OfType<Sign>()) sign.Repaint(); }

        /// <summary>The name, on a board across the post.</summary>
        sealed class Sign(LetterBox of) : Painted
        {
            protected override void Paint(SKCanvas c)
            {
                if (of.name == "") return;
                var (text, size) = Ink.Fit(of.name, Ink.Body, 250, true);
                Ink.Board(c, text, 150, 312, size, Pal.Cream.Light);
            }
        }
    }
}
