using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The result that a game with several places shows itself: it adds its rows, and lies over the game from <see cref="Show"/> on.</summary>
public abstract class SGResult : Dialog
{
    protected Strong _resultScore { get; } = new();
    protected Price _resultReward { get; } = new();
    protected SGGame? _game { get; private set; }

    readonly Button _again;
    readonly Row _coins;
    Purse? _purse;

    protected SGResult(string title) : this(title, new Button("再来一局"), new Button("离开", kind: Kind.Main)) { }

    SGResult(string title, Button again, Button leave) : base(title, again, leave)
    {
        (_again, again.Tapped, leave.Tapped) = (again, () => _game?.PlayAgain(), OnEndClick);
        Closes = false;
        Active = false;
        Add(_coins = new Row(24) { _resultScore, _resultReward, new Space() });
    }

    /// <param name="reward">0 shows none; the games know their own.</param>
    public virtual void Show(SGGame game, CfgSmallGame cfg, int score, int reward)
    {
        (_game, _again.Active) = (game, game.GoesOn);
        // Whoever comes back to a match hears only then that he plays among friends.
        if (_purse == null) _coins.Add(_purse = new Purse(GameManager.Instance.smallGameRoom ? Coins.FairCoins : Coins.GoldCoins) { Own = true });
        _resultScore.Text = $"{score}";
        (_resultReward.Amount, _resultReward.Active) = (reward, reward > 0);
        Active = true;
        ToFront();
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_End);
    }

    void OnEndClick() => _game?.EndGame();
}
