using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A ribbon that closes over a game, says whose turn it is and opens again. Touches go through it.</summary>
public sealed class TurnBanner : Element
{
    const float High = 150, Rest = 260;

    readonly Picture left = new Picture().Around(Place.Centre), right = new Picture { Flip = true }.Around(Place.Centre), icon = new Picture().Around(Place.Centre);
    readonly Label text = new Label("", 64, true) { Align = Place.Centre, Colour = Pal.Cream.Light }.Fill();
    Sequence? moves;

    public TurnBanner()
    {
        Add(left);
        Add(right);
        Add(text);
        Add(icon);
        this.Sized(View.Width, High).Touchable = false;
        Active = false;
    }

    /// <param name="own">The player's turn, else that of another one.</param>
    /// <param name="picture">Stands before the words.</param>
    /// <param name="seconds">Then it opens again; it stays when that is left out.</param>
    public void Show(string words, bool own, string picture = "", float seconds = float.PositiveInfinity)
    {
        moves?.Kill();
        Active = true;
        (text.Text, icon.Source) = (words, picture);
        icon.At(View.Width / 2 - text.Preferred.X / 2 - 56, High / 2);
        left.Source = right.Source = own ? "games/common/banner" : "games/common/banner-op";
        (left.Position, right.Position, Alpha) = (new(-Rest, High / 2), new(View.Width + Rest, High / 2), 0);
        moves = new Sequence(this).Then(this.FadeTo(1, 0.1f)).With(left.MoveToX(Rest, 0.2f, Ease.InOutBack)).With(right.MoveToX(View.Width - Rest, 0.2f, Ease.InOutBack));
        if (float.IsInfinity(seconds)) return;
        moves.Wait(seconds).Then(this.FadeTo(0, 0.15f)).With(left.MoveToX(-Rest, 0.15f)).With(right.MoveToX(View.Width + Rest, 0.15f)).Call(() => Active = false);
    }
}

/// <summary>The seconds that are left of a turn, on a face that runs empty.</summary>
public sealed class TurnClock : Element
{
    const float Side = 120;

    readonly Wedge rest = new Wedge { new Picture("games/common/turn-clock-fill").Fill() }.Fill();
    readonly Label number = new Label("", 48, true) { Align = Place.Centre }.Fill();
    int shown = -1;

    public TurnClock()
    {
        this.Sized(Side, Side).Touchable = false;
        Add(new Picture("games/common/turn-clock").Fill());
        Add(rest);
        Add(number);
    }

    public void Show(float left, float whole)
    {
        rest.Part = whole > 0 ? Math.Clamp(left / whole, 0, 1) : 0;
        int seconds = (int)(Math.Max(0, left) + 0.5f);
        if (seconds == shown) return;
        number.Text = $"{shown = seconds}";
        number.Colour = seconds <= 5 ? Pal.Coral.Dark : Pal.Ink;
    }

    /// <summary>Cuts its contents to a part of the circle, counted from the top.</summary>
    sealed class Wedge : Element
    {
        const int Parts = 180;

        SKPath? form;
        int formed = -1;

        public float Part;

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            int parts = (int)MathF.Ceiling(Part * Parts);
            if (parts == Parts) return;
            if (form == null || parts != formed)
            {
                var end = new Vector2(MathF.Sin(MathF.Tau * parts / Parts), -MathF.Cos(MathF.Tau * parts / Parts)) * Width + Size / 2;
                form?.Dispose();
                form = SKPath.ParseSvgPathData(FormattableString.Invariant($"M{Width / 2} {Height / 2}V{Height / 2 - Width}A{Width} {Width} 0 {(parts > Parts / 2 ? 1 : 0)} 1 {end.X} {end.Y}Z"));
                formed = parts;
            }
            canvas.ClipPath(form, antialias: true);
        }
    }
}
