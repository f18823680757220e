using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>
/// People who talk, above, and what they say, on paper below. A line is written as it is spoken: one touch shows the rest of it, the next one goes on.
/// <code>
/// page.Say(Portrait.Of(AgentType.Lodger, "L004"), "快按快按！", Next);
/// page.Ask(["按", "不按"], OnChoice);
/// </code>
/// </summary>
public sealed class TalkPage : Element, IEntrance
{
    /// <summary>The paper begins low and rises with every line, up to here; in a wide window only so far that they stand above it from head to foot.</summary>
    const float Highest = 760, Whole = 1060;
    /// <summary>Behind its round corners the stage goes on.</summary>
    const float Corner = 50;
    const float Letter = 0.05f, Head = 30, Foot = 110, Gap = 22, Side = 20, Choice = 88, Rises = 10;

    readonly TalkStage stage = new TalkStage().Sized(View.Width, TalkStage.High).Pin(Place.Top);
    readonly Sheet sheet = new(Highest);
    readonly Scroll lines = new();
    readonly Element choices = new Element().Fill();
    readonly Onward arrow = new Onward().Sized(68, 68).Pin(Place.Bottom, 0, -28);
    readonly Plaque plaque = new Plaque("").Pin(Place.Top, 0, 34);
    readonly Round skip;
    readonly SKPaint paint = new();
    Saying? saying;
    Action? next;
    string? farewell;
    bool asked;
    float written, end, top, goal, foot;
    bool wide;

    public TalkPage()
    {
        this.Fill();
        TakesTouch = true;
        Add(stage);
        Add(plaque);
        Add(sheet);
        sheet.Add(lines.At(0, Head));
        Add(arrow);
        Add(choices);
        Add(new FullWindow { (skip = Round.ToSkip(() => Skip?.Invoke())) });
        Clear();
    }

    /// <summary>On these the names stand, in the order in which people come to speak; the last one serves all others. Without any, everybody has his own colour.</summary>
    public SKColor[] Names { get; set; } = [];
    public string Title { set { plaque.Text = value; plaque.Active = value != ""; } }
    /// <summary>Ends the whole talk; without it the player has to hear all.</summary>
    public Action? Skip { get; set { field = value; skip.Active = value != null; } }
    bool Writes => saying != null && written < saying.Length;

    /// <summary>Another talk begins.</summary>
    /// <param name="land">The countryside in which they meet; empty for where the player is.</param>
    public void Clear(string land = "")
    {
        stage.Clear(land);
        lines.Content.Refill();
        (saying, next, farewell, asked, end, arrow.Active, skip.Active) = (null, null, null, false, 8, false, Skip != null);
        Choose([]);
        Arrange(Foot);
        Rise(1);
    }

    /// <summary>These will speak, and listen until then.</summary>
    public void Gather(IEnumerable<Portrait> speakers) => stage.Gather(speakers);

    /// <summary>Somebody says something.</summary>
    /// <param name="who">Null for the player.</param>
    /// <param name="then">When the player has read it.</param>
    /// <param name="last">The word on the button with which the talk ends. Until then he may look through it again.</param>
    public void Say(Portrait? who, string words, Action then, string? last = null)
    {
        int place = stage.LightUp(who);
        var own = GameManager.selfGame;
        Element face = who == null ? PlayerFaces.Of(own._avatar) : new Face(who.Figure, who.Skins);
        saying = new Saying(face, who?.Name ?? own.PlayerName, words, place > 0, place switch { 0 => Pal.Sky, 1 => Pal.Coral, _ => Pal.Leaf }) { Plate = who?.Plate ?? 0, NameColour = who?.NameColour ?? 0 }.At(Side, end).Sized(View.Width - 2 * Side, 0);
        if (Names.Length > 0) saying.Mark(Names[Math.Min(place, Names.Length - 1)]);
        saying.Characters = 0;
        lines.Add(saying);
        end += saying.Height + Gap;
        (written, next, farewell, arrow.Active) = (0, then, last, false);
        Arrange(Foot);
    }

    /// <summary>The player has to answer. What he says joins the lines, and is told by its place.</summary>
    /// <param name="who">Says it in his stead.</param>
    public void Ask(IReadOnlyList<string> answers, Action<int> chosen, Portrait? who = null)
    {
        (next, arrow.Active) = (null, false);
        asked = true;
        Choose(answers, i =>
        {
            asked = false;
            Choose([]);
            Say(who, answers[i], () => { });
            written = saying!.Length;
            saying.Characters = int.MaxValue;
            chosen(i);
        });
        Arrange(answers.Count * (Choice + 16) + 40);
    }

