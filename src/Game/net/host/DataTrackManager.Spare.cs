using Lamplight.Rules;

namespace Lamplight.Game;

// Nothing in the game asks for this now. Code patches may, so it goes on working.
partial class DataTrackManager
{
    /// <summary>A lesson begins or is done.</summary>
    public static void EmitTuto(int tutorial, bool finish)
    {
        if (ConfigManager.Instance.GetCfgTutorial(tutorial, 1) is not { } first) return;
        var step = $"{first.group}_{first.index - 1}";
        if (!finish)
        {
            if (first.index == 1) Emit("Game_Guide_start", $"{first.group}");
            Emit("Game_Guide_Step_1", step);
            return;
        }
        Emit("Game_Guide_Step_2", step);
        bool more = ConfigManager.Instance._cfgTutorials.Exists(t => t.group == first.group && t.tutorial != tutorial && !GameManager.selfGame.IsTutorialDone(t.tutorial));
        if (!more) Emit("Game_Guide_finish", $"{first.group}");
    }
}
