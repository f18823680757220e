using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What a game of the fair asks for: its three stages, and what each of them pays.</summary>
public sealed class UISmallGame : Panel<UISmallGame, string>
{
    static readonly string[] stages = ["第一阶段", "第二阶段", "第三阶段"];

    readonly Window _window = new("", 860);
    readonly Print _cover = new Print().Sized(748, 360);
    readonly Column _rwdDesc = new(16);
    readonly Purse _ticketNum = new(Coins.FairTickets) { Own = true }, _coinNum = new(Coins.FairCoins) { Own = true }, _coinGoldNum = new(Coins.GoldCoins) { Own = true };

    protected override Element View()
    {
        _window.Add(_cover);
        _window.Add(_rwdDesc);
        _window.Add(new Row(24, equal: true) { _ticketNum, _coinNum, _coinGoldNum });
        return _window;
    }

    public override void Refresh()
    {
        var game = ConfigManager.Instance.GetCfgSmallGame(What)!;
        (_window.Title, _cover.Source) = (game.Name, game.icon);
        _rwdDesc.Active = game is CfgSgSingle;
        if (game is not CfgSgSingle single) return;
        string[] texts = [single.text1, single.text2, single.text3];
        _rwdDesc.Refill(stages.Select((stage, i) => new Card
        {
            new Column(6) { new Strong($"{stage}：{GameTexts.ToColoredString(texts[i])}"), new Note(From(single, i)) },
            new Space(),
            new Price(single.coins[i].First().Key, single.coins[i].First().Value),
        }));
    }

    static string From(CfgSgSingle game, int stage) => stage switch { 0 => game.require1[1] > 0 ? $"{game.require1[1]}分以内" : "0分", 1 => $"{game.require1[1] + 1}分起", _ => $"{game.require3[0]}分起" };
}
