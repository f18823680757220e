using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

partial class UIChat
{
    const float Wide = 1080, High = 1920, Top = 334, Foot = 204;

    readonly Label _name = new("", Ink.Title, true) { Align = Place.Centre, Cuts = true };
    readonly Presence _status = new();
    readonly Scroll _friendScroll = new(horizontal: true, vertical: false);
    readonly Row _friends = new(8);
    readonly Field _input = new("写点什么", ChatMsgData.Longest) { IsTalk = true };
    /// <summary>Somebody has written whose place lies beyond that edge.</summary>
    readonly Badge _before = new Badge().At(4, 222), _behind = new Badge().At(Wide - 32, 222);
    ListView<UIChatItem> _chatScroll = null!;

    protected override Element View()
    {
        var page = new Page("", topic: "letters");
        _friendScroll.Add(_friends);
        _input.OnEnter = OnSendClick;
        page.Add(_name.Box(180, 32, 720, 60));
        page.Add(_status.Box(340, 92, 400, 40));
        page.Add(_friendScroll.Box(16, 148, Wide - 32, 178));
        page.Add(_before);
        page.Add(_behind);
        page.Add(new Ground().Fill(0, Top, 0, Foot));
        page.Add((_chatScroll = new ListView<UIChatItem> { OnFill = Fill, HeightOf = HeightOf, Gap = 22, Padding = 20 }).Fill(0, Top, 0, Foot));
        page.Add(new ScrollBar(_chatScroll).Box(Wide - 14, Top + 16, 8, High - Top - Foot - 32));
        page.Add(_input.Box(44, High - 156, 740, 108));
        page.Add(new Button("发送", OnSendClick, Kind.Main).Box(808, High - 158, 228, 112));
        return page;
    }

    protected override void LateTick()
    {
        bool before = false, behind = false;
        foreach (var child in _friends.Children)
        {
            if (child is not UIFriendSeat { Active: true, Badge: not null } seat) continue;
            float x = seat.Position.X + seat.Width / 2 - _friendScroll.Offset.X;
            before |= x < 0;
            behind |= x > _friendScroll.Width;
        }
        (_before.Active, _behind.Active) = (before, behind);
    }

    /// <summary>Whether the other is here, in the middle of its line.</summary>
    sealed class Presence : Part
    {
        public bool Here { get; set => Show(ref field, value); }
        public bool Friend { get; set => Show(ref field, value); }

        protected override void Paint(SKCanvas c)
        {
            if (Friend) UIFriendItem.Presence(c, Width / 2 - 30, Height / 2, Here);
            else Ink.Text(c, "已经不是好友了", Width / 2, Height / 2, Ink.Note, Pal.Muted, false, SKTextAlign.Center);
        }
    }

    /// <summary>The paper on which the lines lie.</summary>
    sealed class Ground : Element
    {
        const float Side = 540;

        public Ground()
        {
            Clips = true;
            for (int i = 0; i < 6; i++) Add(new Picture("chat/paper").Box(i % 2 * Side, i / 2 * Side, Side, Side));
        }

        protected override void DrawOver(SKCanvas canvas, float alpha)
        {
            Ink.Fill(canvas, new(0, 0, Width, 3), 0, Pal.Sand.Base);
            Ink.Fill(canvas, new(0, Height - 3, Width, Height), 0, Pal.Sand.Base);
        }
    }
}

/// <summary>A line of a talk; the first of all is a picture.</summary>
public sealed class UIChatItem : Element
{
    const float Side = 20, Picture = 300;

    readonly Saying saying = new() { Plain = true };
    readonly Print head = new("chat/head");
    readonly Note hint = new("还没有说过话，先打个招呼吧") { Align = Place.Centre };

    public UIChatItem()
    {
        Add(saying);
        Add(head);
        Add(hint);
    }

    internal static float HeadHeight(bool alone) => alone ? Picture + 70 : Picture;

    internal void ShowHead(bool alone) => (saying.Active, head.Active, hint.Active) = (false, true, alone);

    public void Show(ChatMsgData msg)
    {
        (saying.Active, head.Active, hint.Active) = (true, false, false);
        bool mine = msg.fid == GameSaveLoad.UUID;
        var who = mine ? UIFriendItem.Self : GameManager.selfGame._social.GetFriend(msg.fid) ?? new() { ava = msg.ava };
        saying.Avatar.Tapped = mine ? null : () => UIUserInfo.Show(msg.fid);
        saying.Show(PlayerFaces.Of(who.ava), UIFriendItem.AgeOf(msg.ms), msg.msg, mine);
    }

    protected override void LateTick()
    {
        saying.Box(Side, 0, Width - 2 * Side, Height);
        head.Box((Width - 924) / 2, 0, 924, Picture);
        hint.Box(0, Picture + 16, Width, 40);
    }
}
