using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>
/// A field to write in: <c>new Field("给房客起个昵称", longest: 8) { OnEnd = OnName }</c>. With <c>lines</c> it is a sheet for longer texts.
/// What is added stands at its right end.
/// </summary>
public sealed class Field : Element
{
    readonly Paper paper;
    readonly Row right = new Row(8).Pin(Place.Right, -16);
    readonly bool lines;

    public Field(string hint = "", int longest = int.MaxValue, bool lines = false)
    {
        this.lines = lines;
        base.Add(paper = new Paper(this).Fill());
        base.Add(Input = new TextField { Hint = hint, Longest = longest, Lines = lines });
        base.Add(right);
        Input.Changed = text => OnChange?.Invoke(text);
        Input.Ended = text => OnEnd?.Invoke(text);
    }

    /// <summary>What is written in.</summary>
    public TextField Input { get; }
    /// <summary>Setting it calls nobody.</summary>
    public string Text { get => Input.Text; set => Input.Text = value; }
    public bool IsCode { init => Input.IsCode = value; }
    public bool IsTalk { init => Input.IsTalk = value; }
    public bool Enabled { get => Input.Enabled; set { Input.Enabled = value; paper.Repaint(); } }
    public Action<string>? OnChange;
    /// <summary>Enter, or a touch elsewhere.</summary>
    public Action<string>? OnEnd;
    /// <summary>Enter alone; the player goes on writing.</summary>
    public Action? OnEnter { set => Input.Entered = value; }

    public new void Add(Node part) => right.Add(part);

    public override Vector2 Size
    {
        get { var given = base.Size; return new(given.X, given.Y > 0 ? given.Y : lines ? 260 : 84); }
        set => base.Size = value;
    }

    protected override void OnTouchDown(Touch touch) { if (Enabled) Input.Focus(); }
    protected override void OnTouchEnter(Touch touch) => paper.Hovered = true;
    protected override void OnTouchExit(Touch touch) => paper.Hovered = false;

    protected override void LateTick()
    {
        float side = right.Width > 0 ? right.Width + 24 : 26, y = lines ? 18 : 6;
        Input.Box(26, y, Width - 26 - side, Height - 2 * y);
        paper.Focused = Input.Focused;
    }

    sealed class Paper(Field of) : Part
    {
        public bool Focused { get; set => Show(ref field, value); }
        public bool Hovered { get; set => Show(ref field, value); }

        protected override float Spill => 4;

        protected override void Paint(SKCanvas c)
        {
            if (!of.Enabled) { Ink.Dead(c, Rect, 22); return; }
            Ink.Fill(c, Rect, 22, Pal.Cream.Light);
            Ink.Rim(c, Rect, 22, Focused || Hovered ? Pal.Honey.Dark : Pal.Ink, Focused ? 5 : Ink.Outline);
        }
    }
}
