using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The player has set out for a task. The hand that shows him where goes when that task moves on, whatever else is counted meanwhile.</summary>
sealed class Errand(CfgAchive task) : Node
{
    readonly AchiveStatus before = task.Status;

    /// <summary>After a broken line the server tells of it a little later.</summary>
    bool IsKnown => GameManager.selfGame._achive.IsAchiveTypeInited(task.Type);

    protected override void OnActivated()
    {
        // He has found it, or looks for something else.
        this.Listen<string>(EnumEvent.OnTutorialQuestHint, _ => Destroy());
        this.Listen(EnumEvent.OnRedChange, () => { if (IsKnown && task.Status != before) End(); });
        // Guests eat without his doing.
        if (task.Counted.Deed != Deed.Meals) this.Listen<string>(EnumEvent.OnAchiveStatChange, counter => { if (counter == task.statFull) End(); });
        // At night other flowers are open.
        if (task.Counted.Deed == Deed.Petals) this.Listen(EnumEvent.OnDayNightChange, End);
    }

    static void End() => EventController.Invoke(EnumEvent.OnTutorialQuestHint, "");
}
