using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <param name="Result">For one player 0 won, 1 lost, 2 drawn; for <see cref="Two"/> the seat of the winner.</param>
public sealed record SGOutcome(SGGame Game, int Result)
{
    public bool Two { get; init; }
    /// <summary>What both have reached; without it only who has won is told.</summary>
    public int[]? Scores { get; init; }
    /// <summary>Who has lost has let his turns pass: nobody would guess it from the stones or goals.</summary>
    public bool Slept { get; init; }
    /// <summary>How the fair judges a round for one, from 0; -1 where it does not.</summary>
    public int Grade { get; init; } = -1;
    public int Score { get; init; }
    /// <summary>What a lodger has asked for.</summary>
    public int Goal { get; init; }
}

/// <summary>How a game has ended. Whoever leaves it leaves the game.</summary>
public sealed partial class UISmallGameResult : Panel<UISmallGameResult, SGOutcome>
{
    /// <summary>Seconds in which a hasty touch of the game does not close it, and between touches of somebody who still plays.</summary>
    const double Stays = 1, Plays = 0.6;
    static readonly (string Title, string Colour)[] verdicts = [("游戏胜利", "DC6446"), ("游戏失败", "49869D"), ("不分胜负", "D6C760"), ("难以评价", "626262")];

    double _openTime, _lastTouch, _touch;
    /// <summary>The fair has paid a round for one, unless it was too short.</summary>
    bool _settled;

    static int Left(string coin) => ConfigManager.Instance._cfgConstant.GetSmallGameDayLimit(coin) - GameManager.selfGame._purse.GetCurrencyDay(coin);

    protected override void Begin()
    {
        (_openTime, _lastTouch, _touch, _settled) = (App.Current.Clock.Unscaled, double.NegativeInfinity, 0, false);
        (_window.Title, _again.Active) = (What.Game.Title, What.Game.GoesOn);
        if (What.Two) ShowTwo(What.Game._multiPlayers, What.Result, What.Scores);
        // The fair has named no goal that could have been missed.
        else ShowSingle(What is { Grade: 0, Result: 0 } ? ("游戏结束", verdicts[0].Colour) : verdicts[Math.Clamp(What.Result, 0, 3)], What.Result);
        ShowCoins();
        AudioManager.PlayCustomAudioEffect($"meishu/yinxiao/youyuanhui/XiaoYouXi{(What.Two ? What.Result == What.Game._selfIndex : What.Result == 0) switch { true => "ShengLi", false => "ShiBai" }}");
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnCurrencyChange, id => { if (SGGame.Coins.Contains(id)) ShowCoins(); });
    }

    internal void OnSettled()
    {
        _settled = true;
        ShowCoins();
    }

    /// <summary>The server pays at the end, which the player may see a moment later.</summary>
    void ShowCoins()
    {
        foreach (var coin in _won)
        {
            coin.Amount = What.Game.Won(coin.Currency);
            coin.Active = coin.Amount > 0;
        }
        bool any = _won.Any(w => w.Active);
        // Of two, each has his own below his name.
        _coins.Active = any && !What.Two;
        _leave.Text = any ? "收好，回去" : "回去";
        bool pays = What.Grade >= 0 || What.Two && What.Game._online;
        bool room = GameManager.Instance.smallGameRoom;
        var cfg = What.Game._cfg;
        bool full = pays && (room ? cfg!.friendCoins : cfg!.coins)[Math.Max(0, What.Grade)].Any(c => Left(c.Key) <= 0);
        _full.Active = pays && !any && (full || What.Two || _settled);
        _full.Text = full ? "今天的游园币领满了，明天再来吧" : !What.Two ? "这局太短，不算次数" : $"不到{CfgSmallGameMulti.Shortest}秒的局，{(room ? "不发游园币" : "不算次数，券也退给你")}";
        if (What.Two) ShowShares(paid: pays && (any || full));
    }

    public void OnExitClick() => Leave(What.Game.EndGame);

    void Leave(Action how)
    {
        CountTouch();
        // A key is no hasty touch of the game.
        bool meant = !App.Current.Input.WentUp || _touch - _openTime >= Stays && _touch - _lastTouch >= Plays;
        if (meant && App.Current.Clock.Unscaled - _openTime >= Stays) how();
    }

    protected override void Tick() => CountTouch();

    /// <summary>A touchpad presses and lets go within one frame: then the button is told first.</summary>
    void CountTouch()
    {
        double now = App.Current.Clock.Unscaled;
        if (App.Current.Input.WentDown && _touch != now) (_lastTouch, _touch) = (_touch, now);
    }

    public override void Close() => Leave(What.Game.EndGame);
}
