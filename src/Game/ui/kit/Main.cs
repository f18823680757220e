using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>
/// A way to a panel: sign and word on a card that others share. It knows itself when it is open and whether something waits there.
/// <code>new Entry("icons/M9", "罐头", () => UIStoreCan.Show()) { From = EnumTutorial.Can, Waits = () => UIStoreCan.HasNews }</code>
/// </summary>
public sealed class Entry : Control
{
    readonly Picture picture;
    string left = "";

    public Entry(string icon, string text, Action? tapped = null) : base(shrinks: true)
    {
        Text = text;
        if (tapped != null) Tapped = () => { GameManager.storage.GoWay(text); tapped(); };
        Stage.Add(picture = new Picture(icon));
    }

    /// <summary>The lesson that opens it.</summary>
    public EnumTutorial? From { get; init; }
    /// <summary>What else must be so that it is seen.</summary>
    public Func<bool>? Open { get; init; }
    /// <summary>Something waits there: a dot.</summary>
    public Func<bool>? Waits { get; init; }
    /// <summary>When it goes, in milliseconds of the server: on the last day the time left stands in place of its word. 0 when there is nothing.</summary>
    public Func<long>? Ends { get; init; }

    /// <summary>The clerk who sees to it, by his id: his face stands in place of the sign.</summary>
    public Func<string?>? Clerk { get; init; }
    string? clerk;
    Avatar? face;

    /// <summary>Something waits there, or is in its last hours.</summary>
    internal bool Calls => Dot || left != "";
    /// <summary>It opens together with others, and nobody explains it: a folded rail shows them one after the other.</summary>
    public bool InTurn { get; init; }
    /// <summary>It takes its turn until the player has been there.</summary>
    internal bool IsNew => InTurn && left == "" && !GameManager.storage._ways.Contains(Text);

    /// <summary>Looks whether it is open and whether something waits; true when it came or went.</summary>
    public bool Look()
    {
        bool before = Active;
        long rest = Ends?.Invoke() - GameManager.selfGame._serverTimestamp ?? 0;
        Active = GameManager.SelfSave && (From is not { } lesson || GameManager.selfGame.IsTutorialDone(lesson)
            || GameManager.selfGame.Reveals && UIManager.IsTutorial(lesson)) && (Ends == null || rest > 0) && Open?.Invoke() != false;
        Dot = Active && Waits?.Invoke() == true;
        if (Active && Clerk?.Invoke() is var now && now != clerk) ShowClerk(now);
        Show(ref left, rest switch { <= 0 or >= 86_400_000 => "", >= 3_600_000 => $"{rest / 3_600_000}小时", _ => Numbers.Left(rest / 1000.0) });
        return Active != before;
    }

    void ShowClerk(string? id)
    {
        clerk = id;
        face?.Destroy();
        face = id != null && Portrait.Of(AgentType.Clerk, id) is { } who ? new Avatar(who.Face) { TakesTouch = false } : null;
        if (face != null) Stage.Add(face);
        picture.Active = face == null;
        Follow();
    }

    /// <summary>Something has flown into it.</summary>
    public void Catch() => Stage.PunchScale(0.15f, 0.3f);

    public string Text { get; }
    public string Icon { get => picture.Source; set => picture.Source = value; }

    public override string Says => Text;
    protected override Vector2 Natural => new(112, 112);
    protected override Vector2 BadgeAt => new(36 - Width / 2, 6);

    protected override void Paint(SKCanvas c) => Ink.Fitted(c, left == "" ? Text : left, Width / 2, Height - 22, Ink.Note, Width, Usable ? Pal.Ink : Pal.Muted, true, SKTextAlign.Center);

    protected override void Follow()
    {
        float side = Height - 44;
        picture.Box((Width - side) / 2, 2, side, side);
        face?.Box((Width - side) / 2, 2, side, side);
        picture.Grey = !Usable;
    }
}

/// <summary>Ways that come and go with what the player may do.</summary>
public abstract class Ways : Element
{
    protected override void OnActivated() => this.Watch(Look);

