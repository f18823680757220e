using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>At the fair, for games that need others: a clerk plays along when nobody else is there.</summary>
public sealed class PracticeCard : Card
{
    const string Apprentice = "C002";

    readonly Avatar _face = new Avatar().Sized(88, 88);
    readonly Strong _offer = new();
    readonly Button _play;

    public PracticeCard(Action play) : base(gap: 20, padding: 16)
    {
        Add(_face);
        Add(new Column(4) { _offer, new Note("不收券，也没有奖品") });
        Add(new Space());
        Add((_play = new Button("练一盘", play)).Sized(0, 68));
    }

    /// <summary>Who sits down: clerks who have time, or else the apprentice of the fair.</summary>
    public static IEnumerable<string> Clerks => GameManager.selfGame.Apartment._clerks.Values.Where(c => c.IsFree && !c.IsHungry).Select(c => c.gID).DefaultIfEmpty(Apprentice);

    /// <param name="why">Why it cannot begin yet.</param>
    public void Show(string? why)
    {
        var who = Portrait.Of(AgentType.Clerk, Clerks.First())!;
        _face.Face = new Face(who.Figure, who.Skins);
        _offer.Text = $"{who.Name}有空陪你";
        _play.Why = why;
    }
}
