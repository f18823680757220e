using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Through the telescope: a picture larger than the view, which the magnifying glass pulls along at its edges and brings closer.</summary>
public sealed class UIWatching : Panel<UIWatching>
{
    const float Speed = 100, Closest = 3, Beside = 350, Long = 420;
    /// <summary>The glass pulls from so far off the edge.</summary>
    const float Zone = 180;

    static readonly Vector2 room = new(Engine.View.Width, Engine.View.Height);
    /// <summary>In a wide window the glass goes to its edges, too.</summary>
    static Vector2 Window => room with { X = Engine.View.Seen.Width };

    readonly Picture _area = new Backdrop("visit/view-town") { TakesTouch = true }.Pin(Place.Centre);
    readonly TownLife _life = new TownLife().Fill();
    readonly Glass _view;
    readonly Slider _knob = new Slider().Fill(60, 12, 88, 12);
    readonly Element _bar;

    public UIWatching()
    {
        _view = new Glass();
        // From a small tree to a large one.
        _bar = new Element { new Paper().Fill(), new Picture("beside/tree").Pin(Place.Left, 16, 4).Sized(34, 34),
            _knob, new Picture("beside/tree").Pin(Place.Right, -12, 0).Sized(64, 64) }.Sized(Long, 88).Pin(Place.Centre);
        _area.Add(_life);
        _knob.OnChange = _ => OnScalerChange();
    }

    protected override Element View() => new Element
    {
        new Desk(),
        _area,
        _view,
        _bar,
        new FullWindow { Round.ToLeave(Close, floats: true) },
    }.Fill();

    protected override void OnActivated()
    {
        base.OnActivated();
        OnBack(GoAway);
    }

    protected override void Begin()
    {
        (_area.Position, _area.Scale) = (default, new(1));
        (_view.Position, _knob.Value) = (default, 0);
    }

    float Scaler => 1 + (Closest - 1) * (float)_knob.Value;

    /// <summary>So far a picture of that size can go before its edge is seen.</summary>
    static Vector2 Bound(Vector2 size) => Vector2.Max(default, (size - room) / 2);

    /// <summary>How strongly the glass pulls: -1 to 1 on each axis.</summary>
    public static Vector2 Pressure(Vector2 at, Vector2 bound) => new(Pull(at.X, bound.X), Pull(at.Y, bound.Y));

    static float Pull(float at, float bound) =>
        at < Zone - bound ? -(1 - (at + bound) / Zone) : at > bound - Zone ? (at - bound) / Zone + 1 : 0;

    protected override void LateTick()
    {
        _view.Position = Clamp(_view.Position, _view.Bound);
        if (_view.Held && Pressure(_view.Position, _view.Bound) is var pull && pull != default)
            _area.Position = Clamp(_area.Position - pull * Speed * App.Current.Clock.Delta, Bound(_area.Size * Scaler));
        _bar.Position = _view.Position + new Vector2(0, _view.Position.Y > 0 ? -Beside : Beside);
        _bar.Position.X = Math.Clamp(_bar.Position.X, Long / 2 + 24 - Window.X / 2, Window.X / 2 - Long / 2 - 24);
    }

    static Vector2 Clamp(Vector2 at, Vector2 bound) => Vector2.Clamp(at, -bound, bound);

    /// <summary>What lies under the glass stays there.</summary>
    void OnScalerChange()
    {
        float scale = Scaler;
        var seen = (_view.Position - _area.Position) / _area.Scale;
        _area.Scale = new(scale);
        _life.Looked(scale >= Closest - 0.1f);
        _area.Position = Clamp(_view.Position - seen * scale, Bound(_area.Size * scale));
    }

    /// <summary>The magnifying glass, carried by a finger.</summary>
    sealed class Glass : Element
    {
        const float Wide = 480, High = 620;
        /// <summary>The middle of the lens from that of the picture.</summary>
        static readonly Vector2 lens = new(230 - Wide / 2, 230 - High / 2);

        public Glass()
        {
            Name = "glass";
            Add(new Picture("visit/lens").At(-lens.X, -lens.Y));
            this.Sized(Wide, High).Pin(Place.Centre);
        }

        public bool Held { get; private set; }
        public Vector2 Bound => (Window - new Vector2(Wide, Wide)) / 2;

        protected override void OnTouchDragBegin(Touch touch) => (Held, grip) = (true, Position - touch.Position);
        protected override void OnTouchDragMove(Touch touch) => Position = Clamp(touch.Position + grip, Bound);
        protected override void OnTouchDragEnd(Touch touch) => Held = false;
        protected override void OnDeactivated() => Held = false;
        Vector2 grip;
    }
}
