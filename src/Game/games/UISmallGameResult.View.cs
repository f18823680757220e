using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

partial class UISmallGameResult
{
    readonly Picture _ornament = new Picture().Sized(345, 325);
    readonly Label _textTitle = new("", 76, true) { Colour = Pal.Cream.Light };
    readonly Label _words = new("", Ink.Body) { Wrap = true, Align = Place.Top, Colour = Pal.Muted };
    readonly Strong _score = new();
    readonly Note _full = new();
    readonly Price[] _won = [.. SGGame.Coins.Select(c => new Price(c))];
    readonly Player[] _doublePlayer = [new(), new()];
    Element _doubleInfo = null!, _coins = null!;
    Dialog _window = null!;
    Button _again = null!, _leave = null!;

    protected override Element View() => _window = new Dialog("", _again = new Button("再来一局", () => Leave(What.Game.PlayAgain)), _leave = new Button("", OnExitClick, Kind.Main))
    {
        _ornament.Centred(),
        _textTitle.Centred(),
        (_doubleInfo = new Row(24, equal: true) { _doublePlayer[0], _doublePlayer[1] }),
        _score.Centred(),
        _words,
        (_coins = new Row(40) { _won[0], _won[1] }.Centred()),
        _full.Centred(),
    };

    void ShowTitle(string title, string colour)
    {
        (_textTitle.Text, _textTitle.Rim) = (title, SKColor.Parse(colour));
        _textTitle.KillTweens();
        if (Motion.Less) { _textTitle.Scale = new(1); return; }
        _textTitle.Scale = new(0);
        _textTitle.ScaleTo(1, 0.5f, Ease.OutBack);
    }

    void ShowSingle((string Title, string Colour) verdict, int result)
    {
        ShowTitle(verdict.Title, verdict.Colour);
        (_ornament.Active, _doubleInfo.Active) = (true, false);
        _ornament.Source = result switch { 0 => What.Game.Ornament, 2 => "games/common/result-draw", _ => "games/common/result-lose" };
        Sway();
        (_score.Active, _words.Active) = (What.Grade >= 0 || What.Goal > 0, What.Grade >= 0);
        _score.Text = What.Goal > 0 ? $"得分 {What.Score}/{What.Goal}" : $"得分 {What.Score}";
        _words.Text = GameTexts.ToColoredString(What.Game._cfg is CfgSgSingle row ? What.Grade switch { 0 => row.text1, 1 => row.text2, _ => row.text3 } : "");
    }

    /// <summary>It jumps in, and then never stands quite still.</summary>
    void Sway()
    {
        const float by = 4, time = 1.4f;
        Motion.PopIn(_ornament, 0.4f, 0.3f);
        _ornament.Turn = 0;
        if (!Motion.Less) Swing(by);

        void Swing(float to) => _ornament.TurnTo(to, time, Ease.InOutSine).Then(() => Swing(-to));
    }

    void ShowTwo(List<SGSeat> seats, int winner, int[]? scores)
    {
        ShowTitle("游戏结束", verdicts[0].Colour);
        (_ornament.Active, _doubleInfo.Active, _score.Active, _words.Active) = (false, true, false, What.Slept);
        _words.Text = winner == What.Game._selfIndex ? "对手错过了回合，这局归你" : "你错过了回合，这局归对手";
        for (int i = 0; i < 2; i++) _doublePlayer[i].Show(seats[i].Who, i == What.Game._selfIndex, winner == i, scores is { Length: 2 } ? $"{scores[i]}" : winner > 1 ? "平" : winner == i ? "胜" : "负");
    }

    /// <summary>What the other one has won as well. Who has gone gets nothing.</summary>
    void ShowShares(bool paid)
    {
        var cfg = What.Game._cfg;
        for (int i = 0; i < 2; i++)
        {
            var won = i == What.Game._selfIndex ? _won.Where(w => w.Active).Select(w => (w.Currency, w.Amount)).FirstOrDefault()
                : !paid || What.Game._multiPlayers[i].IsAway ? default
                : (GameManager.Instance.smallGameRoom ? cfg!.friendCoins : cfg!.coins)[What.Result == i ? 0 : 1].Select(c => (c.Key, (long)c.Value)).FirstOrDefault();
            _doublePlayer[i].Won(won.Item1 ?? "", won.Item2);
        }
    }

    /// <summary>One of two: the winner sits in honey and wears a crown.</summary>
    sealed class Player : Card
    {
        readonly Avatar face = new();
        readonly Picture crown = new Picture("games/common/crown").Box(30, -58, 100, 73);
        readonly Tag self = new Tag("我") { Tone = Pal.Sky }.At(112, 112);
        readonly Label name = new("", Ink.Body, true) { Cuts = true, Wrap = true, Align = Place.Centre };
        readonly Label score = new("", Ink.Big, true);
        readonly Price won = new();

        public Player() => Add(new Column(12) { new Element { face.Sized(160, 160), crown, self }.Sized(160, 160).Centred(), name.Sized(0, 44), won.Centred(), score.Centred() });

        public void Won(string coin, long amount) => (won.Currency, won.Amount, won.Active) = (coin, amount, amount > 0);

        public void Show(InfoFriend who, bool own, bool won, string result)
        {
            self.Active = own;
            Tone = won ? Pal.Honey : Pal.Sand;
            face.Show(who.ava, who.avf);
            crown.Active = won;
            (name.Text, score.Text) = (UIFriendItem.NameOf(who), result);
        }
    }
}
