using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A letter that is still closed. It lies with the address up, then turns over; a touch breaks the seal, and the sheet comes out.</summary>
sealed class Envelope : Pressable
{
    const float Wide = 860, High = 600, FlapHigh = 366, SheetWide = 800;
    /// <summary>So long the address can be read.</summary>
    const float Looks = 1.4f;

    readonly Element body = new Element().Sized(Wide, High).Pin(Place.Centre), face = new Element().Fill(), back = new Element().Fill();
    readonly Picture stamp = new(), flap = new("post/envelope-flap"), open = new("post/envelope-flap-open"), sheet = new("post/letter-sheet");
    readonly Picture wax = new("post/wax"), left = new("post/wax-left"), right = new("post/wax-right");
    readonly Label sender = new Label("", Ink.Title, true).At(90, 440);

    public Envelope()
    {
        this.Fill();
        Add(body);
        body.Add(back);
        body.Add(face);
        face.Add(new Picture("post/envelope-face").Fill());
        face.Add(stamp.At(680, 40));
        face.Add(new Picture("post/postmark").At(470, 60));
        face.Add(sender);
        back.Add(new Picture("post/envelope-back").Fill());
        back.Add(open.Around(Place.Bottom));
        // What is still in the envelope can't be seen.
        back.Add(new Element { Clips = true }.Box((Wide - SheetWide) / 2, High - 2020, SheetWide, 2000).With(sheet));
        back.Add(new Picture("post/envelope-front").Fill());
        foreach (var part in new[] { flap, wax, left, right }) back.Add(part);
    }

    /// <summary>Told when the sheet is out.</summary>
    public Action? Opened;

    public override string Says => "拆信";
    /// <summary>A touch beside it means it, too.</summary>
    protected override bool Covers(System.Numerics.Vector2 point) => true;

    public void Close(CfgLodger from)
    {
        foreach (var part in new Element[] { body, face, wax, left, right, flap, open, sheet }) part.KillTweens();
        (stamp.Source, sender.Text) = (from.tag.Select(t => "post/stamp-" + t).FirstOrDefault(App.Current.Pictures.Has, "post/stamp"), $"{from.Name} 寄");
        (body.Alpha, body.Scale, body.Position) = (1, new(1), default);
        (face.Active, back.Active, wax.Active, left.Active, right.Active, flap.Scale, open.Scale) = (true, false, true, false, false, new(1), new(1, 0));
        open.At(Wide / 2, 380 - FlapHigh);
        sheet.Box(0, 1440, SheetWide, SheetWide * 16 / 9);
        foreach (var piece in new[] { wax, left, right }) (piece.Position, piece.Turn, piece.Alpha) = (new(335, 255), 0, 1);
        // Nothing may be missing in the moment in which it turns over or opens.
        foreach (var part in back.All<Picture>(inactive: true)) App.Current.Pictures.Prepare(part.Source);
        Tapped = () => { Tapped = null; Run(Break()); };
        Motion.PopIn(body);
        App.Current.Clock.Cancel(this);
        Call(() => { if (IsActive && face.Active && Tapped != null) Run(TurnOver()); }, Looks);
    }

    IEnumerator<Wait?> TurnOver()
    {
        yield return Wait.For(body.ScaleTo(0, 1, 0.14f, Ease.InQuad));
        (face.Active, back.Active) = (false, true);
        yield return Wait.For(body.ScaleTo(1, 1, 0.14f, Ease.OutQuad));
    }

    IEnumerator<Wait?> Break()
    {
        if (face.Active)
        {
            Run(TurnOver());
            yield return Wait.Seconds(0.4f);
        }
        AudioManager.PlayCustomAudioEffect("page");
        (wax.Active, left.Active, right.Active) = (false, true, true);
        foreach (var (piece, way) in new[] { (left, -1), (right, 1) })
        {
            piece.MoveBy(way * 90, 420, 0.5f, Ease.InQuad);
            piece.TurnBy(way * 50, 0.5f);
            piece.FadeTo(0, 0.2f).After(0.3f);
        }
        yield return Wait.Seconds(0.15f);
        yield return Wait.For(flap.ScaleToY(0, 0.14f, Ease.InQuad));
        yield return Wait.For(open.ScaleToY(1, 0.14f, Ease.OutQuad));
        sheet.MoveBy(0, -620, 0.35f, Ease.InOutQuad);
        yield return Wait.Seconds(0.3f);
        body.MoveBy(0, 500, 0.3f, Ease.InQuad);
        body.FadeTo(0, 0.25f);
        Opened?.Invoke();
        yield return Wait.Seconds(0.3f);
        Active = false;
    }
}
