using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Two lodgers have become more to each other.</summary>
public sealed class UIRelationAni : PrizePanel<UIRelationAni, (string One, string Other)>
{
    protected override Prize? PrizeFor((string One, string Other) pair)
    {
        var tables = ConfigManager.Instance;
        var (one, other) = pair;
        if (GameManager.game.Apartment.LodgerGet(one, true) is not { } lodger || tables.GetCfgLodger(other) is not { } friend
            || tables.GetLodgerRelation(one, other, lodger.GetRelation(other)) is not { } relation) return null;
        AudioManager.PlayAudioEffect(AudioNameEnum.WishFinish);
        var picture = new Element
        {
            new UIAgentInfo { View = { Flip = true } }.Show(AgentType.Lodger, one).Fill(0, 20, 210, 0),
            new UIAgentInfo().Show(AgentType.Lodger, other).Fill(210, 20, 0, 0),
            new Picture($"icons/relation-{relation.Id[1..]}").Sized(130, 130).Pin(Place.Top, 0, -30),
        };
        var gifts = new Row(16);
        if (lodger._newBonds.Remove(other))
            foreach (var (currency, amount) in relation.giveCurMap) gifts.Add(Cell.Of(currency, amount).Sized(120, 120));
        return new Prize("关系更近了", picture, relation.Name, $"{lodger.Name}和{friend.Name}", moment: MomentOf(relation.Id)) { Extra = gifts };
    }

    /// <summary>Hearts are for lovers, and for two who wear half a heart each.</summary>
    static Moment MomentOf(string relation) => relation switch
    {
        CfgRelation.Couple => Moment.Marriage,
        CfgRelation.Lovers or CfgRelation.Sisters => Moment.Love,
        _ => Moment.Lodger,
    };
}
