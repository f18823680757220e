using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>All four from the first place to the last, with whom they have sent home.</summary>
public sealed class SGFlightChessResult : SGResult
{
    readonly Row[] _users = [.. Enumerable.Range(0, FlightBoard.Colors).Select(i => new Row(i))];

    public SGFlightChessResult() : base("飞行棋") { foreach (var row in _users) Add(row); }

    public override void Show(SGGame game, CfgSmallGame cfg, int score, int reward)
    {
        var ranking = ((SGFlightChess)game).GetResult();
        for (int place = 0; place < _users.Length; place++) _users[place].Show((SGFlightChess)game, ranking[place]);
        _resultReward.Currency = SGGame.Coins.MaxBy(game.Won)!;
        base.Show(game, cfg, score, game.Won(_resultReward.Currency));
        _resultScore.Text = $"第 {score + 1} 名";
    }

    sealed class Row : Card
    {
        readonly Avatar face = new();
        readonly Label name = new("", Ink.Body, true) { Cuts = true };
        readonly Ui.Row captures = new(10);

        public Row(int place)
        {
            Add(new Picture($"games/common/medal-{place + 1}").Sized(66, 84));
            Add(face.Sized(88, 88));
            Add(name.Sized(0, 60));
            Add(captures);
        }

        public void Show(SGFlightChess game, int seat)
        {
            var who = game.Seats[seat].Who;
            face.Show(who.ava, who.avf);
            name.Text = UIFriendItem.NameOf(who);
            Tone = seat == game._selfIndex ? Pal.Honey : Pal.Sand;
            captures.Refill(from other in Enumerable.Range(0, FlightBoard.Colors)
                            where other != seat
                            from part in (Node[])[new Picture($"games/flightchess/plane-{(FlightColor)other}".ToLowerInvariant()).Sized(52, 45), new Strong($"{game.Board.Captures(seat, other)}")]
                            select part);
        }
    }
}
