using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

partial class SGHotdogManager
{
    /// <summary>The finished hot dog is carried.</summary>
    const int Whole = 0;
    const float Ground = 860, Stop = 440;
    /// <summary>So high may an order stand: after many customers it would reach beyond the screen.</summary>
    const float Sky = 440;

    readonly Pill _txtTime = new() { Seconds = Time }, _txtScore = new() { Number = 0 };
    readonly Element _street = new Element().Fill();
    /// <summary>The order, over the awning.</summary>
    readonly Element _bubble = new Element().At(590, 560);
    readonly Layers _readyGroup = new Layers().At(500, 1026);
    readonly Picture _readyDrink = new Picture().Around(Place.Centre).At(860, 1010);
    readonly Element _hand = new Element();
    readonly RisingWords _words = new();

    protected override Element View()
    {
        Head.Add(_txtTime);
        Head.Add(_txtScore);
        _readyGroup.Scale = new(1.2f);
        var counter = new Element().Fill();
        Lay(counter, "bin", 130, 1020);
        Lay(counter, "plate", 500, 1046);
        if (Offered(HotdogOrder.drinks)) Lay(counter, "coaster", 860, 1070);
        // The drawers that are in use stand in the middle of what drinks and sauces leave.
        float middle = (Offered(HotdogOrder.drinks) ? 800 : Offered(HotdogOrder.sauces) ? 930 : 1080) / 2f;
        foreach (var (row, kind) in new[] { HotdogOrder.breads, HotdogOrder.sausages, HotdogOrder.vegetables, HotdogOrder.slices }.Index())
        {
            int[] there = [.. kind.Where(e => HotdogOrder.IsThere(e, Difficulty))];
            foreach (var (column, element) in there.Index()) Offer(counter, element, "tray", middle + 252 * (column - (there.Length - 1) / 2f), 1262 + 168 * row, row == 1 ? 0.75f : 0.86f);
        }
        foreach (var (row, drink) in HotdogOrder.drinks.Index()) Offer(counter, drink, "tray-tall", 850, 1290 + 224 * row, 1);
        foreach (var (row, sauce) in HotdogOrder.sauces.Index()) Offer(counter, sauce, "tray-tall", 994, 1290 + 224 * row, 1);
        counter.Add(_readyGroup);
        counter.Add(_readyDrink);
        counter.Add(new Source(this, Whole).Box(270, 890, 700, 220));
        return new Element { Pic("back").Fill(), _street, Pic("stall").Fill(), _bubble, counter, _words, _hand.Fill() }.Fill();
    }

    static Picture Pic(string name) => new("games/hotdog/" + name);
    static string PictureOf(int element) => element < 10 ? $"drink-{element}" : $"{element}";

    static Picture Lay(Element on, string picture, float x, float y, float scale = 1)
    {
        var part = Pic(picture).Around(Place.Centre).At(x, y);
        part.Scale = new(scale);
        on.Add(part);
        return part;
    }

    bool Offered(int[] kind) => HotdogOrder.IsThere(kind[^1], Difficulty);

    void Offer(Element on, int element, string tray, float x, float y, float scale)
    {
        if (!HotdogOrder.IsThere(element, Difficulty)) return;
        var under = Lay(on, tray, x, y);
        Lay(on, element > 50 ? $"sauce-{element}" : PictureOf(element), x, y, scale);
        on.Add(new Source(this, element).Sized(under.Width, under.Height).Around(Place.Centre).At(x, y));
    }

    void ShowReady()
    {
        _readyGroup.Show(_selectedElements);
        _readyDrink.Active = _selectedDrink > 0;
        if (_selectedDrink > 0) _readyDrink.Source = "games/hotdog/" + PictureOf(_selectedDrink);
    }

    /// <summary>The order comes with its customer: over the last one it would hide what he thinks.</summary>
    protected override void LateTick()
    {
        base.LateTick();
        if (_customer != null) _bubble.Position.X = _customer.Position.X + 150;
    }

    Customer Come(HotdogOrder order)
    {
        var customer = new Customer(order, GameManager.random.Next(1, 9));
        _street.Add(customer);
        customer.Come();
        var layers = new Layers().At(90, -100);
        layers.Show(order.Elements);
        _bubble.Refill([layers]);
        float top = layers.Top - 100;
        if (order.Drink > 0)
        {
            var drink = Lay(_bubble, PictureOf(order.Drink), 310, -180);
            top = Math.Min(top, drink.Position.Y - drink.Height / 2);
        }
        var bubble = new Bubble(order.Drink > 0 ? 450 : 320, 40 - top).At(-70, top - 30);
        _bubble.Add(bubble);
        bubble.ToBack();
        _bubble.Scale = new(Math.Min(1, Sky / (30 - top)));
        if (!Motion.Less) _bubble.PunchScale(0.08f, 0.25f, 4);
        return customer;
    }

