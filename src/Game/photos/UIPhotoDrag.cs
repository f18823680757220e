using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>
/// The frame of the camera. One finger moves it, or outside of it the view; two fingers, or the handle at its corner, make it larger and smaller.
/// </summary>
public sealed class UIPhotoDrag : Element
{
    public const float Least = 200;
    const float Corner = 90;

    readonly SKPaint _shade = new() { Color = Pal.Veil };
    readonly Element _frame = new();
    readonly Element _handle;
    SKRect _mask = SKRect.Create(90, 420, 900, 665);
    bool _moves;

    public UIPhotoDrag()
    {
        this.Fill();
        TakesTouch = true;
        for (int i = 0; i < 4; i++) _frame.Add(new Picture("photo/corner") { Turn = 90 * i }.Pin(new(i is 1 or 2 ? 1 : 0, i > 1 ? 1 : 0)).Around(default).Sized(Corner, Corner));
        Add(_frame);
        Add(_handle = new Handle(this) { new Picture("photo/handle").Fill() }.Sized(96, 96).Around(Place.Centre));
        Lay();
    }

    /// <summary>It has moved or changed its size.</summary>
    public Action? Moved;

    /// <summary>What will be on the picture, in the view.</summary>
    public SKRect Mask => Full ? View.Seen : _mask;

    /// <summary>All that the window shows is.</summary>
    public bool Full
    {
        get;
        set
        {
            field = value;
            Lay();
        }
    }

    void Lay()
    {
        var r = Mask;
        _frame.Box(r.Left, r.Top, r.Width, r.Height);
        _handle.At(r.Right, r.Bottom);
        _handle.Active = !Full;
        Moved?.Invoke();
    }

    public void FrameDrag(Vector2 by)
    {
        if (Full) return;
        var all = View.Seen;
        _mask.Size = new(Math.Min(_mask.Width, all.Width), Math.Min(_mask.Height, all.Height));
        _mask.Location = new(Math.Clamp(_mask.Left + by.X, all.Left, all.Right - _mask.Width), Math.Clamp(_mask.Top + by.Y, all.Top, all.Bottom - _mask.Height));
        Lay();
    }

    public void ResizeDrag(Vector2 by)
    {
        if (Full) return;
        _mask.Size = new(Math.Min(Math.Max(_mask.Width + by.X, Least), View.Seen.Right - _mask.Left), Math.Min(Math.Max(_mask.Height + by.Y, Least), View.Seen.Bottom - _mask.Top));
        Lay();
    }

    /// <summary>Two fingers make a square.</summary>
    void Pinch(float by)
    {
        if (Full) return;
        float side = Math.Clamp(_mask.Width + by, Least, View.Width);
        _mask.Size = new(side, side);
        FrameDrag(default);
    }

    protected override void OnTouchDown(Touch touch) => _moves = _frame.ScreenRect.Contains(touch.Position.X, touch.Position.Y);

    protected override void OnTouchDragMove(Touch touch)
    {
        if (App.Current.Input.Touches.FirstOrDefault(t => t != touch && t.Pressed == this)?.Position is { } other) Pinch(Vector2.Distance(touch.Position, other) - Vector2.Distance(touch.Position - touch.Delta, other));
        else if (_moves && !Full) FrameDrag(touch.Delta);
        else GameRenderManager.Instance.OnAreaMove(-touch.Delta.X / World.Unit);
    }

    protected override void OnActivated() => OnWindowChange();
    protected override void OnWindowChange() { if (Full) Lay(); else FrameDrag(default); }

    protected override float Spill => View.Seen.Width;

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        if (Full) return;
        canvas.Save();
        canvas.ClipRect(_mask, SKClipOperation.Difference);
        canvas.DrawRect(View.Seen, _shade);
        canvas.Restore();
    }

    sealed class Handle(UIPhotoDrag of) : Element
    {
        protected override void OnTouchDragMove(Touch touch) => of.ResizeDrag(touch.Delta);
    }
}
