using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Two lodgers have become more to each other.</summary>
static class Bonds
{
    const string Friends = CfgRelation.Friends, Lovers = CfgRelation.Lovers, Couple = CfgRelation.Couple;

    /// <summary>The server tells of both, one after the other: with the second it is true. Who was told of first stands first.</summary>
    internal static void Notice(AgentLodgerData lodger, AgentLodgerData other, int before)
    {
        int now = lodger.GetRelation(other.template);
        if (now <= before || Between(now) is not { giveCurMap.Count: > 0 } relation || relation == Between(before) || other.GetRelation(lodger.template) < relation.range[0]) return;
        // Whoever has brought them together may celebrate it in his own way.
        GameManager.Instance.Call(() => Tell(false), 0.1f);

        CfgRelation? Between(int feeling) => ConfigManager.Instance.GetLodgerRelation(lodger.template, other.template, feeling);

        // Who is about something else is not called away for a friendship elsewhere in the house.
        bool IsSeen() => People.Find(lodger) is { IsInSight: true } && People.Find(other) is { IsInSight: true };

        void Tell(bool late)
        {
            if (UIRelationAni.Shown is { } shown && (shown.Tells((lodger.template, other.template)) || shown.Tells((other.template, lodger.template)))) return;
            // News of the house wait until the player is back there.
            if (GameManager.Instance.NewsWait || UIManager.IsBusy) GameManager.Instance.Call(() => Tell(true), 1);
            // A marriage has its card, however late.
            else if (relation.Id == Friends || late && relation.Id != Couple || relation.Id is not (Lovers or Couple) && !IsSeen() || !GameManager.SelfSave) Toast.Show($"{other.Name}和{lodger.Name}成了{relation.Name}", waits: true);
            else UIRelationAni.Show((other.template, lodger.template));
        }
    }
}