    /// <summary>Something has just been opened: nobody has to wait for the next second.</summary>
    public void Renew() => Look();

    protected virtual void Look()
    {
        bool changed = false;
        foreach (var entry in All<Entry>(inactive: true).ToArray()) changed |= entry.Look();
        if (changed) Arrange();
    }

    protected abstract void Arrange();
}

/// <summary>
/// Entries below each other on a paper card; the arrow at its foot folds it to the first ones.
/// <code>new Rail(folds: 1) { new Entry("signs/shop", "商城", () => UIMall.Show()), … }</code>
/// </summary>
public class Rail : Ways
{
    const float Step = 112, Most = 10 * Step;

    readonly Paper paper = new Paper().Fill();
    readonly Round? arrow;
    readonly int folds;
    readonly string? keeps;

    /// <param name="folds">So many stay when it is folded; 0 has no arrow.</param>
    /// <param name="keeps">The setting that remembers whether the player wants to see all. Such a rail begins folded, and then shows what waits, too, but of what is new one at a time.</param>
    public Rail(int folds = 0, string? keeps = null)
    {
        (this.folds, this.keeps) = (folds, keeps);
        base.Add(paper);
        folded = keeps != null && App.Current.Settings.Get(keeps, 1) == 1;
        if (folds > 0) base.Add(arrow = new Round(Sign.Up, Toggle) { Bare = true, Name = "fold" }.Sized(48, 48).Pin(Place.Bottom, 0, -4));
    }

    public bool Folded
    {
        get => folded;
        set
        {
            folded = value;
            if (keeps != null) App.Current.Settings.Set(keeps, value ? 1 : 0);
            Arrange();
            Look();
        }
    }
    bool folded;

    void Toggle()
    {
        bool shut = Shut;
        resting = false;
        Folded = !shut;
    }

    /// <summary>Folded to the first ones for a while, without being asked: it would lie over something.</summary>
    public bool Rests { set { if (resting != value) { resting = value; Arrange(); Look(); } } }
    bool resting;
    bool Shut => folded || resting;
    bool HidesAll => resting || folded && keeps == null;

    /// <summary>What waits behind a folded entry is seen on the arrow.</summary>
    protected override void Look()
    {
        base.Look();
        // What is done goes back behind the arrow.
        if (folded && !HidesAll && !Seen().SequenceEqual(Children.OfType<Entry>().Where(e => e is { Active: true, Touchable: true }))) Arrange();
        arrow?.Dot = Shut && Children.OfType<Entry>().Any(e => e is { Dot: true, Touchable: false });
    }

    public new void Add(Node entry)
    {
        base.Add(entry);
        Arrange();
    }

    IEnumerable<Entry> Seen()
    {
        int seen = 0;
        bool news = false;
        foreach (var entry in Children.OfType<Entry>().Where(e => e.Active))
        {
            if (seen >= folds && (HidesAll || folded && (!entry.Calls || entry.IsNew && news))) continue;
            news |= seen++ >= folds && entry.IsNew;
            yield return entry;
        }
    }

    protected override void Arrange()
    {
        int seen = 0;
        var shown = Seen().ToList();
        // Below it lies the way out.
        float step = Math.Min(Step, Most / Math.Max(1, shown.Count));
        foreach (var entry in Children.OfType<Entry>().Where(e => e.Active))
        {
            entry.Touchable = shown.Contains(entry);
            entry.Alpha = entry.Touchable ? 1 : 0;
            if (entry.Touchable) entry.At(0, 12 + step * seen++);
        }
        // Where all of them stay there is nothing to fold.
        arrow?.Active = Children.OfType<Entry>().Count(e => e.Active) > (Shut ? seen : folds);
        Size = new(Step, seen * step + (arrow is { Active: true } ? 66 : 24));
        arrow?.Sign = Shut ? Sign.Down : Sign.Up;
        paper.Active = seen > 0;
    }

    sealed class Paper : Part
    {
        protected override float Spill => Ink.Reach(6);
        protected override void Paint(SKCanvas c) => Ink.Paper(c, Rect, 30);
    }
}
