namespace Lamplight.Game;

// What somebody is going to say.
partial class AgentData
{
    /// <param name="Event">Raised with this when he says it, whether or not anybody sees him.</param>
    /// <param name="Flip">The side of the bubble, 0 as there is room.</param>
    public sealed record CustomBubble(AgentData Agent, string Text, int Time, EnumEvent Event, int Flip) { public int Ticks; }

    readonly List<CustomBubble> _customBubbles = [];

    /// <param name="timer">Seconds until he says it.</param>
    /// <param name="time">Seconds for which it stays.</param>
    public void AddCustomBubble(string text, int timer, int time, EnumEvent enumEvent = EnumEvent.None, int flip = 0) =>
        _customBubbles.Add(new(this, GameTexts.GetPatternText(text, template), time, enumEvent, flip) { Ticks = timer });

    public void ClearCustomBubble() => _customBubbles.Clear();

    /// <summary>One at a time: what is due later in the same second waits for the next one. After a hitch nobody speaks faster than he can be read.</summary>
    void ProceedBubbles()
    {
        if (_customBubbles.Count == 0) return;
        foreach (var bubble in _customBubbles) bubble.Ticks--;
        if (_customBubbles.Find(b => b.Ticks < 1) is not { } due) return;
        _customBubbles.Remove(due);
        UIAgentBubblePool.ShowBubble(this, due.Text, due.Time, due.Flip);
        if (due.Event != EnumEvent.None) EventController.Invoke(due.Event, due);
    }
}