    /// <summary>As high as the order, with its tip below on the left.</summary>
    sealed class Bubble : Element
    {
        readonly SKPath form;
        readonly SKPaint fill = new() { Color = SKColors.White, IsAntialias = true }, rim = new() { Color = Pal.Ink, IsAntialias = true, IsStroke = true, StrokeWidth = 4, StrokeJoin = SKStrokeJoin.Round };

        public Bubble(float wide, float high)
        {
            float right = wide - 4, foot = high - 64;
            form = SKPath.ParseSvgPathData(FormattableString.Invariant(
                $"M44 4H{right - 40}Q{right} 4 {right} 44V{foot - 40}Q{right} {foot} {right - 40} {foot}H120L70 {high - 10}L78 {foot}H44Q4 {foot} 4 {foot - 40}V44Q4 4 44 4Z"))!;
        }

        protected override float Spill => 460;
        protected override void OnDestroyed() => form.Dispose();

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            canvas.DrawPath(form, fill);
            canvas.DrawPath(form, rim);
        }
    }

    /// <summary>Layers one upon the other; its place is that of the lowest.</summary>
    sealed class Layers : Element
    {
        /// <summary>The upper edge.</summary>
        public float Top { get; private set; }

        public void Show(List<int> elements)
        {
            float y = 0;
            this.Refill(elements.Select((element, i) =>
            {
                var layer = Pic($"{element}").Around(Place.Centre);
                if (i > 0) y -= layer.Height / 2.75f;
                Top = y - layer.Height / 2;
                return layer.At(0, y);
            }));
        }
    }

    /// <summary>Where something can be taken up; it hangs under the finger until it is let go.</summary>
    sealed class Source : Element
    {
        const float Tap = 30;

        readonly SGHotdogManager game;
        readonly int element;
        Element? copy;

        public Source(SGHotdogManager game, int element)
        {
            (this.game, this.element, TakesTouch) = (game, element, true);
            Name = element == Whole ? "hotdog" : PictureOf(element);
        }

        protected override void OnTouchDown(Touch touch)
        {
            if (copy != null || !game.Playing || element == Whole && game._selectedElements.Count == 0 && game._selectedDrink == 0) return;
            if (element != Whole) copy = Pic(PictureOf(element)).Around(Place.Centre);
            else
            {
                var whole = new Layers();
                whole.Show(game._selectedElements);
                if (game._selectedDrink > 0) Lay(whole, PictureOf(game._selectedDrink), 230, -20);
                copy = whole;
                game._readyGroup.Alpha = game._readyDrink.Alpha = 0.35f;
            }
            game._hand.Add(copy);
            OnTouchDragMove(touch);
        }

        protected override void OnTouchDragMove(Touch touch) => copy?.Position = touch.Position;
        /// <summary>What is only tapped goes onto the plate by itself.</summary>
        protected override void OnTouchUp(Touch touch) => LetGo(touch.Pressed == null ? null : element != Whole && Vector2.Distance(touch.Start, touch.Position) < Tap ? new(readyArea.MidX, readyArea.MidY) : touch.Position);
        protected override void OnDeactivated() => LetGo(null);

        void LetGo(Vector2? at)
        {
            if (copy == null) return;
            copy.Destroy();
            copy = null;
            game._readyGroup.Alpha = game._readyDrink.Alpha = 1;
            if (at is { } place) game.Drop(element, place);
        }
    }

    /// <summary>Walks up, waits with his order above him, and walks on.</summary>
    sealed class Customer : Element
    {
        const float Walk = 2, Step = 0.4f;

        readonly Picture mark = new Picture().Around(Place.Centre).At(120, -340);

        public Customer(HotdogOrder order, int look)
        {
            Order = order;
            this.At(-250, Ground);
            Add(Pic($"customer-{look}").At(-150, look == 3 ? -418 : -410));
            Add(mark);
            mark.Active = false;
        }

        public HotdogOrder Order { get; }

        public void Come() => GoTo(Stop);

        public void Leave(bool happy)
        {
            mark.Source = happy ? "games/hotdog/win" : "games/hotdog/fail";
            mark.Active = true;
            mark.PunchScale(0.3f, 0.3f, 6);
            GoTo(1320).Then(Destroy);
        }

        Tween GoTo(float x)
        {
            this.KillTweens();
            Position.Y = Ground;
            this.MoveToY(Ground - 20, Step).Loop(-1, LoopKind.BackAndForth);
            return this.MoveToX(x, Walk).Then(() => { this.KillTweens(); Position.Y = Ground; });
        }
    }
}
