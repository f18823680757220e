using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>
/// A player in a cell: his face, and his name below. The place may be empty, or wait for whoever comes.
/// <code>new UIFriendSeat(); new UIFriendSeat("visit/seat")     // with a picture around him, and "-free", "-random", "-random-off" for the others</code>
/// </summary>
public sealed class UIFriendSeat : Control
{
    const string Anybody = "随机串门";

    readonly string place;
    readonly Picture? around;
    readonly Avatar face = new();
    string name = "";

    public UIFriendSeat() : this("") { }

    public UIFriendSeat(string place) : base(shrinks: true)
    {
        this.place = place;
        if (place != "") Stage.Add(around = new Picture(place).Pin(Place.Top).Sized(280, 270));
        Stage.Add(face);
    }

    /// <summary>Null on an empty place.</summary>
    public InfoFriend? Who { get; private set; }
    public bool Selected { get; set => Show(ref field, value); }

    public override string Says => name;
    protected override Vector2 Natural => place == "" ? new(200, 176) : new(280, 270);
    protected override Vector2 BadgeAt => place == "" ? new(-Width / 2 + 40, 26) : new(-40, 30);
    protected override float Reach => 4;

    /// <param name="who">Null for nobody.</param>
    /// <param name="words">What stands there instead of a name.</param>
    public void Show(InfoFriend? who, string words = "")
    {
        Who = who;
        face.Active = who != null;
        if (who != null) face.Show(who.ava, who.avf);
        name = who == null || words != "" ? words : UIFriendItem.NameOf(who);
        around?.Source = who == null ? place + "-free" : place;
        Changed();
    }

    /// <summary>Whoever the server finds.</summary>
    /// <param name="left">It may still be done today.</param>
    public void ShowRandom(bool left)
    {
        Show(null);
        name = Anybody;
        around?.Source = place + (left ? "-random" : "-random-off");
        Changed();
    }

    protected override void Follow()
    {
        if (place == "") face.Box(Width / 2 - 52, 12, 104, 104);
        else face.Box(Width / 2 - 64, 48, 128, 128);
    }

    protected override void Paint(SKCanvas c)
    {
        float x = Width / 2;
        if (Selected) Ink.Fill(c, Rect, 32, place == "" ? Pal.Sand.Light : Pal.Honey.Base);
        if (place == "" && Who == null)
        {
            Ink.Disc(c, x, 64, 52, Pal.Sand.Dark);
            Ink.Disc(c, x, 64, 49, Pal.Sand.Light);
            Ink.Sign(c, Sign.Plus.Path, Ink.Around(x, 64, 44, 44), Pal.Muted);
        }
        Ink.Fitted(c, name, x, Height - (place == "" ? 28 : 14), Ink.Note, Width - 16, Selected || place != "" ? Pal.Ink : Pal.Muted, Selected || place != "", SKTextAlign.Center);
    }
}