    void Choose(IReadOnlyList<string> answers, Action<int>? chosen = null)
    {
        foreach (var old in choices.Children.ToArray()) old.Destroy();
        for (int i = 0; i < answers.Count; i++)
        {
            int answer = i;
            var button = new Button(answers[i], () => chosen!(answer)).Sized(860, Choice).Pin(Place.Bottom, 0, -40 - (answers.Count - 1 - i) * (Choice + 16));
            choices.Add(button);
            Motion.FadeIn(button, 0.15f);
        }
    }

    /// <summary>Where the player is about to answer, from -1, 0 to 1, 1.</summary>
    Vector2 Touched
    {
        get
        {
            int all = choices.Children.Count, answer = 0;
            while (answer < all && choices.Children[answer] is not Button { State: not PressState.Normal }) answer++;
            return answer == all ? new(0, 0.5f) : new(Math.Clamp((App.Current.Input.Position.X - View.Width / 2) / 430, -1, 1), all == 1 ? 0.5f : answer / (all - 1f));
        }
    }

    /// <summary>The newest line is in sight, whatever stands below.</summary>
    void Arrange(float foot)
    {
        (this.foot, wide) = (foot, TalkStage.IsWide);
        goal = Math.Clamp(View.Height - Head - end - foot, wide ? Whole : Highest, TalkStage.High - Corner);
        lines.Sized(View.Width, View.Height - goal - Head - foot);
        lines.Content.Sized(View.Width, end);
        lines.GlideTo(lines.Furthest);
    }

    /// <summary>The paper comes nearer to where it belongs, and the stage makes way for it.</summary>
    void Rise(float part)
    {
        top += (goal - top) * part;
        // In a tall window all of it stands on the lower edge.
        float low = View.Seen.Bottom - View.Height;
        sheet.Position.Y = top + low;
        stage.Stand(low - (wide ? TalkStage.High - Corner - top : stage.RiseFor(top)));
        choices.Position.Y = low;
        arrow.Position.Y = low - 28;
    }

    protected override bool Opaque => true;
    protected override float Spill => View.Seen.Width;

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        paint.Color = Pal.Cream.Base.WithAlpha((byte)(255 * alpha));
        canvas.DrawRect(View.Seen, paint);
    }

    // ---- the player -------------------------------------------------------------------------------

    /// <summary>Shows all of a line, or goes on.</summary>
    public void Go()
    {
        if (Writes) { written = saying!.Length; Write(); }
        else if (next is { } then) { next = null; then(); }
    }

    /// <summary>Whoever reads on with the keys gives his answer with them, too.</summary>
    void Read()
    {
        if (!Writes && next == null) App.Current.Input.Focus = choices.First<Button>();
        else Go();
    }

    protected override void OnTouchClick(Touch touch) { if (Writes || farewell == null) Go(); }
    protected override bool TakesSecond(bool both) => both;

    protected override void Tick()
    {
        // The window may be pulled while they talk.
        if (wide != TalkStage.IsWide) Arrange(foot);
        float part = 1 - MathF.Exp(-Rises * App.Current.Clock.Delta);
        Rise(Motion.Less ? 1 : part);
        stage.LookAt(asked ? Touched : null, part);
        if (!Writes) return;
        written += App.Current.Clock.Delta / Letter;
        Write();
    }

    void Write()
    {
        saying!.Characters = (int)written;
        if (Writes) return;
        // The touch that asked for all of the line has stopped the paper.
        lines.GlideTo(lines.Furthest);
        stage.Rest();
        arrow.Active = next != null && farewell == null;
        if (farewell == null) return;
        skip.Active = false;
        Choose([farewell], _ => Go());
        Arrange(Choice + 56);
    }

    protected override void OnActivated()
    {
        OnBack(() => { if (skip.Active) Skip!(); else Go(); });
        OnRead(Read);
        Touchable = true;
        Motion.FadeIn(this, 0.18f);
    }

    public float MessageAt(float high) => 148;

    public void Leave(Action done)
    {
        Touchable = false;
        Motion.FadeOut(this, 0.14f).Then(done);
    }
}
