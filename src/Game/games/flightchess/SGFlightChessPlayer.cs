using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A player's card beside the board: the dice, whose turn it is and for how long, and whom he has sent home.</summary>
public sealed class SGFlightChessPlayer : Element
{
    const float FrameTime = 0.08f;
    static readonly string[] rolling = [.. Enumerable.Range(1, 4).Select(i => $"games/flightchess/dice-roll-{i}")];

    readonly int index;
    readonly Picture dice = new Picture().Around(Place.Centre).Hidden(), marker = new Picture("games/flightchess/turn").Around(new(0.5f, 0.945f)).Hidden();
    readonly Dictionary<int, Label> scores = [];
    readonly TurnClock clock = new TurnClock { Scale = new(0.56f) }.Around(Place.Centre).Hidden();
    readonly Tag self = new("我");
    float whole, left;
    bool rolls;

    public SGFlightChessPlayer(int index)
    {
        this.index = index;
        bool mirrored = index >= 2;
        float disc = mirrored ? 110 : 400, face = mirrored ? 286 : 96;
        Seat = new SGSeat($"games/flightchess/seat-{(FlightColor)index}".ToLowerInvariant(), new(face, 90), SKRect.Create(face + 70, 42, mirrored ? 124 : 140, 96), 108);
        Add(Seat);
        Size = Seat.Size;
        for (int other = 0, i = 0; other < FlightBoard.Colors; other++)
            if (other != index) Add(scores[other] = new Label("0", 32, true) { Align = Place.Centre }.Around(Place.Centre).At((mirrored ? 287 : 97) + 86 * i++, 200));
        Add(self.Around(Place.Centre).At(face + 38, 45).Hidden());
        Add(dice.At(disc, 128));
        Add(clock.At(disc + (mirrored ? -78 : 78), 46));
        Add(marker.At(disc, 70));
        Add(new Pressable { Name = $"dice-{index}", Tapped = () => Rolled?.Invoke() }.Box(disc - 90, 38, 180, 180));
    }

    public SGSeat Seat { get; }
    public Action? Rolled { get; set; }
    public bool HasTime => left > 0;
    /// <summary>In a match the own seat may be any of the four.</summary>
    public bool IsSelf { set => self.Active = value; }

    /// <summary>The turn begins: the dice wait to be thrown.</summary>
    public void Begin(float seconds)
    {
        (whole, left, rolls) = (Math.Max(seconds, 1), seconds, true);
        dice.Active = marker.Active = clock.Active = true;
        marker.KillTweens();
        marker.Position.Y = 70;
        if (!Motion.Less) marker.MoveToY(52, 0.4f, Ease.InOutQuad).Loop(kind: LoopKind.BackAndForth);
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_Fly_Shake);
    }

    public void End() => dice.Active = marker.Active = clock.Active = rolls = false;

    /// <summary>The turn goes on, but there is nothing more to do.</summary>
    public void Rest() => marker.Active = clock.Active = false;

    public void ShowNum(int num)
    {
        rolls = marker.Active = false;
        dice.Source = $"games/flightchess/dice-{num}";
        dice.KillTweens();
        dice.Scale = new(1.25f);
        dice.ScaleTo(1, 0.25f, Ease.OutBack);
    }

    public void ShowScores(FlightBoard board)
    {
        foreach (var (other, label) in scores) label.Text = $"{board.Captures(index, other)}";
    }

    protected override void Tick()
    {
        if (rolls) dice.Source = rolling[(int)(App.Current.Clock.Now / FrameTime) % rolling.Length];
        left = Math.Max(0, left - App.Current.Clock.RealDelta);
        if (clock.Active) clock.Show(left, whole);
    }
}
