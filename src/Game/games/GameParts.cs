using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A value at the head of a game: <c>Head.Add(_time = new Pill())</c>. Numbers are written anew only when they have changed.</summary>
public sealed class Pill : Part
{
    int number = int.MinValue;

    public string Text { get; set => Show(ref field, value); } = "";
    public int Number { set { if (number != value) Text = $"{number = value}"; } }
    /// <summary>With one decimal.</summary>
    public float Seconds { set { if (number != (int)(value * 10)) Text = $"{(number = (int)(value * 10)) / 10}.{number % 10}"; } }

    public override string Says => Text;
    protected override Vector2 Natural => new(Math.Max(224, Ink.Width(Text, Ink.Strong, true) + 56), 68);

    protected override void Paint(SKCanvas c)
    {
        Ink.Fill(c, Rect, 34, Pal.Cream.Base);
        Ink.Rim(c, Rect, 34, Pal.Ink);
        Ink.Text(c, Text, Width / 2, Height / 2, Ink.Strong, Pal.Ink, true, SKTextAlign.Center);
    }
}

/// <summary>
/// Who sits at a game: portrait and name on the game's own picture, both where that has room for them.
/// <code>new SGSeat("games/gomoku/seat-black", face: new(95, 95), name: SKRect.Create(180, 50, 240, 90)).At(280, 1515)</code>
/// </summary>
public sealed class SGSeat : Element
{
    readonly Avatar face = new();
    readonly Label name = new("", Ink.Strong, true) { Cuts = true, Least = Ink.Note };

    public SGSeat(string picture, Vector2 face, SKRect name, float size = 124)
    {
        var back = new Picture(picture);
        Add(back);
        Size = back.Size;
        Add(this.face.At(face.X - size / 2, face.Y - size / 2).Sized(size, size));
        Add(this.name.Box(name.Left, name.Top, name.Width, name.Height));
        this.name.Wrap = name.Height >= 2 * Ink.Strong;
    }

    public InfoFriend Who { get; private set; } = new();
    /// <summary>The name that stands there.</summary>
    public string Called => name.Text;
    /// <summary>He has gone, for a while or for good.</summary>
    public bool IsAway { get; set { field = value; face.Alpha = name.Alpha = value ? 0.4f : 1; } }

    public void Show(InfoFriend who)
    {
        IsAway = false;
        Who = who;
        face.Show(who.ava, who.avf);
        name.Text = UIFriendItem.NameOf(who);
    }

    /// <summary>Somebody of the house.</summary>
    public void Show(Portrait who)
    {
        face.Face = new Face(who.Figure, who.Skins);
        name.Text = who.Name;
    }
}

/// <summary>What the player does with the keyboard in a game. Behind its help or a question that is nothing, also where time runs on, and while he waits for the server.</summary>
static class GameKeys
{
    internal static bool Reach => App.Current.Clock.Scale > 0 && !App.Current.Input.Awaits && UIMessageBox.Shown is not { Leaves: false } && GameManager.Instance._smallGame is not { IsExplained: true };
    public static bool Pressed(Key key) => Reach && App.Current.Input.Pressed(key);
    public static bool Holds(Key key) => Reach && App.Current.Input.Holds(key);
    /// <summary>-1 is left, 1 right; the letters do what the arrows do.</summary>
    public static int Across => Holds(Key.Left) || Holds(Key.A) ? -1 : Holds(Key.Right) || Holds(Key.D) ? 1 : 0;
    /// <summary>-1 is up, 1 down.</summary>
    public static int Down => Holds(Key.Up) || Holds(Key.W) ? -1 : Holds(Key.Down) || Holds(Key.S) ? 1 : 0;
}

/// <summary>
/// A button that works as long as it is held, by a finger or by a key. Its picture has another one beside it, "…-down".
/// <code>new HeldButton("games/console/key-left", Key.Left, Key.A).At(245, 1540)</code>
/// </summary>
public sealed class HeldButton : Element
{
    readonly string picture;
    readonly Key[] keys;
    readonly Picture face = new();
    int fingers, since;

    public HeldButton(string picture, params Key[] keys)
    {
        (this.picture, this.keys) = (picture, keys);
        Add(face);
        face.Source = picture;
        Size = face.Size;
    }

    /// <summary>For the steps of a game. A touch that is shorter than a frame is held for one.</summary>
    public bool IsDown { get; private set; }
    public Action? WentDown, WentUp;

    protected override void OnTouchDown(Touch touch) { fingers++; Look(); }
    protected override void OnTouchUp(Touch touch) { fingers = Math.Max(0, fingers - 1); Look(); }

    protected override void Tick()
    {
        // It may have been let go within the same frame.
        foreach (var key in keys) if (!IsDown && GameKeys.Pressed(key)) Press(true);
        Look();
    }

    protected override void OnDeactivated() { fingers = 0; Press(false); }

    void Look()
    {
        bool down = fingers > 0;
        foreach (var key in keys) down |= GameKeys.Holds(key);
        if (down || since != App.Current.Clock.Frame) Press(down);
    }

    void Press(bool down)
    {
        down &= GameKeys.Reach;
        if (IsDown == down) return;
        (IsDown, since) = (down, App.Current.Clock.Frame);
        face.Source = down ? picture + "-down" : picture;
        (down ? WentDown : WentUp)?.Invoke();
    }
}

/// <summary>
/// Words that rise from where something has happened, each above those that can still be read there. A game keeps one pool of them.
/// <code>_words.Show("+5", at)</code>
/// </summary>
public sealed class RisingWords : Element
{
    readonly List<Word> words = [];

    public void Show(string text, Vector2 at, float size = 46)
    {
        var word = words.Find(w => !w.Active);
        if (word == null)
        {
            words.Add(word = new Word());
            Add(word);
        }
        word.Say(text, size);
        foreach (var other in words.Where(w => w.Active).OrderByDescending(w => w.Position.Y))
        {
            var apart = (word.Size + other.Size) / 2;
            if (Math.Abs(at.X - other.Position.X) < apart.X && Math.Abs(at.Y - other.Position.Y) < apart.Y) at.Y = other.Position.Y - apart.Y;
        }
        (word.Position, word.Alpha, word.Active) = (at, 1, true);
        word.MoveToY(at.Y - 100, 1);
        word.FadeTo(0, 0.5f).After(0.5f).Then(() => word.Active = false);
    }

    sealed class Word : Part
    {
        string text = "";
        float size;

        public Word() => this.Around(Place.Centre);

        public void Say(string text, float size)
        {
            (this.text, this.size) = (text, size);
            Changed();
        }

        public override string Says => text;
        protected override Vector2 Natural => new(Ink.Width(text, size, true) + 24, size * 1.5f);
        protected override float Spill => 8;
        protected override void Paint(SKCanvas c) => Ink.Rimmed(c, text, Width / 2, Height / 2, size, Pal.Cream.Light, rim: Pal.Ink);
    }
}
