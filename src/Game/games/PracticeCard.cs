using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>At the fair, for games that need others: a clerk plays along when nobody else is there.</summary>
public sealed class PracticeCard : Card
{
    readonly Avatar _face = new Avatar().Sized(88, 88);
    readonly Strong _offer = new();
    readonly Note _terms = new("不收券，也没有奖品");
    readonly Button _play;

    public PracticeCard(Action<string> play) : base(gap: 20, padding: 16)
    {
        Add(_face);
        Add(new Column(4) { _offer, _terms });
        Add(new Space());
        Add((_play = new Button("练一盘", () => play(Clerk))).Sized(0, 68));
    }

    /// <summary>Who sits down; the apprentice of the fair where the player has no clerk that is free.</summary>
    public string Clerk { get; private set; } = "";

    /// <param name="game">Empty while none is chosen.</param>
    public void Show(string game)
    {
        var free = GameManager.selfGame.Apartment._clerks.Values.FirstOrDefault(c => c.IsFree && !c.IsHungry);
        Clerk = free?.gID ?? "C002";
        var who = Portrait.Of(AgentType.Clerk, Clerk)!;
        _face.Face = new Face("clerk", who.Skins);
        _offer.Text = $"{who.Name}有空陪你";
        _play.Why = game == "" ? "先选一个游戏吧" : null;
    }
}
