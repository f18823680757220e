using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A letter in the box: a closed envelope until it has been read.</summary>
public sealed class UIMailItem : Control
{
    const float Radius = 26, Words = 200;

    readonly Avatar face = new Avatar().Pin(Place.Left, 36, -4).Sized(132, 132);
    readonly Cell gift = new Cell().Pin(Place.Right, -28).Sized(124, 124);
    readonly Picture opened = new Picture("signs/mail").Pin(Place.Right, -52).Sized(72, 72);
    string left = "";

    public UIMailItem() : base(shrinks: true)
    {
        Stage.Add(face);
        Stage.Add(gift);
        Stage.Add(opened);
    }

    public MailData Mail { get; private set; } = new();
    public override string Says => Mail.Title;
    protected override Vector2 Natural => new(0, 200);
    protected override float Reach => 9;

    public void Show(MailData mail)
    {
        Mail = mail;
        var thing = mail.IsRewardPending() ? mail.Things().FirstOrDefault() : null;
        (face.Face, face.Frame, face.Tone) = (mail.Face, mail.Frame, mail.IsUnread() ? Pal.Sky : Pal.Sand);
        gift.Show(thing?.itemType ?? "");
        (gift.Active, opened.Active, Dot, Alpha) = (thing != null, thing == null, mail.IsPending(), 1);
        left = TimesOf(mail);
        Changed();
    }

    // Its last day runs as a clock, and then it is gone.
    protected override void LateTick()
    {
        if (Mail.ems == 0) return;
        Show(ref left, TimesOf(Mail));
        if (Mail.Left < 0) Alpha = 0;
    }

    static string TimesOf(MailData mail) => mail.ems == 0 ? mail.Came : $"{mail.Came} · {mail.LeftText}";

    protected override void Paint(SKCanvas c)
    {
        var r = Rect;
        bool fresh = Mail.IsUnread();
        Ink.Fill(c, r, Radius, fresh ? Pal.Cream.Light : Pal.Sand.Light);
        if (fresh) Envelope(c, r);
        Ink.Rim(c, r, Radius, fresh ? Pal.Ink : Pal.Sand.Dark);
        float room = r.Width - Words - 176;
        Ink.Fitted(c, Mail.Title, Words, r.MidY - 40, Ink.Strong, room, fresh ? Pal.Ink : Pal.Muted, true);
        Ink.Fitted(c, Mail.Sender, Words, r.MidY + 14, Ink.Body, room, Pal.Muted);
        Ink.Text(c, left, Words, r.MidY + 58, Ink.Note, Pal.Muted);
    }

    /// <summary>The flap and the striped edge.</summary>
    static void Envelope(SKCanvas c, SKRect r)
    {
        c.Save();
        using var edge = new SKRoundRect(r, Radius);
        c.ClipRoundRect(edge, SKClipOperation.Intersect, true);
        Ink.Shape(c, $"M0 {r.Bottom}L340 {r.MidY + 30}H{r.Right - 340}L{r.Right} {r.Bottom}Z", Pal.Sand.Light);
        for (int i = 0; i * 30 < r.Width; i++) Ink.Shape(c, $"M{i * 30} {r.Bottom - 10}h15l6 10h-15Z", i % 2 == 0 ? Pal.Coral.Light : Pal.Sky.Light);
        c.Restore();
    }
}
