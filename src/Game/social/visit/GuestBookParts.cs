using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Somebody was here: what he did, how long ago, and the way to him.</summary>
sealed class GuestLine : Element
{
    readonly UIFriendItem item = new UIFriendItem(UIFriendItem.Kind.Other).Fill();
    readonly Picture did = new Picture().Box(122, 106, 60, 60);
    readonly Button act;

    public GuestLine()
    {
        // The longest sentence just fits beside it.
        item.Add(act = new Button("").Sized(160, 80));
        Add(item);
        Add(did);
        Size = new(0, 180);
    }

    public void Show(VisitLogData line)
    {
        var (sign, words) = line switch
        {
            { va: VisitActionEnum.VISIT } => ("came", "参观了你的公寓"),
            { vs: VisitResultEnum.SUCCESS } => ("found", "参观你的公寓时找到了宝箱，收获了宝物！"),
            _ => ("shut", "参观你的公寓时找到了宝箱，可惜没有打开…"),
        };
        item.Show(line, words, line.ms);
        did.Source = "signs/visit-" + sign;
        bool asked = GameManager.selfGame._social._requested.Contains(line.fid), friend = GameManager.selfGame._social.GetFriend(line.fid) != null;
        act.Text = friend ? "回访" : asked ? "已申请" : "加好友";
        act.Why = asked && !friend ? "等对方回答吧" : null;
        act.Tapped = friend ? () => GameManager.network.VisitGetData(line.fid) : () => UIFriendItem.Ask(line.fid, () => Show(line));
    }
}

/// <summary>An egg in the basket, from whom, and whether something is written on it.</summary>
sealed class EggCell : Control
{
    const string Gave = "赠予";

    readonly Picture egg, note;
    string giver = "";

    public EggCell() : base(shrinks: true)
    {
        Stage.Add(egg = new Picture().Pin(Place.Top, 0, 26).Sized(150, 150));
        Stage.Add(note = new Picture("signs/mail").Pin(Place.TopRight, -18, 18).Sized(60, 60));
    }

    public override string Says => giver;
    protected override Vector2 Natural => new(276, 250);

    public void Show(string id, string giver, string words)
    {
        (egg.Source, note.Active, this.giver) = ("icons/" + id, words != "", giver == "" ? "公寓老板" : giver);
        Changed();
    }

    protected override void Paint(SKCanvas c)
    {
        var r = Lift(c, 30);
        Ink.Fill(c, r, 30, Pal.Mix(Pal.Cream.Light, Pal.Sand.Light, Sunk));
        Ink.Rim(c, r, 30, Pal.Ink);
        var name = Ink.Cut(giver, Ink.Note, r.Width - 28 - Ink.Width(Gave, Ink.Note, true), true);
        Ink.Text(c, name + Gave, r.MidX, r.Bottom - 38, Ink.Note, Pal.Ink, true, SKTextAlign.Center);
    }
}

/// <summary>One egg from near, with what its giver wrote. Two touches open it.</summary>
sealed class Opening : Overlay
{
    const float Cracks = 1.5f;

    readonly Element stage = new Element().Fill();
    readonly FigureView egg;
    readonly Label hint = new("", Ink.Strong, true) { Colour = Pal.Cream.Light, Rim = Pal.Ink };
    bool opens;

    /// <param name="open">Asks for what is inside and tells when that is over; null when it stays shut today.</param>
    public Opening(string id, string giver, string words, Action<Action>? open)
    {
        OnClose = () => Leave(Destroy);
        Add(stage);
        stage.Add(new Rays(Pal.Honey.Light.WithAlpha(90)) { Reach = 800 }.Sized(1080, 1080).Pin(Place.Top, 0, 220));
        stage.Add(egg = new FigureView("gift-egg", id) { Crop = Crop.Drawn }.Sized(640, 760).Pin(Place.Top, 0, 330));
        egg.Player?.Play(0, "chuxian", false);
        egg.Player?.Queue(0, "daiji");
        if (words != "") stage.Add(new Element
        {
            new Picture("visit/postcard").Fill(),
            new Label(words, Ink.Strong) { Plain = true, Wrap = true, Align = Place.TopLeft, Step = 60 / Ink.Strong }.Box(60, 54, 600, 182),
            new Label(giver, Ink.Note, true) { Plain = true, Colour = Pal.Muted, Cuts = true }.Box(60, 246, 600, 40),
        }.Sized(924, 340).Pin(Place.Top, 0, 1180));
        stage.Add(hint.Pin(Place.Top, 0, 1570));
        hint.Text = open != null ? "敲一敲，打开它" : "今日开蛋次数用尽，明天再来吧";
        Veil.Tapped = () => { if (!opens) Close(); };
        if (open != null) stage.Add(new Pressed(() => Crack(open)) { Name = "egg" }.Sized(640, 760).Pin(Place.Top, 0, 330));
    }

    protected override Element Front => stage;

    void Crack(Action<Action> open)
    {
        if (opens) return;
        (opens, hint.Text) = (true, "");
        Closes = false;
        AudioManager.PlaySmall("click");
        egg.Player?.Play(0, "dianji", false);
        Call(() => open(Close), Cracks);
    }

    sealed class Pressed : Pressable
    {
        public Pressed(Action tapped) => Tapped = tapped;
    }
}
